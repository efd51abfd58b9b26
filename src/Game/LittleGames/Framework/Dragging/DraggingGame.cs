namespace Duskwharf;

/// <summary>A puzzle whose things are dragged. Its help page opens by itself the first time, which an event remembers.</summary>
[Needs("Drag")]
public abstract class DraggingGame : BaseLittleGame
{
    [NotData]
    public GeneralDrag GeneralDrag { get; private set; } = null!;

    /// <summary>Is active once the help has been shown.</summary>
    protected abstract int HelpSeen { get; }

    /// <summary>Things can be taken into her hand.</summary>
    protected virtual bool CanDrag => !IsLoseControl;

    /// <summary>The first line is left to the puzzle.</summary>
    public override void StartLittleGame(LittleGameDefine def, int templateId) => SetUp(def, templateId);

    protected override void OnCreate()
    {
        GeneralDrag = Object.Need<GeneralDrag>();
        GeneralDrag.Initialize(LittleGameViewEx.Instance!.Camera2D!, Object.Need<DragItem>("Drag"));
    }

    // A question or a help page takes things out of her hand too: they come and go by themselves.
    protected override void OnFrame()
    {
        base.OnFrame();
        GeneralDrag.Enabled = CanDrag;
    }

    protected override void OnGameStarted()
    {
        if (EventModel.Instance.GetEventState(HelpSeen) == EventState.Activity)
            return;
        EventModel.Instance.SetEventState(HelpSeen, EventState.Activity);
        IsLoseControl = false;
        HelpPanel.Show(this, null);
    }

    protected override void GameInputHandle() { }

    protected override void OnGameReset() { }
}
