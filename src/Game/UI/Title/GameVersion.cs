namespace Duskwharf;

/// <summary>Writes the game's version on the text of its object.</summary>
public sealed class GameVersion : Component
{
    protected override void OnStartup() => Object.Need<Text>().Content = "version " + App.Version;
}
