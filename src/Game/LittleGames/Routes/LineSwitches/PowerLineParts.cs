namespace Duskwharf;

/// <summary>Anything in the net that power can reach.</summary>
public interface ILineTransfer
{
    void PowerTransfer();

    void OnPowerReceive(ILineTransfer source);

    /// <summary>Forgets the power of the last run.</summary>
    void DoReset();
}

/// <summary>Where the power comes from.</summary>
public sealed class LineOriginPoint : Component, ILineTransfer
{
    public List<TransferLine> ConnectLines = [];

    public void PowerTransfer() => ConnectLines.ForEach(line => line.OnPowerReceive(this));

    public void OnPowerReceive(ILineTransfer source) { }

    public void DoReset() { }
}

public sealed class TransferLine : Component, ILineTransfer
{
    /// <summary>Sits on the line, and can cut it.</summary>
    public LineSwitch? BundledLineSwitch;

    public LineEndPoint? ConnectedEndPoint;
    public List<TransferLine> ConnectedLines = [];

    /// <summary>Shown while there is power on it.</summary>
    public SceneObject? Live;

    // Once from each source, so that a ring comes to an end.
    private readonly List<ILineTransfer> SourceList = [];

    public void OnPowerReceive(ILineTransfer source)
    {
        if (BundledLineSwitch is { IsOpen: false } || SourceList.Contains(source))
            return;
        SourceList.Add(source);
        PowerTransfer();
    }

    public void PowerTransfer()
    {
        ConnectedLines.ForEach(line => line.OnPowerReceive(this));
        ConnectedEndPoint?.OnPowerReceive(this);
    }

    public void DoReset() => SourceList.Clear();

    public void ShowPower() => Live?.Active = SourceList is not [];
}

/// <summary>A lamp at the end of a line.</summary>
public sealed class LineEndPoint : Component, ILineTransfer
{
    public required SceneObject PowerTip;

    public bool IsHavePower { get; private set; }

    public void PowerTransfer() { }

    public void OnPowerReceive(ILineTransfer source) => IsHavePower = true;

    public void DoReset() => IsHavePower = false;

    public void CheckPointStatus() => PowerTip.Active = IsHavePower;
}

public sealed class LineSwitch : Component, IPointerEnter, IPointerDown, IPointerUp
{
    public required Image TargetGraphic;
    public Sprite? NormalSprite, SelectedSprite, PressedSprite;

    /// <summary>Marks the switch that the keys would turn.</summary>
    public required SceneObject ArrowTip;

    /// <summary>Shown while it is on.</summary>
    public required SceneObject OpenTip;

    public enum Status
    {
        Normal,
        Selected,
        Pressed,
    }

    [NotData]
    public PlusLineArrangementGame? GameController { get; set; }

    [NotData]
    public bool IsOpen
    {
        get;
        set => OpenTip.Active = field = value;
    }

    [NotData]
    public Status ViewStatus
    {
        get;
        set
        {
            field = value;
            TargetGraphic.Sprite = value switch { Status.Pressed => PressedSprite, Status.Selected => SelectedSprite, _ => NormalSprite };
            ArrowTip.Active = value != Status.Normal;
        }
    }

    public void OnPointerEnter(PointerInfo pointer) => GameController?.CurSelectedSwitch = this;

    // The pointer may have come while a line was read.
    public void OnPointerDown(PointerInfo pointer)
    {
        GameController?.CurSelectedSwitch = this;
        GameController?.OnAKeyDown();
    }

    public void OnPointerUp(PointerInfo pointer) => GameController?.OnAkeyUp();
}
