namespace Duskwharf;

/// <summary>What every puzzle can be heard by. Where a part has a sound of its own, its template brings that.</summary>
public static class PuzzleSounds
{
    /// <summary>The focus moves, or something is taken up.</summary>
    public static void Focus() => AudioManager.Instance?.PlaySound(AudioType.AccessBox2_Cursor);

    /// <summary>Something is set, moved or put down.</summary>
    public static void Press() => AudioManager.Instance?.PlaySound(AudioType.Check);

    public static void Wrong() => AudioManager.Instance?.PlaySound(AudioType.Answer_Wrong);

    /// <summary>It rings on over the last line and after the puzzle. A sign that has just played it is enough.</summary>
    public static void Solved() => AudioManager.Instance?.PlayOver(AudioType.Answer_Right);
}
