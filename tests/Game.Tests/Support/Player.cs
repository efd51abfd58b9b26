using System.Runtime.CompilerServices;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Support;

/// <summary>What a game is played with, and with nothing else.</summary>
public enum Controls
{
    Keys,
    Pad,
    Mouse,

    /// <summary>The mouse as well, but its button is never held to walk.</summary>
    Clicks,

    /// <summary>One finger on a touch screen, which drags to walk and taps to act.</summary>
    Gestures,

    /// <summary>One finger, which never drags to walk.</summary>
    Taps,

    /// <summary>One finger, and the buttons that the screen has for walking and acting.</summary>
    Buttons,
}

/// <summary>
/// Tests name the keys of a keyboard, and this does what they do with whatever the player of that game holds. Who holds nothing
/// that could do it fails.
/// </summary>
internal abstract partial class Player(HeadlessSession game)
{
    private static readonly ConditionalWeakTable<HeadlessSession, Player> players = [];

    public virtual bool HasMouse => false;

    /// <summary>She walks by clicks or taps on where she is to go, and on what she is to do.</summary>
    public virtual bool Sends => false;

    /// <summary>How she walks by a finger.</summary>
    public virtual int Scheme => GameSettingManager.DragGestures;

    protected HeadlessSession Game => game;

    protected static KeyNavigator? View => Shown<KeyNavigator>().FirstOrDefault(static view => view.HasKeys);

    /// <summary>Somebody with a keyboard, unless something else has been given to her.</summary>
    public static Player Of(HeadlessSession game) => players.GetValue(game, static game => new KeyPlayer(game));

    public static void Give(HeadlessSession game, Controls controls)
    {
        game.Mouse.IsFinger = controls is Controls.Gestures or Controls.Taps or Controls.Buttons;
        players.AddOrUpdate(game, controls switch
        {
            Controls.Pad => new PadPlayer(game),
            Controls.Mouse or Controls.Clicks => new MousePlayer(game, controls == Controls.Clicks),
            Controls.Gestures or Controls.Taps => new FingerPlayer(game, GameSettingManager.DragGestures, controls == Controls.Taps),
            Controls.Buttons => new FingerPlayer(game, GameSettingManager.OnScreenButtons),
            _ => new KeyPlayer(game),
        });
    }

    /// <summary>By the game's clock. Nothing that she does after that helps.</summary>
    public double LosesPatienceAt { get; set; } = double.MaxValue;

    /// <summary>Down in the next frame, up in the one after.</summary>
    public void Press(string key)
    {
        Assert.True(Clock.Now < LosesPatienceAt, $"She presses {key} again and again.");
        Tap(key);
    }

    public abstract void Hold(string key);

    /// <summary>In each frame from then on.</summary>
    public virtual void KeepHolding(string key) { }

    /// <summary>One short press there.</summary>
    public virtual void Point(Vector2 place) => throw new InvalidOperationException("Nothing here points.");

    public abstract void Release(string key);

    /// <summary>Takes one of several things that stand in a row or a column.</summary>
    /// <param name="focus">Where the focus is.</param>
    /// <param name="key">Leads from each to the next.</param>
    public virtual void Choose(IReadOnlyList<SceneObject> things, int place, Func<int> focus, string key)
    {
        // Keys rest for a moment after the first step.
        for (var steps = 0; focus() < place && steps <= things.Count; steps++)
            game.Press(key).RunSeconds(0.3);
        game.Press("e");
    }

    /// <summary>Presses one of the buttons of the view that is open.</summary>
    public virtual void Pick(SceneObject button)
    {
        for (var frames = 0; frames < 30 && View is null; frames++)
            game.Step();
        if (!button.ActiveInScene)
            return;
        var view = View ?? throw new ArgumentException($"No view takes keys for {button.Path}.");
        for (var steps = 0; view.Current?.Object != button; steps++)
        {
            Assert.True(steps < 20, $"No key leads to {button.Path}.");
            var way = button.Position.XY - (view.Current?.Object ?? button).Position.XY;
            game.Press(Math.Abs(way.X) > Math.Abs(way.Y) ? way.X < 0 ? "left" : "right" : way.Y < 0 ? "down" : "up");
        }
        game.Press("e");
    }

