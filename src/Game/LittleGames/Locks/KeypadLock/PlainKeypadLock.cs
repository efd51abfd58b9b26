namespace Duskwharf;

/// <summary>A keypad without lines or a help page: a code, and its reward before the host closes.</summary>
public abstract class PlainKeypadLock : GameComponent, IStartLittleGame
{
    public Debt? Owed { get; private set; }

    protected LittleGameDefine Row { get; private set; } = new();

    /// <summary>The code was right, and nothing more counts.</summary>
    protected bool IsOpened
    {
        get;
        set
        {
            if (field = value)
                Owed ??= EventTreeManager.Instance.Owe(Row.SuccTriggerEvent);
        }
    }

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

    protected override void OnFrame()
    {
        if (TakesInput)
            InputListen();
    }

    protected void Reward()
    {
        Owed?.Pay();
        LittleGameViewEx.ClosePuzzle();
    }
}
