/*
 * Plays headless sessions around the things in the levels: the office tray, the power house lift,
 * a prism puzzle, a lamp, a hoist, a rail and a framed picture. Each test starts a session of its
 * own, brings Ida to a prompt or opens the view from code, and lets frames pass before it reads
 * event triggers, animator states and shown objects. Input is played out by running frames, so
 * presses and drags are followed by a run or a settle. The tray tests share Table and Drag, and
 * the rail and picture tests start from InTheLight, which leaves the session for its caller to
 * dispose.
 */
using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Levels;

/// <summary>Things that are handled, mended, looked at or ridden.</summary>
public sealed class ThingTests
{
    private const int ClaimForm = 11000001, WiringKey = 30250502, Pen = 11028001;

    /// <summary>
    /// Looked up anew at each read, so it belongs to the level that is loaded at that moment. The
    /// harbour office has to be loaded first, since its tray is what is searched for.
    /// </summary>
    private static TableRoot Table => Need("LostProperty/Tray").Need<TableRoot>();

    [Theory]
    [InlineData(UIType.UI_TABLE)]
    [InlineData(UIType.UI_LOCKELEVATOR)]
    [InlineData(UIType.UI_OPTIONGROUP)]
    public void WhatIsOpenAtAThingGoesWithItsLevel(UIType view)
    {
        // The option group belongs to no particular thing, so it is opened from code with two
        // blank options and a callback that does nothing. The other two views need the level in
        // which their table or lift stands.
        using var e = Start().In(view == UIType.UI_TABLE ? HarbourOffice : PowerHouse);
        if (view == UIType.UI_TABLE)
            Table.Enter();
        else if (view == UIType.UI_LOCKELEVATOR)
            e.At(32.75f).Do("Take the lift");
        else
            OptionView.Open(view, [new(), new()], Vector2.Zero, static _ => { });
        e.RunSeconds(0.6);
        // Makes sure that a view really holds her before the level is taken away. Otherwise the
        // last step would run with nothing open.
        Assert.False(IsFree);
        e.LoseLevel(isReload: false);
    }

    [Fact]
    public void TheSeventhPrismIsFoundWhereTheNoteSaysAndStaysInItsPlace()
    {
        const int Prism = 12003140, ThePrisms = 12003100, BesideTheRoad = 11008010, IsInItsPlace = 12003124;
        // Both are x positions, but in different levels: the case stands in KnuckleLight and the
        // stool in DryAnchor. GoTo therefore takes the level along with the place.
        const float Case = 10.2f, Stool = 8.8f;
        using var e = Start().In(DryAnchor).Push(BesideTheRoad).At(Stool);
        // She stands at the stool with the road event already pushed, and still gets no prompt.
        // "Take" is offered there only after the case has been examined and its lines read.
        Assert.Null(Prompt);
        GoTo(KnuckleLight, Case).Do("Examine").RunUntil(static () => PuzzlePlaying.IsOpen);
        e.ReadLines().Settle();
        GoTo(DryAnchor, Stool).Do("Take").Settle();
        Assert.True(Has(Prism));

        // Using the item is what opens the puzzle this time, so the wait comes after UseItem. On
        // the first visit "Examine" alone was enough.
        GoTo(KnuckleLight, Case).Do("Put the prism in").UseItem(Prism).RunUntil(static () => PuzzlePlaying.IsOpen);
        e.RunSeconds(1.5);
        e.Solve(LittleGames.Solution.Of(ThePrisms));
        e.Settle();
        // Solving uses up the prism and completes its event. The case must then offer "Examine"
        // again and no longer ask for the prism.
        Assert.Equal((false, EventState.Complate), (Has(Prism), StateOf(IsInItsPlace)));
        e.At(Case);
        Assert.Equal("Examine", Prompt);

        HeadlessSession GoTo(int level, float x)
        {
            Global.Init!.ChangeLevel(level, true, new(x, 0, 0));
            return e.UntilLevelIsSeen().Settle().At(x);
        }
    }

