/*
 * The console's window: it takes typed lines, offers completions and shows a limited number of
 * lines of answers and log. Input events only store text or refill the tips; OnFrame acts on the
 * keys, and Return sends the stored line to ConsoleCtrl, whose commands answer through AddText.
 * Focus and scrolling are asked for by flags that OnFrame and OnLateFrame carry out. What
 * OnActivate takes, the log subscription and the control of input, OnDeactivate gives back.
 */
namespace Duskwharf;

/// <summary>
/// The developer console: a line to type commands into, their answers, and the game's log. She cannot walk while it is open.
/// </summary>
[Needs("Console/Scroll View/Viewport/Content", "Console/InputField")]
[Needs("ConsoleText", In = "templates/console/line.xml")]
public sealed class ConsoleView : SceneSingleton<ConsoleView>, IPointerEnter, IPointerExit
{
    /// <summary>One line. Its child "ConsoleText" shows the text.</summary>
    public required Template MyText;

    /// <summary>How many lines are kept.</summary>
    public int MaxRecordLogItem = 20;

    // Answers and typed lines shine; what the log adds on its own stays back.
    private static readonly Color spokenColor = Values.Read<Color>("#F4E7CC"), loggedColor = Values.Read<Color>("#8E92C4");

    /// <summary>
    /// Oldest line first, in the same order as on the screen. The objects come from the pool and go
    /// back to it in ClearDialog.
    /// </summary>
    private readonly Queue<SceneObject> LogItemQueue = [];
    private ConsoleViewInputTip tips = null!;
    private ScrollView scrollView = null!;
    private InputField Input = null!;
    private SceneObject Content = null!;
    private ControlRequest? control;
    /// <summary>
    /// The text of the last finished edit, waiting for Return; it is not updated with each letter.
    /// </summary>
    private string EditString = "";
    /// <summary>
    /// MoveTextEnd asks the next frame to focus the input. ContentMoveEnd keeps the list scrolled
    /// to its end, until she scrolls or presses inside it.
    /// </summary>
    private bool MoveTextEnd, ContentMoveEnd = true, isPointerInside;

    /// <summary>Whether the game's log is shown too.</summary>
    [NotData]
    public bool ShowSystemLog { get; set; } = true;

    /// <summary>Gives the colours that commands name a tone of this game.</summary>
    public static string Tinted(string text) => text
        .Replace("<color=red>", "<color=#E4574C>")
        .Replace("<color=yellow>", "<color=#FFD08A>")
        .Replace("<color=blue>", "<color=#8E92C4>");

    /// <summary>The oldest line makes room.</summary>
    public void AddText(string text) => AddText(text, spokenColor);

    public void ClearDialog()
    {
        foreach (var line in LogItemQueue)
            SceneObjectPool.Instance.ReleaseObject(line);
        // Must follow the release, or the queue would go on handing out lines that the pool
        // already owns.
        LogItemQueue.Clear();
    }

    public void OnPointerEnter(PointerInfo pointer) => isPointerInside = true;

    /// <summary>
    /// Leaving the console makes the list follow new lines again.
    /// </summary>
    public void OnPointerExit(PointerInfo pointer) => (isPointerInside, ContentMoveEnd) = (false, true);

    protected override void OnCreate()
    {
        base.OnCreate();
        tips = Object.GetBelow<ConsoleViewInputTip>(inactiveToo: true)!;
        scrollView = Object.Need<ScrollView>("Console/Scroll View");
        Content = Object.Need("Console/Scroll View/Viewport/Content");
        Input = Object.Need<InputField>("Console/InputField");
        Input.Changed.Add(OnInputChange);
        Input.Ended.Add(OnEndEditInput);
        // Comes last: the console starts closed, with its parts already found and its input events
        // connected.
        Object.Active = false;
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        // Paired with the removal in OnDeactivate. Without that, each opening would add a handler,
        // and every log entry would appear once more.
        Log.Written += OnHandleLog;
        EditString = Input.Text = "";
        MoveTextEnd = true;
        AddText("Welcome to use command system !");
        control = InputControl.TakeControl(this);
    }

    protected override void OnFrame()
    {
        if (MoveTextEnd)
            TakeKeys();
        // Pressing or turning the wheel inside stops the pull to the end, so that older lines can
        // be read.
        if (isPointerInside && (Mouse.Down(0) || Mouse.Wheel != 0))
            ContentMoveEnd = false;
        if (Keys.Up("return") || Keys.Up("enter"))
            OnReturn();
        else if (tips.Object.Active && (Keys.Up("up") || Keys.Up("down")))
            MovePitch();
    }

