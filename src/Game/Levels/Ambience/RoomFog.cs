namespace Duskwharf.LevelEdit;

public enum RoomFogType
{
    None,
    Transparent,
    Opaque,
}

/// <summary>A dark veil over a room, which lifts while she is in it.</summary>
public sealed class RoomFog : Component
{
    private const float VeilAlpha = 0.8f;

    private static readonly PerWorld<RoomFog?> _CurrentRoom = new();

    public required SpriteRenderer MyFogRenderer;

    /// <summary>The one that she has entered last.</summary>
    public static RoomFog? CurrentRoom
    {
        get => Is.Alive(_CurrentRoom.Value) ? _CurrentRoom.Value : null;
        set
        {
            CurrentRoom?.MyFogType = RoomFogType.Transparent;
            _CurrentRoom.Value = value;
            CurrentRoom?.MyFogType = RoomFogType.None;
        }
    }

    /// <summary>Until it is set for the first time, the veil keeps the colour that it has in the level.</summary>
    [NotData]
    public RoomFogType MyFogType
    {
        get;
        set
        {
            field = value;
            MyFogRenderer.Color = value switch
            {
                RoomFogType.Opaque => Color.Black,
                RoomFogType.Transparent => Color.Black with { A = VeilAlpha },
                RoomFogType.None => Color.Black with { A = 0 },
                _ => MyFogRenderer.Color,
            };
        }
    } = RoomFogType.Transparent;

    protected override void OnAreaEnter(Contact contact)
    {
        if (contact.Layer == Def.Layer.PlayerTrigger)
            CurrentRoom = this;
    }
}
