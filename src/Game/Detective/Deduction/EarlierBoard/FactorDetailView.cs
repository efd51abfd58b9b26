/*
 * Fills the panel with a piece's title, text, picture and readings, and with a tip on how it
 * stands. SetDetailData takes the words from the detail it is given but the tip from the board's
 * focus, so the focus and its status must be set before the call. ShowAnalyzeChoice is called
 * apart from it and keeps the last index, to know which mark to clear.
 */
namespace Duskwharf.EarlierBoard;

/// <summary>Describes the focused piece.</summary>
public sealed class FactorDetailView : Component
{
    public required Text Title, Description, StateTip;
    public required Image ImageIcon;

    /// <summary>Why two do not go together.</summary>
    public required InquirySystemTip Refusal;

    /// <summary>One for each reading that a clue may have.</summary>
    public List<Text> AnaylzeTextList = [];

    /// <summary>They mark the reading that has the focus.</summary>
    public List<SceneObject> AnaylzeChoiceTips = [];

    /// <summary>Of a clue that can be heard. Has the state "SoundIconDef".</summary>
    public Animator? VoiceIconAnimator;

    public Color TextColor = new(0.498f, 0.890f, 0.812f);

    private const int AlreadyCombiendTip = 500001, UncomposableTip = 500002, UncompleteTip = 500003, NotCombiendTip = 500004, CantReasoningTip = 500009;

    private static readonly Color plain = new(0.957f, 0.906f, 0.8f);

    private int lastAnalyzeIndex = DeductionRecords.None;

    private static BaseFactor? Focus => ReasoningManager.Instance!.CurrentReasoningGraph?.CurrentFocusFactor;

    public void SetDetailData(FactorDetailInfo detail)
    {
        // A detail without a picture keeps the one already shown.
        ShowStateTip();
        (Title.Content, Description.Content, ImageIcon.Sprite) = (detail.Title, detail.Description, detail.ImageIcon ?? ImageIcon.Sprite);
        for (var i = 0; i < AnaylzeTextList.Count; i++)
        {
            AnaylzeTextList[i].Content = detail.AnalyzeList.ElementAtOrDefault(i)?.Description ?? "";
            // A single reading gets no row, as there is nothing to choose. With three readings,
            // rows 0 to 2 show and later ones are blanked and hidden.
            AnaylzeTextList[i].Object.Parent!.Active = detail.AnalyzeList is not [_] && i < detail.AnalyzeList.Count;
        }
    }

    public void ShowAnalyzeChoice(int index)
    {
        Mark(lastAnalyzeIndex, isChosen: false);
        Mark(lastAnalyzeIndex = index, isChosen: true);
    }

    public void SayTheyNeverMet() => Refusal.Show(CantReasoningTip);

    public void StopAudioPlayAnim() => VoiceIconAnimator?.Play("SoundIconDef");

    /// <summary>
    /// An index outside the lists marks nothing.
    /// </summary>
    private void Mark(int index, bool isChosen)
    {
        AnaylzeTextList.ElementAtOrDefault(index)?.Color = isChosen ? TextColor : plain;
        AnaylzeChoiceTips.ElementAtOrDefault(index)?.Active = isChosen;
    }

    private void ShowStateTip()
    {
        // The order decides: a wrong inference gets its tip even while merely selected, and an
        // incomplete conclusion matches ResultCard before its own case. None leaves the former tip
        // standing.
        var text = Focus switch
        {
            null or { ActualStatu: FactorStatu.COMPOSITE } => DeductionRecords.None,
            { ActualStatu: FactorStatu.ALREADY_COMBINED } => AlreadyCombiendTip,
            { ActualStatu: FactorStatu.UNCOMPOSABLE } or Inference { IsPositive: false } => UncomposableTip,
            ResultCard { IsIncompelete: true } => UncompleteTip,
            Conclusion => 0,
            _ => NotCombiendTip,
        };
        if (text != DeductionRecords.None)
            StateTip.Object.Need<UILocalizer>().Apply(text);
    }
}
