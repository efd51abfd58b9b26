namespace Duskwharf;

/// <summary>Added to a movie's object: says when it is time for its story, and ends it at any report of its end event.</summary>
public sealed class LevelMovie : Component, IObserver
{
    private const float Millisecond = 0.001f;

    private LevelMovieDefine MyData = new();

    public void SetMovieData(LevelMovieDefine row)
    {
        MyData = row;
        EventSubject.Instance.Attach(this, [row.End_EventID]);
        Later(row.StartDelayTime * Millisecond, MovieScenesManager.Begin);
    }

    public void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams) =>
        MovieScenesManager.RevertToNormalScene(MyData.EndDelayTime * Millisecond);

    protected override void OnTeardown() => EventSubject.Instance.Detach(this, [MyData.End_EventID]);
}

/// <summary>The music for as long as a movie lives.</summary>
public sealed class MovieSceneMusic : Component
{
    [RefersTo<AudioDefine>] public int EnterMusicId;

    /// <summary>With 0 the music from before comes back, and with -1 the movie's goes on.</summary>
    [RefersTo<AudioDefine>] public int ExitMusicId;

    protected override void OnStartup() => AudioManager.Instance?.PlayMusic(EnterMusicId);

    protected override void OnTeardown()
    {
        if (ExitMusicId == 0)
            AudioManager.Instance?.PlayLastMusic();
        else if (ExitMusicId != -1)
            AudioManager.Instance?.PlayMusic(ExitMusicId);
    }
}

public sealed class MovieCameraShakeEvent : Component
{
    public required SceneObject _CameraNode;

    /// <summary>How far the camera is thrown. The movie's animation drives it.</summary>
    public float NowShakeIntensity;

    protected override void OnFrame() => _CameraNode.LocalPosition = new(Rng.InSphere().XY * NowShakeIntensity, 0);
}

public sealed class MovieView : ManagedView;
