/*
 * Opens the share panel by broadcast, as the game does, and works it through clicks. One test
 * follows a picture from the channel buttons to a file and the message about it; the other sends
 * chapter ends in a row and watches the stored album group, the picture and the way on.
 */
using Duskwharf.GameBase;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Net;

public sealed class ShareTests
{
    private const string View = "SharePanel/View";
    private const int SharingAchievement = 77;

    [Theory]
    [InlineData("WeChat", true)]
    [InlineData("QQ", true)]
    [InlineData("Moments", false)]
    public void APictureIsSavedAndThePlayerIsToldWhere(string channel, bool canSave)
    {
        using var pictures = new TempFolder();
        using var e = Start().In(MailQuay);
        // In the failing case the folder's path is taken by a file, so no directory can be made
        // there and saving must fail.
        var folder = Path.Combine(pictures.Path, canSave ? "a" : "file");
        if (!canSave)
            File.WriteAllText(folder, "");
        ((DesktopPlatform)PlatformHelper.instance.Host).PicturesFolder = folder;
        AppInfoIsDomestic();

        Messenger.Broadcast(Messenger.OpenSharePanel, 10023);
        e.RunSeconds(0.5);
        // Opened by itself the panel offers the way back but not the way on, and holds the player
        // until it closes.
        Assert.Equal((true, false, false), (IsShown($"{View}/Back"), IsShown($"{View}/Next"), IsFree));
        e.Click(Need($"{View}/Share"));
        e.RunSeconds(0.5);
        e.Click(Need($"{View}/Channels/Panel/{channel}"));
        e.Run(5);

        var saved = canSave ? Assert.Single(Directory.GetFiles(folder)) : "";
        Assert.Equal(canSave ? $"Saved as {saved}" : "The picture could not be saved.", TextAt($"{View}/Outcome"));
        // The achievement depends on a saved picture, not on the click alone.
        Assert.Equal(canSave, AchievementManager.Instance.IsGetAchieve(SharingAchievement));
        Assert.True(!canSave || File.ReadAllBytes(saved) is [0x89, (byte)'P', ..]);

        // Escape closes the list of channels first; only then is Back pressed to leave the panel.
        e.Press("escape").RunSeconds(0.5);
        e.Click(Need($"{View}/Back"));
        e.RunSeconds(0.5);
        Assert.Equal((false, true), (IsShown(View), IsFree));
        // Sharing a picture opens no album group; only a chapter's end does that.
        Assert.Equal(0, Stored.GetInt("NowAlbumGroupNum"));
    }

    [Fact]
    public void AChapterEndSavesOpensAlbumGroupsAndGoesOn()
    {
        using var e = Start().In(MailQuay);
        // The order matters, because the cases share one session and the group must never fall:
        // 3101 raises it to 2, and 2104, which alone gave 1, then leaves it at 2.
        foreach (var (next, picture, groups) in new[] { (2, 10013, 0), (2104, 10013, 1), (3101, 10023, 2), (2104, 10013, 2), (5001, 10043, 4), (4000, 10033, 4) })
        {
            Messenger.Broadcast(Messenger.NextChapter, next);
            e.UntilSaved();
            Assert.Equal((groups, $"{picture}album"), (Stored.GetInt("NowAlbumGroupNum"), Path.GetFileName(Need($"{View}/Picture").Need<Image>().Sprite!.Name)));
        }
        Messenger.Broadcast(Messenger.NextChapter, 2104);
        e.RunSeconds(0.5);
        e.Click(Need($"{View}/Next"));
        e.RunSeconds(0.5);
        // Next closes the panel and moves the archive on to the chapter that was broadcast.
        Assert.Equal((false, 2104), (IsShown(View), PlayerSys.Instance.Archive!.CurrentChapterID));
    }

    private static void AppInfoIsDomestic() => Brask.AppInfo.iAgentID = Brask.AppInfo.DomesticPhone;
}
