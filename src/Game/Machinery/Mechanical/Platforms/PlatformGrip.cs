namespace Duskwharf;

/// <summary>Whoever takes hold of a hanging platform, or of its wheel, has chosen it. Where no track leads up or down, it is its chain that gives way.</summary>
public sealed class PlatformGrip : Grip
{
    protected override LittleGameMouseOperView? Strip => RepairPlatformManager.Instance is { IsGamePlaying: true } manager ? manager.MouseOperView : null;

    private MobilePlatform Platform => field ??= Object.Need<MobilePlatform>();

    protected override void Click(LittleGameMouseOperView strip) => Platform.ClickItsButton();

    protected override void Press(LittleGameMouseOperView strip, Direction way)
    {
        if (Platform.CurStatus != MobilePlatform.Status.Focus)
            Platform.ClickItsButton();
        if (Platform.HangsFreeTo(way))
            Platform.ClickItsButton();
        else
            base.Press(strip, way);
    }
}
