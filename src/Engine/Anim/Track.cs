namespace Engine2D;

internal enum KeyEase
{
    Linear,
    Smooth,
    Step,
}

/// <summary>One driven field, as all states of an animator share it: what it shows, and what it showed when the state changed.</summary>
internal sealed class Channel
{
    public Vector4? Now, Before;
}

/// <summary>Keyed values for one field of something below an animator.</summary>
internal sealed class Track(Markup source, string path, TrackField field, KeyEase ease, float[] times, TrackValue[] values)
{
    public Markup Source { get; } = source;

    public static Track? Read(Markup element)
    {
        element.AllowOnly("on", "field", "keys", "ease");
        TrackField? field = null;
        Track? track = null;
        if (element.Required("field") is { } name)
            RecordReader.Attempt(element, "field", () => field = TrackField.Find(name));
        if (field is not null && element.Required("keys") is { } keys)
            RecordReader.Attempt(element, "keys", () => track = ReadKeys(element, field, keys));
        return track;
    }

    /// <summary>The object or component that this track writes to, seen from an animator's object.</summary>
    public IMortal? TargetBelow(SceneObject root) => root.Find(path) is { } found ? field.TargetOn(found) : null;

    /// <param name="weight">How far it has taken over from the pose that the state before left in the channel.</param>
    public void Write(IMortal target, float time, Channel channel, float weight)
    {
        var value = ValueAt(time);
        if (weight < 1 && channel.Before is { } before && !field.IsStepped)
            value = new(Vector4.Lerp(before, value.Numbers, weight));
        channel.Now = value.Numbers;
        field.Write(target, value);
    }

    private static Track ReadKeys(Markup element, TrackField field, string text)
    {
        var keys = text.Split(',', StringSplitOptions.TrimEntries).Select(key => key.Split(' ', 2, StringSplitOptions.TrimEntries)).ToList();
        if (keys.Find(key => key.Length < 2) is { } lone)
            throw new FormatException($"expected \"time value, time value\", found \"{lone[0]}\"");
        float[] times = [.. keys.Select(key => Values.Read<float>(key[0]))];
        if (!times.SequenceEqual(times.Order()))
            throw new FormatException("the times must rise");
        var ease = element["ease"] switch
        {
            _ when field.IsStepped => KeyEase.Step,
            null or "linear" => KeyEase.Linear,
            "smooth" => KeyEase.Smooth,
            "step" or "stepped" => KeyEase.Step,
            var other => throw new FormatException($"the ease is linear, smooth or step, not \"{other}\""),
        };
        return new Track(element, element["on"] ?? "", field, ease, times, [.. keys.Select(key => field.Parse(key[1]))]);
    }

    private TrackValue ValueAt(float time)
    {
        var next = 0;
        while (next < times.Length && times[next] <= time)
            next++;
        if (next == 0 || next == times.Length || ease == KeyEase.Step)
            return values[Math.Max(0, next - 1)];
        var way = Mathx.InverseLerp(times[next - 1], times[next], time);
        return new(Vector4.Lerp(values[next - 1].Numbers, values[next].Numbers, ease == KeyEase.Smooth ? Ease.Smooth.At(way) : way));
    }
}
