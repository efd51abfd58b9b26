namespace Duskwharf;

/// <summary>Runs routines side by side on a component, and waits for all of them.</summary>
public sealed class RoutineJoin(Component owningComponent)
{
    private readonly List<Routine> _subTasks = [];

    public void StartSubtask(IEnumerator steps) => _subTasks.Add(owningComponent.RunNow(steps));

    public Routine WaitForAll() => owningComponent.RunNow(AllDone());

    private IEnumerator AllDone()
    {
        while (!_subTasks.TrueForAll(static task => task.Done))
            yield return null;
    }
}
