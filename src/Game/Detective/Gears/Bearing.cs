namespace Duskwharf;

/// <summary>A jewel on which one gear can turn. It notices the gear that is dragged over it.</summary>
public sealed class Bearing : Component, IPointerSpot
{
    public enum Status
    {
        Unselected,
        Selected,
    }

    [NotData]
    public Status CurStatus { get; set; }

    /// <summary>A fitted gear lies over it.</summary>
    [NotData]
    public bool IsBeCovered { get; set; }

    /// <summary>The gear that sits on it. It notices others only while there is none.</summary>
    [NotData]
    public GearRack? CurFittedGearRack
    {
        get;
        set
        {
            field = value;
            Area.Enabled = value is null;
        }
    }

    /// <summary>It can take a gear. One that is being dragged away from it has left it already.</summary>
    public bool IsCanRepair => CurFittedGearRack is not { CurStatus: < GearRack.Status.Selected } && !IsBeCovered;

    bool IPointerSpot.IsOffered => Board is { HasGearInHand: true } && IsCanRepair;

    private Shape Area => field ??= Object.Need<Shape>();

    private static CaseReductionView? Board => CaseReductionManager.Instance?.UnderwayCaseView;

    protected override void OnAreaEnter(Contact contact)
    {
        if (contact.Tag != GearRack.BodyTag || CaseReductionManager.Instance is not { IsUIOpen: false }
            || Board is not { CurInputMode: CaseReductionView.InputMode.Fitting } board || !IsCanRepair)
            return;
        if (board.CurFocusGearRack?.CurPairBearing != this)
        {
            board.CurSelectedBearing?.CurStatus = Status.Unselected;
            CurStatus = Status.Selected;
        }
        board.CurSelectedBearing = this;
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (contact.Tag != GearRack.BodyTag || Board is not { CurInputMode: CaseReductionView.InputMode.Fitting } board)
            return;
        if (board.CurFocusGearRack is { } gear && gear.CurTouchBearing == this)
            gear.LeaveTouchedBearing();
        if (board.CurSelectedBearing == this)
            board.CurSelectedBearing = null;
    }
}

/// <summary>Where a gear waits, and where keys bring it back.</summary>
public sealed class GearHome : Component, IPointerSpot
{
    bool IPointerSpot.IsOffered => CaseReductionManager.Instance?.UnderwayCaseView is { HasGearInHand: true };
}
