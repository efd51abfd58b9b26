namespace Duskwharf;

/// <summary>Of the prompts that are on offer, shows the first of each kind of operation while she has control.</summary>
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
    public bool IsListening => IsListeningElsewhere && Clock.Now - usedAt > QuietSeconds;

    /// <summary>It hears what is pressed somewhere else than before, which is never one press too many.</summary>
    public bool IsListeningElsewhere => PlayerStandBy && !InputControl.ForceLoseControl;

    /// <summary>In this level.</summary>
    public OperationTip? LastUsed { get; private set; }

    /// <summary>The prompt that the act key would answer.</summary>
    public OperationTip? Shown => ShownOfKind(OperationType.Research);

    /// <summary>What can be done at a thing from where she is.</summary>
    public OperationTip? InReachFor(OperationTip thing) => RoleManager.Instance?.GetRole() is { } role ? First(OperationType.Research, role.GetPosition().X, thing) : null;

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

    public void OnUsed(OperationTip tip) => (usedAt, LastUsed) = (Clock.Now, tip);

    public void OnRoleHide(int value)
    {
        while (value > 0 && activeTips is [var first, ..])
            RemoveTip(first);

        // Or it would keep the level that she leaves in memory.
        LastUsed = null;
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

            // An error on her way must not end the prompts.
            Guard.Run(LevelPress.Hear);
            if (InputControl.GetResearchInputDown())
                pressedAt = Clock.Now;

            // Asked and not only heard: a reset gives control back without a word, and this manager may be younger than a request.
            if (InputControl.ForceLoseControl)
                AcceptPlayerStandBy(false);
            else if (IsQuietOver && RoleManager.Instance?.GetRole() is { } role)
                ShowFirst(role.GetPosition().X);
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

    private void ShowFirst(float x)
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
            var before = ShownOfKind(tip.MyOperationType);
            if (tip == before || tip != First(tip.MyOperationType, x))
                continue;
            before?.Hide();
            ShowedTips.Remove(before!);
            tip.Show();
            ShowedTips.Add(tip);
        }
    }

    // Of two that are alike, the one that is shown stays.
    private OperationTip? First(OperationType type, float x, OperationTip? thing = null)
    {
        var first = ShownOfKind(type) is { } shown && (thing is null || shown.IsForTheSameAs(thing)) ? shown : null;
        foreach (var tip in activeTips)
        {
            if (tip.MyOperationType == type && (thing is null || tip.IsForTheSameAs(thing)) && (first is null || tip.RankFrom(x).CompareTo(first.RankFrom(x)) < 0))
                first = tip;
        }
        return first;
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
