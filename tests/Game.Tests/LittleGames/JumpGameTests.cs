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
        Assert.Equal((0.3f, 1), (Audio.MasterVolume, JumpGame.Instance!._audioSource.Volume));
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
