namespace Duskwharf;

/// <summary>The way from the title into the game: it loads what the game scene needs, and lets that take over.</summary>
[NeedsStates("Loading", "Close", In = "scenes/Loading.xml")]
public sealed class GameLoadingView : Component
{
    private const float OpeningSeconds = 0.505f;
    private const float Loaded = 0.9f;

    /// <summary>The least time for which the picture stays after it has opened, in seconds.</summary>
    public float LoadingDelay;

    /// <summary>Has a state "Close".</summary>
    public required Animator ViewAnimator;

    /// <summary>One of its children is shown, chosen at random.</summary>
    public SceneObject? GameTipsViewGroup;

    public Text? TipsText;

    /// <summary>Text ids, of which one is shown.</summary>
    [RefersTo<LocalizationDefineDefine>] public List<int> TipsList = [];

    protected override void OnCreate()
    {
        if (GameTipsViewGroup is { ChildCount: > 0 } group)
            group.Child(Rng.Int(0, group.ChildCount)).Active = true;
        if (TipsList is [_, ..])
            TipsText?.Content = LocalizationManager.Instance.GetCurLocal(TipsList[Rng.Int(0, TipsList.Count)]);
        Routines.Run(Load(), this);
    }

    private IEnumerator Load()
    {
        yield return Wait.Seconds(OpeningSeconds);
        var start = Clock.RealNow;
        GlobalGameDataManager.Instance.Initialize();
        yield return GlobalGameDataManager.Instance.LoadTemplateConfig();
        var game = SceneLoader.LoadSceneAsync(SceneLoader.Game);
        while (game.Progress < Loaded)
            yield return Wait.EndOfFrame;
        if (LoadingDelay - (int)(Clock.RealNow - start) is > 0 and var left)
            yield return Wait.Seconds(left);
        yield return AnimatorUtil.WaitForAnimPlayOver(ViewAnimator, "Close");
        game.Activate = true;

        // This view is still here only if the game scene could not be built.
        yield return game;
        SceneLoader.LoadScene(SceneLoader.Title);
    }
}
