/*
 * Runs one screen of the terminal as a routine that begins on activation and is stopped on
 * deactivation. A normal level loops over HackerRoot.ReadInput and lets Answer turn it into a
 * press, a choice, a push or a change of focus; another screen waits for a confirmation or a
 * press. The chosen block, the grabbed one and the steps left carry a move from frame to frame. At
 * its end the screen tells HackerRoot, which brings the next one.
 */
namespace Duskwharf;

/// <summary>One screen of the terminal. The blocks of a level have a file of their own.</summary>
public sealed partial class HackerLevel : Component
{
    public HackerLevelType MyLevelType;

    /// <summary>Plays "HackerPoint" when the level is solved.</summary>
    public Animator? StartPointAni;

    private const float PauseSeconds = 0.3f;

    private readonly Slot playing = new();
    private readonly Pull pull = new();
    private HackerBolck? grabbed;
    private int stepsLeft;
    private bool hasMoved, isSolved;

    public enum HackerLevelType
    {
        Normal,
        Start,
        Faild,
        Success,
        Middle,
    }

    /// <summary>False while it only shows something.</summary>
    public bool IsReading { get; private set; }

    private HackerRoot MyParentRoot => field ??= Object.GetAbove<HackerRoot>()!;
    private NumberField? MyNumberField => field ??= Object.GetBelow<NumberField>();

    /// <summary>The mouse is over it.</summary>
    public void PointAt(HackerBolck block)
    {
        // While a block is chosen, the pointer can pass over others without taking the focus from
        // it.
        if (!IsSelected && MyBlockList.Contains(block))
            FocusBlock = block;
    }

    /// <summary>The mouse has taken it.</summary>
    public void Grab(HackerBolck block)
    {
        // Only noted, for Answer to take up with the next input. The list test keeps out blocks
        // that do not belong to the grid.
        if (MyBlockList.Contains(block))
            grabbed = block;
    }

    protected override void OnCreate()
    {
        if (MyLevelType == HackerLevelType.Normal)
            AjustPosition();
    }

    protected override void OnActivate() => playing.Routine = RunNow(MyLevelType == HackerLevelType.Normal ? Play() : ShowPlainScreen());

    protected override void OnDeactivate() => playing.Stop();

    private IEnumerator ShowPlainScreen()
    {
        // The index counts from 0, so the first level shows 1.
        if (MyLevelType == HackerLevelType.Middle)
            MyNumberField?.SetNumber(MyParentRoot.NormalLevelIndex + 1);
        yield return Wait.Seconds(PauseSeconds);
        IsReading = true;
        while (MyParentRoot.ReadInput() is { Confirm: false, Press: false })
            yield return null;
        MyParentRoot.AudioChoose?.Play();
        switch (MyLevelType)
        {
            case HackerLevelType.Start: MyParentRoot.ChangeToMiddle(); break;
            case HackerLevelType.Middle: MyParentRoot.ChangeToNext(); break;
            case HackerLevelType.Faild: MyParentRoot.ChangeToNormal(); break;
            default: MyParentRoot.CompleteLittleGame(); break;
        }
    }

    private IEnumerator Play()
    {
        // Keeps a focus that the mouse has set already; with no blocks it stays null.
        FocusBlock ??= MyBlockList.FirstOrDefault();
        (stepsLeft, hasMoved) = (MaxSteps, false);
        MyNumberField?.SetNumber(stepsLeft);
        yield return Wait.Seconds(PauseSeconds);
        IsReading = true;
        while (Answer(MyParentRoot.ReadInput()))
            yield return null;
        IsReading = false;
        // Answer has then already asked for another screen, so nothing is left to do.
        if (!isSolved)
            yield break;
        yield return null;
        yield return AnimatorUtil.WaitForAnimPlayOver(StartPointAni, "HackerPoint");
        MyParentRoot.ChangeToMiddle();
    }

    /// <summary>False once the level is over.</summary>
    private bool Answer(HackerInput input)
    {
        if (input.Pointer is { } pointer && FocusBlock is { } block)
        {
            var place = block.Object.Parent!.ToLocal(pointer);
            // A grabbed block counts wherever the pointer is now; a press on the screen itself
            // must lie in the grid.
            if ((grabbed is not null || (input.Press && IsInGrid(place))) && !Press(place))
                return false;
            pull.Follow(place);
            if (pull.Next(Pitch, way => IsFree(block, way.ToVector())) is { } way)
                return Push(way.ToVector());
        }
        // Also reached when the pointer moved nothing, so keys work beside the mouse.
        if (input.Confirm)
            return Choose();
        if (input.Reset)
        {
            // Makes the level anew from its template and destroys this one, so the loop has to end
            // here.
            MyParentRoot.ChangeToNormal();
            return false;
        }
        if (input.Step == Vector2.Zero)
            return true;
        if (IsSelected)
            return Push(input.Step);
        MoveFocus(Vector2.Normalize(input.Step));
        return true;
    }

    // On a block, or where the chosen one should go. Whoever takes another has let go of the one before.
    private bool Press(Vector2 place)
    {
        (var block, grabbed) = (grabbed ?? FocusBlock!, null);
        // Choosing again lets go of the block before. With no steps left that loses the level, and
        // the press goes no further.
        if (block != FocusBlock && IsSelected && !Choose())
            return false;
        if (!IsSelected)
        {
            FocusBlock = block;
            // The result can be ignored: nothing was chosen, so this chooses, and that returns
            // true.
            Choose();
        }
        pull.Begin(place, AreaOf(block), Pitch);
        return true;
    }

    private bool Choose()
    {
        (IsSelected, hasMoved) = (!IsSelected, false);
        // The loss comes on letting go, not with the last step, so a block can still be pushed on
        // at 0 steps while it stays chosen.
        if (IsSelected || stepsLeft > 0)
            return true;
        MyParentRoot.ChangeToFaild();
        return false;
    }

    private bool Push(Vector2 way)
    {
        // A refused push costs no step.
        if (!TryMoveBlock(FocusBlock, way))
            return true;

        // However far it goes, one choice costs one step.
        stepsLeft -= hasMoved ? 0 : 1;
        // Stays true until the next Choose: with 3 steps, four cells under one choice leave 2, and
        // the first cell under the next leaves 1.
        hasMoved = true;
        MyNumberField?.SetNumber(stepsLeft);
        // Tested before any loss, so a level solved with its last step is won.
        isSolved = CheckSuccess();
        return !isSolved;
    }
}
