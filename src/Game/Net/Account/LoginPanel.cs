/*
 * Checks what the player typed before a request goes out, and mirrors the state of the sign-in on
 * the controls. The clicks are wired once at creation; those that sign in hand over to Login or
 * PlatformHelper, and the panel keeps no result itself. Every frame it reads from Login whether an
 * answer is awaited or an error stands, and sets the controls by that. Asking for a code also
 * starts a countdown, which the same frame step runs down and which keeps that button off.
 */
using Duskwharf.Brask;
using Duskwharf.Brask.NetWork;
using Duskwharf.Brask.Utilities;
using Duskwharf.GameBase;

namespace Duskwharf;

/// <summary>Signs the player in: by phone number and code, or by the account of the host platform, as the channel has it.</summary>
[Needs("Text", In = "templates/ErrorMsg.xml")]
public sealed class LoginPanel : Component
{
    private const int PhoneLength = 11;
    private const int LongestMessage = 120;
    private const float SecondsBetweenCodes = 60, DarkAlpha = 0.5f;
    private const string PhoneBind = "PHONE_";

    public required InputField m_PhoneNumInput, m_CodeInput;
    public required Button m_LoginButton, m_HostLoginButton, m_HostForeignLoginButton, m_GetCode;
    public required Button m_UserAgreement, m_PrivacyPolicy, m_CloseLoginPanelButton;

    /// <summary>Asks a back end again that has not answered.</summary>
    public required Button TryAgain;

    public required Button Quit;

    /// <summary>Says that an answer is awaited.</summary>
    public required SceneObject Waiting;

    /// <summary>The player agrees to both documents.</summary>
    public required Toggle m_UserAgreementToggle;

    /// <summary>The two documents. Each closes itself.</summary>
    public required SceneObject m_UserAgreementPanel, m_PrivacyPolicyPanel;

    /// <summary>The controls of each channel.</summary>
    public required SceneObject m_PhonePanel, m_HostPanel, m_HostForeignPanel;

    private SceneObject? m_ErrorMsg;
    private bool m_IsSendingColdDown;
    /// <summary>
    /// The seconds left, and the part of the current second that has passed. A part of exactly 0
    /// also means that the label is due for a new number.
    /// </summary>
    private float m_ColdDownTime, m_Time;

    /// <summary>Whether the player may leave without signing in.</summary>
    [NotData]
    public bool m_IsOpenCloseButton { get; set; }

    private string CodeLabel
    {
        set => m_GetCode.Object.GetBelow<Text>()?.Content = value;
    }

    /// <summary>
    /// The countdown starts once the request is out, not when the reply comes, so a refused request
    /// costs the full 60 seconds too. A number of the wrong length returns earlier and costs
    /// nothing.
    /// </summary>
    public void GetCode()
    {
        HideErrMsg();
        if (m_PhoneNumInput.Text.Length != PhoneLength)
        {
            ShowErrMsg("请输入正确的手机号码");
            return;
        }
        Promise<ResMsg>.Resolve(HttpLogic.instance.SendPhoneCode(0, m_PhoneNumInput.Text), this).Then(reply =>
        {
            Debugger.Log(reply.ret == 0 ? "####Send OK!" : $"####Send Error! :{reply.errInfo}");
            if (reply.ret != 0)
                ShowErrMsg(reply.errInfo!);
        });
        (m_IsSendingColdDown, m_ColdDownTime) = (true, SecondsBetweenCodes);
    }

    public void LoginButton()
    {
        HideErrMsg();
        // The first check that fails picks the message: with the box unticked and a number of 10
        // characters, only the agreement is mentioned.
        var wrong = !m_UserAgreementToggle.IsOn ? "请阅读并同意《用户协议》和《隐私政策》"
            : m_PhoneNumInput.Text.Length != PhoneLength ? "请输入正确的手机号码"
            : m_CodeInput.Text == "" ? "您输入的验证码有误，请您重新输入"
            : null;
        if (wrong is null)
            Login.Instance?.SignIn(PhoneBind, m_PhoneNumInput.Text, "", new() { ["value"] = m_CodeInput.Text });
        else
            ShowErrMsg(wrong);
    }

    public void HostLoginButton() => PlatformHelper.instance.Login(AppInfo.DomesticHost);

