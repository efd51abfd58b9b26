/*
 * Shows a wiring box from near and turns it step by step. Presses are queued, and OnFrame runs one
 * per frame while IsCanControl is true. A turn raises the level of RelatedBox, rolls LineLinker
 * round and then calls SwitchConnectDiretion, since a box with a view does not join its wires when
 * its level changes. RelatedBox must be set before OnLevelChanged, which has to run once with
 * isInit before presses are obeyed.
 */
namespace Duskwharf;

/// <summary>A wiring box seen from near, over the level that it changes.</summary>
public sealed class WiringBoxOperUI : Component
{
    public const int BOX_MAX_LEVEL = 4;
    public const float SINGLE_LEVEL_ROTATE_ANGLE = 90, SINGLE_ROTATE_TIME = 0.35f;

    private const float FullTurn = BOX_MAX_LEVEL * SINGLE_LEVEL_ROTATE_ANGLE;

    /// <summary>The joint that turns.</summary>
    public required SceneObject LineLinker;

    public AudioSource? AudioRotate;
    public required LittleGameMouseOperView operView;
    public required Button closeBtn;

    // What has been pressed, maybe while it still turned.
    private readonly Queue<Action> asked = [];

    private readonly Slot LevelChangeTask = new();
    private bool isOpen;

    [NotData]
    public WiringBox? RelatedBox { get; set; }

    public bool IsCanControl { get; private set; }

    public void Open()
    {
        isOpen = true;
        VituralInputManager.Instance?.IsViewHide = true;
        Object.Active = true;
        InputControl.TakeKeys<GamePlaySystemInput>(this);
    }

    public void Close()
    {
        Object.Active = false;
        GiveBack();
    }

    /// <summary>Turns the joint on by one step; at the start, it only puts it where it belongs.</summary>
    public void OnLevelChanged(bool isInit)
    {
        if (!isInit)
            AudioRotate?.Play();
        IsCanControl = false;
        LevelChangeTask.Routine = Routines.Run(RotateLinker(isInit), this);
    }

    protected override void OnActivate()
    {
        operView.Initialize();
        asked.Clear();
        operView.SetButtonOnClickAction(MouseOperKeyMap.E, () => asked.Enqueue(() => OnLevelChanged(isInit: false)));
        closeBtn.Clicked.Add(() => asked.Enqueue(Close));
    }

    protected override void OnFrame()
    {
        if (IsCanControl && asked.TryDequeue(out var next))
            next();
    }

    /// <summary>
    /// OnActivate adds the handler at each opening; if it stayed, one click would ask to close
    /// several times.
    /// </summary>
    protected override void OnDeactivate() => closeBtn.Clicked.RemoveAll();

    // A reload takes the level away under an open box.
    protected override void OnTeardown() => GiveBack();

    private void GiveBack()
    {
        // After Close, the teardown finds nothing left to do, and a view that was never opened
        // leaves IsViewHide alone.
        if (!isOpen)
            return;
        isOpen = false;
        VituralInputManager.Instance?.IsViewHide = false;
    }

    private IEnumerator RotateLinker(bool isInit)
    {
        const float DegreesPerSecond = SINGLE_LEVEL_ROTATE_ANGLE / SINGLE_ROTATE_TIME;
        if (isInit)
        {
            LineLinker.LocalAngle = (RelatedBox!.CurLevel - 1) * -SINGLE_LEVEL_ROTATE_ANGLE;
        }
        else
        {
            RelatedBox!.CurLevel++;
            // Brings the angle into the range from 0 to 360: level 2 stands at -90, which becomes
            // 270, and the turn ends at 180. Rounding keeps small errors from adding up over many
            // turns.
            var angle = (LineLinker.LocalAngle % FullTurn + FullTurn) % FullTurn;
            for (var target = MathF.Round(angle) - SINGLE_LEVEL_ROTATE_ANGLE; angle > target;)
            {
                angle = Math.Max(target, angle - DegreesPerSecond * Clock.Step);
                LineLinker.LocalAngle = angle;
                yield return null;
            }
        }
        yield return Def.Time.SECOND_0_1;
        // At the start this is the first time that the wires are joined. Control comes back only
        // afterwards, so a queued turn waits for it.
        RelatedBox.SwitchConnectDiretion();
        IsCanControl = true;
    }
}
