/*
 * Walks through the exhibits of the current level and adds two pictures for each to a contact
 * sheet: the thing in its room, then what its events open. After each one, whatever was opened is
 * closed again and the game settles, so that the next starts from a free state. The sheet is saved
 * once, at the end.
 */
using Duskwharf.LevelEdit;

namespace Duskwharf.Look;

/// <summary>Puts whatever she can examine in a level beside what it opens, onto one sheet: both have to show the same thing.</summary>
internal static class ExhibitSheet
{
    private const float SecondsToArrive = 1.5f, SecondsToOpen = 1.2f;

    public static void Draw(WindowSession game, string file)
    {
        // Doors and things without an outline are left out, and the rest go from left to right.
        var exhibits = LevelManager.Instance.GetNowLevel()!.AllBelow<ResearchTrigger>()
            .Where(static exhibit => exhibit.OutlineObject is not null && exhibit.Object.Get<Door>() is null).OrderBy(static exhibit => exhibit.Object.Position.X).ToList();
        using var sheet = new ContactSheet(exhibits.Count * 2);
        foreach (var exhibit in exhibits)
        {
            RoleManager.Instance!.GetRole(exhibit.Object.Position);
            // The 1 here and the -1 after the picture belong together; she is hidden only while
            // the exhibit is taken.
            EventDispatcher.TriggerEvent(GameEvent.Player.RoleFakeHide, 1);
            Steps.Wait(game, SecondsToArrive);
            sheet.Add(game, exhibit.Object.Name, Around(exhibit.OutlineObject!));
            EventDispatcher.TriggerEvent(GameEvent.Player.RoleFakeHide, -1);
            foreach (var id in exhibit.Events)
                NewEventListener.Push(id);
            Open(game);
            sheet.Add(game, $"{exhibit.Object.Name}: {string.Join(' ', exhibit.Events)}");
            // The list is complete before anything is told to leave, since leaving may change the
            // scene that is being searched.
            foreach (var played in Scenes.Loaded.SelectMany(static scene => scene.Roots).SelectMany(static root => root.AllBelow<IPlayed>()).ToList())
                played.LeaveAtOnce();
            LittleGameManager.Instance.CloseCurGame();
            Steps.Settle(game, "");
        }
        sheet.Save(file);
    }

    /// <summary>Some say a line before they open.</summary>
    private static void Open(WindowSession game)
    {
        const int MostLines = 5;
        // Ends as soon as saving is no longer possible, or after five waits. The key is pressed
        // only while input is not normal, to pass a line.
        for (var lines = 0; lines < MostLines && AutoSaveArchive.CanSave(); lines++)
        {
            Steps.Wait(game, SecondsToOpen);
            if (AutoSaveArchive.CanSave() && !InputControl.IsNormalInput())
                game.Keys.Press("e");
        }
        Steps.ReadLines(game);
    }

    /// <summary>On the screen, with as much of the room as makes the shape of a picture of the sheet.</summary>
    private static Bounds Around(SceneObject thing)
    {
        const float Room = 1.5f, Shape = 16 / 9f;
        // At least one sprite is needed, as Aggregate throws on an empty sequence.
        var seen = thing.AllBelow<SpriteRenderer>().Select(static sprite => sprite.SeenBounds).Aggregate(static (one, other) => one.Union(other));
        // The larger demand decides: a thing 3.2 wide and 0.9 high needs a height of 1.8 for its
        // width, and with the room 2.7, which makes the picture 4.8 wide.
        var height = Math.Max(seen.Height, seen.Width / Shape) * Room;
        var shown = Bounds.Around(seen.Center, new(height * Shape, height));
        return new(Camera.Main!.ToScreen(shown.Min), Camera.Main.ToScreen(shown.Max));
    }
}
