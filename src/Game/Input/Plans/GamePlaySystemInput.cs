/*
 * Turns keys, pad and mouse into answers of three kinds. Most methods hand one key and one pad
 * binding to GetKey, GetKeyDown or GetKeyUp and keep nothing. The offset methods split the left
 * stick into four amounts that are never negative. The SingleTime, L2, R2 and QTE methods share
 * _ColdDownAxis: Once puts a push on that list, answers true a single time, and then stays silent
 * until a later call finds the push released. Asking these changes state, so a second call in the
 * same frame can get another answer.
 */
using static Duskwharf.GameDef.ActionType;

namespace Duskwharf;

/// <summary>The plan of investigations, boards and most puzzles.</summary>
public sealed class GamePlaySystemInput : InputBase
{
    /// <summary>The pushes that have answered once, and wait for their release.</summary>
    private readonly List<KeyType> _ColdDownAxis = [];

    private enum KeyType
    {
        /// <summary>
        /// The four directions must stay together, with LeftMove first and DownMove last, since
        /// IsLeftAxisColdDown counts from one to the other. A value put between them would join the
        /// pushes that block one another.
        /// </summary>
        LeftMove,
        RightMove,
        UpMove,
        DownMove,
        L2,
        R2,
        LeftQTE,
        RightQTE,
    }

    private static Vector2 Stick => GetLAxis(horizontal: true, vertical: true);

    /// <summary>
    /// The last argument picks the side of the pad's axis: false for left and down, while right and
    /// up leave it at its default.
    /// </summary>
    public override bool GetLeftAxisInGamePlaySystem() => GetKey(Key_Table_Left, Joypad_Table_Horizontal, false);
    public override bool GetRightAxisInGamePlaySystem() => GetKey(Key_Table_Right, Joypad_Table_Horizontal);
    public override bool GetUpAxisInGamePlaySystem() => GetKey(Key_Table_Up, Joypad_Table_Vertical);
    public override bool GetDownAxisInGamePlaySystem() => GetKey(Key_Table_Down, Joypad_Table_Vertical, false);

    // For a key these are true from the frame after its press; for a stick, once it is back.
    public override bool GetLeftAxisUpInGamePlaySystem() => !GetKeyDown(Key_Table_Left, Joypad_Table_Horizontal, false);
    public override bool GetRightAxisUpInGamePlaySystem() => !GetKeyDown(Key_Table_Right, Joypad_Table_Horizontal);
    /// <summary>
    /// With nothing pushed this is true in each frame, even if up was never pressed.
    /// </summary>
    public override bool GetUpAxisUpInGamePlaySystem() => !IsPushed(KeyType.UpMove);
    public override bool GetDownAxisUpInGamePlaySystem() => !IsPushed(KeyType.DownMove);

    /// <summary>
    /// A Stick.X of -0.6 gives 0.6 here and 0 for the right, so at most one of two opposite offsets
    /// is above zero.
    /// </summary>
    public override float GetLeftAxisOffsetInGamePlaySystem() => Math.Max(0, -Stick.X);
    public override float GetRightAxisOffsetInGamePlaySystem() => Math.Max(0, Stick.X);
    public override float GetUpAxisOffsetInGamePlaySystem() => Math.Max(0, Stick.Y);
    public override float GetDownAxisOffsetInGamePlaySystem() => Math.Max(0, -Stick.Y);

    public override bool GetLeftAxisSingleTimeInGamePlaySystem() => DirectionOnce(KeyType.LeftMove);
    public override bool GetRightAxisSingleTimeInGamePlaySystem() => DirectionOnce(KeyType.RightMove);
    public override bool GetUpAxisSingleTimeInGamePlaySystem() => DirectionOnce(KeyType.UpMove);
    public override bool GetDownAxisSingleTimeInGamePlaySystem() => DirectionOnce(KeyType.DownMove);
    /// <summary>
    /// Shares its entry in the list with GetLastImageKeyDownInGamePlaySystem, as R2 does with
    /// GetNextImageKeyDownInGamePlaySystem. Whichever calls Once first takes the push, and the
    /// other hears nothing of it.
    /// </summary>
    public override bool GetL2KeyDownInGamePlaySystem() => Once(KeyType.L2);
    public override bool GetR2KeyDownInGamePlaySystem() => Once(KeyType.R2);
    /// <summary>
    /// Left and right QTE read the same bindings as LeftMove and RightMove but wait as entries of
    /// their own, so one push can answer here and as a direction too.
    /// </summary>
    public override bool GetLeftQTEKeyDownInGamePlaySystem() => Once(KeyType.LeftQTE);
    public override bool GetRightQTEKeyDownInGamePlaySystem() => Once(KeyType.RightQTE);

