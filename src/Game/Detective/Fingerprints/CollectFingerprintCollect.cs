namespace Duskwharf;

/// <summary>The scene with its prints, and the brush above it. The pads hum near a print that has not been lifted.</summary>
public sealed class CollectFingerprintCollect : Component
{
    public List<CollectFingerprintPrint> Prints => field ??= Object.Need("PrintParent").AllBelow<CollectFingerprintPrint>(inactiveToo: true);

    public CollectFingerPrintCursor Cursor => field ??= Object.Need<CollectFingerPrintCursor>("Cursor");

    public SceneObject CollectingAnimation => field ??= Object.Need("Cursor/ColourLine");

    /// <summary>The mouse has been pressed on the scene.</summary>
    public bool IsPointed => Pointers.PressBesideUi;

    [NotData]
    public bool Interactable
    {
        get;
        set => Cursor.Object.Active = field = value;
    }

    private static Camera? View => LittleGameViewEx.Instance?.Camera2D;

    /// <summary>The one under the brush.</summary>
    public CollectFingerprintPrint? GetPrint() =>
        Physics.At(Cursor.Object.Position.XY, Def.Mask.Trigger, areasToo: true).Select(static shape => shape.Object.Get<CollectFingerprintPrint>()).FirstOrDefault(static print => print is not null);

    /// <summary>The mouse takes the brush along.</summary>
    public void FollowPointer()
    {
        if ((Mouse.IsMoved || IsPointed) && View is { } camera)
            Cursor.SetPosition(Object.ToLocal(camera.ToWorld(Mouse.Position)));
    }

    /// <summary>Those that do not count have no event.</summary>
    public bool CheckAllCollected() => Prints.TrueForAll(static print => print.StateEventID <= 0 || print.IsCollected);

    protected override void OnFrame()
    {
        if (!Interactable)
            return;
        var near = Physics.At(Cursor.Object.Position.XY, Def.Mask.AirWall, areasToo: true).FirstOrDefault();
        var half = (near?.Bounds.Width ?? 0) / 2;
        InquiryCursorVibrator.DoVibration(near?.Object.Parent?.Get<CollectFingerprintPrint>() is { IsCollected: false }
            ? Mathx.Clamp01((half - Vector2.Distance(near.Object.Position.XY, Cursor.Object.Position.XY)) / half) : 0);
    }
}

/// <summary>The brush. It stays inside its rectangle.</summary>
public sealed class CollectFingerPrintCursor : Component
{
    /// <summary>Seconds for which a print must be brushed.</summary>
    public float CollectTime = 1;

    /// <summary>Units a second.</summary>
    public float MoveSpeed = 1;

    public Bounds MoveRect;

    public void Move(Vector2 direction) => SetPosition(Object.LocalPosition.XY + direction * MoveSpeed * Clock.Step);

    public void SetPosition(Vector2 place) => Object.LocalPosition = Object.LocalPosition.WithXY(Vector2.Clamp(place, MoveRect.Min, MoveRect.Max));
}

/// <summary>A print on the scene. Only the right one, with its oil showing, can be lifted.</summary>
public sealed class CollectFingerprintPrint : Component
{
    /// <summary>Marks the right print, and remembers that it has been lifted.</summary>
    [RefersTo<EventExDefine>] public int StateEventID;

    [RefersTo<EventExDefine>] public int PushEventID;

    /// <summary>It belongs to the person in question.</summary>
    public bool IsOldMan;

    public enum CollectTip
    {
        Success,
        OtherNPC,
        OldManCorrect_Oil,
        OldManCorrect_NoOil,
        OldManIncorrect_Oil,
        OldManIncorrect_NoOil,
    }

    public CollectFingerprintOilStain? OilStain => field ??= Object.Find("OilStain")?.Get<CollectFingerprintOilStain>();

    public bool IsCollected { get; private set; }

    /// <summary>Gives none for one that has been lifted before.</summary>
    public CollectTip? Collect()
    {
        var showsOil = OilStain is { IsShown: true };
        if (IsCollected)
            return null;
        if (!IsOldMan)
            return CollectTip.OtherNPC;
        if (StateEventID <= 0)
            return showsOil ? CollectTip.OldManIncorrect_Oil : CollectTip.OldManIncorrect_NoOil;
        if (!showsOil)
            return CollectTip.OldManCorrect_NoOil;
        IsCollected = true;
        EventModel.Instance.SetEventState(StateEventID, EventState.Activity);
        NewEventListener.PushIfAny(PushEventID);
        return CollectTip.Success;
    }

    protected override void OnCreate() => IsCollected = CollectFingerprintOilStain.HasHappened(StateEventID);
}

/// <summary>Comes out in light of its own colour, if that is held for long enough.</summary>
public sealed class CollectFingerprintOilStain : Component
{
    /// <summary>Remembers that it has come out.</summary>
    [RefersTo<EventExDefine>] public int StateEventID;

    /// <summary>The height of the light, from 0 to 1. With 0 it never comes out.</summary>
    public float OilValue;

    /// <summary>Seconds.</summary>
    public float CheckTime = 1;

    private const float Tolerance = 0.1f;

    private float CheckDelay;

    public bool IsShown { get; private set; }

    private SpriteRenderer Stain => field ??= Object.Need<SpriteRenderer>();

    public static bool HasHappened(int eventId) => eventId > 0 && EventModel.Instance.GetEventState(eventId) != EventState.InActivity;

    public void UpdateOilState(float light)
    {
        if (OilValue <= 0 || IsShown)
            return;
        CheckDelay = Math.Abs(light - OilValue) < Tolerance ? CheckDelay + Clock.Step : 0;
        Show(CheckDelay / CheckTime);
        if (CheckDelay < CheckTime)
            return;
        IsShown = true;
        if (StateEventID > 0)
            EventModel.Instance.SetEventState(StateEventID, EventState.Activity);
    }

    protected override void OnCreate()
    {
        IsShown = HasHappened(StateEventID);
        Show(IsShown ? 1 : 0);
    }

    private void Show(float alpha) => Stain.Color = Stain.Color with { A = alpha };
}
