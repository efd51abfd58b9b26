/*
 * Warms a thermometer while a button or key is held, cools it otherwise, and completes the
 * medicine once the target is reached. Loading the last material starts the process without a
 * further press. From then on the base class calls InputListen in each frame with control, which
 * switches the heat, moves the thermometer and checks whether it is full. While control is lost
 * LayDown puts the heat off and the temperature stands still.
 */
using static Duskwharf.PharmacyPropsInfo;

namespace Duskwharf;

/// <summary>The flask over the flame, where the medicine is made. It warms while the player holds, and cools otherwise.</summary>
[NeedsStatesIn(nameof(ViewAnimator), "Heating_Liquid1_p1", "Heating_Liquid1_p2", "Heating_Liquid1_Qte", "Heating_QteDef")]
[NeedsStatesIn(nameof(QTEAnimator), "HeQte", "HeQte2")]
[NeedsStatesIn(nameof(HeatingTipAnimator), "Open", "Close")]
[NeedsStatesIn(nameof(QTETipAnimator), "Tips_Colse")]
public sealed class MedicineHeatingBeaker : PharmaceuticalUtensil
{
    public required Animator QTEAnimator, HeatingTipAnimator;

    /// <summary>Is taken off before the heating.</summary>
    public required SceneObject MaskLiquidSprite;

    public required HeatingBeakerThermometer Thermometer;
    public required ParticleSystem FireParticleSystem;

    private const float FireRate = 250;

    /// <summary>
    /// Kept apart from IsQTEClicking, which ignores writes once the process is completed.
    /// </summary>
    private bool isHeating;

    protected override void OnQTEClicking()
    {
        QTEAnimator.Play("HeQte");
        HeatingTipAnimator.Play("Close");
        ViewAnimator.Play("Heating_Liquid1_Qte");
    }

    protected override void OnQTEStop()
    {
        QTEAnimator.Play("HeQte2");
        HeatingTipAnimator.Play("Open");
        ViewAnimator.Play("Heating_QteDef");
    }

    // It asks what is held, since a release may come while a question lies over the bench.
    protected override void InputListen()
    {
        // Acts only when the held state differs from isHeating, so Heat runs once per press and
        // once per release, not in every frame.
        if (((Mouse.Held(0) && !Pointers.PressedUi) || SteeringKeys.IsConfirmHeld) != isHeating)
            Heat(!isHeating);
        Thermometer.Change(isHeating);
        if (!Thermometer.IsFull)
            return;
        // Ends the calls of InputListen, so that completion is not reported again in the next
        // frame.
        IsOnQTEProcess = false;
        Thermometer.FullTemperatureTip.Active = true;
        // The product is fixed here and not read from the recipe's GeneratedPropID, so a change of
        // product has to be made in both places.
        OnProcessCompleted(FinalProductID);
    }

    protected override void LayDown()
    {
        if (isHeating)
            Heat(false);
    }

    protected override IEnumerator OnMaterialLoadedTask(PharmaceuticalMaterials slot)
    {
        // The base adds the material to the list before it runs this task, so the count is 1 for
        // the first material.
        ViewAnimator.Play(LoadedPropList.Count == 1 ? "Heating_Liquid1_p1" : "Heating_Liquid1_p2");
        yield return WaitForAnimPlayOver(ViewAnimator);
        if (!IsCanStartProcess)
            yield break;
        HeatingTipAnimator.Object.Active = true;
        HeatingTipAnimator.Play("Open");
        // The base still withholds control at this point and gives it back after this task, so
        // heating can begin only then.
        StartProcessQTE();
    }

    protected override IEnumerator StartProcessQTETask()
    {
        QTEAnimator.Object.Active = IsOnQTEProcess = true;
        MaskLiquidSprite.Active = false;
        yield break;
    }

    protected override IEnumerator OnProcessDoneTask(int newID)
    {
        QTEAnimator.Object.Active = HeatingTipAnimator.Object.Active = false;
        // The target is reached while the player still holds, so Heat(false) has not yet put the
        // flame out.
        FireParticleSystem.Rate = 0;
        return HandOver(newID);
    }

    private void Heat(bool isHeld)
    {
        // Setting IsQTEClicking also switches the sound and calls OnQTEClicking or OnQTEStop.
        IsQTEClicking = isHeating = isHeld;
        Thermometer.QTEObject.IsOnPreStatus = !isHeld;
        FireParticleSystem.Rate = isHeld ? FireRate : 0;
    }
}

/// <summary>Shows the temperature, from 0 to 100, by the height of its column.</summary>
public sealed class HeatingBeakerThermometer : Component
{
    /// <summary>As high as it is in the template at 100.</summary>
    public required SpriteRenderer TargetSprite;

    /// <summary>The key to hold.</summary>
    public required LittleGameQTEObject QTEObject;

    public required SceneObject FullTemperatureTip;

    /// <summary>Degrees a second.</summary>
    public float IndicatorMoveSpeed, IndicatorDegradeSpeed;

    /// <summary>
    /// Must not exceed 100, where the temperature is capped, or IsFull is never true. At 0 it is
    /// full from the start.
    /// </summary>
    public float TargetValue;

    private const float HighestValue = 100;

    private float _MaxLength, _CurIndicatorLength;

    public bool IsFull => _CurIndicatorLength >= TargetValue;

    public void Change(bool isHeating)
    {
        var speed = isHeating ? IndicatorMoveSpeed : -IndicatorDegradeSpeed;
        // At a speed of 20, a frame of 0.05 s adds 1 degree. Cooling by 1 from 0.5 ends at 0, not
        // below.
        _CurIndicatorLength = Math.Clamp(_CurIndicatorLength + speed * Clock.RealStep, 0, HighestValue);
        Show();
    }

    protected override void OnCreate()
    {
        // The full height must be read before the first Show, which overwrites the size with a
        // height of 0.
        _MaxLength = TargetSprite.Size.Y;
        Show();
    }

    /// <summary>
    /// A column 3 high in the template is 1.5 high at 50 degrees.
    /// </summary>
    private void Show() => TargetSprite.Size = TargetSprite.Size with { Y = _MaxLength * _CurIndicatorLength / HighestValue };
}
