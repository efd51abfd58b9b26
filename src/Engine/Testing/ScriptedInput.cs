namespace Engine2D;

/// <summary>Takes the names that <see cref="Keys"/> takes; a named button presses its first key.</summary>
public sealed class ScriptedKeys(Session session)
{
    /// <summary>Down in the next frame, up in the one after.</summary>
    public void Press(string name)
    {
        Hold(name);
        session.Script(_ => Release(name));
    }

    public void Hold(string name) => Set(name, true);

    public void Release(string name) => Set(name, false);

    public void Type(string text) => session.Script(devices => devices.Type(text));

    /// <summary>Changes the layout. Gives what is printed on the keys that bear A to Z in America, in that order.</summary>
    public void Print(string letters) => session.Script(devices =>
        devices.Layout = letters.Index().ToDictionary(static key => $"{(char)('a' + key.Index)}", static key => $"{key.Item}"));

    /// <summary>As an input method does before the text is settled.</summary>
    public void Compose(string text) => session.Script(devices => devices.Composed = text);

    private void Set(string name, bool down)
    {
        session.World.MakeCurrent();
        var key = Keys.Binding(name).Plus.FirstOrDefault() ?? throw new ArgumentException($"There is no key or button \"{name}\".");
        session.Script(_ => key.Set(down));
    }
}

public sealed class ScriptedMouse(Session session)
{
    private Vector2 place;

    /// <summary>It is a finger on a touch screen: nowhere before it comes down, and with one button.</summary>
    public bool IsFinger { get; set; }

    /// <summary>In reference pixels, y up.</summary>
    public void MoveTo(float x, float y) => MoveTo(new Vector2(x, y));

    public void MoveTo(Vector2 place)
    {
        this.place = place;
        if (IsFinger)
            Touch(TouchPhase.Moved);
        else
            session.Script(devices => devices.MoveMouse(place));
    }

    public void MoveTo(SceneObject target) => MoveTo(ScreenPlaces.Of(target));

    public void Down(int button = 0) => Set(button, true);

    public void Up(int button = 0) => Set(button, false);

    public void Wheel(float notches, float sideways = 0) => session.Script(devices => devices.Scroll(notches, sideways));

    /// <summary>Down and up within one frame, where the mouse is. A finger takes two.</summary>
    public void Click(int button = 0)
    {
        Down(button);
        Up(button);
    }

    /// <inheritdoc cref="Session.Click" path="/exception"/>
    public void Click(SceneObject target)
    {
        MoveTo(ScreenPlaces.Reachable(target));
        Click();
    }

    private void Set(int button, bool down)
    {
        if (!IsFinger)
            session.Script(devices => PressWhereItIs(devices, button, down, place));
        else if (button == 0)
            Touch(down ? TouchPhase.Began : TouchPhase.Ended);
        else
            throw new InvalidOperationException("A finger has no other button.");
    }

    // The system tells the place with each button, also while the game steers the pointer elsewhere.
    private static void PressWhereItIs(Devices devices, int button, bool down, Vector2 place)
    {
        devices.MoveMouse(place);
        devices.MouseButtons[button].Set(down);
    }

    private void Touch(TouchPhase phase) => session.Touch(phase, place);
}

/// <summary>Buttons go by the names of data/Input: "A", "Start", "DPadUp".</summary>
public sealed class ScriptedPad
{
    private readonly Session session;
    private readonly Pad pad;

    internal ScriptedPad(Session session, string name, PadKind kind)
    {
        this.session = session;
        pad = new Pad(name, kind, (left, right, seconds) => Vibrations.Add((left, right, seconds)));
        session.Script(devices => devices.Pads.Add(pad));
    }

    public List<(float Left, float Right, float Seconds)> Vibrations { get; } = [];

    public void Press(string button)
    {
        Hold(button);
        session.Script(_ => Release(button));
    }

    public void Hold(string button) => Set(KeyNames.PadButton(button), true);

    public void Release(string button) => Set(KeyNames.PadButton(button), false);

    public void Push(PadAxis axis, float value) => session.Script(_ => pad.SetAxis(axis, value));

    public void Unplug() => session.Script(_ => pad.Unplug());

    private void Set(int button, bool down) => session.Script(_ => pad.SetButton(button, down));
}
