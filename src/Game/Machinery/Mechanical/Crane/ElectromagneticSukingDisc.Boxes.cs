namespace Duskwharf;

// Where the boxes stand, how far the player has come with them, and the events that keep both in the save.
public sealed partial class ElectromagneticSukingDisc
{
    /// <summary>While it is active, the trolley starts at the third point.</summary>
    private const int TrolleyHasMovedEvent = 201313;

    private const int FirstStageOverEvent = 100429, SecondStageStart = 2;
    private const float SecondsUntilSecondStage = 1.5f;

    /// <summary>Each keeps the point under which a box stands: state1 is the first. With 0 it is not kept.</summary>
    [RefersTo<EventExDefine>] public int PintSizedBoxPosEventID, ManSizedBoxPosEventID, RobotPosEventID;

    /// <summary>Active once the wooden box is broken.</summary>
    [RefersTo<EventExDefine>] public int WoodinessBoxSmashedEventID;

    /// <summary>Where boxes share a point, keeps which one lies on top: state0 and on, in the order of their types.</summary>
    [RefersTo<EventExDefine>] public int TopBoxEventID;

    /// <summary>Keeps which box hangs from the magnet, and over which point: for each box as many states as there are points.</summary>
    [RefersTo<EventExDefine>] public int HangingBoxEventID;

    private IEnumerable<(ElectromagneticObject Box, int PositionEvent)> KeptBoxes
    {
        get
        {
            foreach (var (box, id) in (List<(ElectromagneticObject?, int)>)
                [(PintSizedFerruginousBox, PintSizedBoxPosEventID), (ManSizedFerruginousBox, ManSizedBoxPosEventID), (Robot, RobotPosEventID)])
            {
                if (Is.Alive(box) && id != 0)
                    yield return (box, id);
            }
        }
    }

    /// <summary>-1 for a state that names no point.</summary>
    public static int GetPosIndexByEventStatus(int eventId) =>
        EventModel.Instance.GetEventState(eventId) is >= EventState.state1 and <= EventState.state20 and var state ? state - EventState.state1 : -1;

    public void OnBoxSmashed()
    {
        _IsWoodinessBoxSmashed = true;
        EventModel.SetIfAny(WoodinessBoxSmashedEventID, EventState.Activity);
        OnBoxDropDown();
    }

    public void OnBoxDropDown()
    {
        foreach (var (box, id) in KeptBoxes)
            EventModel.Instance.SetEventState(id, EventState.state1 + Math.Max(0, box.CurPostionIndex));
        if (TopBoxEventID != 0 && KeptBoxes.MaxBy(kept => kept.Box.BoxTopPosition).Box is { } top)
            EventModel.Instance.SetEventState(TopBoxEventID, EventState.state0 + (int)top.ObjectType);

        if (!_IsWoodinessBoxSmashed || _IsSecondStage || PintSizedFerruginousBox is not { Exists: true, CurPostionIndex: 0 }
            || ManSizedFerruginousBox is not { Exists: true, CurPostionIndex: 2 })
            return;
        EventModel.SetIfAny(DataConfig.GameStatusEventID, EventState.state2);
        Later(SecondsUntilSecondStage, SwitchBoxByGameStage);
        AudioLoopMove?.Stop();
        OrderExecuteConsole.Solve(FirstStageOverEvent);
    }

    public void SwitchBoxByGameStage()
    {
        if (!_IsSecondStage)
            return;
        if (Is.Alive(WoodinessBox))
            WoodinessBox.Object.Active = false;
        ElectromagneticConsoleTrigger?.ShowOperationTips(false);
    }

    private void RestoreTrolley()
    {
        // The story says it a moment after the last box stands right, and the game may have been closed in between.
        if (_IsSecondStage || EventModel.Instance.GetEventState(TrolleyHasMovedEvent) == EventState.Activity)
            (CurPointIndex, X) = (SecondStageStart, MovePathPointList[SecondStageStart].Position.X);
    }

    private void RestoreBoxes()
    {
        _IsWoodinessBoxSmashed = EventModel.IsIn(WoodinessBoxSmashedEventID, EventState.Activity);
        if (_IsWoodinessBoxSmashed && Is.Alive(WoodinessBox))
            WoodinessBox.Object.Active = false;

        var top = TopBoxEventID == 0 ? EventState.state0 : EventModel.Instance.GetEventState(TopBoxEventID);
        var standing = new List<ElectromagneticObject>();
        foreach (var (box, id) in KeptBoxes.OrderBy(kept => EventState.state0 + (int)kept.Box.ObjectType == top))
        {
            if (GetPosIndexByEventStatus(id) is >= 0 and var index && index < MovePathPointList.Count)
            {
                box.CurPostionIndex = index;
                box.Object.Position = box.Object.Position with { X = MovePathPointList[index].Position.X };
                PutOnTop(box, standing.FindAll(other => other.CurPostionIndex == index));
            }
            standing.Add(box);
        }
    }

    // The chest is on its way to its place by then.
    private void KeepHangingBox()
    {
        EventModel.SetIfAny(HangingBoxEventID, _CurPipettedObject is { ObjectType: not ElectromagneticObject.Type.Robot } box
            ? EventState.state1 + ((int)box.ObjectType - 1) * MovePathPointList.Count + CurPointIndex
            : EventState.state0);
    }

    private void RestoreHangingBox()
    {
        if (HangingBoxEventID == 0 || _IsSecondStage || GetPosIndexByEventStatus(HangingBoxEventID) is not (>= 0 and var kept))
            return;
        var (type, point) = Math.DivRem(kept, MovePathPointList.Count);
        if (KeptBoxes.FirstOrDefault(each => (int)each.Box.ObjectType == type + 1).Box is not { } box)
            return;
        (CurPointIndex, X) = (point, MovePathPointList[point].Position.X);
        (box.AdsorbedDisc, box.IsFirstTimeBeSuckUp, _CurPipettedObject) = (this, false, box);
        box.Object.LocalPosition = new(0, HangingY, box.Object.LocalPosition.Z);
        ViewAnimator.Play("SuperSuking");
    }

    private static void PutOnTop(ElectromagneticObject box, List<ElectromagneticObject> heap)
    {
        if (heap is not [])
            box.Object.Position += new Vector3(0, heap.Max(other => other.BoxTopPosition) - box._BoxCollider.Bounds.Min.Y, 0);
    }
}
