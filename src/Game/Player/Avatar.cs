namespace Duskwharf;

/// <summary>The animated figure of one outfit.</summary>
public sealed class Avatar : Component
{
    /// <summary>The speeds at which the planted foot of "Move" and of "Run" stands still. Other speeds play them faster or slower.</summary>
    public float WalkSpeed = Role.MOVE_FORCE_COEFFICIENT, RunSpeed = Role.RunForceCoefficient;

    /// <summary>For the figures of special animations: takes the sprites of all parts that the other one has too.</summary>
    public void DressLike(Avatar other)
    {
        foreach (var part in Object.AllBelow<SpriteRenderer>(inactiveToo: true))
        {
            if (other.Object.Find(ObjectHelp.GetSceneObjectPath(part.Object, Object))?.Get<SpriteRenderer>() is { } worn)
                (part.Sprite, part.Color) = (worn.Sprite, worn.Color);
        }
    }
}
