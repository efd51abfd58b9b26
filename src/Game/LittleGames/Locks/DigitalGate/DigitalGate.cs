namespace Duskwharf;

/// <summary>
/// A board of numbers. A way is pressed from one corner to the opposite, never away from it, and its sum must be the one
/// asked for. A way that is left halfway is still there when the gate is opened again.
/// </summary>
[Needs("Root/BlockParent", "Root/Counting", "Root/Focus", "Root/Result", "Root/TargetValueImage")]
public sealed class DigitalGate : PlainLittleGame
{
    /// <summary>The number of columns, and of rows.</summary>
    public int Row = 4, Column = 4;

    public List<int> TargetValueList = [];

    /// <summary>In the order of the list.</summary>
    public List<Sprite> TargetValueSpriteList = [];

    /// <summary>The mark of the chosen key, when that is down and when it is not.</summary>
    public Sprite? DownSelectSprite, UpSelectSprite;

    public AudioSource? AudioPress;

    /// <summary>Says that a sum was wrong.</summary>
    public InquirySystemTip? WrongTip;

    [RefersTo<LocalizationDefineDefine>] public int WrongTipText;

    private const float CountSeconds = 1, ResultSeconds = 3;

    private readonly Dictionary<AccessBoxPosition, DigitalGateBlock> BlockDic = [];
    private readonly List<DigitalGateBlock> DownBlockList = [], EnableBlockList = [];
    private int TargetValue;
    private AccessBoxPosition EndPos;

    /// <summary>The corner where the way begins: 2 on the right, and 1 more below. -1 before the first press.</summary>
    private int _StartPointID = -1;

    private DigitalGateResult Result => field ??= Object.Need<DigitalGateResult>("Root/Result");
    private Image FocusMark => field ??= Object.Need<Image>("Root/Focus");
    private int Sum => DownBlockList.Sum(block => block.DigitalValue);

    private AccessBoxPosition[] Corners => [new(0, 0), new(Row - 1, 0), new(0, Column - 1), new(Row - 1, Column - 1)];

    private DigitalGateBlock? FocusBlock
    {
        get;
        set
        {
            field?.IsSelected = false;
            field = value;
            value?.IsSelected = true;
            FocusMark.Object.Active = value is not null;
            if (value is null)
                return;
            FocusMark.Object.Position = value.Object.Position;
            FocusMark.Sprite = value.BlockState == DigitalGateBlockState.Down ? DownSelectSprite : UpSelectSprite;
        }
    }

    /// <summary>Each move is kept at once.</summary>
    public override bool AsksBeforeLeaving => false;

    protected override void OnStart()
    {
        foreach (var block in Object.Need("Root/BlockParent").AllBelow<DigitalGateBlock>())
        {
            BlockDic.Add(block.ABPos, block);
            block.onClick = Press;
            block.onSelect = selected => FocusBlock = selected;
        }

        // A gate that has never been open has zeros too.
        if (LittleGameModel.Instance.GetLittleGameCurPassword(Config.ID) is [>= 0 and var target, var start, ..] && target < TargetValueList.Count
            && (target > 0 || BlockDic.Values.Any(static block => block.IsKeptDown)))
            Restore(TargetValueList[target], start);
        else
            Initialize();
    }

    protected override void OnFrame()
    {
        Object.Get<CanvasGroup>()?.Interactable = TakesInput;
        if (TakesInput)
            ReadKeys();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        SaveProgress();
    }

    private void ReadKeys()
    {
        var step = InputControl.ReadStepInUI();
        if (InputControl.GetAKeyDownInUI())
            FocusBlock?.Click();
        else if (step.ToDirection() is { } way && FocusBlock is { } focus)
            FocusBlock = BlockDic.GetValueOrDefault(focus.ABPos + AccessBoxPosition.Step(way)) ?? focus;
    }

    private void Initialize()
    {
        _StartPointID = -1;

        // After a wrong sum it asks for another one, if it has any.
        var sums = TargetValueList.FindAll(value => value != TargetValue) is [_, ..] others ? others : TargetValueList;
        ShowTarget(sums is [] ? (int)Result.MaxValue : sums[Rng.Int(0, sums.Count)]);
        Result.ResultValue = 0;
        DownBlockList.Clear();
        foreach (var block in BlockDic.Values)
            block.BlockState = DigitalGateBlockState.Disable;
        OfferCorners();
        _IsLock = false;
    }

