/*
 * Fills the detail panel for one group and one of its missions. The group text, the mission text
 * and the page dots are set by separate calls, and the caller clears the old nodes first with
 * ClearMisNode. Requirement lines and dots come from the shared object pool through Take, which
 * notes them in a list; Hide gives back what its list holds. Both lists must therefore match what
 * is on screen.
 */
namespace Duskwharf.OlderViews;

/// <summary>A group of missions in words, and one of its missions with all that it needs. Dots tell which one.</summary>
[Needs("Group/Description", "Group/State", "MissionIng/ConditionNode/Description2", "MissionIng/PageCode", "MissionIng/Name", "MissionIng/Complete")]
public sealed class MissionGroupInfoView : Component
{
    /// <summary>Has a text "End", and a mark "Complate".</summary>
    public required Template UnComplateNode;

    public required Template PageCodePoint;
    public Sprite? UnChooseMark, ChooseMark;

    /// <summary>Of the state of a group.</summary>
    [RefersTo<LocalizationDefineDefine>] public int CompleteText, UnderWayText;

    private static readonly Color Green = Color.FromBytes(0, 255, 0), Orange = Color.FromBytes(244, 141, 78);
    private static readonly Color Done = Color.FromBytes(125, 125, 125), Open = Color.FromBytes(124, 206, 244);

    private readonly List<SceneObject> _AllNode = [], _PageCodePoint = [];

    private static LocalizationManager Texts => LocalizationManager.Instance;

    public void SetGroupInfo(string text, bool isComplete)
    {
        Object.Need<Text>("Group/Description").Content = text;
        var state = Object.Need<Text>("Group/State");
        (state.Content, state.Color) = (Texts.GetCurLocal(isComplete ? CompleteText : UnderWayText), isComplete ? Green : Orange);
    }

    public void SetMisInfo(MissionDefine? row, int id)
    {
        // Without a row the method leaves before touching anything, so the previous name,
        // description and lines stay unless the caller has cleared them.
        if (row is null)
        {
            Debugger.Log($"没有找到任务 : {id} 配置定义");
            return;
        }
        Hide(_AllNode);
        var (name, description) = (Object.Need<Text>("MissionIng/Name"), Object.Need<Text>("MissionIng/ConditionNode/Description2"));
        var isComplete = MissionManager.Instance.IsComplate(row.ID, isConditionEvent: true);
        (name.Content, description.Content) = (Texts.GetCurLocal(row.Name), Texts.GetCurLocal(row.Description) + "\n");
        (name.Color, description.Color) = isComplete ? (Done, Done) : (Green, Open);
        Object.Need("MissionIng/Complete").Active = isComplete;

        // Needs and their descriptions are paired by position, separately for items and events. A
        // need with no description at its position gets the default text ID rather than an
        // exception.
        var needs = row.ItemNeeds.Select((_, i) => (Text: row.ItemNeedsDes.ElementAtOrDefault(i), IsMet: MissionManager.Instance.IsConditionComplate(row.ID, i)))
            .Concat(row.EventNeeds.Select((_, i) => (Text: row.EventNeedsDes.ElementAtOrDefault(i), IsMet: MissionManager.IsEventNeedMet(row, i))));
        // False sorts before true, so met needs come first. The sort is stable: A open, B met, C
        // open becomes B, A, C.
        foreach (var (text, isMet) in needs.OrderBy(static need => !need.IsMet))
            AddNode(Texts.GetCurLocal(text), isMet);
    }

    public void SetPageCode(int current, int count)
    {
        // The old dots go back to the pool first, or each call would add to them. Page 1 of 3 then
        // gives unchosen, chosen, unchosen.
        Hide(_PageCodePoint);
        for (var i = 0; i < count; i++)
        {
            var image = Take(PageCodePoint, Object.Need("MissionIng/PageCode"), _PageCodePoint).Need<Image>();
            image.Sprite = i == current ? ChooseMark : UnChooseMark;
            // The size follows the sprite just set, as a reused dot may have shown the other one.
            image.SetNativeSize();
        }
    }

    public void ClearMisNode()
    {
        Hide(_AllNode);
        Hide(_PageCodePoint);
    }

    private static SceneObject Take(Template template, SceneObject parent, List<SceneObject> shown)
    {
        var taken = SceneObjectPool.Instance.GetObject(template, Vector3.Zero)!;
        taken.SetParent(parent, keepWorld: false);
        // A pooled object may come back with an old place among its siblings. Moving it to the end
        // makes the order of taking the order on screen.
        taken.SetLast();
        shown.Add(taken);
        return taken;
    }

    private static void Hide(List<SceneObject> shown)
    {
        shown.ForEach(SceneObjectPool.Instance.ReleaseObject);
        // Emptied at once, so that no object is released to the pool twice.
        shown.Clear();
    }

    /// <summary>
    /// Text, colour and mark are all set for both cases, because a reused line still carries those
    /// of its last use.
    /// </summary>
    private void AddNode(string text, bool isMet)
    {
        var line = Take(UnComplateNode, Object.Need("MissionIng/ConditionNode"), _AllNode);
        var words = line.Need<Text>("End");
        (words.Content, words.Color, line.Need("Complate").Active) = (text, isMet ? Done : Open, isMet);
    }
}
