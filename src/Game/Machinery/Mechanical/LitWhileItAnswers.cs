namespace Duskwharf;

/// <summary>A machine that takes no orders while it carries one out.</summary>
public interface IOrdered
{
    bool TakesOrders { get; }
}

/// <summary>A button of such a machine, or the name of its key. The machine is the first above it.</summary>
public sealed class LitWhileItAnswers : LitWhile
{
    protected override bool IsLit => Machine is not { TakesOrders: false };

    private IOrdered? Machine => field ??= Object.GetAbove<IOrdered>();
}
