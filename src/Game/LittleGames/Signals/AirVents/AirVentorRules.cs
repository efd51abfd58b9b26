namespace Duskwharf;

/// <summary>
/// Where ducts meet. Three lie in each row; from each of their ends one can lead down to the same end in the next row. Ends that
/// meet must show the same sign. A place may be empty.
/// </summary>
public static class AirVentorRules
{
    public const int HORIZONTAL_COLUMN_NUM = 3, VERTICAL_COLUMN_NUM = 6;

    /// <summary>The signs of the duct that lies in a place, or none.</summary>
    public delegate (SignalType Negative, SignalType Positive)? Look(int slot);

    /// <summary>Whether each end of the duct in a place agrees with all that it meets.</summary>
    public static (bool Negative, bool Positive) CheckHorizontal(int slot, Look across, Look upright)
    {
        var (own, column) = (across(slot)!.Value, slot % HORIZONTAL_COLUMN_NUM);
        return (
            Agree(own.Negative, column > 0 ? across(slot - 1)?.Positive : null, upright(2 * slot - VERTICAL_COLUMN_NUM)?.Positive, upright(2 * slot)?.Negative),
            Agree(own.Positive, column < HORIZONTAL_COLUMN_NUM - 1 ? across(slot + 1)?.Negative : null, upright(2 * slot + 1 - VERTICAL_COLUMN_NUM)?.Positive, upright(2 * slot + 1)?.Negative));
    }

    /// <inheritdoc cref="CheckHorizontal"/>
    public static (bool Negative, bool Positive) CheckVertical(int slot, Look across, Look upright)
    {
        var (own, above) = (upright(slot)!.Value, slot / 2);
        return (Agree(own.Negative, EndAt(above)), Agree(own.Positive, EndAt(above + HORIZONTAL_COLUMN_NUM)));

        SignalType? EndAt(int place) => slot % 2 == 0 ? across(place)?.Negative : across(place)?.Positive;
    }

    private static bool Agree(SignalType own, params ReadOnlySpan<SignalType?> met)
    {
        foreach (var other in met)
        {
            if (other is { } sign && sign != own)
                return false;
        }
        return true;
    }
}
