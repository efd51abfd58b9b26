namespace Duskwharf.Look;

/// <summary>Draws every place from end to end onto one sheet, at the hour to which the story has come.</summary>
internal static class PlaceSheet
{
    /// <param name="wanted">The file, and the levels if not all are asked for.</param>
    public static void Draw(WindowSession game, string[] wanted)
    {
        var stops = DataConfigContainer.Tables.Level.Where(level => level.Resource != "" && (wanted.Length == 1 || wanted.Contains($"{level.ID}")))
            .OrderBy(static level => level.ID).SelectMany(static level => Stops(level).Select(x => (Level: level, X: x))).ToList();
        using var sheet = new ContactSheet(stops.Count);
        foreach (var (level, x) in stops)
        {
            if (LevelManager.Instance.LevelId != level.ID)
                LevelSheet.Enter(game, level.ID);
            LevelSheet.GoTo(game, x);
            sheet.Add(game, $"{level.ID} {level.Resource}, {x:0}");
        }
        sheet.Save(wanted[0]);
    }

    /// <summary>Where the camera has to stand so that all of the level is seen.</summary>
    private static IEnumerable<float> Stops(LevelDefine level)
    {
        var room = Resources.Load<Template>("Levels/" + level.Resource)!;
        var (control, camera) = (room.PeekAll<CameraControl>().First(), room.PeekAll<Camera>().First(static camera => camera.IsMain));
        var (way, width) = (control.MaxRight - control.MaxLeft, camera.ViewHalfHeight * 2 * Screen.Width / Screen.Height);
        var steps = (int)MathF.Ceiling(way / width);
        return Enumerable.Range(0, steps + 1).Select(step => control.MaxLeft + (steps == 0 ? way / 2 : way * step / steps));
    }
}
