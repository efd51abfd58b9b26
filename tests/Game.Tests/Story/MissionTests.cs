/*
 * Plays missions through the running game: the question the story asks before it drops one, what
 * becomes of a dropped one, missions that come with a chapter, and whether a task's words name its
 * place. Most tests add rows of their own to the config tables, push an event or move a mission
 * on, and then read the result from MissionModel and from how often a follow-up event was
 * triggered. A session from Start has a level and a player in it, while those from Bare drive the
 * managers directly.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Story;

public sealed class MissionTests
{
    /// <summary>
    /// Ask is an event ID in some tests and a mission ID in others, since the tables are separate.
    /// How often After is triggered shows whether the story went on.
    /// </summary>
    private const int Ask = 900020, After = 900021;

    /// <summary>
    /// The choice comes round again: two presses down end on no, a third on yes.
    /// </summary>
    [Theory]
    [InlineData(new[] { "up", "down" }, true)]
    [InlineData(new[] { "down", "down" }, false)]
    [InlineData(new[] { "down", "down", "down" }, true)]
    public void TheStoryAsksBeforeItDropsMissionsAndGoesOnOnlyWithAYes(string[] keys, bool isDropped)
    {
        using var e = Start().In(MailQuay).Settle();
        // She must have the mission and not have completed it, or IsComplate would be true
        // whatever is answered.
        var mission = DataConfigContainer.Tables.Mission.First(row => MissionModel.Instance.HasMission(row.ID) && !MissionModel.Instance.IsComplate(row.ID));
        AddRows(new EventExDefine { ID = Ask, DeleteMission = { mission.ID }, TriggerEventList = { After } }, new EventExDefine { ID = After });
        e.Push(Ask);
        e.UntilShown("ClearDialog");
        e.Press("e").Run(30);
        Assert.Contains($"“{LocalizationManager.Instance.GetCurLocal(mission.Name)}”", TextAt("ClearDialog/Panel/Text"));
        foreach (var key in keys)
            e.Press(key).Run(10);
        e.Press("e").Run(10);
        // A dropped mission counts as complete. With a yes After follows exactly once, with a no
        // neither happens.
        Assert.Equal((isDropped, isDropped ? 1 : 0), (MissionModel.Instance.IsComplate(mission.ID), Triggers(After)));
        Assert.False(IsShown("ClearDialog"));
        // The position must grow while the key is held, which shows that the closed question has
        // given control back after either answer.
        var x = Ida.GetPosition().X;
        e.Keys.Hold("right");
        e.RunSeconds(1);
        Assert.True(Ida.GetPosition().X > x);
    }

    [Fact]
    public void TheFirstDayDoesNotEndOverTheMissingKeeperWithoutAYes()
    {
        const int HasReadTheNotice = 22, ClampIsOpen = 12004120, TheLamp = 71;
        using var e = Start().In(KnuckleLight).At(11.2f, 2.62f).Push(HasReadTheNotice);
        e.Tell(ClampIsOpen, EventState.Activity);
        e.Settle().Do("Examine").UntilShown("ClearDialog/Options");
        e.Press("down", "down", "e").Settle();
        Assert.Equal((0, true), (Triggers(TheLamp), Sleuth.IsFree));
        // A no settles nothing for good: the same place asks again, and this time one press down
        // instead of two lands on yes.
        e.At(11.2f, 2.62f).Do("Examine").UntilShown("ClearDialog/Options");
        e.Press("down", "e").RunUntil(static () => Triggers(TheLamp) == 1);
    }

    [Fact]
    public void TheQuestionIsSeenWhileTheHudIsOffAndEndsWithItsGame()
    {
        const int HudIsOn = 500003;
        using var e = Start().In(MailQuay).Settle();
        // Saved before the question is pushed, so what is reloaded holds neither the question nor
        // an answer.
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        var mission = MissionModel.Instance.GetAllIngMission()[0].ID;
        AddRows(new EventExDefine { ID = Ask, DeleteMission = { mission }, TriggerEventList = { After } }, new EventExDefine { ID = After });
        e.Tell(HudIsOn, EventState.InActivity);
        e.Push(Ask).UntilShown("ClearDialog");
        e.LoseLevel(isReload: true);
        // Losing the level is no answer: the mission is still running and After has not followed.
        Assert.Equal((false, false, 0), (IsShown("ClearDialog"), MissionModel.Instance.IsComplate(mission), Triggers(After)));
    }

    [Fact]
    public void WhatWasDroppedIsNotCompletedByLaterProgress()
    {
        using var e = Bare();
        PlayerSys.Instance.BindArchieve(0);
        DataConfigContainer.Tables.Mission.Add(new() { ID = Ask, Type = MissionType.Mission_Obtain, MaxProgress = { 1 }, TriggerEvent = After });
        AddRows(new EventExDefine { ID = After });
        var pushed = 0;
        EventDispatcher.RegEventListener<int>("OnPushEvent", _ => pushed++);
        MissionManager.Instance.AddMission(Ask);
        // Completes it in the model alone. The update below brings 1 of 1, which in a mission
        // still running would be enough to push After.
        MissionModel.Instance.SetMisProgressComplate(Ask);
        MissionManager.Instance.UpdateMission(Ask, 1);
        Assert.Equal(0, pushed);
    }

    [Fact]
    public void AMissionThatComesWithItsChapterCanBeCompleted()
    {
        const int Chapter = 900001, Carry = 900022;
        using var e = Bare();
        var tables = DataConfigContainer.Tables;
        var item = tables.Item.First(static item => !item.IsHide).ID;
        tables.Mission.Add(new() { ID = Ask, Type = MissionType.Mission_Obtain, MaxProgress = { 1 } });
        // Carry needs two of the item and the chapter gives one, so the single one reported below
        // fills it only if the first has been counted: 1 + 1 = 2.
        tables.Mission.Add(new() { ID = Carry, ItemNeeds = { item }, MaxProgress = { 2 } });
        tables.Chapter.Add(new() { ID = Chapter, LevelID = MailQuay, MissionList = { Ask, Carry }, ItemList = { new() { ItemID = item, ItemCount = 1 } } });
        AddRows();
        ChapterManager.Instance.LoadChapterInfoInArchive(Chapter);
        Assert.Equal([Ask, Carry], MissionModel.Instance.GetAllIngMission().Select(static row => row.ID));
        MissionManager.Instance.UpdateMission(Ask, 1);
        MissionManager.Instance.UpdateAllMissionItemId(item, 1);
        Assert.Empty(MissionModel.Instance.GetAllIngMission());
    }

    /// <summary>The tests that play a chapter take it for what leads to a prompt only if it would lead there from another place, too.</summary>
    [Theory]
    [InlineData("Examine the mast on the Mail Quay", true)]
    [InlineData("Examine the mast", false)]
    public void ATaskNamesItsPlace(string task, bool isEnough)
    {
        const int Text = 900023;
        using var e = Start().In(MailQuay).Settle();
        DataConfigContainer.Tables.LocalizationDefine.Add(new() { ID = Text, English = task });
        DataConfigContainer.Tables.Mission.Add(new() { ID = Ask, Name = Text, MaxProgress = { 1 } });
        AddRows();
        MissionManager.Instance.AddMission(Ask);
        // CheckTold throws when no task tells enough, so no exception means that the place was
        // named. Both tasks contain the verb and differ only in the place.
        Assert.Equal(isEnough, Record.Exception(static () => Travels.CheckTold("Examine")) is null);
    }
}
