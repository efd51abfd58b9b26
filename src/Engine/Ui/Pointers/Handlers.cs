namespace Engine2D;

/// <summary>The events that reach the components of an object through the interfaces below.</summary>
public enum UiEvent
{
    PointerEnter,
    PointerExit,
    PointerMove,
    PointerDown,
    PointerUp,
    PointerClick,
    Selected,
    Deselected,
    Submit,
    Cancel,
}

public interface IPointerEnter
{
    void OnPointerEnter(PointerInfo pointer);
}

/// <summary>Not called on an object that is switched off under the pointer: put things right in <c>OnDeactivate</c>.</summary>
public interface IPointerExit
{
    void OnPointerExit(PointerInfo pointer);
}

/// <summary>Called in each frame in which the pointer moves inside.</summary>
public interface IPointerMove
{
    void OnPointerMove(PointerInfo pointer);
}

public interface IPointerDown
{
    void OnPointerDown(PointerInfo pointer);
}

/// <summary>Called on whoever took the down, wherever the pointer is now.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerInfo pointer);
}

/// <summary>Called after the up, when that came over the same target as the down.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerInfo pointer);
}

/// <summary>On what takes clicks, or above it: something with one place to go. Whoever pulls it there has clicked it.</summary>
public interface IPointerPull
{
    /// <summary>It has been pulled as its click would send it.</summary>
    bool GoesWith(Vector2 pull);
}

/// <summary>Called on the nearest board above what was pressed, when that has been pulled with the left button onto something else that takes clicks.</summary>
public interface IPointerDrop
{
    void OnPointerDrop(SceneObject from, SceneObject to);
}

/// <summary>A board on which one piece may be pulled onto another. What else can be clicked on it, such as the way out, is no piece.</summary>
public interface IPointerDrop<TPiece, TTarget> : IPointerDrop
    where TPiece : Component
    where TTarget : Component
{
    void OnPointerDrop(TPiece piece, TTarget target);

    void IPointerDrop.OnPointerDrop(SceneObject from, SceneObject to)
    {
        if (from.GetAbove<TPiece>() is { } piece && to.GetAbove<TTarget>() is { } target)
            OnPointerDrop(piece, target);
    }
}

/// <summary>A board on which one click takes something, and the next one says where it goes.</summary>
public interface IHolder
{
    /// <summary>Puts back what a click has taken. False if that was nothing.</summary>
    bool LetGo();

    /// <summary>A click there takes something, or puts it back. The two of a double click would do both, and count as one.</summary>
    bool TakesBy(SceneObject click) => false;
}

/// <summary>
/// A board on which two pieces belong together, and may be clicked one after the other. Whoever pulls the one onto the other has
/// clicked both.
/// </summary>
/// <typeparam name="TPiece">On what is clicked, or above it.</typeparam>
public interface IPairBoard<TPiece> : IPointerDrop, IHolder
    where TPiece : Component
{
    bool IHolder.TakesBy(SceneObject click) => click.GetAbove<TPiece>() is not null;

    void IPointerDrop.OnPointerDrop(SceneObject from, SceneObject to)
    {
        if (from.GetAbove<TPiece>() is null || to.GetAbove<TPiece>() is null)
            return;
        LetGo();
        Pointers.Click(from);
        Pointers.Click(to);
        LetGo();
    }
}

public interface ISelected
{
    void OnSelected();
}

public interface IDeselected
{
    void OnDeselected();
}

public interface ISubmit
{
    void OnSubmit();
}

public interface ICancel
{
    void OnCancel();
}

public enum MoveDirection
{
    Left,
    Right,
    Up,
    Down,
}

public interface IMove
{
    void OnMove(MoveDirection direction);
}
