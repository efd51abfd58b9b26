namespace Duskwharf;

/// <summary>One screen of the terminal. The blocks of a level have a file of their own.</summary>
public sealed partial class HackerLevel : Component
{
    public HackerLevelType MyLevelType;

    /// <summary>Plays "HackerPoint" when the level is solved.</summary>
    public Animator? StartPointAni;

    private const float PauseSeconds = 0.3f;

    private readonly Slot playing = new();

    public enum HackerLevelType
    {
        Normal,
        Start,
        Faild,
        Success,
        Middle,
    }

    private HackerRoot MyParentRoot => field ??= Object.GetAbove<HackerRoot>()!;
    private NumberField? MyNumberField => field ??= Object.GetBelow<NumberField>();

    protected override void OnCreate()
    {
        if (MyLevelType == HackerLevelType.Normal)
            AjustPosition();
    }

    protected override void OnActivate() => playing.Routine = Run(MyLevelType == HackerLevelType.Normal ? Play() : ShowPlainScreen());

    protected override void OnDeactivate() => playing.Stop();

    private IEnumerator ShowPlainScreen()
    {
        if (MyLevelType == HackerLevelType.Middle)
            MyNumberField?.SetNumber(MyParentRoot.NormalLevelIndex + 1);
        yield return Wait.Seconds(PauseSeconds);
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
        MyNumberField?.SetNumber(MaxSteps);
        yield return Wait.Seconds(PauseSeconds);
        var (rest, isMoving) = (MaxSteps, false);
        while (true)
        {
            var input = MyParentRoot.ReadInput();
            if (input.Confirm)
            {
                IsSelected = !IsSelected;
                if (!IsSelected && rest < 1)
                {
                    MyParentRoot.ChangeToFaild();
                    yield break;
                }
                isMoving = false;
            }
            else if (input.Reset)
            {
                MyParentRoot.ChangeToNormal();
                yield break;
            }
            else if (input.Step != Vector2.Zero && !IsSelected)
            {
                MoveFocus(Vector2.Normalize(input.Step));
            }
            else if (input.Step != Vector2.Zero && TryMoveBlock(FocusBlock, input.Step))
            {
                // However far it goes, one choice costs one step.
                rest -= isMoving ? 0 : 1;
                isMoving = true;
                MyNumberField?.SetNumber(rest);
                if (CheckSuccess())
                {
                    yield return null;
                    yield return AnimatorUtil.WaitForAnimPlayOver(StartPointAni, "HackerPoint");
                    MyParentRoot.ChangeToMiddle();
                    yield break;
                }
            }
            yield return null;
        }
    }
}
