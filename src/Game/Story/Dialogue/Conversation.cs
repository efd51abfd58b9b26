namespace Duskwharf;

/// <summary>A speech bubble: it shows one line with its speaker. What follows is up to <see cref="ConversationManager"/>.</summary>
[NeedsStates("", "DialogOpen", "DialogClose")]
public sealed partial class Conversation : Component
{
    public required Text ContentText;

    /// <summary>The player character speaks from the left, everybody else from the right.</summary>
    public required SceneObject LeftGO, RightGO;

    public required Image LeftImage, RightImage;
    public required Text LeftNameText, RightNameText;

    /// <summary>Shows that the line is complete, and waits for the player.</summary>
    public required SceneObject NextDialogMark;

    private const string Opens = "DialogOpen", Closes = "DialogClose";

    private readonly Slot TyperTask = new();
    private string _TypingText = "";
    private double? typedAt;

    public bool IsTyping => TyperTask.Running;

    /// <summary>Seconds since the line has typed itself to its end; -1 before that, and for one that was hurried.</summary>
    public float TypeOverTime => (float)(Clock.Now - typedAt ?? -1);

    // On the bubble itself: either speaker's group may be switched off, and its animator with it.
    private Animator MyAnimator => field ??= Object.Need<Animator>();

    private bool IsAutoNext
    {
        get;
        set
        {
            if (field != value)
                VituralInputManager.Instance?.InteractionButton.IsCanClicked = !value;
            field = value;
        }
    }

    public void SetConversationData(DialogDefine line, string nameStr)
    {
        OpenDialog();
        (_TypingText, IsAutoNext, typedAt, NextDialogMark.Active) = (LocalizationManager.Instance.GetCurLocal(line.Text), line.AutoNext, null, false);
        TyperTask.Routine = RunNow(Typer(line.TotalTime));

        (LeftGO.Active, RightGO.Active) = (line.IsRole, !line.IsRole);
        (line.IsRole ? LeftImage : RightImage).Sprite = Portrait(line.IconPathHX != "" ? line.IconPathHX : line.IconPath);
        (line.IsRole ? LeftNameText : RightNameText).Content = nameStr;
    }

    public void OpenDialog()
    {
        if (Object.Active && !MyAnimator.IsIn(Closes))
            return;
        Object.Active = true;
        MyAnimator.Play(Opens);
    }

    /// <summary>Shows the whole line at once.</summary>
    public void TypeOver()
    {
        TyperTask.Stop();
        (ContentText.Content, NextDialogMark.Active) = (_TypingText, !IsAutoNext);
    }

    /// <summary>Ends at once for a bubble that is not shown.</summary>
    public IEnumerator CloseAnim()
    {
        NextDialogMark.Active = false;
        if (Object.ActiveInScene)
            yield return AnimatorUtil.WaitForAnimPlayOver(MyAnimator, Closes);
    }

    /// <summary>Types out what a text holds. The first character shows at once. It keeps its speed whatever the frames do.</summary>
    public static IEnumerator Type(Text label, float charactersPerSecond)
    {
        for (var start = Clock.Now; (label.Typed = 1 + (int)((Clock.Now - start) * charactersPerSecond)) < label.VisibleCount;)
            yield return null;
        label.Typed = null;
    }

    /// <summary>In Chinese, the version of that name if there is one.</summary>
    public static Sprite? Portrait(string name) => Find(HerPortrait.InClothes(name));

    protected override void OnDeactivate()
    {
        TyperTask.Stop();
        IsAutoNext = false;
    }

    private static Sprite? Find(string name) =>
        (LocalizationManager.Instance.CurLanguage.IsChinese() ? SpriteAltasManager.Find(name + CompatibleImage.Harmonious_Suffix) : null)
        ?? SpriteAltasManager.Find(name) ?? SpriteAltasManager.Find("Unknown");

    private IEnumerator Typer(float totalTime)
    {
        ContentText.Content = _TypingText;
        yield return Type(ContentText, totalTime != 0 ? ContentText.VisibleCount / totalTime : LocalizationManager.Instance.TypeSpeed);
        (NextDialogMark.Active, typedAt) = (!IsAutoNext, Clock.Now);
    }
}
