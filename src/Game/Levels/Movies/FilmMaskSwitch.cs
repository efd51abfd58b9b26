namespace Duskwharf;

/// <summary>Lets an animation show and hide the film bars.</summary>
public sealed class FilmMaskSwitch : Component
{
    private int shown;

    public void ShowFilmMask() => Ask(1);

    public void HideFilmMask() => Ask(-1);

    // An animation that is cut off never comes to its end, and the bars would stay.
    protected override void OnDeactivate()
    {
        while (shown > 0)
            HideFilmMask();
    }

    private void Ask(int change)
    {
        shown += change;

        // A reload, or another try after a failure, may have taken the bars away already.
        if (ScreenMaskManager.Instance is { } masks && masks.ShowFilmCount + change >= 0)
            masks.ShowFilmCount += change;
    }
}
