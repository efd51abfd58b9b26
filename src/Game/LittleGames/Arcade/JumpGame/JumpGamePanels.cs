/*
 * Two panels frame each run of the jump game and reach it through JumpGame.Instance, which must be
 * set before they start or show. Their buttons both call StartGame, which clears the field and
 * makes a new runner.
 */
using Duskwharf.ExtensionX;

namespace Duskwharf;

public sealed class JumpGameStartPanel : BaseBehaviour
{
    public required Button _confirmBtn;
    public required Text _startGameMaxScore;

    protected override void OnStart()
    {
        _startGameMaxScore.Content = $"{JumpGame.Instance!.MaxScore}";
        _confirmBtn.Clicked.Add(() =>
        {
            Object.Active = false;
            JumpGame.Instance!.PlayStartSoundEffect();
            JumpGame.Instance.StartGame();
        });
    }
}

public sealed class JumpGameGameOverPanel : BaseBehaviour
{
    public required Button _confirmBtn;
    public required Text _gameoverMaxScore, _gameOverCurrentScore;

    public void Show()
    {
        Object.Active = true;
        // Read anew at each showing, before StartGame sets the score to 0. The best already
        // includes this run.
        _gameoverMaxScore.Content = $"{JumpGame.Instance!.MaxScore}";
        _gameOverCurrentScore.Content = $"{JumpGame.Instance.CurrentScore}";
    }

    public void Hide() => Object.Active = false;

    protected override void OnStart() => _confirmBtn.Clicked.Add(() =>
    {
        JumpGame.Instance!.StartGame();
        Hide();
    });
}
