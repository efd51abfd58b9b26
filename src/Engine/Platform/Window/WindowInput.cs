/*
 * Takes SDL's events off the queue and turns them into calls on Devices.Current: keys, text,
 * mouse, fingers and pads. Open reads the keyboard layout and starts the pad subsystem; WindowHost
 * calls it from Start. Read then empties the queue, while Await takes one event at most for a
 * window that nobody sees, and both hand over to Take. Opened pads are kept by their SDL id, from
 * the event that adds them to the one that removes them. Changes of the speakers only go out as
 * events, for the host to act on.
 */
using SDL;
using static SDL.SDL3;
using static SDL.SDL_EventType;
using static SDL.SDL_GamepadButton;
using static SDL.SDL_GamepadButtonLabel;
using static SDL.SDL_GamepadType;

namespace Engine2D;

/// <summary>Hands the window's events to the engine's devices.</summary>
internal sealed unsafe class WindowInput(GameWindow window)
{
    // A larger one stands for a key that writes nothing.
    private const SDL_Keycode LastLetter = (SDL_Keycode)0x10FFFF;

    // In the order of KeyNames.PadButtons.
    private static readonly SDL_GamepadButton[] padButtons =
    [
        SDL_GAMEPAD_BUTTON_SOUTH, SDL_GAMEPAD_BUTTON_EAST, SDL_GAMEPAD_BUTTON_WEST, SDL_GAMEPAD_BUTTON_NORTH,
        SDL_GAMEPAD_BUTTON_LEFT_SHOULDER, SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER, SDL_GAMEPAD_BUTTON_BACK, SDL_GAMEPAD_BUTTON_START,
        SDL_GAMEPAD_BUTTON_LEFT_STICK, SDL_GAMEPAD_BUTTON_RIGHT_STICK,
        SDL_GAMEPAD_BUTTON_DPAD_UP, SDL_GAMEPAD_BUTTON_DPAD_DOWN, SDL_GAMEPAD_BUTTON_DPAD_LEFT, SDL_GAMEPAD_BUTTON_DPAD_RIGHT,
        SDL_GAMEPAD_BUTTON_GUIDE,
    ];

    /// <summary>
    /// The place here is the index into MouseButtons: left 0, right 1, middle 2. Others give -1,
    /// and Take drops them.
    /// </summary>
    private static readonly SDLButton[] mouseButtons = [SDLButton.SDL_BUTTON_LEFT, SDLButton.SDL_BUTTON_RIGHT, SDLButton.SDL_BUTTON_MIDDLE];

    /// <summary>
    /// By the id that each pad event carries. An id that is not in here makes button and axis
    /// events do nothing.
    /// </summary>
    private readonly Dictionary<SDL_JoystickID, Pad> pads = [];

    /// <summary>There are speakers now that were not there before.</summary>
    public event Action? SpeakersCame;

    /// <summary>There are fewer speakers than before.</summary>
    public event Action? SpeakersWent;

