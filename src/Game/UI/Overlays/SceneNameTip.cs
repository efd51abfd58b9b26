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
    private bool isCovered;

    /// <summary>No screen lies over it.</summary>
    public static bool IsLevelSeen => InputControl.InputPlan is NormalInput or DialogInput or OptionInput;

    private Text NameText => field ??= Object.Need<Text>("Name");
    private Text TimeText => field ??= Object.Need<Text>("Time");

    public void Show(int levelId)
    {
        if (DataConfigContainer.Tables.GetLevelByID(levelId) is not { Name: not 0, Time: not 0 } level || PlayerSys.Instance.HasEntered(levelId))
            return;
        var texts = LocalizationManager.Instance;
        var (name, time) = (texts.GetCurLocal(level.Name), texts.GetCurLocal(BeginsHere(levelId)?.Description ?? level.Time));
        FitTo(name, time);
        TypeTask.Routine = Routines.Run(TypeAnim(name, time), this);
    }

    // It names what she sees. A screen that she has opened over that has its own name in the same place.
    protected override void OnLateFrame()
    {
        (var wasCovered, isCovered) = (isCovered, !IsLevelSeen);
        if (isCovered)
            Object.Need<CanvasGroup>().Alpha = 0;
        else if (wasCovered && Object.Need<Animator>() is { State: "Open" } animator)
            animator.PlayFromStart("Open");
    }

    private static ChapterDefine? BeginsHere(int levelId) =>
        DataConfigContainer.Tables.GetChapterByID(PlayerSys.Instance.Archive!.CurrentChapterID) is { Description: not 0 } chapter && chapter.LevelID == levelId ? chapter : null;

    private void FitTo(string name, string time)
    {
        (NameText.Content, TimeText.Content) = (name, time);
        Object.Rect.Width = Math.Max(LeastWidth, Math.Max(NameText.PreferredWidth, TimeText.PreferredWidth) + Margins);
        NameText.Content = TimeText.Content = "";
    }

    private static IEnumerator Type(Text label, string whole, float seconds)
    {
        var interval = Wait.RealSeconds(seconds / Math.Max(1, Conversation.GetStringLength(whole)));
        while ((label.Content = Conversation.PlusWords(whole, label.Content, 1)) != whole)
            yield return interval;
    }

    private IEnumerator TypeAnim(string name, string time)
    {
        while (InputControl.ForceLoseControl)
            yield return null;
        var animator = Object.Need<Animator>();
        animator.Play("Open");
        yield return Wait.RealSeconds(OpeningSeconds);
        yield return Type(NameText, name, TotalNameTypeTime);
        yield return Type(TimeText, time, TotalTimeTypeTime);
        yield return Wait.RealSeconds(ShowTime);
        animator.Play("Def");
    }
}
