namespace Duskwharf;

public static class UIAdapter
{
    public const float STANDARD_WIDTH = 1920, STANDARD_HEIGHT = 1080;

    /// <summary>Views call this for their root. The screen always has the reference size, so there is nothing to adapt.</summary>
    public static void DoAdapt(SceneObject root, bool needScaleWidth) { }
}

public sealed class PreLoadView : Component
{
    protected override void OnStartup() => UIAdapter.DoAdapt(Object, needScaleWidth: false);
}

public static class DeviceInfoHelper
{
    public static bool IsIPadDevice => Device.Model.Contains("iPad", StringComparison.Ordinal);
}

/// <summary>A tablet's canvas goes by its width, any other by its height.</summary>
public sealed class CanvasScalerAdapter : Component
{
    protected override void OnStartup() => Object.Get<CanvasScaler>()?.Match = DeviceInfoHelper.IsIPadDevice ? 0 : 1;
}

/// <summary>Lays its canvas out at one unit a pixel of the screen.</summary>
public sealed class CanvasAdapter : Component
{
    protected override void OnFrame() => Object.Get<CanvasScaler>()?.ReferenceSize = Screen.Size;
}

public sealed class IPadCameraResizer : Component
{
    /// <summary>With 0 the camera stays as it is.</summary>
    public float CameraSizeOfIPad;

    protected override void OnCreate()
    {
        if (DeviceInfoHelper.IsIPadDevice && CameraSizeOfIPad != 0)
            Object.Get<Camera>()?.ViewHalfHeight = CameraSizeOfIPad;
    }
}

/// <summary>Its camera sees more on a higher screen, so that pictures of text keep their pixels.</summary>
public sealed class ImageTextCameraAdapter : Component
{
    /// <summary>The height at which the camera has the size that it was given.</summary>
    public int _StandardScreenHeight = 1080;

    protected override void OnCreate() => Object.Need<Camera>().ViewHalfHeight *= (float)Screen.Height / _StandardScreenHeight;
}

public enum ScreenSide
{
    Left,
    Right,
}

/// <summary>Shifts its rectangle out of a display's cut-out, when it is asked to.</summary>
public sealed class NotchScreenAdapter : Component
{
    private const float Overlap = 15;

    public ScreenSide Side;
    public float Offset;

    private float _OriginPosX;

    public void NotchAdapt()
    {
        var reference = Object.GetAbove<CanvasScaler>()?.ReferenceSize.X ?? Screen.Width;
        if ((Screen.Width - Screen.SafeArea.Width) / 2 * reference / Screen.Width is > 0 and var inset)
            Shift((inset + Offset - Overlap) * (Side == ScreenSide.Left ? 1 : -1));
    }

    public void NormalAdapt() => Shift(0);

    protected override void OnStartup() => _OriginPosX = Object.Rect.AnchoredPosition.X;

    private void Shift(float by) => Object.Rect.AnchoredPosition = Object.Rect.AnchoredPosition with { X = _OriginPosX + by };
}