    public override bool GetAKeyDownInGamePlaySystem() => GetKeyDown(Key_Commit, Joypad_Commit);
    public override bool GetAKeyUpInGamePlaySystem() => GetKeyUp(Key_Commit, Joypad_Commit);
    public override bool GetBKeyDownInGamePlaySystem() => GetKeyDown(Key_Cancle, Joypad_Cancle) || IsClick(1);
    public override bool GetBKeyUpInGamePlaySystem() => GetKeyUp(Key_Cancle, Joypad_Cancle) || Mouse.Up(1);
    public override bool GetXKeyDownInGamePlaySystem() => GetKeyDown(Key_FunctionalWin_Open, Joypad_FunctionalWin_Open);
    public override bool GetXKeyUpInGamePlaySystem() => GetKeyUp(Key_FunctionalWin_Open, Joypad_FunctionalWin_Open);
    public override bool GetYKeyDownInGamePlaySystem() => GetKeyDown(Key_Gear_System_Launch, Joypad_Reasoning_Cancel);
    public override bool GetYKeyUpInGamePlaySystem() => GetKeyUp(Key_Gear_System_Launch, Joypad_Reasoning_Cancel);
    public override bool GetQKeyDownInGamePlaySystem() => GetKeyDown(Key_Gear_System_On_Off, Joypad_Gear_System_On_Off);
    public override bool GetQKeyUpInGamePlaySystem() => GetKeyUp(Key_Gear_System_On_Off, Joypad_Gear_System_On_Off);
    public override bool GetL1KeyDownInGamePlaySystem() => GetKeyDown(Key_Inquiry_Image_Last, Joypad_Image_Last);
    public override bool GetL1KeyUpInGamePlaySystem() => GetKeyUp(Key_Inquiry_Image_Last, Joypad_Image_Last);
    public override bool GetR1KeyDownInGamePlaySystem() => GetKeyDown(Key_Inquiry_Image_Next, Joypad_Image_Next);
    public override bool GetR1KeyUpInGamePlaySystem() => GetKeyUp(Key_Inquiry_Image_Next, Joypad_Image_Next);
    public override bool GetSpeedKeyDownInGamePlaySystem() => GetKeyDown(Key_Run, Joypad_Run);
    public override bool GetSpeedKeyUpInGamePlaySystem() => GetKeyUp(Key_Run, Joypad_Run);
    public override bool GetResetKeyDownInGamePlaySystem() => GetXKeyDownInGamePlaySystem();
    public override bool GetResetKeyUpInGamePlaySystem() => GetXKeyUpInGamePlaySystem();

    /// <summary>
    /// Revocation and clearing have keys of their own, but on a pad both use the button of X and
    /// reset, so the caller must know which one it wants at the moment.
    /// </summary>
    public override bool GetGearRevocationKeyDownInGamePlaySystem() => GetKeyDown(Key_Reasoning_Cancel, Joypad_FunctionalWin_Open);
    public override bool GetGearRevocationKeyUpInGamePlaySystem() => GetKeyUp(Key_Reasoning_Cancel, Joypad_FunctionalWin_Open);
    public override bool GetGearClearKeyDownInGamePlaySystem() => GetKeyDown(Key_LittleGameReset, Joypad_FunctionalWin_Open);
    public override bool GetTurnOverGearSystemKeyDownInGamePlaySystem() => GetYKeyDownInGamePlaySystem();

    public override bool GetLastImageKeyDownInGamePlaySystem() =>
        GetKeyDown(Key_Inquiry_Image_Last, Key_Inquiry_Image_Last) || Once(KeyType.L2);

    public override bool GetNextImageKeyDownInGamePlaySystem() =>
        GetKeyDown(Key_Inquiry_Image_Next, Key_Inquiry_Image_Next) || Once(KeyType.R2);

    /// <summary>Forgets the directions that have been let go. True while one of them still waits.</summary>
    public bool IsLeftAxisColdDown()
    {
        var waits = false;
        // The |= does not stop at the first direction that waits, so all four are tested and each
        // released one leaves the list. Remove is true here, because Contains has just found the
        // entry.
        for (var direction = KeyType.LeftMove; direction <= KeyType.DownMove; direction++)
            waits |= _ColdDownAxis.Contains(direction) && !(IsReleased(direction) && _ColdDownAxis.Remove(direction));
        return waits;
    }

    /// <summary>
    /// For a stick GetKeyDown stays true as long as it is pushed, so this alone would answer in
    /// frame after frame. Once is what makes a single answer of it.
    /// </summary>
    private static bool IsPushed(KeyType key) => key switch
    {
        KeyType.LeftMove or KeyType.LeftQTE => GetKeyDown(Key_Table_Left, Joypad_Mission_In_Horizontal, false),
        KeyType.RightMove or KeyType.RightQTE => GetKeyDown(Key_Table_Right, Joypad_Mission_In_Horizontal),
        KeyType.UpMove => GetKeyDown(Key_Table_Up, Joypad_Table_Vertical),
        KeyType.DownMove => GetKeyDown(Key_Table_Down, Joypad_Table_Vertical, false),
        KeyType.L2 => GetKeyDown(Key_Inquiry_Image_Next, Joypad_Inquiry_Image_Switch),
        _ => GetKeyDown(Key_Inquiry_Image_Last, Joypad_Inquiry_Image_Switch, false),
    };

    /// <summary>
    /// Left and right need cases of their own: their release is read from Joypad_Table_Horizontal,
    /// while IsPushed reads Joypad_Mission_In_Horizontal for them.
    /// </summary>
    private bool IsReleased(KeyType key) => key switch
    {
        KeyType.LeftMove => GetLeftAxisUpInGamePlaySystem(),
        KeyType.RightMove => GetRightAxisUpInGamePlaySystem(),
        _ => !IsPushed(key),
    };

    /// <summary>
    /// A direction on the list goes straight to Once, which may release it. A new one must first
    /// find the others let go: while a stick is held left, up is refused. If two are pushed in one
    /// frame, the one asked first wins.
    /// </summary>
    private bool DirectionOnce(KeyType direction) => (_ColdDownAxis.Contains(direction) || !IsLeftAxisColdDown()) && Once(direction);

    /// <summary>
    /// With a stick pushed from frame 10 to 20 and a call in each frame, 10 gives true, 11 to 20
    /// give false, and 21 clears the entry but still gives false. A release that falls between two
    /// calls goes unnoticed, and the next push is then taken for the old one.
    /// </summary>
    private bool Once(KeyType key)
    {
        if (_ColdDownAxis.Contains(key))
        {
            if (IsReleased(key))
                _ColdDownAxis.Remove(key);
            return false;
        }
        if (!IsPushed(key))
            return false;
        _ColdDownAxis.Add(key);
        return true;
    }
}
