namespace Duskwharf;

public static class AnimatorUtil
{
    /// <summary>Waits one frame, then until the present state has played out.</summary>
    public static IEnumerator WaitForAnimPlayOver(Animator? animator) => Anim.WaitEnd(animator);

    /// <summary>Plays a state, and waits until it has played out or another has taken its place.</summary>
    public static IEnumerator WaitForAnimPlayOver(Animator? animator, string animName)
    {
        if (!Is.Alive(animator) || animName == "")
            yield break;
        animator.Play(animName);
        yield return Anim.WaitEnd(animator, animName);
    }
}
