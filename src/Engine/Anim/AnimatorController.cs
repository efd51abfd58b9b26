namespace Engine2D;

/// <summary>A file in animations/: named states, the parameters, and the rules that lead from state to state.</summary>
public sealed class AnimatorController : Resource
{
    internal AnimatorController(string path)
        : base(path)
    {
    }

    internal Dictionary<int, AnimState> States { get; } = [];
    internal Dictionary<int, ParameterKind> Parameters { get; } = [];
    internal List<AnimRule> Rules { get; } = [];
    internal AnimState? Default { get; set; }

    public bool Has(AnimName state) => Find(state) is not null;

    internal AnimState? Find(AnimName state) => States.GetValueOrDefault(state.Hash);
}

internal enum ParameterKind
{
    Bool,
    Trigger,
    Float,
}

internal sealed record AnimEvent(float At, string Call, string Argument, Markup Source);

/// <param name="From">None stands for any state.</param>
internal sealed record AnimRule(AnimState? From, AnimState To, int Parameter, bool Wanted);

internal sealed class AnimState(string name, float length, bool loops)
{
    public const float LeastLength = 0.001f;

    public string Name { get; } = name;
    public float Length { get; } = Math.Max(length, LeastLength);
    public bool Loops { get; } = loops;
    public AnimState? Next { get; set; }

    /// <summary>The float parameter that gives the pose in place of the time.</summary>
    public int? PoseFrom { get; set; }

    public List<Track> Tracks { get; } = [];

    /// <summary>In the order of their times.</summary>
    public List<AnimEvent> Events { get; } = [];
}
