using Duskwharf.Brask;
using Duskwharf.Brask.NetWork;
using Duskwharf.Brask.Utilities;
using Duskwharf.GameBase;

namespace Duskwharf;

// Only on the channels with accounts. Every panel here may be absent from the scene.
public sealed partial class Login
{
    private const float WelcomeSeconds = 3, SecondsWithoutWord = 1;
    private const int NoAnswer = 11002112, NoAccount = 11002114;
    private static readonly string[] dateParts = ["Day", "Month", "Year"];

    /// <summary>The sign-in panel. The menu waits until it has closed.</summary>
    public LoginPanel? LoginPanel_;

    /// <summary>The welcome banner, with a "WelcomeText" below it.</summary>
    public Animator? SwitchPanel;

    public NoticePanel? NoticePanel_;
    public SceneObject? ErrorPanel;
    public LittleGameVirtualButton? NoticeButton_;

    /// <summary>Signs out and in again.</summary>
    public Button? SwitchButton;

    private List<NoticeInfo?>? m_NoticeInfos;
    private bool IsShowLogin, IsGettingNetwork, isSigningIn;
    private string? refusal;

    /// <summary>The back end has been asked for something without which nobody can go on.</summary>
    public bool IsWaiting => IsGettingNetwork || isSigningIn;

    /// <summary>It has not answered, so it may be worth another try.</summary>
    public bool IsShowError { get; private set; }

    private static bool IsDomestic => PlatformHelper.IsUsingOtherFunc();

    public void SwitchPanelIn()
    {
        SwitchPanel?.Play("SwitchPanelIn");
        var name = AppInfo.iAgentID switch
        {
            AppInfo.DomesticPhone => Masked(Account.OpenId),
            AppInfo.DomesticHost => Stored.GetText("userName"),
            _ => null,
        };
        if (name is not null)
            Scene.Find("WelcomeText")?.Get<Text>()?.Content = "欢迎回来，" + name;
    }

    public void SwitchPanelOut() => SwitchPanel?.Play("SwitchPanelOut");

    public void OpenNoticeView() => ShowNotices(m_NoticeInfos);

    /// <param name="userInfo">The host's account id, its display name and, where the host gives one, its proof, joined by semicolons.</param>
    public void OnLoginSuccess(string userInfo)
    {
        if (!IsDomestic)
        {
            CloseLoginPanel();
            return;
        }
        var parts = userInfo.Split(';');
        Stored.SetText("userName", parts.ElementAtOrDefault(1) ?? "");
        SignIn(AppInfo.bindName, parts[0], parts.ElementAtOrDefault(2) ?? "", extend: null);
    }

    public void OnLoginFail() => Tell(LocalizationManager.Instance.GetCurLocal(NoAccount));

    /// <summary>Hides the sign-in panel and lets the menu come.</summary>
    public void CloseLoginPanel()
    {
        LoginPanel_?.Object.Active = false;
        Messenger.Broadcast(Messenger.ShowLoginButtons);
    }

    /// <summary>Proves who the player is, signs in, greets, and shows the notices.</summary>
    public void SignIn(string bindType, string openId, string token, Dictionary<string, object>? extend)
    {
        var server = HttpLogic.instance;
        (isSigningIn, IsShowError) = (true, false);
        Ask(server.SendUserAuth(bindType, openId, token, extend)).Then(reply =>
        {
            if (reply.ret != 0)
                return Stop<UserLoginRes>(reply);
            Debugger.Log("#### Auth OK!");
            Account.Keep(reply);
            return server.SendUserLogin(reply.userId, reply.userToken ?? "", reply.openId ?? "");
        }).Then(reply =>
        {
            if (reply.ret != 0)
                return Stop<NoticeRes>(reply);
            Debugger.Log("#### Login OK!");
            isSigningIn = false;
            Welcome();
            CloseLoginPanel();
            return server.GetNotice();
        }).Then(reply =>
        {
            if (!NoteNotices(reply))
                return;
            ShowNotices(reply.noticelist);
            MarkNoticeDay();
        });

        Promise<T> Stop<T>(ResMsg reply)
        {
            Debugger.Log($"####{reply.errInfo}");
            (isSigningIn, IsShowError) = (false, reply.IsMissing);
            Tell(reply.errInfo);
            return Promise<T>.Terminate();
        }
    }

    /// <summary>Asks the back end once more for what it did not answer.</summary>
    public void TryAgain()
    {
        AskServer();
        Routines.Run(Hear(), this);

        // Unless she has said "not now" meanwhile.
        IEnumerator Hear()
        {
            yield return Wait.Until(() => !IsWaiting);
            if (LoginPanel_ is { Object.Active: true })
                Greet();
        }
    }

