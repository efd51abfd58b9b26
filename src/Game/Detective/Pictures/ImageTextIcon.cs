/*
 * Turns pointer and key presses into one click action and picks the sprite for each status. Down
 * and Up do the work for both; Press simply runs them in a row. A press is accepted only while the
 * button is shown and the picture takes input, and a release counts only after an accepted press.
 */
namespace Duskwharf;

/// <summary>One of the three buttons around a picture.</summary>
public sealed class ImageTextIcon : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit
{
    public required Image TargetGraphic;
    public required Sprite NormalSprite, FocusSprite, PressedSprite;

    private bool _IsFocus, _IsPointerDown;

    public enum Status
    {
        Hide,
        Normal,
        Focus,
        Pressed,
    }

    [NotData]
    public Action? OnClickedAction { get; set; }

    public Status IconStatus
    {
        get;
        set
        {
            if (field == value)
                return;
            // Stored before the object is switched off, because OnDeactivate reads it: seeing
            // Hide, it does not set the button back to Normal.
            field = value;
            if (value is Status.Hide or Status.Normal)
                Object.Active = value == Status.Normal;
            if (value != Status.Hide)
                TargetGraphic.Sprite = value == Status.Pressed ? PressedSprite : value == Status.Focus ? FocusSprite : NormalSprite;
        }
    }

    private bool IsOffered => IconStatus != Status.Hide && ImageTextHintManager.Instance is { IsInputEnable: true };

    /// <summary>By a key.</summary>
    public void Press()
    {
        Down();
        Up();
    }

    public void OnPointerDown(PointerInfo pointer) => Down();

    public void OnPointerUp(PointerInfo pointer) => Up();

    public void OnPointerEnter(PointerInfo pointer)
    {
        if (IsOffered)
            (IconStatus, _IsFocus) = (Status.Focus, true);
    }

    public void OnPointerExit(PointerInfo pointer)
    {
        _IsFocus = false;
        // A pressed button keeps its look when the pointer leaves; its release still clicks, and
        // then leads to Normal instead of Focus.
        if (IconStatus == Status.Focus)
            IconStatus = Status.Normal;
    }

    // The pointer that has put the picture away no longer rests on it.
    protected override void OnDeactivate()
    {
        _IsFocus = _IsPointerDown = false;
        if (IconStatus != Status.Hide)
            IconStatus = Status.Normal;
    }

    private void Down()
    {
        if (IsOffered)
            (IconStatus, _IsPointerDown) = (Status.Pressed, true);
    }

    private void Up()
    {
        if (!_IsPointerDown || IconStatus == Status.Hide)
            return;
        (_IsPointerDown, IconStatus) = (false, _IsFocus ? Status.Focus : Status.Normal);
        // Comes last, since the action may close the picture or hide this button, and a status set
        // afterwards would undo that.
        OnClickedAction?.Invoke();
    }
}
