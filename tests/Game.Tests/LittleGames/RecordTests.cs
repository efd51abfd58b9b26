/*
 * Drives LittleGameModel over a puzzle row added for the test in a bare session, then reads the
 * outcome back from the bound archive and from the last log line of a console command.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class RecordTests
{
    [Fact]
    public void ASolvedPuzzleKeepsItsValues()
    {
        using var e = Bare();
        PlayerSys.Instance.BindArchieve(0);
        DataConfigContainer.Tables.LittleGame.Add(new() { ID = 901, Password = { 4, 2 } });
        AddRows();
        var model = LittleGameModel.Instance;

        // Passing is refused while the values are still 0 0 and not the row's 4 2. Once passed,
        // setting 1 is refused too, so 4 2 stays.
        Assert.False(model.SetPass(901, true));
        Assert.Equal([0, 0], model.GetLittleGameCurPassword(901));
        Assert.True(model.SetLittleGamePassword(901, [4, 2]) && model.SetPass(901, true));
        Assert.False(model.SetLittleGamePassword(901, [1]));
        Assert.Equal([4, 2], PlayerSys.Instance.Archive!.LittleGame!.DataList.Single().CurPassWord);
        Assert.Equal("小游戏 id : 901 当前密码 : 4 2 过关密码 : 4 2  是否过关 : True 是否保存进度 : False", Run("ShowLittleGame 901"));

        string Run(string line)
        {
            ConsoleCtrl.Instance.StartCommand(line);
            return e.Log.Entries[^1].Text;
        }
    }
}
