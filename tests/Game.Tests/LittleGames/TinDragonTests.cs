/*
 * Plays the dragons' game of fire and mirrors with a simulated player who steers by what is on the
 * screen. PutInAPenny starts a game, and ReadOn presses through the talk until play begins. Turn
 * and Lure then name a place to stand, and PlayUntil walks there frame by frame, while SafePlace
 * moves the goal away from fire that is about to come. The helpers share the session and the
 * record of rattles, and find the room that is active anew at each use.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.LittleGames;

public sealed class TinDragonTests : IDisposable
{
    private const int FirstRoom = 11168312, SecondRoom = 11168313, Reward = 11168315, BothStandThere = 11168322;
    private const float Post = 30.2f;
    /// <summary>
    /// Seconds that a rattle must last before the simulated player heeds it, so that she has no
    /// faster eyes than a person.
    /// </summary>
    private const double Reaction = 0.25;

    /// <summary>
    /// AimHeight is how far above her feet a dragon's line ends, and StepsAside how far from that
    /// end she counts as out of the fire.
    /// </summary>
    private const float AimHeight = 0.35f, StepsAside = 0.8f;

    private readonly HeadlessSession e;
    /// <summary>
    /// For each dragon, when its present rattle began and when it was last noticed. RattlesFor
    /// keeps it.
    /// </summary>
    private readonly Dictionary<PortalRayGameEnemy, (double Began, double Last)> rattles = [];

    public TinDragonTests()
        : this(Start().In(FairStore))
    {
    }

    /// <summary>
    /// Takes over a session that is already running, so that BeatTheFirstRoom can be used from
    /// elsewhere. Dispose ends that session too.
    /// </summary>
    internal TinDragonTests(HeadlessSession game) => e = game;

    public void Dispose() => e.Dispose();

    // He knows what the card says, sees the red lines, and steps aside when a dragon begins to rattle.
    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    [InlineData(Controls.Gestures)]
    public void ANewcomerBeatsBothRooms(Controls controls)
    {
        e.By(controls);
        BeatTheFirstRoom();
        BeatTheSecondRoom();
        ReadOn(() => Triggers(Reward) > 0 && IsFree);
        e.Settle();

        // One win is enough for everybody.
        e.At(20).At(Post).Do("Put in a penny").Settle();
        Assert.Equal((1, false), (Triggers(Reward), IsShown(Room + "/Aim")));

        e.LoseLevel(isReload: true);
        Assert.True(Dragon("Blue").IsDeath && Dragon("Green").IsDeath, "They have got up again.");
    }

    [Fact]
    public void ACrankAnswersWithinTwoFramesButNotWhileFireFlies()
    {
        var mirror = Here.Need<Portal>("Violet/Portal");
        e.At(Here.Need("VioletCrank").Position.X).Keys.Press("e");
        // Two frames are all that the crank gets to answer, in the mirror and with its sound.
        e.Run(2);
        Assert.Equal(Portal.AngleType.AngleB, mirror.CurAngleType);
        Assert.Contains(e.Sounds, static sound => sound.Name.EndsWith("crank_turns"));

        PutInAPenny();
        // She stands at the crank before the fire flies, so the missing prompt is due to the fire
        // and not to the distance.
        e.At(Here.Need("VioletCrank").Position.X).RunUntil(() => PortalRayGame.Instance!.IsAnyBulletAlive);
        e.Press("e");
        Assert.Equal((Portal.AngleType.AngleB, null), (mirror.CurAngleType, Prompt));
    }

    [Fact]
    public void SentToACrankWhileFireFliesSheGoesThereAndTurnsItAfterThat()
    {
        var mirror = Here.Need<Portal>("Violet/Portal");
        var crank = Here.Need("VioletCrank").Position.XY;
        PutInAPenny();
        e.RunUntil(static () => PortalRayGame.Instance!.IsAnyBulletAlive);
        e.Mouse.MoveTo(Camera.Main!.ToScreen(crank + new Vector2(0, 0.5f)));
        e.Run(1);
        e.Mouse.Click();
        var before = mirror.CurAngleType;
        // Nothing more is pressed: the one click must be remembered until the fire is gone, within
        // 600 frames.
        e.RunUntil(() => mirror.CurAngleType != before, maxFrames: 600);
    }

    [Theory]
    [InlineData(FirstRoom)]
    [InlineData(SecondRoom)]
    public void ADefeatIsMadeGoodInSecondsOrLeft(int room)
    {
        // The push leads straight into the second room, so no penny is put in there and
        // PutInAPenny waits just for play to begin.
        if (room == SecondRoom)
            e.At(Post).Push(BothStandThere).RunSeconds(1);
        PutInAPenny(isIn: room == SecondRoom);
        // She stands still four units beyond the post until she is hit, without any of the
        // steering that would save her.
        e.WalkTo(Post + 4);
        e.RunUntil(() => PortalRayGame.Instance!.IsGameFailure, maxFrames: 1200);
        var hitAt = Clock.Now;
        e.RunUntil(() => IsShown("Views/Failure"));
        e.RunSeconds(1.5);
        e.Press("e").RunSeconds(0.5);
        e.UntilLevelIsSeen().RunUntil(() => IsFree && Dragon("Blue").CurrentBehaviour == PortalRayGameEnemy.Behaviour.Aiming, maxFrames: 1200);
        // From the hit to a dragon that aims again, failure view and reload included, no more than
        // 12 s may pass.
        Assert.InRange(Clock.Now - hitAt, 0, 12);

        // Walking out to the left gives the game up: the room goes back to its waiting state, and
        // five seconds later no fire may be left in the air.
        e.Hold("left", () => !IsShown(Room + "/Aim"));
        Assert.Equal((EventState.InActivity, true), (StateOf(room), IsFree));
        e.RunSeconds(5);
        Assert.False(PortalRayGame.Instance!.IsAnyBulletAlive);
        PutInAPenny();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void WhateverIsPressedSheCanWalkAwayInTheEnd(int seed)
    {
        // The key e stands here twice and so is drawn twice as often as any other, since it starts
        // and confirms things. The fixed seed makes a failing run repeatable.
        string[] keys = ["e", "e", "return", "escape", "tab", "left", "right", "up", "down"];
        var luck = new Random(seed);
        PutInAPenny();
        for (var press = 0; press < 300; press++)
        {
            var key = keys[luck.Next(keys.Length)];
            e.Keys.Hold(key);
            // Held for 2 to 41 frames, so that both taps and long presses occur.
            e.Run(2 + luck.Next(40));
            e.Keys.Release(key);
            e.Run(luck.Next(20));
        }
        e.GetOutOfIt(luck).At(20);
        e.RunSeconds(3);
        Assert.Equal((true, false), (IsFree, IsShown(Room + "/Aim")));
        _ = e.Errors();
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(1, false)]
    [InlineData(3, true)]
    [InlineData(3, false)]
    public void ALevelThatGoesWhileSheTalksToTheDragonsLeavesHerFree(double seconds, bool isReload)
    {
        e.At(Post).Do("Put in a penny").RunSeconds(seconds);
        e.UntilSaved();
        e.LoseLevel(isReload);
    }

    [Fact]
    public void FireThatBurnsOutIsGivenToOneDragonOnly()
    {
        PutInAPenny();
        // A short life makes the fire burn out in the air, which is the first way back into the
        // pool.
        Here.Need<PortalRayGameLevel>().BulletMaxAliveTime = 0.3f;
        e.RunUntil(() => Dragon("Blue").Bullet is not null);
        var (fire, pool) = (Dragon("Blue").Bullet!, FireballBulletPool.Instance!);
        e.RunUntil(() => !fire.Object.Active);

        // Its dragon dies while it still glows.
        pool.OnFireBallRecycle(fire);
        // The fire has come back by burning out and is handed in twice more. If the pool kept it
        // more than once, two dragons would get the same one.
        pool.OnFireBallRecycle(fire);
        var (first, second) = (pool.GetFireballBullet(new(0, 3, 0), Here), pool.GetFireballBullet(new(0, 3, 0), Here));
        Assert.Same(fire, first);
        Assert.NotSame(first, second);
        e.RunSeconds(1);
        // After a second of play the fire is still lent out, so the pool must not hand it over
        // again.
        Assert.NotSame(first, pool.GetFireballBullet(new(0, 3, 0), Here));
    }

    [Fact]
    public void ASecondHitIsNoSecondDefeat()
    {
        PutInAPenny();
        var (game, pool) = (PortalRayGame.Instance!, FireballBulletPool.Instance!);
        // Two fires are set right on her, three frames apart, so the second arrives when the
        // defeat has already begun.
        for (var hits = 0; hits < 2; hits++, e.Run(3))
            pool.GetFireballBullet(new(Ida.GetCenterPosition(), 0), Here).Object.Active = true;
        Assert.True(game.IsGameFailure);
        Assert.Single(game.Object.Children, child => child.Name.StartsWith("Burst"));
        // The defeat must not leave her hanging below the game's object, with which she would be
        // hidden or removed.
        Assert.False(Ida.Root.IsBelow(game.Object));
    }

    [Fact]
    public void ARoomInPlayMakesNoGarbage()
    {
        PutInAPenny();
        // The first 12 s are not measured, because first uses allocate things that are kept. The
        // next 12 s are 720 frames, in which about 72,000 bytes may be allocated on this thread,
        // or 100 a frame.
        e.RunSeconds(12);
        var before = GC.GetAllocatedBytesForCurrentThread();
        e.RunSeconds(12);
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / (12 * 60), 0, 100);
    }

    internal void BeatTheFirstRoom()
    {
        // She may have come back into the middle of it.
        PutInAPenny(isIn: StateOf(FirstRoom) == EventState.Activity);
        // The mirror is turned just if it stands at its first angle; after a return into a running
        // game it may have been turned already, and another turn would spoil that.
        if (Here.Need<Portal>("Violet/Portal").CurAngleType == Portal.AngleType.AngleA)
            Turn("VioletCrank");
        Lure(over: "Rose", until: () => StateOf(FirstRoom) == EventState.Complate);
    }

    /// <summary>
    /// The order matters: with the first crank turned, fire over the rose mirror kills the green
    /// dragon, then the battery is charged, and after the second crank the same mirror ends the
    /// room.
    /// </summary>
    private void BeatTheSecondRoom()
    {
        ReadOn(() => StateOf(SecondRoom) == EventState.Activity && IsFree && IsShown(Room + "/Aim"));
        Turn("RoseCrank");
        Lure(over: "Rose", until: () => Dragon("Green").IsDeath);
        Lure(over: "Battery", until: () => Room2.Need<PortalControllerBattery>("Battery").IsActive);
        Turn("VioletCrank");
        Lure(over: "Rose", until: () => StateOf(SecondRoom) == EventState.Complate);
    }

    /// <summary>
    /// Worked out at each use, so the helpers follow by themselves when the second room takes over.
    /// </summary>
    private static string Room => Room2.ActiveInScene ? "Rooms/Room2" : "Rooms/Room1";

    private static SceneObject Room2 => Need("TinDragons/Rooms/Room2");

    private static SceneObject Here => Need("TinDragons/" + Room);

    private static PortalRayGameEnemy Dragon(string name) => Here.Need<PortalRayGameEnemy>(name + "/Flap/Head");

    private void PutInAPenny(bool isIn = false)
    {
        if (!isIn)
            e.At(Post).Do("Put in a penny");
        ReadOn(() => IsFree && IsShown(Room + "/Aim"));
    }

    /// <summary>
    /// Presses e at the first frame and then at every twentieth, until the condition holds. It is
    /// checked before each press, so no further e goes into the game that has begun.
    /// </summary>
    private void ReadOn(Func<bool> until)
    {
        for (var frames = 0; !until(); frames++, e.Step())
        {
            Assert.True(frames < 3000, "The talk goes on for ever.");
            if (frames % 20 == 0)
                Player.Of(e).Press("e");
        }
    }

    /// <summary>
    /// A prompt alone is not enough, as it could belong to something else on the way; she must also
    /// be within 0.3 of the crank.
    /// </summary>
    private void Turn(string crank)
    {
        var place = Here.Need(crank).Position.X;
        PlayUntil(() => Prompt is not null && Math.Abs(Ida.GetPosition().X - place) < 0.3f, () => place);
        e.Do(Prompt!);
    }

    /// <summary>Stands where the line of the blue dragon crosses a thing.</summary>
    private void Lure(string over, Func<bool> until)
    {
        PlayUntil(until, () =>
        {
            var (head, thing) = (Dragon("Blue").Object.Position, over == "Rose" ? Here.Need("Rose/Portal").Position : Here.Need(over).Position + new Vector3(0, AimHeight, 0));
            // Draws the line from the head through the thing on to AimHeight. With the head at (0,
            // 4.35) and the thing at (2, 2.35), she stands at 0 + 2 * 4 / 2 = 4. The thing must be
            // lower than the head. It is worked out each frame, because the head may move.
            return head.X + (thing.X - head.X) * (head.Y - AimHeight) / (head.Y - thing.Y);
        });
    }

    /// <summary>
    /// Steers with one held key and changes it just when the direction changes. Within 0.08 of the
    /// goal nothing is held, so she does not tremble about it. A hit, or 3600 frames without
    /// success, fails the test.
    /// </summary>
    private void PlayUntil(Func<bool> isOver, Func<float> place)
    {
        var held = "";
        for (var frames = 0; !isOver(); frames++, e.Step())
        {
            Assert.True(frames < 60 * 60, "It takes too long.");
            Assert.False(PortalRayGame.Instance!.IsGameFailure, "She has been hit.");
            var way = SafePlace(place()) - Ida.GetPosition().X;
            var key = way > 0.08f ? "right" : way < -0.08f ? "left" : "";
            if (key == held)
                continue;
            if (held != "")
                Player.Of(e).Release(held);
            if (key != "")
                Player.Of(e).Hold(key);
            held = key;
        }
        if (held != "")
            Player.Of(e).Release(held);
    }

    // A dragon that rattles will spit where its line ends, unless the line crosses the mirror that takes fire in.
    private float SafePlace(float wanted)
    {
        foreach (var dragon in Here.AllBelow<PortalRayGameEnemy>())
        {
            // An attack counts at once, a warning only after the reaction time.
            var isSeen = dragon.CurrentBehaviour == PortalRayGameEnemy.Behaviour.Attack || (dragon.CurrentBehaviour == PortalRayGameEnemy.Behaviour.Warning && RattlesFor(dragon) > Reaction);
            if (dragon.IsDeath || !isSeen)
                continue;
            var (head, end) = (dragon.Object.Position.XY, dragon.AimingPos + new Vector2(0, AimHeight));
            var way = Vector2.Normalize(end - head);
            var toMirror = Here.Need("Rose/Portal").Position.XY - head;
            // The cross product with the unit vector gives the mirror's distance from the line;
            // beyond 0.4 the line misses it and the fire will reach her. She then goes past the
            // line's end, away from the dragon: with the head at 10, the end at 12 and 12.5
            // wanted, to 12.8.
            if (Math.Abs(toMirror.X * way.Y - toMirror.Y * way.X) > 0.4f && Math.Abs(wanted - end.X) < StepsAside)
                return end.X + Math.Sign(end.X - head.X) * StepsAside;
        }
        return wanted;
    }

    /// <summary>
    /// Has to be asked about each frame while the dragon rattles: after a gap of more than 0.1 s
    /// the count starts again from zero.
    /// </summary>
    private double RattlesFor(PortalRayGameEnemy dragon)
    {
        if (rattles.GetValueOrDefault(dragon) is var (began, last) && last >= Clock.Now - 0.1)
            rattles[dragon] = (began, Clock.Now);
        else
            rattles[dragon] = (Clock.Now, Clock.Now);
        return Clock.Now - rattles[dragon].Began;
    }
}
