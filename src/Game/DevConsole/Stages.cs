/*
 * Leads from a launch view to one where a level's number is typed, and from there into the level.
 * StageManager holds the current stage and passes enter, update and exit on to it; the stages
 * themselves only show views and load the tables. The views move things along: a key in
 * LanucherView changes to StarStage, and StartView hands the number to Global.Init. Init has to
 * come first, as OnUpdate does nothing without a stage.
 */
namespace Duskwharf;

public interface IStage
{
    void OnEnter();

    void OnUpdate() { }

    void OnExit() { }
}

/// <summary>A way into any level: a launch view, then one that asks for the level's number. Nothing in play begins it.</summary>
public sealed class StageManager : PlainSingleton<StageManager>
{
    private IStage? _CurStage;

    public void Init() => (_CurStage = new LaunchStage()).OnEnter();

    public void OnUpdate() => _CurStage?.OnUpdate();

    public void ChangeStage(IStage nextStage)
    {
        // The old stage leaves before the new one enters. The field is set before OnEnter runs, so
        // a stage is already the current one while it enters.
        _CurStage?.OnExit();
        (_CurStage = nextStage).OnEnter();
    }
}

public sealed class LaunchStage : IStage
{
    public void OnEnter()
    {
        ViewManager.Instance.Show(UIView.LaunchView);

        // Loading empties the tables for some frames, which a running level would not survive.
        if (DataConfigContainer.ConfigData is null)
            DataConfigContainer.LoadAllConfig();
    }
}

public sealed class StarStage : IStage
{
    public void OnEnter() => ViewManager.Instance.Show(UIView.StartView, hidePrevious: true, isPlayHideTween: false);
}

/// <summary>While one of these is shown, the keys do not reach the level.</summary>
public abstract class StageView : BaseView
{
    /// <summary>
    /// An override has to call this, or its view does not take the keys.
    /// </summary>
    protected override void OnActivate() => InputControl.TakeKeys<UIInput>(this);
}

public sealed class LanucherView : StageView
{
    private int shownInFrame;

    protected override void OnActivate()
    {
        base.OnActivate();
        shownInFrame = Clock.FrameCount;
    }

    protected override void OnFrame()
    {
        // For a view shown in frame 100 a key counts from frame 101 on, so the press that brought
        // it up cannot also dismiss it.
        if (InputControl.AnyKeyDown() && Clock.FrameCount > shownInFrame)
            StageManager.Instance.ChangeStage(new StarStage());
    }
}

[Needs("Level", "Levels", "PlayGame", "Exit")]
public sealed class StartView : StageView
{
    private InputField _Level = null!;
    private Dropdown _Levels = null!;
    private bool wasListOpen;

    public void Cmd_PlayGame()
    {
        // Text that is no whole number leaves the view open and changes nothing.
        if (!int.TryParse(_Level.Text, out var level))
            return;
        Global.Init!.ChangeScene(level, false, Vector3.Zero);
        Cmd_Exit();
    }

    public void Cmd_Exit() => ViewManager.Instance.HideTopUI(isPlayHideTween: false);

    protected override void Bind()
    {
        _Level = Object.Need<InputField>("Level");
        _Levels = Object.Need<Dropdown>("Levels");
        // An option starts with the ID and two spaces, so "12  Harbour" gives "12". OnActivate has
        // to keep that form.
        _Levels.Changed.Add(place => _Level.Text = _Levels.Options[place].Split(' ')[0]);
        Object.Need<Button>("PlayGame").Clicked.Add(Cmd_PlayGame);
        Object.Need<Button>("Exit").Clicked.Add(Cmd_Exit);
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        _Levels.Options = [.. DataConfigContainer.Tables.Level.Where(static level => level.Resource != "")
            .Select(static level => $"{level.ID}  {LocalizationManager.Instance.GetCurLocal(level.Name)}")];
    }

    protected override void OnStartup() => Object.Need<Button>("PlayGame").Select();

    protected override void OnFrame()
    {
        // The key that closes the list means nothing else.
        (var hadList, wasListOpen) = (wasListOpen, _Levels.IsOpen);
        // In the frame in which the list closes, hadList is still true although IsOpen is already
        // false.
        if (hadList || wasListOpen)
            return;
        if (Keys.Down("return"))
            Cmd_PlayGame();
        else if (Keys.Down("escape"))
            Cmd_Exit();
    }
}
