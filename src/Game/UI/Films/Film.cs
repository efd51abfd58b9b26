namespace Duskwharf;

/// <summary>A file of data/films: pictures that move and fade into each other, with sounds and lines of text.</summary>
public sealed class Film
{
    public AudioClip? Music;
    public List<FilmShot> Shots = [];
}

public sealed class FilmShot
{
    /// <summary>Until the next shot begins.</summary>
    public float Seconds = 6;

    /// <summary>How long it takes to cover the shot before it, which goes on moving meanwhile.</summary>
    public float Fade = 1.2f;

    /// <summary>What the middle of the screen shows at the beginning, counted from the middle of the picture, and how much it is enlarged.</summary>
    public Vector3 From = Vector3.UnitZ;

    /// <summary>The same at the end.</summary>
    public Vector3 To = Vector3.UnitZ;

    /// <summary>How the view goes from the one to the other.</summary>
    public Ease Ease;

    /// <summary>From back to front.</summary>
    public List<FilmPicture> Pictures = [];

    public List<FilmSound> Sounds = [];
    public List<FilmLine> Lines = [];
}

/// <summary>A layer of a shot. It may move, turn and fade for a part of its time.</summary>
public sealed class FilmPicture
{
    /// <summary>Without one, the picture is all made of parts.</summary>
    public Sprite? Sprite;

    /// <summary>
    /// What lies on it: words in the player's language, or what moves in ways of its own. Its animator has one state, which is posed by the
    /// second of the film. So each shot shows the same events from elsewhere.
    /// </summary>
    public Template? Parts;

    /// <summary>From the middle of the shot's picture.</summary>
    public Vector2 From, To;

    public float TurnFrom, TurnTo;
    public float AlphaFrom = 1, AlphaTo = 1;

    /// <summary>In seconds of the shot. Without an end, it takes the whole shot.</summary>
    public float Start, End;

    public Ease Ease;
}

public sealed class FilmSound
{
    public required AudioClip Clip;
    public float At;

    /// <summary>Whatever sounded before breaks off.</summary>
    public bool Silences;
}

public sealed class FilmLine
{
    [RefersTo<LocalizationDefineDefine>] public int TextID;

    /// <summary>With this event in Activity, the other text is shown.</summary>
    [RefersTo<EventExDefine>] public int OtherAfter;

    [RefersTo<LocalizationDefineDefine>] public int OtherTextID;

    public float At;

    /// <summary>With its fades.</summary>
    public float Seconds = 4;

    public int ShownTextID => EventModel.IsIn(OtherAfter, EventState.Activity) ? OtherTextID : TextID;
}
