using System.Globalization;
using static Duskwharf.ArchiveDeepCloneHelper;

namespace Duskwharf;

/// <summary>What went wrong with the save file last, for the player to be told.</summary>
public enum SaveTrouble
{
    None,
    RestoredFromBackup,
    StartedAfresh,

    // It may be whole, and stays as it is until there is a new game to save.
    IsHeld,
    MayNotBeRead,
    LeadsNowhere,
    DiskFails,

    /// <summary>The new game is saved, and what could not be read lies beside it.</summary>
    IsKeptAside,

    DiskIsFull,

    /// <summary>The folder takes no files.</summary>
    CannotBeWritten,

    /// <summary>The game was saved in a level, or at a place, that does not exist.</summary>
    PlaceIsGone,
}

/// <summary>
/// Owns the save file's root and its slots: the default state, the save points and the quick saves. Every game state
/// that enters or leaves a slot is a deep copy, and one in a slot is never changed: the writing thread relies on that.
/// </summary>
public sealed class ArchiveManager : PlainSingleton<ArchiveManager>, IDisposable
{
    // There is room for few quick saves, and nobody goes back by less.
    private static readonly TimeSpan sameMoment = TimeSpan.FromSeconds(30);

    private const int PictureWidth = 384, PictureHeight = 216;
    private const float AFewSteps = 2;

    private Archive? _CurArchiveData;
    private IArchiveIODelegate? _IODelegate;
    private bool writeAgain;

    // The game that the file has, or will have once the worker is done, and what has been done in it.
    private (ArchiveData? Game, byte[]? Deeds) written;

    // What is in memory is newer than the file, because the last write has failed.
    private bool isUnwritten;

    // The story saves often, and each trouble is told only once.
    private SaveTrouble told;

    private bool isGivenUp;

    // The game in progress, and the first of the quick saves whose place the newest has taken. Of what has been read, nobody knows.
    private DateTime? savedAt, momentBegan;

    public Archive MainArchive => _CurArchiveData ?? throw new InvalidOperationException("The save file has not been loaded yet.");

    public bool HasArchive => _CurArchiveData is not null;
    public SaveTrouble Trouble { get; private set; }

    /// <summary>What could not be read.</summary>
    public string TroubleFile { get; private set; } = "";

    /// <summary>No game would be lost if the program ended now.</summary>
    public bool IsSafe => isGivenUp || !HasGame || (!isUnwritten && !IsBusy());

    /// <summary>In which the game in progress was saved.</summary>
    public int? LastSaveFrame { get; private set; }

    /// <summary>Where a failure leads back to.</summary>
    public ArchiveData? LastSafe => MainArchive.DefaultArchive is { LastSafe: var safe } last ? safe ?? last : null;

    private bool HasGame => _CurArchiveData is { DefaultArchive: not null };

    private bool IsRefused => Trouble is SaveTrouble.IsHeld or SaveTrouble.MayNotBeRead or SaveTrouble.LeadsNowhere or SaveTrouble.DiskFails;

    // An old save is worth more than settings. She may yet put right what keeps it from being read.
    private bool MayWrite => !IsRefused || HasGame;

    private IArchiveIODelegate IO => _IODelegate ?? throw new InvalidOperationException($"Call {nameof(InitArchiveSystem)} first.");

    /// <summary>Works once. Where there is no save file yet, it writes an empty one.</summary>
    public void InitArchiveSystem(bool isStartAuthSave = true)
    {
        if (_IODelegate is not null)
            return;
        Debugger.Log($"Init archive io delegate by platform : {Device.Platform}");
        _IODelegate = ArchiveIOFactory.GetIOHanlderByPlatform(Device.Platform);
        IO.OnLoaded += OnArchiveLoaded;
        IO.OnLoadError += OnArchiveLoadError;
        IO.OnSaved += OnArchiveSaved;
        IO.OnSaveError += OnArchiveSaveError;
        IO.Init();
        if (IO.IsArhiveFileExist())
            return;
        Debugger.Log("存档不存在， 重构");
        BuildDefaultRoot();
    }

    public bool IsBusy() => _IODelegate?.IsBusy() ?? false;

    public bool IsArchiveFileExist() => _IODelegate?.IsArhiveFileExist() ?? false;

    /// <summary>
    /// Replaces the root by what the file holds, after all that is still to be written has been. What could not be written
    /// stays: it is tried again in place of reading the older state.
    /// </summary>
    public void LoadArchive()
    {
        if (writeAgain || isUnwritten)
            Write();
        if (!isUnwritten)
            IO.LoadArchive();
    }

    public void ReloadArchive() => LoadArchive();

    /// <summary>Writes the whole root. However often it is asked for during a write, one more write follows that one.</summary>
    /// <param name="isTold">She sees and hears that it is saved.</param>
    public void SaveArchive(bool isTold = true)
    {
        if (isTold && MayWrite)
            SaveIndicator.Instance?.ShowSaveIndicator();
        if (IsBusy())
            writeAgain = true;
        else
            Write();
    }

