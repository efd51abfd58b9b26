namespace Duskwharf;

/// <summary>One screen of the terminal. The blocks of a level have a file of their own.</summary>
public sealed partial class HackerLevel : Component
{
    public HackerLevelType MyLevelType;

    /// <summary>Plays "HackerPoint" when the level is solved.</summary>
    public Animator? StartPointAni;

    private const float PauseSeconds = 0.3f;

    private readonly Slot playing = new();
    private HackerBolck? grabbed;
    private (Vector2 Pointer, Vector2 Cell)? grip;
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
        if (!IsSelected && MyBlockList.Contains(block))
            FocusBlock = block;
    }

    /// <summary>The mouse has taken it, until it is let go.</summary>
    public void Grab(HackerBolck block)
    {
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
        FocusBlock ??= MyBlockList.FirstOrDefault();
        (stepsLeft, hasMoved) = (MaxSteps, false);
        MyNumberField?.SetNumber(stepsLeft);
        yield return Wait.Seconds(PauseSeconds);
        IsReading = true;
        while (Answer(MyParentRoot.ReadInput()))
            yield return null;
        IsReading = false;
        if (!isSolved)
            yield break;
        yield return null;
        yield return AnimatorUtil.WaitForAnimPlayOver(StartPointAni, "HackerPoint");
        MyParentRoot.ChangeToMiddle();
    }

    /// <summary>False once the level is over.</summary>
    private bool Answer(HackerInput input)
    {
        if (grabbed is not null || grip is not null)
            return Drag(input.Pointer);
        if (input.Confirm)
            return Choose();
        if (input.Reset)
        {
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

    /// <param name="pointer">None once the button is up.</param>
    private bool Drag(Vector2? pointer)
    {
        if (grabbed is { } block && pointer is { } start)
        {
            (grabbed, grip) = (null, (start, block.BlockPos));
            if (IsSelected && block != FocusBlock && !Choose())
                return false;
            FocusBlock = block;
            return IsSelected || Choose();
        }
        grabbed = null;
        if (pointer is not { } place || grip is not { } from)
        {
            grip = null;
            return !IsSelected || Choose();
        }
        var away = (place - from.Pointer) / (BlockRectSize + Space) - (FocusBlock!.BlockPos - from.Cell);
        var isAcross = Math.Abs(away.X) > Math.Abs(away.Y);
        return Pulled(isAcross) ?? Pulled(!isAcross) ?? true;

        // Round a corner it goes the other way first.
        bool? Pulled(bool across)
        {
            var pull = across ? away.X : away.Y;
            var way = (across ? Vector2.UnitX : Vector2.UnitY) * Math.Sign(pull);
            return Math.Abs(pull) > Pull && IsFree(FocusBlock, way) ? Push(way) : null;
        }
    }

    private bool Choose()
    {
        (IsSelected, hasMoved) = (!IsSelected, false);
        if (IsSelected || stepsLeft > 0)
            return true;
        MyParentRoot.ChangeToFaild();
        return false;
    }

    private bool Push(Vector2 way)
    {
        if (!TryMoveBlock(FocusBlock, way))
            return true;

        // However far it goes, one choice costs one step.
        stepsLeft -= hasMoved ? 0 : 1;
        hasMoved = true;
        MyNumberField?.SetNumber(stepsLeft);
        isSolved = CheckSuccess();
        return !isSolved;
    }
}
