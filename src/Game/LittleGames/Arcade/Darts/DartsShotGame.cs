namespace Duskwharf;

/// <summary>Darts, for whoever carries one. A dart in the middle passes; after any other the next may be thrown at once.</summary>
[NeedsStatesIn("FeedbackAnimator", "P1_P2")]
public sealed class DartsShotGame : BaseLittleGame
{
    /// <summary>Shows a miss.</summary>
    public required Animator FeedbackAnimator;

    /// <summary>What lies right of it is thrown at with the right hand.</summary>
    public required SceneObject CircleCenterPoint;

    public required DartsGameButton ExitButton, HelpButton;

    /// <summary>The dart that sticks in the board.</summary>
    public required SpriteRenderer Darts;

    public required DartsSightVane SightVane;
    public required PuzzleLack Lack;
    [RefersTo<ItemDefine>] public int DartItemID;

    private const float MissSeconds = 0.9f;

    public bool IsHaveDart { get; private set; }

    protected override void GameInitialize()
    {
        IsHaveDart = ItemManager.Instance.GetItemCount(DartItemID) > 0 || SolvedPuzzles.HasPaid(Config);
        HelpButton.Initialize(this);
        ExitButton.Initialize(this);
        HelpButton.OnClickAction = () => HelpPanel.Show(this, null);
        ExitButton.OnClickAction = OpenGameExitView;
        if (!IsHaveDart)
        {
            SightVane.Object.Active = false;
            Lack.Show();
        }
        HelpButton.IsUseMouseInput = ExitButton.IsUseMouseInput = !IsHaveDart;
    }

    protected override void OnGameStarted() => SightVane.IsCanControl = IsHaveDart;

    protected override void OnFrame()
    {
        // First: a press on the strip is none at the board, however suddenly the pointer has got there.
        SightVane.InputHandle();
        base.OnFrame();
    }

    // The sight stands for the pointer only over the board: the strip is pressed with the real one.
    protected override void OnLateFrame() => Cursor.Visible = !IsHaveDart || SightVane.IsHide || !SightVane.IsCanShot;

    // A key of the strip presses its button by the pointer, while the sight stays over the board.
    protected override void GameInputHandle()
    {
        if (IsHaveDart && SightVane.IsCanShot && (InputControl.GetAKeyDownInGamePlaySystem() || Pointers.PressBesideUi))
            Routines.Run(InvokeShot(), this);
    }

    protected override void OnGameReset() { }

    protected override void OnUIOpened()
    {
        base.OnUIOpened();
        SightVane.IsHide = IsHaveDart;
    }

    protected override void OnControlLosed()
    {
        base.OnControlLosed();
        SightVane.IsCanControl = false;
    }

    protected override void OnControlRecover()
    {
        base.OnControlRecover();
        SightVane.IsHide = false;
        SightVane.IsCanControl = IsHaveDart;
    }

    protected override void RecoverGameControl() => SightVane.IsHide = false;

    protected override void OpenGameExitView()
    {
        base.OpenGameExitView();
        SightVane.IsHide = IsHaveDart;
        ExitButton.ButtonStatus = DartsGameButton.Status.Normal;
    }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        Cursor.Visible = true;
    }

    private static void Show(Animator result, string state)
    {
        result.Play(state);
        result.Object.Get<AudioSource>()?.Play();
    }

    private IEnumerator InvokeShot()
    {
        if (IsLoseControl)
            yield break;
        IsLoseControl = true;
        SightVane.IsMouseCanControl = false;
        Darts.Object.Active = false;
        var isRight = SightVane.Object.Position.X > CircleCenterPoint.Position.X;
        Darts.Object.LocalScale = new(isRight ? -1 : 1, 1);
        yield return isRight ? SightVane.RightShot() : SightVane.LeftShot();
        Darts.Object.Position = SightVane.Object.Position;
        Darts.Object.Active = true;
        if (SightVane.IsInCorrectArea)
        {
            Solve();
            yield break;
        }
        Show(FeedbackAnimator, "P1_P2");
        yield return Wait.Seconds(MissSeconds);
        IsLoseControl = false;
        SightVane.IsMouseCanControl = true;
    }
}
