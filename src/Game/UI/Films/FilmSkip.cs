using static Duskwharf.GameDef.ActionType;

namespace Duskwharf;

/// <summary>Lets her skip a film. Its object is there only while one is shown, and has the keys.</summary>
public sealed class FilmSkip : Component
{
    /// <summary>Tells how to skip, after any key, and does it when it is clicked. Only then do the keys skip.</summary>
    public required Button Tip;

    private const float TipSeconds = 3;

    private double tipUntil;

    [NotData]
    public bool IsSkipped { get; private set; }

    public void Begin()
    {
        (IsSkipped, tipUntil, Tip.Object.Active, Object.Active) = (false, 0, false, true);
        InputControl.TakeKeys<MovieSceneInput>(Object);
    }

    public void End() => Object.Active = false;

    protected override void OnCreate() => Tip.Clicked.Add(() => IsSkipped = true);

    protected override void OnFrame()
    {
        // One press too many on what came before must not cost her the film.
        var wantsOut = InputBase.GetKeyDown(Key_Cancle, Joypad_Cancle) || InputBase.IsClick(1);
        IsSkipped |= wantsOut && Tip.Object.Active;
        if (wantsOut || Keys.AnyDown || Touches.Count > 0)
            tipUntil = Clock.RealNow + TipSeconds;
        Tip.Object.Active = Clock.RealNow < tipUntil && !IsSkipped;
    }
}
