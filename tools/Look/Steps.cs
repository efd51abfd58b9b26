/*
 * Turns a name on the command line into something done to the running game, through a table of
 * delegates that Program looks up and calls. Short steps act through Then, which does one thing
 * and lets a frame or two pass so that the game takes it in. Longer ones build on Wait and Until,
 * which go by the real clock. The measuring and reel steps hand Session.FrameSeconds to Step
 * instead, so that the game advances evenly however long a frame takes. An object that is not
 * found, or an Until that runs out, throws and ends the run.
 */
using System.Diagnostics;
using Duskwharf.ChapterProcessUI;
using Duskwharf.LevelEdit;
using SkiaSharp;

namespace Duskwharf.Look;

/// <summary>
/// Argument and Does are text for the usage list. Run gets the session and what stood after the
/// first "=", or "" when there was none.
/// </summary>
internal sealed record Step(string Argument, string Does, Action<WindowSession, string> Run);

/// <summary>What the command line can ask for.</summary>
internal static class Steps
{
    /// <summary>
    /// Values reach these delegates as raw text, so a wrong number is noticed when its step runs
    /// and not at the start. Where InALevel stands before the value, a missing level is reported
    /// first.
    /// </summary>
    public static readonly Dictionary<string, Step> All = new()
    {
        ["scene"] = new("NAME", "changes to a scene", (game, name) => Then(game, () => Scenes.Load(name))),
        ["make"] = new("TEMPLATE", "makes a template at the top of the scene", (game, path) => Then(game, () => Templates.Make(Values.Read<Template>(path)))),
        ["language"] = new("NAME", "changes the language", (game, name) => Then(game, () => LocalizationManager.Instance.CurLanguage = Values.Read<GameLanguage>(name))),
        ["level"] = new("ID", "starts a new game in that level, past its prologue and first hint", (game, id) => EnterLevel(game, Values.Read<int>(id))),
        ["chapter"] = new("ID", "begins that chapter, with its card and its first rows", (game, id) => BeginChapter(game, Values.Read<int>(id))),
        ["enter"] = new("ID", "goes on to that level in the game that is being played", (game, id) => LevelSheet.Enter(InALevel(game), Values.Read<int>(id))),
        ["at"] = new("X,Y", "puts the player character there", (game, place) => Then(game, () => RoleManager.Instance?.GetRole(Values.Read<Vector3>(place.Replace(',', ' '))))),
        ["outfit"] = new("NAME", "changes her clothes", (game, name) => Then(game, () => RoleManager.Instance?.GetRole()?.ChangeClothes(Values.Read<RoleClothes>(name)))),
        ["view"] = new("TYPE[,ID]", "opens a chapter view, in a level; or any other by its template", (game, view) => Then(game, () => OpenView(view.Split(',')))),
        ["event"] = new("ID", "pushes a game event", (game, id) => Then(game, () => NewEventListener.Push(Values.Read<int>(id)))),
        ["state"] = new("ID,STATE", "sets a game event's state", (game, state) => Then(game, () => SetState(state.Split(',')))),
        ["give"] = new("ID", "gives her an item", (game, id) => Then(game, () => ItemModel.Instance.GainItem(Values.Read<int>(id), 1))),
        ["drag"] = new("FROM,TO", "drags one object onto another", (game, ends) => Drag(game, Find(ends.Split(',')[0]), Find(ends.Split(',')[1]))),
        ["puzzle"] = new("ID", "opens a puzzle, in a level, past its first line", (game, id) => OpenPuzzle(InALevel(game), Values.Read<int>(id))),
        ["puzzles"] = new("FILE.jpg[,ID...]", "in a level: measures these puzzles, or all, and draws them onto one sheet", (game, words) => PuzzleSheet.Draw(InALevel(game), words.Split(','))),
        ["mosaic"] = new("FILE.jpg", "in a level: draws all puzzles onto one small sheet", (game, file) => PuzzleSheet.Draw(InALevel(game), [file], isMosaic: true)),
        ["case"] = new("ID", "opens a gear board, in a level, and plays what follows when it is solved", (game, id) => SolveCase(InALevel(game), Values.Read<int>(id))),
        ["wait"] = new("SECONDS", "lets the game run", (game, seconds) => Wait(game, Values.Read<float>(seconds))),
        ["until"] = new("OBJECT", "lets it run until that is shown", (game, path) => Until(game, () => Scene.FindAny(path) is { ActiveInScene: true }, path)),
        ["walk"] = new("X", "holds left or right until she is there", (game, x) => Walk(game, Values.Read<float>(x))),
        ["settle"] = new("NAME", "reads and closes whatever comes until she is free; pictures of each line become NAME-1.png and so on", Settle),
        ["press"] = new("KEY", "presses a key or button for one frame", (game, key) => Then(game, () => game.Keys.Press(key), frames: 2)),
        ["hold"] = new("KEY", "presses it and keeps it down", (game, key) => Then(game, () => game.Keys.Hold(key))),
        ["release"] = new("KEY", "lets it go", (game, key) => Then(game, () => game.Keys.Release(key))),
        ["pad"] = new("BUTTON", "presses that button of a pad, such as A or DPadLeft, which is plugged in with the first", (game, button) => Then(game, () => (pad ??= game.Pad()).Press(button), frames: 2)),
        ["type"] = new("TEXT", "types into the focused field", (game, text) => Then(game, () => game.Keys.Type(text))),
        ["click"] = new("OBJECT", "clicks an object, by name or path", (game, path) => game.Click(Find(path))),
        ["point"] = new("X,Y", "clicks on that place of the level", (game, place) => Point(game, Values.Read<Vector2>(place.Replace(',', ' ')))),
        ["flip"] = new("OBJECT", "switches an object off, or on", (_, path) => Find(path).Active ^= true),
        ["picture"] = new("FILE.png|jpg", "saves what the window shows; a blank picture is an error", SavePicture),
        ["answers"] = new("FILE.png", "saves that, with a frame around whatever answers a click: yellow with a prompt, green without", SaveAnswers),
        ["reel"] = new("FILE.jpg,SECONDS[,EVERY]", "lets it run evenly, and draws what happens onto one sheet, a picture each half second", (game, reel) => DrawReel(game, reel.Split(','))),
        ["tree"] = new("[OBJECT]", "prints the objects", (game, path) => Console.WriteLine(game.Tree(path == "" ? null : path))),
        ["monitor"] = new("true", "shows frame times, pairs and routines", (_, flag) => FrameMonitor.Visible = Values.Read<bool>(flag)),
        ["levels"] = new("FILE.jpg", "in play: measures every level, and draws them all onto one sheet", (game, file) => LevelSheet.Draw(InALevel(game), file)),
        ["exhibits"] = new("FILE.jpg", "in play: draws whatever she can examine in the level beside what it opens", (game, file) => ExhibitSheet.Draw(InALevel(game), file)),
        ["places"] = new("FILE.jpg[,ID...]", "in play: draws these levels, or all, from end to end onto one sheet", (game, words) => PlaceSheet.Draw(InALevel(game), words.Split(','))),
        ["memory"] = new("", "prints what the process holds", (_, _) => PrintMemory()),
        ["measure"] = new("FRAMES", "runs frames without waiting, and prints their times", (game, frames) => Measure(game, Values.Read<int>(frames))),
    };

