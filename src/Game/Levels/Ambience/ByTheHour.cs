namespace Duskwharf.LevelEdit;

/// <summary>
/// Shows what belongs to the sky that stands over the town: the child in whose name that <see cref="Sky"/> is one of the words, and "Rain"
/// while it rains.
/// </summary>
public sealed class ByTheHour : HourObserver
{
    internal const float SecondsOfAChange = 10;

    private readonly Slot change = new();
    private TimeOfDay? shown;

    public override void Show(TimeOfDay now)
    {
        Object.Find("Rain")?.Active = now.Rain;
        var (last, next) = (shown is null ? null : ChildFor(shown.Sky), ChildFor(now.Sky));
        var isSeen = shown is not null && Global.Init is { IsLevelShown: true };
        shown = now;
        if (isSeen && change.Running)
            return;
        if (isSeen && last != next)
            change.Routine = Routines.Run(ChangeFrom(last), this);
        else
            ShowOnly(next);
    }

    private SceneObject? ChildFor(Sky sky) => Object.Children.FirstOrDefault(child => child.Name.Split(' ').Contains(sky.ToString()));

    private void ShowOnly(SceneObject? next)
    {
        change.Stop();
        foreach (var child in Enum.GetValues<Sky>().Select(ChildFor).Distinct())
        {
            child?.Active = child == next;
            child?.Get<CanvasGroup>()?.Alpha = 1;
        }
    }

    /// <summary>The story may go on to yet another sky meanwhile. That one comes after it, or the first would stay there half drawn.</summary>
    private IEnumerator ChangeFrom(SceneObject? last)
    {
        while (ChildFor(shown!.Sky) is var next && next != last)
        {
            yield return Change(last, next);
            last = next;
        }
    }

    /// <summary>Of two children the later one lies in front, and so it is the one that fades.</summary>
    private static IEnumerator Change(SceneObject? last, SceneObject? next)
    {
        next?.Active = true;
        var comes = last is null || next?.SiblingIndex > last.SiblingIndex;
        var front = (comes ? next : last)!;
        var veil = front.Get<CanvasGroup>() ?? front.Add<CanvasGroup>();
        for (var passed = 0f; passed < SecondsOfAChange; passed += Clock.Step)
        {
            veil.Alpha = comes ? passed / SecondsOfAChange : 1 - passed / SecondsOfAChange;
            yield return null;
        }
        last?.Active = false;
        veil.Alpha = 1;
    }
}