    [Fact]
    public void TheFreedMirrorLightsTheOilLampBeforeSheSaysSoAndStillDoesAfterALoad()
    {
        const int ClampIsOpen = 12004120, LightEnough = 11031013;
        using var e = Start().In(KnuckleLight).Settle().At(10.3f, 2.62f);
        Assert.Equal(0, Light());
        // The run stops at the first frame on which the event has been triggered, so the light
        // read next is the one of that very moment. If the lamp were lit only later in the scene,
        // the assertion below would fail although the end state was right.
        e.Push(ClampIsOpen).RunUntil(static () => Triggers(LightEnough) == 1);
        Assert.Equal(1, Light());
        e.Settle();
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        e.LoseLevel(isReload: true);
        Assert.Equal(1, Light());

        // Takes the alpha of the lit sprite as the brightness, 0 for dark and 1 for lit. The
        // object is searched for at each call, because the level is loaded again between two of
        // the readings.
        static float Light() => Need("LampMirror/Lit").Need<SpriteRenderer>().Color.A;
    }

    [Fact]
    public void TheLiftTakesHerWhereSheHoldsAPassAndSaysWhyNotElsewhere()
    {
        using var e = Start().In(PowerHouse).At(32.75f);
        Assert.True(Has(ClaimForm));
        e.Do("Take the lift").RunSeconds(0.6);
        // The panel opens with Floor3 focused, so the next press asks for a floor that she has no
        // pass for yet.
        Assert.Equal(["Floor3"], Focused("floor_panel"));

        // The refusal has the keys for itself, and the panel has them back when it is closed.
        e.Press("e").UntilShown("conversation");
        // Ten presses at most, so that a conversation that does not close cannot keep the test
        // running for ever.
        for (var presses = 0; IsShown("conversation") && presses < 10; presses++)
            e.Press("e").RunSeconds(0.3);
        Assert.True(IsShown("floor_panel"));
        // One step down from Floor3 chooses Floor2, which the claim form is enough for, and she
        // gets out at height 2.1.
        e.Press("down", "e").Settle();
        Assert.Equal((32.75f, 2.1f), At());

        ItemManager.Instance.GainItem(WiringKey, 1);
        e.Do("Take the lift").RunSeconds(0.6);
        // She already stands on Floor2, so clicking it leaves the panel open and moves her
        // nowhere. Floor3 is then accepted, because the wiring key has been gained, and takes her
        // from 2.1 to 4.2.
        e.Click(Need("floor_panel/Root/StageParent/Floor2"));
        e.RunSeconds(0.3);
        Assert.True(IsShown("floor_panel"));
        e.Click(Need("floor_panel/Root/StageParent/Floor3"));
        e.RunSeconds(0.3);
        e.Settle();
        Assert.Equal((32.75f, 4.2f), At());

        e.Do("Take the lift").RunSeconds(0.6);
        // Closing the panel without a choice must leave her on the floor where she opened it.
        e.Press("escape").Settle();
        Assert.Equal((32.75f, 4.2f), At());
    }

    [Fact]
    public void TheMittensComeTogetherByKeysAndTheTrayCanBeOpenedAgain()
    {
        using var e = Start().In(HarbourOffice).At(-3.5f);
        e.Do("Rummage").UntilShown("LostProperty/Tray").RunSeconds(0.5);
        // The focus starts on the hat, and one step to the left reaches the mitten. The key steps
        // below depend on this order.
        Assert.Equal("Hat", Table.FocusObject!.Object.Name);
        e.Press("left");
        Assert.Equal("Mitten", Table.FocusObject.Object.Name);
        e.Press("e").RunSeconds(0.3);
        // The mitten has been picked up with "e" and is steered by held keys: right until it is
        // 1.2 short of the other one, then up until it is 0.3 below it. That is near enough for
        // the second "e" to lay it down as a pair.
        e.Hold("right", () => Need("Mittens/Mitten").Position.X > Need("Mittens/OtherMitten").Position.X - 1.2f);
        e.Hold("up", () => Need("Mittens/Mitten").Position.Y > Need("Mittens/OtherMitten").Position.Y - 0.3f);
        e.Press("e").RunSeconds(0.5);
        Assert.Equal((1, true, false), (Triggers(11028004), IsShown("Tied/Pair"), IsShown("Parted/Mittens")));

        e.Press("escape").Settle().RunSeconds(1);
        // Opens the tray a second time and closes it at once, which shows that having made the
        // pair blocks neither.
        e.Do("Rummage").UntilShown("LostProperty/Tray").Press("escape").Settle();
        Assert.False(IsShown("LostProperty/Tray"));
    }

