namespace Duskwharf;

/// <summary>Plays the music, one piece at a time with fades between, and the sounds, each of which cuts off the one before unless it has only just begun.</summary>
public sealed class AudioManager
{
    private const float ChangeVelocity = 0.07f;
    private const float QuickVelocity = 0.4f;
    private const float LongestCachedSeconds = 4.5f;
    private const int Stopped = -1;

    // Seconds within which two sounds belong to one moment.
    private const double AtOnce = 0.05;

    private static readonly PerWorld<AudioManager?> instance = new();

    private readonly Slot ReduceVoiceTask = new(), ChangeMusicTask = new(), VolumeGradualChangeTask = new();
    private readonly Dictionary<int, AudioClip> MusicCache = [];
    private readonly Dictionary<AudioType, AudioClip> SoundCache = [];
    private int MusicIdNow, LastMusicId;
    private float musicVolume = 1;
    private double soundBegan = double.MinValue;

    /// <summary>None until the title has handed it its sources.</summary>
    public static AudioManager? Instance => instance.Value;

    /// <summary>A new game has been started, and the music before it has not faded out yet.</summary>
    public bool IsClickStart { get; set; }

    private static bool IsMusicOn => PlayerSys.Instance.IsMusicOn();

    // Both are gone between the end of the game scene and the next title.
    private AudioSource? Music_
    {
        get => Is.Alive(field) ? field : null;
        set;
    }

    private AudioSource? Sound_
    {
        get => Is.Alive(field) ? field : null;
        set;
    }

    /// <summary>A manager that exists already only takes the new sources.</summary>
    public static void CreatAudioManager(AudioSource music, AudioSource sound)
    {
        var manager = instance.Value ??= new();

        // What was playing has gone with the old source, and must not keep the same piece from starting on the new one.
        if (manager.Music_ != music && manager.MusicIdNow > 0)
            manager.MusicIdNow = Stopped;
        (manager.Music_, manager.Sound_) = (music, sound);
    }

    public int GetNowMusicType() => MusicIdNow;

    /// <param name="id">Of an Audio row; -1 stops the music, and 0 does nothing.</param>
    public void PlayMusic(int id)
    {
        if (Music_ is not { } source || !IsMusicOn || id == 0 || id == MusicIdNow)
            return;
        if (id == Stopped)
        {
            StopMusic();
            return;
        }
        (LastMusicId, MusicIdNow) = (MusicIdNow, id);
        source.Object.Active = true;
        if (ClipById(id, "没有找到音乐配置文件", "没有找到音乐资源文件") is not { } clip)
            return;
        if (ChangeMusicTask.Running)
            Debugger.Log("停止协程");
        ChangeMusicTask.Routine = Routines.Run(ChangeMusic(source, clip), source);
    }

    /// <summary>What was played before the present piece, or before the silence.</summary>
    public void PlayLastMusic() => PlayMusic(LastMusicId);

    public void StopMusic() => Stop(ChangeVelocity);

    public void QuickStopMusic() => Stop(QuickVelocity);

    public void PauseMusic()
    {
        if (IsMusicOn)
            Music_?.Pause();
    }

    public void UnPauseMusic()
    {
        if (IsMusicOn)
            Music_?.Resume();
    }

    /// <summary>The music plays on in silence.</summary>
    public void ReduceBGMVolume() => FadeMusicTo(0);

    public void IncreaseBGMVolume() => FadeMusicTo(1);

    public void PlaySound(int audioID)
    {
        if (IsMusicOn)
            PlayOnce(ClipById(audioID, "没找到音效配置", "没找到音效资源"));
    }

    public void PlaySound(AudioType type)
    {
        if (IsMusicOn)
            PlayOnce(ClipByType(type));
    }

    /// <summary>To its end, whatever else is played, and never twice at once.</summary>
    public void PlayOver(AudioType type)
    {
        if (IsMusicOn && ClipByType(type) is { } clip && !Audio.IsPlaying(clip))
            UISounds.PlayOutlasting(clip);
    }

    private static AudioClip? Load(AudioDefine? row, object key, string noRow, string noClip)
    {
        var clip = row is null ? null : Resources.Load<AudioClip>("Audio/" + row.Resource);
        if (clip is null)
            Log.Warning(row is null ? $"{noRow}: {key}" : $"{noClip}: {row.Resource}");
        return clip;
    }

    private static IEnumerator Fade(AudioSource source, float to, float step) => Fade(source, () => to, step);

    private static IEnumerator Fade(AudioSource source, Func<float> to, float step)
    {
        while (source.Volume != to())
        {
            source.Volume = Mathx.MoveTowards(source.Volume, to(), step);
            yield return Def.Time.SECOND_0_1;
        }
    }

    private AudioClip? ClipById(int id, string noRow, string noClip)
    {
        var clip = MusicCache.GetValueOrDefault(id) ?? Load(DataConfigContainer.Tables.GetAudioByID(id), id, noRow, noClip);
        if (clip is { Length: <= LongestCachedSeconds })
            MusicCache[id] = clip;
        else if (clip is not null)
            Debugger.Log($"{clip.Name}时长为:{clip.Length}秒,文件过大，不加入缓存.");
        return clip;
    }

    private AudioClip? ClipByType(AudioType type)
    {
        if ((SoundCache.GetValueOrDefault(type) ?? Load(DataConfigContainer.Tables.GetAudioByType(type), type, "没找到音效配置", "没找到音效资源")) is { } clip)
            return SoundCache[type] = clip;
        return null;
    }

    private IEnumerator FadeOut(AudioSource source, float step)
    {
        if (source.Clip is null)
            yield break;
        yield return Fade(source, 0, step);
        source.Stop();
        IsClickStart = false;
    }

    private IEnumerator ChangeMusic(AudioSource source, AudioClip clip)
    {
        ReduceVoiceTask.Stop();
        VolumeGradualChangeTask.Stop();
        musicVolume = 1;
        if (source.Clip != clip)
            yield return ReduceVoiceTask.Routine = Routines.Run(FadeOut(source, ChangeVelocity), source);
        if (source.Clip is null)
            source.Volume = 0;
        source.Clip = clip;
        if (!source.IsPlaying)
        {
            Debugger.Log("播放");
            source.Play();
        }
        yield return Fade(source, () => musicVolume, ChangeVelocity);
    }

    private void Stop(float step)
    {
        if (Music_ is not { IsPlaying: true } source)
            return;
        VolumeGradualChangeTask.Stop();
        ChangeMusicTask.Routine = Routines.Run(FadeOut(source, step), source);
        (LastMusicId, MusicIdNow) = (MusicIdNow, Stopped);
    }

    // A change of music that is under way brings the new piece to this volume. Two fades at once would hold each other up for ever.
    private void FadeMusicTo(float volume)
    {
        musicVolume = volume;
        VolumeGradualChangeTask.Routine = Music_ is { } source && !ChangeMusicTask.Running ? Routines.Run(Fade(source, volume, ChangeVelocity), source) : null;
    }

    private void PlayOnce(AudioClip? clip)
    {
        if (clip is null || Sound_ is not { } source)
            return;
        source.Object.Active = true;
        if (Clock.RealNow - soundBegan > AtOnce)
            source.Stop();
        soundBegan = Clock.RealNow;
        source.PlayOnce(clip);
    }
}
