namespace Duskwharf;

/// <summary>Shows the numbers of a run one after the other, with a mark for each.</summary>
public sealed class NumberDisplayStation : Component
{
    /// <summary>What shows each number.</summary>
    public List<NumberInfo> NumberInfoConfig = [];

    /// <summary>One for each place in the sequence. "P1" says that its number is shown, "Over" that its time is up.</summary>
    public List<Animator> EMAnimators = [];

    private Timer DisplayTimer = new(), SwitchNumberTimer = new();
    private int CurNumberIndex;
    private PromptGameDataConfig.NumberInfo? CurNumberInfo;
    private SceneObject? CurNumberGo;

    [NotData]
    public PromptAdjustmentGameManager? GameManager { get; set; }

    /// <summary>While it runs already, the next number comes at once.</summary>
    public void StartDisplayNumber()
    {
        (DisplayTimer, SwitchNumberTimer) = (new(), new());
        UpdateNumber();
    }

    public void UpdateNumber()
    {
        CurNumberGo?.Active = false;
        var numbers = GameManager!.CurNumberConfig.NumberGroup;
        if (CurNumberIndex == numbers.Count)
        {
            DisplayTimer.Disable();
            SwitchNumberTimer.Disable();
            GameManager.OnTimeOver();
            return;
        }
        Mark(CurNumberIndex, "P1");
        CurNumberInfo = numbers[CurNumberIndex++];
        CurNumberGo = GetNumberGoByValue(CurNumberInfo.NumberValue);
        GameManager.OnNewNumberGenerated(CurNumberInfo.NumberValue);
        CurNumberGo?.Active = true;
        DisplayTimer.Startup(CurNumberInfo.ViewDuration);
    }

    public SceneObject? GetNumberGoByValue(float value) => NumberInfoConfig.Find(info => info.NumberValue == value)?.NumberSprite;

    /// <summary>The next run begins with its first number.</summary>
    public void StartOver()
    {
        CurNumberIndex = 0;
        EMAnimators.ForEach(static mark => mark.Play("Waiting"));
    }

    protected override void OnPhysicsStep()
    {
        if (DisplayTimer.TimeOver())
        {
            CurNumberGo?.Active = false;
            if (CurNumberInfo!.SwitchToNextInterval > 0)
                SwitchNumberTimer.Startup(CurNumberInfo.SwitchToNextInterval);
            else
                GoOn();
        }
        if (SwitchNumberTimer.TimeOver())
            GoOn();
    }

    private void GoOn()
    {
        Mark(CurNumberIndex - 1, "Over");
        UpdateNumber();
    }

    private void Mark(int place, string state) => EMAnimators.ElementAtOrDefault(place)?.Play(state);

    public sealed class NumberInfo
    {
        public float NumberValue;
        public required SceneObject NumberSprite;
    }
}
