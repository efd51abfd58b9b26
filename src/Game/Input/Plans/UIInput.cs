/*
 * Turns bindings into Down, Move and Up by way of one KeyState for each group. Down moves a state
 * to DOWN, Move to MOVE and Up back to UP, so these methods change what later calls return. Single
 * keys go through Note and Move; groups of directions first add up unit vectors with Sum, and the
 * menu's group also passes through MenuDown, MenuMove and MenuUp. The methods for the start scene
 * and the chapter screen share states with the plain ones, so a screen should keep to one set. The
 * answers further down, from XKeyInputDownInUI on, keep no state.
 */
using static Duskwharf.GameDef.ActionType;

namespace Duskwharf;

/// <summary>
/// The plan of menus and views. A stick has no edges, so this plan keeps a state for each group of keys: who asks the
/// group's Down, Move and Up once in each frame, in that order, sees each press once.
/// </summary>
public sealed class UIInput : InputBase
{
    /// <summary>
    /// Sums of menu directions have a length of 0, 1 or about 1.41, so this and HoldLength both
    /// come down to telling something from nothing.
    /// </summary>
    private const float PressLength = 0.8f;
    private const float HoldLength = 0.3f;

    /// <summary>
    /// Up and down share one pad axis and differ in the side they read, as do left and right. The
    /// last value names the arrow key that just the start scene's methods add.
    /// </summary>
    private static readonly Direction[] menu =
    [
        new(Vector2.UnitY, Key_Mission_Up, Joypad_Mission_Vertical, true, "up"),
        new(-Vector2.UnitY, Key_Mission_Down, Joypad_Mission_Vertical, false, "down"),
        new(-Vector2.UnitX, Key_Mission_In_Left, Joypad_Mission_In_Horizontal, false, "left"),
        new(Vector2.UnitX, Key_Mission_In_Right, Joypad_Mission_In_Horizontal, true, "right"),
    ];

    /// <summary>
    /// Both sides read the positive direction, because each page key has a pad binding of its own.
    /// </summary>
    private static readonly Direction[] pages = [new(-Vector2.UnitX, Key_Page_Left, Joypad_Page_Left, true), new(Vector2.UnitX, Key_Page_Right, Joypad_Page_Right, true)];

    private static readonly Direction[] chapterScreen =
        [new(Vector2.UnitY, Key_ChapterUI_Up, Joypad_ChapterUI_Vertical, true), new(-Vector2.UnitY, Key_ChapterUI_Down, Joypad_ChapterUI_Vertical, false)];

    /// <summary>
    /// The start at UP must be written out, since the default of the enum is DOWN. From there a
    /// group of directions would refuse its first press, and a Move would follow a press that never
    /// came.
    /// </summary>
    private KeyState _AKeyState = KeyState.UP, _BKeyState = KeyState.UP, _CancelKeyState = KeyState.UP;
    private KeyState _AxisState = KeyState.UP, _LBAxisState = KeyState.UP, _ChapterUIAxisState = KeyState.UP;

    /// <summary>
    /// The frame in which MenuDown first found the menu's directions let go while the state was not
    /// yet UP; null otherwise.
    /// </summary>
    private int? releasedAt;

    private enum KeyState
    {
        DOWN,
        MOVE,
        UP,
    }

    // A finger presses what it touches. Were a tap this key as well, it would also press whatever has the focus.
    public override bool AKeyInputDownInUI() => Note(ref _AKeyState, KeyState.DOWN, GetKeyDown(Key_Commit, Joypad_Commit));

    /// <summary>
    /// Looks at the key itself as well, so a release that AKeyInputUpInUI was not asked about still
    /// ends the move, and the state goes to UP.
    /// </summary>
    public override bool AKeyInputMoveInUI() =>
        Move(ref _AKeyState) && !Note(ref _AKeyState, KeyState.UP, !GetKey(Key_Commit, Joypad_Commit));

    /// <summary>
    /// Depends on the release alone, not on the state, so it can be true without a Down before it.
    /// </summary>
    public override bool AKeyInputUpInUI() => Note(ref _AKeyState, KeyState.UP, GetKeyUp(Key_Commit, Joypad_Commit));

    public override bool BKeyInputDownInUI() => Note(ref _BKeyState, KeyState.DOWN, GetKeyDown(Key_Cancle, Joypad_Cancle) || IsClick(1));

    /// <summary>
    /// Stays true until one of the B key's Up methods is asked in the frame of the release, so ask
    /// for Up in each frame too.
    /// </summary>
    public override bool BKeyInputMoveInUI() => Move(ref _BKeyState);

    public override bool BKeyInputUpInUI() => Note(ref _BKeyState, KeyState.UP, GetKeyUp(Key_Cancle, Joypad_Cancle) || Mouse.Up(1));

    public override bool CancelKeyDownInUI() => Note(ref _CancelKeyState, KeyState.DOWN, GetKeyDown(Key_Reasoning_Cancel, Joypad_Reasoning_Cancel));

    public override bool CancelKeytMoveInUI() => Move(ref _CancelKeyState);

