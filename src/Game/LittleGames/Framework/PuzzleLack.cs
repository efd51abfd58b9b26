namespace Duskwharf;

/// <summary>On the aim of a puzzle that opens even for somebody who has nothing to play it with.</summary>
public sealed class PuzzleLack : Component
{
    [RefersTo<LocalizationDefineDefine>] public int Text;

    /// <summary>They would do nothing.</summary>
    public required SceneObject Keys;

    /// <summary>Says what is missing in place of the aim.</summary>
    public void Show()
    {
        Object.Need<UILocalizer>().Apply(Text);
        Keys.Active = false;
    }
}
