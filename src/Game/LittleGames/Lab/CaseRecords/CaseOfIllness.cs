/*
 * Runs a list of records that can be read one at a time. OnStart builds a row for each record and
 * subscribes to its events, and Open then starts the ReadInput loop, which OnDeactivate stops.
 * MyFocus decides whether the list or the page is shown, and lastSelected remembers the row to
 * which the selection returns.
 */
namespace Duskwharf;

public enum CaseOfIllnessFocus
{
    CaseListItem = 2,
    CaseInfoView = 3,
}

/// <summary>The records of an apothecary: a list, and a page for each. There is nothing to solve, and whoever has read enough leaves.</summary>
[Needs("Root/CaseList/Viewport/Content", "Root/CaseList/Viewport/Case", "Root2/CaseInfo", "Audio_Choose", "Audio_Press")]
public sealed class CaseOfIllness : PlainLittleGame
{
    /// <summary>Remembers that the first line was said; with 0 there is none.</summary>
    [RefersTo<EventExDefine>] public int StateEventID;

    public LittleGameTip? TipView;

    private readonly Slot InputTask = new();
    private List<Case> ShowList = [];
    private Case? lastSelected;

    [NotData]
    private CaseOfIllnessFocus MyFocus
    {
        get;
        set
        {
            // There is no check for an unchanged value, so each assignment sets both roots again
            // and exactly one of them is active.
            field = value;
            var isList = value == CaseOfIllnessFocus.CaseListItem;
            (Object.Need("Root").Active, Object.Need("Root2").Active) = (isList, !isList);
        }
    }

    private Case? Selected => Selection.Current?.Get<Case>();

    protected override void OnStart()
    {
        Object.Need<Page>("Root2").OnBack = () => MyFocus = CaseOfIllnessFocus.CaseListItem;
        ShowList = [.. DataConfigContainer.Tables.CaseOfIllness.Select(CreateCase)];
        // ElementAtOrDefault gives null outside the list, so the ends do not wrap: of three rows,
        // row 0 has no Up and row 2 no Down.
        for (var i = 0; i < ShowList.Count; i++)
            (ShowList[i].Up, ShowList[i].Down, ShowList[i].LinksOnly) = (ShowList.ElementAtOrDefault(i - 1), ShowList.ElementAtOrDefault(i + 1), true);
        lastSelected = ShowList.FirstOrDefault();
        MyFocus = CaseOfIllnessFocus.CaseListItem;
    }

    protected override void Open()
    {
        if (StateEventID != 0 && EventModel.Instance.GetEventState(StateEventID) != EventState.Activity)
        {
            // The event is set before the line is shown, and its state is what keeps the line from
            // being said at the next opening.
            EventModel.Instance.SetEventState(StateEventID, EventState.Activity);
            ShowFirstLine(null);
        }
        InputTask.Routine = RunNow(ReadInput());
    }

    protected override void OnDeactivate() => InputTask.Stop();

    private Case CreateCase(CaseOfIllnessDefine def)
    {
        var made = Templates.Clone(Object.Need("Root/CaseList/Viewport/Case"), Object.Need("Root/CaseList/Viewport/Content"));
        // Activated explicitly, so the template itself may stay inactive.
        made.Active = true;
        var row = made.Need<Case>();
        row.MyDef = def;
        row.onClick += OnCaseClick;
        row.onSelected += OnCaseSelected;
        return row;
    }

    private void OnCaseSelected(Case row)
    {
        lastSelected = row;
        var list = Object.Need<ScrollView>("Root/CaseList");
        list.Offset = list.OffsetToShow(row.Object.Rect);
        Object.Need<AudioSource>("Audio_Choose").Play();
    }

    private void OnCaseClick(Case row)
    {
        // A row can still report a click while control is taken away or a page is open; it must
        // not open another page then.
        if (_LoseControl || MyFocus != CaseOfIllnessFocus.CaseListItem)
            return;
        // A pointer can click a row that was not the selected one, and the list should come back
        // to this one.
        lastSelected = row;
        MyFocus = CaseOfIllnessFocus.CaseInfoView;
        Object.Need<CaseInfo>("Root2/CaseInfo").Show(row.MyDef!);
        NewEventListener.PushIfAny(row.MyDef!.EventID);
        Object.Need<AudioSource>("Audio_Press").Play();
    }

    // The engine moves the selection from row to row; here one is kept selected.
    private IEnumerator ReadInput()
    {
        while (true)
        {
            // Waits a frame before each look at the input; without it the loop would never hand
            // control back.
            yield return null;
            if (_LoseControl)
            {
                // With no row selected, keys cannot reach one. lastSelected is kept, so the branch
                // for the list selects it again once control is back.
                if (Selected is not null)
                    Selection.Current = null;
            }
            else if (TipView is not null && InputControl.GetResetKeyDownInUI())
            {
                yield return HoldForHelp(TipView);
            }
            else if (MyFocus == CaseOfIllnessFocus.CaseListItem)
            {
                if (Selected is null)
                    lastSelected?.Select();
                else if (InputControl.GetAKeyDownInUI())
                    Selected.Click();
            }
        }
    }
}
