/*
 * Derives an object's world matrix, depth, angle and scale from its local values and its parent's
 * world values. A changed local value goes through MarkMoved, which flags the object and its
 * subtree and tells their components. The next read of a world value runs Refresh, which brings
 * the parent up to date first. Setters of world values convert to local ones, and those of
 * Position and Angle then store the written value over the computed one.
 */
namespace Engine2D;

// x runs right, y up, and a smaller z lies in front. Angles are degrees, counter-clockwise.
// The world values are worked out when somebody asks; one that was written is kept, so that it reads back to the bit.
public sealed partial class SceneObject
{
    private Vector3 localPosition;
    private float localAngle;
    private Vector2 localScale = Vector2.One;

    // When an object is stale, so is everything below it.
    private bool stale = true;
    private Matrix3x2 toWorld;
    private float worldZ;
    private float worldAngle;
    private Vector2 worldScale;

    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            PlaceLocally(value);
            rect?.FollowObject();
        }
    }

    public float LocalAngle
    {
        get => localAngle;
        set
        {
            value = Mathx.Angle360(value);
            if (localAngle == value)
                return;
            localAngle = value;
            MarkMoved();
        }
    }

    /// <summary>A negative x mirrors the object with everything below it.</summary>
    public Vector2 LocalScale
    {
        get => localScale;
        set
        {
            if (localScale == value)
                return;
            localScale = value;
            MarkMoved();
        }
    }

    public Vector3 Position
    {
        // LocalToWorld has to come first: arguments run left to right, and it refreshes worldZ
        // before that is read.
        get => new(LocalToWorld.Translation, worldZ);
        set
        {
            var now = Position;
            if (now == value)
                return;
            var local = Parent?.ToLocal(value) ?? value;
            // The conversion can round to the local position already held, and then PlaceLocally
            // returns without marking anything. Marking here makes the children follow even so.
            MarkMoved();
            // An unchanged world depth keeps the local one untouched, so moving in x and y adds no
            // rounding to z.
            LocalPosition = local with { Z = value.Z == now.Z ? localPosition.Z : local.Z };
            Refresh();
            (toWorld.Translation, worldZ) = (value.XY, value.Z);
        }
    }

    public float Angle
    {
        get
        {
            Refresh();
            return worldAngle;
        }
        set
        {
            // Below a mirrored parent angles run backwards. With the parent at 30 and 100 wanted,
            // this gives -70, and Refresh gets back 30 + 70 = 100.
            LocalAngle = Parent is null ? value : (value - Parent.Angle) * Parent.Handedness;
            Refresh();
            worldAngle = Mathx.Angle360(value);
        }
    }

    public Vector2 WorldScale
    {
        get
        {
            Refresh();
            return worldScale;
        }
        set
        {
            var above = Parent?.WorldScale ?? Vector2.One;
            // No local factor can change an axis that the parent scales to zero, so that axis
            // keeps its local scale.
            LocalScale = new(above.X == 0 ? localScale.X : value.X / above.X, above.Y == 0 ? localScale.Y : value.Y / above.Y);
        }
    }

    public Vector2 Right => Mathx.Direction(Angle);
    public Vector2 Up => Mathx.Direction(Angle + 90);

    public Matrix3x2 LocalToWorld
    {
        get
        {
            Refresh();
            return toWorld;
        }
    }

    /// <summary>
    /// Two negative axes amount to a half turn, not a mirroring, so only the sign of the product
    /// counts.
    /// </summary>
    private float Handedness => WorldScale.X * WorldScale.Y < 0 ? -1 : 1;

    public void Turn(float degrees) => LocalAngle += degrees;

    public Vector2 ToWorld(Vector2 point) => Vector2.Transform(point, LocalToWorld);

    public Vector3 ToWorld(Vector3 point) => new(ToWorld(point.XY), worldZ + point.Z);

    /// <summary>An object scaled to nothing has only one point, its origin.</summary>
    public Vector2 ToLocal(Vector2 point) =>
        Matrix3x2.Invert(LocalToWorld, out var toLocal) ? Vector2.Transform(point, toLocal) : Vector2.Zero;

    public Vector3 ToLocal(Vector3 point) => new(ToLocal(point.XY), point.Z - worldZ);

    /// <summary>Moves the object without telling its rectangle, which is the one that asks.</summary>
    internal void PlaceLocally(Vector3 position)
    {
        if (localPosition == position)
            return;
        localPosition = position;
        MarkMoved();
    }

    private void MarkMoved()
    {
        World.CheckThread();
        // Everything below is stale already, so several moves without a read between them notify
        // the components once.
        if (stale)
            return;
        stale = true;
        foreach (var component in Components)
            component.OnMoved();
        foreach (var child in ChildSpan)
            child.MarkMoved();
    }

    private void Refresh()
    {
        if (!stale)
            return;
        stale = false;
        var right = Mathx.Direction(localAngle);
        toWorld = new(
            right.X * localScale.X, right.Y * localScale.X,
            -right.Y * localScale.Y, right.X * localScale.Y,
            localPosition.X, localPosition.Y);
        (worldZ, worldAngle, worldScale) = (localPosition.Z, localAngle, localScale);
        if (Parent is not { } parent)
            return;
        // The local matrix stands on the left and so applies first. Reading LocalToWorld also
        // refreshes the parent, which the direct reads of its fields below depend on.
        toWorld *= parent.LocalToWorld;
        worldZ += parent.worldZ;
        worldAngle = Mathx.Angle360(parent.worldAngle + localAngle * parent.Handedness);
        // Multiplied axis by axis, without regard to rotation: a child turned by 90 below a parent
        // scaled (2, 1) still reports (2, 1).
        worldScale *= parent.worldScale;
    }
}
