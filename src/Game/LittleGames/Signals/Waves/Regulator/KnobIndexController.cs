namespace Duskwharf.OscillogramGame;

/// <summary>The slider that selects a wave, with a light above each place.</summary>
[Needs("Indexer")]
public sealed class KnobIndexController : BaseGameWidget
{
    /// <summary>One for each wave.</summary>
    public List<SceneObject> IndexerLights = [];

    /// <summary>From one place of the slider to the next.</summary>
    public float PointerOffset = 0.275f;

    private const float Quickness = 18;

    private float? _OriginPosX;

    protected override int MAX_LEVEL => IndexerLights.Count - 1;

    private SceneObject _IndexIcon => field ??= Object.Need("Indexer");

    public override void Init(TuningView view, int index)
    {
        base.Init(view, index);
        _OriginPosX ??= _IndexIcon.LocalPosition.X;
        OnTurned();
    }

    /// <summary>A wave has been selected. Not only this selects one: after a tuned wave comes the next.</summary>
    public void PointAt(int wave)
    {
        CurrentLevel = wave;
        OnTurned();
    }

    protected override void OnTurned()
    {
        for (var i = 0; i < IndexerLights.Count; i++)
            IndexerLights[i].Active = i == CurrentLevel;
    }

    protected override void OnFrame()
    {
        if (_OriginPosX is not { } origin)
            return;
        var place = _IndexIcon.LocalPosition;
        place.X = Mathx.Lerp(place.X, origin + CurrentLevel * PointerOffset, Math.Min(Clock.Step * Quickness, 1));
        _IndexIcon.LocalPosition = place;
    }
}
