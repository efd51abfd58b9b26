/*
 * Types into the developer console of a headless session and compares what it prints. Open starts
 * a session for developers and brings the console up, Answers enters one line and gives back the
 * rows printed for it, and Lines reads the visible rows as plain text. Answers uses the keyboard,
 * so the console must be open before it is called. The expected rows are compared literally, which
 * means that a changed message in a command has to be changed here too.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.DevConsole;

public sealed class ConsoleTests
{
    /// <summary>
    /// The first two share a number but not a meaning: MoleKey is an item, FindPell a mission.
    /// TakesTheKey is an event.
    /// </summary>
    private const int MoleKey = 11010001, FindPell = 11010001, TakesTheKey = 52;

    /// <summary>
    /// Inactive rows are skipped and colour tags cut out. The pattern stops at the first closing
    /// bracket, so the words between two tags stay.
    /// </summary>
    private static string[] Lines => [.. Need("ConsoleView/Console/Scroll View/Viewport/Content").Children
        .Where(line => line.Active).Select(line => System.Text.RegularExpressions.Regex.Replace(line.Need<Text>("ConsoleText").Content, "</?color.*?>", ""))];

    /// <summary>
    /// Without ForDevelopers the backquote key opens nothing.
    /// </summary>
    private static HeadlessSession Open() =>
        Engine.Headless(GameSetup.Options with { ForDevelopers = true }).In(MailQuay).Press("backquote");

    /// <summary>
    /// With the log kept out and the old rows cleared, the first row is the typed line itself,
    /// which the slice drops. If nothing at all were printed, the slice would throw. The log stays
    /// out for the rest of the session.
    /// </summary>
    private static string[] Answers(HeadlessSession e, string line)
    {
        ConsoleView.Instance!.ShowSystemLog = false;
        ConsoleView.Instance.ClearDialog();
        e.Keys.Type(line);
        e.Press("return");
        return Lines[1..];
    }

    [Fact]
    public void OnlyDevelopersOpenItAndItGivesControlBack()
    {
        using (Start().In(MailQuay).Press("backquote"))
            Assert.False(IsShown("ConsoleView"));
        using var e = Open();
        Assert.Equal((true, false, "Welcome to use command system !"), (IsShown("ConsoleView"), IsFree, Lines[0]));
        // The console is open here, so three presses close, open and close it.
        e.Press("backquote", "backquote", "backquote");
        Assert.Equal((false, true), (IsShown("ConsoleView"), IsFree));
    }

    [Fact]
    public void AMarkedNameIsFilledInAndTheNextReturnRunsTheLine()
    {
        using var e = Open();
        e.Keys.Type("gain");
        e.Press("up", "down", "down", "return");
        Assert.Equal(("GainItem", false), (Need("ConsoleView/Console/InputField").Need<InputField>().Text, IsShown("ConsoleView/Tips")));
        // The first return only filled in the marked name, with no space after it, so the
        // arguments bring their own. The next return runs the line.
        e.Keys.Type($" {MoleKey} 2");
        e.Press("return");
        Assert.Equal(2, ItemManager.Instance.GetItemCount(MoleKey));
        Assert.Contains($"获取道具:{MoleKey}成功。数量 + 2", Lines);
        Assert.Empty(e.Errors());
    }

    [Fact]
    public void WhatIsTypedReachesNothingElse()
    {
        using var e = Start().In(MailQuay).At(4.6f).Press("e");
        e.RunSeconds(5);
        var line = Talk!.CurrentDialog;
        // This session is not for developers, so the console is switched on directly and not by
        // its key.
        ConsoleView.Instance!.Object.Active = true;
        e.Run(2);
        e.Press("e", "e", "return", "e");
        Assert.Same(line, Talk.CurrentDialog);
        ConsoleView.Instance.Object.Active = false;
        // The same key moves the talk on once the console is gone, which shows that the console
        // held it back before. The talk may end with it, so it can be null below.
        e.Press("e");
        Assert.NotSame(line, Talk?.CurrentDialog);
    }

    [Fact]
    public void ItTellsWhetherClosingWouldSave()
    {
        using var e = Open();
        string[] yes = ["存档系统开关状态 : True"], no = ["存档系统开关状态 : False"];
        Assert.Equal(yes, Answers(e, "ShowArchiveOpen"));
        // Taking control from the player leaves saving on. Only halting the event tree turns the
        // answer to False.
        InputControl.PlayerLoseCtrl(true);
        Assert.Equal(yes, Answers(e, "ShowArchiveOpen"));
        EventTreeManager.Instance.Halt();
        Assert.Equal(no, Answers(e, "ShowArchiveOpen"));
    }

    [Fact]
    public void AWrongLineIsAnsweredWithWhatWasExpected()
    {
        using var e = Open();
        var (gain, push) = (ConsoleCommand.GainItem.Description, ConsoleCommand.PushGameEvent.Description);
        // Each typed line stands with the rows it must print, in order. PushGameEvent deals with
        // its arguments one by one: the known event is pushed, x is refused for its format and 999
        // as unknown, and neither failure stops the rest.
        foreach (var (line, answers) in new (string, string[])[]
        {
            ("help", ["Not this Command [help]. You can input [Help]"]),
            ("GainItem", [gain]),
            ("GainItem ?", [gain]),
            ($"GainItem {MoleKey}", ["GainItem hasn't params  " + gain]),
            ($"GainItem {MoleKey} two", ["GainItem error params format -> itemCount  " + gain]),
            ($"GainItem {MoleKey} 0", [$"获取道具:{MoleKey}失败。数量 + 0"]),
            ("GainItem 999 1", ["没有查询到道具信息 ： id 999"]),
            ($"PushGameEvent {TakesTheKey} x 999", [$"压入事件成功 id : {TakesTheKey}", "PushGameEvent error params format  " + push, "没有查询到事件信息 : id 999"]),
            ("ProbeView Nowhere", ["There is no \"Nowhere\".  " + ConsoleCommand.ProbeView.Description]),
            ("OpenUI 1 1 0", ["OpenUI error params format  " + ConsoleCommand.OpenUI.Description]),
            ("UseItem 999", ["Command Call Faild", "There is no ItemDefine 999."]),
            ("ArchiveDebug x", ["Command Call Faild", $"\"x\" is no whole number.  {ConsoleCommand.ArchiveDebug.Description}"]),
        })
        {
            Assert.Equal(answers, Answers(e, line));
        }
        // Each nested command class must be registered under its own type name, so a new one that
        // is left out fails here.
        var commands = typeof(ConsoleCommand).GetNestedTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(ICommand)));
        Assert.Equal(commands.Select(type => type.Name).Order(), ConsoleCtrl.Instance.Commands.Keys.Order());
        // Help prints two rows for each command, its description and its meaning, in registered
        // order and without the first command.
        Assert.Equal(ConsoleCtrl.Instance.Commands.Values.Skip(1).SelectMany(static command => new[] { command.Description, command.Meaning }), Answers(e, "Help"));
    }

    [Fact]
    public void TheNewestLinesStayAndTheLogIsMirrored()
    {
        using var e = Open();
        var view = ConsoleView.Instance!;
        view.ClearDialog();
        // Five rows come in and three may stay, so "1" and "2" drop out. The log's rows appear
        // because this test does not go through Answers, which would turn them off.
        view.MaxRecordLogItem = 3;
        foreach (var text in (string[])["1", "2", "3"])
            view.AddText(text);
        Log.Info("here");
        Log.Error("there");
        Assert.Equal(["3", "Info : here", "Error : there"], Lines);
    }

    [Fact]
    public void ItShowsTheNewestLineUnlessOneScrollsBack()
    {
        using var e = Open();
        var view = Need("ConsoleView/Console/Scroll View").Need<ScrollView>();
        Answers(e, "Help");
        // Help fills more than the view can hold, so there is something to scroll, and an offset
        // equal to the range means that the newest row is in sight.
        Assert.Equal((true, view.Range), (view.Range > 0, view.Offset));
        e.Mouse.MoveTo(view.Object);
        e.Step();
        e.Mouse.Wheel(2);
        e.Run(5);
        // Two notches of the wheel scroll back by 120, and the view stays there while the mouse is
        // over it. Moving the mouse away brings the newest row back.
        Assert.Equal(view.Range - 120, view.Offset);
        e.Mouse.MoveTo(5, 5);
        e.Run(2);
        Assert.Equal(view.Range, view.Offset);
    }

    [Fact]
    public void ListingsShowARowAndItsState()
    {
        using var e = Open();
        // The first row sets almost nothing, the second a good deal, to show that unset fields are
        // left out, apart from the trigger limit, which reads N. The mission is named twice and
        // its text is printed twice with nothing between, while items and events each end in a
        // slash.
        AddRows(new EventExDefine { ID = 901, Name = "plain" }, new EventExDefine
        {
            ID = 902, TriggerWaitTime = 0.5f, MaxTriggerCount = 2, IF_Item = { MoleKey }, IF_Mission = { FindPell, FindPell }, ViewDialog = 7, TriggerEventList = { 901, 52 },
        });
        Assert.Equal(
            [
                "事件id:901 事件名字:plain 事件类型:Event_Condition 最大触发次数:N 初始状态:Unknown 事件执行次数:0 事件状态:InActivity",
                "事件id:902 事件名字: 事件类型:Event_Condition 启动延时:0.5 最大触发次数:2 初始状态:Unknown 条件道具列表:Mole key/"
                    + " 条件任务列表:Talk to the harbourmaster, at his office doorTalk to the harbourmaster, at his office door 反馈对话:7 后续触发事件:901/52/ 事件执行次数:0 事件状态:InActivity",
            ],
            Answers(e, "ShowGameEventEx 901 902"));
        Assert.Contains("任务是否领取 : 未领取任务是否完成 : 任务未完成 ", Answers(e, "ShowMission 11010002")[0]);
    }

    [Fact]
    public void UnlockAchievementUnlocks()
    {
        using var e = Open();
        Answers(e, "UnlockAchievement 12");
        Assert.True(AchievementManager.Instance.IsGetAchieve(12));
    }
}