    public override bool CancelKeyUpInUI() => Note(ref _CancelKeyState, KeyState.UP, GetKeyUp(Key_Reasoning_Cancel, Joypad_Reasoning_Cancel));

    /// <summary>
    /// The start scene also listens to fixed keys, so return, escape and the arrows work there
    /// whatever the bindings are.
    /// </summary>
    public override bool AKeyInputDownInUIStartScene() => Note(ref _AKeyState, KeyState.DOWN, GetKeyDown(Key_Commit, Joypad_Commit) || Keys.Down("return"));

    public override bool AKeyInputMoveInUIStartScene() => Move(ref _AKeyState);

    public override bool AKeyInputUpInUIStartScene() => Note(ref _AKeyState, KeyState.UP, GetKeyUp(Key_Commit, Joypad_Commit) || Keys.Up("return"));

    public override bool BKeyInputDownInUIStartScene() => Note(ref _BKeyState, KeyState.DOWN, GetKeyDown(Key_Cancle, Joypad_Cancle) || Keys.Down("escape") || IsClick(1));

    public override bool BKeyInputMoveInUIStartScene() => Move(ref _BKeyState);

    public override bool BKeyInputUpInUIStartScene() => Note(ref _BKeyState, KeyState.UP, GetKeyUp(Key_Cancle, Joypad_Cancle) || Keys.Up("escape") || Mouse.Up(1));

    /// <summary>
    /// Uses the A key's state, so entering a chapter counts as a press of A for AKeyInputMoveInUI
    /// as well.
    /// </summary>
    public override bool GetChapterUIEnterKeyDown() => Note(ref _AKeyState, KeyState.DOWN, GetKeyDown(Key_ChapterUI_Enter, Joypad_ChapterUI_Enter));

    public override bool GetChapterUIEnterKeyUp() => Note(ref _AKeyState, KeyState.UP, GetKeyUp(Key_ChapterUI_Enter, Joypad_ChapterUI_Enter));

    /// <summary>
    /// Passes both tests on to MenuDown, which needs Down to find a press and Held to find its end.
    /// </summary>
    public override Vector2 GetAxisDownInUI() => MenuDown(static way => way.Down, static way => way.Held);

    public override Vector2 GetAxisMoveInUI() => MenuMove(static way => way.Held);

    public override bool GetAxisUpInUI() => MenuUp(static way => way.Held);

    public override Vector2 GetAxisDownInUIStartScene() => MenuDown(static way => way.Down || Keys.Down(way.Arrow), static way => way.Held || Keys.Held(way.Arrow));

    public override Vector2 GetAxisMoveInUIStartScene() => MenuMove(static way => way.Held || Keys.Held(way.Arrow));

    public override bool GetAxisUpInUIStartScene() => MenuUp(static way => way.Held || Keys.Held(way.Arrow));

    /// <summary>
    /// Answers in state UP alone. Nothing but GetLBAxisUpInUI brings that state back, since the
    /// pages have no release of their own as the menu has in MenuDown.
    /// </summary>
    public override Vector2 GetLBAxisDownInUI() =>
        _LBAxisState == KeyState.UP ? Note(ref _LBAxisState, KeyState.DOWN, Sum(pages, static way => way.Down)) : Vector2.Zero;

    public override Vector2 GetLBAxisMoveInUI() =>
        _LBAxisState != KeyState.UP ? Note(ref _LBAxisState, KeyState.MOVE, Sum(pages, static way => way.Down)) : Vector2.Zero;

    public override bool GetLBAxisUpInUI() =>
        _LBAxisState != KeyState.UP && Note(ref _LBAxisState, KeyState.UP, Sum(pages, static way => way.Up) == Vector2.Zero);

    public override Vector2 GetAxisDownInChapterUI() =>
        _ChapterUIAxisState == KeyState.UP ? Note(ref _ChapterUIAxisState, KeyState.DOWN, ChapterSum(static way => way.Down)) : Vector2.Zero;

    public override Vector2 GetAxisMoveInChapterUI() =>
        _ChapterUIAxisState != KeyState.UP ? Note(ref _ChapterUIAxisState, KeyState.MOVE, ChapterSum(static way => way.Down)) : Vector2.Zero;

    public override bool GetAxisUpInChapterUI() =>
        _ChapterUIAxisState != KeyState.UP && Note(ref _ChapterUIAxisState, KeyState.UP, ChapterSum(static way => way.Up) == Vector2.Zero);

    /// <summary>
    /// Each caller in the frame gets the same answer from here on.
    /// </summary>
    public override bool XKeyInputDownInUI() => GetKeyDown(Key_FunctionalWin_Open, Joypad_FunctionalWin_Open);

    public override bool YKeyInputDownInUI() => GetKeyDown(Key_ItemWin_Open, Joypad_ItemWin_Open);

    public override bool GetResetKeyInputDownInUI() => GetKeyDown(Key_LittleGameReset, Joypad_LittleGameReset);

    public override bool GetResetKeyInputUpInUI() => GetKeyUp(Key_LittleGameReset, Joypad_LittleGameReset);

    public override bool GetItemWinCloseKeyDown() => GetKeyDown(Key_ItemWin_Close, Joypad_ItemWin_Close) || Mouse.Down(1);

