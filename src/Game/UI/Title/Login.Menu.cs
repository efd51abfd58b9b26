/*
 * Runs the menu of the title: which entries it has, which one is lit, and what each of them
 * starts. ShowLoginButtons collects the active entries, gives them their actions and starts
 * InputListen in InputTask. Open stops that routine and hides the menu, and the view's onClose
 * leads to BackToLoginButtons, which brings both back. A question from AskToBegin leaves the
 * routine running, but IsLock keeps it from reading keys until the answer comes. The ways into the
 * game end in LoadGame.
 */
using Duskwharf.LevelEdit;

namespace Duskwharf;

public sealed partial class Login
{
    private const float MenuDelay = 0.3f;
    private const string NoticeName = "Notice_Tips";

    public required SceneObject LoginButtonsParent;

    /// <summary>Lays the entries out once; after that they keep their places.</summary>
    public required VerticalLayout LoginButtonGroup;

    public required LoginButton LoadArchiveButton, LoadFastArchiveButton, NewGameButton, LoadSceneButton, LoadNodeArchiveButton;
    public required LoginButton HistoryViewButton, ProducerButton, ExitGameButton;

    /// <summary>An entry like the others, so that keys and pads reach the settings too.</summary>
    public required LoginButton OptionButton;

    private readonly List<LoginButton> ActiveButtonList = [];
    private readonly Slot InputTask = new();
    private bool IsLock;

    private LoginButton? CurButton
    {
        get;
        set
        {
            if (Highlight.Move(ref field, value, static (button, isLit) => button.IsSelect = isLit))
                Object.Need<AudioSource>("LoginButtons/Audio_Choose").Play();
        }
    }

    private LoginButton[] LoadingButtons => [LoadArchiveButton, LoadNodeArchiveButton, LoadFastArchiveButton];

    /// <summary>A menu that is not ready yet comes by itself.</summary>
    public void ActiveLoginButtons()
    {
        if (ActiveButtonList is [])
            return;
        LoginButtonsParent.Active = true;

        // Hiding the menu has cleared the button's look.
        CurButton?.IsSelect = true;
    }

    public void CloseNoticeView() => Object.Find(NoticeName)?.Active = false;

    public void LoadChapter(int chapterID) => AskToBegin("NewChapter_Tips", () =>
    {
        // When the chapter cannot be begun, the menu stays and neither the door flag nor the play
        // count changes.
        if (!ChapterManager.Instance.BeginAnew(chapterID))
            return;
        LevelRoot.TransformWithDoor = true;
        LoadGame();
    });

    /// <summary>Shows the menu again after a view has closed.</summary>
    public void BackToLoginButtons()
    {
        // Checked at each return, since the archives may have changed since the menu was built.
        // The loading entries leave the list as well as the screen, or the keys would still step
        // onto them.
        if (ArchiveManager.Instance.MainArchive.DefaultArchive is null)
        {
            Array.ForEach(LoadingButtons, button => button.Object.Active = false);
            ActiveButtonList.RemoveAll(LoadingButtons.Contains);
        }
        // The lit entry may be one of those just hidden, so this has to follow their removal. The
        // first entry that is left then takes over.
        if (CurButton is not { Object.Active: true })
            CurButton = ActiveButtonList[0];
        ActiveLoginButtons();
        InputTask.Routine = Routines.Run(InputListen(), this);
    }

    private IEnumerator ShowLoginButtons()
    {
        // Before the first game there is nothing to load, and nobody in the files.
        foreach (var button in ArchiveManager.Instance.MainArchive.PlayTimes == 0 ? [.. LoadingButtons, HistoryViewButton] : Array.Empty<LoginButton>())
            button.Object.Active = false;
        (LoginButton Button, Action Act)[] entries =
        [
            (LoadArchiveButton, OnLoadArchiveButtonClick),
            (LoadFastArchiveButton, () => Open("FastArchiveView", "加载快速存档")),
            (NewGameButton, OnNewGameButtonClick),
            (LoadSceneButton, () => Open("ChapterSelectWin", "加载关卡")),
            (LoadNodeArchiveButton, () => Open("NodeArchiveView", "加载节点")),
            (HistoryViewButton, () => Open("LoginHistoryView", "档案")),
            (ProducerButton, () => Open("ProductionStaffList", "开发人员列表")),
            (OptionButton, () => Open("Settings_Ui", "选项")),
            (ExitGameButton, OnExitGameButtonClick),
        ];
        // Has to follow the hiding above, since only entries still active are taken. Before the
        // first game four of the nine are hidden, so at most five remain.
        ActiveButtonList.AddRange(entries.Select(entry => entry.Button).Where(button => button.Object.Active));
        yield return Wait.Seconds(MenuDelay);

        var pressed = Object.Need<AudioSource>("LoginButtons/Audio_Press");
        // Hidden entries get their handlers too; only ActiveButtonList decides what the keys can
        // reach.
        foreach (var (button, act) in entries)
        {
            // It outlasts the menu, and for some of them the title.
            button.onClick = () => UISounds.PlayOutlasting(pressed);
            // Added after the sound, so the press is already playing when act hides the menu or
            // loads another scene.
            button.onClick += act;
            button.onSelect = selected => CurButton = selected;
        }
        CurButton = ActiveButtonList[0];
        ActiveLoginButtons();
        NoticeButton_?.Object.Active = IsDomestic;
        yield return null;
        // The frame before this gives the layout time to place the entries while the menu is
        // active. Once it is off, entries that BackToLoginButtons hides leave the others where
        // they are.
        LoginButtonGroup.Enabled = false;
        yield return null;
        InputTask.Routine = Routines.Run(InputListen(), this);
    }

