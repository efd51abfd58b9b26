namespace Duskwharf;

public static class GUIHelp
{
    private const string Folder = "UI/";

    private static readonly PerWorld<Dictionary<string, Template>> UICacheDic_ = new(() => []);

    /// <summary>Makes a view from its template. Gives none when there is no such template.</summary>
    public static SceneObject? CreateUIElement(string uiName, SceneObject? attachParent = null)
    {
        if (!UICacheDic_.Value.TryGetValue(uiName, out var template))
        {
            if (Resources.Load<Template>(Folder + uiName) is not { } loaded)
                return null;
            UICacheDic_.Value[uiName] = template = loaded;
        }
        var made = Templates.Make(template, attachParent);
        made.Name = uiName;
        return made;
    }

    /// <summary>Whatever the object listened to by its trigger before is dropped.</summary>
    public static void AddEventTrigger(SceneObject go, UiEvent triggerType, Action<PointerInfo> callBack)
    {
        var trigger = go.Get<EventTrigger>() ?? go.Add<EventTrigger>();
        trigger.Clear();
        trigger.On(triggerType, callBack);
    }
}

public static class UIUtility
{
    /// <summary>In the world.</summary>
    public static Vector3 GetCenter(Rect rectTransform) => rectTransform.Object.ToWorld(new Vector3(rectTransform.Box.Center, 0));

    /// <summary>Moves a content that hangs from the top of its view, as far as there is something to see. Above 0 shows what lies further down.</summary>
    public static void SlideIn(this Rect content, Rect view, float by) =>
        content.AnchoredPosition = content.AnchoredPosition with
        {
            Y = Math.Clamp(content.AnchoredPosition.Y + by, 0, Math.Max(0, content.Height - view.Height)),
        };

    /// <summary>The hand that is down on its view takes it along.</summary>
    public static void PullIn(this Rect content, Rect view)
    {
        if (Mouse.Held(0) && !Mouse.Down(0) && view.Contains(Mouse.Position))
            content.SlideIn(view, Mouse.Delta.Y);
    }
}

/// <summary>Marks the view in which a code is typed.</summary>
public sealed class CodeView : Component;
