namespace Duskwharf;

/// <summary>Something on a machine's panel that can be chosen. A child "FocusGO", if there is one, marks it while it is.</summary>
public abstract class PanelPart : GameComponent
{
    public required Image TargetGraphic;

    private SceneObject? FocusMark => field ??= Object.Find("FocusGO");

    protected void Show(PanelSprites sprites, bool isChosen, bool isPressed) =>
        Show(isPressed ? sprites.PressedSprite : isChosen ? sprites.FocusSprite : sprites.NormalSprite, isChosen);

    /// <param name="sprite">With none it keeps the one that it has.</param>
    protected void Show(Sprite? sprite, bool isChosen)
    {
        TargetGraphic.Sprite = sprite ?? TargetGraphic.Sprite;
        FocusMark?.Active = isChosen;
    }
}

/// <summary>The sprites of a <see cref="PanelPart"/>'s states.</summary>
public sealed class PanelSprites
{
    public Sprite? NormalSprite, FocusSprite, PressedSprite, SelectedSprite;
}
