using static Duskwharf.GameEvent.InquiryGameSystem;

namespace Duskwharf;

/// <summary>The fragments of one clue. Once all are found they can be put together, to a clue or to a fragment of the next one.</summary>
[NeedsStates("", "ClewAnalysisMerge")]
public sealed class CombinationAgent : GameComponent
{
    public required InquiryCompositeButton CompositeButton;
    public required InquiryResult CombinationResult;
    public CombinationAgent? NextLevelAgent;

    /// <summary>With 0 it is worked out; else the weights of the template hold for its clues too.</summary>
    public float ProgressWeight;

    private const float ButtonDelay = 0.25f, FragmentsPart = 0.45f;

    public List<InquiryResult> FragmentList { get; } = [];

    [NotData]
    public int AcquiredFragmentCount
    {
        get;
        set
        {
            field = value;
            if (value == InputCount && !CombinationResult.IsAlreadyGetted)
                Later(ButtonDelay, OnCollectAllFragment);
        }
    }

    protected override bool ListensWhileInactive => true;

    private InquiryGameView View => field ??= Object.GetAbove<InquiryGameView>()!;

    private float Weight => ProgressWeight != 0 ? ProgressWeight : NextLevelAgent is { } next ? next.FragmentShare : 1f / View.ClewCount;

    private float FragmentShare => FragmentsPart * Weight / InputCount;

    // What lower groups make is a fragment of this one too.
    private int InputCount => field != 0 ? field : field = FragmentList.Count + View.Object.AllBelow<CombinationAgent>(inactiveToo: true).Count(agent => agent.NextLevelAgent == this);

    public float ShareOf(InquiryResult result) => ProgressWeight != 0 ? 0 : result == CombinationResult ? (1 - FragmentsPart) * Weight : FragmentShare;

    public void OnCollectAllFragment() => CompositeButton.Show();

    public void PlayMergeAnim()
    {
        FragmentList.ForEach(fragment => fragment.Object.Active = true);
        CombinationResult.Object.Active = true;
        Object.Need<Animator>().PlayFromStart("ClewAnalysisMerge");
    }

    public void OnFragmentCombination()
    {
        foreach (var fragment in FragmentList)
        {
            fragment.ViewStatus = InquiryResult.Status.Hide;
            View.AcquiredInquiryResults.Remove(fragment);
        }
        View.AcquiredInquiryResults.Remove(CompositeButton);
        if (CombinationResult.ResultType == InquiryResult.Type.Fragment)
            NextLevelAgent?.AcquiredFragmentCount += 1;
    }

    protected override void OnCreate() => CompositeButton.OnClickAction = () => CombinationResult.OnAcquire();

    protected override void OnListen() => Listen<CombinationAgent>(OnNextLevelCombination, merging =>
    {
        if (merging == NextLevelAgent)
            Object.Active = false;
    });
}
