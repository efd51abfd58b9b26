namespace Duskwharf;

/// <summary>For a clue that cannot be got at with the lens alone.</summary>
public sealed class InquiryItemView : ItemChoice
{
    private const string WrongItem = "道具使用错误!";

    /// <summary>Of <see cref="WrongItem"/>, in the player's language.</summary>
    [RefersTo<LocalizationDefineDefine>] public int WrongItemText;

    private static InquirySystemManager Manager => InquirySystemManager.Instance!;

    public override void Hide()
    {
        var wasOpen = IsOpen;
        base.Hide();
        if (!wasOpen)
            return;
        Manager.PatternIcon.Object.Active = true;
        Manager.GameCursor.Status = InquiryGameCursor.CursorStatus.Inquiry;
    }

    protected override void OnOpened()
    {
        base.OnOpened();
        Manager.PatternIcon.Object.Active = false;
        Manager.GameCursor.Status = InquiryGameCursor.CursorStatus.Original;
    }

    protected override void Refuse()
    {
        Debugger.Log(WrongItem);
        Manager.Tip.Show(WrongItemText);
    }
}
