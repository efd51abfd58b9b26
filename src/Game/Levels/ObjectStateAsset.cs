namespace Duskwharf.LevelEdit;

/// <summary>
/// Which state of an event means open, lit or active to which kind of object. A kind "Door" has its states in an
/// enumeration ObjectState_Door, in which -1 means that the event's state says nothing to it.
/// </summary>
public sealed class ObjectStateAsset
{
    private const string Path = "Config/ObjectStateDatabase";
    private const int None = -1;

    public List<StateDataSet> MyDataSets = [];

    /// <summary>While the file is missing, an empty one.</summary>
    public static ObjectStateAsset Instance
    {
        get
        {
            var loaded = Resources.Load<ObjectStateAsset>(Path);
            if (loaded is null)
                Log.Error("未找到ObjectStateDatabase");
            return loaded ?? new();
        }
    }

    public static T Map<T>(EventState state)
        where T : struct, Enum => (T)Enum.ToObject(typeof(T), Instance.GetObjectStataByEventState(KindOf<T>(), (int)state));

    public static EventState? MapBack<T>(T state)
        where T : struct, Enum => Instance.GetEventStataByObjectState(KindOf<T>(), Convert.ToInt32(state)) is not None and var found ? (EventState)found : null;

    public int GetObjectStataByEventState(string objectType, int eventState) =>
        SetOf(objectType)?.GetObjectStateByEventState(eventState) ?? None;

    public int GetEventStataByObjectState(string objectType, int objectState) =>
        SetOf(objectType)?.GetEventStateByObjectState(objectState) ?? None;

    private static string KindOf<T>() => typeof(T).Name["ObjectState_".Length..];

    private StateDataSet? SetOf(string objectType) => MyDataSets.Find(set => set.MyObjectType == objectType);
}

public sealed class StateDataSet
{
    public string MyObjectType = "";
    public List<StateData> MyStateDatas = [];

    public int? GetObjectStateByEventState(int eventState) => MyStateDatas.Find(pair => (int)pair.EventState == eventState)?.ObjectState;

    public int? GetEventStateByObjectState(int objectState) => (int?)MyStateDatas.Find(pair => pair.ObjectState == objectState)?.EventState;
}

public sealed class StateData
{
    public EventState EventState;
    public int ObjectState;
}
