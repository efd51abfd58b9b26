using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Opens the examination of its cat when one of its events turns active while the level is shown.</summary>
public sealed class CatExamineEntranceObject : EventObserver
{
    [RefersTo<EventExDefine>] public List<int> StateChangeEventIds = [];

    /// <summary>Pushed when all tools have been used; 0 for none.</summary>
    [RefersTo<EventExDefine>] public int ExaminePassEventID;

    /// <summary>Said before that; 0 for nothing.</summary>
    [RefersTo<DialogDefine>] public int ExaminePassDialogID;

    public CatExamineDataDefine GameDataDefine = new();

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (ObjectStateAsset.Map<ObjectState_LevelEventTrigger>(evtState) == ObjectState_LevelEventTrigger.Active)
            CatExamineGame.Instance?.StartExamine(this);
    }

    protected override void OnListen() => Observe(StateChangeEventIds);
}

public sealed class CatExamineDataDefine
{
    public Sprite? CatHeadIcon, CatIndicatorIcon;

    /// <summary>One for each tool of the view, in its order.</summary>
    public List<ExamineItemInfo> ExamineItemList = [];
}

public sealed class ExamineItemInfo
{
    /// <summary>By how much the first use moves the bar.</summary>
    public int ExamineValue;

    /// <summary>What the cat thinks of it.</summary>
    public Sprite? EmojiIcon;
}
