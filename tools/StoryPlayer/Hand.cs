namespace Duskwharf.StoryPlay;

/// <summary>How somebody clicks.</summary>
internal enum Hand
{
    Quick,

    /// <summary>The button is down for more than half a second.</summary>
    Slow,

    /// <summary>She has set out, and the pointer rests as the second click comes.</summary>
    Twice,
}
