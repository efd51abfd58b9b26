/*
 * Shows a help text on a sheet that grows with it. The button opens the page unless its puzzle has
 * lost control; Close, which the page's back action also calls, plays an animation and then
 * switches the page off. SetContent only changes the text, and a later OnLateFrame fits the sheet
 * to it.
 */
namespace Duskwharf;

/// <summary>An earlier help page, inside a puzzle's own template.</summary>
[NeedsStates("View", "Close")]
public sealed class LittleGameHelpView : Component
{
    public BaseLittleGame? HostGame;
    public Animator? ProgressAnimator;
    public required Animator UIViewAnimator;
    public required Image ImageBg;
    public required Text TextContent;
    public SceneObject? CloseTipButton;

    private const float CloseSeconds = 0.5f, RoomAroundText = 164, ButtonAbove = 103;

    /// <summary>
    /// The height the sheet was last fitted to; the layout is left alone until the text's height
    /// differs.
    /// </summary>
    private float LastTextHeight;

    /// <summary>
    /// Turns true when closing begins, not when the page has gone, so a second Close does nothing.
    /// </summary>
    public bool IsClosed { get; private set; } = true;

    public void Open()
    {
        IsClosed = false;
        UIViewAnimator.Object.Active = true;
    }

    public void Close()
    {
        if (IsClosed)
            return;
        IsClosed = true;
        RunNow(Closing());
    }

    public void SetContent(int textId) => TextContent.Content = LocalizationManager.Instance.GetCurLocal(textId);

    public void ShowProgress() => ProgressAnimator?.Object.Active = true;

    public void HideProgress() => ProgressAnimator?.Object.Active = false;

    protected override void OnCreate() => UIViewAnimator.Object.Need<Page>().OnBack = Close;

    // The sheet is as long as its text, and the hint how to close it hangs below.
    protected override void OnLateFrame()
    {
        if (TextContent.PreferredHeight == LastTextHeight)
            return;
        LastTextHeight = TextContent.PreferredHeight;
        var sheet = ImageBg.Object.Rect;
        // A text 200 high gives a sheet of 364, and puts the hint at 103 - 364 = -261.
        sheet.SizeDelta = sheet.SizeDelta with { Y = LastTextHeight + RoomAroundText };
        CloseTipButton?.LocalPosition = CloseTipButton.LocalPosition with { Y = ButtonAbove - sheet.SizeDelta.Y };
    }

    private IEnumerator Closing()
    {
        UIViewAnimator.Play("Close");
        yield return Wait.Seconds(CloseSeconds);
        UIViewAnimator.Object.Active = false;
    }
}

public sealed class LittleGameHelpButton : Component, IPointerClick
{
    public required LittleGameHelpView HostView;

    public void OnPointerClick(PointerInfo pointer)
    {
        // With no puzzle set, nothing holds the page back.
        if (HostView.HostGame is null or { IsLoseControl: false })
            HostView.Open();
    }
}
