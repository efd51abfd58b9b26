/*
 * Runs a box in which turning knobs shifts loads between switches, and is solved when no switch is
 * off. SwitchBoxLoads holds the levels, loads and tripped switches, while the widgets only show
 * them. Pointer, keys and mouse buttons all set the one selected widget through Select and act on
 * it through UseSelected, which hands it to RotateKnob or DoSwitch.
 */
namespace Duskwharf;

/// <summary>The switch box from before the power house's: knobs on the left, switches on the right. All switches have to hold.</summary>
[Needs("GameComponent/Rotarys", "GameComponent/AirSwitchs")]
public sealed class SwitchBoxGame : PlainLittleGame
{
    /// <summary>Hidden while somebody speaks.</summary>
    public SceneObject? OperationTip;

    private readonly SwitchBoxLoads loads = new();
    private List<RotaryKnob> _Knobs = [];
    private List<AirSwitch> _Switchs = [];
    private SwitchBoxGameWidget? selected;

    public override bool IsMoving => _Knobs.Exists(static knob => knob.IsDisableCtrl) || base.IsMoving;

    public void Select(SwitchBoxGameWidget widget)
    {
        if (!TakesInput)
            return;
        // The old cursor goes first, so that selecting the same widget again leaves its cursor
        // shown.
        selected?.IsSelected = false;
        (selected = widget).IsSelected = true;
    }

    /// <summary>Turns or switches what is selected.</summary>
    public void UseSelected()
    {
        if (!TakesInput)
            return;
        if (selected is RotaryKnob knob)
            RotateKnob(knob);
        else if (selected is AirSwitch lever)
            DoSwitch(lever);
    }

    protected override void Open()
    {
        _Knobs = Object.Need("GameComponent/Rotarys").AllBelow<RotaryKnob>();
        _Switchs = Object.Need("GameComponent/AirSwitchs").AllBelow<AirSwitch>();
        // The index is the widget's place in the tables of SwitchBoxLoads, which know three knobs
        // and three switches, so the order found here matters.
        for (var i = 0; i < _Knobs.Count; i++)
            _Knobs[i].Init(this, i);
        foreach (var (i, lever) in _Switchs.Index())
        {
            lever.Init(this, i);
            // With all knobs at level 2 the loads are 1, 3 and 3, so the first switch starts on
            // and the other two off.
            lever.ShowLoad(loads.LoadOf(i));
            lever.Object.Need<Animator>().Play(loads.IsDisconnected(i) ? "Off" : "On");
        }
        Select(_Knobs[0]);
        List<SwitchBoxGameWidget> all = [.. _Knobs, .. _Switchs];
        // Goes through the knobs, then the switches, and from the last back to the first.
        LittleGameMouseOperView.Bind(Object, (MouseOperKeyMap.E, UseSelected), (MouseOperKeyMap.AxisRight, () => Select(all[(all.IndexOf(selected!) + 1) % all.Count])));
        OperationTip?.Active = false;
        ShowFirstLine(() => OperationTip?.Active = true);
    }

    protected override void OnFrame()
    {
        var step = InputControl.ReadStepInUI();
        if (!TakesInput)
            return;
        if (step != Vector2.Zero)
            Select(Next(step));
        else if (InputControl.GetAKeyDownInUI())
            UseSelected();
    }

    private void RotateKnob(RotaryKnob knob)
    {
        if (knob.IsDisableCtrl)
            return;
        // Only newly tripped switches are animated. If knob 0 goes from level 2 to 3 at the start,
        // the loads become 2, 3 and 2: nothing trips, and the third switch stays off until it is
        // used.
        foreach (var tripped in loads.Turn(knob.IndexInWidgetGroup, knob.Turn()))
            _Switchs[tripped].Play(SwitchBoxLoads.Outcome.Disconnected);
        _Switchs.ForEach(lever => lever.ShowLoad(loads.LoadOf(lever.IndexInWidgetGroup)));
    }

    private void DoSwitch(AirSwitch lever)
    {
        // Played before the test, so that a refused or tripped switch shows its movement as well.
        lever.Play(loads.Switch(lever.IndexInWidgetGroup));
        if (!loads.IsAllConnected)
            return;
        Solve();
    }

    // The knobs stand above each other, and wrap round; the switches stand side by side.
    private SwitchBoxGameWidget Next(Vector2 step)
    {
        var at = selected!.IndexInWidgetGroup;
        // Left from the first switch leads to the first knob, right stops at the last switch, and
        // a purely vertical step changes nothing.
        if (selected is AirSwitch)
            return step.X > 0 ? _Switchs[Math.Min(at + 1, _Switchs.Count - 1)] : step.X == 0 ? selected : at > 0 ? _Switchs[at - 1] : _Knobs[0];
        // Up lowers the index: from knob 0 it gives -1, which wraps to the last knob.
        return step.X > 0 ? _Switchs[0] : step.X < 0 ? selected : _Knobs[_Knobs.Wrap(at - Math.Sign(step.Y))];
    }
}
