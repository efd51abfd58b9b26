namespace Duskwharf.LevelEdit;

/// <summary>
/// Whoever strolls stops once she is near or has been sent to him, or he would walk out from under the pointer. When they have talked, or she
/// has stood there for a while, he goes on.
/// </summary>
public sealed class Courtesy(OperationTip? prompt)
{
    private const double Patience = 8;

    private double? since;

    public bool IsDue
    {
        get
        {
            var isSentFor = prompt is not null && LevelPress.IsFor(prompt);
            if (!isSentFor && prompt is not null && LevelObjectTipManager.Instance.ActiveTips.Contains(prompt))
                return Clock.Now - (since ??= Clock.Now) < Patience;
            since = null;
            return isSentFor;
        }
    }

    public void End() => since = double.NegativeInfinity;
}