    [Fact]
    public void EitherMittenCanBeLaidBesideTheOtherAndTheyStayAPair()
    {
        using var e = Start().In(HarbourOffice).At(-3.5f);
        e.Do("Rummage").UntilShown("LostProperty/Tray").RunSeconds(0.5);
        // This first drag leaves the mitten too far from its partner, so no pair appears. The
        // second one starts from where the mitten now lies, because Drag reads its position
        // afresh.
        Drag(e, "Mittens/OtherMitten", new(-380, 0));
        Assert.False(IsShown("Tied/Pair"));
        Drag(e, "Mittens/OtherMitten", new(-80, -150));
        Assert.True(IsShown("Tied/Pair"));
        // The pair has to appear between the two mittens and not at some fixed place on the tray.
        Assert.InRange(Need("Tied/Pair").Position.X, Need("Mittens/Mitten").Position.X, Need("Mittens/OtherMitten").Position.X);
        e.Press("escape").Settle();
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        e.LoseLevel(isReload: true).At(-3.5f).Do("Rummage").UntilShown("LostProperty/Tray").RunSeconds(0.3);
        // After the load, the tied pair and the hidden loose mittens can only come from what was
        // saved, since nothing has been dragged in this level yet.
        Assert.Equal((true, false), (IsShown("Tied/Pair"), IsShown("Parted/Mittens")));
    }

