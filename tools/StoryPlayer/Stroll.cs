using Duskwharf.LevelEdit.Move;
using Duskwharf.Tests.Story;
using Duskwharf.Tests.Story.Roads;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.StoryPlay;

/// <summary>Walks by keys wherever they lead in a level, and at each stop clicks on all that is in view, each time in a process of its own.</summary>
/// <param name="visited">What has been by any of them.</param>
/// <param name="clicked">And what they have clicked on.</param>
/// <param name="region">She clicks on a thing again once she is in another one of that width.</param>
internal sealed class Stroll(HeadlessSession game, Tried visited, Tried clicked, float region)
{
    private const int MostSteps = 24, Stuck = 20, FramesBetween = 3, StepsInABreak = 4;
    private const float Near = 0.3f;

    private readonly KeyMap map = new();
    private int level, openedAt;
    private string moment = "", opened = "";

    /// <summary>As it is now.</summary>
    public bool HasBeenIn(int level) => visited.Has(Surroundings.StoryOf(level));

    /// <summary>Gives what keys can do there and a click can't. Nothing if all is as it was, or keys don't lead there yet.</summary>
    /// <param name="isOpen">They do, or that is a finding as well.</param>
    public IEnumerable<string> In(int level, bool isOpen)
    {
        game.LetGo();
        try
        {
            game.TravelTo(level);
        }
        catch (Exception) when (!isOpen)
        {
            return [];
        }
        visited.Add(Surroundings.StoryOf(level));
        this.level = level;
        moment = Surroundings.Name;
        if (!IsFree || !visited.Add(moment))
            return [];
        LookAround(null, "");
        return map.FindFailures().Where(failure => visited.Add($"{level} {failure.Split(" (")[0]}"));
    }

    /// <param name="from">The last stop, if nothing has been moved since.</param>
    /// <param name="way">The keys that have led here.</param>
    private void LookAround(string? from, string way)
    {
        if (!IsFree || LevelManager.Instance.LevelId != level)
            return;
        var feet = Ida.GetPosition().XY;
        var stop = FormattableString.Invariant($"{MathF.Round(feet.X * 2) / 2} {feet.Y:0.0}{(LevelObjectTipManager.Instance.Shown is { } prompt ? $" before {Target.NameOf(prompt)}" : "")}, boxes at {Surroundings.Boxes}{opened}");

        // What she has opened is soon closed again: from then on only the next step is sure.
        if (from is not null && (opened == "" || way.Length - openedAt <= StepsInABreak))
            map.Lead(from, stop);
        else if (from is not null)
            map.Offer(from, Surroundings.InReach);
        if (way.Length > MostSteps || !visited.Add($"{moment} {stop}"))
            return;
        map.Offer(stop, Surroundings.InReach);
        foreach (var target in Target.InView())
            Click(target, stop, way);
        foreach (var key in (string[])["left", "right"])
        {
            Fork.Try(() =>
            {
                Walk(key, stop);
                LookAround(stop, way + (key == "left" ? "<" : ">"));
            });
        }
        if (LevelObjectTipManager.Instance.Shown is { } shown && Surroundings.LeadsOn(shown))
            Fork.Try(() => Do(shown, stop, way));
    }

    // How she clicks makes little difference to the way, so one try of each is enough for that.
    private void Click(Target target, string stop, string way)
    {
        var feet = Ida.GetPosition().XY;
        var ways = Surroundings.OpenWays;
        foreach (var hand in target.Tip is null ? [Hand.Quick] : Enum.GetValues<Hand>())
        {
            var place = FormattableString.Invariant($"{hand} {level} {target.Name} {target.Place.X:0} {target.Place.Y:0}");
            if (!clicked.Add(hand == Hand.Quick ? $"{place} {MathF.Round(feet.X / region)} {MathF.Round(feet.Y)} {Surroundings.Boxes} {ways}" : place))
                continue;
            Note(Fork.Try(() =>
            {
                game.Log.Entries.Clear();
                Note(new Click(target, hand).Try(game));
                Note(string.Join(' ', game.Errors()));
            }));

            void Note(string fault)
            {
                if (fault != "")
                    map.Fail(stop, target.Name, FormattableString.Invariant($"{target.Name}: {fault} ({hand} click at {target.Place.X:0.0} {target.Place.Y:0.0} from {feet.X:0.0} {feet.Y:0.0} to {Ida.GetPosition().X:0.0} {Ida.GetPosition().Y:0.0}, boxes at {Surroundings.Boxes}, by the keys {way})"));
            }
        }
    }

    // To the next way, or as far as it goes.
    private void Walk(string key, string stop)
    {
        var (before, still, last, seen) = (LevelObjectTipManager.Instance.Shown, 0, float.NaN, new HashSet<string>());
        game.Hold(key, () =>
        {
            if (Clock.FrameCount % FramesBetween == 0)
                seen.UnionWith(Surroundings.InReach);
            still = last == (last = Ida.GetPosition().X) ? still + 1 : 0;
            return still > Stuck || !IsFree || (LevelObjectTipManager.Instance.Shown is { } shown && shown != before && Surroundings.LeadsOn(shown) && Math.Abs(shown.Object.Position.X - Ida.GetPosition().X) < Near);
        });
        map.Offer(stop, seen);
        GetFree();
    }

    private void Do(OperationTip prompt, string? stop, string way)
    {
        if (!Surroundings.IsWay(prompt))
            (stop, opened, openedAt) = (null, $", after \"{VerbOf(prompt)}\"", way.Length);
        if (Prompt == "Ring for a break" && LevelManager.Instance.GetNowLevel()!.AllBelow<GripperLine>().Exists(static line => line.IsAtWork))
            ChapterThree.AwaitTheCrates(game);
        game.Press("e");
        game.RunUntil(static () => IsFree || Journey.IsPushing || !InputControl.IsNormalInput(), maxFrames: 900);
        if (Journey.IsPushing)
        {
            Push(way);
            return;
        }
        GetFree();
        game.RunSeconds(0.6);
        LookAround(stop, way + "E");
    }

    // Unless she has fallen, or something has hit her.
    private void GetFree()
    {
        try
        {
            game.Settle();
        }
        catch (Xunit.Sdk.TrueException)
        {
        }
    }

    // To its ends, and below whatever hangs too high.
    private void Push(string way)
    {
        const float Low = 0.9f, High = 2.6f, Far = 99;
        game.RunSeconds(0.6);
        var (box, floor) = (PushBoxState.Instance.NowBoxInfo.BoxGO, Ida.GetPosition().Y);
        var high = Surroundings.Things.Where(tip => !Surroundings.IsWay(tip) && tip.ReachFor(Ida.Reach).Min.Y - floor is > Low and < High).Select(static tip => MathF.Round(tip.Object.Position.X, 1)).Distinct();
        float[] goals = [-Far, .. high, Far];

        // Whatever else has changed in the level meanwhile.
        foreach (var goal in visited.Add($"{level} {Surroundings.Boxes}, {box.Path} to {string.Join(' ', goals)}") ? goals : [])
        {
            Fork.Try(() =>
            {
                var (isLeft, still, last) = (goal < box.Position.X, 0, float.NaN);
                game.Hold(isLeft ? "left" : "right", () => (isLeft ? box.Position.X <= goal : box.Position.X >= goal) || (still = last == (last = box.Position.X) ? still + 1 : 0) > 3 * Stuck);

                // It may have come to its place, and she has let go of it.
                if (Journey.IsPushing)
                    game.Press("escape");
                game.RunUntil(static () => IsFree, maxFrames: 300);
                game.RunSeconds(0.6);
                LookAround(null, way + (isLeft ? "[" : "]"));
            });
        }
    }
}
