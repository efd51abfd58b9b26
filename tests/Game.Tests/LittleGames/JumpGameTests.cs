/*
 * Checks the running and jumping game: its volume, the key that starts a run and jumps, the
 * question on leaving, and the keeping of the best score. The tests drive it through
 * JumpGame.Instance, and read the score from the stored value whose name ends in the puzzle's
 * number.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class JumpGameTests
{
    private const int Row = 12006500;

    [Fact]
    public void ItIsAsLoudAsEverythingElse()
    {
        using var e = Start().In(MailQuay);
        GameSettingManager.Instance.DoVolume(GameSettingManager.Instance.Settings.Volume = 30);
        LittleGameManager.Instance.OpenGame(Row);
        e.ReadLines();
        // A setting of 30 becomes a master volume of 0.3. The game's own source stays at 1, or the
        // setting would be applied twice.
        Assert.Equal((0.3f, 1), (Audio.MasterVolume, JumpGame.Instance!._audioSource.Volume));
    }

    [Theory]
    [InlineData(Controls.Keys, "e")]
    [InlineData(Controls.Keys, "space")]
    [InlineData(Controls.Pad, "e")]
    public void WhatBeginsTheRunAlsoJumps(Controls controls, string key)
    {
        using var e = Start(controls).In(MailQuay);
        LittleGameManager.Instance.OpenGame(Row);
        e.ReadLines().RunSeconds(0.5);
        // Some presses may go to pages before the run, so up to three are sent until there is a
        // player.
        for (var presses = 0; presses < 3 && JumpGame.Instance!.Player is null; presses++)
            e.Press(key).RunSeconds(0.5);
        // The press that began the run must not count as a jump too.
        Assert.Equal(0, Jumps());
        e.Press(key).Run(2);
        Assert.Equal(1, Jumps());

        int Jumps() => e.Sounds.Count(static sound => sound.Name == JumpGame.Instance!._jumpAudioEffect!.Name && sound.From.EndsWith("Tune"));
    }

    [Fact]
    public void ABestScoreIsKeptThoughTheRunIsLeftInItsMiddle()
    {
        using var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(Row);
        e.ReadLines();
        JumpGame.Instance!.StartGame();
        e.RunSeconds(1.05);
        Assert.InRange(JumpGame.Instance.CurrentScore, 9, 10);
        // Destroys the game without Dead being called, as when a run is left.
        JumpGame.Instance.Object.DestroyNow();
        Assert.InRange(Stored.GetInt("jump_game_score" + Row), 9, 10);
    }

    [Fact]
    public void OnlyARunThatIsNotOverIsWorthAQuestion()
    {
        using var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(Row);
        e.ReadLines();
        JumpGame.Instance!.StartGame();
        Assert.True(JumpGame.Instance.AsksBeforeLeaving);
        JumpGame.Instance.Dead();
        Assert.False(JumpGame.Instance.AsksBeforeLeaving);
    }

    [Fact]
    public void ABestScoreIsKeptThoughTheProgramEndsInTheMiddleOfTheRun()
    {
        using var data = new TempFolder();
        // This session must be disposed of before the next one starts on the same folder, so that
        // the score can only come from what was stored there.
        using (var e = Start(data).In(MailQuay))
        {
            LittleGameManager.Instance.OpenGame(Row);
            e.ReadLines();
            JumpGame.Instance!.StartGame();
            e.RunSeconds(1.05);
        }
        using var next = Bare(data);
        Assert.InRange(Stored.GetInt("jump_game_score" + Row), 9, 10);
    }
}
