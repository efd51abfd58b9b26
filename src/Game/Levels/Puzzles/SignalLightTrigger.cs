namespace Duskwharf.LevelEdit;

public enum SignalType
{
    /// <summary>It shows one object for each value.</summary>
    Sprite,

    /// <summary>Its animator has two states for each value.</summary>
    Animation,
}

/// <summary>One light of a <see cref="SignalDataProcessor"/>. Each press steps it to its next value, and from the last to the first.</summary>
public sealed class SignalLightTrigger : PromptedObject
{
    public SignalType Type;

    /// <summary>Its value in a new game.</summary>
    public int CurrentDataIndex;

    /// <summary>Pushed at every press.</summary>
    [RefersTo<EventExDefine>] public List<int> OnTriggerEnterEventIds = [];

    public Animator? BindingAnimator;

    /// <summary>For animation: a still state for each value, and one that moves to it.</summary>
    public List<string> InitAnimList = [], TransitionAnimList = [];

    public List<SceneObject> SpriteList = [];

    private SignalDataProcessor DataProcessor => field ??= Object.GetAbove<SignalDataProcessor>() ?? throw new InvalidOperationException($"{Object.Path} belongs to no row of lights.");

    private int ValueCount => Type == SignalType.Sprite ? SpriteList.Count : TransitionAnimList.Count;

    protected override bool CanBeUsed => DataProcessor.IsTriggerActive;

    // A prompt that was offered before the row was closed still answers; that of a solved row does not.
    public override void SendOperationType(OperationType type)
    {
        if (DataProcessor.IsAnswersCorrect)
            return;
        Show((CurrentDataIndex + 1) % ValueCount, TransitionAnimList);
        DataProcessor.OnDataModified(this, CurrentDataIndex);
        NewEventListener.PushAll(OnTriggerEnterEventIds);
    }

    /// <summary>Gives the value that it shows: one that it does not have becomes the first.</summary>
    internal int InitCurrentValue(int value)
    {
        Show(value >= 0 && value < ValueCount ? value : 0, InitAnimList);
        return CurrentDataIndex;
    }

    private void Show(int value, List<string> states)
    {
        CurrentDataIndex = value;
        if (Type == SignalType.Animation)
            BindingAnimator?.Play(states[value]);
        foreach (var (index, picture) in SpriteList.Index())
            picture.Active = index == value;
    }
}
