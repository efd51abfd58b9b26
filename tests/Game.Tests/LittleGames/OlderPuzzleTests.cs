/*
 * Tests the code lock and the assembly puzzle, both opened through LittleGameManager, along with
 * the settings file for puzzle layouts. Most tests open a puzzle with Open, act on it by mouse or
 * keys, and look at Shown, which is the puzzle on top at that moment and null when none is open.
 * Several are about timing: what a delayed clear or close does after the player has already gone
 * on. Two need no level and run in a bare session.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class OlderPuzzleTests
{
    private const int CodeLock = 12000000, Assembly = 12000100, CodeLockSolved = 12000020;

    private static SceneObject? Shown => LittleGameManager.Instance.CurrentExtended;

    /// <summary>
    /// The right entry is 6183. Three right digits are too few, a fifth digit after the right four
    /// does no harm, and the same digits in another order are refused.
    /// </summary>
    [Theory]
    [InlineData("618", false)]
    [InlineData("6183", true)]
    [InlineData("61830", true)]
    [InlineData("6138", false)]
    public void AnEntryIsJudgedDigitByDigit(string entry, bool isRight)
    {
        using var world = Bare();
        var logic = new CObtainLogic();
        logic.GameModel = new CObtainModel();
        logic.GameModel.IInit(DataConfigContainer.Tables.GetLittleGameByID(CodeLock)!);
        Assert.Equal(isRight, logic.IConditionLogic([.. entry.Select(digit => digit - '0')]));
    }

    [Fact]
    public void ARefusalGivesWayToTheNextDigitAndDoesNotClearIt()
    {
        using var e = Open(CodeLock);
        // The first four characters of a sprite's name are cut off, and what is left is the digit,
        // or ^ for an empty cell.
        var shown = () => string.Concat(Shown!.Need("Password").Children.Select(cell => cell.Need<SpriteRenderer>().Sprite!.Name[4..]));
        Click(e, "Key1", "Sure");
        Assert.True(Shown!.Need("Tips/Error").Active);
        e.RunSeconds(0.5);
        Click(e, "Key7");
        Assert.False(Shown.Need("Tips/Error").Active);
        // The refusal came from the single digit before. This second gives a clearing that is
        // still pending from it the time to wipe out the new 7, which must not happen.
        e.RunSeconds(1);
        Assert.Equal("7^^^", shown());

        // A full row is tried by itself, and takes nothing meanwhile.
        Click(e, "Key7", "Key7", "Key7", "Delete", "Key5");
        // Three more sevens fill the row. Delete and Key5 come while it is being tried, so neither
        // changes it.
        Assert.Equal("7777", shown());
        e.RunSeconds(1.8);
        Assert.Equal("^^^^", shown());
    }

    [Fact]
    public void TheLateCloseOfASolvedLockSparesWhatWasOpenedSince()
    {
        // A solved lock closes by itself after a delay. Here the player leaves sooner and opens
        // the other puzzle, which that late close must not hit; the solving still counts once.
        using var e = Open(CodeLock);
        Click(e, "Key6", "Key1", "Key8", "Key3");
        e.RunSeconds(0.8);
        Assert.True(Shown!.Need("Tips/right").Active);
        e.Press("escape");
        Assert.Null(Shown);
        LittleGameManager.Instance.OpenGame(Assembly);
        e.RunSeconds(3);
        Assert.NotNull(Shown);
        Assert.Equal(1, Triggers(CodeLockSolved));
    }

    /// <summary>
    /// Escape closes the lock only if the puzzle gets its input back when the talk is over.
    /// </summary>
    [Fact]
    public void ItHasTheKeysAgainAfterATalk()
    {
        using var e = Open(CodeLock);
        e.Push(HelpPageTests.QuistSpeaks).ReadLines();
        e.Press("escape").Run(4);
        Assert.Null(Shown);
    }

    [Fact]
    public void ATapOfAnArrowCanAimAtTheSmallestPart()
    {
        using var e = Open(Assembly);
        var before = LittleGameView.Instance!.GetCursorPos.X;
        e.Keys.Hold("right");
        e.Run(4);
        e.Keys.Release("right");
        e.Run(2);
        // The cursor has to move, but by no more than the width of EyeStar; a longer step could
        // jump over that part.
        Assert.InRange(LittleGameView.Instance.GetCursorPos.X - before, 0.01f, Shown!.Need("Heap/EyeStar").Need<SpriteRenderer>().Bounds.Size.X);
    }

    [Fact]
    public void OneThatIsOpenedOverAnotherBringsItBack()
    {
        using var e = Open(Assembly);
        var below = Shown!;
        LittleGameManager.Instance.OpenGame(CodeLock);
        Assert.False(below.Active);
        e.Run(5);
        e.Press("escape");
        // Comparing the object itself shows that the same puzzle came back, not one opened afresh.
        Assert.Equal((below, true), (Shown, below.Active));
        e.Press("escape");
        e.Run(5);
        // With the last puzzle closed, the view, the input mode and the cursor must all be back as
        // they were for walking about.
        Assert.True(Shown is null && !LittleGameView.Instance!.Object.Active && InputControl.IsNormalInput() && Cursor.Visible);
    }

    [Fact]
    public void PartsGoToTheirPlacesAndStayThereAlsoInAnOldSave()
    {
        using var e = Start().In(MailQuay);
        const int Tail = 12000141, Wheel = 12000142;
        // Changes the model's own list in place, to look like a save that holds one placed part
        // and no entries for the empty places.
        LittleGameModel.Instance.GetLittleGameCurPassword(Assembly).Clear();
        LittleGameModel.Instance.GetLittleGameCurPassword(Assembly).Add(Tail);
        ItemModel.Instance.GainItem(Wheel, 1);
        LittleGameManager.Instance.OpenGame(Assembly);
        e.Run(5);
        Assert.Equal([true, true, false, false], Shown!.Need("ItemList").Children.Select(part => part.Active));
        // Opening has filled the list up to four entries, with 0 for an empty place, and has moved
        // the wheel from the bag into the second.
        Assert.Equal([Tail, Wheel, 0, 0], LittleGameModel.Instance.GetLittleGameCurPassword(Assembly));
        Assert.Equal(0, ItemModel.Instance.GetItemCount(Wheel));
    }

    [Fact]
    public void TheSettingsFileKeepsItsLayoutsAndIsMadeWhereItIsMissing()
    {
        using var assets = new TempFolder();
        using var world = Bare();
        Files.Assets = assets.Path;
        var config = LittleGameSettingConfig.Instance;
        config.LoadConfig();
        Assert.Empty(config.LittleGameSettingData!.AccessBoxData);
        config.LittleGameSettingData.AccessBoxData.AddRange([
            new() { ID = -3, Column = 2, Row = 1, BlockSize = 90, Description = "the first", BlockDatas = { new() { Line1Rotation = 90 }, new() } },
            new() { ID = -3, Description = "its double" },
        ]);
        config.SaveConfig();
        config.LoadConfig();
        // Of two layouts with the same ID the first is found. If none were found, the default
        // tuple would make the comparison fail instead of throwing.
        Assert.Equal(("the first", 2, 90f), config.GetAccessBoxByID(-3) is { } layout ? (layout.Description, layout.BlockDatas.Count, layout.BlockDatas[0].Line1Rotation) : default);
        Assert.Null(config.GetAccessBoxByID(4));

        // What cannot be read leaves what was known.
        File.WriteAllBytes(Path.Combine(assets.Path, "GameSetting", "LittleGameSetting.setting"), [0x0A, 0x7F, 1]);
        config.LoadConfig();
        // Both layouts are still there, so a failed load must not empty the data before it has
        // read the file.
        Assert.Equal(2, config.LittleGameSettingData.AccessBoxData.Count);
        Assert.Equal(2, world.Errors().Length);
    }

    /// <summary>
    /// The caller owns the session and has to dispose of it. The frames after opening let the
    /// puzzle appear before anything is clicked.
    /// </summary>
    private static HeadlessSession Open(int puzzle)
    {
        var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(puzzle);
        e.Run(5);
        return e;
    }

    /// <summary>
    /// Works only while the code lock is on top, since the buttons are looked up in Shown anew for
    /// each key. The frames between keep two clicks on the same key apart.
    /// </summary>
    private static void Click(HeadlessSession e, params string[] keys)
    {
        foreach (var key in keys)
        {
            e.Click(Shown!.Need($"NumberButton/{key}"));
            e.Run(3);
        }
    }
}
