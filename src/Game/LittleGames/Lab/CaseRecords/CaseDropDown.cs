namespace Duskwharf;

/// <summary>Opens the dropdown on its object from the outside.</summary>
public sealed class CaseDropDown : Component
{
    private Dropdown MyDropdown => field ??= Object.Need<Dropdown>();

    public void Click() => Pointers.Click(MyDropdown.Object);
}

/// <summary>Lets keys go through a dropdown's list, and keeps the selected option in sight. It stands on the list's scroll view.</summary>
public sealed class CaseDropDownHelp : Component, ISteered
{
    private ScrollView? MyScrollRect => field ??= Object.Get<ScrollView>();

    protected override void OnFrame()
    {
        if (MyScrollRect is { Content: { } options } list && Selection.Current is { } selected && selected.Get<Toggle>() is not null && selected.IsBelow(options.Object))
            list.Offset = list.OffsetToShow(selected.Rect);
    }
}
