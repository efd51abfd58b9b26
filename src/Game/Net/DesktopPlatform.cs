namespace Duskwharf.GameBase;

/// <summary>
/// A desktop has no host application. The channel comes from the stored settings "AgentId" and "BindName", by default
/// one without accounts, and sharing a picture means putting it into the user's pictures folder.
/// </summary>
public sealed class DesktopPlatform(PlatformHelper bridge) : IHostPlatform
{
    /// <summary>An id, a name and a proof.</summary>
    public const string TestAccount = "0;Tester;test";

    public string PicturesFolder { get; set; } =
        Environment.GetFolderPath(Environment.SpecialFolder.MyPictures) is not "" and var pictures ? pictures : Files.Persistent;

    public int GetAgentId() => Stored.GetInt("AgentId");

    public string GetBindName() => Stored.GetText("BindName");

    public bool CheckLogin() => true;

    public void Login(int agentId) =>
#if DEBUG
        MainThread.Post(() => bridge.OnLoginSuccess(TestAccount));
#else
        MainThread.Post(() => bridge.OnLoginFail("There are no accounts on this platform."));
#endif

    /// <summary>Nobody is ever signed in here.</summary>
    public void Logout(int agentId) { }

    public void WechatShareImage(byte[] picture, int scene) => Keep(picture, bridge.WeChatShareCallBack);

    public void QQShareImage(string path) => Keep(File.ReadAllBytes(path), bridge.QQShareCallBack);

    private void Keep(byte[] picture, Action<string> onShared)
    {
        var path = Path.Combine(PicturesFolder, $"{Files.ProductName} {Clock.Local:yyyy-MM-dd HH-mm-ss}.png");
        SafeFile.Write(path, picture, forOthers: true);
        Log.Info($"The picture has been saved as {path}.");
        Messenger.Broadcast(Messenger.PictureSaved, path);
        onShared("");
    }
}

/// <summary>A place for the signed-in user. The title keeps its own ids in protected storage.</summary>
public sealed class UserInfo : PlainSingleton<UserInfo>
{
    public int iUserID { get; set; }
    public string szUserToken { get; set; } = "";
}
