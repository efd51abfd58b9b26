namespace Duskwharf;

/// <summary>Something that first shows itself, and is then talked about. Only the pointer finds what it hides.</summary>
public sealed class RabbitInquiryGame : OpenSkullGame
{
    /// <summary>Has a state "Open".</summary>
    public required Animator GraphicUpdateAnimator;

    private const float StepSeconds = 0.5f;

    protected override void OnGameStarted() => RunNow(UpdateGraphic());

    protected override void GameInputHandle() { }

    private IEnumerator UpdateGraphic()
    {
        IsLoseControl = true;
        GraphicUpdateAnimator.Play("Open");
        yield return Wait.Seconds(StepSeconds);
        SearchTip.Object.Active = true;
        yield return Wait.Seconds(StepSeconds);
        DisplayDialog(Config.DialogTextList.ElementAtOrDefault(1), () =>
        {
            TextTip?.Active = true;
            IsLoseControl = false;
        });
    }
}