    [Fact]
    public void AThingGoesToItsPlaceOnceItIsPutDownNearIt()
    {
        using var e = Start().In(HarbourOffice);
        // The trigger below names event 101, so its row is added before the object is made.
        AddRows(new EventExDefine { ID = 101 });
        // The thing starts at 2 1 from its nest, a distance of about 2.24, well outside the reach
        // of 0.9. The first drag must therefore trigger nothing, and the second must bring it
        // within reach.
        e.Make("""
            <object name="Nest" layer="TableObject"><BoxShape area="true" size="0.8 1"/><TableTrigger stateChangeIDs="1" eventIDList="101" targetObject="Thing" effectiveDistance="0.9"/>
             <use template="things/lost_property/thing" name="Thing" pos="2 1"/></object>
            """, Need("LostProperty/Tray"));
        Table.Enter();
        e.RunSeconds(0.5);
        Drag(e, "Nest/Thing", new(-50, 0));
        Assert.Equal(0, Triggers(101));
        Drag(e, "Nest/Thing", new(-120, -70));
        // The two positions have to be equal, not just close: a thing let go within reach is moved
        // exactly onto its nest.
        Assert.Equal((1, Need("Nest").Position), (Triggers(101), Need("Nest/Thing").Position));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatLiesUnderTheUmbrellaCanBeReadOnceThatHasBeenTakenAway(bool byClicks)
    {
        using var e = Start().In(HarbourOffice).At(-3.5f);
        e.Do("Rummage").UntilShown("LostProperty/Tray").RunSeconds(0.5);
        Assert.True(Need("Tray/Slip").Need<TableObject>().IsCovered);
        // A drag of zero length is a click. With byClicks the umbrella is clicked once before it
        // is dragged off, and the slip must come free just the same.
        if (byClicks)
            Drag(e, "Tray/Umbrella", Vector2.Zero);
        Drag(e, "Tray/Umbrella", new(300, -120));
        Assert.False(Need("Tray/Slip").Need<TableObject>().IsCovered);

        Drag(e, "Tray/Slip", Vector2.Zero);
        e.RunSeconds(1.2);
        Assert.Contains("one girl", TextAt("over_table/Talk/Text"));
        Assert.True(IsShown("over_table/Talk/Next"));
        // One press closes the talk, and the 2.2 seconds give it time to disappear before the pen
        // is clicked.
        e.Press("e").RunSeconds(2.2);
        Assert.False(IsShown("over_table/Talk"));

        Drag(e, "Tray/PenLies/Pen", Vector2.Zero);
        e.RunSeconds(1.2);
        // Clicking the pen takes it: the one on the tray is hidden and the item is in her
        // possession.
        Assert.Equal((false, true), (IsShown("Tray/PenLies/Pen"), Has(Pen)));
        Assert.Contains("resigned", TextAt("over_table/Talk/Text"));
        e.Press("e").RunSeconds(2.2);
        e.Press("escape").Settle();
    }

    [Fact]
    public void WhatGoesWhileTheTrayIsClosedCoversNothingMore()
    {
        using var e = Start().In(HarbourOffice);
        Table.Enter();
        e.RunSeconds(0.5);
        Assert.True(Need("Tray/Slip").Need<TableObject>().IsCovered);
        e.Press("escape").Settle();
        // The umbrella is switched off while nobody is at the table, so no drag tells the slip
        // about it. Opening the table again has to work out anew what is covered.
        Need("Tray/Umbrella").Active = false;
        Table.Enter();
        e.RunSeconds(0.5);
        Assert.False(Need("Tray/Slip").Need<TableObject>().IsCovered);
    }

    [Fact]
    public void TheHoistTableOpensWorksAndCarriesHerIntoAnotherLevel()
    {
        const int TheHoist = 11088001;
        using var e = Start().In(MailQuay).OnAStageWith();
        EventModel.Instance.SetEventState(TheHoist, EventState.InActivity);
        e.Make("<use template=\"things/operation_table/table\" pos=\"1 0\"/>", LevelManager.Instance.GetNowLevel());
        e.At(1.2f);
        // The same prompt is used three times: the first ride ends in Open_End, the second in
        // Work_End, and only the third, after the plate has been read, lifts her and changes the
        // level.
        foreach (var state in (ReadOnlySpan<string>)["Open_End", "Work_End"])
        {
            e.Do("Ride").RunSeconds(2);
            Assert.Equal(state, Need("OperationTable").Need<Animator>().State);
        }
        Assert.Equal("→ Power House", LevelObjectTipManager.Instance.ActiveTips[0].Object.Need<Text>("Plate/Where").Content);
        // Waiting for her to rise above 1.5 shows that she is carried up within this level before
        // the next one is loaded.
        e.Do("Ride").RunUntil(() => Ida.GetPosition().Y > 1.5f);
        e.RunUntil(() => LevelManager.Instance.LevelId == PowerHouse);
        e.UntilLevelIsSeen().Settle();
        Assert.Equal(17.2f, Ida.GetPosition().X, 0.01);
    }

    [Fact]
    public void TheRailIsMendedOnceAndStaysMended()
    {
        using var e = InTheLight();
        e.Push(11038000).At(8.9f, 2.62f).Do("Mend").RunSeconds(0.5);
        Assert.True(InputControl.ForceLoseControl);
        e.Settle();
        Assert.Equal((1, "Mended"), (Triggers(11038003), Need("Rail").Need<Animator>().State));
        Global.Init!.ChangeScene(KnuckleLight, true, new(8.9f, 2.62f, 0));
        // The level id is the same before and after this change, so it cannot tell when the change
        // has begun. Half a second is run instead.
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().Settle();
        // The rail is built again with the level, so its "Mended" state has to come from the event
        // and not from the animation played earlier. The prompt must not offer the mending a
        // second time.
        Assert.Equal(("Mended", false), (Need("Rail").Need<Animator>().State, Prompt == "Mend"));
    }

    [Fact]
    public void ThePictureIsPhotographedTheFirstTimeAndCanBeLookedAtAgain()
    {
        using var e = InTheLight();
        e.At(8.65f);
        var flashes = 0;
        for (var look = 0; look < 2; look++)
        {
            e.RunSeconds(1);
            e.Do("Examine").UntilShown("FramedView/Near").UntilShown("Hint(Clone)");
            // Steps one frame at a time so that the short start of the flash is not missed, and
            // presses "e" every tenth frame to get through the hint. It ends as soon as she is
            // free, or after 600 frames.
            for (var frame = 0; frame < 600 && !IsFree; frame++)
            {
                if (frame % 10 == 0)
                    e.Keys.Press("e");
                e.Step();
                // Only the very start of the Flash state counts, so a flash that lasts many frames
                // adds one. Over both looks the sum has to be 1, while the event is triggered
                // twice.
                flashes += Need("FramedView").Need<Animator>() is { State: "Flash", Time: < 0.02f } ? 1 : 0;
            }
            e.Settle();
        }
        Assert.Equal((1, 2), (flashes, Triggers(11038011)));
        Assert.False(IsShown("FramedView/Near"));
    }

    [Fact]
    public void APictureThatNoStateTurnsOffAndNoHintExplainsKeepsItsStateAndSetsHerFree()
    {
        using var e = InTheLight();
        // With these rows gone, the picture finds neither a state that turns it off nor a hint. It
        // must still give control back and leave its event in Activity, and the two logged errors
        // are part of the expected result.
        ObjectStateAsset.Instance.MyDataSets.RemoveAll(kind => kind.MyObjectType == "PictureInfo");
        EventModel.Instance.SetEventState(11038011, EventState.Activity);
        Need("FramedView").Need<PictureInfoObject>().TurnOn();
        e.RunSeconds(0.5);
        Assert.True(InputControl.ForceLoseControl);
        e.Settle();
        Assert.Equal((EventState.Activity, 2), (StateOf(11038011), e.Errors().Length));
    }

    [Theory]
    [InlineData(11038001)]
    [InlineData(11038011)]
    public void WhoeverLeavesInTheMiddleOfAMendingOrAPictureHasControlAgain(int evtId)
    {
        using var e = InTheLight();
        // The event starts the mending or the picture directly, without walking to it. After 0.3
        // seconds it is still running and holds her control.
        EventSubject.Instance.NotifyEx(evtId, EventState.Activity);
        e.RunSeconds(0.3);
        Assert.True(InputControl.ForceLoseControl);
        Global.Init!.ChangeScene(MailQuay, true, new(3, 0, 0));
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().Settle();
        // Looks at the list of requests itself: whatever was interrupted by the change of level
        // must have withdrawn its own request.
        Assert.Empty(InputControl.Requests);
    }

    private static HeadlessSession InTheLight()
    {
        // Goes by way of MailQuay, so that the movie can be left out before KnuckleLight is
        // entered. The caller gets a settled session with Ida near x = 10 and has to dispose it.
        var e = Start().In(MailQuay);
        LeaveOutTheMovie();
        Global.Init!.ChangeScene(KnuckleLight, true, new(10, 0, 0));
        e.RunUntil(() => LevelManager.Instance.LevelId == KnuckleLight);
        return e.UntilLevelIsSeen().Settle();
    }

    /// <summary>
    /// Rounds the height to one decimal, so that a floor such as 2.1 can be compared for equality.
    /// The x value is passed on as it is.
    /// </summary>
    private static (float X, float Y) At() => (Ida.GetPosition().X, MathF.Round(Ida.GetPosition().Y, 1));

    /// <summary>
    /// Takes hold of a thing at its present place on the screen and moves the pointer by the given
    /// way in screen units, not in world units. Frames are run between pressing, moving and letting
    /// go, so that each is seen as a step of its own. A way of zero makes it a click.
    /// </summary>
    private static void Drag(HeadlessSession e, string thing, Vector2 way)
    {
        var from = Camera.Main!.ToScreen(Need(thing).Position);
        e.Mouse.MoveTo(from);
        e.Step();
        e.Mouse.Down();
        e.Run(3);
        e.Mouse.MoveTo(from + way);
        e.Run(3);
        e.Mouse.Up();
        e.Run(4);
    }
}