    /// <summary>
    /// Made by the first "pad" step and kept, so that later ones press buttons on the same pad.
    /// </summary>
    private static ScriptedPad? pad;

    /// <summary>
    /// Scene.Find goes first, so its match wins over that of FindAny.
    /// </summary>
    private static SceneObject Find(string path) =>
        Scene.Find(path) ?? Scene.FindAny(path) ?? throw new ArgumentException($"There is no \"{path}\".");

    /// <summary>
    /// Hands the session back, so that a step can check for the player character in the middle of
    /// its call.
    /// </summary>
    private static WindowSession InALevel(WindowSession game) => RoleManager.Instance?.GetRole() is not null ? game
        : throw new InvalidOperationException("No level is shown. Begin in one, for example with level=1101.");

    /// <summary>
    /// "press" and "pad" ask for 2 frames, so that one more runs after the one in which the key is
    /// down.
    /// </summary>
    private static void Then(WindowSession game, Action action, int frames = 1)
    {
        action();
        for (var i = 0; i < frames; i++)
            game.Step();
    }

    public static void Wait(WindowSession game, float seconds)
    {
        // The number of frames depends on how fast they run, since only the clock ends this, or
        // the game quitting. With 0 seconds no frame runs.
        for (var end = Clock.RealNow + seconds; Clock.RealNow < end && !App.IsQuitting;)
            game.Step();
    }

    private static void Until(WindowSession game, Func<bool> isThere, string what)
    {
        const int Patience = 30;
        // The condition is tested before each frame: if it holds already, no frame runs, and if it
        // comes true in the frame that passes the limit, it still counts.
        for (var end = Clock.RealNow + Patience; !isThere(); game.Step())
        {
            if (Clock.RealNow > end)
                throw new InvalidOperationException($"After {Patience} s still waiting for {what}.");
        }
    }

