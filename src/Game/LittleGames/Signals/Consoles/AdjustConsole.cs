/*
 * Keeps one button of a console selected, and turns keys and pointer into the same Press and
 * Release calls on it. A press marks the selected button as Pressed, and a release acts only if
 * that mark is still there. Subclasses decide how the arrows navigate and what a click does. An
 * override of GameInitialize has to call this one, which fills the button list and gives each
 * button its host.
 */
namespace Duskwharf;

/// <summary>A console whose buttons each move several parts at once. The pointer or the arrows select one of them.</summary>
public abstract class AdjustConsole : BaseLittleGame
{
    /// <summary>Played at each selection.</summary>
    public AudioSource? BtnSelectAudio;

    private int selected;

    /// <summary>In the order of their parent, whose only children they are.</summary>
    public List<AdjustButton> AdjustButtonList { get; private set; } = [];

    /// <summary>
    /// Null while the list is empty, which is why its users test for it.
    /// </summary>
    public AdjustButton? SelectButton => AdjustButtonList.ElementAtOrDefault(SelectButtonIndex);

    /// <summary>Past either end it begins at the other.</summary>
    [NotData]
    public int SelectButtonIndex
    {
        get => selected;
        set
        {
            // An equal index skips only the change. The button is still lit and the sound played,
            // which is how OnGameStarted lights the first button although the index is 0 already.
            if (value != selected)
            {
                // Must come before the index changes, because SelectButton is looked up by it.
                SelectButton?.ButtonStatus = AdjustButton.Status.Normal;
                // With four buttons, -1 becomes 3 and 4 becomes 0.
                selected = AdjustButtonList.Wrap(value);
            }
            SelectButton?.ButtonStatus = AdjustButton.Status.Selected;
            BtnSelectAudio?.Play();
        }
    }

    protected override void GameInitialize()
    {
        AdjustButtonList = Object.AllBelow<AdjustButton>();
        AdjustButtonList.ForEach(button => button.HostGame = this);
        _MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.E, UseSelected);
        _MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.AxisRight, () => SelectButtonIndex++);
    }

    protected override void OnGameStarted()
    {
        SelectButtonIndex = 0;
    }

    protected override void GameInputHandle()
    {
        // The arrows are read only in frames in which the key goes neither down nor up.
        if (InputControl.GetAKeyDownInGamePlaySystem())
            SelectButton?.Press();
        else if (InputControl.GetAKeyUpInGamePlaySystem())
            SelectButton?.Release();
        else
            Navigate();
    }

    /// <summary>Moves the selection by the arrows.</summary>
    protected abstract void Navigate();

    protected override void OnGameReset() { }

    protected override void OnUIOpened()
    {
        base.OnUIOpened();
        // Also drops a press that was still held, so a later release does nothing.
        SelectButton?.ButtonStatus = AdjustButton.Status.Selected;
    }

    /// <summary>
    /// One click on the key hint stands for both halves of a press. A button that acts in Press is
    /// not marked Pressed, so Release does not make it act twice.
    /// </summary>
    private void UseSelected()
    {
        SelectButton?.Press();
        SelectButton?.Release();
    }
}

/// <summary>A button of an <see cref="AdjustConsole"/>. It acts when it is let go.</summary>
public abstract class AdjustButton : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp
{
    public required Image SpriteRender;
    public Sprite? NormalSprite, SelectedSprite, PressedSprite;

    public enum Status
    {
        Normal,
        Selected,
        Pressed,
    }

    [NotData]
    public AdjustConsole? HostGame { get; set; }

    [NotData]
    public Status ButtonStatus
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            SpriteRender.Sprite = value == Status.Pressed ? PressedSprite : value == Status.Selected ? SelectedSprite : NormalSprite;
            Object.Find("Focus")?.Active = value != Status.Normal;
        }
    }

    /// <summary>
    /// Also false while there is no host, so HostGame can be used once this holds.
    /// </summary>
    protected bool CanBeUsed => HostGame is { IsLoseControl: false };

    private bool IsSelected => HostGame?.SelectButton == this;

    public virtual void Press()
    {
        if (CanBeUsed && IsSelected)
            ButtonStatus = Status.Pressed;
    }

    public void Release()
    {
        if (!CanBeUsed || ButtonStatus != Status.Pressed)
            return;
        // Set before OnClicked, so that a status set in there is not overwritten.
        ButtonStatus = Status.Selected;
        OnClicked();
    }

    public virtual void OnPointerEnter(PointerInfo pointer)
    {
        // The sibling index serves as the list index. This holds only while the buttons are the
        // sole children of their parent.
        if (CanBeUsed)
            HostGame!.SelectButtonIndex = Object.SiblingIndex;
    }

    public void OnPointerDown(PointerInfo pointer) => Press();

    public void OnPointerUp(PointerInfo pointer) => Release();

    /// <summary>Gives up a press.</summary>
    public void OnPointerExit(PointerInfo pointer)
    {
        // With the Pressed mark gone, the pointer-up that follows finds nothing to release.
        if (CanBeUsed && IsSelected)
            ButtonStatus = Status.Selected;
    }

    protected abstract void OnClicked();
}
