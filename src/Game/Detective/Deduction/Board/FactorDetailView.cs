/*
 * Describes one piece of the board and shows the notices about combining. A piece hands itself
 * over through SetDetailInfo, which writes the state line, the title, the description and the
 * picture, and lays out the readings if it is a clue. The notices come separately: the reminder
 * and the pass banner stay until their Hide method is called, while refusals go through
 * TextOpeTipNegative. The layout in use is remembered between calls, so that it can be switched
 * off when the next piece needs another.
 */
namespace Duskwharf.ReasoningSystem;

/// <summary>Describes the focused piece, and says why two do not go together.</summary>
public sealed class FactorDetailView : Component
{
    /// <summary>
    /// TextStateInfo, TextOpeTipPositive and TextReasoningPassed are filled through Write, so their
    /// objects must carry a UILocalizer.
    /// </summary>
    public required Text TextDetailTitle, TextStateInfo, TextDetailInfo, TextOpeTipPositive, TextReasoningPassed;

    /// <summary>Why two do not go together.</summary>
    public required InquirySystemTip TextOpeTipNegative;

    /// <summary>Shows what a clue shows; for a result, its own sprite.</summary>
    public required Image Picture;

    /// <summary>Holds the reminder, and is shown with it.</summary>
    public required SceneObject TipPanel;

    public required SceneObject PassBanner;

    /// <summary>Holds the layouts of the readings.</summary>
    public required SceneObject AnalyzePanel;

    /// <summary>The n-th serves clues with n readings.</summary>
    public List<AnalyzeDetailView> AnalyzeList = [];

    /// <summary>Of the reading that has the focus: its words and its mark.</summary>
    public Color AnalyzeSelectedColor = new(0.482f, 0.780f, 0.937f), AnalyzeIndexSelectedColor = new(0, 1, 0);

    /// <summary>Of the others.</summary>
    public Color AnalyzeUnSelectedColor = new(0.306f, 0.314f, 0.353f), AnalyzeIndexUnSelectedColor = new(0.537f, 0.537f, 0.545f);

    private const int ALREADY_COMBIEND_TIP_ID = 500001, UNCOMPOSABLE_TIP_ID = 500002, UNCOMPLETE_TIP_ID = 500003, NOT_COMBIEDN_TIP_ID = 500004;
    private const int COMPLETE_TIP_ID = 500007, REMIND_REAONING_TIP_ID = 500008, CANT_REASONING_TIP_ID = 500009, CHOICE_REPEAT_TIP_ID = 500010, REASONING_PASS_TIP_ID = 500011;

    private AnalyzeDetailView? _VisiableAnalyzeView;

    /// <summary>
    /// A result that lacks something gets its incomplete description, so this must be called again
    /// once it is complete. Anything but a clue reaches SetAnalyzeInfo as null, which hides the
    /// readings.
    /// </summary>
    public void SetDetailInfo(ReasoningFactor piece)
    {
        SetStateInfo(piece);
        var row = piece.ConfigDataDefine;
        TextDetailTitle.Content = GetLocalString(row.Title);
        TextDetailInfo.Content = GetLocalString(piece.IsIncomplete ? row.IncompleteDescription : row.Description);
        Picture.OverrideSprite = piece.Picture;
        SetAnalyzeInfo(piece as Clew);
    }

    public void PushChoiceRemindTip()
    {
        TipPanel.Active = true;
        Write(TextOpeTipPositive, REMIND_REAONING_TIP_ID);
    }

    public void HideReasoningTipText() => TipPanel.Active = false;

    public void PushChoiceRepeatMessage() => TextOpeTipNegative.Show(CHOICE_REPEAT_TIP_ID);

    public void PushCantReasoningMessage() => TextOpeTipNegative.Show(CANT_REASONING_TIP_ID);

    /// <summary>It has been tried already.</summary>
    public void PushUselessMessage() => TextOpeTipNegative.Show(UNCOMPOSABLE_TIP_ID);

    public void PushSuccMessage()
    {
        Write(TextReasoningPassed, REASONING_PASS_TIP_ID);
        PassBanner.Active = true;
    }

    public void HideSuccMessage() => PassBanner.Active = false;

    private static string GetLocalString(int textId) => LocalizationManager.Instance.GetCurLocal(textId);

    /// <summary>For what stays there while the board is closed, when the language may change.</summary>
    private static void Write(Text shown, int textId) => shown.Object.Need<UILocalizer>().Apply(textId);

    private void SetStateInfo(ReasoningFactor piece)
    {
        // The first arm that fits wins, so a lasting mark counts before the kind of piece. With a
        // lasting Deselect, an incomplete conclusion gets 500003 and a complete one 500007.
        // CurrentStatus would not do here: it is Select on a focused piece, whatever its mark.
        var text = piece.RestoreStatus switch
        {
            Status.AlreadyCombiend => ALREADY_COMBIEND_TIP_ID,
            Status.Uncomposable => UNCOMPOSABLE_TIP_ID,
            Status.Composite => 0,
            _ when piece is Inference { IsNegative: true } => UNCOMPOSABLE_TIP_ID,
            _ when piece.IsIncomplete => UNCOMPLETE_TIP_ID,
            _ when piece is Conclusion => COMPLETE_TIP_ID,
            _ => NOT_COMBIEDN_TIP_ID,
        };
        // A first choice gives 0, which leaves the line as last written.
        if (text != 0)
            Write(TextStateInfo, text);
    }

    private void SetAnalyzeInfo(Clew? clue)
    {
        var readings = clue?.ConfigDataDefine.FactorList ?? [];
        // Found by count: three readings take AnalyzeList[2]. No readings give index -1, which
        // yields null, as does a count beyond the list.
        var layout = AnalyzeList.ElementAtOrDefault(readings.Count - 1);
        if (_VisiableAnalyzeView != layout)
            _VisiableAnalyzeView?.ViewObject.Active = false;
        (_VisiableAnalyzeView = layout)?.ViewObject.Active = true;
        AnalyzePanel.Active = layout is { DetailInfo: not [] };
        // Zip stops at the shorter side, so surplus rows keep their old words. Without a clue
        // there are no readings and the body never runs, which is why clue! holds.
        foreach (var (place, (row, id)) in (layout?.DetailInfo ?? []).Zip(readings).Index())
        {
            row.TextDetailInfo.Content = GetLocalString(DataConfigContainer.Tables.GetReasoningFactorByID(id)?.Description ?? 0);
            (row.TextDetailInfo.Color, row.TextStateTip.Color) = place == clue!.FocusAnalyzeIndex
                ? (AnalyzeSelectedColor, AnalyzeIndexSelectedColor) : (AnalyzeUnSelectedColor, AnalyzeIndexUnSelectedColor);
        }
    }

    public sealed class AnalyzeDetailView
    {
        public required SceneObject ViewObject;
        public List<AnalyzeDetailInfoView> DetailInfo = [];
    }

    public sealed class AnalyzeDetailInfoView
    {
        public required Text TextStateTip, TextDetailInfo;
    }
}
