using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>Fades all sprites and canvas groups below its object together.</summary>
public sealed class SpriteGroup : GameComponent
{
    public float Alpha = 1;

    private readonly List<(SpriteRenderer Sprite, float OriginAlpha)> _SpriteRenderers = [];
    private readonly List<(CanvasGroup Group, float OriginAlpha)> _CanvasGroups = [];
    private float _LastAlpha = 1;

    /// <summary>Takes the alphas that it finds now for the full ones.</summary>
    public void FindeAlpha()
    {
        _SpriteRenderers.Clear();
        _CanvasGroups.Clear();
        if (Object.Get<CanvasGroup>() is { } all)
        {
            // That one fades all that lies below it, sprites too. Whatever is dimmed twice comes after the rest.
            _CanvasGroups.Add((all, all.Alpha));
            return;
        }
        _SpriteRenderers.AddRange(Object.AllBelow<SpriteRenderer>().Select(sprite => (sprite, sprite.Color.A)));
        _CanvasGroups.AddRange(Object.AllBelow<CanvasGroup>().Select(group => (group, group.Alpha)));
    }

    public void SetAlpha(float alpha)
    {
        foreach (var (sprite, full) in _SpriteRenderers)
        {
            if (sprite.Exists)
                sprite.Color = sprite.Color with { A = full * alpha };
        }
        foreach (var (group, full) in _CanvasGroups)
        {
            if (group.Exists)
                group.Alpha = full * alpha;
        }
    }

    public void RefreshSpriteRender()
    {
        if (!Object.ActiveInScene)
            return;

        // In the middle of a fade, what it knows already is dim.
        if (Alpha < 1)
            SetAlpha(1);
        FindeAlpha();
        SetAlpha(Alpha);
    }

    protected override void OnListen()
    {
        // At once: in the next frame it would be too late for one that comes back faded out.
        RefreshSpriteRender();
        _LastAlpha = Alpha;
        Listen(Refresh2DChildren, RefreshSpriteRender);
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();

        // What has been faded out must not be taken for dim when it is shown again.
        SetAlpha(1);
        _SpriteRenderers.Clear();
        _CanvasGroups.Clear();
    }

    protected override void OnFrame()
    {
        if (Mathx.Approximately(Alpha, _LastAlpha))
            return;
        SetAlpha(Alpha);
        _LastAlpha = Alpha;
    }
}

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
