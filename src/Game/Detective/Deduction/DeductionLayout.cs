namespace Duskwharf;

/// <summary>The template of a board: threads by their names, and a card for every piece, in the order of the board's row. What a card shows is said by the piece's.</summary>
public sealed class DeductionLayout(SceneObject root)
{
    public const string LINE_DRAWER_PATH_NAME = "Line", CLEW_PATH_NAME = "Clews", INFERENCE_PATH_NAME = "Inferences", CONCLUSION_PATH_NAME = "Conclusions";
    public const string Pictures = "clues/";

    private readonly Dictionary<string, Animator> lines = root.Need(LINE_DRAWER_PATH_NAME).Children
        .ToDictionary(static line => line.Name, static line => line.GetBelow<Animator>(inactiveToo: true) ?? throw new InvalidOperationException($"{line} has no {nameof(Animator)}."));

    /// <summary>None for a factor that the board's row does not list.</summary>
    public SceneObject? PlaceOf(ReasoningGraphDefine board, int factorId)
    {
        foreach (var (list, container) in (ReadOnlySpan<(List<int>, string)>)[(board.ClewList, CLEW_PATH_NAME), (board.InferenceList, INFERENCE_PATH_NAME), (board.ConlusionList, CONCLUSION_PATH_NAME)])
        {
            if (list.IndexOf(factorId) is not (>= 0 and var place))
                continue;
            var card = root.Need(container).Children.ElementAtOrDefault(place);
            if (card is not null)
                Write(card, factorId);
            return card;
        }
        Debugger.LogError($"未能在推理图中查找到ID：{factorId} 对应的推理元素");
        return null;
    }

    /// <summary>A thread that has been drawn before.</summary>
    public void ShowLine(string name) => PlayLine(name, "ReaLineDef");

    public void OpenLine(string name) => PlayLine(name, "ReaLineOpen");

    public void CloseLine(string name)
    {
        if (lines.GetValueOrDefault(name) is { } line)
            Routines.Run(Close(line), line);
    }

    public void HideLine(string name) => lines.GetValueOrDefault(name)?.Object.Active = false;

    // Whatever is still there when the board is opened again begins with its first state, the drawn thread.
    private static IEnumerator Close(Animator line)
    {
        line.Play("ReaLineClose");
        yield return Anim.WaitEnd(line, "ReaLineClose");
        line.Object.Active = line.State is not ("" or "ReaLineClose");
    }

    private static void Write(SceneObject place, int factorId)
    {
        var (row, card) = (DataConfigContainer.Tables.GetReasoningFactorByID(factorId)!, place.Find($"{CLEW_PATH_NAME}/Card") ?? place.Find("Card") ?? place);
        var isResult = row.Type >= FactorType.NegativeInference;
        card.Need<UILocalizer>("Words").Apply(isResult ? row.Description : row.Title);
        if (isResult)
            return;
        card.Need<Image>("Icon/IconType").Sprite = card.Need<Image>("Icon/IconNot").Sprite = Resources.Load<Sprite>(Pictures + row.Image);
        foreach (var (reading, id) in (place.Find("Analyze")?.Children ?? []).Zip(row.FactorList))
            Write(reading, id);
    }

    private void PlayLine(string name, string state)
    {
        if (!lines.TryGetValue(name, out var line))
        {
            Debugger.LogError($"{root}: there is no line \"{name}\"");
            return;
        }
        line.Object.Active = true;
        line.PlayFromStart(state);
    }
}
