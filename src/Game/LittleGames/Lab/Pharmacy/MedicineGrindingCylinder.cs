/*
 * Turns single taps into a push that lasts for a short time and passes it to the progress bar and
 * the key display. The base class calls InputListen in each frame of the process, and LayDown
 * instead while control is lost. Starting the process gives the bar this utensil and the recipe's
 * data, and the end goes through HandOver.
 */
namespace Duskwharf;

/// <summary>The mortar. Taps must keep the indicator of the bar in its range.</summary>
[NeedsStatesIn(nameof(ViewAnimator), "Grinding_P1", "Grinding_Qte", "Grinding_QteDef")]
[NeedsStatesIn(nameof(QTETipAnimator), "Tips_Colse")]
public sealed class MedicineGrindingCylinder : PharmaceuticalUtensil
{
    private const float PushSeconds = 0.185f;

    /// <summary>
    /// Seconds since the last tap, counted only while InputListen is called.
    /// </summary>
    private float sinceTap;

    protected override void OnQTEClicking() => ViewAnimator.Play("Grinding_Qte");

    protected override void OnQTEStop() => ViewAnimator.Play("Grinding_QteDef");

    protected override void InputListen()
    {
        if (InputControl.GetAKeyDownInGamePlaySystem() || Pointers.PressBesideUi)
        {
            sinceTap = 0;
            Push(true);
        }
        else if ((sinceTap += Clock.Step) > PushSeconds)
        {
            // A tap holds for 0.185 s: at 6 taps a second the gap is about 0.167 s and the push
            // never drops, at 5 it is 0.2 s and drops in between.
            Push(false);
        }
    }

    protected override void LayDown()
    {
        // InputListen is not called while control is lost, so the push would otherwise stay on.
        if (IsQTEClicking)
            Push(false);
    }

    protected override IEnumerator OnMaterialLoadedTask(PharmaceuticalMaterials slot)
    {
        ViewAnimator.Play("Grinding_P1");
        yield return WaitForAnimPlayOver(ViewAnimator);
        QTETipAnimator.Object.Active = IsCanStartProcess;
    }

    protected override IEnumerator StartProcessQTETask()
    {
        IsOnQTEProcess = true;
        var bar = HostGamePlay.QTEProgressBar;
        bar.CurHostUtensil = this;
        bar.PositionIndex = Object.SiblingIndex;
        // CurProcessProp is set by now, since the base starts a process only when
        // IsCanStartProcess holds. The bar is given its data before it is made active.
        bar.DataDefine = CurProcessProp!.QTEDataDefine;
        bar.Object.Active = true;
        yield break;
    }

    protected override IEnumerator OnProcessDoneTask(int newID)
    {
        QTETipAnimator.Object.Active = false;
        return HandOver(newID);
    }

    private void Push(bool isTapping)
    {
        HostGamePlay.QTEObject.IsOnPreStatus = !isTapping;
        IsQTEClicking = HostGamePlay.QTEProgressBar.IsInQTEStatus = isTapping;
    }
}