    /// <summary>Pads that are plugged in already announce themselves by events, like later ones.</summary>
    public static void Open()
    {
        Devices.Current.Layout = ReadLayout();
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD))
            Log.Warning($"Pads cannot be used: {SDL_GetError()}");
    }

    public void Read()
    {
        SDL_Event happened;
        while (SDL_PollEvent(&happened))
            Take(happened, Devices.Current);
    }

    /// <summary>Sleeps until something happens, but no longer than so many milliseconds.</summary>
    public void Await(int longest)
    {
        // One event per call; the rest stay queued for the next call. When the time runs out
        // nothing is taken, and the caller's loop looks again whether the window can be seen.
        SDL_Event happened;
        if (SDL_WaitEventTimeout(&happened, longest))
            Take(happened, Devices.Current);
    }

    private void Take(in SDL_Event e, Devices devices)
    {
        // The first case that fits wins, so Alt+Return must stand before the general key case. An
        // event whose guard fails, and that no later case takes, is ignored.
        switch (e.Type)
        {
            case SDL_EVENT_QUIT:
                App.Quit();
                break;
            case SDL_EVENT_KEY_DOWN when e.key.scancode == SDL_Scancode.SDL_SCANCODE_RETURN && (e.key.mod & SDL_Keymod.SDL_KMOD_ALT) != 0:
                // Alt+Return is the other common name of F11, and must not confirm whatever has the focus.
                devices.SetKey((int)SDL_Scancode.SDL_SCANCODE_F11, !e.key.repeat);
                // The release that comes later names Return, so F11 would stay down without this.
                // Repeats of a held key pass false above, so holding it switches only once.
                devices.SetKey((int)SDL_Scancode.SDL_SCANCODE_F11, false);
                break;
            case SDL_EVENT_KEY_DOWN or SDL_EVENT_KEY_UP:
                devices.SetKey((int)e.key.scancode, e.key.down);
                break;
            case SDL_EVENT_KEYMAP_CHANGED:
                devices.Layout = ReadLayout();
                break;
            // The release of a key or button held now may go to another window, or never come.
            case SDL_EVENT_WINDOW_FOCUS_LOST or SDL_EVENT_KEYBOARD_REMOVED or SDL_EVENT_MOUSE_REMOVED:
                devices.LetGo();
                break;
            case SDL_EVENT_AUDIO_DEVICE_ADDED when !e.adevice.recording:
                // The host opens speakers only while it has none, so a further device does no
                // harm.
                SpeakersCame?.Invoke();
                break;
            case SDL_EVENT_AUDIO_DEVICE_REMOVED when !e.adevice.recording:
                SpeakersWent?.Invoke();
                break;
            case SDL_EVENT_TEXT_INPUT:
                devices.Type(e.text.GetText() ?? "");
                break;
            case SDL_EVENT_TEXT_EDITING:
                // Replaces the unfinished text as a whole, while finished text goes to Type.
                devices.Composed = e.edit.GetText() ?? "";
                break;
            case SDL_EVENT_MOUSE_MOTION:
                // SDL counts in window units and ToScreen in pixels: at a density of 2, (100, 50)
                // becomes (200, 100).
                devices.MoveMouse(ToScreen(new Vector2(e.motion.x, e.motion.y) * window.Density));
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EVENT_MOUSE_BUTTON_UP when Array.IndexOf(mouseButtons, e.button.Button) is >= 0 and var button:
                // Moves first, so that the press counts where it happened, even if no motion was
                // reported before it.
                devices.MoveMouse(ToScreen(new Vector2(e.button.x, e.button.y) * window.Density));
                devices.MouseButtons[button].Set(e.button.down);
                break;
            case SDL_EVENT_MOUSE_WHEEL:
                devices.Scroll(e.wheel.y, e.wheel.x);
                break;
            case SDL_EVENT_WINDOW_MOUSE_LEAVE:
                devices.LoseMouse();
                break;
            // A touchpad may report its fingers too, but they move the mouse.
            case SDL_EVENT_FINGER_DOWN or SDL_EVENT_FINGER_MOTION or SDL_EVENT_FINGER_UP or SDL_EVENT_FINGER_CANCELED
                when SDL_GetTouchDeviceType(e.tfinger.touchID) is not (SDL_TouchDeviceType.SDL_TOUCH_DEVICE_INDIRECT_ABSOLUTE or SDL_TouchDeviceType.SDL_TOUCH_DEVICE_INDIRECT_RELATIVE):
                devices.Fingers.Report((long)e.tfinger.fingerID, PhaseOf(e.Type), ToScreen(new(e.tfinger.x * window.Size.Width, e.tfinger.y * window.Size.Height)));
                break;
            case SDL_EVENT_GAMEPAD_ADDED:
                Plug(e.gdevice.which, devices);
                break;
            // The guard itself takes the pad out, so a removal for an id that was never plugged in
            // closes nothing.
            case SDL_EVENT_GAMEPAD_REMOVED when pads.Remove(e.gdevice.which, out var unplugged):
                unplugged.Unplug();
                SDL_CloseGamepad(SDL_GetGamepadFromID(e.gdevice.which));
                break;
            case SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EVENT_GAMEPAD_BUTTON_UP when NumberOf(e.gbutton) is >= 0 and var number:
                pads.GetValueOrDefault(e.gbutton.which)?.SetButton(number, e.gbutton.down);
                break;
            case SDL_EVENT_GAMEPAD_AXIS_MOTION:
                // The sticks come in the order of PadAxis, and count y downwards.
                var axis = (PadAxis)e.gaxis.axis;
                // The lowest value, -32768, would give slightly less than -1, so it is cut off
                // there; 32767 gives exactly 1.
                var pushed = Math.Max(-1, e.gaxis.value / (float)short.MaxValue);
                pads.GetValueOrDefault(e.gaxis.which)?.SetAxis(axis, axis is PadAxis.LeftY or PadAxis.RightY ? -pushed : pushed);
                break;
        }
    }

    private static TouchPhase PhaseOf(SDL_EventType type) => type switch
    {
        SDL_EVENT_FINGER_DOWN => TouchPhase.Began,
        SDL_EVENT_FINGER_UP => TouchPhase.Ended,
        SDL_EVENT_FINGER_CANCELED => TouchPhase.Cancelled,
        _ => TouchPhase.Moved,
    };

    private void Plug(SDL_JoystickID id, Devices devices)
    {
        // Null when the pad cannot be opened; it is then left out, and its events find no entry.
        var opened = SDL_OpenGamepad(id);
        if (opened is null || pads.ContainsKey(id))
            return;
        // Rumbling looks the pad up by id each time, so no pointer to a closed one is kept.
        // Strengths must lie in 0 to 1: 0.5 becomes 32767, and 0.25 seconds become 250
        // milliseconds.
        devices.Pads.Add(pads[id] = new Pad(SDL_GetGamepadName(opened) ?? "", KindOf(SDL_GetGamepadType(opened)), (left, right, seconds) =>
            SDL_RumbleGamepad(SDL_GetGamepadFromID(id), (ushort)(left * ushort.MaxValue), (ushort)(right * ushort.MaxValue), (uint)(seconds * 1000))));
    }

    /// <summary>
    /// The Nintendo range relies on the order of SDL's enum. Types not named here, the Xbox 360 pad
    /// among them, count as Letters.
    /// </summary>
    private static PadKind KindOf(SDL_GamepadType type) => type switch
    {
        SDL_GAMEPAD_TYPE_XBOXONE => PadKind.XboxOne,
        SDL_GAMEPAD_TYPE_PS3 => PadKind.PlayStation3,
        SDL_GAMEPAD_TYPE_PS4 => PadKind.PlayStation4,
        SDL_GAMEPAD_TYPE_PS5 => PadKind.PlayStation5,
        >= SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_PRO and <= SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_JOYCON_PAIR => PadKind.Nintendo,
        _ => PadKind.Letters,
    };

    // Whoever is told to press A looks for the letter, and that is not at the same place on every pad.
    private static int NumberOf(in SDL_GamepadButtonEvent e) => SDL_GetGamepadButtonLabel(SDL_GetGamepadFromID(e.which), e.Button) switch
    {
        SDL_GAMEPAD_BUTTON_LABEL_A => 0,
        SDL_GAMEPAD_BUTTON_LABEL_B => 1,
        SDL_GAMEPAD_BUTTON_LABEL_X => 2,
        SDL_GAMEPAD_BUTTON_LABEL_Y => 3,
        _ => Array.IndexOf(padButtons, e.Button),
    };

    // Where letters of another script are printed, Latin ones stand beside them: the library gives those, and the digits of a French keyboard.
    private static Dictionary<string, string> ReadLayout()
    {
        var signs = new Dictionary<string, string>();
        foreach (var (name, place) in KeyNames.Keyboard)
        {
            // The lower bound leaves out Return, Tab, Escape and Space, and the upper one arrows
            // and function keys, whose codes lie far above it. On a French keyboard the place of Q
            // gives "A". Keys left out get no entry.
            if (SDL_GetKeyFromScancode((SDL_Scancode)place, SDL_Keymod.SDL_KMOD_NONE, key_event: true) is > SDL_Keycode.SDLK_SPACE and not SDL_Keycode.SDLK_DELETE and <= LastLetter and var key)
                signs[name] = SDL_GetKeyName(key) ?? "";
        }
        return signs;
    }

    /// <summary>
    /// Expects pixels, so callers scale first: the mouse by density, fingers from 0 to 1 by the
    /// window's size. The size is read each time, so a resize counts at once.
    /// </summary>
    private Vector2 ToScreen(Vector2 pixel) => window.Size.ToScreen(pixel);
}
