namespace Duskwharf;

/// <summary>A button on a machine's panel. A child "FocusGO", if there is one, marks it while it has the focus.</summary>
public abstract class PanelButton : FlashingButton
{
    public required Image TargetGraphic;

    protected virtual bool IsChosen => ButtonStatus != Status.Normal;

    private SceneObject? FocusMark => field ??= Object.Find("FocusGO");

    /// <param name="sprite">With none it keeps the one that it has.</param>
    protected override void Show(Sprite? sprite)
    {
        TargetGraphic.Sprite = sprite ?? TargetGraphic.Sprite;
        FocusMark?.Active = IsChosen;
    }
}
