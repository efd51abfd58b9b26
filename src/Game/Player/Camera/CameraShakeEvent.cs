namespace Duskwharf;

/// <summary>Lets the events of an animation shake the main camera's rig: by its default, or by one of its five presets.</summary>
public sealed class CameraShakeEvent : Component
{
    private static CameraControl? Rig => Camera.Main?.Object.Parent?.Get<CameraControl>();

    public void CameraShake() => Rig?.Shake();

    public void CameraShake1() => Rig?.Shake(0);

    public void CameraShake2() => Rig?.Shake(1);

    public void CameraShake3() => Rig?.Shake(2);

    public void CameraShake4() => Rig?.Shake(3);

    public void CameraShake5() => Rig?.Shake(4);

    public void StopShake() => Rig?.StopShake();
}
