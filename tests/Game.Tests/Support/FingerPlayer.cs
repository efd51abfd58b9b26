/*
 * Plays by touch: a key that a test asks for is turned into a place on the screen, and the
 * session's mouse presses there. Find does the translation, trying the level's touch buttons, then
 * the view's focus or way out, then a button labelled with the key, and last a tap anywhere.
 * Walking has no such place unless buttons are in use, so Hold drags the finger sideways instead,
 * or hands the key to Sending if this player sends. Whatever Hold puts down stays down until
 * Release or LetGo.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Support;

internal abstract partial class Player
{
    /// <summary>What a key would do must be on the screen, and a tap there does it. To go on, she taps anywhere. The session's mouse is her finger.</summary>
    private sealed class FingerPlayer(HeadlessSession game, int scheme, bool sends = false) : Player(game)
    {
        private const int TapFrames = 3;
        private const float Steady = 150;

        /// <summary>
        /// Also where the walking drag starts, so there must be room for Steady on both sides of
        /// it.
        /// </summary>
        private static readonly Vector2 anywhere = new(Screen.Width / 2 + 60, 700);

        /// <summary>
        /// Makes a Hand click and drag on things directly instead of steering a pointer with keys.
        /// </summary>
        public override bool HasMouse => true;

        public override int Scheme => scheme;

        public override bool Sends => sends;

        /// <summary>
        /// May be null outside a level; ask IsWalking first, as Find does before ButtonFor.
        /// </summary>
        private static VituralInputManager Touch => VituralInputManager.Instance!;

        private static bool IsWalking => InputControl.IsNormalInput() && VituralInputManager.Instance is not null;

        /// <summary>
        /// Throws if nothing on the screen stands for the key, so a missing button fails the test.
        /// </summary>
        protected override void Tap(string key) => Tap(PlaceFor(key));

        // Now and then she wants out.
        public override void Fumble(Random luck) => Tap((luck.Next(4) == 0 ? Find("escape") : null) ?? AnyPlace(luck));

        public override void Point(Vector2 place) => Tap(place);

        public override void KeepHolding(string key)
        {
            if (sends && LevelPress.LeadsTo is null)
                Sending.Start(this, key);
        }

        public override void Hold(string key)
        {
            if (sends && IsWalking && key is "left" or "right")
            {
                Sending.Start(this, key);
                return;
            }
            // With buttons, or for any other key, holding is a plain press on the place that
            // stands for it.
            if (!IsWalking || VituralInputManager.UsesButtons || key is not ("left" or "right"))
            {
                Down(PlaceFor(key));
                return;
            }
            Down(anywhere);
            // The finger moves 150 aside in eight steps of 18.75, one frame each, so the game sees
            // a drag and not a jump. It is not lifted at the end, which keeps her walking.
            for (var way = 1; way <= 8; way++)
            {
                Game.Mouse.MoveTo(anywhere + new Vector2((key == "left" ? -Steady : Steady) * way / 8, 0));
                Game.Run(1);
            }
        }

        public override void Release(string key)
        {
            // One finger does everything, so it is lifted whichever key is named. A walk that was
            // sent has no finger to lift and is stopped separately.
            Game.Mouse.Up();
            if (sends)
                StopHer();
        }

        public override void LetGo() => Game.Mouse.Up();

        /// <summary>
        /// A finger needs no focus moved to the thing first, so the focus and the key go unused.
        /// </summary>
        public override void Choose(IReadOnlyList<SceneObject> things, int place, Func<int> focus, string key) => Game.Click(things[place]);

        public override void Pick(SceneObject button) => Game.Click(button);

        private void Tap(Vector2 place)
        {
            Down(place);
            Game.Run(TapFrames);
            Game.Mouse.Up();
            Game.Run(1);
        }

        private void Down(Vector2 place)
        {
            Game.Mouse.MoveTo(place);
            // The frame between lets the game notice the pointer at its new place before the press
            // comes.
            Game.Run(1);
            Game.Mouse.Down();
        }

        private static Vector2 PlaceFor(string key) => Find(key) ?? throw new ArgumentException($"Nothing on the screen can be touched in place of \"{key}\".");

        private static Vector2? Find(string key)
        {
            // A button that exists but is hidden does not count, and the search goes on below.
            if (IsWalking && ButtonFor(key) is { Object.ActiveInScene: true } button)
                return Hand.PlaceOf(button.Object);
            if (key == "e" && View?.Current is { } focus)
                return Hand.PlaceOf(focus.Object);
            if (key == "escape" && View?.Back is { ActiveInScene: true } back)
                return Hand.PlaceOf(back);

            // While a page lies open over a puzzle, the way out may not answer.
            if (key == "escape" && Shown<AdaptableUIButton>().FirstOrDefault(static button => button.Object.Name == "Close") is { } close)
                return Hand.PlaceOf(close.Object);
            if (NamedPlace(key) is { } place)
                return place;
            // The confirm key thus finds a place in any case. Another key does so only while a
            // hint is shown; otherwise null makes PlaceFor throw and Fumble choose a random place.
            return key == "e" || Shown<HintView>().Any() ? anywhere : null;
        }

        /// <summary>
        /// Pause and quit have a button in either way of walking, the others only when UsesButtons
        /// is set. Null sends Find on to its next choice.
        /// </summary>
        private static VituralInputButton? ButtonFor(string key) => key switch
        {
            "tab" => Touch.PauseButton,
            "escape" => Touch.CommonQuitButton,
            "e" when VituralInputManager.UsesButtons => Touch.InteractionButton,
            "left" when VituralInputManager.UsesButtons => Touch.LeftMoveButton,
            "right" when VituralInputManager.UsesButtons => Touch.RightMoveButton,
            _ => null,
        };

        // The name of the key itself is not shown where there are none.
        private static Vector2? NamedPlace(string key)
        {
            foreach (var cap in Scenes.Loaded.SelectMany(static scene => scene.Roots).Where(static root => root.Active).SelectMany(static root => root.AllBelow<Text>(inactiveToo: true)))
            {
                // The label itself may be inactive, but the button two levels above it must be
                // visible.
                if (cap.Object.Name == "Key" && cap.Object.Parent!.Parent is { ActiveInScene: true } button && Names(cap, key))
                {
                    // There may be several targets below the button, so the one nearest to the
                    // label is taken.
                    if (VirtualPointer.FindTargets(button).MinBy(target => Vector2.Distance(target.Place, Hand.PlaceOf(cap.Object))) is { } nearest)
                        return nearest.Place;
                }
            }
            return null;
        }
    }
}