    protected override void OnLateFrame()
    {
        // Done late, so that lines added during OnFrame are there when the end is taken.
        if (ContentMoveEnd)
            scrollView.Offset = scrollView.Range;
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        Log.Written -= OnHandleLog;
        ClearDialog();
        control?.Release();
        isPointerInside = false;
    }

    private void AddText(string text, Color color)
    {
        // Below the limit a new line comes from the pool; at the limit the oldest is taken out and
        // used again. With 20, the 21st text goes into the object of the first. The limit has to
        // be at least 1, or Dequeue would meet an empty queue.
        var line = LogItemQueue.Count < MaxRecordLogItem ? SceneObjectPool.Instance.GetObject(MyText, Vector3.Zero)! : LogItemQueue.Dequeue();
        LogItemQueue.Enqueue(line);
        line.SetParent(Content, keepWorld: false);
        // A line used again still has its old place at the top, so it is moved to the bottom.
        line.SetLast();
        var label = line.Need<TextPic>("ConsoleText");
        (label.Content, label.Color) = (WithLinks(Tinted(text)), color);
        label.ChangeText("");
        label._CallBack = () => TypeCommand(label.Clicked);
    }

    // The name of a link has three letters: here it is the command's place.
    private static string WithLinks(string text)
    {
        // Only a whole name in square brackets becomes a link. [Cls] is at place 1 and gets the
        // link name 001, which TypeCommand reads back as 1.
        foreach (var (place, name) in ConsoleCtrl.Instance.Commands.Keys.Index())
            text = text.Replace($"[{name}]", $"[<url={place:D3}><color=#7FE3CF>{name}</color></url>]");
        return text;
    }

    private void TypeCommand(string link)
    {
        // A link that is no number, or a place beyond the list, is ignored. Otherwise the name is
        // only written into the input, so that words can be added before Return.
        if (!int.TryParse(link, out var place) || ConsoleCtrl.Instance.Commands.Keys.ElementAtOrDefault(place) is not { } name)
            return;
        Input.Text = name;
        MoveTextEnd = true;
    }

    private void TakeKeys()
    {
        MoveTextEnd = false;
        Input.Focus();
        Input.CaretToEnd();
    }

    private void OnReturn()
    {
        MoveTextEnd = true;
        // A highlighted tip goes first: this Return takes over its name, and the next one runs it.
        // EditString is set along with the field, so the name can run without another edit.
        if (tips.Object.Active && tips.HasChoose)
        {
            EditString = Input.Text = tips.OnEnterPitch();
            tips.Close();
        }
        else if (EditString != "")
        {
            // The line is copied and the input emptied before the command runs, so a second Return
            // does not repeat it. It is also shown first, above its answers.
            var line = EditString;
            EditString = Input.Text = "";
            ContentMoveEnd = true;
            AddText(line);
            ConsoleCtrl.Instance.StartCommand(line);
        }
    }

    private void MovePitch()
    {
        Input.CaretToEnd();
        if (Keys.Up("up"))
            tips.PitchDown();
        else
            tips.PitchUp();
    }

    private void OnInputChange(string text)
    {
        // The tips are rebuilt from nothing at each change. Typing gain offers GainMission and
        // then GainItem, in the order of registration.
        tips.Close();
        // Every name begins with the empty text, so without this return an empty input would list
        // all commands.
        if (text == "")
            return;
        foreach (var command in ConsoleCtrl.Instance.GetSameTypeNames(text))
            tips.AddTips(command.Name, command.Description);
        tips.Show();
    }

    private void OnEndEditInput(string text)
    {
        // The tips stay open here because OnReturn still has to read the choice; closing them
        // would lose it.
        if (tips.Object.Active && tips.HasChoose)
            return;
        EditString = text;
        tips.Close();
    }

    private void OnHandleLog(LogEntry entry)
    {
        // Uses AddText and not Echo, since Echo writes to the log and its entry would come back
        // here.
        if (ShowSystemLog)
            AddText(entry.Kind switch
            {
                LogKind.Line => "Info : " + entry.Text,
                LogKind.Error => $"<color=red>Error : {entry.Text}</color>",
                _ => entry.Text,
            }, loggedColor);
    }
}
