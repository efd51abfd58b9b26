namespace Duskwharf;

/// <summary>Where she stands to work the freight pipes.</summary>
public sealed class FreightPipelineEntranceTrigger : MachineEntrance
{
    /// <summary>Where the camera goes meanwhile. At (0, 0) it stays.</summary>
    public Vector2 GameViewAngelPosition;

    public required FreightPipelineGame GameContent;

    private LevelDataConfig _GameDataConfig = null!;

    protected override bool ShowsAtOnce => true;

    protected override void OnCreate() => _GameDataConfig = new(GameContent, GameViewAngelPosition);

    protected override void Open() => FreightPipelineManager.Instance?.OpenGame(_GameDataConfig);
}
