/*
 * Plays Mail Quay and three other levels in a headless session with a simulated mouse or finger,
 * and checks where a click or a held button takes her and what interrupts the walk. Most tests aim
 * at a level position through ClickOn, which turns it into a screen point, and then run frames
 * until the game shows the result: a trigger count, a prompt, her position, or LevelPress.LeadsTo,
 * which is null once she has nowhere left to go. The session in e starts at x = 8, and several
 * distances and ranges below rest on that. Tests in other levels open a session of their own and
 * work its mouse directly.
 */
using Duskwharf.LevelEdit;
using Duskwharf.LevelEdit.Move;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Levels;

/// <summary>Where a click sends her, and what ends that.</summary>
public sealed class JourneyTests : IDisposable
{
    private const int Board = 20, TooSoonForTheKey = 11011914;
    private const float BesideTheBoard = 11.85f;

    /// <summary>
    /// xUnit makes a new instance for each case, so no walk, crate or trigger count carries over
    /// from one to the next.
    /// </summary>
    private readonly HeadlessSession e = Start().In(MailQuay).At(8);

    private static float X => Ida.GetPosition().X;

    public void Dispose() => e.Dispose();

    [Theory]
    [InlineData("a key")]
    [InlineData("the other button")]
    [InlineData("a click on the menu")]
    [InlineData("a talk")]
    [InlineData("a wall")]
    [InlineData("a click elsewhere")]
    public void WhateverComesBetweenEndsItAndNothingIsDone(string what)
    {
        // The target lies at 11.3 and she starts at 8. The range checked after 0.6 seconds proves
        // that she is under way, so that what follows interrupts a real walk and not one that
        // never began.
        ClickOn(11.3f, 0.7f);
        e.RunSeconds(0.6);
        Assert.InRange(X, 8.2f, 10);
        switch (what)
        {
            case "a key":
                e.Keys.Press("leftshift");
                break;
            case "the other button":
                e.Mouse.Click(1);
                break;
            case "a click on the menu":
                e.Click(Need("TouchControls/Pause"));
                break;
            case "a talk":
                UIManager.Instance!.OpenUI(UIType.UI_DIALOG, 11010111);
                break;
            case "a wall":
                // The wall is put 0.6 ahead of wherever she is by now. As she is between 8.2 and
                // 10, it stands between 8.8 and 10.6, short of the board.
                e.Place($"""<object layer="AirWall" pos="{X + 0.6f} 0"><BoxShape size="0.1 3"/></object>""");
                break;
            default:
                ClickOn(9, -0.35f);
                break;
        }
        e.RunSeconds(3);
        // A menu or a talk holds her still by itself. It has to be closed first, or standing still
        // would not show that the journey is over.
        for (var tries = 0; tries < 20 && !IsFree; tries++)
            e.Press("escape").RunSeconds(0.5);
        var stopped = X;
        e.RunSeconds(1);
        // X is read again after a further second and must equal the earlier value exactly. Below
        // 10.6 she is also well short of the 11.3 that was clicked.
        Assert.Equal((0, stopped, true), (Triggers(Board), X, X < 10.6f));
    }

    [Fact]
    public void AnErrorInAClickCostsNoPrompts()
    {
        e.Place("""<object name="Shapeless"><Detail/></object>""");
        ClickOn(9, -0.35f);
        // Assert.Single fails on a second error and hands the only one to Assert.Contains, so the
        // message must come exactly once.
        Assert.Contains("Shapeless has no Shape", Assert.Single(e.Errors()));
        e.At(BesideTheBoard).RunUntil(static () => Prompt == "Read", maxFrames: 300);
    }

    [Fact]
    public void ADoubleClickIsOne()
    {
        // The lesson has no part in it.
        Need("WalkingReminder").Active = false;
        // Both rounds use the same spot. The first starts on the ground and must end at 2.06, the
        // second starts up there and must end at 0; the height noted before the clicks decides
        // which is expected.
        foreach (var place in (Vector2[])[new(7.1f, 1.2f), new(7.1f, 1.2f)])
        {
            var floor = Ida.GetPosition().Y;
            ClickOn(place.X, place.Y);
            e.RunSeconds(0.15);
            ClickOn(place.X, place.Y);
            e.RunSeconds(7);
            Assert.Equal(floor < 1 ? 2.06f : 0, Ida.GetPosition().Y, 0.02f);
        }
    }

