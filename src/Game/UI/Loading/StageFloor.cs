namespace Duskwharf;

/// <summary>Shifts layers against its own object's way, in whole steps.</summary>
public sealed class StageFloor : Component
{
    public List<StageFloorInfo> StageFloorInfoList = [];

    /// <summary>The length of one step.</summary>
    public float _SpeedFactor = 0.05f;

    protected override void OnStartup() => StageFloorInfoList.ForEach(layer => layer.NormalPos = layer.Trans.Position);

    protected override void OnLateFrame()
    {
        foreach (var layer in StageFloorInfoList)
        {
            var (rest, away) = (layer.NormalPos.X, Object.Position.X - layer.NormalPos.X);
            var x = away > layer.MaxDis ? rest - layer.MinDis
                : away < -layer.MinDis ? rest + layer.MaxDis
                : Mathx.Lerp(layer.Trans.Position.X, rest - layer.Speed * (int)(away / _SpeedFactor), Clock.Share(0.5f));
            layer.Trans.Position = layer.Trans.Position with { X = x };
        }
    }
}

public sealed class StageFloorInfo
{
    public required SceneObject Trans;

    /// <summary>How far it moves for each step of the viewer.</summary>
    public float Speed;

    /// <summary>How far to the left and right of its rest the viewer is followed.</summary>
    public float MinDis, MaxDis;

    [NotData]
    public Vector3 NormalPos;
}
