namespace Duskwharf.ChapterProcessUI;

/// <summary>The card with which a chapter begins. It cannot be skipped, and all that sounded in the chapter before ends under it.</summary>
public sealed class PrologueView : TitleCardView
{
    private const float VolumeStep = 0.03f;

    public override ViewType ViewType => ViewType.Prologue;

    public override void Show(int configDataID)
    {
        VituralInputManager.Instance?.IsViewHide = true;
        var originAudioVolume = Audio.MasterVolume;
        AudioManager.Instance?.StopMusic();
        Routines.Run(Hush(), this);
        base.Show(configDataID);

        // The level of the chapter before is still there, and what she did in it would count for the new one.
        InputControl.TakeControl(Routines.Run(HandOver(originAudioVolume), this));
    }

    protected override void SetConfigData(int configDataID)
    {
        if (DataConfigContainer.Tables.GetChapterByID(configDataID) is { } chapter)
            Dress(chapter.Name, chapter.PrologueResource);
    }

    /// <summary>Leaves the input plan as it is.</summary>
    protected override void SetActive(bool active) => Object.Active = active;

    private static IEnumerator Hush()
    {
        while (Audio.MasterVolume > 0)
        {
            Audio.MasterVolume -= VolumeStep;
            yield return Def.Time.SECOND_0_1;
        }
    }

    private IEnumerator HandOver(float originAudioVolume)
    {
        yield return Wait.Seconds(SHOW_DURACATION);
        yield return FadeOut();
        ChapterProcessViewManager.Instance!.ChangeLevelMask.Active = true;
        ChapterManager.Instance.IsNewChapter = false;
        var old = LevelManager.Instance.GetNowLevel();
        Main.Instance!.LoadCurrentLevel();
        Hide();
        VituralInputManager.Instance?.IsViewHide = false;
        yield return Wait.Until(() => !Global.Init!.IsFadingOut);

        // It stays if the new one can't be loaded.
        yield return Wait.Until(() => !Is.Alive(old) || Global.Init!.IsLevelShown);
        if (originAudioVolume > 0)
            Audio.MasterVolume = originAudioVolume;
    }
}
