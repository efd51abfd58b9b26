/*
 * Shows the title, description and picture of one gear. The board fills it through SetDeatil, then
 * activates it and disables its own input; Close undoes both but leaves the gear chosen, so a
 * later press can still place it.
 */
using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf;

/// <summary>What the gear that was tapped stands for. It lies beside the board, and goes by the next press there.</summary>
public sealed class GearDetailView : Component
{
    public required Text TextGearTitle, TextGearDescription;
    public required Image Picture;
    public required CustomUIButton CloseButton;

    private GameLanguage _Language;
    private GearInfoDefine? _DataDefine;

    /// <inheritdoc cref="Page.HasComeByPress"/>
    public bool HasComeByPress => Object.Active && Object.Need<Page>().HasComeByPress;

    public void SetDeatil(GearInfoDefine gear)
    {
        (_DataDefine, Picture.Sprite) = (gear, SpriteAltasManager.Find(gear.GearIcon));
        Write();
    }

    public void Close()
    {
        Object.Active = false;
        // The board is skipped when no case is under way.
        CaseReductionManager.Instance!.UnderwayCaseView?.IsInputDisable = false;
    }

    protected override void OnCreate() => CloseButton.OnclickAction = Close;

    protected override void OnFrame()
    {
        // The texts are stored already translated, so a language change has to be noticed here and
        // written again.
        if (LocalizationManager.Instance.CurLanguage != _Language)
            Write();

        // Confirm and back have its own button.
        if (Keys.AnyDown && !SteeringKeys.IsConfirmDown && !SteeringKeys.IsBackDown && !(Mouse.Down(0) && HasComeByPress))
            Close();
    }

    private void Write()
    {
        _Language = LocalizationManager.Instance.CurLanguage;
        // Without a gear, both texts fall back to text number 0.
        TextGearTitle.Content = LocalizationManager.Instance.GetCurLocal(_DataDefine?.Title ?? 0);
        TextGearDescription.Content = LocalizationManager.Instance.GetCurLocal(_DataDefine?.Description ?? 0);
    }
}