    /// <summary>What a cap tells her to press. Of several, one is enough: she may be at the edge.</summary>
    public virtual string[] Read(SceneObject cap) => cap.Get<BoundKeyLabel>() is { } bound ? [ButtonsFor(bound.Keyboard)[0]] : [.. cap.Need<KeyLabel>().Keyboard];

    /// <summary>Of whatever is held.</summary>
    public abstract void LetGo();

    /// <summary>One input at random.</summary>
    public virtual void Fumble(Random luck) => Press(luck.GetItems(["return", "return", "escape", "left", "right", "up", "down"], 1)[0]);

    protected abstract void Tap(string key);

    protected void StopHer()
    {
        if (LevelPress.LeadsTo is not null)
            Point(Sending.GroundAt(Ida.GetPosition().X));
    }

    /// <summary>Mostly on something that can be pressed.</summary>
    protected static Vector2 AnyPlace(Random luck)
    {
        var targets = Scenes.Loaded.SelectMany(static scene => scene.Roots).Where(static root => root.Active).SelectMany(VirtualPointer.FindTargets).ToList();
        return targets is [] || luck.Next(4) == 0 ? new(Screen.Width / 2, 100) : targets[luck.Next(targets.Count)].Place;
    }

    /// <summary>Where the screen names that key.</summary>
    protected static IEnumerable<SceneObject> Caps(string key) => Shown<Text>().Where(text => text.Object.Name == "Key" && Names(text, key)).Select(static text => text.Object);

    private static bool Names(Text cap, string key) => cap.Object.Get<BoundKeyLabel>() is { } bound
        ? ButtonsFor(bound.Keyboard).Contains(key)
        : cap.Object.Get<KeyLabel>() is { } label ? label.Keyboard is [var only] && only == key : cap.Content == KeySigns.OnKey(key);

    private static List<string> ButtonsFor(ActionType action) => DataConfigContainer.Tables.GetInputSettingByMyAcitonType(action)!.InputKey;

    // She knows nothing but what she sees there.
    private static string[] Read(SceneObject cap, IEnumerable<string> names, Func<string, string> signOn) =>
        [.. cap.Need<Text>().Content.Split(' ').Select(sign => names.FirstOrDefault(name => signOn(name) == sign) ?? throw new ArgumentException($"Nothing that she holds bears a \"{sign}\"."))];

    private sealed class KeyPlayer(HeadlessSession game) : Player(game)
    {
        private static readonly string[] names =
            [.. "abcdefghijklmnopqrstuvwxyz0123456789".Select(static key => $"{key}"), "escape", "return", "space", "tab", "backspace", "left shift", "page up", "page down", "left", "right", "up", "down"];

        public override string[] Read(SceneObject cap) => Read(cap, names, KeySigns.OnKey);

        protected override void Tap(string key) => Game.Keys.Press(key);

        private readonly HashSet<string> held = [];

        public override void Hold(string key)
        {
            held.Add(key);
            Game.Keys.Hold(key);
        }

        public override void Release(string key)
        {
            held.Remove(key);
            Game.Keys.Release(key);
        }

        public override void LetGo() => held.ToList().ForEach(Release);
    }

    private sealed class PadPlayer(HeadlessSession game) : Player(game)
    {
        private static readonly Dictionary<string, string> buttons = new()
        {
            ["e"] = "A", ["return"] = "A", ["space"] = "A", ["escape"] = "B", ["c"] = "Back", ["left"] = "DPadLeft", ["right"] = "DPadRight", ["up"] = "DPadUp", ["down"] = "DPadDown",
        };

        private static readonly string[] numbered =
            ["A", "B", "X", "Y", "LeftShoulder", "RightShoulder", "Back", "Start", "LeftStick", "RightStick", "DPadUp", "DPadDown", "DPadLeft", "DPadRight"];

        private readonly ScriptedPad pad = game.Pad(kind: PadKind.PlayStation5);
        private readonly Dictionary<string, string> held = [];

        protected override void Tap(string key) => pad.Press(ButtonFor(key));

        public override string[] Read(SceneObject cap) => Read(cap, numbered, KeySigns.OnPad);

        public override void Hold(string key) => pad.Hold(held[key] = ButtonFor(key));

