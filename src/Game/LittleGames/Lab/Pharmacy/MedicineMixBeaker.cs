/*
 * Plays a fixed sequence once started: a choosing animation, two seconds of stirring, then the
 * finish. Control is withheld from the start until the finishing animation is over, so InputListen
 * has nothing to do. The recipe's product decides which animations play and which materials
 * vanish. It does not use HandOver, so OnProcessDoneTask clears the list, the flags and the
 * visible materials itself.
 */
using static Duskwharf.PharmacyPropsInfo;

namespace Duskwharf;

/// <summary>Two things are stirred, which takes a moment and no skill.</summary>
[NeedsStatesIn(nameof(ViewAnimator), "Liquid1_p1", "Liquid2_p1", "Liquid3_p1", "Liquid4_p1", "Purification_ChooseOK", "Liquid1_Qte", "Liquid2_Qte", "Liquid1_Qte_Ok", "Liquid2_Qte_Ok")]
[NeedsStatesIn(nameof(QTETipAnimator), "Tips_Open", "Tips_Colse")]
public sealed class MedicineMixBeaker : PharmaceuticalUtensil
{
    /// <summary>Shown while they are in it.</summary>
    public required SceneObject SalineWater, GrindHerb, Acidamide, EXMedicinePowder;

    public required AudioSource AudioQTEOk;

    private const float MixSeconds = 2;

    private bool IsMixingPowder => CurProcessProp!.GeneratedPropID == EXMixturePowderID;

    protected override void OnQTEClicking() => ViewAnimator.Play(IsMixingPowder ? "Liquid2_Qte" : "Liquid1_Qte");

    protected override void OnQTEStop() { }

    protected override void InputListen() { }

    protected override IEnumerator OnMaterialLoadedTask(PharmaceuticalMaterials slot)
    {
        // The base has just added the material, so the last entry is the new one. An ID not named
        // here is shown as EXMedicinePowder.
        var (material, state) = LoadedPropList[^1] switch
        {
            SalineWaterID => (SalineWater, "Liquid1_p1"),
            GrindHerbID => (GrindHerb, "Liquid2_p1"),
            AcidamideID => (Acidamide, "Liquid3_p1"),
            _ => (EXMedicinePowder, "Liquid4_p1"),
        };
        material.Active = true;
        ViewAnimator.Play(state);
        yield return WaitForAnimPlayOver(ViewAnimator);
        if (!IsCanStartProcess)
            yield break;
        QTETipAnimator.Object.Active = true;
        QTETipAnimator.Play("Tips_Open");
    }

    protected override IEnumerator StartProcessQTETask()
    {
        HostGamePlay.IsLoseControl = true;
        ViewAnimator.Play("Purification_ChooseOK");
        yield return WaitForAnimPlayOver(ViewAnimator);
        // Starts the stirring sound and, through OnQTEClicking, the animation. OnProcessCompleted
        // stops the sound again.
        IsOnQTEProcess = IsQTEClicking = true;
        yield return Wait.Seconds(MixSeconds);
        OnProcessCompleted(CurProcessProp!.GeneratedPropID);
    }

    protected override IEnumerator OnProcessDoneTask(int newID)
    {
        // With the list empty IsCanStartProcess is false, so a press cannot start the finished
        // recipe again.
        LoadedPropList.Clear();
        AudioQTEOk.Play();
        ViewAnimator.Play(IsMixingPowder ? "Liquid2_Qte_Ok" : "Liquid1_Qte_Ok");
        foreach (var used in IsMixingPowder ? (SceneObject[])[Acidamide, EXMedicinePowder] : [SalineWater, GrindHerb])
            used.Active = false;
        yield return WaitForAnimPlayOver(ViewAnimator);
        IsOnQTEProcess = false;
        HostGamePlay.IsLoseControl = false;
        // Must stay last: it sets CurProcessProp to null, which IsMixingPowder reads above.
        OnPropGeneratedAnimPlayOver(newID);
    }
}
