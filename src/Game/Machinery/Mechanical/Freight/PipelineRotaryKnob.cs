namespace Duskwharf;

/// <summary>A wheel on the panel of the freight pipes.</summary>
[NeedsStates("", "Open", "Close")]
public sealed class PipelineRotaryKnob : Component, IPointerEnter, IPointerClick
{
    /// <summary>Lit while it is chosen.</summary>
    public List<FreightDirectionArrow> RelatedArrows = [];

    public enum ViewStatus
    {
        Unfocus,
        Focus,
    }

    [NotData]
    public ViewStatus Status
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value == ViewStatus.Focus)
                OnKnobSelected();
            else
                OnKnobUnselect();
        }
    }

    private FreightPipelineGame? Game => field ??= Object.GetAbove<FreightPipelineGame>();

    public void OnKnobSelected()
    {
        Object.Need<Animator>().Play("Open");
        RelatedArrows.ForEach(static arrow => arrow.IsDebugging++);
    }

    public void OnKnobUnselect()
    {
        Object.Need<Animator>().Play("Close");
        RelatedArrows.ForEach(static arrow => arrow.IsDebugging--);
    }

    /// <summary>Its wheel goes the way of its arrows. A child "Turning" is that wheel.</summary>
    public void Turn() => Object.Find("Turning")?.Turn(-90);

    public void Reset() => Status = ViewStatus.Unfocus;

    public void OnPointerEnter(PointerInfo pointer) => Game?.OnKnobFocusSwitched(this);

    public void OnPointerClick(PointerInfo pointer) => Game?.OnAKeyDown();
}
