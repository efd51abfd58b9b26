using static Duskwharf.InputControl;

namespace Duskwharf;

/// <summary>Chooses the input plan by the views that are shown. A view tells it when it comes and when it goes.</summary>
public sealed class UIControlManager : PlainSingleton<UIControlManager>
{
    private const string OptionGroup = "OptionGroup", InquiryView = "InquiryView", OperView = "UserOperView";

    // Of several views that are shown, the first of these decides.
    private static readonly string[] priority =
    [
        InquiryView, OptionGroup, OperView, "HackerRoot", "MazeGame", "KittyGame", "CircuitGame", "ChemicalGame", "BalanceGame",
        "LittleGameView", "TableRoot", "LevelMovie",
    ];

    private readonly Dictionary<string, Action> _UIToControls = new()
    {
        [OptionGroup] = ChangeOptionInputEx,
        ["TableRoot"] = ChangeTableInputEx,
        ["LittleGameView"] = ChangeLittleGameInputEx,
        ["BalanceGame"] = ChangeUIInputEx,
        ["ChemicalGame"] = ChangeUIInputEx,
        ["CircuitGame"] = ChangeUIInputEx,
        ["KittyGame"] = ChangeUIInputEx,
        ["MazeGame"] = ChangeUIInputEx,
        ["HackerRoot"] = ChangeUIInputEx,
        [OperView] = ChangeUIInputEx,
        [InquiryView] = ChangeUIInputEx,
        ["LevelMovie"] = ChangeMovieInputEx,
    };

    /// <summary>In the order in which the views first reported.</summary>
    private readonly List<(string View, bool IsShown)> _UIToControlShow = [];

    /// <exception cref="ArgumentException">The type has its plan already.</exception>
    public void BindUI(Type viewType, Action switchOperation) => _UIToControls.Add(viewType.Name, switchOperation);

    public void UIShow(object view, bool enable)
    {
        var name = view.GetType().Name;
        if (_UIToControlShow.FindIndex(report => report.View == name) is >= 0 and var known)
            _UIToControlShow[known] = (name, enable);
        else
            _UIToControlShow.Add((name, enable));
        ChangeUIControl();
    }

    public void ChangeUIControl()
    {
        if (Array.Find(priority, view => _UIToControlShow.Contains((view, true))) is { } first)
            _UIToControls[first]();
        else
            ChangeNormalInputEx();
        if (LevelManager.Instance?.GetNowLevel() is null)
            return;

        // The HUD's own view decides about the items itself.
        var (covering, _) = _UIToControlShow.Find(report => report is { IsShown: true, View: not (OptionGroup or InquiryView) });
        if (covering != OperView)
            EventDispatcher.TriggerEvent(GameEvent.ItemSystem.OnItemSystemSetEnable, covering is null);
    }
}
