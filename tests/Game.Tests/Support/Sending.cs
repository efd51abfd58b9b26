using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Support;

/// <summary>A player who clicks or taps on where she is to go, and on what she is to do.</summary>
internal static class Sending
{
    private const float Margin = 120, Near = 0.15f;

    /// <summary>On the screen, beside whatever stands there.</summary>
    /// <param name="y">Of another floor than hers.</param>
    public static Vector2 GroundAt(float x, float? y = null)
    {
        var floor = y ?? Physics.Ray(Ida.GetPosition().XY + new Vector2(0, 0.1f), -Vector2.UnitY, 2, Def.Mask.Floor)?.Point.Y ?? Ida.GetPosition().Y;
        var (camera, things) = (Camera.Main!, LevelManager.Instance.GetNowLevel()!.AllBelow<OperationTip>(inactiveToo: true).FindAll(static tip => tip.CanBeUsed));
        var (left, right) = (camera.ToWorld(new(Margin, 0)).X, camera.ToWorld(new(Screen.Width - Margin, 0)).X);
        var places = from height in (float[])[-0.35f, -0.2f, 0.02f, 1.5f, 1.2f, 0.8f, 0.4f] select new Vector2(Math.Clamp(x, left, right), floor + height);

        // A thing as high as that is as good a place to click on. What is seen below a ledge belongs to the next floor.
        return camera.ToScreen(places.FirstOrDefault(place => !things.Exists(thing => thing.ThingInView.Contains(place)) && !IsBelow(place), new(Ida.GetPosition().X, floor)));

        bool IsBelow(Vector2 place) => place.Y < floor && Physics.Ray(place + new Vector2(0, 0.3f), -Vector2.UnitY, 2, Def.Mask.Floor)?.Point.Y < floor - 0.1f;
    }

    /// <summary>As far as can be seen.</summary>
    public static void Start(Player player, string way) => player.Point(GroundAt(Ida.GetPosition().X + (way == "left" ? -99 : 99)));

    extension(HeadlessSession e)
    {
        /// <summary>On her floor. What comes to her mind on the way is read.</summary>
        public HeadlessSession SendTo(float x)
        {
            for (var clicks = 0; Math.Abs(x - Ida.GetPosition().X) > Near; clicks++)
            {
                Assert.True(clicks < 12, $"She does not get from {Ida.GetPosition()} to {x}.");
                Player.Of(e).Point(GroundAt(x));
                e.RunUntil(static () => (IsFree && LevelPress.LeadsTo is null) || IsShown("Hint(Clone)"), maxFrames: 2000);
                e.Settle();
            }
            return e;
        }

        /// <summary>By a click on the thing itself, as soon as it is seen.</summary>
        public HeadlessSession SendToDo(float x, float floor, string verb)
        {
            for (var clicks = 0; ; clicks++)
            {
                Assert.True(clicks < 12, $"She does not \"{verb}\" at {x}, but stands at {Ida.GetPosition()}.");
                var things = LevelManager.Instance.GetNowLevel()!.AllBelow<OperationTip>(inactiveToo: true).FindAll(static tip => tip.CanBeUsed);
                var tip = things
                    .Where(tip => VerbOf(tip) == verb)
                    .MinBy(tip => Vector2.Distance(tip.ReachFor(Ida.Reach).Center, new(x, floor))) ?? throw new ArgumentException($"Nothing here says \"{verb}\".");
                if (Places(tip, things).Any(place => Click(tip, place)))
                {
                    e.Run(4);
                    return e;
                }
                if (!IsFree)
                    e.Settle();
                else
                    Player.Of(e).Point(GroundAt(tip.ThingInView.Center.X, tip.ReachFor(Ida.Reach).Min.Y));
                e.RunUntil(static () => (IsFree && !LevelPress.IsOnTheWay) || IsShown("Hint(Clone)"), maxFrames: 2000);
            }

            // Where she sees nothing else on it or before it, such as what is said of another.
            static IEnumerable<Vector2> Places(OperationTip tip, List<OperationTip> things) =>
                from part in (Vector2[])[new(0.5f, 0.5f), new(0.5f, 0.85f), new(0.5f, 0.2f), new(0.2f, 0.5f), new(0.8f, 0.5f), new(0.2f, 0.85f), new(0.8f, 0.85f)]
                let place = tip.ThingInView.At(part)
                where !things.Exists(other => !other.IsForTheSameAs(tip) && (other.ThingInView.Contains(place) || (other.Object.Active && other.Object.Need("Plate").Rect.Bounds.Contains(place))))
                select Camera.Main!.ToScreen(place);

            bool Click(OperationTip tip, Vector2 place)
            {
                if (!Screen.Whole.Grown(-Margin / 2).Contains(place))
                    return false;
                Player.Of(e).Point(place);
                var isReached = false;
                for (var frames = 0; frames < 3000 && LevelPress.IsFor(tip); frames++, e.Step())
                    isReached = tip.Exists && LevelObjectTipManager.Instance.InReachFor(tip) is not null;
                return isReached || LevelObjectTipManager.Instance is { IsListening: false, LastUsed: { Exists: true } used } && used.IsForTheSameAs(tip);
            }
        }
    }
}
