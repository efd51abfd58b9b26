/*
 * Checks that what is heard belongs to what is on the screen while levels, chapters, films and
 * small games take over from each other. Some tests note what sounded before a change and look for
 * it afterwards, using the session's list of sounds or the playing sources. The others leave it to
 * IsAlone, which steps the game and checks what is heard after each frame.
 */
using Duskwharf.Tests.Story.Roads;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Levels;

/// <summary>What is heard while one place goes and the next one comes.</summary>
public sealed class HeardTests
{
    /// <param name="chapter">Its place in the story, from 1.</param>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public void APlaceIsSilentUntilItIsSeenButForWhatGoesOnInIt(int chapter)
    {
        using var e = Road.To(chapter).Open();
        var wrong = new List<string>();
        foreach (var level in DataConfigContainer.Tables.Level)
        {
            Global.Init!.ChangeLevel(level.ID, false, new(9999, 9999, 0));
            e.RunUntil(static () => !Global.Init!.IsFadingOut);
            // Taken when the old place has faded out. Sounds beyond this count were started in the
            // dark, before the new level was shown.
            var heard = e.Sounds.Count;
            e.RunUntil(static () => Global.Init!.IsLevelShown, maxFrames: 600);
            var early = e.Sounds.Skip(heard).Where(static sound => sound.From.StartsWith("LevelRoot")).ToList();
            e.RunSeconds(1);

            var lasting = Shown<AudioSource>().Where(static source => source is { IsPlaying: true, Loop: true }).Select(static source => source.Object.Path).ToHashSet();
            // An early sound is allowed only if it loops and its source is still looping a second
            // after the level is seen. One that plays once, or a loop that has stopped by then, is
            // reported.
            wrong.AddRange(early.Where(sound => !sound.Loops || !lasting.Contains(sound.From)).Select(sound => $"{level.Resource}: {sound.Name} of {sound.From}"));
            e.Settle();
        }
        Assert.Empty(wrong);
    }

    [Fact]
    public void WhatHappensInTheDarkIsHeard()
    {
        using var e = Start().ToLevel();
        Assert.Single(e.Sounds, static sound => sound.Name.EndsWith("falling"));
    }

    [Theory]
    [InlineData(2104)]
    [InlineData(3101)]
    [InlineData(4000)]
    [InlineData(5001)]
    public void WhatSoundedInTheChapterBeforeEndsUnderTheCard(int next)
    {
        using var e = Start().In(KnuckleLight);
        e.RunSeconds(3);
        // Source and clip are kept together, because a source may go on with another clip. Only
        // the same source still playing the same clip is a failure below.
        var before = Shown<AudioSource>().Where(static source => source is { IsPlaying: true, Loop: true }).Select(static source => (Source: source, source.Clip)).ToList();
        Assert.Contains(before, static sound => sound.Clip!.Name == "music_light");

        ChapterManager.Instance.LoadChapter(next);
        // The volume is up at the start, so without first waiting for silence the second wait
        // would be over at once, before the change.
        e.RunUntil(static () => Audio.MasterVolume == 0, maxFrames: 600);
        e.RunUntil(static () => Audio.MasterVolume > 0, maxFrames: 1200);
        Assert.DoesNotContain(before, static sound => Is.Alive(sound.Source) && sound.Source.IsPlaying && sound.Source.Clip == sound.Clip);
    }

    /// <summary>The film before them is skipped, or watched to its end.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheCreditsAndTheLastFilmHaveTheirOwnTuneAlone(bool isWatched)
    {
        const int Film = 900, Ends = 901;
        using var e = Start();
        e.ToMenu();
        // Two events made for this test: the first plays the film and names the second as the one
        // that follows it, and the second ends the chapter.
        AddRows(new EventExDefine { ID = Film, VideoName = "EndVideo", VideoOverEvent = Ends }, new EventExDefine { ID = Ends, IsChapterEnd = true });
        e.In(MailQuay);
        PlayerSys.Instance.Archive!.CurrentChapterID = 5001;
        e.Push(Film).RunSeconds(1);
        e.Press(isWatched ? [] : ["escape", "escape"]);
        // First the time until the credits roll, then five seconds of them. The tune has to be
        // heard in both stretches.
        IsAlone(e, "music_title", static () => ProductionStaffViewAuto.Instance!.IsRolling);
        IsAlone(e, "music_title", seconds: 5);
    }

    [Theory]
    [InlineData(11042001, "ambience_rain")]
    [InlineData(11134001, "ambience")]
    public void NothingOfThePlaceThatSheHasLeftIsHeardInAMovie(int movie, string own)
    {
        using var e = Road.To(2).Open();
        MovieScenesManager.ChangeToMovieScene(movie);
        // The check begins only when the movie is there, as the old level may sound until then.
        e.RunUntil(static () => Shown<LevelMovie>().Any());
        IsAlone(e, own, seconds: 2);
    }

    [Theory]
    [InlineData(12006000)]
    [InlineData(12006100)]
    [InlineData(12006500)]
    [InlineData(12007000)]
    public void NothingOfTheBarIsHeardAtItsCabinet(int game)
    {
        using var e = Start().In(DryAnchor);
        LittleGameManager.Instance.OpenGame(game);
        e.ReadLines().Press("e", "e");
        IsAlone(e, game == 12006500 ? "music_puzzle" : "tune_loop", seconds: 1);
    }

    /// <summary>
    /// Fails if a sound of the level or of its music is heard in any frame, or if the tune called
    /// own is never heard. With isOver it ends as soon as that is true, and fails if the time runs
    /// out first; without it, it listens for all the seconds.
    /// </summary>
    private static void IsAlone(HeadlessSession e, string own, Func<bool>? isOver = null, float seconds = 60)
    {
        var isHeard = false;
        for (var end = Clock.RealNow + seconds; Clock.RealNow < end && isOver?.Invoke() != true; e.Step())
        {
            Assert.DoesNotContain(e.Heard, static sound => sound.From.StartsWith("LevelRoot") || sound.From.StartsWith("AudioRoot/Music"));
            isHeard |= e.Heard.Any(sound => sound.Name == own);
        }
        Assert.True(isHeard && isOver?.Invoke() != false);
    }
}
