namespace Duskwharf;

/// <summary>
/// The shell: its plates are numbered in the order in which they should come off. Then they come off one by one, up to the
/// first that does not fit, which brings them all back.
/// </summary>
[NeedsStates("", "Game2_Open", "Game2_Close")]
public sealed class OpenShellStage : RobotSkullGameStage
{
    public AudioSource? FragmentMarkedAudio, AudioReset;

    /// <summary>The pictures of the numbers, from 1.</summary>
    public List<Sprite> NumMarkTip = [];

    public List<FragmentStep> FragmentSteps = [];

    /// <summary>Lets keys reach the plates, which only a pointer can mark.</summary>
    public PointerSteering? Steering;

    private const int Miss = -1, Unset = int.MinValue;

    private readonly List<SkullFragment> _MarkedFragmentList = [];
    private List<SkullFragment> _SkullFragmentList = [];

    [NotData]
    public SkullFragment? SelectedSkullFragment
    {
        get;
        set => Highlight.Move(ref field, value, static (plate, isLit) => plate.ViewStatus = isLit ? SkullFragment.Status.Focus : SkullFragment.Status.Normal);
    }

    public override void Initialize()
    {
        base.Initialize();
        _SkullFragmentList = Object.AllBelow<SkullFragment>();
        _SkullFragmentList.ForEach(fragment => fragment.BelongStage = this);
        MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.Reset, () =>
        {
            // While the plates come off, their order must stay as it was.
            if (!GameManager.IsLoseControl)
                OnGameReset();
        });
    }

    public override void OnStageStart()
    {
        _SkullFragmentList.ForEach(fragment => fragment.SetColliderEnable(true));
        RegisteEvent();
        DisplayDialog(StageStartDialogID, StageDialogType.StageStartDialog);
    }

    public override void InputHandle()
    {
        if (Mouse.Up(0))
            SelectedSkullFragment = null;
    }

    public override void Reset() => MouseOperView?.OnButtonClicked(MouseOperKeyMap.Reset);

    /// <summary>It gets the next number, or gives back the one that it has. Those behind it move up.</summary>
    public void OnFragmentClicked(SkullFragment fragment)
    {
        FragmentMarkedAudio?.Play();
        if (_MarkedFragmentList.Remove(fragment))
            fragment.MarkIndex = 0;
        else
            _MarkedFragmentList.Add(fragment);
        foreach (var (place, marked) in _MarkedFragmentList.Index())
            marked.MarkIndex = place + 1;
        CheckResult();
    }

    /// <summary>
    /// Its place among those that may come off at this step. Where only one may, it has none, and steps with several cannot be
    /// followed by such a one.
    /// </summary>
    public int GetIndexInStep(SkullFragment fragment, int position)
    {
        var fitting = FragmentSteps[position].SupportingFragments;
        var place = fitting.IndexOf(fragment);
        return place >= 0 && fitting.Count < 2 ? Unset : place;
    }

    protected override void OnStageStartDialogClose()
    {
        ShowOperation(true);
        GameManager.IsLoseControl = false;
    }

    protected override void OnStageCompleteDialogClose() => GameManager.OnStageComplete(this);

    private void ShowOperation(bool isShown)
    {
        OperationTip?.Active = isShown;
        MouseOperView?.Object.Active = isShown;
        Steering?.Enabled = isShown;
    }

    private void CheckResult()
    {
        if (_MarkedFragmentList.Count != FragmentSteps.Count)
            return;
        SelectedSkullFragment?.ViewStatus = SkullFragment.Status.Normal;
        RunNow(OnResultChecking());
    }

    private IEnumerator OnResultChecking()
    {
        GameManager.IsLoseControl = true;
        var place = Unset;
        for (var i = 0; i < _MarkedFragmentList.Count; i++)
        {
            var fragment = _MarkedFragmentList[i];
            fragment.MarkIndex = 0;
            var found = GetIndexInStep(fragment, i);
            var passes = found != Miss && (place == Unset || found == place);
            if (passes)
                fragment.PlayCorrectAnim();
            else
                fragment.PlayWrongAnim();
            yield return WaitForAnimPlayOver(fragment.SkullAnimator);
            if (!passes)
            {
                yield return PutBack(i - 1);
                yield break;
            }
            place = found;
        }
        ShowOperation(false);
        GameStageAnimator.Play("Game2_Open");
        yield return WaitForAnimPlayOver(GameStageAnimator);
        GameStageAnimator.Play("Game2_Close");
        DisplayDialog(StageCompleteDialogID, StageDialogType.StageCompletedDialog);
    }

    private IEnumerator PutBack(int last)
    {
        for (var i = last; i >= 0; i--)
        {
            _MarkedFragmentList[i].PlayResetAnim();
            yield return WaitForAnimPlayOver(_MarkedFragmentList[i].SkullAnimator);
        }
        OnGameReset();
        GameManager.IsLoseControl = false;
    }

    private void OnGameReset()
    {
        AudioReset?.Play();
        if (_MarkedFragmentList is [])
            return;
        _MarkedFragmentList.ForEach(fragment => fragment.MarkIndex = 0);
        _MarkedFragmentList.Clear();
        SelectedSkullFragment = null;
    }

    /// <summary>The plates that may come off at one step.</summary>
    public sealed class FragmentStep
    {
        public List<SkullFragment> SupportingFragments = [];
    }
}
