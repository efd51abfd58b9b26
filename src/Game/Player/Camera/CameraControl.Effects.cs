namespace Duskwharf;

// These move only the camera below the rig.
public sealed partial class CameraControl
{
    private const float TripStep = 0.02f;

    /// <summary>The default shake: how far it throws the camera at first, and by how much less in each second.</summary>
    public float shake_intensity, shake_decay;

    public List<ShakeInfo> Shakes = [];

    private readonly Slot shakeTask = new(), tripTask = new();

    public void Shake() => Shake(new ShakeInfo { shake_intensity = shake_intensity, shake_decay = shake_decay });

    /// <summary>A preset that is not there is ignored.</summary>
    public void Shake(int index) => Shake(Shakes.ElementAtOrDefault(index));

    public void StopShake() => shakeTask.Stop();

    public void Trip() => tripTask.Routine = RunNow(Blend(0, 1));

    public void UnTrip() => tripTask.Routine = RunNow(Blend(1, 0));

    private static IEnumerator Shaking(SceneObject node, ShakeInfo shake)
    {
        for (var intensity = shake.shake_intensity; intensity > 0;)
        {
            intensity = Math.Max(0, intensity - shake.shake_decay * Clock.Step);
            node.LocalPosition = new(Rng.InSphere().XY * intensity, 0);
            yield return null;
        }
        node.LocalPosition = Vector3.Zero;
    }

    private void Shake(ShakeInfo? shake)
    {
        if (shake is not null && Camera is not null)
            shakeTask.Routine = Routines.Run(Shaking(Camera.Object, shake), this);
    }

    private IEnumerator Blend(float from, float to)
    {
        if (Camera?.Object.Get<Animator>() is not { } animator)
            yield break;
        for (var blend = from; blend != to;)
        {
            animator.SetFloat("Blend", blend = Mathx.MoveTowards(blend, to, TripStep * Clock.Sixtieths));
            yield return null;
        }
    }

    public sealed class ShakeInfo
    {
        public float shake_intensity, shake_decay;
    }
}
