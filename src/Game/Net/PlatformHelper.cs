/*
 * Passes account and sharing calls on to one host object, and turns the host's callbacks into
 * broadcasts or an unlocked achievement. Sharing runs as a coroutine: it loads a packaged picture,
 * then hands the host either the bytes or a path, depending on the channel. Calls return no
 * outcome for sign-in or sharing, so callers have to listen for the messages.
 */
using Duskwharf.Brask;
using Duskwharf.GameBase.Utilities;

namespace Duskwharf.GameBase;

/// <summary>
/// The numeric order matters: the first two values are cast to the scene number of
/// WechatShareImage, so WeChat must stay 0 and Moments 1.
/// </summary>
public enum ShareChannel
{
    WeChat,
    Moments,
    QQ,
    QQZone,
}

/// <summary>What the game asks of the application that carries it. Results come back through <see cref="PlatformHelper"/>.</summary>
public interface IHostPlatform
{
    int GetAgentId();

    string GetBindName();

    bool CheckLogin();

    void Login(int agentId);

    void Logout(int agentId);

    /// <param name="scene">0 a conversation, 1 the timeline.</param>
    void WechatShareImage(byte[] picture, int scene);

    void QQShareImage(string path);
}

/// <summary>The one bridge to the host platform: the channel, signing in, sharing pictures.</summary>
public sealed class PlatformHelper : SingletonComponent<PlatformHelper>
{
    private const int SharingAchievement = 77;

    [NotData]
    public IHostPlatform Host
    {
        // Created on the first read, so a host assigned before that keeps the desktop one from
        // being made.
        get => field ??= new DesktopPlatform(this);
        set;
    }

    /// <summary>The channel has accounts.</summary>
    public static bool IsUsingLoginFunc() => IsUsingOtherFunc() || AppInfo.iAgentID == AppInfo.ForeignHost;

    /// <summary>The domestic channel: server sign-in, notices, user log, sharing.</summary>
    public static bool IsUsingOtherFunc() => AppInfo.iAgentID is AppInfo.DomesticHost or AppInfo.DomesticPhone;

    public int GetAgentId() => Host.GetAgentId();

    public string GetBindName() => Host.GetBindName();

    public bool CheckLogin() => Host.CheckLogin();

    public void Login(int agentId) => Host.Login(agentId);

    public void Logout(int agentId) => Host.Logout(agentId);

    /// <param name="id">Of a picture of the album.</param>
    public void ShareImage(int id, ShareChannel channel) => RunNow(Share($"{id}moments.png", channel));

    public void OnLoginSuccess(string userInfo) => Messenger.Broadcast(Messenger.OnLoginSuccess, userInfo);

    public void OnLoginFail(string errorMsg) => Messenger.Broadcast(Messenger.OnLoginFail);

    public void WeChatShareCallBack(string errorMsg) => AchievementManager.Instance.UnlockAchievement(SharingAchievement);

    public void QQShareCallBack(string errorMsg) => AchievementManager.Instance.UnlockAchievement(SharingAchievement);

    private IEnumerator Share(string fileName, ShareChannel channel)
    {
        var request = new FileRequest($"file://{Files.Assets}/Moments/{fileName}");
        // The wait stands before the try because C# allows no yield return inside a try that has a
        // catch.
        yield return request;
        try
        {
            // Missing bytes become an exception, so a failed read meets the same filter as a
            // failed copy in Send.
            Send(request.Bytes ?? throw new IOException(request.Error), fileName, channel);
        }
        catch (Exception refused) when (SafeFile.IsFileError(refused))
        {
            Log.Warning($"The picture cannot be shared: {refused.Message}");
            Messenger.Broadcast(Messenger.PictureSaved, "");
        }
    }

    private void Send(byte[] picture, string fileName, ShareChannel channel)
    {
        if (channel is ShareChannel.WeChat or ShareChannel.Moments)
        {
            Host.WechatShareImage(picture, (int)channel);
        }
        else if (channel is ShareChannel.QQ or ShareChannel.QQZone)
        {
            // This host call takes a path, not bytes, so the picture must be written out before
            // the call; id 12 gives "12moments.png" in the persistent folder.
            var path = Path.Combine(Files.Persistent, fileName);
            SafeFile.Write(path, picture);
            Host.QQShareImage(path);
        }
    }
}
