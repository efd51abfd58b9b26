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

    /// <summary>Ends with the film. The last shot stays until <see cref="Clear"/>.</summary>
    public IEnumerator Show(Film film)
    {
        (Music.Volume, Music.Clip) = (1, film.Music);
        Music.Play();
        var last = default(ShownShot);
        foreach (var shot in film.Shots)
        {
            var shown = new ShownShot(shot, Pictures);
            for (var before = -1f; shown.Age < shot.Seconds; shown.Advance(Clock.Step))
            {
                last?.Advance(Clock.Step);
                if (shown.CoversTheLast)
                    last?.Close();
                foreach (var sound in shot.Sounds)
                {
                    if (before < sound.At && sound.At <= shown.Age)
                        Sounds.PlayOnce(sound.Clip);
                }
                Speak(shot.Lines, shown.Age);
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

    private void Speak(List<FilmLine> lines, float age)
    {
        var line = lines.Find(line => line.At <= age && age < line.At + line.Seconds);
        if (line?.ShownTextID is { } text && text != Line.LocalizerID)
            Line.Apply(text);
        LineGroup.Alpha = line is null ? 0 : Math.Min(age - line.At, line.At + line.Seconds - age) / LineFade;
    }
}
