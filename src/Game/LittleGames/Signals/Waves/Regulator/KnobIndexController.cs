namespace Duskwharf.OscillogramGame;

/// <summary>The slider that selects a wave, with a light above each place.</summary>
public sealed class KnobIndexController : BaseGameWidget
{
    /// <summary>One for each wave.</summary>
    public List<SceneObject> IndexerLights = [];

    /// <summary>A wave has been selected. Not only this selects one: after a tuned wave comes the next.</summary>
    public void PointAt(int wave)
    {
        Dial.Stop = wave;
        for (var i = 0; i < IndexerLights.Count; i++)
            IndexerLights[i].Active = i == wave;
    }
}
