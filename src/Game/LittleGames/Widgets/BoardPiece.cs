namespace Duskwharf;

/// <summary>A piece of a board that the pointer selects and clicks. Its puzzle's keys do the same through it.</summary>
public abstract class BoardPiece<T> : Component, IPointerEnter, IPointerClick
    where T : BoardPiece<T>
{
    [NotData]
    public Action<T>? onClick { get; set; }

    [NotData]
    public Action<T>? onSelect { get; set; }

    public void Click() => onClick?.Invoke((T)this);

    public void Select() => onSelect?.Invoke((T)this);

    public void OnPointerEnter(PointerInfo pointer) => Select();

    public void OnPointerClick(PointerInfo pointer) => Click();
}
