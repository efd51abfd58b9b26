namespace Duskwharf.ChapterProcessUI;

/// <summary>What the prologues of chapters and of levels share: a title, pictures by language, and eight seconds.</summary>
public abstract class TitleCardView : ChapterProcessCtrlView
{
    protected const float SHOW_DURACATION = 3;
    protected const float FADE_OUT_DURACATION = 5;
    private const string CHAPTER_VIEW_TEMPLATE_PATH = "Prologue/Localizer/";

    /// <summary>Has a state "PrologueClose".</summary>
    public required Animator MyAnimator;

    public required Text ChapterTitle;

    protected void Dress(int titleID, string resource)
    {
        if (titleID != 0)
            ChapterTitle.Content = LocalizationManager.Instance.GetCurLocal(titleID);
        if (resource != "")
            Resources.Load<Template>(CHAPTER_VIEW_TEMPLATE_PATH + resource)?.Peek<PrologueLocalizer>()?.ApplyTo(Object);
    }

    protected IEnumerator FadeOut()
    {
        MyAnimator.Play("PrologueClose");
        yield return Wait.Seconds(FADE_OUT_DURACATION);
    }
}
