namespace Duskwharf;

/// <summary>A puzzle that ends with something to be seen. The story hears of it in between, and a moment later it closes by itself.</summary>
public abstract class FinaleGame : BaseLittleGame
{
    /// <summary>Its object is what is seen at the end.</summary>
    public required Animator VFXAniamtor;

    private const float EffectSeconds = 2.633f, FarewellSeconds = 0.85f;

    protected IEnumerator PlayFinale()
    {
        Owe();
        IsLoseControl = true;
        _MouseOperView?.Object.Active = false;
        VFXAniamtor.Object.Active = true;
        yield return Wait.Seconds(EffectSeconds);
        Owed!.Pay();
        yield return Wait.Seconds(FarewellSeconds);
        LittleGameViewEx.ClosePuzzle();
    }
}
