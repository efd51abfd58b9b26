/*
 * Tests how talks run: typing, choices, queued talks, what is remembered over a reload, the
 * notebook, and the people who take part. Each test uses the session in e, opened at the mail
 * quay, and either walks up to someone or pushes an event that starts the talk. Settle plays a
 * talk to its end, collects the lines in a list and takes the answers in order. Several tests add
 * small dialogs and events of their own, and others compare with a stored transcript. Dispose ends
 * each test by checking that the session met no errors.
 */
using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

public sealed class ConversationTests : IDisposable
{
    private const int MeetsPell = 31, PellsFirstLine = 11010101;

    private readonly HeadlessSession e = Start().In(MailQuay);

    /// <summary>
    /// Looked up at each use, because it belongs to the talk that is open at that moment; there
    /// must be one.
    /// </summary>
    private static Conversation Bubble => Talk!.Object.GetBelow<Conversation>()!;

    public void Dispose()
    {
        // The errors are read while the session lives and judged only after it is disposed, so a
        // failing check does not leave the session open.
        var failures = e.Errors();
        e.Dispose();
        Assert.Empty(failures);
    }

    [Theory]
    [InlineData(0, "pell_to_the_payer")]
    [InlineData(1, "pell_to_the_inspector")]
    public void PellRemembersHerAnswerOverAReload(int answer, string transcript)
    {
        var said = new List<string>();
        e.At(4.6f).Do("Talk").Settle(said, answer);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(4);
        // No answer is given this time: the lines must follow from the one she gave before the
        // reload. Both talks go into the same list and are compared as one transcript.
        e.At(3.6f).Do("Talk").Settle(said);
        Assert.Equal(Transcripts.Read(transcript), said);
        // She was put at 3.6, and the talk moved her to 3.25, to Pell's left, with Pell turned
        // towards her.
        Assert.Equal((3.25f, LevelEdit.MoveDirection.Left), (Ida.GetPosition().X, Need("Pell").Need<NPCBase>().MyPathAnimator.Direction));
        Assert.Equal(2, e.Sounds.Count(sound => sound.Name == "voice_pell"));
    }

    [Fact]
    public void APressHurriesALineAndNoneSkipsOrChoosesByAccident()
    {
        e.Push(MeetsPell).Press("e");
        // The first press only completes the line that was being typed; the talk stays where it
        // was.
        Assert.Equal((PellsFirstLine, false), (Talk!.CurrentDialog!.ID, Bubble.IsTyping));
        e.Press("e").RunUntil(() => !Bubble.IsTyping);
        e.Press("e");
        // Three presses in all have moved the talk on by a single line.
        Assert.Equal(PellsFirstLine + 1, Talk.CurrentDialog.ID);

        // Far more presses than there are lines, so they run into the question, which must still
        // have nothing in focus afterwards.
        for (var i = 0; i < 20; i++)
            e.Press("e");
        Assert.Equal(-1, Choice!.FocusIndex);
        e.Press("escape").Click(Need("TalkTip2"));
        e.Run(4);
        Assert.Equal((EventState.state2, null), (StateOf(30), Choice));
    }

    [Fact]
    public void ADoubleClickShowsALineAndLeavesItThere()
    {
        e.Push(MeetsPell).RunSeconds(0.3);
        for (var clicks = 0; clicks < 2; clicks++)
        {
            // Two clicks 0.05 seconds apart: the first completes the line, and the second must not
            // be taken as a wish to go on.
            e.Mouse.Click();
            e.RunSeconds(0.05);
        }
        Assert.Equal((PellsFirstLine, false), (Talk!.CurrentDialog!.ID, Bubble.IsTyping));
    }

    [Fact]
    public void ATalkThatComesDuringAnotherWaitsAndBothPushWhatFollowsThem()
    {
        DataConfigContainer.Tables.Dialog.AddRange([new() { ID = 1, Text = 11010103, EventId = [101] }, new() { ID = 2, Text = 11010107, EventId = [103] }]);
        AddRows(new() { ID = 100, ViewDialog = 1 }, new() { ID = 101 }, new() { ID = 102, ViewDialog = 2 }, new() { ID = 103 });
        var said = new List<string>();
        // The second event comes before anything of the first talk is read. Both lines are said,
        // and the follower of each talk fires once.
        e.Push(100).Push(102).Settle(said);
        Assert.Equal((2, 1, 1), (said.Count, Triggers(101), Triggers(103)));
    }

    [Fact]
    public void AskedQuestionsLeaveTheListAndTheLastEndsTheTalk()
    {
        DataConfigContainer.Tables.Dialog.AddRange(
        [
            new() { ID = 1, Text = 11010103, Npcid = 11000002, NextId = [2, 3], IsReadEventID = [101] },
            new() { ID = 2, FlagText = 11010104, SetRead = [2], NextId = [4] },
            new() { ID = 3, FlagText = 11010105, SetRead = [3], NextId = [5] },
            new() { ID = 4, Text = 11010107, Npcid = 11000002, NextId = [1] },
            new() { ID = 5, Text = 11010142, Npcid = 11000003, NextId = [1] },
        ]);
        AddRows(new() { ID = 100, ViewDialog = 1 }, new() { ID = 101 });
        var said = new List<string>();
        // The answers are places in the list as it stands: 1 picks the second question, and then 0
        // picks the one that remains.
        e.Push(100).Settle(said, 1, 0);
        Assert.Equal(Transcripts.Read("two_questions"), said);

        // With both questions asked, the talk opens and ends without a word, but its closing event
        // still fires, for the second time.
        e.Push(100).Settle(said = []);
        Assert.Equal((0, 2), (said.Count, Triggers(101)));
    }

