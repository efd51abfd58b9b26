namespace Duskwharf;

/// <summary>The stand of a launch button, which takes all its input.</summary>
[NeedsStatesIn(nameof(GameView), GivesWayState)]
public sealed class SukingDiscLaunchConsole : CameraConsole
{
    private const string GivesWayState = "GivesWay";

    /// <summary>What the crane does now wants the whole screen.</summary>
    public void GiveWay() => GameView.Get<Animator>()?.Play(GivesWayState);
}
