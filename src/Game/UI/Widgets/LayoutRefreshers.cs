namespace Duskwharf;

/// <summary>Lays its group out anew whenever it is shown again.</summary>
public sealed class LayoutGroupRefresher : Component
{
    private readonly Slot _RefreshTask = new();
    private LayoutGroup? _TargetLayout;

    protected override void OnActivate()
    {
        if (_TargetLayout is not null)
            _RefreshTask.Routine = RunNow(Refresh(_TargetLayout));
    }

    protected override void OnStartup() => _TargetLayout = Object.Get<LayoutGroup>();

    protected override void OnDeactivate() => _RefreshTask.Stop();

    private static IEnumerator Refresh(LayoutGroup layout)
    {
        layout.Enabled = false;
        yield return null;
        layout.Enabled = true;
    }
}

/// <summary>For groups whose children are moved by something else: puts them back in every physics step.</summary>
public sealed class UIGroupUpdate : Component
{
    private HorizontalLayout? _MyHorizontalGroup;
    private VerticalLayout? _MyVerticalGroup;

    protected override void OnCreate() => (_MyHorizontalGroup, _MyVerticalGroup) = (Object.Get<HorizontalLayout>(), Object.Get<VerticalLayout>());

    protected override void OnPhysicsStep()
    {
        _MyHorizontalGroup?.Invalidate();
        _MyVerticalGroup?.Invalidate();
    }
}