    [Fact]
    public void TheNotebookKeepsEachLineOnceAndStopsTime()
    {
        // Event 44 is pushed twice, so its lines would be there double if the notebook did not
        // tell them apart.
        e.Push(MeetsPell).Settle().Push(44).Settle().Push(44).Settle().Press("tab", "e").UntilShown("Notebook/View");
        var lines = Need("Notebook/View").AllBelow<NoteBookItemView>();
        Assert.Equal((8, 0), (lines.Count, Clock.TimeScale));
        Assert.Equal("<color=#FFFD6B>Ida Marl</color>: You are standing outside it.", lines[1].TargetText.Content);
        var reader = new Reader(e);
        reader.Read(Need("Notebook/View"));
        reader.HasNoComplaint();
        e.Press("escape");
        // The first escape closes only the notebook. Time still stands, and it takes the second
        // one before she can walk again.
        Assert.Equal((false, 0), (IsShown("Notebook/View"), Clock.TimeScale));
        Assert.True(e.Press("escape").Settle().WalkTo(13).Errors() is []);
    }

    [Fact]
    public void PimWalksHisRoundAndStopsToTalk()
    {
        var pim = Need("Pim");
        // Waits until he is at 4 and then until he has passed 4.3, so that he is certainly walking
        // when she speaks to him.
        e.RunUntil(() => pim.Position.X == 4);
        e.RunUntil(() => pim.Position.X > 4.3f);
        e.At(4, 2.06f).Do("Talk").Settle();
        var stoppedAt = pim.Position.X;
        e.RunSeconds(10);
        // Ten seconds after the talk he still stands where it stopped him.
        Assert.Equal((stoppedAt, 1), (pim.Position.X, Triggers(44)));
    }

    [Fact]
    public void TheMovieHasItsOwnCameraAndEndsWithoutAKey()
    {
        Global.Init!.ChangeScene(KnuckleLight, true, new(13.4f, 0, 0));
        e.RunUntil(() => Talk is not null);
        // While the film runs, one request for the bars is open and saving is not allowed.
        Assert.Equal((true, 1, false), (Camera.Main == MovieScenesManager.MovieCamera, ScreenMaskManager.Instance!.ShowFilmCount, AutoSaveArchive.CanSave()));
        // No key is pressed, so the film has to reach its end by itself within these frames.
        e.RunUntil(() => IsFree, maxFrames: 1200);
        Assert.Equal((true, 0), (Camera.Main == MovieScenesManager.MainCamera, ScreenMaskManager.Instance.ShowFilmCount));
        e.RunUntil(() => MissionModel.Instance.HasMission(11030001));
    }

    [Theory]
    [InlineData(MeetsPell, 0.5, 0)]
    [InlineData(MeetsPell, 0, 12)]
    [InlineData(37, 0.8, 0)]
    [InlineData(76, 0.2, 0)]
    [InlineData(76, 4.5, 0)]
    [InlineData(52, 0.6, 0)]
    [InlineData(42, 0.2, 0)]
    public void AReloadInTheMiddleLeavesHerFree(int evtId, double after, int presses)
    {
        // With 0 presses the list of keys is empty, and the reload comes after the given time
        // alone.
        e.Push(evtId).Press([.. Enumerable.Repeat("e", presses)]).RunSeconds(after);
        Assert.False(IsFree);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(6);
        e.Settle();
        // The bars must be given back and saving allowed again, whatever was cut off; a leftover
        // of either would last for the rest of the game.
        Assert.Equal((0, true), (ScreenMaskManager.Instance!.ShowFilmCount, AutoSaveArchive.CanSave()));
        Assert.True(IsShown("TouchControls/Pause") && VituralInputManager.Instance!.PauseButton.IsCanClicked);
        e.WalkTo(13);
    }

    [Fact]
    public void SheHasAFaceForEachMoodInAllThatSheWears()
    {
        var moods = DataConfigContainer.Tables.Dialog.Where(static line => line.IsRole).Select(static line => line.IconPath).Distinct().ToList();
        Assert.NotEmpty(moods);

        // Nobody speaks while she struggles.
        foreach (var clothes in Enum.GetValues<RoleClothes>().Except([RoleClothes.QTE]))
        {
            Ida.ChangeClothes(clothes);
            // A portrait that is missing altogether is named "Unknown" here, so it fails just like
            // one that the game itself calls that.
            Assert.All(moods, mood => Assert.DoesNotContain("Unknown", Conversation.Portrait(mood)?.Name ?? "Unknown"));
        }
    }

    [Fact]
    public void QuistAnswersEachQuestionOnceAndStillHasAWordWhenNoneIsLeft()
    {
        const int quistIsAsked = 11002415;
        var said = new List<string>();
        // All five talks go into one list, so the transcript shows both the questions running out
        // and what he says after that.
        for (var talks = 0; talks < 5; talks++)
            e.Push(quistIsAsked).Settle(said);
        Assert.Equal(Transcripts.Read("quists_questions"), said);
    }
}
