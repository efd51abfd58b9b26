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

    public required SceneObject Magnet, Chest, Small, Large;

    /// <summary>On which they stand.</summary>
    public required SceneObject Ground;

    protected override void OnActivate()
    {
        var things = new[] { (Chest, Crane.Robot!), (Small, Crane.PintSizedFerruginousBox!), (Large, Crane.ManSizedFerruginousBox!) };
        var (ground, rail) = (things.Min(static thing => BottomOf(thing.Item2)), Crane.MovePathPointList);
        var scale = (Places[^1].LocalPosition.X - Places[0].LocalPosition.X) / (rail[^1].Position.X - rail[0].Position.X);
        Magnet.LocalPosition = Magnet.LocalPosition with { X = Places[Crane.CurPointIndex].LocalPosition.X };
        foreach (var (picture, thing) in things)
            picture.LocalPosition = new(Places[thing.CurPostionIndex].LocalPosition.X, Ground.LocalPosition.Y + scale * (BottomOf(thing) - ground), 0);

        static float BottomOf(ElectromagneticObject thing) => thing._BoxCollider.Bounds.Min.Y;
    }
}

/// <summary>Says beside each step what the crane will do there, with the boxes as they stand.</summary>
public sealed class StepWords : Component
{
    private const int ThenTrips = 11065054;

    public required ElectromagneticSukingDisc Crane;
    public List<OrderOutputLine> Steps = [];

    /// <summary>One for each step. They stay empty while an order has no signal, as the marks do.</summary>
    public List<Text> Words = [];

    public void Tell()
    {
        var forecast = Crane.Forecast();
        foreach (var (step, words) in Steps.Zip(Words))
        {
            var (deed, thenTrips) = forecast.Next(step.OrderList);
            var text = Local(TextOf(deed)).Replace("{0}", $"{forecast.Trolley + 1}");
            words.Content = step.MarkView.HostConsole is not { IsAllSignalRepaired: true } ? ""
                : thenTrips ? Local(ThenTrips).Replace("{0}", text)
                : text;
        }
    }

    protected override void OnActivate() => Tell();

    private static string Local(int text) => text == 0 ? "" : LocalizationManager.Instance.GetCurLocal(text);

    private static int TextOf(CraneDeed deed) => deed switch
    {
        CraneDeed.Moves => 11065044,
        CraneDeed.Stays => 11065046,
        CraneDeed.LiftsBox => 11065047,
        CraneDeed.LiftsChest => 11065051,
        CraneDeed.FindsNothing => 11065052,
        CraneDeed.LetsGo => 11065053,
        CraneDeed.Trips => 11065048,
        CraneDeed.LosesPowerAndChest => 11065049,
        CraneDeed.LosesPower => 11065045,
        CraneDeed.IsNotReached => 11065050,
        _ => 0,
    };
}

internal static class OrderPictures
{
    public static void Show(this Image image, Sprite? sprite) => (image.Sprite, image.Enabled) = (sprite, sprite is not null);
}
