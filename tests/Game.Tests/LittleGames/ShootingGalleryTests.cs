/*
 * Plays the three shooting galleries from taking the gun to winning, losing or being torn away,
 * and checks that the player figure is free again and the reward is paid once at most. TakeTheGun
 * starts a game, and Win and Lose let a Marksman play it until the gallery shows an outcome. The
 * Marksman asks SeesChance when to shoot and acts with a human delay, while ReadLine gets him past
 * any talk. The session, the player and the last seen ring size are shared by these helpers, so
 * their calls must follow one another in one session.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class ShootingGalleryTests : IDisposable
{
    private const string IronLegs = "IronLegs", Eye = "Eye", AuntMaude = "AuntMaude";

    private readonly HeadlessSession e;
    private Marksman player;
    /// <summary>
    /// Size of the Eye's ring at the last look, kept between calls of SeesChance to tell whether it
    /// is shrinking.
    /// </summary>
    private float ringBefore;

    public ShootingGalleryTests()
        : this(Start().In(FairStore))
    {
    }

    /// <summary>
    /// Takes a session that is already running; Dispose ends that one too.
    /// </summary>
    internal ShootingGalleryTests(HeadlessSession game) => (e, player) = (game, new(game, new(Reaction.Newcomer, seed: 0), hasMouse: false));

    public void Dispose() => e.Dispose();

    [Theory]
    [InlineData(IronLegs, 1, Controls.Keys, Reaction.Newcomer)]
    [InlineData(IronLegs, 2, Controls.Mouse, Reaction.Slow)]
    [InlineData(Eye, 3, Controls.Pad, Reaction.Newcomer)]
    [InlineData(Eye, 4, Controls.Mouse, Reaction.Slow)]
    [InlineData(AuntMaude, 5, Controls.Pad, Reaction.Newcomer)]
    [InlineData(AuntMaude, 6, Controls.Mouse, Reaction.Slow)]
    [InlineData(IronLegs, 7, Controls.Gestures, Reaction.Slow)]
    [InlineData(Eye, 8, Controls.Gestures, Reaction.Newcomer)]
    [InlineData(AuntMaude, 9, Controls.Gestures, Reaction.Newcomer)]
    public void ANewcomerWinsWithinAFewTries(string gallery, int seed, Controls controls, double late)
    {
        Rng.Seed(seed);
        // The constructor's marksman has no mouse and a fixed reaction, so he is replaced once the
        // controls are chosen. The same seed feeds the game's chance and his delays, which makes a
        // failing row repeatable.
        player = new(e.By(controls), new(late, seed), Player.Of(e).HasMouse);
        Win(gallery);
        e.RunSeconds(5);
        e.Settle();
        Assert.Equal((true, 0), (IsAtHerOwnFeet(gallery), ScreenMaskManager.Instance!.ShowFilmCount));

        // One win is enough for everybody.
        TakeTheGun(gallery);
        Assert.Equal((1, true), (Triggers(RewardOf(gallery)), IsAtHerOwnFeet(gallery)));
    }

    [Theory]
    [InlineData(IronLegs)]
    [InlineData(Eye)]
    [InlineData(AuntMaude)]
    public void WhoeverHasLostMayWalkAwayAndComeBack(string gallery)
    {
        // The second visit shows that leaving after a loss has not spoilt the gallery for another
        // game.
        for (var visit = 0; visit < 2; visit++)
        {
            TakeTheGun(gallery);

            Lose(gallery);
            e.RunSeconds(0.5);
            e.Press("escape").RunSeconds(3);
            Assert.True(IsAtHerOwnFeet(gallery));
        }
        Assert.Equal(0, Triggers(RewardOf(gallery)));
    }

    [Theory]
    [InlineData(IronLegs)]
    [InlineData(Eye)]
    [InlineData(AuntMaude)]
    public void WhoeverTriesAgainCanLoseAgain(string gallery)
    {
        TakeTheGun(gallery);
        Lose(gallery);
        player.Choose(Find(gallery).Need("Canvas/FailureView/Background/Buttons/BtnRestart"));
        // The first loss has to be off the screen before the second is awaited, or the next wait
        // would end at once on the old one.
        e.RunUntil(() => !HasLost(gallery));
        e.RunUntil(() => HasLost(gallery), maxFrames: 3600);
    }

    [Theory]
    [InlineData(IronLegs, 1)]
    [InlineData(Eye, 2)]
    [InlineData(AuntMaude, 3)]
    public void WhateverIsPressedSheCanWalkAwayInTheEnd(string gallery, int seed)
    {
        // The seed makes the presses repeatable. Use and confirm keys are mixed with menu and
        // movement keys, and e is listed twice, so it comes up in 2 of 11 presses on average.
        string[] keys = ["e", "e", "return", "escape", "q", "tab", "left", "right", "up", "down", "f"];
        var luck = new Random(seed);
        for (var visit = 0; visit < 4; visit++)
        {
            e.At(PlaceOf(gallery)).Press("e");
            for (var press = 0; press < 120; press++)
                e.Press(keys[luck.Next(keys.Length)]).Run(luck.Next(40));
            e.GetOutOfIt(luck);
        }
        Assert.True(IsAtHerOwnFeet(gallery));
    }

    [Theory]
    [InlineData(IronLegs, 3.5, true)]
    [InlineData(IronLegs, 8, true)]
    [InlineData(IronLegs, 4, false)]
    [InlineData(Eye, 2, true)]
    [InlineData(AuntMaude, 1, true)]
    [InlineData(AuntMaude, 6, false)]
    public void ALevelThatGoesInTheMiddleOfAGameLeavesHerFree(string gallery, double seconds, bool isReload)
    {
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        e.UntilSaved();
        TakeTheGun(gallery);
        e.RunSeconds(seconds);
        // Makes sure that the game still holds her when the level goes; otherwise the check at the
        // end would prove nothing.
        Assert.False(Sleuth.IsFree);
        e.LoseLevel(isReload);
        Assert.Equal((true, false), (Ida.Root.Layer != Def.Layer.IgnorePlayerRender, VituralInputManager.Instance!.IsLeftMoveButtonHide));
    }

    /// <summary>What she has won belongs to the game in which she has won it.</summary>
    [Theory]
    [InlineData(true, false, 0)]
    [InlineData(true, true, 1)]
    [InlineData(false, false, 1)]
    public void ALevelThatGoesWhileTheLampFallsTakesNothingAlong(bool isReload, bool isSavedMeanwhile, int paid)
    {
        // This save is from before the win. A reload goes back to it and pays nothing, unless
        // another save was made after the win; without a reload the reward is paid.
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        e.UntilSaved();
        Win(AuntMaude);
        if (isSavedMeanwhile)
            PlayerSys.Instance.SaveArchieve(savePosition: true);
        e.LoseLevel(isReload);
        Assert.Equal(paid, Triggers(RewardOf(AuntMaude)));
    }

    [Theory]
    [InlineData(IronLegs, false)]
    [InlineData(IronLegs, true)]
    [InlineData(Eye, false)]
    [InlineData(Eye, true)]
    public void AShotIsSeenAndHeardWithinTwoFrames(string gallery, bool hasMouse)
    {
        TakeTheGun(gallery);
        e.RunSeconds(3);
        // A marksman without any delay, so that the two frames measure the game's answer and not
        // his.
        new Marksman(e, new(Reaction.None, seed: 0), hasMouse).Fire();
        e.Run(2);
        Assert.Equal("Shoot", Find(gallery).Need<Animator>("Shooter/Ida").State);
        Assert.Contains(e.Sounds, sound => sound.Name.EndsWith("cork"));
        Assert.Equal(1, Find(gallery).Need("Muzzle").ChildCount);
    }

    // How far from the middle each shot goes, and what is told of it.
    [Theory]
    [InlineData("0.2", "2")]
    [InlineData("0.8 0.8", "1 2")]
    [InlineData("0.5 0.1", "1 2")]
    [InlineData("0.81 0.8", "1")]
    public void TheMiddleOfATargetCountsDouble(string shots, string told)
    {
        var target = e.Make("<object name=\"Target\"><ShootRobotGameTarget/></object>").Need<ShootRobotGameTarget>();
        // Collects running totals: 0.8 twice tells 1 and then 2, while 0.2 tells 2 at once. A
        // middle shot after an outer one, 0.5 and 0.1, ends at 2 and not 3. At 0.81 the shot
        // misses and nothing is told.
        var heard = new List<int>();
        target.Init();
        target.onTargetBreak += heard.Add;
        foreach (var shot in shots.Split(' '))
            target.Shoot(target.Center + new Vector3(0, float.Parse(shot, System.Globalization.CultureInfo.InvariantCulture), 0));
        Assert.Equal(told, string.Join(' ', heard));
    }

    /// <summary>Up to the last hit.</summary>
    internal void Win(string gallery)
    {
        const int MostTries = 5;
        TakeTheGun(gallery);
        for (var tries = 1; !IsHit(gallery); tries++)
        {
            Assert.True(tries <= MostTries, "It is too hard.");
            // ReadLine is asked first because it also presses on: a win or loss does not count
            // while someone is talking. From the second try on he shoots by what he has learnt of
            // the ring.
            player.PlayUntil(() => !ReadLine() && (IsHit(gallery) || HasLost(gallery)), () => SeesChance(gallery, hasLearnt: tries > 1));
            if (HasLost(gallery))
                player.Choose(Find(gallery).Need("Canvas/FailureView/Background/Buttons/BtnRestart"));
        }
    }

    private static SceneObject Find(string gallery) => Need("Machines/" + gallery);

    private static float PlaceOf(string gallery) => gallery switch { IronLegs => 6, Eye => 14.6f, _ => 23.2f };

    private static int RewardOf(string gallery) => gallery switch { IronLegs => 11168012, Eye => 11168022, _ => 11168032 };

    /// <summary>
    /// For Aunt Maude the lamp's state is asked, because her reward comes only later, when the lamp
    /// has fallen. Waiting for the reward here would skip the very moment that the level tests
    /// need.
    /// </summary>
    private static bool IsHit(string gallery) => gallery == AuntMaude ? Find(gallery).Need<ShootWraithGame>().CeilingLampAnimator.State == "P2" : Triggers(RewardOf(gallery)) > 0;

    private static bool HasLost(string gallery) => IsThere(gallery, "Canvas/FailureView/Background");

    private static bool IsThere(string gallery, string part) => Find(gallery).Need(part).ActiveInScene;

    /// <summary>
    /// Being free to move is not enough: the figure at the gun and the controls of the gallery must
    /// be gone, and she must be drawn again.
    /// </summary>
    private static bool IsAtHerOwnFeet(string gallery) =>
        Sleuth.IsFree && !IsThere(gallery, "Shooter/Ida") && !IsThere(gallery, "Canvas/OperView") && Ida.Root.Layer != Def.Layer.IgnorePlayerRender;

    private void TakeTheGun(string gallery)
    {
        e.At(PlaceOf(gallery)).Do("Take the gun").RunSeconds(1);
        // Goes on until about sixty frames in a row have passed without talk. A line that is read
        // sets the count back to 0, so a conversation that follows after a short pause is caught
        // too.
        for (var calm = 0; calm < 60; calm++, e.Step())
            calm = ReadLine() ? 0 : calm;
    }

    // Aunt Maude is harmless until the lamp is shot at.
    private void Lose(string gallery) => player.PlayUntil(
        () => !ReadLine() && HasLost(gallery), () => gallery == AuntMaude && !IsThere(gallery, "ShootConfig/ShootTargetList/Target3") && SeesChance(gallery, hasLearnt: false));

    /// <summary>Presses on through whatever is said.</summary>
    private bool ReadLine()
    {
        // Talk can come from a conversation of the level or from the dialog of the little games,
        // so both are looked at.
        var isTalking = Sleuth.Talk?.Object.GetBelow<Conversation>() is not null || LittleGameDialogManager.Instance is { GameDialogView.Object.Active: true };
        if (isTalking)
        {
            player.Fire();
            // Gives the press time to take effect before the next look, so that one line is not
            // answered twice.
            e.Run(20);
        }
        return isTalking;
    }

    private bool SeesChance(string gallery, bool hasLearnt)
    {
        if (gallery != Eye)
        {
            var sight = Find(gallery).Need(gallery == IronLegs ? "SightBead" : "ShootConfig/SightBead");
            // The bead must be on the screen, not fully transparent, and not show its far sprite.
            return sight.ActiveInScene && sight.Need<SpriteRenderer>() is { Color.A: > 0, Sprite.Name: not "sight_far" };
        }

        // At first he waits until the ring is inside. Then he knows that this is too late, and how much sooner it has to be.
        var target = Find(gallery).Need<ShootRobotEyeGameTarget>("ShootTargetList/Target1");
        // Compared before the field is overwritten in the next line; the other way round it would
        // never be smaller.
        var isShrinking = target.CurrentOutRange < ringBefore;
        ringBefore = target.CurrentOutRange;
        // A ring that is growing is no chance for one who has learnt, even at the right size.
        return target.Object.ActiveInScene && (hasLearnt ? isShrinking && ringBefore < SizeBeforeTheSmallest(target) : ringBefore < target.CurrentInsideRange);
    }

    /// <summary>
    /// Turns his delay into the ring size at which he must decide. With 0.1 seconds, sin(0.1π) is
    /// about 0.31, so he decides when the ring is 31 % of the way from its smallest to its largest.
    /// Up to half a second, a slower player decides at a larger ring.
    /// </summary>
    private float SizeBeforeTheSmallest(ShootRobotEyeGameTarget ring) =>
        Mathx.Lerp(ring.OutRangeMin, ring.OutRangeMax, MathF.Sin(MathF.PI * (float)player.Reaction.Seconds));
}
