namespace Duskwharf;

/// <summary>The crown of the watch, which starts the train. It can be pressed at any time; it shines once every gear is fitted.</summary>
public sealed class StartReductionButton : Component, IPointerDown, IPointerUp
{
    public Sprite? NormalSprite, HilightedSprite, PressedSprite;
    public required SpriteRenderer TargetGraphic;

    public enum Status
    {
        Normal,
        Pressed,
    }

    [NotData]
    public bool IsEnable
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    [NotData]
    public Status CurStatus
    {
        get;
        private set
        {
            field = value;
            Show();
        }
    }

    /// <summary>What the strip below the board does.</summary>
    public void Wind()
    {
        if (CaseReductionManager.Instance!.TakesPress())
            CaseReductionManager.Instance.UnderwayCaseView?.TurnOnTheSystem();
    }

    public void OnPointerDown(PointerInfo pointer)
    {
        if (CaseReductionManager.Instance!.TakesPress())
            CurStatus = Status.Pressed;
    }

    public void OnPointerUp(PointerInfo pointer)
    {
        if (CurStatus != Status.Pressed)
            return;
        CurStatus = Status.Normal;
        CaseReductionManager.Instance?.UnderwayCaseView?.TurnOnTheSystem();
    }

    private void Show() => TargetGraphic.Sprite = CurStatus == Status.Pressed ? PressedSprite : IsEnable ? HilightedSprite : NormalSprite;
}
