using Duskwharf.Brask.Utilities;

namespace Duskwharf.Brask.NetWork;

/// <summary>The way to the back end. It has no client yet, so every request is answered as if the network were down.</summary>
public sealed class HttpLogic : SingletonComponent<HttpLogic>
{
    public Promise<T> Request<T>()
        where T : ResMsg, new() => Promise<T>.Resolve(new T { ret = -1, errInfo = "There is no connection to the back end." }, this);
}

public enum UserLogType
{
    PlayerDead = 1,
}

public static class HttpLogicEx
{
    public static Promise<UserLogRes> RecordUserLog(this HttpLogic server, int userId, UserLogType type, int state, string position) => server.Request<UserLogRes>();

    public static Promise<DynamicParamRes> GetParams(this HttpLogic server, List<string> keyList) => server.Request<DynamicParamRes>();

    public static Promise<NoticeRes> GetNotice(this HttpLogic server) => server.Request<NoticeRes>();

    public static Promise<UserLoginRes> SendUserLogin(this HttpLogic server, int userId, string userToken, string openId) => server.Request<UserLoginRes>();
}