    /// <param name="seconds">For which the button is down.</param>
    /// <param name="secondClickAfter">In seconds, on the same spot, over which the view has moved.</param>
    [Theory]
    [InlineData(8, 0.8, 0)]
    [InlineData(6, 1.5, 0)]
    [InlineData(11.4f, 0.8, 0)]
    [InlineData(11.4f, 3, 0)]
    [InlineData(8, 0.05, 0.5)]
    [InlineData(8, 0.05, 0.8)]
    public void ASlowClickAndASecondOneDoWhatAQuickOneDoes(float from, double seconds, double secondClickAfter)
    {
        // From 8 and 6 she has a way to go, while at 11.4 she already stands at the board when the
        // button goes down, so a long press must work there too.
        e.At(from);
        ClickOn(11.3f, 0.7f, seconds);
        if (secondClickAfter > 0)
        {
            e.RunSeconds(secondClickAfter);
            // The pointer is not moved again. The view has followed her meanwhile, so the same
            // screen point now lies over another place in the level.
            e.Mouse.Click();
        }
        e.RunUntil(static () => Triggers(Board) == 1, maxFrames: 300);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APromptThatComesBelowThePointerOnHerWayIsNotMeantByASecondClick(bool isFinger)
    {
        e.Mouse.IsFinger = isFinger;

        // Where that will be is seen on a first walk.
        var pointer = Camera.Main!.ToScreen(new Vector2(3, 1.5f));
        // The first walk only finds out where the plate of the "Push" prompt appears on the
        // screen. The second is begun with the pointer resting there, so that the prompt comes up
        // right beneath it.
        for (var walks = 0; walks < 2; walks++)
        {
            e.At(13).RunSeconds(2);
            e.Mouse.MoveTo(pointer);
            e.Run(1);
            e.Mouse.Click();
            e.RunUntil(static () => Prompt == "Push");
            e.Run(2);
            pointer = Hand.PlaceOf(LevelObjectTipManager.Instance.Shown!.Object.Need("Plate"));
        }
        e.Mouse.Click();
        e.RunSeconds(0.5);
        // Had the click been taken for the prompt, she would be pushing and not free. A
        // destination that is still set shows that she walks on.
        Assert.Equal((true, true), (IsFree, LevelPress.LeadsTo is not null));
    }

    [Fact]
    public void ATapOnAPromptOnHerWayIsForThat()
    {
        e.At(13).RunSeconds(2);
        e.Mouse.IsFinger = true;
        ClickOn(3, 1.5f);
        e.RunUntil(static () => Prompt == "Push");
        e.Run(2);
        // Here the tap is aimed at the plate after it has appeared, unlike a pointer that rested
        // there before, and so it counts.
        e.Click(LevelObjectTipManager.Instance.Shown!.Object.Need("Plate"));
        e.RunUntil(static () => Journey.IsPushing, maxFrames: 60);
    }

    [Fact]
    public void ASlowClickOnTheGroundSendsHerThere()
    {
        ClickOn(11, -0.35f, 0.8);
        e.RunUntil(static () => LevelPress.LeadsTo is null);
        Assert.Equal(11, X, 0.1f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SheGoesBelowWhatIsTooHighAndSaysSo(bool isFinger)
    {
        // Without the crate this spot is out of reach. The crate tests click at the same x of 5.6
        // and do get there.
        const float Hook = 5.6f;
        e.Mouse.IsFinger = isFinger;
        ClickOn(Hook, 1.5f);
        e.RunUntil(static () => IsShown("WalkingReminder/Lesson"));
        Assert.Equal(Hook, X, 0.1f);
        Assert.StartsWith("Too high. Something to stand on", TextAt("WalkingReminder/Lesson/Text"));
    }

    [Fact]
    public void FromTheGalleryOneClickLeadsToWhatLiesOffTheQuay()
    {
        const int TheMailBoat = 11008828;
        // She is placed by a full position, since At takes only an x and could not name the upper
        // floor.
        RoleManager.Instance!.GetRole(new(7, 2.1f, 0));
        e.RunSeconds(2);
        ClickOn(16.6f, 1.5f);
        e.RunUntil(static () => Triggers(TheMailBoat) == 1, maxFrames: 1800);
    }

    [Fact]
    public void ALadderAndAJumpArePartsOfTheWay()
    {
        const float OfficeVent = 7;
        // ClickOn works the mouse of e, so this session's own mouse is moved and clicked step by
        // step.
        using var pipes = Start().In(ThePipes).At(4);
        pipes.Mouse.MoveTo(Camera.Main!.ToScreen(new Vector2(OfficeVent, 2.5f)));
        pipes.Run(1);
        pipes.Mouse.Click();
        pipes.RunUntil(static () => !InputControl.IsNormalInput(), maxFrames: 1200);
        Assert.InRange(Vector2.Distance(Ida.GetPosition().XY, new(OfficeVent, 2)), 0, 0.1f);
    }

    [Fact]
    public void TheCageLiftIsAPartOfTheWayUpAndDown()
    {
        const int LiftHasPower = 11075011;
        using var hall = Start().In(PowerHouse);
        hall.Tell(LiftHasPower, EventState.Activity);
        // Leaving and coming back loads the hall again with the power event already set.
        hall.GoInto(MailQuay).GoInto(PowerHouse).At(13);
        // From 4.2 to 0 the way down spans two floors; 0 to 2.1 and 2.1 to 4.2 are single floors
        // up, and the last is a single one down.
        foreach (var floor in (float[])[4.2f, 0, 2.1f, 4.2f, 2.1f])
        {
            hall.Mouse.MoveTo(Camera.Main!.ToScreen(new Vector2(11.6f, floor + 0.25f)));
            hall.Run(1);
            hall.Mouse.Click();
            // Thirty calm frames in a row are needed, and any other frame sets the count back to
            // 0, so a short moment of freedom between two parts of the way does not pass for
            // arrival. After 3600 frames the loop gives up and the height check decides.
            for (var (calm, frames) = (0, 0); calm < 30 && frames < 3600; frames++, hall.Step())
                calm = IsFree && LevelPress.LeadsTo is null ? calm + 1 : 0;
            Assert.Equal(floor, Ida.GetPosition().Y, 0.02f);
        }

        // There are stairs as well, far away.
        Assert.Equal("Lever", FloorPlan.FirstWay(new(14.8f, 2.1f), new(16, 0))?.Object.Parent!.Name);
    }

    [Fact]
    public void AHeldButtonLeadsHerToThePointerAndNotUpTheLadder()
    {
        e.Mouse.MoveTo(Camera.Main!.ToScreen(new Vector2(5, 2.7f)));
        e.Run(1);
        e.Mouse.Down();
        for (var last = X; X > 5.3f; last = X)
        {
            e.Run(2);
            Assert.True(X <= last);
            // The view moves with her, so the pointer is aimed anew every two frames to stay over
            // (5, 2.7).
            e.Mouse.MoveTo(Camera.Main!.ToScreen(new Vector2(5, 2.7f)));
        }
        e.Mouse.Up();
        Assert.Equal(0, Ida.GetPosition().Y, 0.01f);
    }

    [Fact]
    public void WhatSheHoldsGoesWhereTheClickIs()
    {
        e.At(6);
        ClickOn(8.2f, 0.3f);
        e.RunUntil(static () => Ida.StateMachine.CurrentState is PushBoxState);
        e.RunSeconds(1);
        ClickOn(7, -0.2f);
        e.RunSeconds(4);
        // It is the crate, not she, that must come to rest at the x of the click.
        Assert.Equal(7, Need("Crate").Position.X, 0.1f);
        e.Mouse.Click(1);
        e.RunUntil(static () => IsFree);
    }

    [Fact]
    public void ForAPlaceToWhichItCannotBeTakenSheLetsGoOfWhatSheHolds()
    {
        e.At(6);
        ClickOn(8.2f, 0.3f);
        e.RunUntil(static () => Ida.StateMachine.CurrentState is PushBoxState);
        e.RunSeconds(1);
        ClickOn(10.5f, -0.2f);
        // Both must hold in the same frame: she has let go, and she herself stands where the crate
        // could not go.
        e.RunUntil(static () => IsFree && Math.Abs(X - 10.5f) < 0.1f);
    }

    [Fact]
    public void WhatHangsTooHighIsFetchedWithTheCrateThatSheHolds()
    {
        e.At(6);
        ClickOn(8.2f, 0.3f);
        e.RunUntil(static () => Ida.StateMachine.CurrentState is PushBoxState);
        e.RunSeconds(1);
        ClickOn(5.6f, 1.5f);
        e.RunUntil(static () => Triggers(TooSoonForTheKey) == 1, maxFrames: 1800);
    }

    [Theory]
    [InlineData(5.1f)]
    [InlineData(5.9f)]
    [InlineData(6.1f)]
    public void ACrateThatStandsALittleOffHelpsAsWell(float x)
    {
        // The thing hangs at 5.6, so the crate stands 0.5 to the left, or 0.3 or 0.5 to the right
        // of it.
        Need("Crate").Position = Need("Crate").Position with { X = x };
        e.RunSeconds(0.5);
        ClickOn(5.6f, 1.5f);
        e.RunUntil(static () => Triggers(TooSoonForTheKey) == 1, maxFrames: 900);
    }

    [Fact]
    public void HeldOnAThingTheButtonLeadsHerAlongWithWhatSheHolds()
    {
        e.At(6);
        ClickOn(8.2f, 0.3f);
        e.RunUntil(static () => Ida.StateMachine.CurrentState is PushBoxState);
        e.RunSeconds(1);
        ClickOn(5.6f, 1.6f, 3);
        // She took hold of the crate by a click at 8.2, so anything up to 7.8 shows that it came
        // along during the three seconds.
        Assert.InRange(Need("Crate").Position.X, 5, 7.8f);
    }

    [Fact]
    public void ForAnythingElseSheLetsGoOfWhatSheHolds()
    {
        e.At(6);
        ClickOn(8.2f, 0.3f);
        e.RunUntil(static () => Ida.StateMachine.CurrentState is PushBoxState);
        e.RunSeconds(1);
        var stood = Need("Crate").Position.X;
        ClickOn(11.3f, 0.7f);
        e.RunUntil(static () => Triggers(Board) == 1, maxFrames: 900);
        Assert.Equal(stood, Need("Crate").Position.X, 0.01f);
    }

    [Fact]
    public void WhoeverStrollsStopsForHerAndGoesOnAfterTheTalk()
    {
        using var street = Start().In(TramStreet);
        var walker = Need("TramStreet(Clone)/Fishwife");
        // Waiting for the horizontal move makes sure that the click meets somebody who is walking.
        street.At(walker.Position.X + 5).RunUntil(() => walker.Need<PathAnimator>().CurrentMoveType == MoveType.NormalHorizontal, maxFrames: 1200);
        street.Mouse.MoveTo(Camera.Main!.ToScreen(walker.Position.XY + new Vector2(0, 0.7f)));
        street.Run(1);
        street.Mouse.Click();
        street.Run(5);
        var stood = walker.Position.X;
        street.RunUntil(static () => Talk is not null);
        // The position noted five frames after the click must still hold when the talk opens. The
        // second part compares two signs: Turn has a positive x scale exactly when she stands to
        // the right.
        Assert.Equal((stood, true), (walker.Position.X, X > stood == walker.Need("Turn").LocalScale.X > 0));
        street.Settle();
        street.RunUntil(() => walker.Position.X != stood, maxFrames: 1200);
    }

    [Fact]
    public void AThoughtThatStopsHerForAMomentDoesNotEndIt()
    {
        ClickOn(11.3f, 0.7f);
        e.RunSeconds(0.5);
        // Control is taken for 0.9 seconds in the middle of the walk and given back. No second
        // click follows, so the journey has to go on by itself.
        var thought = InputControl.TakeControl(Ida.Root);
        e.RunSeconds(0.9);
        thought.Release();
        e.RunUntil(static () => Triggers(Board) == 1, maxFrames: 300);
    }

    [Fact]
    public void FromABoxSheClimbsDownToWhoeverStandsBesideIt()
    {
        var (crate, pell) = (Need("Crate"), Need("Pell").Position.X);
        crate.Position = crate.Position with { X = pell };
        e.At(pell);
        var box = crate.Need<Box>();
        // The climb is ordered by the event and not by a key; the height of 0.57 then confirms
        // that she is on the crate before the click is made.
        EventDispatcher.TriggerEvent<OperationInfo?>(GameEvent.Player.RespondOrder, new Box.BoxClampInfo(box.BottomPoint!, box.TopPoint!, box.OnBoxShowList));
        e.RunSeconds(1);
        Assert.Equal(0.57f, Ida.GetPosition().Y, 0.02f);
        ClickOn(pell, 1.2f);
        e.RunUntil(static () => Talk is not null, maxFrames: 600);
    }

    [Fact]
    public void WhoeverIsUpOnHerStepsComesDownToHer()
    {
        const int TheLamplighterIsAbout = 11018020;
        e.Push(TheLamplighterIsAbout).At(6.5f);
        var person = Need("Lamplighter/Person");
        e.RunUntil(() => person.Position.Y > 1.35f, maxFrames: 1800);
        ClickOn(person.Position.X, person.Position.Y + 0.8f);
        e.RunUntil(static () => Triggers(11018022) == 1, maxFrames: 900);
    }

    /// <summary>
    /// The pointer gets a frame of its own before the press, and the release gets one after it. The
    /// screen point is worked out once, so during a long press the place beneath it shifts as the
    /// view moves.
    /// </summary>
    private void ClickOn(float x, float y, double seconds = 0.05)
    {
        e.Mouse.MoveTo(Camera.Main!.ToScreen(new Vector2(x, y)));
        e.Run(1);
        e.Mouse.Down();
        e.RunSeconds(seconds);
        e.Mouse.Up();
        e.Run(1);
    }
}
