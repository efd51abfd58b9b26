namespace Duskwharf.Brask.Utilities;

public static class Common
{
    private static DateTime Start => TimeZoneInfo.ConvertTime(DateTimeOffset.UnixEpoch, Clock.Source.LocalTimeZone).DateTime;

    public static void SafetyInvokeCallBack(Action? callback) => Invoke(callback, () => callback!());

    /// <summary>A callback of something destroyed is not called. What one throws is logged and goes no further.</summary>
    public static void SafetyInvokeCallBack<A>(Action<A>? callback, A a) => Invoke(callback, () => callback!(a));

    public static void SafetyInvokeCallBack<A, B>(Action<A, B>? callback, A a, B b) => Invoke(callback, () => callback!(a, b));

    public static void SafetyInvokeCallBack<A, B, C>(Action<A, B, C>? callback, A a, B b, C c) => Invoke(callback, () => callback!(a, b, c));

    public static void SafetyInvokeCallBack<A, B, C, D>(Action<A, B, C, D>? callback, A a, B b, C c, D d) => Invoke(callback, () => callback!(a, b, c, d));

    /// <summary>Local time, by the offset that was in force in 1970.</summary>
    public static DateTime MSToDateTime(long milliseconds) => Start.AddMilliseconds(milliseconds);

    public static long DateTimeToMS(DateTime date) => (date - Start).Ticks / TimeSpan.TicksPerMillisecond;

    public static bool IsToday(long milliseconds) => MSToDateTime(milliseconds).Date == Clock.Local.Date;

    private static void Invoke(Delegate? callback, Action call)
    {
        if (callback is { Target: not IMortal { Exists: false } })
            Guard.Run(call);
    }
}
