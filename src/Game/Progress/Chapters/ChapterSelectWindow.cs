/*
 * Builds a card for each chapter at creation, and lets clicks, arrow buttons and keys move one
 * focus among them. Every route to a new focus ends in the FocusIndex setter, which resizes the
 * cards, and a chapter is started through SelectChapter. Activating the window takes the keys and
 * starts the routine that reads them; deactivating stops it. The focus is not reset in between, so
 * a window shown again still has its last card.
 */
using static Duskwharf.GameDef.ActionType;

namespace Duskwharf;

/// <summary>A row of cards, one for each chapter. None is locked. The first click focuses a card, and the second starts it, unless the title asks first.</summary>
[Needs("Audio_Choose", "Audio_Press", In = "templates/StartSceneUI/ChapterSelectWin.xml")]
public sealed class ChapterSelectWindow : Component, ISubView
{
    private const float StepSeconds = 0.3f;

    public required HorizontalLayout ScenesGroup;
    public required Template ChapterTemplate;
    public required Button ArrowleftButton, ArrowRightButton;

    private readonly List<Chapter> ChapterList = [];
    private readonly Slot _InputTask = new();

    public event Action? onClose;

    /// <summary>A place that has no card is ignored.</summary>
    [NotData]
    public int FocusIndex
    {
        get;
        set
        {
            // This also ends movement at both sides: on card 0, MoveLeft asks for -1, finds no
            // card and changes nothing.
            if (ChapterList.ElementAtOrDefault(value) is not { } focused)
                return;
            // The first assignment in OnCreate is 0 on 0, so it marks the card without a sound.
            if (value != field)
                Object.Need<AudioSource>("Audio_Choose").Play();
            field = value;
            ChapterList.ForEach(card => card.IsFocus = card == focused);
        }
    }

    /// <summary>
    /// A card that is not in the list gives the index -1, which the setter ignores.
    /// </summary>
    [NotData]
    public Chapter? FocusChapter { get => ChapterList.ElementAtOrDefault(FocusIndex); set => FocusIndex = ChapterList.IndexOf(value!); }

    public void Show() => Object.Active = true;

    public void Back()
    {
        Object.Active = false;
        onClose?.Invoke();
    }

    public void MoveLeft() => FocusIndex--;

    public void MoveRight() => FocusIndex++;

    public void SelectChapter(Chapter card)
    {
        // The commit key passes the focused card itself, so it starts the chapter without a first
        // step.
        if (card != FocusChapter)
        {
            FocusChapter = card;
            return;
        }
        UISounds.PlayOutlasting(Object.Need<AudioSource>("Audio_Press"));
        Login.Instance!.LoadChapter(card.MyData.ID);
    }

    protected override void OnCreate()
    {
        foreach (var row in DataConfigContainer.Tables.Chapter)
        {
            ChapterList.Add(Templates.Make(ChapterTemplate, ScenesGroup.Object).Need<Chapter>());
            ChapterList[^1].Show(row, SelectChapter);
        }
        FocusIndex = 0;
        ArrowleftButton.Clicked.Add(MoveLeft);
        ArrowRightButton.Clicked.Add(MoveRight);
    }

    protected override void OnActivate()
    {
        InputControl.TakeKeys<UIInput>(this);
        _InputTask.Routine = Routines.Run(ReadKeys(), this);
    }

    protected override void OnDeactivate() => _InputTask.Stop();

    private IEnumerator ReadKeys()
    {
        for (var (stepBefore, steppedAt) = (0, 0.0); ;)
        {
            while (!InputControl.HasKeys(Object))
                yield return null;
            var step = InputBase.GetKeyDown(Key_Move_Left, Joypad_Move_Horizontal, false) ? -1 : InputBase.GetKeyDown(Key_Move_Right, Joypad_Move_Horizontal) ? 1 : 0;
            // A new direction steps at once, a held one only after more than 0.3 seconds of real
            // time: right, held on card 0 from 10.0 s, goes to card 1 at once, rests at 10.2 s and
            // goes to card 2 soon after 10.3 s. Letting go sets stepBefore to 0, so quick taps are
            // not held back.
            if (step != 0 && (step != stepBefore || Clock.RealNow - steppedAt > StepSeconds))
                (FocusIndex, steppedAt) = (FocusIndex + step, Clock.RealNow);
            else if (InputBase.GetKeyDown(Key_Commit, Joypad_Commit) && FocusChapter is { } focused)
                SelectChapter(focused);
            else if (InputBase.GetKeyDown(Key_Cancle, Joypad_Cancle) || InputBase.IsClick(1))
                Back();
            stepBefore = step;
            yield return null;
        }
    }
}

/// <summary>The card of one chapter.</summary>
public sealed class Chapter : Component, IPointerClick
{
    /// <summary>
    /// Both sizes have the same proportions, 364.5 * 5/3 = 607.5 and 219 * 5/3 = 365, so a focused
    /// card grows without being stretched.
    /// </summary>
    public static readonly Vector2 FocusSize = new(607.5f, 365), NoneFocusSize = new(364.5f, 219);

    public required SceneObject FrameFocus;
    public required UILocalizer Title;

    /// <summary>
    /// Null until Show has run, and a click does nothing until then.
    /// </summary>
    private Action<Chapter>? OnClick;

    public ChapterDefine MyData { get; private set; } = new();

    [NotData]
    public bool IsFocus
    {
        get;
        set => (Object.Rect.Size, FrameFocus.Active) = ((field = value) ? FocusSize : NoneFocusSize, value);
    }

    public void Show(ChapterDefine row, Action<Chapter> onClick)
    {
        (MyData, OnClick, Object.Need<Image>().Sprite) = (row, onClick, Resources.Load<Sprite>(row.Resource));
        Title.Apply(row.Name);
    }

    public void OnPointerClick(PointerInfo pointer) => OnClick?.Invoke(this);
}
