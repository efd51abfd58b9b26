/*
 * Opens one thing, lets the story push another on top of it, and checks that both end with the
 * game as free as before. The open table says how to bring up the lower one, the rows table which
 * event brings the upper one, and Pairs crosses their keys for the test. GetOutOfIt then works its
 * way out of whatever is showing, and the follow-up event After tells whether the upper one was
 * carried through.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

/// <summary>Whatever she has open, the story may bring something else. It lies above that or waits for it, and neither is lost.</summary>
public sealed class OneOverTheOtherTests
{
    private const int Row = 900000, After = 900001, Remark = 11062152, AndNowTheGate = 53;
    private const int Darts = 12004600, Chest = 11067000;

    /// <summary>
    /// The actions need a session with a level, since they reach for the managers' instances when
    /// they run. The entry "nothing" shows that a row works by itself, and the gear board needs a
    /// gear gained and its card settled before its key is pressed.
    /// </summary>
    public static readonly Dictionary<string, Action<HeadlessSession>> open = new()
    {
        ["nothing"] = static _ => { },
        ["the menu"] = static e => e.Press("tab"),
        ["the notebook"] = static _ => NoteBookSystemManager.Instance!.Open(),
        ["the settings"] = static _ => SettingView.Instance!.Show(),
        ["the files"] = static _ => Scene.FindComponent<FileSystemView>()!.Open(),
        ["a talk"] = static _ => ConversationManager.Say(Remark),
        ["a hint"] = static _ => HintManager.Instance!.OpenHint(11022001),
        ["a picture"] = static _ => ImageTextHintManager.Instance!.OpenImage(Templates.Make(Resources.Load<Template>("things/barge_papers/thing")!, LevelManager.Instance.GetNowLevel()!).GetBelow<UIImage>()),
        ["an investigation"] = static _ => InquirySystemManager.Instance!.OpenInquiryByID(Chest),
        ["a puzzle"] = static _ => LittleGameManager.Instance.OpenGame(Darts),
        ["a puzzle of the 2D layer"] = static _ => LittleGameManager.Instance.OpenGame(12006100),
        ["a puzzle of the older family"] = static _ => LittleGameManager.Instance.OpenGame(12000000),
        ["the gear board"] = static e => e.GainGear().Settle().Press("c"),
    };

    /// <summary>
    /// Whatever a row shows, it leads to After, the film through VideoOverEvent and the others
    /// through TriggerEventList, so one counter serves them all. They share the ID Row, so only one
    /// is added in a test.
    /// </summary>
    private static readonly Dictionary<string, EventExDefine> rows = new()
    {
        ["a talk"] = new() { ID = Row, ViewDialog = Remark + 10, TriggerEventList = { After } },
        ["a hint"] = new() { ID = Row, OpenHintID = { 11022050 }, TriggerEventList = { After } },
        ["an item"] = new() { ID = Row, LinkItem = { 11000001 }, LinkItemCount = { 1 }, TriggerEventList = { After } },
        ["a gear"] = new() { ID = Row, ClewID = 11009310, TriggerEventList = { After } },
        ["a puzzle"] = new() { ID = Row, StartSmallGame = 12004500, TriggerEventList = { After } },
        ["a lock"] = new() { ID = Row, StartSmallGame = 12000100, TriggerEventList = { After } },
        ["an investigation"] = new() { ID = Row, InquiryGameID = 11067000, TriggerEventList = { After } },
        ["a film"] = new() { ID = Row, VideoName = "MusicNight", VideoOverEvent = After },
        ["another level"] = new() { ID = Row, ChangeLevel = HarbourOffice, TriggerEventList = { After } },
    };

    /// <summary>
    /// Hands over names instead of actions and rows, which keeps the cases readable; the test looks
    /// them up again. 13 things below and 9 above make 117 cases.
    /// </summary>
    public static IEnumerable<object[]> Pairs => open.Keys.SelectMany(static _ => rows.Keys, static (below, above) => new object[] { below, above });

    [Theory]
    [MemberData(nameof(Pairs))]
    public void NeitherIsLostAndSheIsFreeAfterBoth(string below, string above)
    {
        using var e = Start().In(MailQuay);
        AddRows(rows[above], new EventExDefine { ID = After });
        open[below](e);
        // Gives the lower one a moment to open, so that the row really meets it there.
        e.RunSeconds(0.1);
        NewEventListener.Push(Row);
        e.RunSeconds(0.7);
        e.GetOutOfIt(new Random(1));
        // After must have followed once, neither lost nor repeated, time must run at its normal
        // pace, saving must be allowed and no event may be pending.
        Assert.Equal((1, 1, true, false), (Triggers(After), Clock.TimeScale, AutoSaveArchive.CanSave(), EventTreeManager.Instance.IsAnyRunning));
        // A request left here would mean that something closed without giving up its hold on the
        // controls.
        Assert.Empty(InputControl.Requests);
    }
}
