namespace Duskwharf;

/// <summary>Gives a sprite its alpha back when it is switched off in the middle of a fade.</summary>
public sealed class SpriteAlphaRecover : Component
{
    public SpriteRenderer? TargetSpriteRenderer;

    private float _OriginAlpha;

    protected override void OnCreate() => _OriginAlpha = (TargetSpriteRenderer ??= Object.Need<SpriteRenderer>()).Color.A;

    protected override void OnDeactivate() => TargetSpriteRenderer!.Color = TargetSpriteRenderer.Color with { A = _OriginAlpha };
}

/// <summary>Holds its animator still while the host of the puzzles plays an animation of its own.</summary>
public sealed class AnimatorDisableController : GameComponent
{
    public void EnableAnimator() => Object.Need<Animator>().Enabled = true;

    public void DisableAnimator() => Object.Need<Animator>().Enabled = false;

    protected override void OnListen()
    {
        Listen(GameEvent.LittleGameSystem.EnableAnimator, EnableAnimator);
        Listen(GameEvent.LittleGameSystem.DisableAnimator, DisableAnimator);
    }
}

/// <summary>Lets an event of an animation show objects.</summary>
public sealed class AnimatorObjectEvent : Component
{
    public SceneObject[] Objects = [];

    public void ShowObjects() => Array.ForEach(Objects, shown => shown.Active = true);
}