        public override void Release(string key)
        {
            if (held.Remove(key, out var button))
                pad.Release(button);
        }

        public override void LetGo() => held.Keys.ToList().ForEach(Release);

        // The same key is not the same button everywhere; what is shown says which.
        private static string ButtonFor(string key)
        {
            if (buttons.TryGetValue(key, out var button) || (button = Array.Find(numbered, name => name == key)) is not null)
                return button;
            var cap = Caps(key).FirstOrDefault() ?? throw new ArgumentException($"Nothing tells somebody with a pad what does \"{key}\".");
            return Read(cap, numbered, KeySigns.OnPad)[0];
        }
    }

    private sealed class MousePlayer(HeadlessSession game, bool sends) : Player(game)
    {
        private const float OverTheGround = 700;
        private const int FramesOfAClick = 18;
        private const double Waits = 3;

        private double triedToLeave = double.MinValue;
        private int heldSince;

        public override bool HasMouse => true;

        public override bool Sends => sends;

        // The other mouse button is the way back, too, and often the only one out of what lies over the button that says so.
        protected override void Tap(string key)
        {
            var isUseless = key == "escape" && Clock.Now - triedToLeave < Waits;
            if (key == "escape")
                triedToLeave = isUseless ? double.MinValue : Clock.Now;
            if (!isUseless && PointFor(key))
                Game.Mouse.Click();
            else
                Game.Mouse.Click(1);
        }

        public override void Hold(string key)
        {
            if (sends)
            {
                Sending.Start(this, key);
                return;
            }
            Assert.True(PointFor(key));
            Game.Mouse.Down();
            heldSince = Clock.FrameCount;
        }

        public override void KeepHolding(string key)
        {
            if (LevelPress.LeadsTo is not null)
                return;
            if (sends)
            {
                Sending.Start(this, key);
            }
            else if (Sleuth.IsFree && Clock.FrameCount - heldSince > FramesOfAClick)
            {
                // There was a thing below the pointer, and it has led her there.
                LetGo();
                Game.Run(1);
                Hold(key);
            }
        }

        public override void Point(Vector2 place)
        {
            Game.Mouse.MoveTo(place);
            Game.Run(1);
            Game.Mouse.Click();
            Game.Run(1);
        }

        public override void Release(string key)
        {
            if (sends)
            {
                StopHer();
                return;
            }

            // Let go any earlier, or with a pointer that rests, it would be a click, and she would go on to where the pointer was.
            for (var frames = 0; frames < FramesOfAClick; frames++)
            {
                Game.Mouse.MoveTo(Camera.Main!.ToScreen(Ida.GetCenterPosition()) + new Vector2(0, 3 * frames));
                Game.Run(1);
            }
            LetGo();
        }

        public override void LetGo() => Game.Mouse.Up();

        public override void Fumble(Random luck)
        {
            Game.Mouse.MoveTo(AnyPlace(luck));
            Game.Run(1);
            Game.Mouse.Click(luck.Next(4) == 0 ? 1 : 0);
        }

        public override void Choose(IReadOnlyList<SceneObject> things, int place, Func<int> focus, string key) => Game.Click(things[place]);

        public override void Pick(SceneObject button) => Game.Click(button);

        // A view has one button that comes first. Walking and going on need nothing to click on, and the other mouse button is the way back.
        private bool PointFor(string key)
        {
            var focus = key == "e" ? View?.Current : null;
            var button = focus is null ? Caps(key).Select(ButtonOf).FirstOrDefault(static place => place is not null) : Hand.PlaceOf(focus.Object);
            if (button is null && key == "escape")
                return false;
            Game.Mouse.MoveTo(button ?? key switch
            {
                "left" or "right" when InputControl.IsNormalInput() => new(key == "left" ? 0 : Screen.Width - 1, OverTheGround),
                "e" => new(Screen.Width / 2, 100),
                _ => throw new ArgumentException($"Nothing on the screen can be clicked in place of \"{key}\"."),
            });
            return true;
        }

        // It bears the key's name, or has it right below.
        private static Vector2? ButtonOf(SceneObject cap) =>
            VirtualPointer.FindTargets(cap.Parent!.Parent!).MinBy(target => Vector2.Distance(target.Place, Hand.PlaceOf(cap)))?.Place;
    }
}
