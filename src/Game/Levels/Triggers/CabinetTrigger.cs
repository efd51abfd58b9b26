/*
 * Offers a prompt to the player in its area, and when that is operated shows an object and pushes
 * events. ChangeTo sets the Active flag, which the area handlers and CanBeUsed consult.
 */
namespace Duskwharf.LevelEdit;

/// <summary>Operated, it shows an object and pushes its events. The object goes again when she walks away.</summary>
public sealed class CabinetTrigger : Scenery<ObjectState_LevelEventTrigger>, IOperationListener
{
    public OperationTip? MyOperationTip;
    [RefersTo<EventExDefine>] public List<int> EventList = [];
    public SceneObject? ShowObject, OutlineObject;

    private bool Active;

    public IReadOnlyList<int> Events => EventList;

    public bool CanBeUsed(OperationTip tip) => Active;

    public void SendOperationType(OperationType type)
    {
        // The prompt goes first and no rest brings it back: only another OnAreaEnter offers it
        // again.
        ShowOperationTips(false);
        ShowObject?.Active = true;
        EventList.ForEach(NewEventListener.Push);
    }

    public void ShowOperationTips(bool show) => MyOperationTip?.Offer(show);

    protected override void ChangeTo(ObjectState_LevelEventTrigger state)
    {
        // None fails the first test, so the assignment is skipped and Active keeps its value.
        // Another state sets it, and one that isn't Active also withdraws a prompt already on
        // offer.
        if (state != ObjectState_LevelEventTrigger.None && !(Active = state == ObjectState_LevelEventTrigger.Active))
            ShowOperationTips(false);
    }

    protected override void OnStartup()
    {
        base.OnStartup();
        Outline.Follow(OutlineObject, MyOperationTip);
    }

    protected override void OnAreaEnter(Contact contact)
    {
        if (Active && contact.IsPlayer)
            ShowOperationTips(true);
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (!Active || !contact.IsPlayer)
            return;
        ShowOperationTips(false);
        ShowObject?.Active = false;
    }
}
