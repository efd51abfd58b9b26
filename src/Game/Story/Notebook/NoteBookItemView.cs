/*
 * Writes one Dialog row as a coloured speaker name and the localised line, then fits the text and
 * its own rectangle to the result.
 */
namespace Duskwharf;

/// <summary>One line of the notebook, as high as its text.</summary>
public sealed class NoteBookItemView : Component
{
    private const float RoomBelow = 25;

    public required Text TargetText;

    /// <summary>Of a Dialog row.</summary>
    [NotData]
    public int ID
    {
        get;
        set
        {
            field = value;
            UpdateContent();
        }
    }

    public void UpdateContent()
    {
        // Without a row, the earlier text and height stay.
        if (DialogModel.GetNormalDialogDefine(ID) is not { } line)
            return;
        var name = DialogModel.NameOf(DataConfigContainer.Tables.GetNpcInfoByID(line.Npcid));
        TargetText.Content = $"<color=#FFFD6B>{name}</color>{LocalizationManager.Instance.CurLanguage.Colon()}{LocalizationManager.Instance.GetCurLocal(line.Text)}";
        TargetText.Object.Rect.Height = TargetText.PreferredHeight;
        Object.Rect.Height = TargetText.PreferredHeight + RoomBelow;
    }
}
