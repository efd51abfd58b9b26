namespace Duskwharf.LevelEdit;

/// <summary>
/// Whoever strolls stops once she is near or has been sent to him, or he would walk out from under the pointer. From up on his steps he comes
/// down first. When they have talked, or she has stood there for a while, he goes on.
/// </summary>
public sealed class Courtesy(OperationTip? prompt)
{
    private const double Patience = 8;

    private double? since;

    public bool IsDue
    {
        get
        {
            var isSentFor = prompt is not null && LevelPress.IsFor(prompt) && RoleManager.Instance?.GetRole()?.Reach is { } her && prompt.ReachFor(her).Min.Y < her.Max.Y;
            if (!isSentFor && prompt is not null && LevelObjectTipManager.Instance.ActiveTips.Contains(prompt))
                return Clock.Now - (since ??= Clock.Now) < Patience;
            since = null;
            return isSentFor;
        }
    }

    public void End() => since = double.NegativeInfinity;
}
