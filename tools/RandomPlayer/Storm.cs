/*
 * Tests whether the game gets over story rows that fall on top of each other. Rage is the way in:
 * it fills the event table with made-up rows, pushes one to three of them between frames of random
 * play, may add a failure, a reload or a save, and leaves the rest to Settle. Settle presses one
 * device until control is back, then compares how often each row and its follower were counted.
 * The supply of rows lasts over several storms, while the list of thrown rows belongs to one.
 */
using Duskwharf.Building;
using Duskwharf.ChapterProcessUI;

namespace Duskwharf.RandomPlay;

/// <summary>
/// Throws rows of the story into random play, two or three at once, with failures, reloads and saves among them. Whatever meets,
/// she must get free by one device alone, and each event that was to follow has come once.
/// </summary>
internal sealed class Storm(HeadlessSession game, Random luck, Action<string> count)
{
    /// <summary>
    /// Event rows from 990000000 up belong to this class, and a refill removes whatever has such an
    /// ID. The 200 rows are 100 pairs: a row at an even offset and its follower at the next. 2000
    /// tries of 0.6 seconds are 20 minutes of game time.
    /// </summary>
    private const int FirstRow = 990_000_000, MostRows = 200, MostTries = 2000;

    private static readonly string[] keys = ["return", "escape", "e", "left", "right", "up", "down"];
    private static readonly string[] buttons = ["A", "B", "DPadLeft", "DPadRight", "DPadUp", "DPadDown", "Start"];

    private readonly ScriptedPad pad = game.Pad();
    private readonly List<(string Kind, int Row)> thrown = [];
    private int nextRow = FirstRow;

    private static Config Tables => DataConfigContainer.Tables;

    private static bool IsFree => InputControl.IsNormalInput() && !InputControl.ForceLoseControl;

    /// <summary>The story has led to the credits, or she to the title.</summary>
    private static bool IsOver => App.IsQuitting || Main.Instance is null || Login.Instance is not null || ProductionStaffViewAuto.Instance is { IsRolling: true };

    /// <summary>One storm, and the calm after it. Gives the first fault.</summary>
    /// <param name="play">Plays at random for a frame.</param>
    public string? Rage(Action play)
    {
        PrepareRows();
        thrown.Clear();
        for (var rows = luck.Next(1, 4); rows > 0; rows--)
        {
            // Next(50) gives 0 to 49 frames after a throw, and with 0 the next row is pushed in
            // the same moment.
            Throw();
            for (var frames = luck.Next(50); frames > 0; frames--)
                play();
        }
        Interfere();
        for (var frames = luck.Next(90); frames > 0; frames--)
            play();
        return IsOver ? null : Settle();
    }

    private static T Any<T>(IEnumerable<T> from, Random luck)
    {
        // An empty choice throws here, since Next(0) gives 0 and there is no item 0.
        List<T> all = [.. from];
        return all[luck.Next(all.Count)];
    }

    // A table cannot grow, so there is a supply. What a row does is chosen as it is thrown, and a load of the tables empties it.
    private void PrepareRows()
    {
        if (nextRow < FirstRow + MostRows && Tables.GetEventExByID(FirstRow) is not null)
            return;
        nextRow = FirstRow;
        // The old rows go first, or a refill would leave two rows with one ID.
        Tables.EventEx.RemoveAll(static row => row.ID >= FirstRow);
        for (var row = FirstRow; row < FirstRow + MostRows; row += 2)
            Tables.EventEx.AddRange([Make(row), new EventExDefine { ID = row + 1 }]);
        DataConfigContainer.AnalyzeConfig(TableFile.Write(Tables));
    }

    /// <summary>
    /// The kind is drawn here, when the supply is made, and stays with the row until the next
    /// refill. Talk has two chances in twelve, each other kind one. The follower, id + 1, is named
    /// in TriggerEventList, for a film in VideoOverEvent, and for a quick-time event nowhere, which
    /// Followed allows for.
    /// </summary>
    private EventExDefine Make(int id)
    {
        List<int> after = [id + 1];
        return luck.Next(12) switch
        {
            0 or 1 => new() { ID = id, Name = "talk", TriggerEventList = after, ViewDialog = Any(Tables.EventEx.Where(static row => IsOnlyTalk(row.ViewDialog)), luck).ViewDialog },
            2 => new() { ID = id, Name = "hint", TriggerEventList = after, OpenHintID = { Any(Tables.BackgroundDialog, luck).ID } },
            3 => new() { ID = id, Name = "item", TriggerEventList = after, LinkItem = { Any(Tables.Item, luck).ID }, LinkItemCount = { 1 } },
            4 => new() { ID = id, Name = "gear", TriggerEventList = after, ClewID = Any(Tables.GearInfo, luck).ID },
            5 => new() { ID = id, Name = "puzzle", TriggerEventList = after, StartSmallGame = Any(Tables.LittleGame.Where(static row => row.Type != LittleGameType.Game_Electric_Console), luck).ID },
            6 => new() { ID = id, Name = "investigation", TriggerEventList = after, InquiryGameID = Any(Tables.EventEx.Where(static row => row.InquiryGameID != 0), luck).InquiryGameID },
            7 => new() { ID = id, Name = "film", VideoName = "MusicNight", VideoOverEvent = id + 1 },
            8 => new() { ID = id, Name = "level", TriggerEventList = after, ChangeLevel = Any(Tables.Level, luck).ID },
            9 => new() { ID = id, Name = "examination", TriggerEventList = after, ResearchAnimID = Any(Tables.Research, luck).ID },
            10 => new() { ID = id, Name = "quick-time event", QTEID = Any(Tables.QTE, luck).ID },
            _ => new() { ID = id, Name = "bubble", TriggerEventList = after, OpenEmojiID = { Any(Tables.Emoji, luck).ID } },
        };
    }

