namespace Duskwharf;

/// <summary>What a click is for: the thing that it is on, or else the place, with what is painted there.</summary>
/// <param name="pointer">Where that was seen.</param>
public sealed class Aim(Vector2 place, Vector2 pointer, OperationTip? thing, Detail? detail)
{
    private readonly SceneObject? level = LevelManager.Instance.GetNowLevel();

    // Or the second click on a ladder would bring her down again.
    private readonly bool isBeingDone = Journey.CarriesOutAMove && thing is not null && LevelObjectTipManager.Instance.LastUsed?.IsForTheSameAs(thing) == true;

    // That may have gone on by the time that she is below it.
    private readonly ElectromagneticGripper? gripper = thing is null ? LevelManager.Instance.GetNowLevel()?.AllBelow<ElectromagneticGripper>().Find(gripper => gripper.Shows(place)) : null;

    public Vector2 Place => place;
    public Vector2 Pointer => pointer;
    public OperationTip? Thing => thing;

    /// <summary>She has it in reach, and so she does it from where she stands.</summary>
    public bool WasInReach { get; } = thing is not null && LevelObjectTipManager.Instance.InReachFor(thing) is not null;

    /// <summary>She says from where she is why she doesn't go there.</summary>
    public bool IsOutOfReach => thing is null && detail is { IsOutOfReach: true };

    public bool IsPlainFloor => thing is null && detail is null;

    public bool IsOver => isBeingDone || thing is { Exists: false } || LevelManager.Instance.GetNowLevel() != level;

    /// <summary>The x at which she stands for it.</summary>
    public float PlaceFor(Role her) => thing?.PlaceFor(her.Reach) ?? place.X;

    /// <summary>Her word about what is seen there, once she gets no further. 0 for none.</summary>
    public int RemarkFrom(Vector2 feet, bool isThere) =>
        detail is { EventID: not 0 and var remark } && !detail.Carries(feet) && (thing is null || (!isThere && detail.Thing is not null)) ? remark
        : isThere && gripper is { HoldsForGood: true } && !gripper.HangsOver(feet) ? gripper.HeldEventID
        : 0;

    /// <summary>It is on another floor, or hangs over her.</summary>
    public bool IsApartFrom(Vector2 feet) => thing is null && (FloorPlan.IsApart(feet, place) || gripper?.HangsOver(feet) == true);
}
