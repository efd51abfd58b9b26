namespace Duskwharf.ChapterProcessUI;

/// <summary>The closing words of the current chapter, and the way to the title.</summary>
public sealed class EndView : ChapterProcessCtrlView
{
    public required Text EndTip;

    public override ViewType ViewType => ViewType.End;

    protected override void SetConfigData(int configDataID)
    {
        var chapter = DataConfigContainer.Tables.GetChapterByID(PlayerSys.Instance.Archive?.CurrentChapterID ?? 0);
        EndTip.Content = LocalizationManager.Instance.GetCurLocal(chapter?.EndTip ?? 0);
    }

    protected override void SetButtonOnclickAction() => _ButtonList[0].SetOnClickAction(static () => Main.Instance!.BackToStartScene());
}
