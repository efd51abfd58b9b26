/*
 * Four screens on the shared button base, opened by the manager through Show with an ID whose
 * meaning depends on the screen. The prologue runs by itself on a timed routine and loads the
 * level on the way. The others fill their text if they have one, focus the first button and wait
 * for a click. The failure and quit screens also stop time, the first after a delay and the second
 * at once.
 */
namespace Duskwharf.OlderViews;

/// <summary>The name of a chapter and its first words, until the level is there.</summary>
public sealed class PrologueView : BaseChapterUI
{
    /// <summary>Has a bool "IsExit".</summary>
    public required Animator MyAnimator;

    public required Text ChapterNum, ChapterTitle;

    private const float _ShowDuracation = 2.75f, _FadeOutDuracation = 1.25f;

    public override ChapterUIType Type => ChapterUIType.Prologue;

    public override void Show(int id)
    {
        Object.Active = true;
        // Without a chapter row both texts are looked up under ID 0.
        var (chapter, texts) = (DataConfigContainer.Tables.GetChapterByID(id), LocalizationManager.Instance);
        (ChapterNum.Content, ChapterTitle.Content) = (texts.GetCurLocal(chapter?.Name ?? 0), texts.GetCurLocal(chapter?.Description ?? 0));
        RunNow(HandOver());
    }

    /// <summary>
    /// The level is loaded after 2.75 seconds, before the exit animation starts, so the fade
    /// uncovers it. Hide follows 1.25 seconds later, which keeps other screens from opening for 4
    /// seconds in all.
    /// </summary>
    private IEnumerator HandOver()
    {
        yield return Wait.Seconds(_ShowDuracation);
        ChapterManager.Instance.UnNewChapter();
        Main.Instance!.LoadCurrentLevel();
        MyAnimator.SetBool("IsExit", true);
        yield return Wait.Seconds(_FadeOutDuracation);
        Hide(false);
    }
}

/// <summary>Says what went wrong, and offers the last save or the title. The game stands still meanwhile.</summary>
public sealed class FailureView : BaseChapterUI
{
    public required Text FailureTip;
    public required Button BtnRestart, BtnBackToStart;

    private const float SecondsToStandstill = 1.1f, SecondsToReload = 0.5f;

    /// <summary>
    /// Null until the delayed stop of time has happened for the first time.
    /// </summary>
    private ControlRequest? pause;

    public override ChapterUIType Type => ChapterUIType.Failure;

    public override void Show(int id)
    {
        // An empty text is only logged; the screen still opens, so the player can reach the
        // buttons.
        var text = LocalizationManager.Instance.GetCurLocal(id);
        if (text == "")
            Debugger.LogError($"FailureView ==> ID {id} 没有查找对应的失败提示信息");
        (Object.Active, FailureTip.Content) = (true, text);
        Later(SecondsToStandstill, () => pause = InputControl.StopTime(this));
        Focus(0);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        BtnRestart.Clicked.Add(Restart);
        BtnBackToStart.Clicked.Add(BackToStart);
    }

    private void Restart()
    {
        // Must come before the Later below, because CancelLater would otherwise drop the delayed
        // Hide as well.
        PrepareToHide();
        EventDispatcher.TriggerEvent(GameEvent.Player.RoleReset);
        Main.Instance!.LoadLastArchive();
        Later(SecondsToReload, () => Hide(false));
    }

    private void BackToStart()
    {
        PrepareToHide();
        AudioManager.Instance?.StopMusic();
        Main.Instance!.BackToStartScene();
    }

    /// <summary>
    /// A click within the first 1.1 seconds finds the stop of time still waiting. Cancelling it
    /// keeps the game from freezing after the player has left; a stop that has already happened is
    /// released instead.
    /// </summary>
    private void PrepareToHide()
    {
        CancelLater();
        pause?.Release();
    }
}

/// <summary>The closing words of the current chapter, and the way to the title.</summary>
public sealed class EndView : BaseChapterUI
{
    public required Text EndTip;
    public required Button BtnBackToStart;

    public override ChapterUIType Type => ChapterUIType.End;

    /// <param name="id">Not read: it is always the current chapter that ends.</param>
    public override void Show(int id)
    {
        // Falls back in two steps: no archive means chapter 0, and no row for the chapter means
        // text 0. An empty result is logged, and the screen opens all the same.
        var textId = DataConfigContainer.Tables.GetChapterByID(PlayerSys.Instance.Archive?.CurrentChapterID ?? 0)?.EndTip ?? 0;
        var text = LocalizationManager.Instance.GetCurLocal(textId);
        if (text == "")
            Debugger.LogError($"EndView ==> ID {textId} 没有查找对应的结束提示信息");
        (Object.Active, EndTip.Content) = (true, text);
        Focus(0);
    }

    protected override void OnCreate()
    {
        // The base call collects the buttons and hides the view; the click handler is added on top
        // of that.
        base.OnCreate();
        BtnBackToStart.Clicked.Add(static () => Main.Instance!.BackToStartScene());
    }
}

/// <summary>A pause with three buttons, of which the one for the settings does nothing yet.</summary>
public sealed class QuitView : BaseChapterUI
{
    public required Button BtnBackToGame, BtnOptionView, BtnQuitGame;

    public override ChapterUIType Type => ChapterUIType.Quit;

    public override void Show(int id)
    {
        Object.Active = true;
        InputControl.StopTime(this);
        Focus(0);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Ends in the same Hide(false) as the quit key, which the base class handles for this type
        // alone.
        BtnBackToGame.Clicked.Add(() => Hide(false));
        BtnOptionView.Clicked.Add(() => Debugger.Log("QuitView ==> OpenOptionView"));
        BtnQuitGame.Clicked.Add(() => Main.Instance!.QuitGame());
    }
}
