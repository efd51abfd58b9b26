namespace Engine2D;

/// <summary>Waits for animations that can never hang a routine.</summary>
public static class Anim
{
    private const float PatienceSeconds = 10;

    /// <summary>Waits one frame, then until the animator has played out.</summary>
    public static IEnumerator WaitEnd(Animator? animator) => WaitWhile(animator, null);

    /// <summary>Also ends as soon as another state is current.</summary>
    public static IEnumerator WaitEnd(Animator? animator, AnimName state) => WaitWhile(animator, state);

    private static IEnumerator WaitWhile(Animator? animator, AnimName? state)
    {
        yield return null;
        // Counted on the animator's own clock, since a long pause of the game is no fault.
        for (var waited = 0f; animator is { PlayedOut: false } && (state is null || animator.IsIn(state.Value));)
        {
            waited += animator.RealTime ? Clock.RealStep : Clock.Step;
            if (waited > animator.Length + PatienceSeconds)
            {
                Log.Error($"The state \"{animator.State}\" does not come to its end; going on without it.", animator);
                yield break;
            }
            yield return null;
        }
    }
}
