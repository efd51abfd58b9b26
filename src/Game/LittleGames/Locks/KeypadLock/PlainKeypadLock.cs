namespace Duskwharf;

/// <summary>A keypad without a first line or a help page.</summary>
public abstract class PlainKeypadLock : GameComponent, IStartLittleGame
{
    public Debt? Owed { get; private set; }

    protected LittleGameDefine Row { get; private set; } = new();

    /// <summary>The code was right, and nothing more counts.</summary>
    protected bool IsOpened => Owed is not null;

    protected bool TakesInput => !IsOpened && InputControl.IsOnTop(Object);

    public virtual void StartLittleGame(LittleGameDefine def, int templateId)
    {
        Row = def;
        if (def.Password is [])
            Log.Error($"LittleGame {def.ID} has no Password, so nothing opens it.");
        Object.Active = true;
    }

    /// <summary>Its keys. Called in every frame in which it has control.</summary>
    protected abstract void InputListen();

    protected void Open()
    {
        Owed = EventTreeManager.Instance.Owe(Row.SuccTriggerEvent);
        RunNow(PuzzleEnding.Play(Object, Row, deed: null));
    }

    protected override void OnFrame()
    {
        if (TakesInput)
            InputListen();
    }
}
