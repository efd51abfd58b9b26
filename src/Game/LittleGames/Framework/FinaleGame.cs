namespace Duskwharf;

/// <summary>A puzzle that ends with something to be seen.</summary>
public abstract class FinaleGame : BaseLittleGame
{
    /// <summary>Its object is what is seen at the end.</summary>
    public required Animator VFXAniamtor;

    private const float EffectSeconds = 2.633f;

    protected IEnumerator PlayFinale()
    {
        _MouseOperView?.Object.Active = false;
        VFXAniamtor.Object.Active = true;
        yield return Wait.Seconds(EffectSeconds);
    }
}
