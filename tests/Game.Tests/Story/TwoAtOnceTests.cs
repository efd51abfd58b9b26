/*
 * Lets two things claim the screen or the keys at once, such as a talk over a picture or a menu
 * before a puzzle, and checks which one waits and which has the keys afterwards. Where the story
 * has to act, a test adds event rows of its own with AddRows and pushes them. Interrupt is the
 * shared step: it starts a talk over whatever the test has opened and, unless told otherwise,
 * reads it to its end.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

/// <summary>Something wants the screen while something else has it.</summary>
public sealed class TwoAtOnceTests
{
    private const int First = 900000, Second = 900001, Remark = 11062152;

    [Fact]
    public void WhatTheStoryOpensWaitsForTheMenuThatWasQuicker()
    {
        const int Darts = 12004600;
        using var e = Start().In(MailQuay);
        AddRows(new EventExDefine { ID = First, StartSmallGame = Darts });
        // Pushed without running the game in between, so that the menu key comes before the puzzle
        // is up.
        NewEventListener.Push(First);
        e.Press("tab").RunSeconds(1);
        Assert.False(PuzzlePlaying.IsOpen);
        // The second press closes the menu, and only then may the puzzle appear.
        PuzzleTests.Leave(e.Press("tab").UntilPuzzle());
        e.Settle();
        Assert.False(IsShown("UserOperView/Function/Function"));
    }

    [Fact]
    public void NobodySpeaksOnceTheGameIsLost()
    {
        const int IsLost = 11000076;
        using var e = Start().In(MailQuay);
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        AddRows(new EventExDefine { ID = First, FailureID = IsLost, TriggerEventList = { Second } }, new EventExDefine { ID = Second, ViewDialog = Remark });
        // Second hangs on the same row as the failure, so its talk would come now if the lost game
        // did not hold it back.
        e.Push(First).RunSeconds(1.2);
        Assert.Null(Talk);
        e.Press("return").RunSeconds(3);
        e.Settle();
        // Looked at again after the return key, since the talk could also come late.
        Assert.Equal(0, Triggers(Second));
    }

    [Fact]
    public void ATalkOverAPictureGivesItTheKeysBack()
    {
        using var e = Start().In(MailQuay);
        ImageTextHintManager.Instance!.OpenImage(Templates.Make(Resources.Load<Template>("things/barge_papers/thing")!, LevelManager.Instance.GetNowLevel()!).GetBelow<UIImage>());
        Interrupt(e);
        // The picture closes only if the key reaches it again after the talk.
        e.Press("escape").Settle();
        Assert.Null(ImageTextHintManager.Instance.CurOpenImage);
    }

    [Fact]
    public void ATalkOverAnInvestigationGivesItTheKeysBack()
    {
        const int Chest = 11067000;
        using var e = Start().In(MailQuay);
        InquirySystemManager.Instance!.OpenInquiryByID(Chest);
        e.RunSeconds(0.7);
        InquiryTests.Read(e);
        Interrupt(e);
        Assert.True(InquirySystemManager.Instance.IsPlayable);
        e.LeaveForGood().Settle();
        Assert.False(InquirySystemManager.Instance.IsShown);
    }

    [Fact]
    public void APuzzleThatEndsUnderATalkClosesItselfAndNotTheTalk()
    {
        const int Darts = 12004600;
        using var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(Darts);
        // The talk is left unread, so it still lies over the puzzle when that closes.
        Interrupt(e.ReadLines(), reads: false);
        LittleGameViewEx.ClosePuzzle();
        e.Run(2);
        Assert.False(PuzzlePlaying.IsOpen);
        Assert.NotNull(Talk);
        e.Settle();
    }

    [Fact]
    public void AReloadUnderTheCardOfAGearGivesHerTheKeys()
    {
        using var e = Start().In(MailQuay);
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        e.GainGear().RunSeconds(0.2);
        // Makes sure that the card is still up, or the reload would prove nothing.
        Assert.True(CaseReductionManager.Instance!.TipsView.Object.Active);
        e.LoseLevel(isReload: true);
    }

    [Fact]
    public void ATalkOverAnOpenWiringBoxGivesItTheKeysBack()
    {
        using var e = Start().In(PowerHouse);
        // The panel is inactive until it is opened, so inactive ones must be searched too.
        var panel = LevelManager.Instance.GetNowLevel()!.AllBelow<WiringBoxOperUI>(inactiveToo: true)[0];
        panel.Open();
        Interrupt(e);
        Assert.True(InputControl.HasKeys(panel.Object));
        e.RunSeconds(0.5);
        e.Press("escape").Settle();
        Assert.False(panel.Object.Active);
    }

    [Fact]
    public void APuzzleOfALevelGoesWithItsLevel()
    {
        using var e = Start().In(TramStreet).At(19.25f).Do("Examine");
        // An open puzzle forbids saving. That saving is allowed again after the level has gone
        // shows that the puzzle went with it.
        Assert.False(AutoSaveArchive.CanSave());
        e.LoseLevel(isReload: false);
        Assert.True(AutoSaveArchive.CanSave());
    }

    [Fact]
    public void TheHornDoesNotSoundOnUnderAPage()
    {
        const int FogHorn = 12005900;
        using var e = Start().In(MailQuay);
        Solution.Of(FogHorn).Prepare();
        LittleGameManager.Instance.OpenGame(FogHorn);
        e.RunSeconds(3);
        e.ReadLines().Keys.Hold("e");
        e.RunSeconds(1);
        var horn = Shown<AcousticSpectrumOperView>().Single();
        Assert.True(horn.IsSounding);
        e.Press("h").RunSeconds(0.5);
        // Released while the page is still open, so that a held key cannot sound the horn again
        // once it closes.
        e.Keys.Release("e");
        e.Press("escape").RunSeconds(1);
        Assert.False(horn.IsSounding);
    }

    [Fact]
    public void WhatSheIsGivenMeanwhileDoesNotEndAMachinesAsking()
    {
        const int MoleKey = 11010001, Form = 11000001;
        using var e = Start().In(MailQuay);
        ItemManager.Instance.GainItem(MoleKey, 1);
        AddRows(new EventExDefine { ID = First, LinkItem = { Form }, LinkItemCount = { 1 } });
        // Stays 0 until the request is answered, so the check below fails if Form ends the asking
        // or is taken as the answer.
        var used = 0;
        new LevelEdit.ItemRequest().Ask([MoleKey], [], item => used = item);
        e.RunSeconds(0.5);
        e.Push(First).UseItem(MoleKey).Settle();
        Assert.Equal(MoleKey, used);
    }

    private static void Interrupt(HeadlessSession e, bool reads = true)
    {
        AddRows(new EventExDefine { ID = First, ViewDialog = Remark });
        e.Push(First).RunSeconds(0.5);
        // Without this a talk that never came would let the callers pass.
        Assert.NotNull(Talk);
        if (!reads)
            return;
        e.ReadLines().RunSeconds(0.5);
        // The talk is over by now, so she is kept busy by what lay under it, which must still be
        // open.
        Assert.False(IsFree);
    }
}
