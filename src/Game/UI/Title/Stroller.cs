namespace Duskwharf;

/// <summary>A figure in a backdrop that walks to its place and stays there.</summary>
public sealed class Stroller : Component
{
    /// <summary>The x at which it stops.</summary>
    public float StopAt;

    /// <summary>Units a second: the speed at which the planted foot of its "Move" stands still.</summary>
    public float Speed = 1.68f;

    protected override void OnStartup() => RunNow(Stroll());

    private IEnumerator Stroll()
    {
        var figure = Object.Need<Animator>();
        figure.Play("Move");
        while (Object.Position.X != StopAt)
        {
            Object.Position = Object.Position with { X = Mathx.MoveTowards(Object.Position.X, StopAt, Speed * Clock.Step) };
            yield return null;
        }
        figure.Play("Idle");
    }
}