    /// <summary>Signs the account out and asks for another one.</summary>
    public void SwitchUser()
    {
        Debugger.Log("SwitchUser");
        PlatformHelper.instance.Logout(AppInfo.iAgentID);
        Account.Forget();
        SwitchPanelOut();
        NoticePanel_?.CloseNoticePanel();
        LoginButtonsParent.Active = false;
        LoginPanel_?.m_IsOpenCloseButton = true;
        LoginPanel_?.Object.Active = true;
    }

    private static string Masked(string phoneNumber) => string.Concat([.. phoneNumber.Take(3), .. "*****", .. phoneNumber.Skip(8)]);

    private void StartAccount()
    {
        if (!PlatformHelper.IsUsingLoginFunc())
            return;
        IsShowLogin = !PlatformHelper.instance.CheckLogin();
        if (IsDomestic)
            AskServer();
    }

    // Nobody is signed in before the back end has said so.
    private void AskServer()
    {
        (IsShowLogin, IsGettingNetwork, isSigningIn, IsShowError, refusal) = (true, true, Account.Token != "", false, null);
        var server = HttpLogic.instance;
        Ask(server.GetParams(["gameLimitTime"])).Then(OnServerDate);
        Ask(server.GetNotice()).Then(reply => m_NoticeInfos = NoteNotices(reply) ? reply.noticelist : []);
        if (isSigningIn)
            Ask(server.SendUserLogin(Account.UserId, Account.Token, Account.OpenId)).Then(OnKnownUser);
    }

    private void OnKnownUser(UserLoginRes reply)
    {
        (isSigningIn, IsShowLogin, refusal) = (false, reply.ret != 0, reply.errInfo);
        IsShowError |= reply.IsMissing;
    }

    // A reply that comes after the title has gone reaches nobody.
    private Promise<T> Ask<T>(Promise<T> reply) => Promise<T>.Resolve(reply, this);

    private static bool NoteNotices(NoticeRes reply)
    {
        Log.Info(reply.ret == 0 ? "#### GetNotice OK!" : $"####{reply.errInfo}");
        return reply.ret == 0;
    }

    private void OnServerDate(DynamicParamRes reply)
    {
        IsGettingNetwork = false;
        if (reply is not { ret: 0, param: not null })
        {
            IsShowError = true;
            Log.Info($"##############{reply.errInfo}");
            return;
        }
        Log.Info($"serverTime{reply.param!.serverTime}");
        var today = TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeSeconds(reply.param.serverTime), Clock.Source.LocalTimeZone);
        foreach (var (part, number) in dateParts.Zip([today.Day, today.Month, today.Year]))
            Stored.SetInt("Now" + part, number);
    }

    // A short wait is not worth a word. In a longer one the sign-in panel says what she waits for.
    private IEnumerator MeetServer()
    {
        for (var since = Clock.Now; IsWaiting; Debugger.Log("等待网络中"))
        {
            if (Clock.Now - since > SecondsWithoutWord)
                LoginPanel_?.Object.Active = true;
            yield return null;
        }
        Greet();
    }

    private void Greet()
    {
        SwitchButton?.Object.Active = PlatformHelper.IsUsingLoginFunc();
        if (IsShowLogin)
        {
            LoginPanel_?.Object.Active = true;
            Tell(IsShowError ? LocalizationManager.Instance.GetCurLocal(NoAnswer) : refusal);
            return;
        }
        if (LoginPanel_ is { Object.Active: true })
            CloseLoginPanel();
        if (!IsDomestic)
            return;
        if (Is.Alive(ErrorPanel))
            ErrorPanel.Active = IsShowError;
        Welcome();
        ShowNoticePanelPerDay();
    }

    private void Tell(string? trouble)
    {
        if (trouble is not (null or ""))
            LoginPanel_?.ShowErrMsg(trouble);
    }

    private void Welcome()
    {
        SwitchPanelIn();
        Later(WelcomeSeconds, SwitchPanelOut);
    }

    private void ShowNotices(List<NoticeInfo?>? notices)
    {
        NoticePanel_?.Object.Active = true;
        NoticePanel_?.UpdateNotice(notices);
    }

    private void ShowNoticePanelPerDay()
    {
        if (dateParts.All(part => Stored.GetInt("Now" + part) == Stored.GetInt("LastNotice" + part)))
            return;
        OpenNoticeView();
        MarkNoticeDay();
    }

    private static void MarkNoticeDay()
    {
        foreach (var part in dateParts)
            Stored.SetInt("LastNotice" + part, Stored.GetInt("Now" + part));
    }
}
