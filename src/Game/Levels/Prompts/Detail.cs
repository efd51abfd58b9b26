namespace Duskwharf;

/// <summary>A part of the picture on which one may well click, and that has no prompt. There is a line about it, or it stands for a thing.</summary>
[NeedsPlace]
public sealed class Detail : Component
{
    [RefersTo<EventExDefine>] public int EventID;

    /// <summary>It looks as if one could stand there. She says from where she is why not.</summary>
    public bool IsOutOfReach;

    /// <summary>Somebody guards it until this event is Activity. So long nothing that lies there can be clicked either, and then it is no detail any more.</summary>
    [RefersTo<EventExDefine>] public int GuardedUntilEventID;

    /// <summary>A click means this, as long as it can be used.</summary>
    public SceneObject? Thing;

    public OperationTip? Tip => Thing?.AllBelow<OperationTip>(inactiveToo: true).Find(static tip => tip.CanBeUsed);

    // Whoever has got there all the same has the use of it.
    private bool IsOver => GuardedUntilEventID != 0
        && (EventModel.IsIn(GuardedUntilEventID, EventState.Activity) || (RoleManager.Instance?.GetRole() is { } her && Seen.Contains(her.GetPosition().XY)));

    public Bounds Seen => Object.Get<SpriteRenderer>()?.SeenBounds ?? Object.Need<Shape>().Bounds;

    private float Size => Seen.Width * Seen.Height;

    /// <summary>A small one lies on the large one.</summary>
    public static Detail? At(Vector2 place) => LevelManager.Instance.GetNowLevel()?.AllBelow<Detail>().Where(detail => !detail.IsOver && detail.Seen.Contains(place)).MinBy(static detail => detail.Size);

    /// <summary>Whoever clicks on a gull before a mast means the gull. What isn’t much smaller may just stand in the way.</summary>
    public bool LiesOn(OperationTip tip, Bounds thing) => Thing is null && !IsOutOfReach && tip.Subject != TipSubject.Person && Size < thing.Width * thing.Height / 10;

    public bool Hides(Vector2 place) => GuardedUntilEventID != 0 && !IsOver && Seen.Contains(place);

    /// <summary>She has got onto it.</summary>
    public bool Carries(Vector2 feet) => Object.GetAbove<JumpDownArea>()?.IsUnder(feet) == true;
}

/// <summary>For whatever is clicked by where it is seen.</summary>
[AttributeUsage(AttributeTargets.Class)]
internal sealed class NeedsPlaceAttribute : NeedAttribute
{
    public override IEnumerable<string> WhatIsMissing(SceneObject from) =>
        from.Get<SpriteRenderer>() is null && from.Get<Shape>() is null ? ["it has neither a picture nor an area, and could not be clicked"] : [];
}
