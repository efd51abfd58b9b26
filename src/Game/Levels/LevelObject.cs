namespace Duskwharf.LevelEdit;

public record struct LevelObjectID(int LevelID, int ObjectID)
{
    public static readonly LevelObjectID None = default;

    public override readonly string ToString() => $"{LevelID}/{ObjectID}";
}

/// <summary>A puzzle that is played in the level itself.</summary>
public interface ISceneLittleGame
{
    int GameID { get; set; }
}

/// <summary>What a ladder, a box or the like sends the player character with "RespondOrder".</summary>
public abstract class OperationInfo
{
    /// <summary>Stores itself in the state that carries it out, and gives that state.</summary>
    public abstract State<Role>? HandOver();
}

/// <summary>The state of a level object, apart from what shows it.</summary>
public class LevelObjectModel
{
    [NotData]
    public LevelObjectID MyLevelObjectID { get; set; }
}

/// <summary>Something in a level that has an identity, and takes its state from numbered events.</summary>
public abstract class LevelObject : GameComponent, IObserver
{
    /// <summary>Holds the animator and anchors the head point.</summary>
    public SceneObject? ReferenceObject;

    /// <summary>It follows all of these. The first gives its state when the level starts.</summary>
    [RefersTo<EventExDefine>] public List<int> StateChangeIDs = [];

    public bool DontLoadStateFromEvent;

    /// <summary>
    /// Its number in the level, for an object that a save or other objects know by it. The level's root numbers the rest, from 1 and in
    /// the order of creation.
    /// </summary>
    public int OwnNumber;

    [NotData]
    public LevelObjectID MyLevelObjectID
    {
        get => MyDataModel.MyLevelObjectID;
        set => MyDataModel.MyLevelObjectID = value;
    }

    public virtual LevelObjectModel MyDataModel => field ??= new();

    public SpriteRenderer? MyRenderer => field ??= Found(Object.GetBelow<SpriteRenderer>(), "未找到SpriteRenderer");
    public Animator? MyAnimator => field ??= ReferenceObject is null ? null : Found(ReferenceObject.GetBelow<Animator>(), "：未找到Animator");

    /// <summary>A child "HeadPoint", for a figure of many sprites; else the top of its sprite.</summary>
    public Vector2 HeadPosition => Object.Find("HeadPoint")?.Position.XY
        ?? (ReferenceObject ?? Object).Position.XY + new Vector2(0, MyRenderer?.Sprite?.Bounds.Max.Y ?? 0);

    public virtual void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams) { }

    /// <summary>Shows the steady form of its first event's state, without any transition.</summary>
    protected abstract void LoadDataFromEvent();

    protected T LoadedState<T>()
        where T : struct, Enum => ObjectStateAsset.Map<T>(EventModel.Instance.GetEventState(StateChangeIDs[0]));

    /// <summary>Brings its first event into the state that says so, and tells nobody. False when there is none.</summary>
    protected bool KeepState<T>(T state)
        where T : struct, Enum
    {
        if (StateChangeIDs is not [var first, ..] || ObjectStateAsset.MapBack(state) is not { } kept)
            return false;
        EventModel.Instance.SetEventState(first, kept);
        return true;
    }

    /// <summary>An empty name plays nothing.</summary>
    protected void PlayState(string state)
    {
        if (state != "")
            MyAnimator?.Play(state);
    }

    protected virtual void AttachEventListener() => EventSubject.Instance.Attach(this, StateChangeIDs);

    protected virtual void UnAttachEventListener() => EventSubject.Instance.Detach(this, StateChangeIDs);

    protected override void OnCreate()
    {
        if (MyLevelObjectID == LevelObjectID.None)
            Object.GetAbove<LevelRoot>()?.SetNewIDAndAddToList(this);
    }

    protected override void OnStartup()
    {
        if (MyLevelObjectID != LevelObjectID.None && !DontLoadStateFromEvent)
        {
            if (StateChangeIDs is [])
                Debugger.Log($"{MyLevelObjectID}不受事件影响");
            else
                LoadDataFromEvent();
        }
        LevelObjectInstanceManager.Instance.AddToDic(this);
        AttachEventListener();
    }

    protected override void OnTeardown()
    {
        UnAttachEventListener();
        LevelObjectInstanceManager.Instance.RemoveFromDic(this);
    }

    private T? Found<T>(T? part, string otherwise)
    {
        if (part is null)
            Log.Warning(Object.Name + otherwise);
        return part;
    }
}

/// <summary>Scenery that the player acts on.</summary>
public abstract class BackGroundObject : LevelObject;
