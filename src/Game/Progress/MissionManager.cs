namespace Duskwharf;

/// <summary>Holds its place in the order of start-up and reset. It has nothing to manage yet.</summary>
public sealed class MissionManager : ASingleTonClass<MissionManager>
{
    public void Init() { }
}
