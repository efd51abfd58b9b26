/*
 * Lets the player turn off switches in a net and compares the power at its ends with ResultConfig.
 * OnFrame reads the keys, finds the nearest switch in a direction, and presses or releases the
 * selected one. The release in OnAkeyUp does the work: it toggles the switch, keeps ClosedSwitch
 * within its limit, sends the power anew and checks for the win. ClosedSwitch has to list the
 * switches whose IsOpen is false, oldest first.
 */
namespace Duskwharf;

/// <summary>
/// Power floods a net of lines. Three of its switches have to be off, so that the lamps at its ends burn and stay dark as
/// wanted; a fourth turns the oldest on again.
/// </summary>
public sealed class PlusLineArrangementGame : PlainLittleGame
{
    public List<EndPointResult> ResultConfig = [];

    private const int MostClosed = 3;
    private const float Apart = 0.75f;

    private readonly List<LineSwitch> ClosedSwitch = [];
    private List<LineSwitch> LineSwitchList = [];

    [NotData]
    public LineSwitch? CurSelectedSwitch
    {
        get;
        set
        {
            if (!TakesInput || value == field)
                return;
            field?.ViewStatus = LineSwitch.Status.Normal;
            field = value;
            value?.ViewStatus = LineSwitch.Status.Selected;
        }
    }

    public void OnAKeyDown()
    {
        if (TakesInput)
            CurSelectedSwitch?.ViewStatus = LineSwitch.Status.Pressed;
    }

    public void OnAkeyUp()
    {
        if (CurSelectedSwitch is not { ViewStatus: LineSwitch.Status.Pressed } pressed)
            return;
        pressed.ViewStatus = LineSwitch.Status.Selected;
        pressed.IsOpen ^= true;
        if (pressed.IsOpen)
            ClosedSwitch.Remove(pressed);
        else
            ClosedSwitch.Add(pressed);
        // With A, B and C off, turning off D turns A on again and leaves B, C and D.
        if (ClosedSwitch.Count > MostClosed)
        {
            ClosedSwitch[0].IsOpen = true;
            ClosedSwitch.RemoveAt(0);
        }
        RestartPowerTransfer();
        // The check reads the ends, so the power has to be sent first. With fewer than three
        // switches off, even the right picture doesn't count.
        if (ClosedSwitch.Count == MostClosed && VerifyResult())
            Solve();
    }

    protected override void OnStart()
    {
        LineSwitchList = Object.AllBelow<LineSwitch>();
        foreach (var one in LineSwitchList)
            (one.GameController, one.IsOpen) = (this, true);
        RestartPowerTransfer();
    }

    protected override void OnFrame()
    {
        var step = InputControl.ReadStepInUI();
        if (!TakesInput)
            return;
        // Selects the first switch if there is none yet, so the list can't be empty.
        var current = CurSelectedSwitch ??= LineSwitchList[0];
        // Steps are ignored while a switch is pressed, so the release falls on the same one. Where
        // none lies that way, the current one stays.
        if (current.ViewStatus != LineSwitch.Status.Pressed && step != Vector2.Zero)
            CurSelectedSwitch = LineSwitchNavigation(step) ?? current;
        else if (InputControl.GetAKeyDownInUI())
            OnAKeyDown();
        else if (InputControl.GetAKeyUpInUI())
            OnAkeyUp();
    }

    /// <summary>
    /// An end that is missing from ResultConfig isn't checked.
    /// </summary>
    private bool VerifyResult() => ResultConfig.TrueForAll(result => result.TargetPoint.IsHavePower == result.IsOpen);

    private void RestartPowerTransfer()
    {
        var lines = Object.AllBelow<TransferLine>();
        var ends = Object.AllBelow<LineEndPoint>();
        // Lines and ends are reset before the power is sent, so nothing is left over from the last
        // switch setting; their looks follow after it.
        lines.ForEach(line => line.DoReset());
        ends.ForEach(end => end.DoReset());
        Object.GetBelow<LineOriginPoint>()!.PowerTransfer();
        lines.ForEach(line => line.ShowPower());
        ends.ForEach(end => end.CheckPointStatus());
    }

    // The nearest one that lies clearly to that side.
    private LineSwitch? LineSwitchNavigation(Vector2 direction)
    {
        var from = CurSelectedSwitch!.Object.Position.XY;
        // For a step of (1, 0), a switch 0.5 to the right is too near to count, and one at (1, 2)
        // loses to one at (2, 0), being 2.24 away against 2. The current switch gives a product of
        // 0 and drops out.
        return LineSwitchList.Where(one => Vector2.Dot(one.Object.Position.XY - from, direction) > Apart)
            .MinBy(one => Vector2.Distance(one.Object.Position.XY, from));
    }

    public sealed class EndPointResult
    {
        public required LineEndPoint TargetPoint { get; set; }

        /// <summary>It has to have power.</summary>
        public bool IsOpen { get; set; }
    }
}