    public override bool GetFunctionWinCloseKeyDown() => GetKeyDown(Key_FunctionalWin_Close, Joypad_FunctionalWin_Close) || Mouse.Down(1);

    public override bool BKeyInputDownInInquiry() => GetKeyDown(Key_ObtainItemWin_Close, Joypad_ObtainItemWin_Close) || Mouse.Down(1);

    public override bool GetChapterUIQuitKeyDown() => GetKeyDown(Key_ChapterUI_Quit, Joypad_ChapterUI_Quit);

    public override bool GetLastImageKeyDownInUI() => GetKeyDown(Key_Image_Last, Joypad_Image_Last);

    public override bool GetLastImageKeyUpInUI() => GetKeyUp(Key_Image_Last, Joypad_Image_Last);

    public override bool GetNextImageKeyDownInUI() => GetKeyDown(Key_Image_Next, Joypad_Image_Next);

    public override bool GetNextImageKeyUpInUI() => GetKeyUp(Key_Image_Next, Joypad_Image_Next);

    public override bool GetCompositeKeyDown() => GetKeyDown(Key_DrawingComposite, Joypad_DrawingComposite);

    public override bool GetLittleGameTab() => GetKeyDown(Key_LittleGameTab, Joypad_LittleGameTab);

    public override bool GetNoticeOpenState() => GetKeyDown(Key_OpenNotice, Joypad_OpenNotice);

    /// <summary>
    /// Returns what happened whatever the state was before, so callers that need a certain state
    /// must test it first.
    /// </summary>
    private static bool Note(ref KeyState state, KeyState reached, bool happened)
    {
        if (happened)
            state = reached;
        return happened;
    }

    /// <summary>
    /// Returns the sum even when it is too short to change the state.
    /// </summary>
    private static Vector2 Note(ref KeyState state, KeyState reached, Vector2 sum, float longerThan = 0)
    {
        Note(ref state, reached, sum.Length() > longerThan);
        return sum;
    }

    // False in the frame of the press, and then true until the release has been noted.
    private static bool Move(ref KeyState state) => !Note(ref state, KeyState.MOVE, state == KeyState.DOWN) && state == KeyState.MOVE;

    /// <summary>
    /// Opposite directions cancel to zero, and up with right gives (1, 1), which is not scaled down
    /// to length 1.
    /// </summary>
    private static Vector2 Sum(Direction[] ways, Predicate<Direction> counts)
    {
        var sum = Vector2.Zero;
        foreach (var way in ways)
            sum += counts(way) ? way.Unit : Vector2.Zero;
        return sum;
    }

    /// <summary>
    /// Falls back to the raw vertical axis when no direction counts, so the result can be a
    /// fraction such as 0.2 and not just a whole step.
    /// </summary>
    private static Vector2 ChapterSum(Predicate<Direction> counts) =>
        Sum(chapterScreen, counts) is var sum && sum != Vector2.Zero ? sum : new(0, Keys.Axis("Vertical"));

    // A reader that never asks for the release still hears of the next press.
    private Vector2 MenuDown(Predicate<Direction> wentDown, Predicate<Direction> isHeld)
    {
        // The state outlives the release by one frame, so that MenuUp can still report it. For a
        // press in frame 10 that is let go in 15, releasedAt becomes 15 and MenuUp may answer
        // then; if nobody asks, the call in 16 sets UP and can take a new press at once.
        if (_AxisState != KeyState.UP && releasedAt is { } released && released != Clock.FrameCount)
            _AxisState = KeyState.UP;
        // The first frame of the release is kept by the ??, while a direction held again in that
        // same frame clears it.
        releasedAt = _AxisState == KeyState.UP || Array.Exists(menu, isHeld) ? null : releasedAt ?? Clock.FrameCount;
        return _AxisState == KeyState.UP ? Note(ref _AxisState, KeyState.DOWN, Sum(menu, wentDown), PressLength) : Vector2.Zero;
    }

    /// <summary>
    /// Needs a Down before it, and answers in the frame of the press too, unlike Move for single
    /// keys. It follows the directions held now, so going from up to right changes the result
    /// without a new Down.
    /// </summary>
    private Vector2 MenuMove(Predicate<Direction> isHeld) =>
        _AxisState != KeyState.UP ? Note(ref _AxisState, KeyState.MOVE, Sum(menu, isHeld), HoldLength) : Vector2.Zero;

    /// <summary>
    /// True once, when the last direction is let go; going from one to another is no release.
    /// </summary>
    private bool MenuUp(Predicate<Direction> isHeld) => _AxisState != KeyState.UP && Note(ref _AxisState, KeyState.UP, !Array.Exists(menu, isHeld));

    /// <summary>
    /// The properties ask the input anew at each read, so the static arrays can be shared and hold
    /// no state.
    /// </summary>
    private sealed record Direction(Vector2 Unit, ActionType Key, ActionType Pad, bool Positive, string Arrow = "")
    {
        public bool Down => GetKeyDown(Key, Pad, Positive);
        public bool Held => GetKey(Key, Pad, Positive);
        public bool Up => GetKeyUp(Key, Pad, Positive);
    }
}