    public void HostForeignLoginButton() => PlatformHelper.instance.Login(AppInfo.ForeignHost);

    public void CloseLoginPanel() => Login.Instance?.CloseLoginPanel();

    public void SwitchPanelOut() => Login.Instance?.SwitchPanelOut();

    /// <summary>
    /// Replaces the message before it, and drops the new one while the panel is hidden. A text of
    /// 130 characters is cut to its first 120 and an ellipsis.
    /// </summary>
    public void ShowErrMsg(string message)
    {
        HideErrMsg();
        if (!Object.ActiveInScene || (m_ErrorMsg = Utility.MakeView("ErrorMsg", Object)) is null)
            return;
        m_ErrorMsg.Need<ErrorMsg>().Stay();
        var label = m_ErrorMsg.GetBelow<Text>()!;
        (label.Tags, label.Content) = (false, message.Length > LongestMessage ? message[..LongestMessage] + "…" : message);
    }

    protected override void OnCreate()
    {
        foreach (var (button, act) in new (Button, Action)[]
        {
            (m_LoginButton, LoginButton),
            (m_GetCode, GetCode),
            (m_HostLoginButton, HostLoginButton),
            (m_HostForeignLoginButton, HostForeignLoginButton),
            (m_CloseLoginPanelButton, CloseLoginPanel),
            (TryAgain, () => Login.Instance?.TryAgain()),
            (Quit, App.Quit),
            (m_UserAgreement, () => m_UserAgreementPanel.Active = true),
            (m_PrivacyPolicy, () => m_PrivacyPolicyPanel.Active = true),
        })
        {
            button.Clicked.Add(act);
        }
        (SceneObject Group, int Channel)[] groups = [(m_HostPanel, AppInfo.DomesticHost), (m_PhonePanel, AppInfo.DomesticPhone), (m_HostForeignPanel, AppInfo.ForeignHost)];
        // When this is false, the three groups keep the state they already have.
        if (PlatformHelper.IsUsingLoginFunc())
            Array.ForEach(groups, one => one.Group.Active = one.Channel == AppInfo.iAgentID);
    }

    // Whoever signs in now need not be who did before.
    protected override void OnActivate()
    {
        // A running countdown is not reset here, so reopening the panel does not free the code
        // button early.
        HideErrMsg();
        m_PhoneNumInput.Text = m_CodeInput.Text = "";
        m_UserAgreementToggle.IsOn = false;
        // Read only on activation, so m_IsOpenCloseButton must be set before the panel is shown.
        m_CloseLoginPanelButton.Object.Active = m_IsOpenCloseButton;
        FollowServer();
    }

    protected override void OnFrame()
    {
        FollowServer();
        if (!m_IsSendingColdDown)
            return;
        if (m_Time == 0)
            CodeLabel = $"{m_ColdDownTime}s";
        // What exceeds a full second is dropped: steps of 0.4 give 0.4, 0.8, 1.2 and then 0, so
        // the countdown can last somewhat longer than 60 seconds.
        m_Time += Clock.Step;
        if (m_Time < 1)
            return;
        (m_Time, m_ColdDownTime) = (0, m_ColdDownTime - 1);
        if (m_ColdDownTime > 0)
            return;
        m_IsSendingColdDown = false;
        CodeLabel = "获取验证码";
    }

    private void FollowServer()
    {
        // Without a Login instance, neither waiting nor an error is shown.
        var isWaiting = Login.Instance is { IsWaiting: true };
        if (isWaiting)
            HideErrMsg();
        Waiting.Active = isWaiting;
        TryAgain.Object.Active = !isWaiting && Login.Instance is { IsShowError: true };
        Enable(m_LoginButton, !isWaiting);
        Enable(m_HostLoginButton, !isWaiting);
        Enable(m_GetCode, !isWaiting && !m_IsSendingColdDown);
    }

    private static void Enable(Button button, bool isOfUse)
    {
        button.Interactable = isOfUse;
        button.Object.Need<CanvasGroup>().Alpha = isOfUse ? 1 : DarkAlpha;
    }

    private void HideErrMsg()
    {
        // The field keeps its reference after the destroy, so this test prevents a second one.
        if (Is.Alive(m_ErrorMsg))
            m_ErrorMsg.Destroy();
    }
}
