/*
 * Opens the game's screens singly and in pairs, and checks that the one with the keys is not
 * covered, answers the keys it names and can be put away. The tables screens and texts map a name
 * or a path to an action that opens something in a session from Ready. Who has the keys is read
 * from InputControl.Requests through Holders and Top, and ScreenOf turns such a request into the
 * object that is drawn. The longer tests gather their complaints in a list and assert at the end,
 * so one run reports them together.
 */
using Duskwharf.ChapterProcessUI;
using Duskwharf.Tests.Story;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.UI;

/// <summary>Whoever has the keys is seen whole, and can be put away by what it shows.</summary>
public sealed class OnTopTests
{
    private const int Film = 900010, MoleKey = 11010001, AnyFailure = 11000076, HoistOpens = 12009021, AnyGear = 11009310, Remark = 11062152, Darts = 12004600;

    /// <summary>
    /// Starts from the entries of the other test class, less three, and adds its own by index,
    /// which would replace an equal key instead of throwing. It has to stay above texts, which
    /// reads it while the static fields are initialised in the order they are written.
    /// </summary>
    private static readonly Dictionary<string, Action<HeadlessSession>> screens = new(OneOverTheOtherTests.open.Where(static one => one.Key is not ("nothing" or "the menu" or "the gear board")))
    {
        ["the menu"] = static _ => UIManager.Instance!.OpenUI(UIType.UI_USEROPERVIEW, null, false, false, UserOperView.OperCode.Root, true, false),
        ["the gear board"] = static _ => CaseReductionManager.Instance!.OpenUnderwayGraph(),
        ["a gear's card"] = static _ => CaseReductionDataModule.Instance.OnGearObtain(AnyGear),
        ["a film"] = static _ => NewEventListener.Push(Film),
        ["a choice of items"] = static _ => new LevelEdit.ItemRequest().Ask([MoleKey], [], static _ => { }),
        ["a line over a puzzle"] = static _ => LittleGameDialogManager.Instance!.DisplayDialog(Remark),
        ["a machine"] = static e =>
        {
            // One session may open the machine in several rounds, so the hoist is made only if the
            // level has none yet.
            if (Scene.FindAny("ChainHoist(Clone)") is null)
                Templates.Make(Values.Read<Template>("puzzles/chains/thing"), LevelManager.Instance.GetNowLevel());
            NewEventListener.Push(HoistOpens);
        },
        ["a new screen"] = static e => e.Make("""<object name="Page"><Canvas/><KeyNavigator back="Close"/><SwitchOff/><object name="Close" size="300 90"><Image/><Button><bind event="Clicked" call="../SwitchOff.Deactivate"/></Button></object></object>"""),
        ["a failure"] = static _ => ChapterProcessViewManager.Instance!.OpenViewByType(ViewType.Failure, AnyFailure),
    };

    /// <summary>
    /// Pairs each screen with the mouse and with gestures, so every name yields two cases.
    /// </summary>
    public static IEnumerable<object[]> Below => screens.Keys.SelectMany(static _ => new[] { Controls.Mouse, Controls.Gestures }, static (below, controls) => new object[] { below, controls });

    /// <summary>
    /// The last holder in the list counts as the one on top; null means that nobody has the keys.
    /// </summary>
    private static ControlRequest? Top => Holders.LastOrDefault();

    private static IEnumerable<ControlRequest> Holders => InputControl.Requests.Where(static request => request.Plan is not null);

