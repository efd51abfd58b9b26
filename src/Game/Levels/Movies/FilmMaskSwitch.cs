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
        ScreenMaskManager.Instance?.ShowFilmCount += change;
    }
}
