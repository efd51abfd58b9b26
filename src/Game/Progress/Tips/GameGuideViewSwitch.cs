namespace Duskwharf;

/// <summary>Shows a page about the touch controls for as long as its event is active.</summary>
public sealed class GameGuideViewSwitch : EventObserver
{
    [RefersTo<EventExDefine>] public int ViewControlEventID;

    /// <summary>For drag gestures, and for on-screen buttons.</summary>
    public required Template ImmerseGuideViewTemplate, VituralBtnGuideViewTemplate;

    public bool IsOpening { get; private set; }

    public Template TargetTemplate => VituralInputManager.UsesButtons ? VituralBtnGuideViewTemplate : ImmerseGuideViewTemplate;

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtState is EventState.Activity or EventState.InActivity)
            Switch(evtState == EventState.Activity);
    }

    public void OnGameFailure()
    {
        EventModel.SetIfAny(ViewControlEventID, EventState.InActivity);
        Switch(false);
    }

    protected override void OnListen()
    {
        Observe(ViewControlEventID);
        Listen(GameEvent.GameSystem.OnGameFailure, OnGameFailure);

        // The page belongs to the game scene, and would else outlast this level.
        UndoWithListening(() => Switch(false));
    }

    private void Switch(bool isOn)
    {
        if (IsOpening = isOn)
            GameGuideViewManager.Instance?.OpenGuide(this, TargetTemplate);
        else
            GameGuideViewManager.Instance?.CloseGuide(this);
    }
}

public sealed class GameGuideViewManager : SceneSingleton<GameGuideViewManager>
{
    private readonly Dictionary<GameGuideViewSwitch, SceneObject> GuideViewDic = [];

    public void OpenGuide(GameGuideViewSwitch owner, Template template)
    {
        if (!GuideViewDic.ContainsKey(owner))
            GuideViewDic[owner] = Templates.Make(template, Object);
    }

    public void CloseGuide(GameGuideViewSwitch owner)
    {
        if (GuideViewDic.Remove(owner, out var view))
            view.Destroy();
    }

    // It is about the level, and not about a screen that lies over it.
    protected override void OnLateFrame() =>
        Object.Need<CanvasGroup>().Alpha = InputControl.InputPlan is NormalInput or DialogInput or OptionInput ? 1 : 0;
}
