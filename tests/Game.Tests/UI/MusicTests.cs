/*
 * Follows the one music source through changes of piece, fades, stops and puzzles. The session
 * starts at the title, so its music is already playing when a test begins. Tests call AudioManager
 * or raise its events, let time pass and then read clip and volume; the waits are chosen to land
 * in the middle of a fade or after its end.
 */
namespace Duskwharf.Tests.UI;

public sealed class MusicTests : IDisposable
{
    private const int Title = AudioListenerDestroyer.TitleMusic, Quay = 9100104;

    private readonly HeadlessSession e = Playing.Start().ToMenu();

    private static AudioManager Manager => AudioManager.Instance!;
    private static AudioSource Source => Playing.Need("AudioRoot/Music").Need<AudioSource>();

    public void Dispose() => e.Dispose();

    [Fact]
    public void OnePieceFadesOutBeforeTheNextFadesIn()
    {
        e.RunSeconds(2);
        Manager.PlayMusic(Quay);
        e.RunSeconds(0.75);
        Assert.Equal("music_title", Source.Clip!.Name);
        // Half-way through fading out: the old piece is still on, at about half its volume.
        Assert.InRange(Source.Volume, 0.4f, 0.55f);
        e.RunUntil(() => Source.Clip.Name == "music_quay");
        Assert.InRange(Source.Volume, 0, 0.1f);
        e.RunSeconds(2);
        // Asking for the piece that is already playing must not start another fade.
        Manager.PlayMusic(Quay);
        e.RunSeconds(0.5);
        Assert.Equal(1, Source.Volume);

        Manager.PlayLastMusic();
        e.RunSeconds(4);
        Assert.Equal((Title, "music_title", 1), (Manager.GetNowMusicType(), Source.Clip.Name, Source.Volume));
        Manager.QuickStopMusic();
        e.RunSeconds(0.4);
        Assert.False(Source.IsPlaying);

        Manager.PlayLastMusic();
        Assert.Equal(Title, Manager.GetNowMusicType());
    }

    [Fact]
    public void AChangeOfMusicIsNotHeldUpByAPuzzleThatHasJustClosed()
    {
        Manager.ReduceBGMVolume();
        e.RunSeconds(2);
        // Under a puzzle the music is silent but goes on playing.
        Assert.Equal((true, 0), (Source.IsPlaying, Source.Volume));
        Manager.IncreaseBGMVolume();
        // Too short for the volume to come back, so the new piece is asked for during the rise. It
        // must still take over, even with the volume taken down again a second later.
        e.RunSeconds(0.4);
        Manager.PlayMusic(Quay);
        e.RunSeconds(1);
        Manager.ReduceBGMVolume();
        e.RunSeconds(3);
        Assert.Equal(("music_quay", 0), (Source.Clip!.Name, Source.Volume));
        Manager.IncreaseBGMVolume();
        e.RunSeconds(2);
        Assert.Equal(1, Source.Volume);
    }

    [Fact]
    public void WhatFallsSilentUnderAPuzzleSoundsInFullWhenItComesBack()
    {
        var rain = e.Make("""<object><AudioSource volume="0.5"/><AudioController changeSpeed="1"/></object>""");
        EventDispatcher.TriggerEvent(GameEvent.Audio.ReduceListenAudioVolume);
        // Switched off while silenced, the rain is inactive when the call to restore comes. Two
        // frames after its return it must be at its own 0.5, with no slow rise.
        rain.Active = false;
        EventDispatcher.TriggerEvent(GameEvent.Audio.RestoreListenAudioVolume);
        rain.Active = true;
        e.Run(2);
        Assert.Equal(0.5f, rain.Need<AudioSource>().Volume);
    }

    [Fact]
    public void WhatIsMissingIsNamedAndTheMusicPlaysOn()
    {
        Manager.PlayMusic(404);
        Manager.PlaySound(AudioType.Drink);
        e.RunSeconds(2);
        // Two warnings for each missing thing, in the order of the calls; the title's music is
        // left alone.
        string[] expected = ["GetAudioByID failed, ID: 404", "没有找到音乐配置文件: 404", "GetAudioByType failed, Type: Drink", "没找到音效配置: Drink"];
        Assert.Equal(expected, e.Log.Entries.Where(entry => entry.Kind == LogKind.Warning).Select(entry => entry.Text));
        Assert.Equal((true, 1), (Source.IsPlaying, Source.Volume));
    }

    [Fact]
    public void TheListenerPassesToThePlayerAndTheTitleGetsItsMusicBack()
    {
        e.Press("return").UntilLevelIsSeen().RunSeconds(3);
        Assert.Equal(("music_quay", 1f), (Source.Clip!.Name, Audio.MasterVolume));
        // The listener must have left the audio root by the time she is in the level.
        Assert.Null(Playing.Need("AudioRoot").Get<AudioListener>());

        Main.Instance!.BackToStartScene();
        e.UntilShown("Title/LoginButtons").RunSeconds(2);
        Assert.Equal(("music_title", true, 1), (Source.Clip!.Name, Source.IsPlaying, Source.Volume));
        Assert.Empty(e.Errors());
    }
}