    public void UpdateArchive(Archive archive)
    {
        _CurArchiveData = archive;
        SaveArchive();
    }

    /// <summary>A copy of a save point's state, or for 0 of the default state; none when there is no such slot.</summary>
    public ArchiveData? GetArchiveData(int nodeID) =>
        CustomDeepClone(nodeID == 0 ? MainArchive.DefaultArchive : MainArchive.NodeArchiveList.Find(node => node.NodeID == nodeID)?.Data);

    public ArchiveData? NodeArchive2ArchiveData(GameNodeArchive nodeArchive) => CustomDeepClone(nodeArchive.Data);

    public List<FastArchiveData> GetFastArchiveDataList() => MainArchive.FastArchiveDataList;

    /// <summary>
    /// A copy becomes the default state. Whatever replaces the game in progress by another one comes by here, so that it stays among the quick
    /// saves. Nothing is written.
    /// </summary>
    public void AddArchiveData(ArchiveData data)
    {
        KeepLastGame();
        (MainArchive.DefaultArchive, savedAt) = (ProtoBufDeepClone(data), null);
    }

    /// <summary>The same game goes on from here, and gets no quick save of its own for that.</summary>
    /// <param name="isKept">It does, unless there is one that is as good.</param>
    /// <param name="isTold">As for <see cref="SaveArchive"/>.</param>
    public void GoOnFrom(ArchiveData data, bool isKept = false, bool isTold = true)
    {
        Note(data);
        if (isKept)
            KeepLastGame();
        SaveArchive(isTold);
    }

    /// <summary>After a failure nobody goes on from what came before it, not even after a crash.</summary>
    public void GoBackToSafety()
    {
        MainArchive.DefaultArchive = LastSafe;
        SaveArchive(isTold: false);
    }

    /// <summary>Nothing has been done in that game that would be lost if the program ended now, nor more than a few steps.</summary>
    public bool HasWritten(ArchiveData game) => !isUnwritten && written.Game == MainArchive.DefaultArchive && Vector2.Distance(PlaceIn(written.Game), PlaceIn(game)) < AFewSteps
        && (written.Deeds ??= QuickSaves.DeedsOf(written.Game)).AsSpan().SequenceEqual(QuickSaves.DeedsOf(game));

    /// <summary>The game in progress becomes a quick save, unless there is one that is as good. A chapter's start has its save point.</summary>
    public void KeepLastGame()
    {
        // What was saved some time ago has no picture: she may be elsewhere by now.
        if (MainArchive.DefaultArchive is { LoadedLevelList: not [] } last && !MainArchive.FastArchiveDataList.Hold(last))
            PutFirst((LastSaveFrame == Clock.FrameCount ? CreatFastArchiveData(last) : null) ?? new() { Data = last, Time = Show(savedAt) });

        // What is saved next may be of another game.
        momentBegan = null;
    }

    /// <summary>She goes back to it. However often she tries again from there, what she leaves does not push it out.</summary>
    public void Reuse(FastArchiveData quickSave)
    {
        MainArchive.FastArchiveDataList.PutFirst(quickSave);
        momentBegan = null;
    }

    /// <summary>
    /// Stores a copy in a save point, in memory only. For 0 it becomes the default state and a quick save and the file
    /// is written, unless no level is shown: then nothing happens.
    /// </summary>
    public void UpdateArchiveData(ArchiveData data, int nodeID)
    {
        if (nodeID != 0)
        {
            StoreInSavePoint(data, nodeID);
            return;
        }
        if (CreatFastArchiveData(data) is not { } quickSave)
            return;
        Note(data);
        PutFirst(quickSave);
        SaveArchive();
    }

    /// <summary>Gives none while no level is shown.</summary>
    public FastArchiveData? CreatFastArchiveData(ArchiveData data)
    {
        if (LevelManager.Instance.GetNowLevel() is null)
        {
            Debugger.Log("CreatFastArchiveData failed because of the level is null now");
            return null;
        }
        var quickSave = new FastArchiveData
        {
            Data = CustomDeepClone(data),
            Time = Show(Clock.Local),
        };
        quickSave.Await(Photograph());
        return quickSave;
    }

    /// <summary>Quick saves, settings, dossiers and scores stay.</summary>
    public void ClearAllArchiveData()
    {
        var root = MainArchive;
        (root.DefaultArchive, root.GameOption, root.PlayTimes, root.CompleteGameTimes) = (null, null, 0, 0);
        root.NodeArchiveList.Clear();
        SaveArchive();
    }

    /// <summary>The player has read of the trouble that there is now.</summary>
    public void NoteTold() => told = Trouble;