    private void Restore(int target, int start)
    {
        ShowTarget(target);
        SetStart(start);
        foreach (var block in BlockDic.Values)
            block.InitBlockStateByEventState();
        DownBlockList.AddRange(BlockDic.Values.Where(block => block.BlockState == DigitalGateBlockState.Down));
        Result.ResultValue = Sum;
        if (DownBlockList.MinBy(block => Math.Abs(block.ABPos.X - EndPos.X) + Math.Abs(block.ABPos.Y - EndPos.Y)) is not { } front)
        {
            OfferCorners();
        }
        else if (front.ABPos == EndPos)
        {
            // It was closed before the sum was judged.
            FocusBlock = front;
            _IsLock = true;
            RunNow(ShowResult());
        }
        else
        {
            OfferNext(front);
            FocusBlock = EnableBlockList.FirstOrDefault();
        }
    }

    private void ShowTarget(int value)
    {
        TargetValue = value;
        Object.Need<Image>("Root/TargetValueImage").Sprite = TargetValueSpriteList.ElementAtOrDefault(TargetValueList.IndexOf(value));
        Result.TargetValue = value;
        Result.MyResultState = DigitalGateResult.ResultState.None;
    }

    private void SetStart(int id)
    {
        _StartPointID = id;
        if (id is >= 0 and <= 3)
            EndPos = new(id < 2 ? Row - 1 : 0, id % 2 == 0 ? Column - 1 : 0);
    }

    private void Press(DigitalGateBlock block)
    {
        if (!TakesInput)
            return;
        if (block.BlockState != DigitalGateBlockState.Enable)
        {
            PuzzleSounds.Wrong();
            return;
        }
        if (DownBlockList is [])
            SetStart((block.ABPos.X == 0 ? 0 : 2) + (block.ABPos.Y == 0 ? 0 : 1));
        AudioPress?.Play();
        block.BlockState = DigitalGateBlockState.Down;
        DownBlockList.Add(block);

        // So that its mark goes down with it.
        FocusBlock = block;
        _IsLock = true;
        var isEnd = block.ABPos == EndPos;
        if (!isEnd)
            OfferNext(block);
        RunNow(Count(isEnd));
    }

    private void OfferCorners()
    {
        Offer(Corners);
        FocusBlock = BlockDic.GetValueOrDefault(default);
    }

    /// <summary>One step along the row and one along the column, as far as they lead to the end.</summary>
    private void OfferNext(DigitalGateBlock from)
    {
        var (x, y) = from.ABPos;
        Offer([from.ABPos with { X = x + Math.Sign(EndPos.X - x) }, from.ABPos with { Y = y + Math.Sign(EndPos.Y - y) }]);
    }

    private void Offer(AccessBoxPosition[] places)
    {
        foreach (var block in EnableBlockList.Where(block => block.BlockState == DigitalGateBlockState.Enable))
            block.BlockState = DigitalGateBlockState.Disable;
        EnableBlockList.Clear();
        EnableBlockList.AddRange(places.Select(BlockDic.GetValueOrDefault).OfType<DigitalGateBlock>().Where(block => block.BlockState == DigitalGateBlockState.Disable));
        EnableBlockList.ForEach(block => block.BlockState = DigitalGateBlockState.Enable);
    }

    private IEnumerator Count(bool isEnd)
    {
        var (from, to, sign) = (Result.ResultValue, Sum, Object.Need("Root/Counting"));
        sign.Active = true;
        for (var passed = 0f; passed <= CountSeconds;)
        {
            passed += Clock.Step;
            Result.ResultValue = float.Lerp(from, to, Math.Min(1, passed / CountSeconds));
            yield return null;
        }
        sign.Active = false;
        if (isEnd)
            yield return ShowResult();
        else
            _IsLock = false;
    }

    private IEnumerator ShowResult()
    {
        if (Sum == TargetValue)
        {
            Result.MyResultState = DigitalGateResult.ResultState.Success;
            Solve();
            yield break;
        }
        Result.MyResultState = DigitalGateResult.ResultState.fail;
        WrongTip?.Show(WrongTipText);
        yield return Wait.Seconds(ResultSeconds);
        Initialize();
    }

    private void SaveProgress() => LittleGameModel.Instance.SetLittleGamePassword(Config.ID, [TargetValueList.IndexOf(TargetValue), _StartPointID]);
}
