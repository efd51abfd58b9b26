namespace Duskwharf;

/// <summary>What stands in the corner over a level is dark while neither its key nor a click would open anything.</summary>
public sealed class LitWhileFree : Component
{
    private const float DarkAlpha = 0.45f, ChangesPerSecond = 4;

    private CanvasGroup Group => field ??= Object.Need<CanvasGroup>();

    private float Aim => InputControl.ForceLoseControl || Object.Get<VituralInputButton>() is { IsCanClicked: false } ? DarkAlpha : 1;

    protected override void OnActivate() => Group.Alpha = Aim;

    protected override void OnFrame() => Group.Alpha = Mathx.MoveTowards(Group.Alpha, Aim, Clock.RealStep * ChangesPerSecond);
}
