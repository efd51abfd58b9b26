/*
 * Fills the rows of a list of records and the page that shows one of them, both through
 * CaseInfo.Fill, which gets the paths of the five texts from its caller. A row decides nothing
 * itself: it raises onSelected and onClick, and its subscriber opens the page with CaseInfo.Show.
 */
namespace Duskwharf;

/// <summary>A record in the list. Whoever chooses it opens its page.</summary>
[Needs("Name", "Sex", "Race", "Version", "Info")]
public sealed class Case : Selectable, IPointerClick, ISubmit, ISteered
{
    public event Action<Case>? onSelected, onClick;

    [NotData]
    public CaseOfIllnessDefine? MyDef
    {
        get;
        // The record is stored while the arguments are evaluated, so null is stored too, but Fill
        // then returns and the old texts remain.
        set => CaseInfo.Fill(Object, field = value, "Name", "Sex", "Race", "Version", "Info");
    }

    private bool IsSelect
    {
        set => Object.AllBelow<Text>().ForEach(text => text.Color = value ? Color.White : Color.Black);
    }

    public void Click() => onClick?.Invoke(this);

    public void OnSubmit() => Click();

    public void OnPointerClick(PointerInfo pointer)
    {
        // Other buttons are ignored here; keys come in through OnSubmit or a direct call of Click.
        if (pointer.Button == PointerButton.Left)
            Click();
    }

    public override void OnSelected()
    {
        base.OnSelected();
        onSelected?.Invoke(this);
        IsSelect = true;
    }

    public override void OnDeselected()
    {
        base.OnDeselected();
        IsSelect = false;
    }
}

/// <summary>The page of one record.</summary>
[Needs("Name/Value", "Sex/Value", "Race/Value", "Version/Value", "MainText/Viewport/Content")]
public sealed class CaseInfo : Component
{
    [NotData]
    public CaseOfIllnessDefine? MyDef
    {
        get;
        set => Fill(Object, field = value, "Name/Value", "Sex/Value", "Race/Value", "Version/Value", "MainText/Viewport/Content");
    }

    public void Show(CaseOfIllnessDefine def)
    {
        MyDef = def;
        // One page serves all records, so without this a new one would open as far down as the
        // last was scrolled.
        Object.Need<ScrollView>("MainText").Offset = 0;
    }

    /// <summary>Writes a record into its five texts. Some of its fields are themselves numbers of texts.</summary>
    public static void Fill(SceneObject page, CaseOfIllnessDefine? def, string name, string sex, string race, string version, string info)
    {
        if (def is null)
            return;
        page.Need<UILocalizer>(name).Apply(def.NameID);
        page.Need<UILocalizer>(sex).Apply((int)def.Sex);
        page.Need<UILocalizer>(race).Apply((int)def.Race);
        page.Need<UILocalizer>(version).Apply((int)def.VerSion);
        page.Need<UILocalizer>(info).Apply(def.Info);
    }
}
