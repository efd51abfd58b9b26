namespace Duskwharf;

/// <summary>The choice of a touch screen's control scheme, before the first chapter. A desktop has none to make.</summary>
public static class OperationMode
{
    public static void Show(SceneObject? parent) => Main.Instance!.LoadCurrentLevel();
}