    // One with consequences would stage the story of another level here.
    private static bool IsOnlyTalk(int dialog)
    {
        // Lines may lead back, say 5 to 6 to 5: the second 5 is already in the set, so its next
        // lines are not pushed again and the stack runs empty. A line that is missing from the
        // table counts as one with consequences.
        var (seen, left) = (new HashSet<int>(), new Stack<int>([dialog]));
        while (left.TryPop(out var id))
        {
            if (Tables.GetDialogByID(id) is not { EventId: [], IsReadEventID: [] } line)
                return false;
            if (seen.Add(id))
                line.NextId.ForEach(left.Push);
        }
        return true;
    }

    /// <summary>
    /// Pushes only the first row of the pair. The follower is left to the game, for its coming is
    /// what Settle checks.
    /// </summary>
    private void Throw()
    {
        var row = Tables.GetEventExByID(nextRow)!;
        count(row.Name);
        thrown.Add((row.Name, row.ID));
        nextRow += 2;
        NewEventListener.Push(row.ID);
    }

    private void Interfere()
    {
        // Three draws in twelve do something, the other nine nothing. Once all is over, -1 matches
        // no case, so Main.Instance is not used when it may be null.
        switch (IsOver ? -1 : luck.Next(12))
        {
            case 0:
                count("failure");
                ChapterProcessViewManager.Instance!.OpenViewByType(ViewType.Failure, 11000076);
                break;
            case 1:
                count("reload");
                Main.Instance!.LoadLastArchive();
                break;
            case 2:
                count("save");
                SavesAtRest.SaveNow();
                Main.Instance!.LoadLastArchive();
                break;
        }
    }

    private string? Settle()
    {
        string[] devices = ["keys", "mouse", "pad"];
        var device = devices[luck.Next(3)];
        // Random play may have left keys or a button down, which would work alongside the chosen
        // device.
        Array.ForEach(Sitting.HeldKeys, game.Keys.Release);
        game.Mouse.Up();
        count($"freed by {device}");
        var tried = new List<string>();
        for (var (tries, calm) = (0, 0); calm < 4; tries++)
        {
            if (IsOver)
                return null;
            if (tries == MostTries)
                return $"she does not get free by {device} alone after {string.Join(", ", thrown)}. Her last tries: {string.Join(", ", tried.TakeLast(20))}";
            if (!IsFree)
                tried.Add(Use(device));

            // Whoever presses faster hammers, and isn't heard for a while.
            game.RunSeconds(0.6);
            // Calm must hold for four looks in a row, since one row may end just before another
            // begins. Any unrest sets the count back to 0.
            calm = IsFree && !EventTreeManager.Instance.IsAnyRunning ? calm + 1 : 0;
        }
        if (Clock.TimeScale != 1)
            return $"time stands after {string.Join(", ", thrown)}";
        if (!AutoSaveArchive.CanSave() || InputControl.IsLed)
            return $"nothing is saved any more after {string.Join(", ", thrown)}";
        // If nothing is lost, Find gives the default, a null name with row 0. Thrown IDs begin at
        // 990000000, so the two cannot be confused.
        var lost = thrown.Find(static one => Followed(one.Row) != Came(one.Row));
        return lost == default ? null : $"what follows {lost} has come {Followed(lost.Row)} times and not {Came(lost.Row)}, after {string.Join(", ", thrown)}";
    }

    private static int Came(int row) => EventModel.Instance.GetEventTriggerCount(row);

    /// <summary>
    /// A quick-time row has no follower, so its own count is given and the comparison holds. For
    /// the others the counts need only be equal: 0 and 0 passes as well as 1 and 1.
    /// </summary>
    private static int Followed(int row) => Tables.GetEventExByID(row)!.QTEID != 0 ? Came(row) : EventModel.Instance.GetEventTriggerCount(row + 1);

    /// <returns>What she has pressed.</returns>
    private string Use(string device)
    {
        // A question waits for a yes, which no other keys give.
        var isAsked = InputControl.IsAtAPage && luck.Next(4) > 0;
        if (device == "mouse")
            return UseMouse();
        var pressed = luck.GetItems(device == "pad" ? isAsked ? ["DPadLeft", "A"] : buttons : isAsked ? ["left", "return"] : keys, 1)[0];
        if (device == "pad")
            pad.Press(pressed);
        else
            game.Keys.Press(pressed);
        return pressed;
    }

    private string UseMouse()
    {
        if (Shortcuts.Yes is { } yes)
        {
            game.Click(yes);
            return "yes";
        }
        var targets = Scenes.Loaded.SelectMany(static scene => scene.Roots).Where(static root => root.Active).SelectMany(VirtualPointer.FindTargets).ToList();
        var (place, button) = (targets is [] || luck.Next(4) == 0 ? new(Screen.Width / 2, 100) : targets[luck.Next(targets.Count)].Place, luck.Next(4) == 0 ? 1 : 0);
        game.Mouse.MoveTo(place);
        game.Run(1);
        game.Mouse.Click(button);
        return $"{(button == 0 ? "left" : "right")} at {place} of {targets.Count}";
    }
}
