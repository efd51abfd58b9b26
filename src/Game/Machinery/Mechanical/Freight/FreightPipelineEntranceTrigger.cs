namespace Duskwharf;

/// <summary>Where she stands to work the freight pipes.</summary>
public sealed class FreightPipelineEntranceTrigger : MachineEntrance
{
    /// <summary>Where the camera goes meanwhile. At (0, 0) it stays.</summary>
    public Vector2 GameViewAngelPosition;

    public required FreightPipelineGame GameContent;

    private const float HalfOfThePanel = 0.75f, Beside = 0.85f;

    private readonly Slot stepping = new();
    private LevelDataConfig _GameDataConfig = null!;

    protected override bool ShowsAtOnce => true;

    protected override void OnCreate() => _GameDataConfig = new(GameContent, GameViewAngelPosition);

    protected override void Open()
    {
        var role = RoleManager.Instance!.GetRole()!;
        if (Math.Abs(role.GetPosition().X - Object.Position.X) < HalfOfThePanel)
            InputControl.TakeControl(stepping.Routine = GameRoutines.RunUntilReset(OpenFromBeside(role), this));
        else
            FreightPipelineManager.Instance?.OpenGame(_GameDataConfig);
    }

    // Or she would hide a wheel from whoever works them.
    private IEnumerator OpenFromBeside(Role role)
    {
        var side = role.GetPosition().X < Object.Position.X ? -Beside : Beside;
        yield return role.WalkTo(Object.Position.X + side);
        FreightPipelineManager.Instance?.OpenGame(_GameDataConfig);
    }
}
