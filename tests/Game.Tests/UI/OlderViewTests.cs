/*
 * Drives the older screens inside a headless game, and the binding of models to widgets in a bare
 * world. A view test starts in MailQuay, settles, brings a screen up through its manager or
 * through Place, and then runs frames before it reads what is shown, since the views answer keys
 * as time passes. The binding tests need no level: they change a property or a collection and
 * compare what the widgets or a listener received.
 */
using Duskwharf.OlderViews;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.UI;

public sealed class OlderViewTests
{
    [Fact]
    public void TheOlderListShowsEachGroupWithWhatItsMissionsNeed()
    {
        using var e = Start().In(MailQuay).Settle();
        int[] missions = [11010002, 11010004];
        foreach (var id in missions)
            MissionManager.Instance.AddMission(id);
        UIManager.Instance!.OpenUI(UIType.UI_MISSION);
        e.RunSeconds(0.5);
        var info = Need("missions").Need("MissionGroupInfo/MissionIng");
        // Keeps the name shown first, so that the step below can be told by a different name
        // alone.
        var detour = info.Need<Text>("Name").Content;

        // The newest group comes first; below it the one with two missions, of which the newer needs two things.
        e.Press("down").RunSeconds(0.4);
        Assert.NotEqual(detour, info.Need<Text>("Name").Content);
        // Two lit dots stand for the two missions of the group, and two active lines with an End
        // child for the two things that the newer one needs.
        Assert.Equal((2, 2), (info.Need("PageCode").Children.Count(dot => dot.Active), info.Need("ConditionNode").Children.Count(line => line.Active && line.Find("End") is not null)));
        e.Press("right").RunSeconds(0.2);
        Assert.Equal(LocalizationManager.Instance.GetCurLocal(11010051), info.Need<Text>("Name").Content);
        e.Press("escape").RunSeconds(0.5);
        Assert.True(!IsShown("missions") && InputControl.IsNormalInput());
    }

    [Fact]
    public void OnlyOneChapterScreenIsShownAtATime()
    {
        using var e = Start().In(MailQuay).Settle();
        var screens = Place("older/chapters");
        var manager = screens.Need<ChapterUIManager>();
        manager.OpenUI(ChapterUIType.Quit, 0);
        // Asked for while Quit is still open, so End has to stay hidden; Quit holds the time at 0
        // until E puts it away.
        manager.OpenUI(ChapterUIType.End, 0);
        e.Run(3);
        Assert.Equal((true, false, 0f), (screens.Need("UI/Quit").Active, screens.Need("UI/End").Active, Clock.TimeScale));
        e.Press("e");
        Assert.Equal((false, 1f, true, true), (screens.Need("UI/Quit").Active, Clock.TimeScale, manager.IsEnableShow, InputControl.IsNormalInput()));
    }

    [Fact]
    public void AnArrowTurnsThePageOfTheTipsAndClosesThem()
    {
        using var e = Start().In(MailQuay).Settle();
        var tips = Place("older/operation_tips").Need<GameOperationTipsView>();
        // Goes to the last tip, so that one step to the right has to leave the list: the index
        // returns to 0 and the view closes.
        tips.CheckLastView();
        Assert.Equal(tips.TipViewList.Count - 1, tips.CurViewIndex);
        tips.Open();
        e.Press("right").RunSeconds(0.5);
        Assert.Equal((0, false, false), (tips.CurViewIndex, tips.IsOpen, tips.ViewObject.Active));
        Assert.Single(tips.TipViewList, icon => icon.ViewObject.Active);
    }

    [Fact]
    public void TheSecondHudPushesTheEventsOfItsCardOnce()
    {
        // Seen gets a row of its own below, so its trigger count cannot come from the story of the
        // level.
        const int Seen = 990001, Photograph = 12001541;
        using var e = Start().In(MailQuay).Settle();
        AddRows(new EventExDefine { ID = Seen });
        var hud = Place("older/hud").Need<MyUserOperView>();
        e.Run(2);
        InputControl.ChangeUIInputEx();
        hud.Show(true, [MyUserOperView.OperCode.INQUIRYVIEW, Photograph, new List<int> { Seen }]);
        e.RunSeconds(0.5);
        e.Press("e").RunSeconds(0.5);
        // Hiding comes after E has already answered the card; a count of 1 shows that the two
        // together do not push the event twice.
        hud.Show(false, []);
        e.RunSeconds(0.5);
        Assert.Equal((1, false), (Triggers(Seen), hud.Object.Need("InquiryTip").Active));
    }

