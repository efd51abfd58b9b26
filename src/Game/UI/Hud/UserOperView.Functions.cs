/*
 * Runs the function menu of the HUD and the redeeming of codes in its help view. InitFunction
 * binds each entry once to the view it opens and gives the two confirm views their buttons. After
 * that OpenFunction and CloseFunction play the menu's animations and switch areFunctionsClickable,
 * which each entry checks when clicked. UpdateMarks sets the "New" marks from the current state,
 * and the HUD repeats it in every frame of browsing.
 */
using Duskwharf.GameBase;

namespace Duskwharf;

/// <summary>What the domestic channel's help view needs. It belongs to a build, not to the code.</summary>
public sealed class HelpSettings
{
    public const string Path = "Config/HelpSettings";

    /// <summary>Separated by commas.</summary>
    public string RedeemCodes = "";

    /// <summary>Of the outside account at which players get them.</summary>
    public string AccountName = "";
}

// The menu that opens the other views.
[Needs("Function/Function/Archive/Button/ClickRect", "Function/Function/Archive/New", "Function/Function/FileSystem/Button/ClickRect", "Function/Function/FileSystem/New")]
[Needs("Function/Function/Setting/Button/ClickRect", "Function/Function/Setting/New", "Function/Function/Home/Button/ClickRect", "Function/Function/Home/New")]
[Needs("Function/Function/NoteBook/Button/ClickRect", "Function/Function/NoteBook/New", "Function/Function/Achievement/Button/ClickRect", "Function/Function/Achievement/New")]
[Needs("Function/Function/Help/Button/ClickRect", "Function/Function/Help/New", "Function/Function/Album/Button/ClickRect", "Function/Function/Album/New")]
public sealed partial class UserOperView
{
    public const string HelpMarkKey = "ShowHelpBtnNewPoint";

    private const int RedeemAchievement = 76;

    public required InputField m_CodeInput;
    public AudioSource? AudioItemChoose;

    private bool areFunctionsClickable;

    /// <summary>
    /// Without the resource both texts are empty, so CodeExchange refuses every code.
    /// </summary>
    private static HelpSettings Help => Resources.Load<HelpSettings>(HelpSettings.Path) ?? new();

    private Animator FunctionAni => field ??= Object.Need<Animator>("Function/Function");

    private LittleGameExitView BackHomeConfirmView => Object.Need<LittleGameExitView>("BackHomeConfirmView");

    private LittleGameExitView HelpView => Object.Need<LittleGameExitView>("HelpView");

    public void CodeExchange()
    {
        // The match is exact, so a space beside a comma belongs to the code. Empty entries are
        // dropped; otherwise "A,,B" would accept an empty input.
        if (!Help.RedeemCodes.Split(',', StringSplitOptions.RemoveEmptyEntries).Contains(m_CodeInput.Text))
        {
            ShowErrMsg("您输入的兑换码有误请重新输入");
            return;
        }
        // Only an accepted code is cleared; a wrong one stays in the field to be corrected.
        m_CodeInput.Text = "";
        if (AchievementManager.Instance.IsGetAchieve(RedeemAchievement))
            ShowErrMsg("您已经获取此成就！");
        else
            AchievementManager.Instance.UnlockAchievement(RedeemAchievement);
    }

    public void ShowErrMsg(string text) => Utility.MakeView("ErrorMsg", Object)?.GetBelow<Text>()?.Content = text;

    private void InitFunction()
    {
        // An entry whose view the scene does not have is not shown.
        var isDomestic = PlatformHelper.IsUsingOtherFunc();
        // The instance is looked up here, once. A null action makes Bind hide the entry.
        Bind("Archive", LoadView.Instance is { } saves ? saves.Show : null);
        Bind("FileSystem", FileSystemView.Instance is { } files ? files.Open : null);
        Bind("Setting", SettingView.Instance is { } settings ? settings.Show : null);
        Bind("Home", BackHomeConfirmView.Open);
        Bind("NoteBook", NoteBookSystemManager.Instance is { } notebook ? notebook.Open : null);
        Bind("Achievement", GameAchievementSystem.Instance is { } achievements ? achievements.Open : null);
        Bind("Help", isDomestic ? OnHelpBtnClick : null);
        Bind("Album", isDomestic && AlbumSystemView.Instance is { } album ? album.Open : null);

        BackHomeConfirmView.SetPositiveBtnAction(GoHome);
        BackHomeConfirmView.SetNegativeBtnAction(BackHomeConfirmView.Hide);
        HelpView.SetPositiveBtnAction(() => App.Clipboard = Help.AccountName);
        HelpView.SetNegativeBtnAction(HelpView.Hide);
        HelpView.SetThirdBtnAction(CodeExchange);
    }

    private void Bind(string entry, Action? open)
    {
        var button = FunctionAni.Object.Need<UIButton>($"{entry}/Button");
        // The button's parent is the whole entry, so its mark disappears with it.
        button.Object.Parent!.Active = open is not null;
        button.SetNotUpdate(true);
        // The flag is read at the click, not at binding, so one listener serves for every opening
        // and closing of the menu.
        button.AddListerner(() =>
        {
            if (!areFunctionsClickable)
                return;
            AudioItemChoose?.Play();
            open?.Invoke();
        });
    }

    private void OpenFunction()
    {
        FunctionAni.Object.Active = areFunctionsClickable = true;
        FunctionAni.Play("Open");
        UpdateMarks();
    }

    // "Close" switches the menu off as it ends.
    private void CloseFunction()
    {
        // Panels are also closed after choosing an item for a place, when the menu was never
        // opened. Then there is nothing to animate.
        if (FunctionAni.IsIn("Open") || FunctionAni.IsIn("OpenDef"))
            FunctionAni.Play("Close");
        // Clicks are refused from here on, while the closing animation may still show the entries.
        BackHomeConfirmView.Object.Active = HelpView.Object.Active = areFunctionsClickable = false;
    }

    /// <summary>
    /// While an item's details are shown, neither the entries nor the close button answer; hiding
    /// them gives both back.
    /// </summary>
    private void OnItemInfoViewShowHide(bool isShown) => (areFunctionsClickable, CloseButton.IsLoseControl) = (!isShown, isShown);

    private void UpdateMarks()
    {
        var menu = FunctionAni.Object;
        menu.Need("FileSystem/New").Active = FileSystemView.Instance is { IsHaveNewFiles: true };
        menu.Need("Achievement/New").Active = GameAchievementSystem.Instance is { HaveNewAchievement: true };
        // Needs the domestic channel, a stored 1 and the achievement still missing. Opening help
        // stores -1, so the mark goes at the next update.
        menu.Need("Help/New").Active =
            PlatformHelper.IsUsingOtherFunc() && Stored.GetInt(HelpMarkKey) == 1 && !AchievementManager.Instance.IsGetAchieve(RedeemAchievement);
    }

    private void OnHelpBtnClick()
    {
        Stored.SetInt(HelpMarkKey, -1);
        HelpView.Open();
    }

    private void GoHome()
    {
        // Closing the HUD releases the pause it holds on game time, so this comes before leaving.
        UIManager.Instance!.HideCurUI();
        Main.Instance!.LeaveForStartScene();
    }
}
