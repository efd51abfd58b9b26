namespace Duskwharf;

/// <summary>The numbers of a <see cref="PromptAdjustmentGameManager"/>, and the events that it is driven by.</summary>
public sealed class PromptGameDataConfig
{
    /// <summary>Activity starts it, and Complate stands for passed. With 0 it starts by itself.</summary>
    [RefersTo<EventExDefine>] public int GameStatusEventID;

    /// <summary>0 for none.</summary>
    [RefersTo<EventExDefine>] public int PassEventID;

    /// <summary>With 0 the chapter has failed.</summary>
    [RefersTo<EventExDefine>] public int FailureEventID;

    /// <summary>Each run takes one of them at random.</summary>
    public List<NumberConfig> GameNumberConfig = [];

    public sealed class NumberConfig
    {
        /// <summary>In the order in which they are shown.</summary>
        public List<NumberInfo> NumberGroup = [];

        /// <summary>Where the knobs stand at first, by their places among the widgets of their console.</summary>
        public List<int> KnobInitialLevel = [];
    }

    public sealed class NumberInfo
    {
        public float NumberValue;

        /// <summary>Seconds for which it is shown, and of the gap after it.</summary>
        public float ViewDuration, SwitchToNextInterval;
    }
}
