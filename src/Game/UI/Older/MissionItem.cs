/*
 * One clickable row of the mission list, filled and driven by its owner. SetInfo sets the texts
 * and marks and shows the row, SetChoose switches its look later, and a click reports the index
 * given by SetIndex.
 */
namespace Duskwharf.OlderViews;

/// <summary>A group of missions, as one line of a list.</summary>
[Needs("Name", "New", "Complete")]
[NeedsStates("", "MissionItemChoose", "MissionItemDef")]
public sealed class MissionItem : Component
{
    public Sprite? UnChooseBackImg, ChooseBackImg, UnChooseAndCompleteBackImg, ChooseAndCompleteBackImg;

    private static readonly Color CompleteName = Color.FromBytes(18, 66, 135), OpenName = Color.FromBytes(124, 206, 244);

    /// <summary>
    /// Kept from SetInfo, because SetChoose picks one of four backgrounds by both completion and
    /// choice. It must be set before SetChoose runs.
    /// </summary>
    private bool _IsComplete;
    private int _CurIndex;

    public void SetInfo(string title, bool isComplete, bool isNew, bool isChoose)
    {
        _IsComplete = isComplete;
        var name = Object.Need<Text>("Name");
        (name.Content, name.Color) = (title, isComplete ? CompleteName : OpenName);
        (Object.Need("Complete").Active, Object.Need("New").Active, Object.Active) = (isComplete, isNew && !isComplete, true);
        SetChoose(isChoose);
    }

    public void SetChoose(bool isChoose)
    {
        Object.Need<Animator>().Play(isChoose ? "MissionItemChoose" : "MissionItemDef");
        Object.Need<Image>().Sprite = _IsComplete
            ? isChoose ? ChooseAndCompleteBackImg : UnChooseAndCompleteBackImg
            : isChoose ? ChooseBackImg : UnChooseBackImg;
    }

    public void SetIndex(int index) => _CurIndex = index;

    /// <summary>In place of whoever was called before.</summary>
    public void SetClick(Action<int> callback)
    {
        // Rows are reused from a pool; without the removal, one click would also call the handlers
        // of earlier uses.
        var clicked = Object.Need<Button>().Clicked;
        clicked.RemoveAll();
        clicked.Add(() => callback(_CurIndex));
    }

    /// <summary>
    /// Stays hidden until SetInfo activates it.
    /// </summary>
    protected override void OnCreate() => Object.Active = false;
}
