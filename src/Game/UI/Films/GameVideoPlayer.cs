namespace Duskwharf;

/// <summary>
/// Shows films over the whole screen, one after the other. The game has no control, music or views meanwhile, and the
/// player may skip. Whoever asked for a film is told when it is over, even if it could not be shown.
/// </summary>
public class GameVideoPlayer : SceneSingleton<GameVideoPlayer>
{
    public const string Folder = "films/";

    /// <summary>Change of the cover's alpha in a second.</summary>
    private const float MASK_ALPHA_CHANGE_COEFFICIENT = 1.5f;

    private const float BlackSeconds = 0.5f;

    /// <summary>Everything that is there only for a film.</summary>
    public required SceneObject Stage;

    public required FilmScreen VideoImage;
    public required Image VideoPlayerMask;

    /// <summary>On the stage.</summary>
    public required FilmSkip Skip;

    private readonly Queue<(string Path, Action OnOver, bool IsBackToScene, float From)> waiting = [];
    private readonly Slot _PlayTask = new(), film = new();
    private ControlRequest? control;

    /// <summary>The path of a film's data, from a name with or without the ending of a file.</summary>
    public static string PathOf(string videoFileName) => Folder + Path.ChangeExtension(videoFileName.Replace('\\', '/'), null);

    /// <param name="isBackToScene">False when the callback leads elsewhere: views and control then stay away.</param>
    /// <param name="from">The second at which it begins.</param>
    public void PlayVideo(string videoFileName, Action? callback, bool isBackToScene, float from = 0)
    {
        if (videoFileName.Contains('\\'))
            Log.Error("Movie Path uses back-slashes! Replacing with forward-slashes instead.");
        var path = PathOf(videoFileName);
        if (Resources.Load<Film>(path) is not { Shots: not [] })
        {
            Log.Error($"The film \"{videoFileName}\" cannot be shown.");
            callback?.Invoke();
            return;
        }
        waiting.Enqueue((path, callback ?? (() => { }), isBackToScene || callback is null, from));
        if (!_PlayTask.Running)
            EventTreeManager.Instance.Await(_PlayTask.Routine = RunNow(PlayAll()), story => story.FilmPlace = VideoImage.Place);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Stage.Active = false;
    }

    protected override void OnListen()
    {
        Listen(GameEvent.GameSystem.OnResetGameManager, BreakOff);
        Listen(GameEvent.GameSystem.OnGameFailure, BreakOff);
    }

    private IEnumerator PlayAll()
    {
        while (waiting.TryDequeue(out var next))
        {
            VideoImage.Place = next.From;

            // Over an open menu, whose pause would hold it still, it waits until that has closed.
            while (Clock.TimeScale == 0)
                yield return null;
            BeforeVideoPlay();
            yield return MaskLayerFade(1);
            if (!Skip.IsSkipped)
                yield return Project(next.Path);
            if (!next.IsBackToScene)
                EndFilm(next.OnOver);
            yield return MaskLayerFade(0);
            if (next.IsBackToScene)
                EndFilm(next.OnOver);
            AfterVideoPlay(next.IsBackToScene);
        }
    }

    // A save names the place of the first film that is not over, which is the next one now.
    private void EndFilm(Action onOver)
    {
        Guard.Run(onOver, this);
        VideoImage.Place = 0;
    }

    // Begins and ends in black.
    private IEnumerator Project(string path)
    {
        VideoImage.Object.Active = true;
        yield return Wait.Seconds(BlackSeconds);
        film.Routine = RunNow(VideoImage.Show(Resources.Load<Film>(path)!));
        yield return MaskLayerFade(0);
        while (film.Running && !Skip.IsSkipped)
            yield return null;
        yield return MaskLayerFade(1);
        film.Stop();
        VideoImage.Clear();
        VideoImage.Object.Active = false;

        // The pictures are large, and nobody sees this take its time.
        yield return null;
        Resources.UnloadUnused();
    }

    private void BeforeVideoPlay()
    {
        AudioManager.Instance?.PauseMusic();
        EventDispatcher.TriggerEvent(GameEvent.Player.MuteListener, true);
        UIManager.Instance?.HideResidentUI();
        control ??= InputControl.TakeControl(this);
        AutoSaveArchive.SetCurOper(AutoSaveArchive.OperType.CGAni, true);
        VideoImage.Object.Active = false;
        Skip.Begin();
    }

    private void AfterVideoPlay(bool isBackToScene)
    {
        Stage.Active = false;
        AutoSaveArchive.SetCurOper(AutoSaveArchive.OperType.CGAni, false);
        AudioManager.Instance?.UnPauseMusic();
        EventDispatcher.TriggerEvent(GameEvent.Player.MuteListener, false);
        if (!isBackToScene)
            return;
        UIManager.Instance?.ShowResidentUI();
        control?.Release();
        control = null;
    }

    // The game that has asked for the films is gone, and nobody waits for their ends.
    private void BreakOff()
    {
        waiting.Clear();
        _PlayTask.Stop();
        film.Stop();
        // A film that has led elsewhere is over, but still keeps control.
        if (!Stage.Active && control is null)
            return;
        VideoImage.Clear();
        SetMask(0);
        AfterVideoPlay(isBackToScene: true);
    }

    private IEnumerator MaskLayerFade(float to)
    {
        while (VideoPlayerMask.Color.A != to)
        {
            SetMask(Mathx.MoveTowards(VideoPlayerMask.Color.A, to, MASK_ALPHA_CHANGE_COEFFICIENT * Clock.Step));
            VideoImage.Music.Volume = 1 - VideoPlayerMask.Color.A;
            yield return null;
        }
    }

    private void SetMask(float alpha) => VideoPlayerMask.Color = VideoPlayerMask.Color with { A = alpha };
}
