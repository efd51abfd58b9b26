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
    private const float VeilAlpha = 0.8f, FadeSeconds = 0.5f;

    private static readonly Latest<RoomFog> _CurrentRoom = new();

    private readonly Slot fade = new();

    /// <summary>Its picture should be black itself, which is drawn faster than one that is tinted.</summary>
    public required SpriteRenderer MyFogRenderer;

    /// <summary>The one that she has entered last.</summary>
    public static RoomFog? CurrentRoom
    {
        get => _CurrentRoom.Value;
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
            if (AlphaOf(value) is { } alpha)
                fade.Routine = Routines.Run(FadeTo(alpha), this);
        }
    } = RoomFogType.Transparent;

    protected override void OnAreaEnter(Contact contact)
    {
        if (contact.Layer == Def.Layer.PlayerTrigger)
            CurrentRoom = this;
    }

    private static float? AlphaOf(RoomFogType type) => type switch
    {
        RoomFogType.Opaque => 1,
        RoomFogType.Transparent => VeilAlpha,
        RoomFogType.None => 0,
        _ => null,
    };

    private IEnumerator FadeTo(float alpha)
    {
        for (var shown = MyFogRenderer.Color.A; shown != alpha;)
        {
            shown = Mathx.MoveTowards(shown, alpha, Clock.Step / FadeSeconds);
            MyFogRenderer.Color = MyFogRenderer.Color with { A = shown };
            yield return null;
        }
    }
}
