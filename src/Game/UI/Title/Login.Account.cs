using Duskwharf.Brask;
using Duskwharf.Brask.NetWork;
using Duskwharf.GameBase;

namespace Duskwharf;

// Only on the channels with accounts. Every panel here may be absent from the scene.
public sealed partial class Login
{
    private const float WelcomeSeconds = 3;
    private static readonly string[] dateParts = ["Day", "Month", "Year"];

    /// <summary>The sign-in panel. The menu waits until it has closed.</summary>
    public SceneObject? LoginPanel_;

    /// <summary>The welcome banner, with a "WelcomeText" below it.</summary>
    public Animator? SwitchPanel;

    public INoticePanel? NoticePanel_;
    public SceneObject? ErrorPanel;
    public LittleGameVirtualButton? NoticeButton_;

    private List<NoticeInfo> m_NoticeInfos = [];
    private bool IsShowLogin, IsGettingNetwork, IsShowError;

    private static bool IsDomestic => PlatformHelper.IsUsingOtherFunc();

    public void SwitchPanelIn()
    {
        SwitchPanel?.Play("SwitchPanelIn");
        var name = AppInfo.iAgentID switch
        {
            AppInfo.DomesticPhone => Masked(Secrets.GetText("openId")),
            AppInfo.DomesticHost => Stored.GetText("userName"),
            _ => null,
        };
        if (name is not null)
            Scene.Find("WelcomeText")?.Get<Text>()?.Content = "欢迎回来，" + name;
    }

    public void SwitchPanelOut() => SwitchPanel?.Play("SwitchPanelOut");

    public void OpenNoticeView() => NoticePanel_?.UpdateNotice(m_NoticeInfos);

    /// <param name="userInfo">The host's account id and display name, joined by a semicolon.</param>
    public void OnLoginSuccess(string userInfo) => LoginPanel_?.Active = false;

    private static string Masked(string phoneNumber) => string.Concat([.. phoneNumber.Take(3), .. "*****", .. phoneNumber.Skip(8)]);

    private void StartAccount()
    {
        if (!PlatformHelper.IsUsingLoginFunc())
            return;
        IsShowLogin = !PlatformHelper.instance.CheckLogin();
        if (!IsDomestic)
            return;
        (IsGettingNetwork, IsShowError) = (true, false);
        var server = HttpLogic.instance;
        server.GetParams(["gameLimitTime"]).Then(OnServerDate);
        server.GetNotice().Then(OnNotices);
        if (Secrets.GetText("userToken") is not "" and var token)
            server.SendUserLogin(Secrets.GetInt("userId"), token, Secrets.GetText("openId")).Then(reply => IsShowLogin = reply.ret != 0);
        else
            IsShowLogin = true;
    }

    private void OnServerDate(DynamicParamRes reply)
    {
        (IsGettingNetwork, IsShowError) = (false, reply.ret != 0);
        Log.Info(IsShowError ? "##############" + reply.errInfo : "serverTime" + reply.param.serverTime);
        if (IsShowError)
            return;
        var today = TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeSeconds(reply.param.serverTime), Clock.Source.LocalTimeZone);
        foreach (var (part, number) in dateParts.Zip([today.Day, today.Month, today.Year]))
            Stored.SetInt("Now" + part, number);
    }

    private void OnNotices(NoticeRes reply)
    {
        Log.Info(reply.ret == 0 ? "#### GetNotice OK!" : "####" + reply.errInfo);
        if (reply.ret == 0)
            m_NoticeInfos = reply.noticelist;
    }

    private IEnumerator WaitForNetwork()
    {
        while (IsGettingNetwork)
        {
            Debugger.Log("等待网络中");
            yield return null;
        }
        ErrorPanel?.Active = IsShowError;
    }

    private void Greet()
    {
        if (IsShowLogin)
        {
            LoginPanel_?.Active = true;
        }
        else if (IsDomestic)
        {
            SwitchPanelIn();
            Later(WelcomeSeconds, SwitchPanelOut);
            ShowNoticePanelPerDay();
        }
    }

    private void ShowNoticePanelPerDay()
    {
        if (dateParts.All(part => Stored.GetInt("Now" + part) == Stored.GetInt("LastNotice" + part)))
            return;
        OpenNoticeView();
        foreach (var part in dateParts)
            Stored.SetInt("LastNotice" + part, Stored.GetInt("Now" + part));
    }
}

/// <summary>The list of the server's notices. It shows itself when it is given them.</summary>
public interface INoticePanel
{
    void UpdateNotice(List<NoticeInfo> notices);
}
