/*
 * Asks a yes-or-no question and reports the choice through onResult. Each activation puts the
 * focus on the cancel button and starts ReadKeys; button clicks and keys both end in Confirm or
 * Cancel, which go through Answer. That hides the panel, which stops the key loop, while GoBack
 * raises the event a frame later.
 */
namespace Duskwharf;

/// <summary>A question with yes and no. Its host subscribes, activates it, and unsubscribes in the handler.</summary>
[Needs(In = "templates/StartSceneUI/NewGme_Tips.xml")]
public sealed class NewGameTipView : Component
{
    /// <summary>The left one.</summary>
    public required LittleGameVirtualButton ConfirmButton;

    public required LittleGameVirtualButton CancelButton;
    public AudioSource? AudioChoose;
    public AudioSource? AudioPress;

    private readonly Slot InputTask = new();
    private bool IsBack;

    /// <summary>Raised once for each choice, after the panel has gone.</summary>
    public event Action<bool>? onResult;

    /// <summary>
    /// Unmarks the old button before marking the new one, so choosing the same button again leaves
    /// it marked.
    /// </summary>
    private LittleGameVirtualButton? CurButton
    {
        get;
        set
        {
            field?.SetSelected(false);
            field = value;
            value?.SetSelected(true);
        }
    }

    public void Confirm() => Answer(true);

    public void Cancel()
    {
        // A repeated Cancel is dropped until the next activation clears the flag.
        if (IsBack)
            return;
        IsBack = true;
        Answer(false);
    }

    public void SelectConfirmButton() => Choose(ConfirmButton);

    public void SelectCancelButton() => Choose(CancelButton);

    /// <summary>
    /// Sets CurButton directly and not through Choose, so opening the panel plays no choice sound.
    /// </summary>
    protected override void OnActivate()
    {
        (IsBack, CurButton) = (false, CancelButton);
        InputControl.TakeKeys<UIInput>(this);
        InputTask.Routine = Routines.Run(ReadKeys(), this);
    }

    protected override void OnStartup()
    {
        ConfirmButton.onClick += Confirm;
        ConfirmButton.onFocus += SelectConfirmButton;
        CancelButton.onClick += Cancel;
        CancelButton.onFocus += SelectCancelButton;
    }

    protected override void OnDeactivate() => InputTask.Stop();

    private void Choose(LittleGameVirtualButton button)
    {
        CurButton = button;
        AudioChoose?.Play();
    }

    private void Answer(bool confirmed)
    {
        UISounds.PlayOutlasting(AudioPress);
        Routines.Run(GoBack(confirmed), this);
        Object.Active = false;
    }

    private IEnumerator GoBack(bool confirmed)
    {
        yield return null;
        onResult?.Invoke(confirmed);
    }

    private IEnumerator ReadKeys()
    {
        while (true)
        {
            // A answers for the focused button, B means no wherever the focus is, and A wins if
            // both go down.
            Action? answer = InputControl.GetAKeyDownInUIStartScene() ? (CurButton == ConfirmButton ? Confirm : Cancel)
                : InputControl.GetBKeyDownInUIStartScene() ? Cancel
                : null;
            var step = InputControl.ReadStepInUIStartScene().X;
            // Moves only towards the other button, so a stick held left plays the sound once.
            if (answer is null && step < -Menus.Push && CurButton == CancelButton)
                SelectConfirmButton();
            else if (answer is null && step > Menus.Push && CurButton == ConfirmButton)
                SelectCancelButton();
            // The answer picked above is kept over this frame and given in the next.
            yield return null;
            answer?.Invoke();
        }
    }
}
