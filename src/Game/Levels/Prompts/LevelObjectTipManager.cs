namespace Duskwharf;

/// <summary>
/// Of the prompts that are on offer, shows one for each kind of operation, while she has control: one that leads on rather than one that
/// does not, and else the nearest.
/// </summary>
[NeedsStates("", "TipsOpen", "TipsOpenCloses", In = "templates/prompts/act.xml")]
public sealed class LevelObjectTipManager : ASingleTonClass<LevelObjectTipManager>
{
    /// <summary>
    /// After a screen has closed, after a prompt has been used, and after the last press of somebody who still presses. One press too many
    /// would open it again, begin what stands beside it, or the next thing while the story has yet to say something.
    /// </summary>
    private const double QuietSeconds = 0.4;

    private static readonly PerWorld<Slot> UpdateTask = new(() => new());

    private readonly List<OperationTip> activeTips = [], ShowedTips = [];
    private bool PlayerStandBy = true;
    private double pressedAt = double.MinValue, usedAt = double.MinValue;

    private bool IsQuietOver => InputControl.SecondsOfWalking > QuietSeconds && Clock.Now - usedAt > QuietSeconds && (PlayerStandBy || Clock.Now - pressedAt > QuietSeconds);

    public LevelObjectTipManager()
    {
        UpdateTask.Value.Routine = Routines.Run(UpdateTip());
        EventDispatcher.RegEventListener<bool>(GameEvent.Player.StandBy, AcceptPlayerStandBy);
        EventDispatcher.RegEventListener<int>(GameEvent.Player.RoleHide, OnRoleHide);
        EventDispatcher.RegEventListener<int>(GameEvent.Player.RoleFakeHide, OnRoleHide);
    }

    /// <summary>Those whose owners are in reach, in the order of their arrival.</summary>
    public IReadOnlyList<OperationTip> ActiveTips => activeTips;

    /// <summary>It hears what is pressed in the level.</summary>
    public bool IsListening => PlayerStandBy && !InputControl.ForceLoseControl;

    /// <summary>
    /// The prompt on offer, shown or not, whose thing is seen there: a small one before the large one on which it lies, and else the
    /// nearest. A click on herself is for the one that is shown, since she stands before its thing.
    /// </summary>
    public OperationTip? At(Vector2 place)
    {
        const float HalfOfHer = 0.35f, HerHeight = 1.6f;
        return ThingAt(place) ?? (IsOnHer() ? ShownOfKind(OperationType.Research) : null);

        bool IsOnHer() => RoleManager.Instance?.GetRole()?.GetPosition() is { } feet
            && Math.Abs(feet.X - place.X) < HalfOfHer && place.Y - feet.Y is > 0 and < HerHeight;
    }

    /// <summary>The same, with nobody before it but herself: a click on somebody who is out of reach is not for what he stands before.</summary>
    public OperationTip? ThingAt(Vector2 place)
    {
        var thing = ShowedTips.Concat(activeTips)
            .Where(tip => tip.MyOperationType == OperationType.Research && tip.ThingInView.Contains(place))
            .MinBy(tip => tip.ThingInView is var thing ? thing.Width * thing.Height + Vector2.Distance(thing.Center, place) : 0);
        return thing is null or { IsSomebodys: true } || !SeenAt(place).Exists(tip => tip.IsSomebodys && !activeTips.Contains(tip)) ? thing : null;
    }

    /// <summary>The prompts of all that is seen there, within her reach or not.</summary>
    public static List<OperationTip> SeenAt(Vector2 place) => LevelManager.Instance.GetNowLevel()?.AllBelow<OperationTip>(inactiveToo: true)
        .FindAll(tip => tip.Object.Parent is { ActiveInScene: true } && tip.ThingInView.Contains(place)) ?? [];

    /// <summary>What a click was for, unless it has gone out of reach since.</summary>
    public void Use(OperationTip tip)
    {
        if (IsListening && activeTips.Contains(tip))
            tip.SendResult();
    }

    public void AddTip(OperationTip tip)
    {
        if (activeTips.Contains(tip))
            return;
        activeTips.Add(tip);
        tip.LookAhead();
    }

