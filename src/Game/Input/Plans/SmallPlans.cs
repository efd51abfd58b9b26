/*
 * Holds the short plans, each of which overrides just the questions of its own screen and passes
 * key and pad bindings to GetKey or GetKeyDown. Two of them keep state: TableInput remembers the
 * frame of an on-screen cancel, and CLittleGameInput follows a press from Down over Move to Up.
 * The others can be asked in any order and any number of times.
 */
using static Duskwharf.GameDef.ActionType;

namespace Duskwharf;

public sealed class TableInput : InputBase
{
    /// <summary>
    /// Starts at -1 so that a new plan reports no cancel, which 0 would do in a frame counted 0.
    /// </summary>
    private int cancelledInFrame = -1;

    /// <summary>For a button on the screen, which stands for the cancel key during this frame.</summary>
    public void Cancel() => cancelledInFrame = Clock.FrameCount;

    public override bool GetAKeyDown_Table() => GetKeyDown(Key_Commit, Joypad_Commit);

    /// <summary>
    /// An on-screen cancel needs no reset, as the next frame's number no longer matches. It is
    /// heard by whoever asks later in the same frame; a reader that has already asked misses it.
    /// </summary>
    public override bool GetBKeyDown_Table() =>
        GetKeyDown(Key_Cancle, Joypad_Cancle) || Mouse.Down(1) || cancelledInFrame == Clock.FrameCount;

    public override bool GetUpKeyDown_Table() => GetKeyDown(Key_Table_Up, Joypad_Table_Vertical);

    public override bool GetDownKeyDown_Table() => GetKeyDown(Key_Table_Down, Joypad_Table_Vertical, false);

    public override bool GetLeftKeyDown_Table() => GetKeyDown(Key_Table_Left, Joypad_Table_Horizontal, false);

    public override bool GetRightKeyDown_Table() => GetKeyDown(Key_Table_Right, Joypad_Table_Horizontal);

    /// <summary>
    /// Read from the named axes, not from the bindings that the four direction methods use.
    /// </summary>
    public override Vector2 GetAxis_Table() => new(Keys.Axis("Horizontal"), Keys.Axis("Vertical"));

    public override bool GetMouseButtonDown(int button) => Mouse.Down(button);

    public override bool GetMouseButtonUp(int button) => Mouse.Up(button);
}

public sealed class OptionInput : InputBase
{
    public override bool GetSubmitKeyDown_Option() => GetKeyDown(Key_Commit, Joypad_Commit);

    public override bool GetCancelKeyDown_Option() => GetKeyDown(Key_Cancle, Joypad_Cancle);

    public override bool GetUpKeyDown_Option() => GetKeyDown(Key_OptionGroup_Up, Joypad_OptionGroup);

    public override bool GetDownKeyDown_Option() => GetKeyDown(Key_OptionGroup_Down, Joypad_OptionGroup, false);
}

public sealed class MovieSceneInput : InputBase
{
    public override bool GetSubmitKeyDown_Movie() => GetKeyDown(Key_Commit, Joypad_Commit);
}

public sealed class DialogInput : InputBase
{
    public override bool GetDialogNextKeyDown() => GetKeyDown(Key_Dialog_Next, Joypad_Dialog_Next) || IsClickAnywhere;
}

public sealed class InquiryInput : InputBase
{
    public override bool BKeyInputDownInInquiry() => GetKeyDown(Key_ObtainItemWin_Close, Joypad_ObtainItemWin_Close);
}

public sealed class PlatformGameInput : InputBase
{
    public override bool IsLeftDirKeyPressed() => GetKey(Key_Move_Left, Joypad_Move_Horizontal, false);

    public override bool IsRightDirKeyPressed() => GetKey(Key_Move_Right, Joypad_Move_Horizontal);

    // The bound key alone is one that nobody tries for a jump.
    public override bool IsJumpKeyPressed() =>
        GetKeyDown(Key_Reasoning_Cancel, Joypad_Reasoning_Cancel) || GetKeyDown(Key_Move_Up, Joypad_Commit) || GetKeyDown(Key_Commit, Joypad_Commit);
}

/// <summary>A press of the mouse ends with its release. One of a key ends with a press, so at once for whoever asks both.</summary>
public sealed class CLittleGameInput : InputBase
{
    /// <summary>
    /// Zero until the first press, which is no named mode. That acts like Normal, since the code
    /// tests for Button and HandShank alone.
    /// </summary>
    private CtrlMode _CurCtrl;
    private bool isDown;

    private enum CtrlMode
    {
        Normal = 1,
        Button,
        HandShank,
    }

    private static bool IsConfirmed => GetKeyDown(Key_Commit, Joypad_Commit);

    public override bool AKeyInputDownInUI()
    {
        // Runs even while a press is going on, so the latest source decides what will end it. If
        // both come in one frame, the confirm key wins over the mouse.
        _CurCtrl = IsConfirmed ? CtrlMode.HandShank : Mouse.Down(0) ? CtrlMode.Button : _CurCtrl;
        // The assignment inside the condition makes this true once for each press; isDown then
        // blocks it until AKeyInputUpInUI has cleared it.
        return !isDown && (isDown = _CurCtrl is CtrlMode.Button or CtrlMode.HandShank);
    }

    /// <summary>
    /// Already true in the frame of the press, once AKeyInputDownInUI has been asked.
    /// </summary>
    public override bool AKeyInputMoveInUI() => isDown;

    public override bool AKeyInputUpInUI()
    {
        // The mode must go back to Normal together with isDown. Were it left at Button, the next
        // AKeyInputDownInUI would start a press that nobody made.
        if (!isDown || !(_CurCtrl == CtrlMode.Button ? Mouse.Up(0) : IsConfirmed))
            return false;
        (isDown, _CurCtrl) = (false, CtrlMode.Normal);
        return true;
    }

    public override bool BKeyInputDownInUI() => Mouse.Down(1) || GetKeyDown(Key_Cancle, Joypad_Cancle);

    /// <summary>
    /// The mouse goes first: any movement at all hides the axes for that frame.
    /// </summary>
    public override Vector2 GetAxisMoveInUI() =>
        Mouse.Delta != Vector2.Zero ? Mouse.Delta : new(Keys.Axis("Horizontal"), Keys.Axis("Vertical"));
}
