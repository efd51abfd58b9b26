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
            var heard = e.Sounds.Count;
            e.RunUntil(static () => Global.Init!.IsLevelShown, maxFrames: 600);
            var early = e.Sounds.Skip(heard).Where(static sound => sound.From.StartsWith("LevelRoot")).ToList();
            e.RunSeconds(1);

            var lasting = Shown<AudioSource>().Where(static source => source is { IsPlaying: true, Loop: true }).Select(static source => source.Object.Path).ToHashSet();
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
        var before = Shown<AudioSource>().Where(static source => source is { IsPlaying: true, Loop: true }).Select(static source => (Source: source, source.Clip)).ToList();
        Assert.Contains(before, static sound => sound.Clip!.Name == "music_light");

        ChapterManager.Instance.LoadChapter(next);
        e.RunUntil(static () => Audio.MasterVolume == 0, maxFrames: 600);
        e.RunUntil(static () => Audio.MasterVolume > 0, maxFrames: 1200);
        Assert.DoesNotContain(before, static sound => Is.Alive(sound.Source) && sound.Source.IsPlaying && sound.Source.Clip == sound.Clip);
    }
}