    public void RemoveTip(OperationTip tip)
    {
        if (activeTips.Remove(tip) && ShowedTips.Remove(tip) && tip.Exists)
            tip.Hide();
    }

    public void OnUsed() => usedAt = Clock.Now;

    public void OnRoleHide(int value)
    {
        while (value > 0 && activeTips is [var first, ..])
            RemoveTip(first);
    }

    /// <summary>The next manager would not know of the prompts that are shown, and could never hide them.</summary>
    public override ASingleTonClass ResetInstance()
    {
        OnRoleHide(1);
        return base.ResetInstance();
    }

    // They go at once; they come back with the next update.
    private void AcceptPlayerStandBy(bool standBy)
    {
        if (standBy || !PlayerStandBy)
            return;
        PlayerStandBy = false;
        ShowedTips.ForEach(static tip => tip.Hide());
    }

    private IEnumerator UpdateTip()
    {
        while (true)
        {
            DropOrphans();
            if (InputControl.GetResearchInputDown())
                pressedAt = Clock.Now;

            // Asked and not only heard: a reset gives control back without a word, and this manager may be younger than a request.
            if (InputControl.ForceLoseControl)
                AcceptPlayerStandBy(false);
            else if (IsQuietOver && RoleManager.Instance?.GetRole() is { } role)
                ShowNearest(role.GetPosition().X);
            yield return null;
        }
    }

    // The area of a place reports no exit when that is switched off.
    private void DropOrphans()
    {
        for (var i = activeTips.Count - 1; i >= 0; i--)
        {
            if (activeTips[i].IsOrphan)
                RemoveTip(activeTips[i]);
        }
    }

    private void ShowNearest(float x)
    {
        if (!PlayerStandBy)
        {
            // What she has done meanwhile may have opened a way, or left nothing to do.
            activeTips.ForEach(static tip => tip.LookAhead());
            ShowedTips.ForEach(static tip => tip.Show());
        }
        PlayerStandBy = true;
        ShowedTips.RemoveAll(static tip => !tip.Object.Active);
        foreach (var tip in activeTips)
        {
            var rival = ShownOfKind(tip.MyOperationType);
            if (rival is not null && !GoesBefore(tip, rival, x))
                continue;
            rival?.Hide();
            ShowedTips.Remove(rival!);
            tip.Show();
            ShowedTips.Add(tip);
        }
    }

    // Right before a thing she means that one, or it might never have its turn; and whom she stands beside before what she could only look at.
    private static bool GoesBefore(OperationTip tip, OperationTip rival, float x)
    {
        const float RightThere = 0.1f, AtTheEdge = 0.3f, Beside = 0.5f;
        var (distance, rivalsDistance) = (Math.Abs(x - tip.Object.Position.X), Math.Abs(x - rival.Object.Position.X));

        // She has climbed onto a box for what hangs there, and means that all along it but for the edge that leads down. Nobody who passes keeps her there.
        if (tip.LeadsOffABox != rival.LeadsOffABox && !tip.IsSomebodys && !rival.IsSomebodys)
            return tip.LeadsOffABox == (tip.LeadsOffABox ? distance : rivalsDistance) < AtTheEdge;
        if (tip.IsSomebodys != rival.IsSomebodys)
        {
            var (thing, toSomebody, toThing) = tip.IsSomebodys ? (rival, distance, rivalsDistance) : (tip, rivalsDistance, distance);
            if (thing.Prospect is { LeadsOn: false } && toSomebody < Beside && toThing > RightThere)
                return tip.IsSomebodys;
        }
        return tip.Prospect is { LeadsOn: var leadsOn } && rival.Prospect is { LeadsOn: var rivalLeadsOn } && leadsOn != rivalLeadsOn
            && (leadsOn ? rivalsDistance : distance) > RightThere
            ? leadsOn
            : distance < rivalsDistance;
    }

    private OperationTip? ShownOfKind(OperationType type)
    {
        foreach (var shown in ShowedTips)
        {
            if (shown.MyOperationType == type)
                return shown;
        }
        return null;
    }
}