    private static void Walk(WindowSession game, float x)
    {
        var role = RoleManager.Instance?.GetRole() ?? throw new InvalidOperationException("No level is shown.");
        // The sign in way makes one test serve both directions. From 2 to 5 it is 1, and (5 - 2) *
        // 1 = 3 falls to 0 or below once she is at or past 5. From 5 to 2 it is -1, and (2 - 5) *
        // -1 is 3 again. Overshooting therefore ends the walk as well as an exact arrival.
        var (way, key) = x < role.GetPosition().X ? (-1, "left") : (1, "right");
        game.Keys.Hold(key);
        Until(game, () => (x - role.GetPosition().X) * way <= 0, $"her to reach {x}");
        game.Keys.Release(key);
        Wait(game, 0.3f);
    }

    public static void Settle(WindowSession game, string name)
    {
        const int MostFrames = 4000, Calm = 40, BetweenPresses = 25;
        var (pictures, pressed, last) = (0, 0, "");
        // Ends after 40 free frames in a row, and a single frame without control starts the count
        // again. The step stands in the loop's header, so the game also moves on after a
        // "continue" below. The limit counts frames of a sixtieth of a second, and not real time,
        // so a slow machine gets as far as a fast one.
        for (var (frame, calm) = (0, 0); calm < Calm; frame++, game.Step(1.0 / 60))
        {
            if (frame > MostFrames)
                throw new InvalidOperationException($"She is not set free: {string.Join("; ", InputControl.Requests)}");
            calm = InputControl.IsNormalInput() && !InputControl.ForceLoseControl ? calm + 1 : 0;
            var views = Scene.FindAny("@ViewCanvas");
            var (bubble, choice) = (views?.GetBelow<Conversation>(), views?.GetBelow<OptionView>());
            // No key goes out while she is free, while a line is still being typed, or within 25
            // frames of the last press. A choice does not wait for the typing. As pressed starts
            // at 0, the first key comes at frame 25 at the earliest.
            if (calm > 0 || (choice is null && bubble is { IsTyping: true }) || frame - pressed < BetweenPresses)
                continue;
            // A picture is taken only when this differs from what the last press found, so a line
            // that needs two presses is drawn once. Without a bubble the frame number makes it
            // differ each time. It is saved before the key goes out, while the line is still
            // there.
            var shown = choice is not null ? "a choice" : bubble?.ContentText.Content ?? $"frame {frame}";
            if (name != "" && shown != last)
                SavePicture(game, $"{name}-{++pictures:00}.png");
            (pressed, last) = (frame, shown);
            // An open image comes before everything else. A choice without focus first gets
            // "down", and the "e" that takes the option follows at a later press.
            game.Keys.Press(ImageTextHintManager.Instance is { CurOpenImage: not null } ? "escape" : choice is { FocusIndex: < 0 } ? "down" : "e");
        }
    }

    /// <summary>The title loads the tables, and asks for a language, which nobody is here to choose.</summary>
    private static void AwaitTables(WindowSession game)
    {
        // The current font serves as the sign that loading is over, so callers may look up rows in
        // the tables after this. A language that is already set is kept.
        Until(game, () => LocalizationManager.Instance.CurFont is not null, "the tables, and a language");
        var settings = GameSettingManager.Instance.Settings;
        if (settings.Language == GameSettingManager.NoLanguageYet)
            settings.Language = (int)GameSettingManager.Language.English;
    }

    private static void EnterLevel(WindowSession game, int levelId)
    {
        AwaitTables(game);
        if (DataConfigContainer.Tables.GetLevelByID(levelId) is null)
            throw new ArgumentException($"There is no level {levelId}.");
        Then(game, () => Shortcuts.StartIn(levelId));
        Wait(game, 2.5f);
        // Closed only after the wait, when the level has had time to bring its hint up. One that
        // opens later than that stays.
        HintManager.Instance?.CloseHint();
    }

    private static void BeginChapter(WindowSession game, int chapter)
    {
        AwaitTables(game);
        if (DataConfigContainer.Tables.GetChapterByID(chapter) is null)
            throw new ArgumentException($"There is no chapter {chapter}.");
        // Only one frame follows LoadChapter below, so the card and the first rows play during the
        // steps that come next, such as settle or wait.
        var title = Login.Instance ?? throw new InvalidOperationException("A chapter begins from the title, and not from a level.");
        Then(game, () => title.LoadChapter(chapter));

        // The title's save notice may still hold control.
        InputControl.OnLoadGame();
    }

