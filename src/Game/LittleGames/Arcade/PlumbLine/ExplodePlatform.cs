/*
 * Takes a platform through touch, warning, explosion and recovery, with the delays set by Later.
 * Platforms note their neighbours when the trigger areas meet; an explosion warns these at once
 * and sets them off half a second later, so that it spreads as a chain. IsExploded guards the
 * cycle: until Recover clears it, calls to Warn and Explode do nothing.
 */
namespace Duskwharf;

/// <summary>Explodes a moment after the figure has touched it, sets off its neighbours, and comes back.</summary>
public sealed class ExplodePlatform : BasePlatform
{
    /// <summary>Its solid part.</summary>
    public required SceneObject PlatformObject;

    public required SpriteRenderer PlatformSpriteRender;

    /// <summary>How it looks from the touch on.</summary>
    public Sprite? Hot;

    /// <summary>Heard at the touch, and at the explosion.</summary>
    public AudioSource? Hiss, Bang;

    public ParticleSystem? Burst;
    public float BoomPrepareTime = 0.75f, RecoverPrepareTime = 2;

    private const float NeighbourDelay = 0.5f;

    /// <summary>
    /// Objects that were accepted already, so that entering again does not list a neighbour twice.
    /// Nothing is taken out again.
    /// </summary>
    private readonly List<SceneObject> ContiguousCache = [];
    private readonly List<ExplodePlatform> ContiguousPlatform = [];

    private Sprite? cold;
    private float PlatformWidth, PlatformHeight;

    public bool IsExploded { get; private set; }

    protected override void OnCreate()
    {
        (PlatformWidth, PlatformHeight) = (PlatformSpriteRender.Bounds.Width, PlatformSpriteRender.Bounds.Height);
        cold = PlatformSpriteRender.Sprite;
    }

    protected override void OnAreaEnter(Contact contact)
    {
        if (contact.Tag == PlatformGameTag.GAME_PLAYER)
        {
            Later(BoomPrepareTime, Explode);
            Warn();
        }
        else if (contact.Tag == PlatformGameTag.EXPLODE_TRIGGER && !ContiguousCache.Contains(contact.OtherObject) && IsContiguous(contact.OtherObject))
        {
            ContiguousCache.Add(contact.OtherObject);
            if (contact.OtherObject.Get<ExplodePlatform>() is { } neighbour)
                ContiguousPlatform.Add(neighbour);
        }
    }

    private bool IsContiguous(SceneObject other)
    {
        var way = Vector2.Abs(other.Position.XY - Object.Position.XY);
        return way.X < PlatformWidth || way.Y < PlatformHeight;
    }

    private void Warn()
    {
        if (IsExploded || PlatformSpriteRender.Sprite == Hot)
            return;
        PlatformSpriteRender.Sprite = Hot ?? cold;
        Hiss?.Play();
    }

    private void Explode()
    {
        // Neighbours that list each other would otherwise set each other off in turn. With a touch
        // at 0 s this one explodes at 0.75 and the neighbour at 1.25, whose call back comes at
        // 1.75, while this one stays exploded until 2.75. RecoverPrepareTime must stay above twice
        // NeighbourDelay for that.
        if (IsExploded)
            return;
        IsExploded = true;
        PlatformObject.Active = false;
        Bang?.Play();
        Burst?.Play();
        ContiguousPlatform.ForEach(static neighbour => neighbour.Warn());
        Later(NeighbourDelay, () => ContiguousPlatform.ForEach(static neighbour => neighbour.Explode()));
        Later(RecoverPrepareTime, Recover);
    }

    private void Recover()
    {
        PlatformSpriteRender.Sprite = cold;
        PlatformObject.Active = true;
        IsExploded = false;
    }
}
