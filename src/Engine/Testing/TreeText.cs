/*
 * Writes a tree of objects as text by walking it depth first, each object before its children and
 * two spaces deeper than its parent.
 */
using System.Text;

namespace Engine2D;

/// <summary>A line for each object, indented by depth: <c>Door (off) sprite=door_green state=Open "Closed"</c>.</summary>
internal static class TreeText
{
    public static string Of(IEnumerable<SceneObject> roots)
    {
        var text = new StringBuilder();
        foreach (var root in roots)
            Write(text, root, 0);
        return text.ToString().TrimEnd('\n');
    }

    private static void Write(StringBuilder text, SceneObject at, int depth)
    {
        text.Append(' ', 2 * depth).Append(at.Name).Append(at.Active ? "" : " (off)");
        foreach (var component in at.Components)
        {
            // A missing sprite or an empty state adds nothing. Line breaks in a label are written
            // as a backslash and an n, so that they do not split the object's line.
            text.Append(component switch
            {
                SpriteRenderer { Sprite: { } sprite } => $" sprite={sprite.Name}",
                Image { ShownSprite: { } sprite } => $" sprite={sprite.Name}",
                Animator { State: not "" and var state } => $" state={state}",
                Text label => $" \"{label.Content.ReplaceLineEndings("\\n")}\"",
                _ => "",
            });
        }
        text.Append('\n');
        foreach (var child in at.ChildSpan)
            Write(text, child, depth + 1);
    }
}
