namespace Duskwharf;

public enum RotationDirection
{
    Clockwise,
    Anticlockwise,
}

/// <summary>How the knobs of the freight pipes are gone through.</summary>
public enum KnobNavigationType
{
    /// <summary>One is chosen at a time.</summary>
    SingleMove,

    /// <summary>Each one that has been chosen stays so, and they turn as one.</summary>
    Special,
}

public sealed class RotateInfo
{
    public RotationDirection RotateDirection;

    /// <summary>In quarter turns.</summary>
    public int Step = 1;
}

public sealed class RotateData
{
    public required FreightDirectionArrow RelatedArrow;
    public RotateInfo RotateInfo = new();
}

/// <summary>What turns while exactly these knobs are chosen.</summary>
public sealed class PipelineKnobRotateData
{
    public List<PipelineRotaryKnob> KnobList = [];
    public List<RotateData> RotateDataConfig = [];
}

/// <summary>Where the freight goes when the arrows stand like this.</summary>
public sealed class PipelineDirEventConfig
{
    [RefersTo<EventExDefine>] public List<int> EventIds = [];

    /// <summary>One to each arrow, in the order in which they stand in the tree.</summary>
    public List<Direction> PipelineDirComposite = [];
}

/// <summary>What one entrance opens.</summary>
public sealed record LevelDataConfig(FreightPipelineGame GameContent, Vector2 GameViewAngelPosition);
