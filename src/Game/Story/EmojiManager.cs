using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Shows signs over heads. A row shows once at a time.</summary>
public sealed class EmojiManager : SceneSingleton<EmojiManager>
{
    public const string _EmojiPath = "Emoji/";

    public required SceneObject EmojiParent;

    private readonly Dictionary<int, EmojiView> _EmojiDictionary = [];

    public void OpenEmoji(int dataID)
    {
        if (_EmojiDictionary.ContainsKey(dataID))
            return;
        if (DataConfigContainer.Tables.GetEmojiByID(dataID) is not { } row)
            Debugger.LogError($"EmojiManager/OpenEmoji() ==> found null data by dataID :{dataID} ");
        else if (Utility.MakeView(_EmojiPath + row.Type, EmojiParent) is { } sign)
            (_EmojiDictionary[dataID] = sign.Add<EmojiView>()).Show(row);
        else
            row.SuccEventList.ForEach(NewEventListener.Push);
    }

    public void RemoveEmojiView(int dataID) => _EmojiDictionary.Remove(dataID);

    protected override void OnListen() => Listen(GameEvent.GameSystem.OnResetGameManager, () =>
    {
        _EmojiDictionary.Clear();
        Array.ForEach(EmojiParent.Children, sign => sign.DestroyNow());
    });
}

/// <summary>Follows a head for its row's time, and then pushes the row's events. Over her own head it takes control.</summary>
public sealed class EmojiView : Component
{
    private const int ROLE_ID = 0;
    private const float AboveObjects = 0.12f, NearPrompts = 0.6f, HalfPrompt = 0.25f;

    private EmojiDefine _DataDefine = null!;
    private LevelObject? _TargetObject;
    private ControlRequest? control;
    private Debt? after;

    private Vector2? Head => _DataDefine.LevelObjectID == ROLE_ID ? RoleManager.Instance?.GetRole()?.GetHeadPosition()
        : Is.Alive(_TargetObject) ? _TargetObject.HeadPosition + new Vector2(0, AboveObjects) : null;

    public void Show(EmojiDefine dataDefine)
    {
        _DataDefine = dataDefine;
        if (dataDefine.LevelObjectID == ROLE_ID)
            control = InputControl.TakeControl(this);
        else
            _TargetObject = MovieScenesManager.IsInMovie
                ? LevelObjectInstanceManager.Instance.GetMovieObjectFromDic(dataDefine.LevelObjectID)
                : LevelObjectInstanceManager.Instance.GetFromDic(dataDefine.LevelObjectID);
        if (dataDefine.SuccEventList is not [])
            after = EventTreeManager.Instance.Owe(dataDefine.SuccEventList);
        Later(dataDefine.AnimDuration, Close);
    }

    public void Close()
    {
        control?.Release();
        EmojiManager.Instance?.RemoveEmojiView(_DataDefine.ID);
        Object.Destroy();
        after?.Pay();
    }

    // Without a head it is not seen, but takes its time and pushes its events all the same.
    protected override void OnLateFrame()
    {
        if (Head is { } head)
            Object.Position = new(head.X, Math.Max(head.Y, TopOfPrompts(head)), 0);
        else
            Object.Active = false;
    }

    // Whoever it hangs over may be somebody whom she can talk to.
    private static float TopOfPrompts(Vector2 head) => LevelObjectTipManager.Instance.ActiveTips
        .Where(tip => tip.Object.Active && Vector2.Distance(tip.Object.Position.XY, head) < NearPrompts)
        .Select(static tip => tip.Object.Position.Y + HalfPrompt).DefaultIfEmpty(float.MinValue).Max();
}
