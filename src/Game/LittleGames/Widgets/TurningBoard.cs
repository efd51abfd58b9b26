namespace Duskwharf;

/// <summary>A square piece of a board whose pieces turn by fours.</summary>
public abstract class TurningPiece : Component
{
    /// <summary>Where it lies now. Every turn moves it.</summary>
    public AccessBoxPosition ABPos;
}

/// <summary>Where four pieces meet. Entered or pressed, it takes the focus; clicked, it turns them.</summary>
public abstract class TurningAxle : Component, IPointerEnter, IPointerDown, IPointerClick
{
    /// <summary>That of the piece to its upper left.</summary>
    public AccessBoxPosition ABPos;

    public event Action<TurningAxle>? OnEnter, OnFocus, OnClick;

    public void OnPointerEnter(PointerInfo pointer) => OnEnter?.Invoke(this);

    public void OnPointerDown(PointerInfo pointer) => OnFocus?.Invoke(this);

    public void OnPointerClick(PointerInfo pointer) => OnClick?.Invoke(this);
}

/// <summary>Holds the axles, and lies under them. Whoever points at a piece means the axle that lies nearest.</summary>
public sealed class TurningGround : Component, IPointerMove, IPointerDown, IPointerClick
{
    public void OnPointerMove(PointerInfo pointer) => AxleAt(pointer).OnPointerEnter(pointer);

    public void OnPointerDown(PointerInfo pointer) => AxleAt(pointer).OnPointerDown(pointer);

    public void OnPointerClick(PointerInfo pointer) => AxleAt(pointer).OnPointerClick(pointer);

    private TurningAxle AxleAt(PointerInfo pointer) => Object.AllBelow<TurningAxle>().MinBy(axle => Vector2.Distance(axle.Object.Position.XY, pointer.World))!;
}

/// <summary>The pieces by their places, and the turns around an axle.</summary>
public sealed class TurningBoard<TPiece>(SceneObject pieces)
    where TPiece : TurningPiece
{
    private readonly Dictionary<AccessBoxPosition, TPiece> placed = pieces.AllBelow<TPiece>().ToDictionary(piece => piece.ABPos);

    public TPiece? this[AccessBoxPosition place] => placed.GetValueOrDefault(place);

    /// <summary>Turns the four around an axle clockwise.</summary>
    public IEnumerator Turn(TurningAxle axle, float seconds)
    {
        axle.Object.SetLast();
        var four = GetBlockByAxle(axle.ABPos);
        foreach (var piece in four)
        {
            placed.Remove(piece.ABPos);
            piece.Object.SetParent(axle.Object);
        }
        for (var i = 0; i < four.Length; i++)
            four[i].ABPos += AccessBoxPosition.Step((Direction)((i + 1) % 4));

        yield return axle.Object.TurnBy(-90, seconds);
        foreach (var piece in four)
        {
            placed.Add(piece.ABPos, piece);
            piece.Object.SetParent(pieces);
        }
    }

    /// <summary>Clockwise from the upper left. None if the board has a hole there.</summary>
    private TPiece[] GetBlockByAxle(AccessBoxPosition at)
    {
        AccessBoxPosition[] places = [at, at + AccessBoxPosition.Right, at + new AccessBoxPosition(1, 1), at + AccessBoxPosition.Down];
        if (places.All(placed.ContainsKey))
            return Array.ConvertAll(places, place => placed[place]);
        Debugger.LogError("AccessBox配置错误");
        return [];
    }
}
