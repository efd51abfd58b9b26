namespace Duskwharf.StoryPlay;

/// <summary>What a hand may expect of every board.</summary>
internal enum Expectation
{
    /// <summary>Esc, the right button and a pad's B do the same, and something.</summary>
    WayBack,

    /// <summary>They put away what lies on top, and nothing else.</summary>
    OneStepBack,

    /// <summary>So does a click beside it.</summary>
    ClickBeside,

    /// <summary>A click does the same, however long it lasts.</summary>
    CalmClick,

    /// <summary>The second click of two never does something else that can't be taken back.</summary>
    DoubleClick,

    /// <summary>Whatever looks like a button answers.</summary>
    Answer,

    /// <summary>And goes on answering, whatever else has been clicked.</summary>
    AnswerInAnyMode,

    /// <summary>What a click has marked, a second one lets go.</summary>
    TakingBack,

    /// <summary>On a scale, a click goes to the mark that was clicked.</summary>
    Mark,

    /// <summary>What can be pulled somewhere is put there by two clicks.</summary>
    TwoClicks,

    /// <summary>What a click sends somewhere can be pulled there.</summary>
    Pull,

    /// <summary>What keys move, a hand on the board moves.</summary>
    HandForKeys,
}
