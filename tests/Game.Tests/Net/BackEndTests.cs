/*
 * Drives the game's client through headless sessions against a real Server, or a ScriptedServer
 * where the fault lies below the messages. Replies take real time, while the client's time limit
 * counts game time, so Await and Answer keep the two clocks apart. A server address must be stored
 * before the request that uses it: Client does so within a running session, MeetTheSignIn before
 * the game starts. The sign-in tests open several sessions in turn on one data folder, so that
 * what one session stores is there for the next.
 */
using System.Diagnostics;
using System.Net;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Duskwharf.BackEnd;
using Duskwharf.Brask;
using Duskwharf.Brask.NetWork;
using Duskwharf.Brask.Utilities;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Net;

/// <summary>The game's client against a real server, on this machine.</summary>
public sealed class BackEndTests : IDisposable
{
    /// <summary>
    /// NetError is expected for a refused certificate, a timeout, a malformed reply and a game with
    /// no server set, so a player sees one text for them all.
    /// </summary>
    private const string Phone = "13800138000", NetError = "网络错误，请稍后再试";

    private readonly TempFolder data = new();
    /// <summary>
    /// Desk reports a message here before its reply goes out, so once an answer has arrived its
    /// line can be read.
    /// </summary>
    private readonly List<string> told = [];

    public void Dispose() => data.Dispose();

    /// <summary>Lets real time pass, and no game time, until every request has its answer; then the answers reach their callers.</summary>
    private static void Await(HeadlessSession e)
    {
        // Stepping by zero lets frames deliver replies without bringing the client's twenty-second
        // limit nearer, however slow the machine is.
        for (var waited = Stopwatch.StartNew(); HttpLogic.instance.Outstanding > 0; e.Step(0))
        {
            Assert.True(waited.Elapsed < TimeSpan.FromMinutes(1), "A request has no answer.");
            Thread.Sleep(1);
        }
        // A callback that runs in these steps may send a further request, which is not waited for
        // here. Callers that expect such a chain call Await once for each link.
        e.Run(12);
    }

    /// <summary>
    /// Listens before it waits, and collects into a list so that a promise that answers twice fails
    /// as surely as one that never does.
    /// </summary>
    private static T Answer<T>(HeadlessSession e, Promise<T> promise)
    {
        var answers = new List<T>();
        promise.Then(answers.Add);
        Await(e);
        return Assert.Single(answers);
    }

    /// <summary>
    /// Stored belongs to the running session, so callers open one first. Both keys are written each
    /// time, so no earlier fallback stays in force.
    /// </summary>
    private static HttpLogic Client(string main, string fallback = "")
    {
        Stored.SetText(HttpLogic.MainKey, main);
        Stored.SetText(HttpLogic.SlaveKey, fallback);
        return HttpLogic.instance;
    }

