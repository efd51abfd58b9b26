/*
 * Checks playback at two levels. Tests with an AudioSource step through frames and read e.Sounds,
 * where the sounds that were really begun are listed. Tests with a Mixer and Voices fill arrays
 * with sound themselves and compare the samples. A voice becomes ready in its own time, so these
 * wait for it, or mix until something sounds, before they compare.
 */
namespace Engine2D.Tests;

public sealed class AudioTests : EngineTest
{
    private readonly AudioSource source;

    public AudioTests() => source = e.Make("""<object><AudioListener/><AudioSource clip="ui_confirm"/></object>""").Need<AudioSource>();

    [Fact]
    public void ADisabledSourceStaysSilent()
    {
        source.Enabled = false;
        source.Play();
        Assert.False(source.IsPlaying);
        Assert.Empty(e.Sounds);
    }

    [Fact]
    public void AClipPlaysForItsLengthInRealTimeLessThePauses()
    {
        // Sounds must not follow the game's clock, so it stands still for the whole test.
        Clock.TimeScale = 0;
        source.Play();
        source.Pause();
        e.RunSeconds(2);
        Assert.False(source.IsPlaying);
        source.Resume();
        // Setting the clip that is already there must not stop the sound.
        source.Clip = source.Clip;
        // The two paused seconds do not count. RunUntil gives frames, 60 to a second, and the
        // tolerance is a little more than one of them.
        Near(source.Clip!.Length, e.RunUntil(() => !source.IsPlaying) / 60f, 0.02f);
        Assert.Equal("ui_confirm", Assert.Single(e.Sounds).Name);
    }

