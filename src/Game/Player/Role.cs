namespace Duskwharf;

/// <summary>The player character. So far she only stands where she is put.</summary>
public sealed class Role : GameComponent
{
    public Vector3 GetPosition() => Object.Position;
}

public static class RoleStateMachine
{
    public enum ParallelState
    {
        Idle,
        Walk,
    }
}
