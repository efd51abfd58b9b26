namespace Duskwharf;

/// <summary>An instrument whose waves are laid on their patterns.</summary>
public abstract class TuningGame : PlainLittleGame
{
    public required TuningView _GamePlayView;

    /// <summary>Lies over it when all is tuned.</summary>
    public required SceneObject _CompleteView;

    public bool IsLoseControl => _LoseControl || _IsSuccess;

    protected override bool RewardsBeforeClosing => true;

    public override void StartLittleGame(LittleGameDefine def, int templateId)
    {
        base.StartLittleGame(def, templateId);
        LittleGameMouseOperView.Bind(Object, (MouseOperKeyMap.E, _GamePlayView.TurnFocused), (MouseOperKeyMap.AxisRight, () => _GamePlayView.MoveFocusBy(1)));
    }

    /// <summary>Called once everything is tuned. It has yet to be seen.</summary>
    public void OnTuned()
    {
        _IsSuccess = true;
        EnableBtn(false);
    }

    /// <summary>Called once that was seen.</summary>
    public void OnGamePassed()
    {
        _CompleteView.Active = true;
        Succeed();
    }
}
