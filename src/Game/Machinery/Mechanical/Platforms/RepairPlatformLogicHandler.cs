using static Duskwharf.MouseOperKeyMap;

namespace Duskwharf;

/// <summary>Turns the keys of the platform mode into what the chosen platform does.</summary>
public sealed class RepairPlatformLogicHandler
{
    private RepairPlatformEntranceTrigger.LevelDataConfig? _DelegateDataConfig;
    private LittleGameMouseOperView? _MouseOperView;
    private MobilePlatform? _SelectedPlatform;
    private int _PlatformIndex;

    // Where the chosen platform has been sent, and by which way.
    private (NavigationDirection Way, OrbitNode Node)? errand;

    /// <summary>Its stick and button show what she does.</summary>
    public OperatingFloor? Floor
    {
        get;
        set
        {
            field = value;
            value?.Operator = this;
        }
    }

    public int PlatformIndex
    {
        get => _PlatformIndex;
        set
        {
            if (_DelegateDataConfig is not { PlatformList: var platforms })
                return;
            if (value != _PlatformIndex)
            {
                _SelectedPlatform?.CurStatus = MobilePlatform.Status.Unfocus;
                _PlatformIndex = platforms.Wrap(value);
            }
            _SelectedPlatform = platforms.ElementAtOrDefault(_PlatformIndex);
            RecoverData();
        }
    }

    private static RepairPlatformManager Manager => RepairPlatformManager.Instance!;

    /// <summary>Its buttons do what the keys do.</summary>
    public void SetMouseOperView(LittleGameMouseOperView view)
    {
        _MouseOperView = view;
        view.SetButtonOnClickAction(E, RaiseOrLower);
        view.SetButtonOnClickAction(Quit, Leave);
        view.SetButtonOnClickAction(AxisLeft, () => Move(NavigationDirection.Left));
        view.SetButtonOnClickAction(AxisRight, () => Move(NavigationDirection.Right));
        view.SetButtonOnClickAction(AxisUp, () => Move(NavigationDirection.Up));
        view.SetButtonOnClickAction(AxisDown, () => Move(NavigationDirection.Down));
        view.SetButtonOnClickAction(Reset, ChooseNext);
    }

    public void SetDelegateConfig(RepairPlatformEntranceTrigger.LevelDataConfig config)
    {
        _SelectedPlatform?.CurStatus = MobilePlatform.Status.Unfocus;
        (_DelegateDataConfig, _PlatformIndex) = (config, 0);
        PlatformIndex = 0;
    }

    public void RecoverData()
    {
        errand = null;
        _SelectedPlatform?.CurStatus = MobilePlatform.Status.Focus;
    }

    /// <summary>One action in a frame.</summary>
    public void InputHandle()
    {
        if (errand is not null)
            GoOn();
        else if (InputControl.GetAKeyDownInGamePlaySystem())
            Do(E, RaiseOrLower);
        else if (InputControl.GetLeftAxisSingleTimeInGamePlaySystem())
            Do(AxisLeft, () => Move(NavigationDirection.Left));
        else if (InputControl.GetRightAxisSingleTimeInGamePlaySystem())
            Do(AxisRight, () => Move(NavigationDirection.Right));
        else if (InputControl.GetUpAxisSingleTimeInGamePlaySystem())
            Do(AxisUp, () => Move(NavigationDirection.Up));
        else if (InputControl.GetDownAxisSingleTimeInGamePlaySystem())
            Do(AxisDown, () => Move(NavigationDirection.Down));
        else if (InputControl.GetResetKeyDownInGamePlaySystem())
            Do(Reset, ChooseNext);
        else if (InputControl.GetBKeyDownInGamePlaySystem())
            Do(Quit, Leave);
    }

    // With a strip the key presses its button, which shows it and does the rest.
    private void Do(MouseOperKeyMap key, Action otherwise)
    {
        if (_MouseOperView?.GetButtonByKeyMap(key) is { } button)
            button.OnClicked();
        else
            otherwise();
    }

    /// <summary>The first click on a platform's own key chooses it, and the next ones raise and lower it.</summary>
    public void Click(int platform)
    {
        if (platform == PlatformIndex)
            RaiseOrLower();
        else
            Choose(platform);
    }

    // Each asks once more: two buttons can be on their way at once, and control is lost only when something really moves.
    public void RaiseOrLower()
    {
        if (!Manager.IsCanControl || _SelectedPlatform is not { } platform)
            return;
        Manager.IsCanControl = false;
        Manager.AudioClick?.Play();
        Floor?.Press();
        platform.SwitchHiLoPosition();
    }

    /// <summary>The chosen platform goes there from node to node, as far as none hangs in its way.</summary>
    public void Send(OrbitNode node)
    {
        if (!Manager.IsCanControl || _SelectedPlatform is not { } platform)
            return;
        var way = StraightRun.Find(way => StraightRun.From(platform.CurFittedNode, stop => stop.GetNavNodeByDir(way).NavNode).Skip(1).Contains(node));
        errand = (way, node);
        Move(way);
    }

    private void GoOn()
    {
        var (way, node) = errand!.Value;
        if (_SelectedPlatform is { } platform && platform.CurFittedNode != node && platform.CurFittedNode.GetNavNodeByDir(way).NavNode is { CurFittedPlatform: null })
            Move(way);
        else
            errand = null;
    }

    public void Move(NavigationDirection direction)
    {
        if (!Manager.IsCanControl || _SelectedPlatform is not { } platform)
            return;
        Floor?.Pull(direction);
        var way = platform.CurFittedNode.GetNavNodeByDir(direction);
        if (way.NavNode is not { CurFittedPlatform: null })
        {
            PuzzleSounds.Wrong();
            return;
        }
        Manager.IsCanControl = false;
        Manager.AudioCross?.Play();
        platform.CurFittedNode.CurFittedPlatform = null;
        platform.TranslateToNextNode(way);
    }

    private void ChooseNext() => Choose(PlatformIndex + 1);

    private void Choose(int platform)
    {
        if (!Manager.IsCanControl)
            return;
        Manager.AudioSlide?.Play();
        PlatformIndex = platform;
    }

    private void Leave()
    {
        if (!Manager.IsCanControl)
            return;
        _SelectedPlatform?.CurStatus = MobilePlatform.Status.Unfocus;
        Manager.SetViewActive(false);
    }
}
