/*
 * Holds what is clicked and dragged on the board: the frames, the prints lying in them and the
 * places on the panel. Pointer events go to the host game, which decides and calls OnPrintLoad or
 * OnPrintRevoke on a frame. These two keep the laid list, the pictures, the saved record and the
 * status of the print's place in step. Init must come first, as the frame uses its host without a
 * check.
 */
namespace Duskwharf;

/// <summary>A frame for the prints of one person. It is right when it holds just those, in any order.</summary>
[NeedsStates("", "Wrong", "IconOK", "PressLoop", "OpenDef")]
public sealed class PritntVerifyView : Component, IPointerEnter, IPointerClick
{
    public required Animator ViewAnimator;
    public required SceneObject FocusTipGO, SelectedTipGO;
    public Navagation NavagationInfo = new();

    /// <summary>At least one for each print that it needs.</summary>
    public List<Image> FingerPrintList = [];

    [RefersTo<GearInfoDefine>] public List<int> RequiredPrintIds = [];

    /// <summary>Its number in the save, which no frame of another board may have. With 0, its place among its siblings.</summary>
    public int SaveID;

    private const string InFrame = "_A";

    private readonly Dictionary<int, Image> _LoadedPrintDic = [];
    private FingerprintInvestigationGame _HostGame = null!;
    private FingerprintVerifyStruct _ArchiveData = new();

    public enum Status
    {
        Normal,
        Focus,
        Selected,
    }

    public List<int> LoadedPrintList { get; } = [];

    public bool IsCorrect { get; private set; }

    [NotData]
    public Status ViewStatus
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            (FocusTipGO.Active, SelectedTipGO.Active) = (value == Status.Focus, value == Status.Selected);
            // A frame that is right keeps its IconOK state, whatever the focus does.
            if (value != Status.Normal && !IsCorrect)
                ViewAnimator.Play(value == Status.Selected ? "PressLoop" : "OpenDef");
            LoadedPrintList.ForEach(print => _HostGame.PlaceOf(print)?.LoadedSignGO.Active = value == Status.Selected);
        }
    }

    public void Init(FingerprintInvestigationGame host)
    {
        _HostGame = host;
        _ArchiveData = FingerprintDataModule.Instance.GetVerifyViewArchiveData(SaveID != 0 ? SaveID : Object.SiblingIndex);
        // Restoring goes through the normal loading, so a finished frame is found right again. The
        // flag keeps the prints from being added to the record twice.
        foreach (var print in _ArchiveData.LoadedList.ToArray())
            OnPrintLoad(print, isRestoring: true);
    }

    public void OnPrintLoad(int print, bool isRestoring)
    {
        LoadedPrintList.Add(print);
        // An inactive picture counts as free, so OnPrintRevoke makes room by switching one off.
        if (FingerPrintList.Find(static image => !image.Object.Active) is not { } free)
            return;
        var icon = FingerprintDataModule.Instance.GetPrintInfoById(print)?.GearIcon ?? "";
        free.Sprite = SpriteAltasManager.Find(icon + InFrame) ?? SpriteAltasManager.Find(icon);
        free.Object.Active = true;
        _LoadedPrintDic[print] = free;

        // The board may have fewer places than she has prints.
        var place = _HostGame.PlaceOf(print);
        place?.ViewStatus = FingerprintView.Status.Loaded;
        // The status Loaded has just switched the sign on, but the sign belongs to a chosen frame,
        // and none is chosen while restoring.
        if (isRestoring)
            place?.LoadedSignGO.Active = false;
        else
            _ArchiveData.LoadedList.Add(print);
        // Comes last, because a frame that is right sets its places to LoadedCorrect and hides its
        // pictures, which the steps above would undo.
        CheckResult();
    }

    public void OnPrintRevoke(int print)
    {
        LoadedPrintList.Remove(print);
        if (!_LoadedPrintDic.Remove(print, out var image))
            return;
        image.Object.Active = false;
        _ArchiveData.LoadedList.Remove(print);
        _HostGame.PlaceOf(print)?.ViewStatus = FingerprintView.Status.Normal;
    }

    public void OnNavFailed() => ViewAnimator.PlayFromStart("Wrong");

    public void OnPointerEnter(PointerInfo pointer)
    {
        // While prints are being chosen, passing over another frame must not take the focus from
        // the chosen one.
        if (!_HostGame.IsLoseControl && !IsCorrect && _HostGame.CurInputType == FingerprintInvestigationGame.InputType.OnVerifyViewSelect)
            _HostGame.CurFocusVerifyView = this;
    }

    public void OnPointerClick(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left && !_HostGame.IsLoseControl && !IsCorrect)
            _HostGame.Choose(this);
    }

    /// <summary>What one of its pictures shows has been pulled there.</summary>
    public void OnPrintPulled(Image picture, Vector2 place)
    {
        // Without a match, FirstOrDefault gives a pair with key 0, which the pattern turns away;
        // OnPrintObtain accepts no print 0 either.
        if (_LoadedPrintDic.FirstOrDefault(laid => laid.Value == picture) is { Key: not 0 and var print })
            _HostGame.PullOut(print, this, place);
    }

    /// <summary>
    /// Equal counts and every needed print present mean the same set, provided that no id is
    /// repeated. If 4 and 7 are needed, 7 and 4 are right; 7 and 9 have the count but lack 4.
    /// </summary>
    private void CheckResult()
    {
        if (LoadedPrintList.Count != RequiredPrintIds.Count || !RequiredPrintIds.TrueForAll(LoadedPrintList.Contains))
            return;
        // Set before the host is told, since OnVerifySuccess looks for a frame that is not right
        // and would otherwise find this one.
        IsCorrect = true;
        ViewAnimator.Play("IconOK");
        LoadedPrintList.ForEach(print => _HostGame.PlaceOf(print)?.ViewStatus = FingerprintView.Status.LoadedCorrect);
        FingerPrintList.ForEach(static image => image.Object.Active = false);
        _HostGame.OnVerifySuccess();
    }

    /// <summary>The frames beside it. Sideways, one that is right already is passed by above, below, or else straight on, so that it parts no row.</summary>
    public sealed class Navagation
    {
        public PritntVerifyView? LeftView, RightView, TopView, BottomView;

        /// <summary>
        /// Null means that nothing open lies that way; the host then keeps the focus and calls
        /// OnNavFailed. Up and down look at the direct neighbour only.
        /// </summary>
        public PritntVerifyView? Towards(NavigationDirection way) => way switch
        {
            NavigationDirection.Up => Open(TopView),
            NavigationDirection.Down => Open(BottomView),
            NavigationDirection.Left => PastRight(LeftView, static info => info.LeftView),
            _ => PastRight(RightView, static info => info.RightView),
        };

        private static PritntVerifyView? Open(PritntVerifyView? view) => view is { IsCorrect: false } ? view : null;

        /// <summary>
        /// Say B and then C lie to the right of A, and B is right already: B's upper frame is
        /// tried, then its lower one, then C in the same way. The row has to end in null or reach
        /// an open frame, or the recursion would not stop.
        /// </summary>
        private static PritntVerifyView? PastRight(PritntVerifyView? view, Func<Navagation, PritntVerifyView?> onwards) =>
            view is null ? null : Open(view) ?? Open(view.NavagationInfo.TopView) ?? Open(view.NavagationInfo.BottomView) ?? PastRight(onwards(view.NavagationInfo), onwards);
    }
}

