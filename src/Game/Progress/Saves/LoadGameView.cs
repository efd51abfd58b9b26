using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>The quick saves, the newest first. From the title a load goes through the loading scene; in play it happens in place.</summary>
public sealed class LoadGameView : SaveListView
{
    /// <summary>Its children are the entries. There are no more quick saves to see than these.</summary>
    public required SceneObject Entries;

    private ArchiveData? chosen;

    /// <summary>Raised first thing when a load is confirmed.</summary>
    public event Action? FinishEvt;

    [NotData]
    public bool IsMain { get; set; }

    protected override void Rebuild()
    {
        var root = ArchiveManager.Instance.MainArchive;
        if (root is { FastArchiveDataList: [], DefaultArchive: { } last })
            root.FastArchiveDataList.PutFirst(new() { Data = last });
        foreach (var (index, entry) in Entries.AllBelow<LoadGameItem>(inactiveToo: true).Index())
        {
            entry.SetFastArchiveData(root.FastArchiveDataList.ElementAtOrDefault(index));
            if (entry.Object.Active = entry.FastArchiveData?.Data is not null)
                ItemList.Add(entry);
        }
    }

    protected override void Load(SaveEntry entry)
    {
        FinishEvt?.Invoke();
        ArchiveManager.Instance.MainArchive.PlayTimes++;
        LevelRoot.TransformWithDoor = true;

        var (saves, quickSave) = (ArchiveManager.Instance, ((LoadGameItem)entry).FastArchiveData!);
        saves.Reuse(quickSave);
        if (!IsMain)
        {
            saves.AddArchiveData(quickSave.Data!);
            PlayerSys.Instance.BindArchieve(0);
            SceneLoader.LoadScene(SceneLoader.Loading);
            return;
        }

        // Now, while she is in the picture.
        SavesAtRest.SaveNow();
        saves.KeepLastGame();

        // The old level goes on playing until this view has closed, and must neither change the state nor save over it.
        chosen = quickSave.Data;
        InputControl.ForceLoseControl = true;
        Hide();
    }

    protected override void OnClosed()
    {
        if (chosen is null)
            return;
        EventDispatcher.TriggerEvent(GameEvent.Player.RoleFakeHide, 1);
        Main.Instance!.LoadLastArchive(chosen);
        chosen = null;
    }
}

public sealed class LoadGameItem : SaveEntry
{
    public required Text ChapterText, TimeText;

    private Texture? picture;

    public FastArchiveData? FastArchiveData { get; private set; }

    /// <summary>One whose picture or level is lost can still be loaded.</summary>
    public void SetFastArchiveData(FastArchiveData? quickSave)
    {
        if ((FastArchiveData = quickSave) is null)
            return;
        var level = DataConfigContainer.Tables.GetLevelByID(quickSave!.Data?.Player?.CurrentLevelID ?? 0);
        var chapter = DataConfigContainer.Tables.GetChapterByID(quickSave.Data?.CurrentChapterID ?? 0);
        (NameText.Content, TimeText.Content) = (LocalizationManager.Instance.GetCurLocal(level?.ArchiveName ?? 0), quickSave.Time);
        ChapterText.Content = LocalizationManager.Instance.GetCurLocal(chapter?.Name ?? 0);

        picture?.Free();
        var png = new byte[quickSave.ScreenShot.Length];
        picture = Convert.TryFromBase64String(quickSave.ScreenShot, png, out var length) && length > 0 ? Texture.FromPng(png[..length]) : null;
        Icon.Sprite = picture is not null ? Sprite.From(picture) : chapter is null ? SpriteAltasManager.Find("UINone") : Resources.Load<Sprite>(chapter.Resource);
        if (level is null || (picture is null && quickSave.ScreenShot != ""))
            Log.Warning($"The {(level is null ? "level" : "picture")} of the quick save of {quickSave.Time} cannot be shown.");
    }

    protected override void OnTeardown() => picture?.Free();
}

/// <summary>The game scene's way to the quick saves.</summary>
[NeedsStates("", "Open", "Close", In = $"templates/{TemplatePath}.xml")]
public sealed class LoadView : SceneSingleton<LoadView>
{
    public const string TemplatePath = "StartSceneUI/FastArchiveView";

    private LoadGameView MyView => field ??= MakeView();

    public void Show()
    {
        MyView.Show();
        InputControl.StopTime(MyView);
    }

    public void Finish() => UIManager.Instance!.HideCurUI();

    private LoadGameView MakeView()
    {
        var view = Templates.Make(Values.Read<Template>(TemplatePath), Object).Need<LoadGameView>();
        (view.IsMain, view.Object.Name) = (true, "FastArchiveView");
        view.FinishEvt += Finish;
        return view;
    }
}
