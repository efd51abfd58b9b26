namespace Duskwharf;

/// <summary>From one floor to another, by a prompt that stands on the first.</summary>
/// <param name="Cost">Of several ways, she takes the cheapest: a ladder costs 1.</param>
public readonly record struct Way(OperationTip? Tip, Vector2 From, Vector2 To, int Cost = 1);

/// <summary>Whatever leads from floor to floor. Clicks find it by this, wherever it stands in a level.</summary>
public interface ILeadsOn
{
    /// <summary>As things stand now, for whoever stands there.</summary>
    IEnumerable<Way> WaysFor(Vector2 feet);
}