    private static void OpenPuzzle(WindowSession game, int id)
    {
        // Goes straight to OpenGame, without the Prepare routine that PuzzleSheet runs and times
        // before it.
        Then(game, () => LittleGameManager.Instance.OpenGame(id));
        ReadLines(game);
    }

    private static void SolveCase(WindowSession game, int id)
    {
        var row = DataConfigContainer.Tables.GetGearReasoningGraphByID(id) ?? throw new ArgumentException($"There is no gear board {id}.");
        // The board's gears are handed over before the graph is loaded and opened.
        row.GearList.ForEach(CaseReductionDataModule.Instance.OnGearObtain);
        var bench = CaseReductionManager.Instance!;
        bench.TipsView.Drop();
        bench.LoadGraphGO();
        bench.OpenUnderwayGraph();
        Wait(game, 1);
        if (bench.IsUIOpen)
        {
            game.Keys.Press("e");
            Wait(game, 1);
        }
        // Called directly on the case under way: no gear is moved, and what follows a solution
        // plays all the same.
        bench.PlayEnding(bench.UnderwayCaseView!);
    }

    /// <summary>Whatever the dialogue box and the help page say.</summary>
    public static void ReadLines(WindowSession game)
    {
        const int MostPresses = 20;
        Wait(game, 0.5f);
        // Unlike Settle this gives up quietly: after 20 presses, about 6.5 s with the waits, it
        // returns even if something is still open. PuzzleSheet relies on it too, between opening a
        // puzzle and measuring it.
        for (var presses = 0; presses < MostPresses && (LittleGameDialogManager.Instance is { GameDialogView.Object.Active: true } || HelpPanel.IsShown); presses++)
        {
            game.Keys.Press("e");
            Wait(game, 0.3f);
        }
    }

    private static void Point(WindowSession game, Vector2 place)
    {
        game.Mouse.MoveTo((Camera.Main ?? throw new InvalidOperationException("No level is shown.")).ToScreen(place));
        // Gives the pointer a frame at its new place before the click comes.
        game.Step();
        Then(game, () => game.Mouse.Click());
    }

    private static void Drag(WindowSession game, SceneObject from, SceneObject to)
    {
        const int Parts = 10;
        // Both ends are worked out once, before the button goes down, so the pointer heads for
        // where the target was at the start.
        var (start, end) = (PlaceOf(from), PlaceOf(to));
        game.Mouse.MoveTo(start);
        game.Step();
        game.Mouse.Down();
        // Makes 11 moves, from exactly the start to exactly the end, with a frame after each so
        // that the game sees the pointer travel. The cast to float matters: part 3 gives 0.3,
        // where whole numbers would give 0 until the last.
        for (var part = 0; part <= Parts; part++)
        {
            game.Mouse.MoveTo(Vector2.Lerp(start, end, part / (float)Parts));
            game.Step();
        }
        game.Mouse.Up();
        game.Step();
    }

    /// <summary>
    /// Under a canvas the bounds are used as screen coordinates as they are. Anything else goes
    /// through the camera that shows it, and the first that fits wins: the gear bench, the older
    /// puzzle view, the newer one if it has a camera of its own, then the main camera.
    /// </summary>
    private static Vector2 PlaceOf(SceneObject target) =>
        target.GetAbove<Canvas>() is not null ? target.Rect.Bounds.Center
        : (CaseReductionManager.Instance is { GamePlayViewRoot.Active: true } bench ? bench.ViewCamera
            : LittleGameView.Instance is { Object.Active: true } older ? older.GetLittleCamera : LittleGameViewEx.Instance is { Object.Active: true, Camera2D: { } ofPuzzles } ? ofPuzzles : Camera.Main!).ToScreen(target.Position.XY);

    private static void SetState(string[] idAndState) =>
        EventModel.Instance.SetEventState(Values.Read<int>(idAndState[0]), Values.Read<EventState>(idAndState.ElementAtOrDefault(1) ?? ""));

    private static void OpenView(string[] typeAndId)
    {
        // TryParse takes numbers as well as names, in upper or lower case. Only what is no
        // ViewType is read as a template, so a template with the name of a ViewType cannot be
        // reached this way.
        if (!Enum.TryParse<ViewType>(typeAndId[0], ignoreCase: true, out var type))
            TemplateViews.Open(typeAndId);
        else
            (ChapterProcessViewManager.Instance ?? throw new InvalidOperationException("No level is shown.")).OpenViewByType(type, Values.Read<int>(typeAndId.ElementAtOrDefault(1) ?? "0"));
    }