/// <summary>A print that lies in a frame. It is taken off as it was laid.</summary>
public sealed class LaidPrint : Component, IPointerDown, IPointerUp
{
    public void OnPointerDown(PointerInfo pointer) { }

    /// <summary>
    /// A plain click ends here too; PullOut ignores a release that is still inside the frame.
    /// </summary>
    public void OnPointerUp(PointerInfo pointer) => Object.GetAbove<PritntVerifyView>()?.OnPrintPulled(Object.Need<Image>(), pointer.Position);
}

/// <summary>A place on the panel of prints.</summary>
[NeedsStates("", "ItemWrong")]
public sealed class FingerprintView : Component, IPointerEnter, IPointerClick
{
    public required Image IconGraphic;

    /// <summary>Shown while it has the focus.</summary>
    public required SceneObject FocusTipGO;

    /// <summary>Shown while its print lies in the chosen frame.</summary>
    public required SceneObject LoadedSignGO;

    /// <summary>Says where the print was found.</summary>
    public Text? Caption;

    /// <summary>Of a print that is in use, and of one that is not.</summary>
    public Color LoadedColor = new(0.157f, 0.341f, 0.451f), NormalColor = new(0, 1, 0.647f);

    /// <summary>
    /// The order counts: the host lays only prints whose status is at most Normal. Unset is the
    /// starting value, so the first Normal is a real change and sets colour and sign.
    /// </summary>
    public enum Status
    {
        Unset,
        Normal,
        Loaded,
        LoadedCorrect,
    }

    private FingerprintInvestigationGame HostGame => field ??= Object.GetAbove<FingerprintInvestigationGame>()!;

    [NotData]
    public int ID
    {
        get;
        set
        {
            field = value;
            if (FingerprintDataModule.Instance.GetPrintInfoById(value) is not { } print)
                return;
            IconGraphic.Sprite = SpriteAltasManager.Find(print.GearIcon);
            IconGraphic.Object.Active = true;
            Caption?.Content = LocalizationManager.Instance.GetCurLocal(print.Title);
            ViewStatus = Status.Normal;
        }
    }

    [NotData]
    public Status ViewStatus
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            // LoadedCorrect keeps the colour of Loaded; the sign goes off when the frame stops
            // being Selected.
            if (value is Status.Loaded or Status.Normal)
                (LoadedSignGO.Active, IconGraphic.Color) = (value == Status.Loaded, value == Status.Loaded ? LoadedColor : NormalColor);
        }
    }

    [NotData]
    public bool IsSelected
    {
        set => FocusTipGO.Active = value;
    }

    public void Refuse() => Object.Need<Animator>().PlayFromStart("ItemWrong");

    public void OnPointerEnter(PointerInfo pointer)
    {
        if (!HostGame.IsLoseControl && HostGame.CurInputType == FingerprintInvestigationGame.InputType.OnPrintViewSelect)
            HostGame.CurFocusPrintView = this;
    }

    public void OnPointerClick(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left && !HostGame.IsLoseControl)
            HostGame.Choose(this);
    }
}
