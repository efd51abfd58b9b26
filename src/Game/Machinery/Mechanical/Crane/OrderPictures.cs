namespace Duskwharf;

/// <summary>Shows on another console what a signal line carries.</summary>
public sealed class SignalPicture : Component
{
    public SignalInputLine? Line;

    /// <summary>By the number of the order. With none it shows nothing.</summary>
    public List<Sprite?> Orders = [];

    protected override void OnActivate() => Object.Need<Image>().Show(Orders.ElementAtOrDefault((int)(Line?.OutputOrder ?? DiscOrder.None)));
}

/// <summary>Repeats the mark of a step on another console.</summary>
public sealed class MarkPicture : Component
{
    public required ElectromagneticMarkView Step;

    protected override void OnActivate() => Object.Need<Image>().Show(Step.CurViewMark?.Get<Image>()?.Sprite);
}

/// <summary>Says why the steps show nothing, while one of the orders has no signal.</summary>
public sealed class BlindSteps : Component
{
    public required LineRouteConsole Console;
    public required SceneObject Note;

    protected override void OnActivate() => Note.Active = !Console.IsAllSignalRepaired;
}

/// <summary>A small picture of the yard, for whoever cannot see the crane from here.</summary>
public sealed class CraneMap : Component
{
    public required ElectromagneticSukingDisc Crane;

    /// <summary>One for each point of the rail.</summary>
    public List<SceneObject> Places = [];

    public required SceneObject Magnet, Chest;

    protected override void OnActivate()
    {
        Stand(Magnet, Crane.CurPointIndex);
        Stand(Chest, Crane.Robot!.CurPostionIndex);
    }

    private void Stand(SceneObject thing, int place) => thing.LocalPosition = thing.LocalPosition with { X = Places[place].LocalPosition.X };
}

internal static class OrderPictures
{
    public static void Show(this Image image, Sprite? sprite) => (image.Sprite, image.Enabled) = (sprite, sprite is not null);
}
