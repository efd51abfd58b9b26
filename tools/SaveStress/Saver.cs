namespace Duskwharf.SaveStress;

/// <summary>The child. It prints the number of the state that it finds, then that of each state that it has saved, until it is killed.</summary>
internal static class Saver
{
    public const string Argument = "--save-in";

    // As large as the file of somebody who has come to the last chapter.
    private const int Events = 2_000, QuickSaves = 5, LettersOfPicture = 40_000;

    public static int Run(string folder)
    {
        using var world = Engine.Headless(GameSetup.Options with { ContentFolder = null, FirstScene = null, DataFolder = folder });
        var (file, root) = (new CommonIOArchiveDelegate(loadPause: 0), StateNumber(0));
        file.OnLoaded += (_, loaded) => root = loaded.ArchiveData;
        if (file.IsArhiveFileExist())
            file.LoadArchive();
        file.Finish();
        if (!ProtobufUtility.Encode(root).SequenceEqual(ProtobufUtility.Encode(StateNumber(root.PlayTimes))))
            Log.Error($"State {root.PlayTimes} is not complete.");

        for (var number = root.PlayTimes; !world.Log.Failures.Any(); number++)
        {
            Console.WriteLine(number);
            file.SaveArchive(StateNumber(number + 1));
            file.Finish();
        }
        Console.WriteLine(world.Log.Failures.First());
        return 1;
    }

    // Every entry depends on the number, so a file that is mixed from two saves shows.
    private static Archive StateNumber(int number)
    {
        var events = new GameEventData();
        events.DataList.AddRange(Enumerable.Range(0, Events + number).Select(id => new EventStruct { EventId = id, TriggerCount = number }));
        var root = new Archive { PlayTimes = number, DefaultArchive = new() { GameEvent = events } };
        root.FastArchiveDataList.AddRange(Enumerable.Range(number, QuickSaves).Select(static picture =>
            new FastArchiveData { ScreenShot = new((char)('A' + picture % 26), LettersOfPicture) }));
        return root;
    }
}
