namespace Duskwharf;

/// <summary>The dial: ten numbers, of which one stands at the mark. Turned clockwise, it goes up.</summary>
public sealed class RotateLockPlate : Component
{
    public const int PLATE_LEVEL_SUM = 10;
    public const float SINGLE_LEVEL_ROTATE_ANGLE = 36;

    public AudioSource? RotateAudio;

    /// <summary>One for each number from 0 up.</summary>
    public List<RotateLockPassword> PasswordViewList = [];

    public float SingleRotationTime = 0.2f;

    private readonly Slot _RotateTask = new();

    [NotData]
    public RotatePasswordLockGame? GameController { get; set; }

    /// <summary>The number at the mark.</summary>
    public int CurLevel { get; private set; }

    public bool IsTurning => _RotateTask.Running;

    public RotateLockPassword Mark(int number) => PasswordViewList[number];

    /// <summary>None where the middle is nearer.</summary>
    public int? NumberAt(Vector2 place)
    {
        var nearest = Enumerable.Range(0, PLATE_LEVEL_SUM).MinBy(FromMark);
        return FromMark(nearest) < Vector2.Distance(Object.Position.XY, place) ? nearest : null;

        float FromMark(int number) => Vector2.Distance(Mark(number).Object.Position.XY, place);
    }

    /// <param name="enters">The number that it turns away from is entered.</param>
    public void Turn(bool clockwise, bool enters)
    {
        if (!IsTurning)
            _RotateTask.Routine = RunNow(RotateToTargetAngle(clockwise, enters));
    }

    /// <summary>Back to 0, at once.</summary>
    public void Reset()
    {
        Settle(0);
        Object.LocalAngle = 0;
    }

    private IEnumerator RotateToTargetAngle(bool clockwise, bool enters)
    {
        var left = CurLevel;
        RotateAudio?.Play();
        yield return Object.TurnBy(clockwise ? -SINGLE_LEVEL_ROTATE_ANGLE : SINGLE_LEVEL_ROTATE_ANGLE, SingleRotationTime);
        Settle((left + (clockwise ? 1 : PLATE_LEVEL_SUM - 1)) % PLATE_LEVEL_SUM);
        Object.LocalAngle = -SINGLE_LEVEL_ROTATE_ANGLE * CurLevel;
        GameController?.AudioChoose?.Play();
        if (!enters)
        {
            GameController?.IsLoseControl = false;
            yield break;
        }
        Mark(left).CurStatus = RotateLockPassword.Status.Inputed;
        GameController?.OnNumberGenerated(left);
    }

    private void Settle(int number)
    {
        Mark(CurLevel).CurStatus = RotateLockPassword.Status.Normal;
        CurLevel = number;
        Mark(number).CurStatus = RotateLockPassword.Status.Selected;
    }
}

/// <summary>The mark of one number on the dial.</summary>
[NeedsStates("", "Def", "Choose", "Press")]
public sealed class RotateLockPassword : Component
{
    public enum Status
    {
        Normal,
        Selected,

        /// <summary>For a moment; then it is normal again.</summary>
        Inputed,
    }

    [NotData]
    public Status CurStatus
    {
        get;
        set
        {
            if (value == field)
                return;
            Object.Need<Animator>().Play(value == Status.Inputed ? "Press" : value == Status.Selected ? "Choose" : "Def");
            field = value == Status.Inputed ? Status.Normal : value;
        }
    }
}
