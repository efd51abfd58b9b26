/*
 * Turns places on a picture into things that can be found once and looked at again. The manager
 * calls OnClewAcquire after a look; the area records itself, plays its animation and has the
 * manager show its lines. When the dialogue closes, the manager calls back and the events owed are
 * paid. The exit button beside it only asks the manager to close.
 */
namespace Duskwharf;

/// <summary>A place on a picture of the earlier inquiry. The save knows it by its place among its siblings.</summary>
public sealed class InquiryAreaTrigger : Component
{
    public AreaType InquiryType;
    [RefersTo<DialogDefine>] public int LinesId;

    /// <summary>Pushed once, when the lines of a clue have been read.</summary>
    [RefersTo<EventExDefine>] public List<int> EventIds = [];

    public SceneObject? ClewAnimation;

    private const float AnimationSeconds = 0.65f;

    private readonly Slot showing = new();
    private Debt? owed;

    public enum AreaType
    {
        Normal,
        Clew,
    }

    public bool IsClewGetted { get; private set; }

    private static InquiryGameManager Manager => InquiryGameManager.Instance!;

    public void OnClewAcquire()
    {
        IsClewGetted = true;
        // Moving siblings about in a template makes existing records point at other areas.
        Manager.CurrentInquiryArchive!.AcquiredList.Add(Object.SiblingIndex);
        if (InquiryType == AreaType.Clew)
        {
            // Owed as soon as the clue is found, but paid only in OnDialogViewClose, after the
            // lines.
            owed = EventTreeManager.Instance.Owe(EventIds, payer: this);
            // The manager counts the IsClewGetted flags, so this one must be set before.
            Manager.OnClewAffirmCallback();
        }
        showing.Routine = Routines.Run(Show(), this);
    }

    public void Replay()
    {
        if (showing.Running)
            return;
        PlayOpenAnim();
        Manager.ShowLines(LinesId);
    }

    public void PlayOpenAnim()
    {
        // Switching it off first lets an animation that is already visible start over.
        ClewAnimation?.Active = false;
        ClewAnimation?.Active = true;
    }

    public void OnDialogViewClose() => owed?.Pay();

    protected override void OnCreate()
    {
        // Read once, when the picture is made, so the manager must have set its record by then.
        IsClewGetted = Manager.CurrentInquiryArchive?.AcquiredList.Contains(Object.SiblingIndex) == true;
        ClewAnimation?.Active = IsClewGetted;
    }

    protected override void OnAreaEnter(Contact contact)
    {
        // The check against duplicates keeps one entry for each area, so one Remove on leaving is
        // enough.
        if (contact.OtherObject.Get<InquiryCursor>() is not null && !Manager.FocusTriggers.Contains(this))
            Manager.FocusTriggers.Insert(0, this);
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (contact.OtherObject.Get<InquiryCursor>() is not null)
            Manager.FocusTriggers.Remove(this);
    }

    private IEnumerator Show()
    {
        if (ClewAnimation is not null)
        {
            PlayOpenAnim();
            yield return Wait.Seconds(AnimationSeconds);
        }
        Manager.ShowLines(LinesId);
    }
}

/// <summary>A way out that is painted into the picture.</summary>
public sealed class ExitInquiryButton : Component, IPointerDown, IPointerUp, IPointerClick
{
    public required Image TargetGraphic;
    public required Sprite NormalSprite, PressedSprite;

    private static InquiryGameManager Manager => InquiryGameManager.Instance!;

    public void OnPointerDown(PointerInfo pointer) => TargetGraphic.Sprite = Manager.IsInputOn ? PressedSprite : NormalSprite;

    public void OnPointerUp(PointerInfo pointer) => TargetGraphic.Sprite = NormalSprite;

    public void OnPointerClick(PointerInfo pointer)
    {
        if (Manager.IsInputOn)
            Manager.CloseInquiry();
    }
}
