using Duskwharf.LevelEdit;
using Duskwharf.Tests.Levels;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.StoryPlay;

/// <summary>One click, or two on the same spot, and what comes of it.</summary>
internal sealed class Click(Target target, Hand hand)
{
    private const int QuickFrames = 3, SlowFrames = 36, FramesBetween = 48;

    /// <summary>The game can be set to so many, and then a search takes half the time.</summary>
    private const int FramesASecond = 30;

    private const int Patience = 45 * FramesASecond, IsCalmAfter = 3 * FramesASecond / 4, IsBusyAfter = FramesASecond;

    private const float Near = 0.5f;

    private readonly List<OperationTip> presses = [];

    private static LevelObjectTipManager Prompts => LevelObjectTipManager.Instance;

    /// <summary>Gives what has come in place of what it was for, or nothing if it has done that.</summary>
    public string Try(HeadlessSession game)
    {
        const string Lesson = "WalkingReminder/Lesson";
        game.Mouse.MoveTo(Camera.Main!.ToScreen(target.Place));
        game.Run(2);

        // A prompt there is as good a thing to click on as a floor.
        if (target.Tip is null && Pointers.OverUi())
            return "";
        var (level, before, cover) = (LevelManager.Instance.LevelId, Prompts.LastUsed, Cover());
        if (target.Tip is { } tip)
            LevelManager.Instance.GetNowLevel()!.AllBelow<OperationTip>(inactiveToo: true).FindAll(tip.IsForTheSameAs).ForEach(same => ClickTests.Listener.Replace(same, presses));
        Press(game, hand == Hand.Slow ? SlowFrames : QuickFrames);
        if (hand == Hand.Twice)
        {
            game.Run(FramesBetween);
            Press(game, QuickFrames);
        }
        var (last, calm, busy) = ("", 0, 0);
        for (var frames = 0; frames < Patience; frames++, game.Run(1, 1d / FramesASecond))
        {
            if (presses is not [] || (target.Ledge is not null && IsThere))
                return "";
            if (IsShown(Lesson))
                return $"\"{TextAt($"{Lesson}/Text")}\"{cover}";
            if (Prompts.LastUsed is { Exists: true } used && used != before && !Surroundings.IsWay(used))
                last = $" after {Target.NameOf(used)}";
            if (LevelManager.Instance.LevelId != level)
                return $"another level{last}{cover}";
            if (Journey.IsPushing)
                return $"she holds a box{cover}";

            // By itself only the story does that, whichever way she comes.
            busy = InputControl.IsNormalInput() ? 0 : busy + 1;
            if (busy > IsBusyAfter)
                return last == "" ? "" : $"something opens{last}{cover}";
            calm = IsFree && LevelPress.LeadsTo is null && (target.Tip is null || !LevelPress.IsFor(target.Tip)) ? calm + 1 : 0;
            if (calm > IsCalmAfter)
                return IsThere ? "" : $"nothing{last}{cover}";
        }
        return $"she is never done{cover}";
    }

    private bool IsThere => target.Tip is null && RepairPlatformManager.Instance?.RoleStandingJumpDownArea is var standing
        && (target.Ledge is { } ledge ? ledge == standing : Vector2.Distance(Ida.GetPosition().XY, target.Floor) < Near || standing?.IsBelow(target.Floor) == true);

    private static void Press(HeadlessSession game, int frames)
    {
        game.Mouse.Down();
        game.Run(frames);
        game.Mouse.Up();
        game.Run(1);
    }

    private string Cover() => !Pointers.OverUi() ? ""
        : Prompts.Shown is { } shown && target.Tip?.IsForTheSameAs(shown) != true ? $", below the prompt {Target.NameOf(shown)}" : ", below the screen's controls";
}
