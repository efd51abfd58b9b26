/*
 * Runs a puzzle of pouring liquids between cups. Pointer and keys both end in PitchCupLogic, which
 * moves the highlight, and ChooseCupLogic, which takes a first cup as the source and a second as
 * the target. A pour sets _JoinPlaying, which blocks further moves until OnFrame finds that no cup
 * is playing and calls LookAtResult. That resets the cups' states and solves the game if one of
 * them is right.
 */
namespace Duskwharf;

/// <summary>
/// Cups of fixed sizes and three liquids. The whole of one cup is poured into another, or as much as fits, until some cup holds
/// exactly four units, mixed as they should be.
/// </summary>
[Needs("Caps")]
public sealed class ChemicalGame : RebuiltGame, IPairBoard<CupConfig>
{
    public Color BlueColor, VoiletColor, GreenColor;

    /// <summary>Parts of seven.</summary>
    public float NeedBlueScale = 4, NeedGreenScale = 2, NeedVoiletScale = 1;

    public AudioSource? PitchAudio, ChooseAudio;
    public required InquirySystemTip Refusal;

    /// <summary>Said when nothing can be poured.</summary>
    [RefersTo<LocalizationDefineDefine>] public int EmptyText, FullText;

    private const int NoCup = -1;
    private const float NeededVolume = 4, AllParts = 7, Tolerance = 0.1f;

    private List<CupConfig> _Cups = [];
    /// <summary>
    /// _CurIndex is the highlighted cup and always names one; _CurChooseIndex is the source waiting
    /// for a target, or NoCup.
    /// </summary>
    private int _CurIndex, _CurChooseIndex = NoCup;

    // Something was poured and has not been looked at yet.
    private bool _JoinPlaying;

    public override bool IsMoving => _JoinPlaying || base.IsMoving;

    public override void StartLittleGame(LittleGameDefine def, int templateId)
    {
        _Cups = [.. Object.Need("Caps").Children.Select(cup => cup.Need<CupConfig>())];
        for (var i = 0; i < _Cups.Count; i++)
        {
            // Each handler needs its own copy: captured directly, i would equal the number of cups
            // by the time of a click.
            var index = i;
            _Cups[i].Init(BlueColor, VoiletColor, GreenColor);
            _Cups[i].Button.AddListerner(() => ChooseCupLogic(index));
            _Cups[i].Button.onPitchClick = () => PitchCupLogic(index);
        }
        _Cups[_CurIndex].SetState(ChemicalWaterState.Pitch);
        ResetButton?.onClick += StartOver;
        base.StartLittleGame(def, templateId);
    }

    /// <summary>
    /// Puts the chosen cup back without pouring; the result tells whether there was one. A cup that
    /// is also highlighted returns to Pitch, not to None.
    /// </summary>
    public bool LetGo()
    {
        if (_CurChooseIndex == NoCup)
            return false;
        _Cups[_CurChooseIndex].SetState(_CurChooseIndex == _CurIndex ? ChemicalWaterState.Pitch : ChemicalWaterState.None);
        _CurChooseIndex = NoCup;
        return true;
    }

    /// <summary>Whether a cup holds what is asked for.</summary>
    public bool IsComplate(CupConfig cup) =>
        cup.CurVolume == NeededVolume && IsRight(cup.BlueWater, NeedBlueScale) && IsRight(cup.GreenWater, NeedGreenScale) && IsRight(cup.VoiletWater, NeedVoiletScale);

    protected override void OnFrame()
    {
        var way = InputControl.ReadStepInUI();
        // Nothing is handled while a cup plays, so the result of a pour is looked at only after
        // its animation.
        if (!TakesInput || _Cups.Exists(static cup => cup.IsPlay))
            return;
        if (_JoinPlaying)
            LookAtResult();
        else if (InputControl.GetAKeyDownInUI())
            ChooseCupLogic(_CurIndex);
        else if (InputControl.GetResetKeyUpInUI())
            StartOver();
        else if (way != Vector2.Zero)
            PitchCupLogic(Math.Clamp(_CurIndex + (way.X > 0 ? 1 : -1), 0, _Cups.Count - 1));
    }

    /// <summary>
    /// Compares shares, since whole units cannot match sevenths. Blue needs 4/7, about 0.571: 2 of
    /// 4 units are 0.5 and pass, 3 are 0.75 and do not.
    /// </summary>
    private static bool IsRight(float amount, float parts) => Math.Abs(amount / NeededVolume - parts / AllParts) <= Tolerance;

    private void StartOver()
    {
        if (TakesInput)
            Restart(Config.UseTemplateId);
    }

    private void LookAtResult()
    {
        _JoinPlaying = false;
        for (var i = 0; i < _Cups.Count; i++)
            _Cups[i].SetState(i == _CurIndex ? ChemicalWaterState.Pitch : ChemicalWaterState.None);
        if (_Cups.Exists(IsComplate))
            Solve();
    }

    private void PitchCupLogic(int index)
    {
        if (!TakesInput || _JoinPlaying || index == _CurIndex)
            return;
        // Must come before _CurIndex changes, as it restores the cup being left. A chosen one goes
        // back to Choose, so it still shows as the source.
        _Cups[_CurIndex].SetState(_CurIndex == _CurChooseIndex ? ChemicalWaterState.Choose : ChemicalWaterState.None);
        _CurIndex = index;
        _Cups[index].SetState(ChemicalWaterState.Pitch);
        PitchAudio?.Play();
    }

    private void ChooseCupLogic(int index)
    {
        if (!TakesInput || _JoinPlaying)
            return;
        // A click may hit a cup that is not highlighted, so the highlight moves there first; with
        // the key it is there already and this does nothing.
        PitchCupLogic(index);
        // Only a source must have something in it; an empty cup is a valid target.
        if (_CurChooseIndex == NoCup && _Cups[index].CurVolume <= 0)
        {
            Refusal.Show(EmptyText);
            return;
        }
        ChooseAudio?.Play();
        // Choosing the source again takes the choice back, so a cup is never poured into itself.
        if (index == _CurChooseIndex)
        {
            LetGo();
            return;
        }
        if (_CurChooseIndex == NoCup)
        {
            _CurChooseIndex = index;
            _Cups[index].SetState(ChemicalWaterState.Choose);
            return;
        }
        var source = _Cups[_CurChooseIndex];
        source.SetState(ChemicalWaterState.None);
        _Cups[index].SetState(ChemicalWaterState.Push);
        source.Pop(_Cups[index]);
        // A source that does not play after Pop has poured nothing. The choice ends all the same,
        // and _JoinPlaying is set so that LookAtResult clears the Push state.
        if (!source.IsPlay)
            Refusal.Show(FullText);
        (_CurChooseIndex, _JoinPlaying) = (NoCup, true);
    }
}
