/*
 * Checks how SDL's events become the engine's keys, mouse, touches and pads, without a screen or a
 * device. The constructor starts SDL with its dummy video driver and binds a WindowInput to a
 * hidden window. Each test then pushes raw events or moves a virtual joystick, calls Step to have
 * them read and a frame run, and looks at the engine's static input state. Nothing changes there
 * until Step is called.
 */
using SDL;
using static SDL.SDL3;

namespace Engine2D.Tests;

/// <summary>The window's own code, told by the system of devices that are not there. The window is one that nobody sees.</summary>
public sealed unsafe class WindowInputTests : EngineTest
{
    private readonly GameWindow window;
    private readonly WindowInput input;

    public WindowInputTests()
    {
        // Both hints must come before SDL_Init, which picks the video driver. The second lets
        // joystick events through although the hidden window has no focus.
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "dummy");
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");
        Assert.True(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO), SDL_GetError());
        input = new(window = new RasterWindow(SDL_CreateWindow("", Screen.Width, Screen.Height, SDL_WindowFlags.SDL_WINDOW_HIDDEN)));
        WindowInput.Open();
        Step();
    }

    public override void Dispose()
    {
        window.Dispose();
        base.Dispose();
    }

    [Theory]
    [InlineData(0x045e, 0x02ea, 0, 1, "A B View")]
    [InlineData(0x054c, 0x09cc, 0, 1, "× ○ Share")]
    [InlineData(0x054c, 0x0ce6, 0, 1, "× ○ Create")]
    [InlineData(0x057e, 0x2009, 1, 0, "A B −")]
    public void TheButtonThatBearsTheNameDoesIt(ushort maker, ushort model, int confirm, int back, string signs)
    {
        var pad = Plug(maker, model);
        // Place is the button pressed on the pad, number the one the engine must report. In the
        // last row confirm is 1, so pressing place 1 must give "joystick button 0".
        foreach (var (place, number) in (ReadOnlySpan<(int, int)>)[(confirm, 0), (back, 1)])
        {
            SDL_SetJoystickVirtualButton(pad, place, true);
            Step();
            Assert.True(Keys.Down($"joystick button {number}"));
            SDL_SetJoystickVirtualButton(pad, place, false);
            Step();
        }
        Assert.Equal(signs, $"{KeySigns.OnPad("A")} {KeySigns.OnPad("B")} {KeySigns.OnPad("Back")}");
    }

    [Fact]
    public void ThePadInUseIsTheOnePressedLastAndOneThatGoesLetsGo()
    {
        var first = Plug(0x054c, 0x09cc);
        var second = Plug(0x045e, 0x02ea);
        Assert.Equal(PadKind.PlayStation4, Pads.InUse!.Kind);
        // The axis pushed fully to one side reads as -1, and its movement alone makes the second
        // pad the one in use.
        SDL_SetJoystickVirtualAxis(second, 0, short.MinValue);
        Step();
        Assert.Equal((PadKind.XboxOne, -1), (Pads.InUse.Kind, Keys.Axis("Horizontal")));
        SDL_DetachVirtualJoystick(SDL_GetJoystickID(second));
        Step();
        Assert.Equal((PadKind.PlayStation4, 0), (Pads.InUse.Kind, Keys.Axis("Horizontal")));
        SDL_DetachVirtualJoystick(SDL_GetJoystickID(first));
        Step();
        Assert.Null(Pads.InUse);
    }

    [Fact]
    public void NothingIsHeldWhenTheWindowLosesTheFocus()
    {
        var clicked = 0;
        e.Make("""<object size="1920 1080"><Canvas/><Image/><Button/></object>""").Need<Button>().Clicked.Add(() => clicked++);
        var pad = Plug(0x045e, 0x02ea);
        SDL_SetJoystickVirtualButton(pad, 1, true);
        Push(new() { key = new() { type = SDL_EventType.SDL_EVENT_KEY_DOWN, scancode = SDL_Scancode.SDL_SCANCODE_D, down = true } });
        Push(new() { button = new() { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = (byte)SDLButton.SDL_BUTTON_LEFT, down = true, x = 500, y = 500 } });
        Step();
        Assert.True(Keys.Held("d") && Mouse.Held(0) && Keys.Held("joystick button 1"));
        // No release is pushed for key, mouse or pad button, so only the loss of focus can let
        // them go. The press had landed on the button, yet letting go this way must not count as a
        // click.
        Push(new() { window = new() { type = SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST } });
        Step();
        Assert.False(Keys.Held("d") || Mouse.Held(0) || Keys.Held("joystick button 1"));
        Assert.Equal(0, clicked);
    }

    [Fact]
    public void AFingerWhoseEndIsLostDoesNotKeepTheMouse()
    {
        // No finger up or cancel ever follows. Only the plain mouse motions, at 0, 100, 200 and
        // 300, can end the touch.
        Push(new() { tfinger = new() { type = SDL_EventType.SDL_EVENT_FINGER_DOWN, x = 0.5f, y = 0.5f } });
        Step();
        Assert.Equal(1, Touches.Count);
        for (var x = 0; x <= 300; x += 100)
        {
            Push(new() { motion = new() { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = x } });
            Step();
        }
        Assert.Equal((0, 300, false), (Touches.Count, Mouse.Position.X, Mouse.Held(0)));
    }

    private static void Push(SDL_Event happened) => Assert.True(SDL_PushEvent(&happened), SDL_GetError());

    private SDL_Joystick* Plug(ushort maker, ushort model)
    {
        var pad = new SDL_VirtualJoystickDesc
        {
            version = (uint)sizeof(SDL_VirtualJoystickDesc),
            type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD,
            vendor_id = maker,
            product_id = model,
            naxes = 6,
            nbuttons = 15,
        };
        // SDL checks the version field against the size of the struct. The joystick must be opened
        // to be driven, and the Step below lets the engine take notice of it before the test goes
        // on.
        var opened = SDL_OpenJoystick(SDL_AttachVirtualJoystick(&pad));
        Assert.True(opened is not null, SDL_GetError());
        Step();
        return opened;
    }

    private void Step()
    {
        e.World.MakeCurrent();
        input.Read();
        e.Step();
    }
}
