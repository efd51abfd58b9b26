namespace Duskwharf;

/// <summary>Types out a level's name and time at its first visit. It runs on real time.</summary>
public sealed class SceneNameTip : SceneSingleton<SceneNameTip>
{
    private const float OpeningSeconds = 0.41f;
    private const float LeastWidth = 540, Margins = 84;

    public float TotalNameTypeTime = 0.2f;
    public float TotalTimeTypeTime = 0.2f;
    public float ShowTime = 3;

    private readonly Slot TypeTask = new();
    private int name, time;

    // A way out of the level, too: its name is not that of the place where it leads.
    private static bool IsInTheWay => ScreenMaskManager.IsFilming || !InputControl.IsNormalInput() || Global.Init is not { IsLevelShown: true };

    private bool IsOpen => MyAnimator.State == "Open";

    private Animator MyAnimator => field ??= Object.Need<Animator>();
    private Text NameText => field ??= Object.Need<Text>("Name");
    private Text TimeText => field ??= Object.Need<Text>("Time");

    public void Show(int levelId)
    {
        // The name of the last level may still be waiting.
        PutAway();
        if (DataConfigContainer.Tables.GetLevelByID(levelId) is not { Name: not 0, Time: not 0 } level || PlayerSys.Instance.HasEntered(levelId))
            return;
        (name, time) = (level.Name, BeginsHere(levelId)?.Description ?? level.Time);
        TypeTask.Routine = Routines.Run(TypeAnim(), this);
    }

    // Whatever it would lie over or under has the screen for itself, and it comes again afterwards, unless it had been written out.
    protected override void OnFrame()
    {
        if (!IsInTheWay || !IsOpen)
            return;
        var isWritten = TimeText.Typed >= TimeText.VisibleCount;
        PutAway();
        if (!isWritten)
            TypeTask.Routine = Routines.Run(TypeAnim(), this);
    }

    // Its way out begins in full view, so there must be something to put away.
    private void PutAway()
    {
        TypeTask.Stop();
        if (IsOpen)
            MyAnimator.Play("Def");
    }

    private static ChapterDefine? BeginsHere(int levelId) =>
        DataConfigContainer.Tables.GetChapterByID(PlayerSys.Instance.Archive!.CurrentChapterID) is { Description: not 0 } chapter && chapter.LevelID == levelId ? chapter : null;

    // Only now, for she may have changed the language while it waited.
    private void Fill()
    {
        (NameText.Content, TimeText.Content) = (LocalizationManager.Instance.GetCurLocal(name), LocalizationManager.Instance.GetCurLocal(time));
        Object.Rect.Width = Math.Max(LeastWidth, Math.Max(NameText.PreferredWidth, TimeText.PreferredWidth) + Margins);
        NameText.Typed = TimeText.Typed = 0;
    }

    private static IEnumerator Type(Text label, float seconds)
    {
        var interval = Wait.RealSeconds(seconds / Math.Max(1, label.VisibleCount));
        for (label.Typed = 1; label.Typed < label.VisibleCount; label.Typed++)
            yield return interval;
    }

    private IEnumerator TypeAnim()
    {
        // Nor while the story is about to greet her: its line would tear the card away.
        while (InputControl.ForceLoseControl || IsInTheWay || EventTreeManager.Instance.IsAnyRunning)
            yield return null;
        Fill();
        MyAnimator.Play("Open");
        yield return Wait.RealSeconds(OpeningSeconds);
        yield return Type(NameText, TotalNameTypeTime);
        yield return Type(TimeText, TotalTimeTypeTime);
        yield return Wait.RealSeconds(ShowTime);
        PutAway();
    }
}
