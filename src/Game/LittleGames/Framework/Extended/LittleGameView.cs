namespace Duskwharf;

/// <summary>
/// Hosts the puzzles of the older family, on a stage of its own. One cursor plays them: the mouse takes it along, and
/// keys and pad push it. The puzzle only hears of the confirm and back keys, and asks where the cursor is.
/// </summary>
[Needs("LittleCamera", "Cursor", "UI/JoinTempPack", "UI/Canvas/TempPackList")]
public sealed class LittleGameView : SceneSingleton<LittleGameView>
{
    /// <summary>A cell of the list of parts that were put aside.</summary>
    public Template? PackItem;

    private const float MoveSeconds = 0.5f, HomeSize = 5;

    private readonly Slot moving = new();
    private readonly GatheringSpeed gathering = new();
    private SceneObject Cursor = null!, JoInTempBack = null!, Ui = null!;
    private bool ActivityCursor, followsMouse;

    /// <summary>The puzzle is played with the cursor.</summary>
    [NotData]
    public bool IsCtrl { get; set; }

    [NotData]
    public ILittleGameView? GameView { get; set; }

    public Camera GetLittleCamera { get; private set; } = null!;

    public SceneObject TempPackList { get; private set; } = null!;

    public TriggerJoinTempPack GetTriggerJoin { get; private set; } = null!;

    /// <summary>In the world.</summary>
    public Vector2 GetCursorPos => Cursor.Position.XY;

    private bool IsMovingCamera => moving.Running;

    public void Show()
    {
        ActivityCursor = followsMouse = false;
        Object.Active = true;
        if (IsCtrl)
            (Cursor.LocalPosition, Cursor.WorldScale, Engine2D.Cursor.Visible) = (Vector3.Zero, Vector2.One, false);
        Cursor.Active = IsCtrl;
    }

    public void Close()
    {
        moving.Stop();
        (GetLittleCamera.Object.LocalPosition, GetLittleCamera.ViewHalfHeight) = (Vector3.Zero, HomeSize);
        ChangeUI(true);
        Object.Active = false;
        if (!IsCtrl)
            return;
        Engine2D.Cursor.Visible = true;
        VirtualPointer.Leave();
    }

    /// <summary>Shows either the list of parts, or the place where one can be put aside.</summary>
    public void ChangeUI(bool showUi) => (Ui.Active, JoInTempBack.Active) = (showUi, !showUi);

    public void MoveCamera(float x, float y, float size) => moving.Routine = RunNow(Glide(new(x, y), size));

    public void MoveCameraHome() => MoveCamera(0, 0, HomeSize);

    protected override void OnCreate()
    {
        base.OnCreate();
        GetLittleCamera = Object.Need("LittleCamera").Need<Camera>();
        Cursor = Object.Need("Cursor");
        JoInTempBack = Object.Need("UI/JoinTempPack");
        GetTriggerJoin = JoInTempBack.Need<TriggerJoinTempPack>();
        Ui = Object.Need("UI/Canvas");
        TempPackList = Ui.Need("TempPackList");
        Object.Active = false;
    }

    protected override void OnListen() => Listen(GameEvent.GameSystem.OnResetGameManager, () =>
    {
        foreach (var left in Object.Children.Where(static child => child.Get<ILittleGameView>() is not null))
            left.Destroy();
        Close();
    });

    protected override void OnFrame()
    {
        if (!IsCtrl || IsMovingCamera || Clock.Step == 0 || !InputControl.HasKeys(Object))
            return;
        Steer();

        // The key that has opened the puzzle is still down.
        if (!ActivityCursor)
        {
            ActivityCursor = true;
            return;
        }
        var (isClick, isHeld) = (Pointers.PressBesideUi, Mouse.Held(0) && !Mouse.Down(0));
        Tell(M_KeyCode.A, M_KeyState.Down, InputControl.GetAKeyDownInUI() || isClick);
        Tell(M_KeyCode.A, M_KeyState.Move, InputControl.GetAKeyMoveInUI() || isHeld);
        Tell(M_KeyCode.A, M_KeyState.Up, InputControl.GetAKeyUpInUI() || Mouse.Up(0));
        Tell(M_KeyCode.B, M_KeyState.Down, InputControl.GetBKeyDownInUI() || Mouse.Down(1));
    }

    private void Tell(M_KeyCode key, M_KeyState state, bool happened)
    {
        if (happened && Is.Alive(GameView))
            GameView.IOnKeyClick(key, state);
    }

    private void Steer()
    {
        var push = InputControl.ReadHeldInUI();
        var speed = gathering.Next(push);
        followsMouse = push == Vector2.Zero && (followsMouse || Mouse.IsMoved);
        if (followsMouse)
            Place(GetLittleCamera.ToWorld(Mouse.Position));
        if (push == Vector2.Zero)
            return;
        Place(GetCursorPos + Def.LittleCursorMoveSpeed / Clock.PhysicsStep * Clock.Step * speed * push);

        // So that whatever lies under it lights up as under a mouse.
        VirtualPointer.MoveTo(GetLittleCamera.ToScreen(GetCursorPos));
    }

    private void Place(Vector2 at)
    {
        var reach = new Vector2(GetLittleCamera.Aspect, 1) * GetLittleCamera.ViewHalfHeight;
        var middle = GetLittleCamera.Object.Position.XY;
        Cursor.Position = new(Vector2.Clamp(at, middle - reach, middle + reach), 0);
    }

    private IEnumerator Glide(Vector2 to, float size)
    {
        Cursor.Active = false;
        var (lens, from, before) = (GetLittleCamera.Object, GetLittleCamera.Object.LocalPosition, GetLittleCamera.ViewHalfHeight);
        for (var passed = Clock.Step; passed < MoveSeconds; passed += Clock.Step)
        {
            var share = passed / MoveSeconds;
            lens.LocalPosition = from.WithXY(Vector2.Lerp(from.XY, to, share));
            GetLittleCamera.ViewHalfHeight = float.Lerp(before, size, share);
            yield return null;
        }
        lens.LocalPosition = from.WithXY(to);
        GetLittleCamera.ViewHalfHeight = size;
        Cursor.WorldScale = new(size / HomeSize);
        Place(GetCursorPos);
        Cursor.Active = IsCtrl;
    }
}

/// <summary>
/// While its object is active, the walking world is out of the way, and the keys of menus are read.
/// </summary>
public sealed class WorldAway : Component
{
    private readonly WorldCurtain world = new();

    protected override void OnActivate()
    {
        world.Draw();
        InputControl.TakeKeys<UIInput>(this);
    }

    protected override void OnDeactivate() => world.Open();
}
