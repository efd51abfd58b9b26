namespace Duskwharf;

/// <summary>The fade through which cut-scenes come and go, and the film bars.</summary>
public sealed class ScreenMaskManager : SceneSingleton<ScreenMaskManager>
{
    /// <summary>The length of a fade in seconds.</summary>
    public float ChangeTimes = 1;

    private readonly Slot fade = new();

    /// <summary>Raised at the end of every fade. Subscribers remove themselves.</summary>
    public event Action? GradualChangeOver;

    /// <summary>The outstanding requests for the film bars.</summary>
    [NotData]
    public int ShowFilmCount
    {
        get;
        set
        {
            if ((field, value) is (0, 1) or (1, 0))
            {
                Object.Need<Animator>("FilmMask/Mask").Play(value == 1 ? "FilmMaskOpen" : "FilmMaskClose");
                VituralInputManager.Instance?.IsViewHide = value == 1;
            }
            if (value < 0)
                Debugger.LogError("隐藏黑幕的次数太多");
            field = value;
            CaseReductionManager.Instance?.ShowGraphMark();
        }
    }

    /// <summary>The film bars are there, and whatever names a level or a mission would lie half under them.</summary>
    public static bool IsFilming => Instance is { ShowFilmCount: > 0 };

    private Image FullScreenImage => field ??= Object.Need<Image>("FullScreenImage");

    public void ShowFilmMask() => ShowFilmCount++;

    public void HideFilmMask() => ShowFilmCount--;

    /// <summary>Clicks are blocked meanwhile. It takes the place of a fade that is running.</summary>
    public Routine ChangeFullScreenAlpha(float alpha) => fade.Routine = Routines.Run(Gradualchange(alpha), this);

    public void ClearFullScreen()
    {
        fade.Stop();
        (FullScreenImage.Color, FullScreenImage.PointerTarget) = (FullScreenImage.Color with { A = 0 }, false);
    }

    public void ChangeFullScreenAlphaImmediate() => FullScreenImage.Color = FullScreenImage.Color with { A = 1 };

    // Whoever would have taken the bars away belongs to the game before.
    protected override void OnListen() => Listen(GameEvent.GameSystem.OnResetGameManager, () =>
    {
        while (ShowFilmCount > 0)
            HideFilmMask();
    });

    private IEnumerator Gradualchange(float alpha)
    {
        FullScreenImage.PointerTarget = true;
        var start = FullScreenImage.Color;
        for (var elapsed = 0f; elapsed < ChangeTimes;)
        {
            elapsed += Clock.Step;
            FullScreenImage.Color = start with { A = Mathx.Lerp(start.A, alpha, elapsed / ChangeTimes) };
            yield return null;
        }
        (FullScreenImage.Color, FullScreenImage.PointerTarget) = (start with { A = alpha }, false);
        yield return null;
        GradualChangeOver?.Invoke();
    }
}