    /// <summary>
    /// The certificate signs itself, so putting it into TrustedRoots is enough to make it trusted.
    /// </summary>
    private static X509Certificate2 Certificate(string name)
    {
        using var key = ECDsa.Create();
        var request = new CertificateRequest($"CN={name}", key, HashAlgorithmName.SHA256);
        var names = new SubjectAlternativeNameBuilder();
        // A client that connects to a numeric address compares it with the IP entries of a
        // certificate, so the same digits stored as a DNS name would not match.
        if (IPAddress.TryParse(name, out var address))
            names.AddIpAddress(address);
        else
            names.AddDnsName(name);
        request.CertificateExtensions.Add(names.Build());
        // A day on either side of now keeps the certificate valid for as long as a test runs.
        return request.CreateSelfSigned(DateTimeOffset.Now.AddDays(-1), DateTimeOffset.Now.AddDays(1));
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void EveryMessageIsAnswered(bool isSafe, bool isSigned)
    {
        const string Key = "abcdefghijklmnop";
        using var certificate = Certificate("127.0.0.1");
        using var server = new Server(new Desk(told.Add), certificate: isSafe ? certificate : null, signingKey: isSigned ? Key : null);
        using var e = Bare();
        SSLHttp.TrustedRoots = [certificate];
        Secrets.SetText(HttpLogic.SigningKey, Key);
        var client = Client(server.Address);
        // The client signs just when the server was given the key, so both ends agree in each of
        // the three cases.
        client.Cryptor!.EnableCrypt(isSigned);

        Assert.InRange(Answer(e, client.GetParams(["gameLimitTime"])).param!.serverTime, 1_700_000_000, int.MaxValue);
        Assert.Equal(3, Answer(e, client.GetNotice()).noticelist!.Count);
        // The code is the right one, but none has been sent to this phone yet, so it is refused.
        // The same call succeeds below, after SendPhoneCode.
        Assert.Equal("验证码不正确", $"{Answer(e, client.SendUserAuth("PHONE_", Phone, "", new() { ["value"] = Desk.Code })).errInfo}");
        Assert.Equal(0, Answer(e, client.SendPhoneCode(0, Phone)).ret);
        var proof = Answer(e, client.SendUserAuth("PHONE_", Phone, "", new() { ["value"] = Desk.Code }));
        Assert.Equal((0, Phone), (proof.ret, proof.openId));
        // The user's number alone does not let anyone in: a wrong token gives 1, and the token
        // from the proof gives 0.
        Assert.Equal(1, Answer(e, client.SendUserLogin(proof.userId, "guessed", Phone)).ret);
        Assert.Equal(0, Answer(e, client.SendUserLogin(proof.userId, proof.userToken!, Phone)).ret);
        Assert.Equal(0, Answer(e, client.RecordUserLog(proof.userId, LogType.PlayerDead, 76, "12,-3")).ret);
        Assert.Equal("RECORD_USER_LOG: user 1 failed in event 76, at 12,-3", told[^1]);
        // Neither the phone number nor the token may reach the log, even though both have just
        // been sent.
        Assert.DoesNotContain(e.Log.Entries, entry => entry.ToString().Contains(Phone) || entry.ToString().Contains(proof.userToken!));
    }

    [Fact]
    public void AFailureIsReportedWithItsPlace()
    {
        const int DownTheHatch = 11070032;
        using var server = new Server(new Desk(told.Add));
        // The position 3.4 appears in the report as the whole number 3, and the user is 0 because
        // nobody has signed in.
        using var e = Start().In(PowerHouse).At(3.4f);
        (AppInfo.iAgentID, _) = (AppInfo.DomesticPhone, Client(server.Address));
        e.Push(DownTheHatch);
        Await(e);
        Assert.Equal([$"RECORD_USER_LOG: user 0 failed in event {DownTheHatch}, at 3,0"], told);
    }

    /// <summary>
    /// Each case breaks one condition and keeps the other: a trusted certificate for the wrong
    /// host, then the right host without trust. Either alone must stop the request.
    /// </summary>
    [Theory]
    [InlineData("another.example", true)]
    [InlineData("127.0.0.1", false)]
    public void ACertificateMustNameTheHostAndBeTrusted(string name, bool isTrusted)
    {
        using var certificate = Certificate(name);
        using var server = new Server(new Desk(told.Add), certificate: certificate);
        using var e = Bare();
        SSLHttp.TrustedRoots = isTrusted ? [certificate] : null;
        Assert.Equal(NetError, $"{Answer(e, Client(server.Address).GetNotice()).errInfo}");
        // The client gave up before sending its message, so Desk has heard nothing.
        Assert.Empty(told);
    }

    [Fact]
    public void AFirstServerThatIsDownIsReplacedByTheSecond()
    {
        using var server = new Server(new Desk(told.Add));
        using var e = Bare();
        Assert.Equal(0, Answer(e, Client(ScriptedServer.Nobody(), server.Address).GetNotice()).ret);
        // A single line shows that the second server was asked once, not once for each attempt.
        Assert.Equal(["GET_NOTICE_MSG: the notices"], told);
    }

    [Fact]
    public void ASlowServerIsLeftAloneAfterTwentySecondsAndNoFrameWaits()
    {
        using var left = new ManualResetEventSlim();
        using var server = new ScriptedServer((stream, _) =>
        {
            try
            {
                // The offset stays 0, so the server sends the first letter over and over, every
                // five milliseconds. Bytes keep coming but the head never ends, so a limit on
                // silence would not help; only a limit on the whole request does.
                for (var drip = "HTTP/1.1 200 OK\r\n\r\n"u8.ToArray(); ; Thread.Sleep(5))
                    stream.Write(drip, 0, 1);
            }
            catch (IOException)
            {
                // Writing fails once the client has closed its end, which is how the test learns
                // that the connection was dropped.
                left.Set();
            }
        });
        using var e = Bare();
        var answers = new List<ResMsg>();
        Client(server.Address).GetNotice().Then(answers.Add);
        // The request has to be under way before game time runs, or the limit would be tested on a
        // connection that had not begun.
        SpinWait.SpinUntil(() => server.Requests.Count > 0);
        // 19.9 seconds and then 0.5 more make 20.4, so the limit is caught between the two checks.
        e.RunSeconds(19.9);
        Assert.Empty(answers);
        e.RunSeconds(0.5);
        Assert.Equal(NetError, $"{Assert.Single(answers).errInfo}");
        Assert.True(left.Wait(TimeSpan.FromMinutes(1)), "The connection stays open.");
    }

    [Theory]
    [InlineData("")]
    [InlineData("0200000")]
    [InlineData("03000000616263\r\n")]
    [InlineData("FFFFFF7F7B7D")]
    [InlineData("000000007B7D")]
    [InlineData("040000006E756C6C")]
    [InlineData("02000000\x02\x00{}")]
    public void WhatIsNoReplyReadsAsAFailedNetwork(string text)
    {
        // ScriptedServer writes one byte for each character, so the length in characters is also
        // the right Content-Length. The HTTP part is sound and only the body is at fault.
        using var server = new ScriptedServer($"HTTP/1.1 200 OK\r\nContent-Length: {text.Length}\r\n\r\n{text}");
        using var e = Bare();
        // The pattern always matches; it is there to name the answer, so that both of its fields
        // can be compared in one tuple.
        Assert.Equal((1, NetError), (Answer(e, Client(server.Address).GetNotice()) is var reply ? reply.ret : 0, $"{reply.errInfo}"));
    }

    [Fact]
    public void AsShippedNothingIsSentAndNothingListens()
    {
        // The data folder is new and no address is stored, so the request fails without a server.
        using var e = Start(data).ToMenu();
        Assert.Equal(NetError, $"{Answer(e, HttpLogic.instance.GetNotice()).errInfo}");
        Assert.Null(ExtensionX.CommandService.Instance);
    }

    [Fact]
    public void WhateverTheBackEndDoesSomebodyWhoSignsInIsToldAndHasAWayOn()
    {
        const string Panel = "LoginPanel/Panel/", Phones = Panel + "Phone/", Again = Panel + "Ways/TryAgain", Quit = Panel + "Ways/Quit", Words = "LoginPanel/ErrorMsg/Text";
        // Names the message at which the server breaks down. The lambda below reads it anew for
        // each line, so the test can move the fault as it goes.
        var failsAt = "GET_PARAMS";
        // Set means that the server runs on, and Reset makes it hold each message until the next
        // Set.
        using var hangs = new ManualResetEventSlim(true);
        using var server = new Server(new Desk(line =>
        {
            hangs.Wait();
            if (failsAt != "" && line.StartsWith(failsAt))
                throw new IOException("The back end is down.");
        }));
        using var e = MeetTheSignIn(server);
        e.RunSeconds(10);
        Assert.Equal((true, true, "服务器没有回音。也许在吃午饭。"), (IsShown(Again), IsShown(Quit), TextAt(Words)));
        // Escape must not close the panel, since nobody has signed in.
        e.Press("escape").RunSeconds(1);
        Assert.True(IsShown("LoginPanel"));

        failsAt = "";
        e.Click(Need(Again));
        Await(e);
        Assert.Equal((false, false, true), (IsShown(Again), IsShown("LoginPanel/ErrorMsg"), IsShown(Quit)));

        foreach (var (field, text) in new[] { ("Number", Phone), ("Code", Desk.Code) })
        {
            e.Click(Need(Phones + field));
            e.Keys.Type(text);
            e.Run(3);
        }
        e.Click(Need(Phones + "Agree"));
        e.Click(Need(Phones + "GetCode"));
        Await(e);

        // It knows her, and is gone before she is in. What it has said is enough to go on with.
        failsAt = "USER_LOGIN";
        // The server has to be held before the click, or the reply could arrive before the waiting
        // state is looked at.
        hangs.Reset();
        e.Click(Need(Phones + "SignIn"));
        e.RunSeconds(5);
        // Five seconds is well within the limit, so the panel still waits. The button is locked
        // against a second press, but the player can still quit.
        Assert.Equal((true, false, true), (IsShown("LoginPanel/Waiting"), Need(Phones + "SignIn").Need<Button>().Interactable, IsShown(Quit)));
        hangs.Set();
        // The first wait covers the proof of the phone, which succeeds, and the second the login
        // that follows from it, which fails.
        Await(e);
        Await(e);
        Assert.Equal((true, NetError), (IsShown(Again), TextAt(Words)));
        failsAt = "";
        // Trying again finishes the sign-in with the proof already held, with no code typed a
        // second time.
        e.Click(Need(Again));
        Await(e);
        e.RunUntil(() => !IsShown("LoginPanel"));
        Assert.Equal("欢迎回来，138*****000", TextAt("WelcomeText"));
    }

    [Fact]
    public void OneSignsInWithoutAMouse()
    {
        using var server = new Server(new Desk(static _ => { }));
        using var e = MeetTheSignIn(server);
        e.RunSeconds(0.5);
        // The three calls depend on each other: the code typed in the last is accepted only if the
        // keys of the first have asked for it. Await in the helper lets that request finish.
        Type(Phone, "down", "right", "return");
        Type("", "left", "return");
        Type(Desk.Code, "down", "return", "down", "return");
        Await(e);
        Assert.False(IsShown("LoginPanel"));

        void Type(string text, params string[] keys)
        {
            e.Keys.Type(text);
            e.Run(3);
            foreach (var key in keys)
                e.Press(key).RunSeconds(0.2);
            Await(e);
        }
    }

    [Fact]
    public void OneSignsInByPhoneReadsTheNoticesAndIsKnownAtTheNextStart()
    {
        const string Panel = "LoginPanel/Panel/", Controls = Panel + "Phone/";
        using var server = new Server(new Desk(told.Add));
        using (var first = MeetTheSignIn(server))
        {
            // There is no way to close the panel at a first sign-in; compare the visit through the
            // account button below, where there is one.
            Assert.False(IsShown(Panel + "Ways/Close"));

            // Nothing is filled in yet, so this also shows that consent is checked before the
            // phone number.
            Click("SignIn");
            Assert.Equal("请阅读并同意《用户协议》和《隐私政策》", TextAt("LoginPanel/ErrorMsg/Text"));
            Click("Agree");
            Click("GetCode");
            Assert.Equal("请输入正确的手机号码", TextAt("LoginPanel/ErrorMsg/Text"));
            Type("Number", Phone);
            Click("GetCode");
            first.RunSeconds(1.1);
            Assert.Equal("59s", TextAt(Controls + "GetCode/Label"));
            Type("Code", "1");
            Click("SignIn");
            Await(first);
            Assert.Equal("验证码不正确", TextAt("LoginPanel/ErrorMsg/Text"));
            // Together with the 1.1 seconds above this outlasts the countdown, so a code can be
            // asked for again.
            first.RunSeconds(60);
            Click("GetCode");
            Await(first);
            // Typing adds to what the field holds, so the wrong code has to go first.
            Need(Controls + "Code").Need<InputField>().Text = "";
            Type("Code", Desk.Code);
            Click("SignIn");
            Await(first);
            Await(first);
            Await(first);

            first.RunUntil(() => IsShown("NoticePanel"));
            Assert.Equal("灯塔复明", TextAt("NoticePanel/Panel/Title"));
            Assert.Equal("欢迎回来，138*****000", TextAt("WelcomeText"));
            first.Press("down", "return");
            Assert.Equal("渡轮停航", TextAt("NoticePanel/Panel/Title"));
            first.Press("escape").UntilShown("Title/LoginButtons");
            Assert.Empty(first.Errors());

            void Click(string control)
            {
                first.Click(Need(Controls + control));
                first.Run(3);
            }

            void Type(string field, string text)
            {
                Click(field);
                first.Keys.Type(text);
                first.Run(3);
            }
        }
        // The number may not stand in the settings as plain text, although the next start still
        // knows the player.
        Assert.DoesNotContain(Phone, File.ReadAllText(Path.Combine(data.Path, "settings.xml")));

        // Another back end has never heard of her, and says so.
        using (var stranger = new Server(new Desk(told.Add)))
        {
            SetBackEnd(stranger.Address);
            using var refused = StartAndHear("LoginPanel");
            // A refusal is an answer, not a failed network, so the panel asks for a new sign-in
            // and offers no second try.
            Assert.Equal(("请重新登录", false), (TextAt("LoginPanel/ErrorMsg/Text"), IsShown(Panel + "Ways/TryAgain")));
        }
        // The first server has run all along, so it still knows the player, and the refusal in
        // between has not cost her the stored sign-in.
        SetBackEnd(server.Address);

        using var e = StartAndHear("Title/LoginButtons");
        Assert.False(IsShown("LoginPanel") || IsShown("NoticePanel"));
        e.Click(Need("Corner/Account"));
        e.RunSeconds(0.5);
        Assert.Equal((true, ""), (IsShown(Panel + "Ways/Close"), Account.Token));
        e.Press("escape").RunSeconds(0.5);
        Assert.Equal((false, true), (IsShown("LoginPanel"), IsShown("Title/LoginButtons")));
        Assert.Equal(["NewGame"], Focused("Title/LoginButtons"));

        // Opens a bare session on the same folder just to write the address, and closes it before
        // the next start reads it. No other session may be open on the folder then.
        void SetBackEnd(string address)
        {
            using var world = Bare(data);
            Stored.SetText(HttpLogic.MainKey, address);
        }
    }

    /// <summary>
    /// The agent and the address are written by a session of their own, so that they are in place
    /// when the real start looks for them.
    /// </summary>
    private HeadlessSession MeetTheSignIn(Server server)
    {
        using (Bare(data))
        {
            Stored.SetInt("AgentId", AppInfo.DomesticPhone);
            Stored.SetText(HttpLogic.MainKey, server.Address);
        }
        return StartAndHear("LoginPanel");
    }

    private HeadlessSession StartAndHear(string greeting)
    {
        var e = Start(data);
        // One step lets the start-up code send its request. Without it Await could find nothing
        // outstanding and return too soon.
        e.Step();
        Await(e);
        return e.UntilShown(greeting);
    }
}