    private IEnumerator InputListen()
    {
        while (true)
        {
            if (!IsLock)
                ReadMenuKeys();
            yield return null;
        }
    }

    private void ReadMenuKeys()
    {
        // While the sign-in panel or the notice panel is on screen, the menu reads no keys at all.
        if (LoginPanel_ is { Object.ActiveInScene: true } || NoticePanel_ is { Object.ActiveInScene: true })
            return;
        // Comes before the test for an open notice, so that the same input that opens it can close
        // it. While it is open, nothing else reaches the menu.
        if (InputControl.GetNoticeOpenState())
            SubView<NoticeView>(NoticeName)?.Object.Active ^= true;
        else if (Object.Find(NoticeName) is { Active: true })
            return;
        else if (InputControl.GetAKeyDownInUIStartScene())
            CurButton?.Click();
        else
            CurButton = ActiveButtonList.Step(CurButton, InputControl.ReadStepInUIStartScene());
    }

    // The menu hides only for a view that exists, since only that can bring it back.
    private void Open(string viewName, string note)
    {
        Debugger.Log(note);
        if (SubView<ISubView>(viewName) is not { } view)
            return;
        // Stopped before the view shows, so that the menu does not answer the keys meant for the
        // view.
        InputTask.Stop();
        LoginButtonsParent.Active = false;
        // Removing a handler that is not there does nothing, so this leaves exactly one however
        // often the view is opened. With two, one closing would run BackToLoginButtons twice.
        view.onClose -= BackToLoginButtons;
        view.onClose += BackToLoginButtons;
        view.Show();
    }

    private void OnLoadArchiveButtonClick()
    {
        PlayerSys.Instance.BindArchieve(0);
        LoadGame();
        Debugger.Log("加载进度");
    }

    private void OnNewGameButtonClick() => AskToBegin("NewGme_Tips", () =>
    {
        ChapterManager.Instance.BeginAnew(DataConfigContainer.Tables.Chapter[0].ID);
        AudioManager.Instance?.IsClickStart = true;
        LoadGame();
        Debugger.Log("开始新游戏");
    });

    /// <summary>Whatever begins anew takes the place of the game in progress. Where there is one, she is asked first.</summary>
    private void AskToBegin(string questionName, Action begin)
    {
        // An empty list counts as no game in progress, so there is nothing to ask about and begin
        // runs at once.
        if (ArchiveManager.Instance.MainArchive.NodeArchiveList is [])
        {
            begin();
        }
        else if (!IsLock && SubView<NewGameTipView>(questionName) is { } question)
        {
            // Subscribed before the question becomes active, so its answer cannot come too early
            // to be heard.
            question.onResult += OnResult;
            IsLock = question.Object.Active = true;

            void OnResult(bool confirmed)
            {
                // The handler holds the begin of this one request. If it stayed, a later answer to
                // the same question would run the old begin along with the new one.
                question.onResult -= OnResult;
                IsLock = false;
                if (confirmed)
                    begin();
            }
        }
    }

    private void OnExitGameButtonClick()
    {
        Debugger.Log("退出游戏");
        InputTask.Stop();
        App.Quit();
    }

    private void LoadGame()
    {
        InputTask.Stop();
        // Counted for loaded and new games alike. ShowLoginButtons takes a count of 0 to mean that
        // nothing has been played yet, and hides the loading entries and the history.
        ArchiveManager.Instance.MainArchive.PlayTimes++;
        SceneLoader.LoadScene(SceneLoader.Loading);
    }
}
