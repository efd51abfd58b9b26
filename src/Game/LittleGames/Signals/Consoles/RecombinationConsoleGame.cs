namespace Duskwharf;

/// <summary>
/// Buttons move shafts, and dials follow them: a dial turns only when all of its shafts agree. Every dial has to stand right.
/// </summary>
public sealed class RecombinationConsoleGame : AdjustConsole
{
    private const float IgnoredDistance = 0.1f;

    private List<NumberDialIndicator> DialIndicatorList = [];

    /// <summary>A dial has come to rest.</summary>
    public void OnDialIndicatorUpdated()
    {
        if (DialIndicatorList.TrueForAll(dial => dial.IsCorrect))
            Solve();
        else
            IsLoseControl = false;
    }

    protected override void GameInitialize()
    {
        base.GameInitialize();
        DialIndicatorList = Object.AllBelow<NumberDialIndicator>();
        DialIndicatorList.ForEach(dial => dial.GameController = this);
    }

    protected override void Navigate()
    {
        var way = InputControl.ReadStepInGamePlaySystem();
        if (way != Vector2.Zero && SelectButton is { ButtonStatus: not AdjustButton.Status.Pressed } from
            && AutoNavigationHelper.InvokeNavigation(from, AdjustButtonList, way, IgnoredDistance) is { } target)
            SelectButtonIndex = AdjustButtonList.IndexOf(target);
    }
}

public sealed class IntensityAdjustButton : ShaftButton
{
    /// <summary>Looks at its shafts after each press.</summary>
    public required NumberDialIndicator RelatedDialIndicator;

    protected override void OnClicked()
    {
        base.OnClicked();
        RelatedDialIndicator.OnShaftIntensityUpdate(isInitialisation: false);
    }
}

public sealed class PointerMoveShaft : PointShaft;