    [Fact]
    public void StoppingEndsTheOneShotsToo()
    {
        source.PlayOnce(source.Clip);
        Assert.True(source.IsPlaying);
        source.Stop();
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void TheSameSoundFromSeveralPlacesAtOnceIsHeardOnce()
    {
        var other = e.Make("""<object><AudioSource clip="ui_confirm"/></object>""").Need<AudioSource>();
        source.Play();
        other.Play();
        // The second source counts as playing although its sound is left out.
        Assert.True(other.IsPlaying);
        e.Step();
        // One frame later is still too close to the first sound. After three more frames the clip
        // is heard again.
        source.PlayOnce(source.Clip);
        e.Step();
        Assert.Single(e.Sounds);
        e.Run(3);
        other.Play();
        e.Step();
        Assert.Equal(2, e.Sounds.Count);
    }

    [Fact]
    public void WhatIsHiddenAgainInTheFrameInWhichItWasMadeIsNotHeard()
    {
        var thing = e.Make("""<object><AudioSource clip="ui_confirm" playOnActivate="true"/></object>""");
        // A sound asked for by activation begins only in the step, so hiding the object before
        // that takes it back.
        thing.Active = false;
        e.Step();
        Assert.Empty(e.Sounds);
        thing.Active = true;
        e.Step();
        Assert.Single(e.Sounds);

        // What has begun is not broken off.
        thing.Active = false;
        Assert.True(Audio.IsPlaying(source.Clip!));
    }

    [Theory]
    [InlineData("ui_confirm")]
    [InlineData("ambience_quay")]
    public void ALoopRepeatsToTheSampleAndFadesWhenStopped(string name)
    {
        var clip = Resources.Load<AudioClip>(name)!;
        var voice = new Voice(clip) { Loops = true };
        var mixer = new Mixer(e.World.Mailbox) { MasterVolume = 1 };
        mixer.Add(voice);
        SpinWait.SpinUntil(() => voice.IsReady);
        // Long enough for one whole pass and 4000 frames of the next.
        var sound = new Vector2[clip.Frames + 4000];
        mixer.Mix(sound);
        // Without this check two stretches of silence would pass as equal below.
        Assert.Contains(sound[2000..4000], frame => frame != Vector2.Zero);
        // The last 2000 frames lie exactly one clip length after frames 2000 to 4000. One sample
        // too many or too few at the seam would shift them.
        Assert.Equal(sound[2000..4000], sound[^2000..]);

        voice.IsStopped = true;
        mixer.Mix(sound);
        // A stopped voice still sounds at frame 10, so it does not break off, but it is silent by
        // frame 2000.
        Assert.NotEqual(Vector2.Zero, sound[10]);
        Assert.DoesNotContain(sound[2000..], frame => frame != Vector2.Zero);
    }

    [Theory]
    [InlineData("ui_confirm", 0.1f)]
    [InlineData("ambience_quay", 21.3f)]
    [InlineData("ambience_street", 29.7f)]
    public void ALoopThatBeginsInTheMiddleGoesOnAndRepeatsWhole(string name, float from)
    {
        var clip = Resources.Load<AudioClip>(name)!;
        var whole = Mixed(0);
        var late = Mixed(from);
        var (start, soundsFully) = ((int)(from * clip.Rate), 2000);
        // The first 2000 frames are left out, as a voice is not at its full level from the start.
        // The rest runs past the end of the clip, so the second pass must begin at 0 and not at
        // the late start.
        for (var i = soundsFully; i < clip.Frames; i++)
            Assert.InRange(Vector2.Distance(whole[start + i], late[i]), 0, 0.0001f);

        Vector2[] Mixed(float from)
        {
            var voice = new Voice(clip, from) { Loops = true };
            var mixer = new Mixer(e.World.Mailbox) { MasterVolume = 1 };
            mixer.Add(voice);
            SpinWait.SpinUntil(() => voice.IsReady);
            // Twice the clip, so that start + i stays inside even for the latest start.
            var sound = new Vector2[clip.Frames * 2];
            mixer.Mix(sound);
            return sound;
        }
    }

    [Fact]
    public void SpeakersThatComeLaterSoundWhatPlaysAlready()
    {
        const int Frames = 4000, SoundsFully = 2000;
        source.Clip = Resources.Load<AudioClip>("ambience_quay");
        source.Loop = true;
        source.Play();
        e.RunSeconds(3);
        // After three seconds of play, a new mixer given what sounds now must match a voice begun
        // at second 3, sample for sample.
        var (late, whole) = (Mixed(Audio.SoundOn), Mixed(mixer => mixer.Add(new Voice(source.Clip!, from: 3) { Loops = true })));
        Assert.Equal(whole, late);

        static Vector2[] Mixed(Action<Mixer> add)
        {
            var (mixer, sound) = (new Mixer(World.Current.Mailbox) { MasterVolume = 1 }, new Vector2[Frames]);
            add(mixer);
            // Until the voice is ready the blocks are silent. Both sides keep their first block
            // with sound, so the two can be compared.
            while (!Array.Exists(sound, static frame => frame != Vector2.Zero))
                mixer.Mix(sound);
            return sound[SoundsFully..];
        }
    }

    [Fact]
    public void APausedMixerFallsSilentAndGoesOnFromThere()
    {
        // A tenth of a second and a few frames more: one block of this length is enough to fall
        // silent or to come back.
        const int Fade = Mixer.Rate / 10 + 100;
        var (expected, sound) = (new Vector2[4 * Fade], new Vector2[4 * Fade]);
        Playing().Mix(expected);
        var mixer = Playing();
        mixer.Mix(sound.AsSpan(0, Fade));
        mixer.IsPaused = true;
        mixer.Mix(sound.AsSpan(Fade, Fade));
        var silence = new Vector2[Mixer.Rate];
        mixer.Mix(silence);
        Assert.DoesNotContain(silence, frame => frame != Vector2.Zero);
        mixer.IsPaused = false;
        mixer.Mix(sound.AsSpan(2 * Fade));
        // The block that fades out still moves the voice on by its whole length, but the silent
        // second does not. So the last quarters match; the third is left out, since the sound is
        // only returning there.
        Assert.Equal(expected[^Fade..], sound[^Fade..]);

        Mixer Playing()
        {
            var voice = new Voice(Resources.Load<AudioClip>("ambience_quay")!) { Loops = true };
            var mixer = new Mixer(e.World.Mailbox) { MasterVolume = 1 };
            mixer.Add(voice);
            SpinWait.SpinUntil(() => voice.IsReady);
            return mixer;
        }
    }

    [Fact]
    public void ManyLoudSoundsAtOnceAreTurnedDownAndNotCutOff()
    {
        const int Voices = 20;
        var clip = Resources.Load<AudioClip>("horn_long")!;
        var alone = Mixed(clip, 1);
        var together = Mixed(clip, Voices);
        // Twenty equal voices together stay just below full level, where a plain sum would be cut
        // off at 1.
        Assert.InRange(together.Max(frame => Math.Abs(frame.X)), 0.9f, 0.99f);

        // The shape of the wave survives: it follows the quiet one, by a factor that hardly changes within a wave.
        var middle = clip.Rate;
        // Starts one second into the clip. Quiet samples are skipped, because dividing by nearly
        // nothing would make the factors meaningless.
        var factors = Enumerable.Range(middle, 200).Where(i => Math.Abs(alone[i].X) > 0.02f).Select(i => together[i].X / alone[i].X).ToList();
        Assert.InRange(factors.Max() / factors.Min(), 1, 1.1f);

        Vector2[] Mixed(AudioClip clip, int voices)
        {
            var mixer = new Mixer(e.World.Mailbox) { MasterVolume = 1 };
            foreach (var voice in Enumerable.Range(0, voices).Select(_ => new Voice(clip)))
            {
                mixer.Add(voice);
                // Each voice is ready before the mixing begins, so they sound in step and add up
                // fully.
                SpinWait.SpinUntil(() => voice.IsReady);
            }
            var sound = new Vector2[clip.Frames];
            mixer.Mix(sound);
            return sound;
        }
    }

    [Fact]
    public void ABrokenFileIsNamed()
    {
        e.AddFile("audio/noise.ogg", "this is no sound");
        Assert.Null(Resources.Load<AudioClip>("noise"));
        Assert.Contains("audio/noise.ogg", Assert.Single(Errors()));
    }
}
