namespace Duskwharf.LevelEdit;

/// <summary>What the player climbs, pushes or jumps from. It offers one prompt at a time, and answers it with an order.</summary>
public abstract class ObstacleObject : LevelObject, IOperationListener, ILeadsOn
{
    /// <summary>Its sprites show their outline with the prompt.</summary>
    public SceneObject? OutlineObject;

    protected OperationTip? CurrentTip
    {
        get;
        set
        {
            if (field != value)
                field?.Offer(false);
            (field = value)?.Offer(true);
        }
    }

    public virtual bool CanBeUsed(OperationTip tip) => true;

    public bool LeadsHer => true;

    /// <summary>From where to where its prompts lead her, if that may be another floor.</summary>
    public virtual IEnumerable<Way> WaysFor(Vector2 feet) => [];

    public void ShowOperationTips(bool show) => CurrentTip = show ? ChooseTip() : null;

    public virtual void SendOperationType(OperationType type)
    {
        if (type == OperationType.Research && MakeOrder() is { } order)
            EventDispatcher.TriggerEvent<OperationInfo?>(GameEvent.Player.RespondOrder, order);
    }

    protected abstract OperationTip? ChooseTip();

    protected abstract OperationInfo? MakeOrder();

    protected override void LoadDataFromEvent() { }

    protected override void OnStartup()
    {
        base.OnStartup();
        Outline.Follow(OutlineObject, [.. Object.AllBelow<OperationTip>(inactiveToo: true)]);
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (contact.IsPlayer)
            ShowOperationTips(false);
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        ShowOperationTips(false);
    }
}

/// <summary>A way between two floors, with a zone at each end. It needs a body, so that it hears of the zones below it.</summary>
public abstract class WayBetweenFloors : ObstacleObject
{
    public required SceneObject Top, Bottom;
    public OperationTip? Top2BottomTip, Bottom2TopTip;

    /// <summary>By the zone that she has entered last.</summary>
    protected bool? LeadsDown { get; private set; }

    protected abstract (Shape Top, Shape Bottom) Zones { get; }

    public override IEnumerable<Way> WaysFor(Vector2 feet) =>
        [new(Bottom2TopTip, Bottom.Position.XY, Top.Position.XY), new(Top2BottomTip, Top.Position.XY, Bottom.Position.XY)];

    /// <summary>How far it reaches above the upper floor.</summary>
    protected virtual float Handrail => 0;

    protected virtual void OnNeitherZone() { }

    // One without a picture of its own is painted on the wall, and a click anywhere on it is for it.
    protected override void OnStartup()
    {
        const float HalfWidth = 0.25f;
        base.OnStartup();
        var (top, bottom) = (Top.Position.XY, Bottom.Position.XY);
        if (OutlineObject is not null)
            return;
        Bounds painted = new(Vector2.Min(top, bottom) - new Vector2(HalfWidth, 0), Vector2.Max(top, bottom) + new Vector2(HalfWidth, Handrail));
        Top2BottomTip?.Painted = painted;
        Bottom2TopTip?.Painted = painted;
    }

    protected override OperationTip? ChooseTip() => LeadsDown is { } down ? down ? Top2BottomTip : Bottom2TopTip : null;

    protected override void OnAreaEnter(Contact contact)
    {
        if (!contact.IsPlayer)
            return;
        var isAtTheTop = contact.Other.Touches(Zones.Top);
        if (!isAtTheTop && !contact.Other.Touches(Zones.Bottom))
        {
            OnNeitherZone();
            return;
        }
        LeadsDown = isAtTheTop;
        ShowOperationTips(true);
    }

    // Put from one end to the other, she enters the new zone before she leaves the old one.
    protected override void OnAreaExit(Contact contact)
    {
        if (contact.Mine != (LeadsDown == true ? Zones.Bottom : Zones.Top))
            base.OnAreaExit(contact);
    }
}