    [Theory]
    [MemberData(nameof(Below))]
    public void WhoeverHasTheKeysIsSeenWholeAndGoesByAClickOrATap(string below, Controls controls)
    {
        var wrong = new List<string>();
        // Not a using declaration, because the session is replaced whenever a pair leaves it
        // stuck.
        var e = Ready(controls);
        foreach (var above in screens.Keys.Where(above => above != below))
        {
            e.GainGear().Settle();
            screens[below](e);
            e.RunSeconds(1.2);
            screens[above](e);
            e.RunSeconds(1.2);
            var (isStuck, frozen) = (false, default(ControlRequest));
            // Takes the pile down from the top, checking each holder before it is clicked away,
            // until none is left or one will not go.
            while (Top is { } top && !isStuck)
            {
                if (Covers(e, top) is { } cover)
                    wrong.Add($"{above} over {below}: {cover.Path} lies over {top}");

                // The story waits while she has stopped the time herself, so nothing of it comes to lie over that.
                frozen = InputControl.Requests.FirstOrDefault(request => request.StopsTime && ScreenOf(request) != ScreenOf(top));
                // A frozen pile ends the round without a click being tried, and the next line does
                // not count it as a mistake.
                isStuck = frozen is not null || !GoesByAClick(e, top);
                if (isStuck && frozen is null)
                    wrong.Add($"{above} over {below}: no click puts away {top}");
            }
            // A session that was emptied serves for the next pair. One with screens left over
            // would spoil it, so that one is given up for a fresh game.
            if (!isStuck)
                continue;
            e.Dispose();
            e = Ready(controls);
        }
        e.Dispose();
        Assert.True(wrong is [], string.Join('\n', wrong));
    }

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Mouse)]
    public void EachScreenHasOneMarkAndItsButtonsTakeAClickAllOver(Controls controls)
    {
        // The picture is added here because it belongs to no entry of screens. Each turn has its
        // own session, so nothing carries over.
        foreach (var open in screens.Values.Append(static _ => Show("things/seat_receipt/thing")))
        {
            using var e = Ready(controls).GainGear().Settle();
            var marks = new Marks(e);
            open(e);
            e.RunSeconds(1.2);
            marks.LookAtTop();
            marks.HasNoComplaint();
        }
    }

    /// <summary>By where its words are shown.</summary>
    private static readonly Dictionary<string, Action<HeadlessSession>> texts = new()
    {
        ["@ViewCanvas/conversation"] = screens["a talk"],
        ["Hint(Clone)"] = screens["a hint"],
        ["Lines/Box"] = screens["a line over a puzzle"],
        ["Card/NewGear"] = screens["a gear's card"],
        ["UserOperView/InquiryTip"] = static _ => UserOperView.PresentItem(MoleKey, []),
        ["Pictures/View"] = static _ => Show("things/wreck_photograph/thing"),
        ["HelpPanel/Words"] = static e =>
        {
            LittleGameManager.Instance.OpenGame(Darts);
            e.RunSeconds(1);
            // The opening lines of the game are read first, so that H reaches the board and brings
            // its help.
            e.ReadLines().Press("h");
        },
        ["Canvas/Detail"] = static e =>
        {
            CaseReductionManager.Instance!.OpenUnderwayGraph();
            e.RunSeconds(2);
            e.Press("e").RunSeconds(1);
            var board = CaseReductionManager.Instance.UnderwayCaseView!;
            // Picks the first rack whose ConfigDataDefine is set, as there may be racks without
            // one.
            board.Choose(board.Object.AllBelow<GearRack>().Find(static gear => gear.ConfigDataDefine is not null)!);
        },
        ["over_table/Talk"] = static e =>
        {
            var stand = e.Place("""<use template="things/lost_property/stand"/>""");
            e.RunSeconds(0.5);
            // Looks among inactive objects too, because the table's root may be switched off until
            // it is entered.
            stand.GetBelow<LevelEdit.TableRoot>(inactiveToo: true)!.Enter();
            e.RunSeconds(0.5);
            e.Press("e");
        },
    };

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    public void ATextIsPutAwayByTheKeyThatPutsAwayTexts(Controls controls)
    {
        foreach (var (words, open) in texts)
        {
            // Opens with the keys whatever device is tested. The change to that device comes after
            // the text is seen, so it concerns the putting away alone.
            using var e = Ready(Controls.Keys).GainGear().Settle();
            open(e);
            e.RunSeconds(1.2);
            Assert.True(IsShown(words), words);
            e.By(controls);
            for (var presses = 0; IsShown(words); presses++)
            {
                // Allows five presses: the counter is 5 when the loop comes round with the words
                // still there, and that fails.
                Assert.True(presses < 5, $"{words} stays.");
                e.Press("e").RunSeconds(1.2);
            }
        }
    }

    [Fact]
    public void WhatTakesAClickBesideAPageDoesNotLieThereForNothing()
    {
        var wrong = new List<string>();
        foreach (var (name, open) in screens.Concat(texts))
        {
            // One click may change the screen, so each target gets a fresh game, and next says
            // which one it is the turn of. Without targets the first pass ends it.
            for (var next = 0; ; next++)
            {
                using var e = Ready(Controls.Mouse).GainGear().Settle();
                open(e);
                e.RunSeconds(1.2);
                var page = ScreenOf(Top!);
                // Gathers what can be clicked on the screens of other holders, leaving out the
                // page itself and what lies below it, because a click there may rightly leave it
                // open.
                var beside = Holders.Select(ScreenOf).Distinct().Where(one => one != page && !one.IsBelow(page)).SelectMany(VirtualPointer.FindTargets).Where(target => target.Thing != page && !target.Thing.IsBelow(page)).ToList();
                if (next >= beside.Count)
                    break;
                e.Mouse.MoveTo(beside[next].Place);
                e.Run(2);
                // The button is not released: the page has to be gone within three frames of the
                // press.
                e.Mouse.Down();
                e.Run(3);
                if (page.ActiveInScene)
                    wrong.Add($"{name} stays when {beside[next].Thing.Path} is clicked.");
            }
        }
        Assert.True(wrong is [], string.Join('\n', wrong));
    }

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    public void EachKeyThatAScreenNamesIsAnswered(Controls controls)
    {
        // The set read is shared by all the screens of one run, so a sign at the same path is
        // tried once and not again on the next screen.
        var (silent, read) = (new List<string>(), new HashSet<string>());
        foreach (var (name, open) in screens.Concat(texts).Append(new("the level", static _ => { })))
        {
            // A key may close the screen, and the others are tried in another game.
            for (var isUntouched = false; !isUntouched;)
            {
                using var e = Ready(Controls.Keys).GainGear().Settle();
                open(e);
                e.RunSeconds(2);
                e.ReadAsAStranger(controls).RunSeconds(0.5);
                var (player, witness) = (Player.Of(e), new Witness(e, static () => Scenes.Loaded.SelectMany(static scene => scene.Roots), static _ => false));
                // Stays true when a pass finds no new sign, which ends the loop. Otherwise read
                // has grown, so the passes come to an end.
                isUntouched = true;
                // The order of the conditions matters: read.Add comes last, so a cap that is empty
                // or not on top is not marked as tried and can still be found later.
                while (Shown<KeyName>().Select(static sign => sign.Object).FirstOrDefault(cap => InputControl.IsOnTop(cap) && cap.Need<Text>().Content != "" && read.Add(cap.Path)) is { } cap)
                {
                    isUntouched = false;
                    // A cap may stand for several keys; the first that gets an answer is enough.
                    if (!Array.Exists(player.Read(cap), key => witness.SeesAnAnswerTo(() => player.Press(key))))
                        silent.Add($"{name}: {cap.Path} says {cap.Need<Text>().Content}");
                }
            }
        }
        Assert.True(silent is [], string.Join('\n', silent));
    }

    private static void Show(string picture) =>
        ImageTextHintManager.Instance!.OpenImage(Templates.Make(Values.Read<Template>(picture), LevelManager.Instance.GetNowLevel()).GetBelow<UIImage>());

    private static HeadlessSession Ready(Controls controls)
    {
        var e = Start(controls).In(MailQuay);
        // The film names Film + 1 as the event at its end, so that one needs a row as well.
        AddRows(new EventExDefine { ID = Film, VideoName = "MusicNight", VideoOverEvent = Film + 1 }, new EventExDefine { ID = Film + 1 });
        ItemManager.Instance.GainItem(MoleKey, 1);
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        return e;
    }

    /// <summary>
    /// An owner is a SceneObject, a KeyNavigator, whose Root counts, or some other component, whose
    /// object counts. Anything else throws at the cast.
    /// </summary>
    private static SceneObject ScreenOf(ControlRequest holder) => holder.Owner as SceneObject ?? (holder.Owner as KeyNavigator)?.Root ?? ((Component)holder.Owner!).Object;

    /// <summary>Something of another holder that is drawn over it.</summary>
    private static SceneObject? Covers(HeadlessSession e, ControlRequest top)
    {
        var screen = ScreenOf(top);
        // Leaves out a holder that contains this screen, since a parent does not count as lying
        // over its own part.
        var others = Holders.Select(ScreenOf).Where(other => other != screen && !screen.IsBelow(other)).ToList();
        return e.DrawnOver(screen).Find(one => others.Exists(one.IsBelow));
    }

    // Tries all that is shown, from the front, and so a question that this brings. What only says something goes by a click anywhere.
    private static bool GoesByAClick(HeadlessSession e, ControlRequest one)
    {
        // Compares owners and not requests, so a holder that has asked anew still counts as there.
        bool IsThere() => Holders.Any(other => other.Owner == one.Owner);
        for (var clicks = 0; clicks < 60 && IsThere(); clicks++)
        {
            // Top cannot be null here, because IsThere has just found a holder. It may be another
            // than the one to be closed, such as a question.
            var targets = VirtualPointer.FindTargets(ScreenOf(Top!));
            // Counts from the end of the list and begins again when it is through: with three
            // targets the clicks go to index 2, 1, 0 and then 2. Without targets the middle of the
            // screen is clicked.
            e.Mouse.MoveTo(targets is [] ? Screen.Size / 2 : targets[^(1 + clicks % targets.Count)].Place);
            e.Run(2);
            e.Mouse.Down();
            e.Run(3);
            e.Mouse.Up();
            e.RunSeconds(0.5);
        }
        return !IsThere();
    }
}