    /// <summary>
    /// Needs a started session, because the new object is hung below that of the current UIManager.
    /// </summary>
    private static SceneObject Place(string template) => Templates.Make(Resources.Load<Template>(template)!, UIManager.Instance!.Object);
}

public sealed class BindingTests
{
    private sealed class Mate(string name) : BaseModel
    {
        public readonly BindableProperty<string> Name = new(name);
    }

    private sealed class MateView : BaseItemView
    {
        /// <summary>
        /// The cast makes this view fit for Mate models alone; another model would throw here.
        /// </summary>
        public override void Bind(BaseModel model) => ((Mate)model).Name.AddBinder(new TextBinder(Object.Need<Text>("Name")));
    }

    [Fact]
    public void AListFollowsItsCollectionAndItsEntriesTheirValues()
    {
        using var world = Bare();
        // With "." as content the entries become children of the holder itself, which is where
        // Names looks for them.
        var holder = world.Make("""<object name="List" size="600 600"><ListControl content="." itemTemplate="older/held_item"/></object>""");
        var (list, crew, pell) = (holder.Need<ListControl>(), new ObservableCollection<int, Mate>(), new Mate("Pell"));
        // Bound while still empty, so both rows have to come from the collection's own notices of
        // change.
        BindingUtility.BindCollection<int, Mate, MateView>(crew, list);
        crew.Add(1, pell);
        crew.Add(2, new("Pim"));
        pell.Name.Value = "Osmund Pell";
        Assert.Equal(["Osmund Pell", "Pim"], Names());
        crew.Remove(1);
        // No entry has the key 7; removing it must neither throw nor take Pim away.
        crew.Remove(7);
        Assert.Equal(["Pim"], Names());
        crew.Clear();
        Assert.Empty(Names());

        // Passes over children that no longer exist, so a removed entry is not counted even if it
        // is still listed. It is evaluated anew at each call.
        IEnumerable<string> Names() => holder.Children.Where(child => child.Exists).Select(child => child.Need<Text>("Name").Content);
    }

    [Fact]
    public void ABinderHearsOfChangesOnly()
    {
        var (heard, hours) = (new Listener(), new BindableProperty<int?>());
        hours.AddBinder(heard);
        hours.Value = 6;
        hours.Value = 6;
        hours.Value = null;
        // The first "" is the null that the binder is told on being added, "6" comes once though
        // it is set twice, and the last "" is the return to null.
        Assert.Equal(["", "6", ""], heard.Values);
    }

    [Theory]
    [InlineData("""<object name="Name"><Text/></object>""", WidgetType.Text, BinderType.Bind_Text, DataSyncType.ModelToView)]
    [InlineData("""<object name="_Go"><Image/><Button/></object>""", WidgetType.Button, BinderType.Bind_None, DataSyncType.None)]
    [InlineData("""<object name="4th"><Text/></object>""", WidgetType.Unknown, BinderType.Bind_Text, DataSyncType.None)]
    public void AWidgetProposesHowToBindIt(string xml, WidgetType type, BinderType binder, DataSyncType sync)
    {
        using var world = Bare();
        var context = world.Make(xml).Add<DataContext>();
        context.Detect();
        Assert.Equal((type, binder, sync), (context.Type, context.BindType, context.SyncType));
        Assert.Equal(type == WidgetType.Unknown ? 1 : 0, world.Errors().Length);
    }

    private sealed class Listener : IBinder
    {
        public readonly List<string> Values = [];

        /// <summary>
        /// Interpolation turns null into an empty string, so null can be told from a missing call
        /// by the length of the list.
        /// </summary>
        public void OnValueChange<T>(T value) => Values.Add($"{value}");
    }
}
