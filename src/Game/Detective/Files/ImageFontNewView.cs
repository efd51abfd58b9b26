/*
 * Shows the dossier of one id by itself and holds a list of events back until the player leaves
 * it. Show takes the id and the events, fills the texts through InitView, takes the keys and plays
 * the opening. The button and the back key both end in Close, which pays the debt and lets the UI
 * manager hide the view.
 */
namespace Duskwharf;

/// <summary>One document by itself. The story goes on when it is closed.</summary>
[Needs("ImageInfo/Information/New", "ImageInfo/Info/Image", "ImageInfo/Info/HistoryInfo", "Operation/B")]
public sealed class ImageFontNewView : ManagedView
{
    private const float HideSeconds = 0.15f;

    private Debt? owed;

    private Text Information => field ??= Object.Need<Text>("ImageInfo/Information");

    private Image Icon => field ??= Object.Need<Image>("ImageInfo/Info/Image");

    /// <param name="param">The document, and the events that its end pushes.</param>
    public override void Show(bool isPlayTween, object[] param)
    {
        IsActive = true;
        if (param is not [int id, List<int> closeEvents])
            return;
        InitView(id, closeEvents);
        base.Show(isPlayTween, param);
        InputControl.TakeKeys<UIInput>(this);
        Animate(isOpen: true);
    }

    public override void Hide(bool isPlayTween)
    {
        IsActive = false;
        Animate(isOpen: false);
        // IsActive is read when the delay ends, not when it starts: if Show runs again within
        // those 0.15 seconds, the object stays active.
        Later(HideSeconds, () => Object.Active = IsActive, "hide");
    }

    public void InitView(int id, List<int> closeEvents)
    {
        // A debt left by an earlier document is paid before the field is overwritten, as nothing
        // here could pay it afterwards. The new one is taken before the look-up, so an id without
        // a dossier still owes its events.
        owed?.Pay();
        owed = EventTreeManager.Instance.Owe(closeEvents);
        if (HistoryModel.Instance.GetNpcHistoryInfo(id) is not { } dossier)
            return;
        Information.Content = DossierTexts.Local(dossier.Name);
        Information.Object.Need("New").Active = dossier.IsNew;
        (Icon.Sprite, Icon.Object.Active) = (SpriteAltasManager.Find(dossier.LittleIcon), dossier.IconIsShow);
        Icon.SetNativeSize();
        var text = Object.Need<Text>("ImageInfo/Info/HistoryInfo");
        (text.Content, text.Object.Active) = (DossierTexts.Entries(dossier, hiddenToo: false, end: ""), true);
    }

    public void OnEscClick() => Close();

    public void Close()
    {
        if (!IsActive)
            return;
        owed?.Pay();
        UIManager.Instance!.HideCurUI();
    }

    protected override void OnCreate() => Object.Need<Button>("Operation/B").Clicked.Add(OnEscClick);

    protected override void OnFrame()
    {
        if (IsActive && InputControl.HasKeys(Object) && InputControl.GetBKeyUpInUI())
            Close();
    }

    private void Animate(bool isOpen)
    {
        var animator = Object.Get<Animator>();
        animator?.SetBool("IsClose", !isOpen);
        animator?.SetBool("IsOpen", isOpen);
    }
}