    /// <summary>In milliseconds.</summary>
    public static double TimeOf(Action action)
    {
        // This is elapsed time and not processor time, so whatever the action waits for is
        // included.
        var start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    private static void SavePicture(WindowSession game, string file)
    {
        const int FewestColors = 8;
        using var picture = game.Picture() ?? throw new InvalidOperationException("The window has no picture.");
        ContactSheet.Save(picture, file);
        // Seven colors are blank and eight are not. Take stops the search at the eighth, so an
        // ordinary picture is not read to its end. The file is saved before this, and stays to be
        // looked at when the error is logged.
        if (picture.Pixels.Distinct().Take(FewestColors).Count() < FewestColors)
            Log.Error($"{file} is blank.");
    }

    private static void SaveAnswers(WindowSession game, string file)
    {
        using var picture = game.Picture() ?? throw new InvalidOperationException("The window has no picture.");
        using var canvas = new SKCanvas(picture);
        Frame(OperationTip.ThingsInView.Select(static thing => thing.Box), SKColors.Yellow);
        // Drawn second, so green lies over yellow where the two meet. Without a level there are no
        // green frames.
        Frame((LevelManager.Instance.GetNowLevel()?.AllBelow<Detail>() ?? []).Select(static detail => detail.Seen), SKColors.Lime);
        ContactSheet.Save(picture, file);

        void Frame(IEnumerable<Bounds> boxes, SKColor color)
        {
            using var line = new SKPaint { Color = color, Style = SKPaintStyle.Stroke, StrokeWidth = 3 };
            foreach (var box in boxes)
            {
                var (from, to) = (Camera.Main!.ToScreen(box.Min), Camera.Main!.ToScreen(box.Max));
                // The camera counts y upwards from the bottom and the picture downwards from the
                // top, so the box's upper edge becomes the smaller number. In a picture 1080 high,
                // a box from 200 to 500 is drawn from 580 to 880.
                canvas.DrawRect(new(from.X, picture.Height - to.Y, to.X, picture.Height - from.Y), line);
            }
        }
    }

    private static void DrawReel(WindowSession game, string[] reel)
    {
        var seconds = Values.Read<float>(reel.ElementAtOrDefault(1) ?? "");
        var every = Values.Read<float>(reel.ElementAtOrDefault(2) ?? "0.5");
        // The one more is the picture at the very start: 3 seconds at every 0.5 make 7, from 0 s
        // to 3 s. The gap is rounded to whole frames, while the labels show the time as it was
        // asked for.
        var (pictures, frames) = ((int)(seconds / every) + 1, (int)Math.Round(every / Session.FrameSeconds));
        using var sheet = new ContactSheet(pictures);
        for (var i = 0; i < pictures; i++)
        {
            sheet.Add(game, $"{i * every:0.##} s");
            for (var frame = 0; frame < frames; frame++)
                game.Step(Session.FrameSeconds);
        }
        sheet.Save(reel[0]);
    }

    private static void PrintMemory()
    {
        const double MB = 1 << 20;
        // The second figure is what the last garbage collection recorded, and so may lag behind
        // the first.
        Console.WriteLine($"process {Environment.WorkingSet / MB:F0} MB, of which objects {GC.GetGCMemoryInfo().TotalCommittedBytes / MB:F0} MB");
    }

    private static void Measure(WindowSession game, int frames)
    {
        var times = new double[frames];
        // Made before the counters are read, so that the delegate itself does not count as
        // allocated by the frames.
        var step = () => game.Step(Session.FrameSeconds);
        // Counts this thread alone, whereas the processor time below covers the whole process. The
        // work per frame can therefore exceed the median time when several cores are busy.
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        var worked = Environment.CpuUsage.TotalTime;
        for (var i = 0; i < frames; i++)
            times[i] = TimeOf(step);
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        worked = Environment.CpuUsage.TotalTime - worked;
        Array.Sort(times);
        // With 200 sorted times these are numbers 100, 198 and 199, counted from 0. Up to 100
        // frames, the second and the third are the same one.
        Console.WriteLine($"median {times[frames / 2]:F1} ms, 99 in 100 under {times[frames * 99 / 100]:F1} ms, worst {times[^1]:F1} ms; all cores together {worked.TotalMilliseconds / frames:F1} ms; {allocated / frames} bytes a frame");
    }
}
