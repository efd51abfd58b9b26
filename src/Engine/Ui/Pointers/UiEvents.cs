/*
 * Routes UI events to components by asking what each one can take, with no registration list. A
 * caller first looks for a receiver with the Nearest methods, which climb from an object through
 * its parents until one has an active component that takes the event. Send then delivers to that
 * one object and does not climb itself. Both stages use the same private Takes test, so what is
 * found and what is called agree. Drop stands apart and does its own climb and delivery.
 */
namespace Engine2D;

/// <summary>Hands an event to those components of an object that take it.</summary>
internal static class UiEvents
{
    public static bool Takes(SceneObject target, UiEvent kind)
    {
        foreach (var component in target.Components)
        {
            if (component.ActiveAndEnabled && Takes(component, kind))
                return true;
        }
        return false;
    }

    /// <summary>The object itself or its nearest parent that takes the event.</summary>
    public static SceneObject? Nearest(SceneObject? from, UiEvent kind) => from is null || Takes(from, kind) ? from : Nearest(from.Parent, kind);

    /// <summary>The object itself or its nearest parent that takes any event of the pointer.</summary>
    public static SceneObject? NearestPointerTaker(SceneObject? from)
    {
        // Steps through the enum by value, so the pointer kinds must stay in one unbroken run from
        // PointerEnter to PointerClick; a pointer kind declared outside it would not be looked
        // for.
        for (var kind = UiEvent.PointerEnter; from is not null && kind <= UiEvent.PointerClick; kind++)
        {
            if (Takes(from, kind))
                return from;
        }
        return from is null ? null : NearestPointerTaker(from.Parent);
    }

    public static void Send(SceneObject? target, UiEvent kind, PointerInfo pointer)
    {
        if (target is null)
            return;
        // Handlers may add or remove components, so the loop walks a rented copy rather than the
        // object's own list. Activity is tested at each component's turn, so one that an earlier
        // handler switched off is passed over.
        using var takers = Scratch<Component>.Rent();
        target.CollectOwn(takers.List, enabledOnly: true);
        foreach (var component in takers.List)
        {
            // Being switched off is one way to lose the selection, so that event reaches the inactive too.
            if ((component.ActiveAndEnabled || kind == UiEvent.Deselected) && Takes(component, kind))
                Guard.Run(static call => Call(call.component, call.kind, call.pointer), (component, kind, pointer), component);
        }
    }

    public static void Drop(SceneObject from, SceneObject to)
    {
        for (var at = from; at is not null; at = at.Parent)
        {
            // An object whose taker is inactive does not end the climb; its parent is asked next.
            if (at.Get<IPointerDrop>() is not Component { ActiveAndEnabled: true } taker)
                continue;
            // The handler gets the object where the climb began, even when it sits on a parent.
            Guard.Run(static call => ((IPointerDrop)call.taker).OnPointerDrop(call.from, call.to), (taker, from, to), taker);
            return;
        }
    }

    /// <summary>
    /// An EventTrigger is judged only by the kinds it has, whatever interfaces it implements.
    /// </summary>
    private static bool Takes(Component component, UiEvent kind) => component is EventTrigger trigger ? trigger.Has(kind) : kind switch
    {
        UiEvent.PointerEnter => component is IPointerEnter,
        UiEvent.PointerExit => component is IPointerExit,
        UiEvent.PointerMove => component is IPointerMove,
        UiEvent.PointerDown => component is IPointerDown,
        UiEvent.PointerUp => component is IPointerUp,
        UiEvent.PointerClick => component is IPointerClick || component.TakesClickUp,
        UiEvent.Selected => component is ISelected,
        UiEvent.Deselected => component is IDeselected,
        UiEvent.Submit => component is ISubmit,
        _ => component is ICancel,
    };

    private static void Call(Component component, UiEvent kind, PointerInfo pointer)
    {
        (component as EventTrigger)?.Raise(kind, pointer);
        switch (kind)
        {
            case UiEvent.PointerEnter: (component as IPointerEnter)?.OnPointerEnter(pointer); break;
            case UiEvent.PointerExit: (component as IPointerExit)?.OnPointerExit(pointer); break;
            case UiEvent.PointerMove: (component as IPointerMove)?.OnPointerMove(pointer); break;
            case UiEvent.PointerDown: (component as IPointerDown)?.OnPointerDown(pointer); break;
            case UiEvent.PointerUp: (component as IPointerUp)?.OnPointerUp(pointer); break;
            case UiEvent.PointerClick: (component as IPointerClick)?.OnPointerClick(pointer); break;
            case UiEvent.Selected: (component as ISelected)?.OnSelected(); break;
            case UiEvent.Deselected: (component as IDeselected)?.OnDeselected(); break;
            case UiEvent.Submit: (component as ISubmit)?.OnSubmit(); break;
            case UiEvent.Cancel: (component as ICancel)?.OnCancel(); break;
        }
        // A component that takes clicks only through TakesClickUp matches no cast above and is
        // reached here, for the left button alone. One that also implements IPointerClick gets
        // OnPointerClick first.
        if (kind == UiEvent.PointerClick && pointer.Button == PointerButton.Left)
            component.Call(Hook.ClickUp);
    }
}
