namespace Duskwharf;

/// <summary>An instrument whose waves are laid on their patterns.</summary>
public abstract class TuningGame : PlainLittleGame
{
    public required TuningView _GamePlayView;

    public bool IsLoseControl => _LoseControl || IsSolved;

    public override void StartLittleGame(LittleGameDefine def, int templateId)
    {
        base.StartLittleGame(def, templateId);
        LittleGameMouseOperView.Bind(Object, (MouseOperKeyMap.E, _GamePlayView.TurnFocused), (MouseOperKeyMap.AxisRight, () => _GamePlayView.MoveFocusBy(1)));
    }

    /// <summary>Called once everything is tuned.</summary>
    public void OnTuned() => Solve(AnimatorUtil.WaitForAnimPlayOver(_GamePlayView.Object.Need<Animator>(), "Passed"));
}
