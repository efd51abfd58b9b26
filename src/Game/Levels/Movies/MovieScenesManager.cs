namespace Duskwharf;

/// <summary>
/// Cut-scenes inside a level. A movie is a template with a camera of its own, which comes and goes behind a fade. Those
/// that are asked for meanwhile follow in their order, and control comes back after the last.
/// </summary>
public static class MovieScenesManager
{
    public const string TemplateFolder = "Movies/";

    private static readonly PerWorld<Showing> showing = new(() => new());

    public static bool IsInMovie => Now._MovieData is not null;

    /// <summary>It goes on from a save, but has not come to the place yet at which it was left.</summary>
    public static bool IsComingBack => Now.IsComingBack;

    public static Camera? MainCamera => LevelManager.Instance.MainCamera;

    public static Camera? MovieCamera => Now._MovieInstance?.GetBelow<Camera>();

    private static Showing Now => showing.Value;

    private static IEnumerable<LevelMovieDefine> ToCome => Now._MovieData is { } shown ? Now._NextMovieList.Prepend(shown) : Now._NextMovieList;

    private static ScreenMaskManager Masks => ScreenMaskManager.Instance!;

    public static void ChangeToMovieScene(int movieId)
    {
        // After a load, arriving may ask again for one that goes on from the save.
        if (movieId == 0 || DataConfigContainer.Tables.GetLevelMovieByID(movieId) is not { } row || ToCome.Contains(row))
            return;
        Now._NextMovieList.Enqueue(row);
        if (Now.Flow is { Running: true })
            return;
        Now.Flow = Global.Init!.RunNow(Play());
        EventTreeManager.Instance.Await(Now.Flow, NoteRest);
    }

    /// <summary>Shows again what a save has interrupted. The story waits until it is at that place.</summary>
    public static void GoOn(StoryToCome story)
    {
        story.MovieList.ForEach(ChangeToMovieScene);
        (Now.HasBegun, Now.IsComingBack) = (story.IsInMovie, ToCome.Any());
    }

    /// <summary>The movie that is shown is told from now on. One that comes back from a save does not begin its story a second time.</summary>
    public static void Begin()
    {
        if (!Now.HasBegun)
            NewEventListener.PushIfAny(Now._MovieData!.EventID);
        (Now.HasBegun, Now.IsComingBack) = (true, false);
    }

    /// <summary>Ends the movie that is shown.</summary>
    public static void RevertToNormalScene(float delay = 0) => Now.EndsAt = Math.Min(Now.EndsAt, Clock.Now + delay);

    public static void OnLevelLoaded() => Now._IsChangeLevel = false;

    /// <summary>Breaks off, forgets what waits, and gives back all that was taken. No event is pushed.</summary>
    public static void Reset()
    {
        if (Now.Flow is { Running: true })
        {
            Now.Flow.Stop();
            RevertMovieScene();
            Masks.ClearFullScreen();
            TakeOver(false);
        }
        showing.Value = new();
    }

    // One that has ended leaves only what follows it.
    private static void NoteRest(StoryToCome story)
    {
        var isOver = IsInMovie && Now.EndsAt < double.MaxValue;
        if (isOver)
            story.EventList.Add(Now._MovieData!.MovieOverEventID);
        story.MovieList.AddRange(ToCome.Skip(isOver ? 1 : 0).Select(static row => row.ID));
        story.IsInMovie = Now.HasBegun && !isOver;
    }

    private static IEnumerator Play()
    {
        TakeOver(true);
        for (var isBlack = false; Now._NextMovieList.TryDequeue(out var row);)
        {
            Now._MovieData = row;
            if (isBlack || row.BlackScreen || MainCamera is null)
                Masks.ChangeFullScreenAlphaImmediate();
            else
                yield return Masks.ChangeFullScreenAlpha(1);

            if (OnMovieSceneStart(row))
            {
                Masks.ChangeFullScreenAlpha(0);
                yield return Wait.Until(() => Clock.Now >= Now.EndsAt);
                yield return Masks.ChangeFullScreenAlpha(1);
            }
            OnMovieSceneOver(row);
            while (Now._IsChangeLevel && !HasRefused(row.MovieOverEventID))
                yield return null;
            if (!(isBlack = Now._NextMovieList.Count > 0))
                yield return Masks.ChangeFullScreenAlpha(0);
        }
        TakeOver(false);
    }

    private static void TakeOver(bool takes)
    {
        Now.Control?.Release();
        Now.Control = takes ? InputControl.TakeControl(Global.Init!) : null;
        VituralInputManager.Instance?.OnMoiveSceneOpenOrClose(takes);
        Global.Init!.OnUIStatus(takes);
        UIManager.Instance?.ShowHideResidentUI(!takes);
        AutoSaveArchive.SetCurOper(AutoSaveArchive.OperType.CGAni, takes);
    }

    /// <summary>False when there is nothing to show. The story then goes on as if it had been seen.</summary>
    private static bool OnMovieSceneStart(LevelMovieDefine row)
    {
        if (Resources.Load<Template>(TemplateFolder + row.Resource) is not { } template)
        {
            Debugger.LogError($"没找到{row.Resource}资源");
            return false;
        }
        MainCamera?.Enabled = false;
        Now.EndsAt = double.MaxValue;
        (Now._MovieInstance = Templates.Make(template)).Add<LevelMovie>().SetMovieData(row);
        EventDispatcher.TriggerEvent(GameEvent.Player.MuteListener, true);
        Masks.ShowFilmMask();
        return true;
    }

    private static void OnMovieSceneOver(LevelMovieDefine row)
    {
        if (MainCamera is null)
            Debugger.LogError("当前不在Movie场景中");
        RevertMovieScene();
        NewEventListener.PushIfAny(row.MovieOverEventID);
        Now._IsChangeLevel = row.MovieOverEventID != 0 && EventModel.GetNormalEventEx(row.MovieOverEventID) is { ChangeLevel: not 0 };
    }

    /// <summary>Its conditions did not hold, so no level comes that would lift the black.</summary>
    private static bool HasRefused(int evtId) => !EventTreeManager.Instance.IsFilterEvent(evtId)
        && EventTreeRecord.Instance.GetTreeRecord(evtId)?.Root.RunRes != EventRunResult.EVENT_RUN_SUCC;

    private static void RevertMovieScene()
    {
        MainCamera?.Enabled = true;
        MainCamera?.Object.GetAbove<LevelEdit.LevelRenderSetting>()?.Apply();
        if (Now._MovieInstance is { } movie)
        {
            movie.DestroyNow();
            RoleManager.Instance?.GetRole()?.MuteListener(false);
            if (Masks.ShowFilmCount > 0)
                Masks.HideFilmMask();
        }
        (Now._MovieInstance, Now._MovieData, Now.EndsAt) = (null, null, double.MaxValue);
        Now.HasBegun = Now.IsComingBack = false;
    }

    private sealed class Showing
    {
        public readonly Queue<LevelMovieDefine> _NextMovieList = [];
        public LevelMovieDefine? _MovieData;
        public SceneObject? _MovieInstance;
        public Routine? Flow;
        public ControlRequest? Control;
        public double EndsAt = double.MaxValue;

        /// <summary>Its story has begun, now or before it was saved.</summary>
        public bool HasBegun;

        public bool IsComingBack;

        /// <summary>The screen stays black until the level that the last movie has asked for is there.</summary>
        public bool _IsChangeLevel;
    }
}
