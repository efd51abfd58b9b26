/*
 * Checks the binary table file through its reader and its writer. Small files spelled out in hex
 * pin the exact bytes, and generated tables cover the round trip and random damage. Load hands the
 * bytes to DataConfigContainer, and the tests then look at its shared Tables and at the session's
 * log.
 */
namespace Duskwharf.Tests.Data;

public sealed class TableFileTests : IDisposable
{
    private const string Header = "06000000" + "574841524653" + "02000000";
    /// <summary>
    /// Numbers stand with their low byte first. The second one is the row's length: 19000000 is 25,
    /// the bytes that follow it, so it must change with the contents.
    /// </summary>
    private const string AudioRow = "03000A00 19000000 00000100 07000000 01000800 04000000 02000600 01000000 61";
    private const string ChapterRow = "0E000A00 20000000 00000100 03000000 07000900 10000000 00000100 28000000 01000100 02000000";

    private readonly HeadlessSession e = Engine.Headless();

    public void Dispose() => e.Dispose();

    [Fact]
    public void TheFormatIsFixed()
    {
        Assert.True(Load(Header + AudioRow + ChapterRow));
        var tables = DataConfigContainer.Tables;
        Assert.Equal((7, "a"), (tables.GetAudioByType(AudioType.GameStart)!.ID, tables.GetAudioByID(7)!.Resource));
        Assert.Equal([(40, 2)], tables.GetChapterByID(3)!.ItemList.Select(item => (item.ItemID, item.ItemCount)));
        // The writer adds four closing bytes, which the reader did without above.
        Assert.Equal(Bytes(Header + AudioRow + ChapterRow + "FFFFFFFF"), TableFile.Write(tables));
    }

    [Fact]
    public void EveryColumnOfEveryTableComesBack()
    {
        var written = Samples.Full<Config>();
        Assert.True(Load(TableFile.Write(written)));
        Assert.Equal(Samples.Dump(written), Samples.Dump(DataConfigContainer.Tables));
    }

    [Fact]
    public void ARowThatIsMissingIsNamedOnce()
    {
        Load(Header + AudioRow);
        var tables = DataConfigContainer.Tables;
        // ID 8 is asked for twice but logged once. ID 0 gives null silently, and ID 9 silently
        // gives the fallback row, whose ID is 7.
        Assert.Equal((null, null, null, 7), (tables.GetAudioByID(8), tables.GetAudioByID(8), tables.GetAudioByID(0), tables.GetAudioByID(9, tables.Audio[0])!.ID));
        Assert.Equal("GetAudioByID failed, ID: 8", Assert.Single(e.Log.Entries).Text);
    }

    [Fact]
    public void AnUnknownTagIsPassedOverByItself()
    {
        // Only the four bytes of the unknown tag are skipped, so the row behind it is still read.
        // The two stray bytes at the end do no harm.
        Assert.True(Load(Header + "63000100" + AudioRow + "0000"));
        Assert.Single(DataConfigContainer.Tables.Audio);
    }

    [Theory]
    [InlineData("06000000 574841524653 03000000", "combine file crack!")]
    [InlineData(Header + ChapterRow + "03000A00 FF000000 00000100", "at byte 62")]
    [InlineData(Header + "03000A00 08000000 02000600 FFFFFFFF", "-1 bytes")]
    [InlineData(Header + AudioRow + AudioRow, "7")]
    public void ABrokenFileIsNamedAndLeavesNoHalfTables(string hex, string why)
    {
        Assert.False(Load(hex));
        Assert.Matches($"^config.bytes cannot be read: .*{why}", Assert.Single(e.Errors()));
        Assert.Equal(Samples.Dump(new Config()), Samples.Dump(DataConfigContainer.Tables));
    }

    [Fact]
    public void NoDamageCrashesTheReaderOrMakesItGreedy()
    {
        foreach (var bytes in Samples.Damaged(TableFile.Write(Samples.Full<Config>()), 3000))
        {
            // Cleared so that each round is judged by its own errors.
            e.Log.Entries.Clear();
            var before = GC.GetAllocatedBytesForCurrentThread();
            Assert.Equal(Load(bytes), e.Errors() is []);
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2_000_000);
        }
    }

    private static byte[] Bytes(string hex) => Convert.FromHexString(hex.Replace(" ", ""));

    private static bool Load(string hex) => Load(Bytes(hex));

    private static bool Load(byte[] bytes)
    {
        var answers = new List<bool>();
        DataConfigContainer.AnalyzeConfig(bytes, answers.Add);
        // Fails unless the callback has been called exactly once by now.
        return Assert.Single(answers);
    }
}
