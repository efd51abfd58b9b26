namespace Duskwharf;

/// <summary>
/// A sheet, a card or a question over whatever she plays. While its object is shown it has the keys, and every way back puts away this one
/// alone: Esc, a pad's B, the mouse's right button, and a click beside it.
/// </summary>
public class Page : Modal, IPage
{
    /// <summary>Its own button for that, which the others press. With neither this nor an <see cref="OnBack"/>, it simply goes.</summary>
    public SceneObject? Back;

    /// <summary>It asks how to go on, and there may be hands that still play: what is pressed beside it is no answer.</summary>
    public bool WantsAnswer;

    /// <summary>What the story brings lies over it.</summary>
    public bool StoryGoesOn;

    private bool isPressedBeside;
    private double openedAt;

    /// <summary>What to do in place of pressing a button.</summary>
    [NotData]
    public Action? OnBack { get; set; }

    /// <summary>What confirm does. With none it presses what the steered pointer is on; or else she has read the page, and it goes.</summary>
    [NotData]
    public Action? OnConfirm { get; set; }

    /// <summary>The press is one of several quick ones, and the first has opened the page: the others are not for it.</summary>
    public bool HasComeByPress => Pointers.PressHasBrought(openedAt);

    /// <summary>Whoever steers the pointer on the board does so here, too.</summary>
    public virtual bool IsSteered => OnConfirm is null && Object.GetAbove<PointerSteering>() is not null;

    protected override bool HoldsStory => !StoryGoesOn;

    /// <summary>All that is part of it.</summary>
    protected virtual SceneObject Sheet => Object;

    public void PutAway()
    {
        if (Back is not null)
            Pointers.Click(Back);
        else if (OnBack is not null)
            OnBack();
        else
            Object.Active = false;
    }

    protected override void OnActivate()
    {
        base.OnActivate();

        // The last press beside it has put it away. The one that opens it again is none.
        (openedAt, isPressedBeside) = (Clock.RealNow, false);
    }

    protected override void OnFrame()
    {
        if (IsLeft())
            PutAway();
        else if (HasKeys && SteeringKeys.IsConfirmDown && !IsSteered)
            (OnConfirm ?? PutAway)();
    }

    /// <summary>Ask it once in every frame. A click counts when it is over: its end would be one on what lies below.</summary>
    protected bool IsLeft()
    {
        isPressedBeside = HasKeys && !Pointers.IsOn(Sheet) && (Mouse.Down(0) || isPressedBeside) && !Pointers.PressIsForNobody && !HasComeByPress;
        if (!HasKeys || WantsAnswer || !isPressedBeside || !Mouse.Up(0))
            return HasKeys && SteeringKeys.IsBackDown;
        Pointers.CountClickBeside();
        return true;
    }
}

/// <summary>The paper of a page that has more than one side. A click on it is the confirm key: it turns on, and is put away after the last one.</summary>
public sealed class PageTurner : Component, IPointerClick
{
    public void OnPointerClick(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left && !Pointers.PressIsSecond && Object.GetAbove<Page>() is { HasKeys: true, HasComeByPress: false } page)
            page.OnConfirm!();
    }
}
