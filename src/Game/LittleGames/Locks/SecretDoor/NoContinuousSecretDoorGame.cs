/*
 * Runs a puzzle of lamps in which a click toggles the selected one. Each change goes through
 * MarkAnew, which colours the lit lamps and sets RightNum, and that in turn moves the indicators.
 * LightedList holds the lit lamps in the order of lighting, so the oldest gives way when there are
 * too many. Once enough are green, the lamps vanish and the door opens.
 */
namespace Duskwharf;

/// <summary>Lamps, five to a row. A lit one is green while no other stands in its row, its column or on its diagonals.</summary>
public sealed class NoContinuousSecretDoorGame : BaseLittleGame
{
    /// <summary>As many can be lit, and as many must be.</summary>
    public int MaxLightedNum = 5;

    public AudioSource? BtnPressAudio;

    /// <summary>The door that opens, hidden until then.</summary>
    public required Animator CompletedAnimator;

    /// <summary>Count the green lamps: "Wrong_Right" lights one, "Right_Wrong" puts it out.</summary>
    public List<Animator> IndicatorList = [];

    private const float Straight = 0.1f;

    /// <summary>Oldest first.</summary>
    private readonly List<SecretDoorSignalLight> LightedList = [];

    private List<SecretDoorSignalLight> LightList = [];

    [NotData]
    public SecretDoorSignalLight? SelectedLight
    {
        get;
        set => Highlight.Move(ref field, value, static (lamp, isLit) => lamp.ViewStatus = isLit ? SecretDoorSignalLight.Status.Focus : SecretDoorSignalLight.Status.Normal);
    }

    private int RightNum
    {
        get;
        set
        {
            // The count is also the index of the next indicator: from 2 to 4 it plays 2 and 3, and
            // back to 3 it plays 3 again. IndicatorList therefore needs at least MaxLightedNum
            // entries.
            for (; field < value; field++)
                IndicatorList[field].Play("Wrong_Right");
            while (field > value)
                IndicatorList[--field].Play("Right_Wrong");
        }
    }

    public void OnLightClicked()
    {
        if (SelectedLight is not { } light)
            return;
        BtnPressAudio?.Play();
        if (light.IsLit)
            PutOut(light);
        else
            TryLightUp(light);
    }

    protected override void GameInitialize()
    {
        LightList = Object.AllBelow<SecretDoorSignalLight>();
        for (var i = 0; i < LightList.Count; i++)
            LightList[i].Initialize(this, i);
        _MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.E, OnLightClicked);
    }

    /// <summary>
    /// Needs the list that GameInitialize fills, with at least one lamp in it.
    /// </summary>
    protected override void OnGameStarted() => SelectedLight = LightList[0];

    protected override void GameInputHandle()
    {
        var way = InputControl.ReadStepInGamePlaySystem();
        // Where no lamp lies that way, the selection stays.
        if (way != Vector2.Zero)
            SelectedLight = AutoNavigationHelper.InvokeNavigation(SelectedLight, LightList, way, Straight) ?? SelectedLight;
        else if (InputControl.GetAKeyDownInGamePlaySystem())
            _MouseOperView?.OnButtonClicked(MouseOperKeyMap.E);
    }

    protected override void OnGameReset() { }

    private void PutOut(SecretDoorSignalLight light)
    {
        // Set here because MarkAnew only visits lamps that are still in LightedList.
        light.CurLightStatus = SecretDoorSignalLight.LightStatus.LightOff;
        LightedList.Remove(light);
        MarkAnew();
    }

    private void TryLightUp(SecretDoorSignalLight light)
    {
        // With five lit, a sixth puts out the first, so the count never passes the limit and
        // reaching it in green means that no lit lamp is red.
        if (LightedList.Count >= MaxLightedNum)
            PutOut(LightedList[0]);
        LightedList.Add(light);
        MarkAnew();
        if (RightNum >= MaxLightedNum)
            Solve(Open());
    }

    private void MarkAnew()
    {
        // One change can turn other lamps red or green, so all lit ones are judged again. Each is
        // also compared with itself, which must not count as a clash.
        foreach (var light in LightedList)
            light.CurLightStatus = LightedList.Exists(light.IsLightContinuous) ? SecretDoorSignalLight.LightStatus.RedLight : SecretDoorSignalLight.LightStatus.GreenLight;
        RightNum = LightedList.Count(light => light.CurLightStatus == SecretDoorSignalLight.LightStatus.GreenLight);
    }

    private IEnumerator Open()
    {
        // With nothing selected, OnLightClicked returns at once while the door opens.
        SelectedLight = null;
        LightList.ForEach(light => light.Object.Active = false);
        CompletedAnimator.Object.Active = true;
        yield return AnimatorUtil.WaitForAnimPlayOver(CompletedAnimator);
    }
}
