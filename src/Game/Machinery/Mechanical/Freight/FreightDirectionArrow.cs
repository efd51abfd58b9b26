namespace Duskwharf;

/// <summary>The way of a junction in the freight pipes. It turns with its direction.</summary>
public sealed class FreightDirectionArrow : Component
{
    /// <summary>Its plain look, and the one that it has while a knob that turns it is chosen.</summary>
    public SceneObject? UnselectArrow, SelectedArrow;

    public Direction InitDirection;

    /// <summary>Pointing up, at 0 degrees.</summary>
    [NotData]
    public Direction CurDirection
    {
        get;
        set
        {
            field = value;
            Object.LocalAngle = -90 * (int)value;
        }
    }

    /// <summary>How many chosen knobs point at it.</summary>
    [NotData]
    public int IsDebugging
    {
        get;
        set
        {
            field = value;
            SelectedArrow?.Active = value > 0;
            UnselectArrow?.Active = value <= 0;
        }
    }

    public void OnRotate(RotateInfo rotateInfo)
    {
        var turned = (int)CurDirection + (rotateInfo.RotateDirection == RotationDirection.Clockwise ? rotateInfo.Step : -rotateInfo.Step);
        CurDirection = (Direction)((turned % 4 + 4) % 4);
    }

    public void Reset() => CurDirection = InitDirection;

    protected override void OnCreate() => Reset();
}
