namespace Duskwharf;

/// <summary>Shows films on its object.</summary>
public sealed class FilmScreen : Component
{
    private const float LineFade = 0.5f;

    /// <summary>The shots are made below it.</summary>
    public required SceneObject Pictures;

    public required UILocalizer Line;
    public required CanvasGroup LineGroup;
    public required AudioSource Music, Sounds;

    /// <summary>The second of the film from which it is shown, and meanwhile that from which it would go on: at its sentence.</summary>
    [NotData]
    public float Place { get; set; }

    /// <summary>Ends with the film. The last shot stays until <see cref="Clear"/>.</summary>
    public IEnumerator Show(Film film)
    {
        // The pictures change with its bars.
        (Music.Volume, Music.Clip, Music.From) = (1, film.Music, film.Music is { } music ? Place % music.Length : 0);
        Music.Play();
        var (last, end) = (default(ShownShot), 0f);
        foreach (var shot in film.Shots)
        {
            var start = end;
            end += shot.Seconds;
            if (end <= Place)
                continue;
            var shown = new ShownShot(shot, start, Pictures);
            shown.Advance(Math.Max(0, Place - start));
            for (var before = shown.Age - Clock.Step; shown.Age < shot.Seconds; shown.Advance(Clock.Step))
            {
                last?.Advance(Clock.Step);
                if (shown.CoversTheLast)
                    last?.Close();
                foreach (var sound in shot.Sounds)
                {
                    if (before >= sound.At || sound.At > shown.Age)
                        continue;
                    if (sound.Silences)
                        Sounds.Stop();
                    Sounds.PlayOnce(sound.Clip);
                }
                Place = start + Speak(shot.Lines, shown.Age);
                before = shown.Age;
                yield return null;
            }
            last = shown;
        }
    }

    public void Clear()
    {
        foreach (var shot in Pictures.Children)
            shot.Destroy();
        LineGroup.Alpha = 0;
        Music.Stop();
        Sounds.Stop();
    }

    // Gives when it has begun to say what it says, or else that age.
    private float Speak(List<FilmLine> lines, float age)
    {
        var line = lines.Find(line => line.At <= age && age < line.At + line.Seconds);
        if (line?.ShownTextID is { } text && text != Line.LocalizerID)
            Line.Apply(text);
        LineGroup.Alpha = line is null ? 0 : Math.Min(age - line.At, line.At + line.Seconds - age) / LineFade;
        return line?.At ?? age;
    }
}
