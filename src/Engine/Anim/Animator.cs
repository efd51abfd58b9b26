namespace Engine2D;

/// <summary>Plays the states of a controller on its object and on those below, one state at a time.</summary>
public sealed partial class Animator : Component
{
    private readonly Dictionary<int, float> parameters = [];

    public AnimatorController? Controller
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            bound.Clear();
            Forget();
            isAwake = false;
        }
    }

    public float Speed { get; set; } = 1;

    /// <summary>For how many of its seconds a new state blends in from the pose before it. With 0 it cuts.</summary>
    public float Fade { get; set; }

    /// <summary>Goes on while the time scale is 0.</summary>
    public bool RealTime { get; set; }

    /// <summary>On an inactive object, the state that it will wake up in if one has been asked for; else empty.</summary>
    public string State => Current?.Name ?? "";

    /// <summary>0 at the start of the state and 1 at its end. It runs on past 1.</summary>
    public float Time => Current is { } playing ? (float)(elapsed / playing.Length) : 0;

    /// <summary>Of the present state, in seconds.</summary>
    public float Length => Current?.Length ?? 0;

    /// <summary>There is nothing left to wait for: the state has ended, or it never will.</summary>
    public bool PlayedOut => !Exists || !Object.ActiveInScene || Current is null || Time > 1;

    /// <summary>The same in every run.</summary>
    public static int Hash(string name)
    {
        var hash = 2166136261;
        foreach (var letter in name)
            hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }

    public bool IsIn(AnimName name) => Current is { } playing && playing == Controller!.Find(name);

    /// <summary>Takes effect at once. A state that is current and still running goes on undisturbed.</summary>
    public void Play(AnimName name)
    {
        if (!IsIn(name) || HasEnded)
            PlayFromStart(name);
    }

    public void PlayFromStart(AnimName name)
    {
        if (!Exists)
            return;
        FollowObject();
        if (Controller?.Find(name) is { } wanted)
            Enter(wanted);
        else
            Log.WarnOnce($"The animation \"{Controller?.Path ?? "(none)"}\" has no state \"{name}\".", this);
    }

    public void SetBool(AnimName name, bool value) => SetFloat(name, value ? 1 : 0);

    public void SetTrigger(AnimName name) => SetFloat(name, 1);

    public void ResetTrigger(AnimName name) => SetFloat(name, 0);

    public void SetFloat(AnimName name, float value)
    {
        if (!Exists)
            return;
        FollowObject();
        if (Controller?.Parameters.ContainsKey(name.Hash) == true)
            parameters[name.Hash] = value;
        else
            Log.WarnOnce($"The animation \"{Controller?.Path ?? "(none)"}\" has no parameter \"{name}\".", this);
    }

    public bool GetBool(AnimName name) => GetFloat(name) != 0;

    public float GetFloat(AnimName name)
    {
        FollowObject();
        return parameters.GetValueOrDefault(name.Hash);
    }
}
