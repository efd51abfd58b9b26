namespace Duskwharf.Brask.NetWork;

/// <summary>A reply of the back end. A request that fails is answered too, with a result other than 0.</summary>
public abstract class ResMsg
{
    public int ret { get; set; }
    public string errInfo { get; set; } = "";
}

public sealed class UserLoginRes : ResMsg;

public sealed class UserLogRes : ResMsg;

public sealed class DynamicParamRes : ResMsg
{
    public DynamicParam param { get; set; } = new();
}

public sealed class DynamicParam
{
    /// <summary>Seconds since 1970, UTC.</summary>
    public int serverTime { get; set; }
}

public sealed class NoticeRes : ResMsg
{
    public List<NoticeInfo> noticelist { get; set; } = [];
}

public sealed class NoticeInfo
{
    public int agentId { get; set; }
    public string title { get; set; } = "";
    public string notice { get; set; } = "";
}