    /// <summary>Writes what has not been written, and waits for it, but not for ever. Gives whether all is safe.</summary>
    public bool Finish()
    {
        if (isGivenUp)
            return true;
        _IODelegate?.Finish();
        if (isUnwritten)
        {
            Write();
            IO.Finish();
        }
        return IsSafe;
    }

    /// <summary>She would rather quit than save.</summary>
    public void GiveUp() => isGivenUp = true;

    /// <summary>The world ends after its quit hooks, any of which may have saved: the process waits for that here.</summary>
    public void Dispose() => Finish();

    // Drawn while she plays on. What keeps it from being drawn must not keep the game from being saved.
    private static async Task<string> Photograph()
    {
        try
        {
            return LevelManager.Instance.MainCamera is { } camera ? Convert.ToBase64String(await camera.Photograph(PictureWidth, PictureHeight).ConfigureAwait(false)) : "";
        }
        catch (Exception failure)
        {
            Log.Error($"The quick save has no picture: {failure.Message}");
            return "";
        }
    }

    private static Vector2 PlaceIn(ArchiveData? game) => game?.Player is { } her ? new(her.PlayerPosX, her.PlayerPosY) : default;

    private static string Show(DateTime? time) => time?.ToString(LocalizationManager.Instance.CurLanguage.DateAndTime(), CultureInfo.InvariantCulture) ?? "";

    private void Note(ArchiveData game) => (MainArchive.DefaultArchive, savedAt, LastSaveFrame) = (CustomDeepClone(game), Clock.Local, Clock.FrameCount);

    // The one before it goes, if it is of the same moment.
    private void PutFirst(FastArchiveData quickSave)
    {
        var quickSaves = MainArchive.FastArchiveDataList;
        if (quickSaves is [var before, ..] && (savedAt - momentBegan)?.Duration() < sameMoment && quickSave.HasGoneOnFrom(before))
            quickSaves.RemoveAt(0);
        else
            momentBegan = savedAt;
        quickSaves.PutFirst(quickSave);
    }

    private void StoreInSavePoint(ArchiveData data, int nodeID)
    {
        var nodes = MainArchive.NodeArchiveList;
        if (!nodes.Exists(node => node.NodeID == nodeID))
            nodes.Add(new GameNodeArchive { NodeID = nodeID });
        foreach (var node in nodes.Where(node => node.NodeID == nodeID))
            node.Data = CustomDeepClone(data);
    }

    private void BuildDefaultRoot() => UpdateArchive(new Archive { UniqueKey = Device.Id, GameOption = new() { OpenMusic = true } });

    private void Write()
    {
        writeAgain = false;

        if (!MayWrite)
            return;
        IO.SaveArchive(MainArchive);
        written = (MainArchive.DefaultArchive, null);
    }

    private void TellOfTrouble()
    {
        if (told != Trouble && SaveNotice.Show(Trouble))
            NoteTold();
    }

    // Not while a load is waiting: that would write the old root over what has just been read.
    private void WriteWhatWaits()
    {
        if (writeAgain && !IsBusy())
            Write();
    }

    private void OnArchiveLoaded(object? sender, ArchiveEventArgs loaded)
    {
        Debugger.Log("Arhive data loaded...");
        written = (loaded.ArchiveData.DefaultArchive, null);
        (_CurArchiveData, Trouble) = (loaded.ArchiveData, loaded.FromBackup ? SaveTrouble.RestoredFromBackup : SaveTrouble.None);
        // Written back at once, so that the damage is set aside and the player is told only this once.
        writeAgain |= loaded.FromBackup;
        WriteWhatWaits();
    }

    private void OnArchiveLoadError(object? sender, ArchiveErrorArgs error)
    {
        Debugger.LogError("Deserizalize Archive Error, Rebuild!");
        var refused = error.Reason as SaveRefusedException;
        (Trouble, TroubleFile) = (refused?.Trouble ?? SaveTrouble.StartedAfresh, refused?.File ?? "");
        writeAgain &= error.Reason is null;
        BuildDefaultRoot();
    }

    private void OnArchiveSaved(object? sender, EventArgs? none)
    {
        Debugger.Log(" Arhive data Saved...");
        isUnwritten = false;
        if (IsRefused)
            Trouble = SaveTrouble.IsKeptAside;
        if (Trouble == SaveTrouble.IsKeptAside)
            TellOfTrouble();
        if (Trouble == told || Trouble is SaveTrouble.DiskIsFull or SaveTrouble.CannotBeWritten)
            Trouble = told = SaveTrouble.None;
        WriteWhatWaits();
    }

    private void OnArchiveSaveError(object? sender, ArchiveErrorArgs error)
    {
        Debugger.LogError("Save arhive error !!!");
        isUnwritten = true;
        SaveIndicator.Instance?.PutOut();
        Trouble = SafeFile.IsDiskFull(error.Reason) ? SaveTrouble.DiskIsFull : SaveTrouble.CannotBeWritten;
        TellOfTrouble();
        WriteWhatWaits();
    }
}
