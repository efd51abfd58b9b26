using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Data;

/// <summary>Games that players may have on their disks, one from the start of each chapter. Every later version goes on from them.</summary>
public sealed class StoredGamesTests
{
    private const int TramStreet = 1104;

    [Theory]
    [InlineData(1, MailQuay, 11010001)]
    [InlineData(2104, HarbourOffice, 11020001)]
    [InlineData(3101, TramStreet, 11043301)]
    [InlineData(4000, HarbourOffice, 11004210)]
    [InlineData(5001, MailQuay, 11014001)]
    public void AStoredGameGoesOnWhereItWas(int chapter, int level, int mission)
    {
        using var data = new TempFolder();
        File.Copy(Path.Combine(AppContext.BaseDirectory, "Data", "StoredGames", $"{chapter}.sav"), data.SaveFile);
        using var e = Start(data).ToLevel().Settle();
        Assert.Equal((chapter, level), (PlayerSys.Instance.Archive!.CurrentChapterID, LevelManager.Instance.LevelId));
        Assert.Contains(mission, MissionModel.Instance.GetAllIngMission().Select(static row => row.ID));
        Assert.True(IsFree);
    }
}
