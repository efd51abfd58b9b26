namespace Duskwharf;

/// <summary>Keeps the grippers that have reached the end of their line for its beginning.</summary>
public class GripperPool : Component
{
    public required SceneObject GripperTransform;
    public required Template GripperTemplate;

    private readonly Queue<ElectromagneticGripper> _GripperPool = [];

    /// <summary>One that is used again stands at the start of the rail already.</summary>
    public ElectromagneticGripper GetGripper(Vector3 spawnPoint)
    {
        if (_GripperPool.TryDequeue(out var idle))
        {
            idle.Reuse();
            return idle;
        }
        var made = Templates.Make(GripperTemplate, GripperTransform);
        made.Position = PlaceOf(made, spawnPoint);
        return made.Need<ElectromagneticGripper>();
    }

    public void OnGripperRecycle(ElectromagneticGripper gripper)
    {
        gripper.Recycle();
        if (!_GripperPool.Contains(gripper))
            _GripperPool.Enqueue(gripper);
    }

    /// <summary>It keeps its own depth.</summary>
    protected virtual Vector3 PlaceOf(SceneObject gripper, Vector3 spawnPoint) => gripper.Position.WithXY(spawnPoint.XY);
}

/// <summary>Its grippers take the depth of where they appear.</summary>
public sealed class SpecialGripperPool : GripperPool
{
    protected override Vector3 PlaceOf(SceneObject gripper, Vector3 spawnPoint) => spawnPoint;
}
