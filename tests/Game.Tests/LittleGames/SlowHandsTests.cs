/*
 * Plays puzzles with a delayed hand, by mouse and by keys, and limits both the time and the number
 * of refusal sounds. The moves come from the Solution of each puzzle, while the Reaction given to
 * the Hand sets how late it answers. A second test goes the other way and plays the horn with
 * short pauses.
 */
using Duskwharf.Tests.LittleGames.Solutions;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

/// <summary>What the story can't go on without has to let slow hands pass too, and what is pressed as told is never refused.</summary>
public sealed class SlowHandsTests : PuzzleTests
{
    private const int RustedBand = 12001900, Darts = 12004600, FogHorn = 12005900, Mortar = 12001600;
    private const double Patience = 60;

    [Theory]
    [InlineData(RustedBand, Controls.Mouse, 0)]
    [InlineData(RustedBand, Controls.Keys, 2)]
    [InlineData(Darts, Controls.Mouse, 2)]
    [InlineData(Darts, Controls.Keys, 2)]
    [InlineData(FogHorn, Controls.Mouse, 1)]
    [InlineData(FogHorn, Controls.Keys, 1)]
    [InlineData(Mortar, Controls.Mouse, 0)]
    [InlineData(Mortar, Controls.Keys, 0)]
    public void TheRoadIsOpenToSlowHands(int puzzle, Controls controls, int mostRefusals)
    {
        using var e = Open(puzzle, out var solution, controls: controls);
        // Taken after opening, so that only sounds and time of the play itself count.
        var (heard, began) = (e.Sounds.Count, Clock.Now);
        var hand = new Hand(e, Player.Of(e).HasMouse) { Reaction = new(Reaction.Slow, seed: 1) };
        if (hand.HasMouse)
            solution.Play(hand);
        else
            solution.PlayByKeys(hand);
        Assert.InRange(e.Sounds.Skip(heard).Count(static sound => sound.Name == "ui_refuse"), 0, mostRefusals);
        Assert.InRange(Clock.Now - began, 0, Patience);
    }

    [Fact]
    public void TheHornLosesNoCallToQuickHands()
    {
        // Six pulls in three calls. The hand gets just that many moves, so none left over means
        // that each was made.
        const int Pulls = 1 + 2 + 3;
        using var e = Open(FogHorn, out _, controls: Controls.Mouse);
        var hand = new Hand(e, hasMouse: true) { MovesLeft = Pulls };
        new SpectrogramSolution { Pause = 0.1 }.Play(hand);
        Assert.Equal(0, hand.MovesLeft);
    }
}
