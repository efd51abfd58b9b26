namespace Duskwharf;

/// <summary>The panel beside a list of the history. It can take the focus, to scroll a long text, and gives it back by the back key.</summary>
[Needs("ChooseBlue", "Blank", "Scroll View/Scrollbar Vertical/TopArrow", "Scroll View/Scrollbar Vertical/BottomArrow")]
public abstract class DossierPanel : Component
{
    /// <summary>Of the whole text in a second.</summary>
    public float MoveSpeed = 1.5f;

    private bool _IsBack;

    /// <summary>It has given the focus back.</summary>
    public event Action? onBack;

    /// <summary>An arrow has been pressed while the list had the focus.</summary>
    public event Action? onFocus;

    [NotData]
    public bool Interactive
    {
        get;
        set => FocusGO.Active = field = value;
    }

    /// <summary>1 is the top.</summary>
    public Scrollbar MyScrollbar => field ??= Object.Need<Scrollbar>("Scroll View/Scrollbar Vertical");

    /// <summary>The pointer lies on a text that is longer than its page.</summary>
    public bool TakesWheel => MyScrollbar.Object.Active && Object.Need("Scroll View").Rect.Contains(Mouse.Position);

    private SceneObject FocusGO => field ??= Object.Need("ChooseBlue");

    private LittleGameVirtualButton TopArrow => field ??= MyScrollbar.Object.Need<LittleGameVirtualButton>("TopArrow");

    private LittleGameVirtualButton BottomArrow => field ??= MyScrollbar.Object.Need<LittleGameVirtualButton>("BottomArrow");

    protected bool IsBlank { set => Object.Need("Blank").Active = value; }

    protected void ScrollToTop() => Object.Need<ScrollView>("Scroll View").Offset = 0;

    protected override void OnStartup()
    {
        TopArrow.onPress += () => Press(1);
        BottomArrow.onPress += () => Press(-1);
    }

    protected override void OnFrame()
    {
        (TopArrow.Object.Active, BottomArrow.Object.Active) = (MyScrollbar.Value < 1, MyScrollbar.Value > 0);
        if (_IsBack)
        {
            _IsBack = Interactive = false;
            onBack?.Invoke();
        }
        else if (Interactive && InputControl.HasKeys(Object))
        {
            ReadKeys();
        }
    }

    private void ReadKeys()
    {
        var held = InputControl.ReadHeldInUI();

        // The list must not take the same press, so it gets the focus only in the next frame.
        if (InputControl.GetBKeyDownInUI())
            _IsBack = true;
        else if (MyScrollbar.Object.Active && held != Vector2.Zero && Math.Abs(held.Y) >= Math.Abs(held.X))
            Scroll(Math.Sign(held.Y));
    }

    private void Press(int way)
    {
        Scroll(way);
        if (!Interactive)
            onFocus?.Invoke();
    }

    // Game time stands while the history is open.
    private void Scroll(int way)
    {
        var view = Object.Need<ScrollView>("Scroll View");
        view.Offset -= way * MoveSpeed * Clock.RealStep * view.Range;
    }
}

/// <summary>A person.</summary>
[Needs("DataList/Name", "DataList/Age", "DataList/Gender/Icon", "DataList/Job", "DataList/Race/Pepole", "DataList/Addr", "Scroll View/Viewport/HistoryInfo")]
public sealed class NpcInfoView : DossierPanel
{
    private Text HistoryInfo => field ??= Object.Need<Text>("Scroll View/Viewport/HistoryInfo");

    /// <param name="dossier">None for somebody whom she does not know yet.</param>
    public void SetNpcInfo(NpcHistoryInfoStruct? dossier)
    {
        HistoryInfo.Content = "";
        IsBlank = dossier is null;
        foreach (var line in Object.Need("DataList").Children)
            line.Active = dossier is not null;
        if (dossier is null)
            return;
        dossier.IsNew = false;
        Write("Name", DossierTexts.NameLabel, DossierTexts.Local(dossier.Name));
        Write("Gender", DossierTexts.GenderLabel, DossierTexts.Gender(dossier, Object.Need<Image>("DataList/Gender/Icon")));
        Write("Job", DossierTexts.JobLabel, DossierTexts.Local(dossier.Job));
        Write("Race", DossierTexts.RaceLabel, DossierTexts.Race(dossier, Object.Need<Image>("DataList/Race/Pepole")));
        Write("Addr", DossierTexts.AddrLabel, DossierTexts.Local(dossier.Addr));
        Object.Need<Text>("DataList/Age").Content = DossierTexts.Age(dossier);
        AddHistoryInfo(DossierTexts.Entries(dossier, hiddenToo: false).TrimEnd('\n'));
        ScrollToTop();
    }

    public void AddHistoryInfo(string text) => HistoryInfo.Content += text + "\n";

    private void Write(string line, int label, string value) => Object.Need<Text>("DataList/" + line).Content = $"{DossierTexts.Local(label)} {value}";
}

/// <summary>A document.</summary>
[Needs("HistoryName", "Scroll View/Viewport/Content/Icon", "Scroll View/Viewport/Content/Line", "Scroll View/Viewport/Content/Info/HistoryInfo")]
public sealed class HistoryItemInfo : DossierPanel
{
    public NpcHistoryInfoStruct NpcInfo { get; private set; } = new();

    /// <param name="dossier">None for one that she has not found.</param>
    public void SetInfo(NpcHistoryInfoStruct? dossier)
    {
        NpcInfo = dossier ?? new();
        IsBlank = dossier is null;
        NpcInfo.IsNew = false;
        Object.Need<Text>("HistoryName").Content = DossierTexts.Local(NpcInfo.Name);
        var content = Object.Need("Scroll View/Viewport/Content");
        var icon = content.Need<Image>("Icon");
        icon.Object.Active = content.Need("Line").Active = NpcInfo.LittleIcon != "";
        icon.Sprite = SpriteAltasManager.Find(NpcInfo.LittleIcon);
        icon.SetNativeSize();
        content.Need<Text>("Info/HistoryInfo").Content = DossierTexts.Entries(NpcInfo, hiddenToo: true);
        ScrollToTop();
    }
}
