/*
 * Opens the event flow view by its console command and checks which boxes it draws for a recorded
 * event tree. Open needs a session already in a level, Show enters an event id and presses the
 * button, and Boxes reads the drawn ids back in order. Both run two steps afterwards so that the
 * view has caught up before it is read.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.DevConsole;

public sealed class EventFlowTests
{
    private const string View = "EventFlow", Tree = "EventFlow/Show/Viewport/Content";

    private static string[] Boxes => [.. Need(Tree).AllBelow<EventNodeItemView>().Select(box => box.Object.Need<Text>("EventInfo/Id").Content.Split(": ")[1])];

    private static HeadlessSession Open(HeadlessSession e)
    {
        ConsoleCtrl.Instance.StartCommand("OpenEventDebug");
        e.Run(2);
        return e;
    }

    private static void Show(HeadlessSession e, int id)
    {
        Need($"{View}/Selected").Need<InputField>().Text = $"{id}";
        e.Click(Need($"{View}/SureBtn"));
        e.Run(2);
    }

    [Fact]
    public void ItDrawsWhatFollowedInTheFirstChapter()
    {
        using var e = Start().In(MailQuay).At(4.6f).Do("Talk").Settle();
        Open(e);
        Assert.Equal(EventTreeRecord.Instance.GetAllTreeRecord().Count, Need($"{View}/List/Viewport/Content").ChildCount);
        foreach (var (id, tree) in EventTreeRecord.Instance.GetAllTreeRecord())
        {
            Show(e, id);
            var root = tree.Root;
            // The root's box comes first, then its followers on success, on failure and on
            // completion.
            Assert.Equal([id, .. root.SuccNode.Concat(root.FailNode).Concat(root.ComplateNode).Select(node => node.EvtId)], Boxes.Select(int.Parse));
        }
        Show(e, 999);
        Assert.NotEmpty(Boxes);
        e.Click(Need($"{View}/Close"));
        Assert.Equal((false, true), (IsShown(View), IsFree));
    }

    [Theory]
    [InlineData(49, "1 2 3 4")]
    [InlineData(50, "1")]
    public void LargeTreesOpenOneClickAtATime(int nodes, string shown)
    {
        using var e = Start().In(MailQuay);
        EventNode root = new(1), middle = new(2);
        root.SuccNode.AddRange([middle, new(3)]);
        root.FailNode.Add(new(4));
        middle.ComplateNode.AddRange([new(2), new(999_999)]);
        // The count is set by hand, so a tree of six nodes can pass for a large one. At 49 the
        // root's followers are shown at once, at 50 only the root.
        EventTreeRecord.Instance.AddTreeRecord(1, new(root) { EventNodeCount = nodes });
        Open(e);
        Show(e, 1);
        Assert.Equal(shown.Split(' '), Boxes);

        for (var clicks = 0; clicks < 4; clicks++)
        {
            // Halving the counter gives boxes 0, 0, 1, 1: two clicks on the root, then two on the
            // node below it. The boxes are looked up anew for each click, as the one before may
            // have changed them.
            var box = Need(Tree).AllBelow<EventNodeItemView>()[clicks / 2].Object;
            box.Need<Button>("EventInfo").Click();
            e.Run(2);
        }
        Assert.Equal(["1", "2", "2", "999999", "3", "4"], Boxes);
    }
}
