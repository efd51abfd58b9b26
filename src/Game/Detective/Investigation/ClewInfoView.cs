/*
 * Puts the words of a clue on the screen in two ways. The view stays until its button is pressed:
 * Open fills it and sets IsLoseControl on the manager, and Close runs a routine that plays the
 * animation, switches the object off and then tells the manager. The tips view needs no button,
 * since its timer closes it.
 */
using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf;

/// <summary>What she thinks of a clue, to be read again.</summary>
[NeedsStates("", "Close")]
public sealed class ClewInfoView : Component
{
    public required Text TargetText;
    public required CustomUIButton CloseButton;
    public required Animator ViewAnimator;

    /// <summary>Hers, in what she wears.</summary>
    public Image? Portrait;

    private const string Mood = "ida_dry";
    private const float CloseSeconds = 0.335f;

    private readonly Slot closing = new();

    /// <summary>0 while it is closed.</summary>
    public int ClewID { get; private set; }

    private static InquirySystemManager Manager => InquirySystemManager.Instance!;

    public void Open(int clewID)
    {
        if (ClewID == clewID)
            return;

        // Another one takes its place: that click is none to put this one away.
        Object.Active = false;
        // Has to follow the deactivation, because OnDeactivate sets the id back to 0.
        ClewID = clewID;
        Manager.AudioOnClewClicked?.Play();
        TargetText.Content = LocalizationManager.Instance.GetCurLocal(clewID);
        Portrait?.Sprite = Conversation.Portrait(Mood) ?? Portrait.Sprite;
        Object.Active = Manager.IsLoseControl = true;
    }

    public void Close()
    {
        // A second press during the animation must not start it again.
        if (ClewID != 0 && !closing.Running)
            closing.Routine = Routines.Run(Closing(), this);
    }

    protected override void OnCreate() => CloseButton.OnclickAction = Close;

    protected override void OnDeactivate()
    {
        closing.Stop();
        ClewID = 0;
    }

    private IEnumerator Closing()
    {
        ViewAnimator.Play("Close");
        yield return Wait.Seconds(CloseSeconds);
        Object.Active = false;
        // Not reached when Open puts another clue in its place, as OnDeactivate stops the routine
        // first.
        Manager.OnClewInfoClose();
    }
}

/// <summary>Says what has just been found, on the side where the lens isn't, and goes by itself.</summary>
public sealed class ClewInfoTipsView : Component
{
    public required Image TargetImage;
    public required Text TargetText;

    private const float ShownSeconds = 3, AroundTheText = 22;

    private readonly Timer ViewTimer = new();

    public int ClewID { get; private set; }

    public void Open(int clewID)
    {
        ClewID = clewID;
        TargetText.Content = LocalizationManager.Instance.GetCurLocal(clewID);
        // With a preferred height of 100 and a scale of 0.5 the image becomes 72 high.
        TargetImage.Object.Rect.Height = TargetText.PreferredHeight * TargetText.Object.LocalScale.Y + AroundTheText;
        var (place, isLensBelow) = (Object.Rect.AnchoredPosition, InquirySystemManager.Instance!.GameCursor.Object.LocalPosition.Y < 0);
        // Math.Abs forgets the side of the last opening: from -300 it goes to 300 when the lens is
        // below the middle.
        Object.Rect.AnchoredPosition = place with { Y = Math.Abs(place.Y) * (isLensBelow ? 1 : -1) };
        Object.Active = true;
        ViewTimer.Startup(ShownSeconds);
    }

    public void Close() => (ClewID, Object.Active) = (0, false);

    protected override void OnFrame()
    {
        if (ViewTimer.IsTimeOut())
            Close();
    }
}
