namespace Duskwharf;

// These hold their places in the order of start-up and reset. They have nothing to manage yet.
public sealed class EventManager : ASingleTonClass<EventManager>
{
    public void Init() { }

    public override ASingleTonClass ResetInstance()
    {
        Init();
        SingleTonManager.AddSingleTon(this);
        return this;
    }
}

public sealed class DialogManager : ASingleTonClass<DialogManager>
{
    public void Init() { }
}

public sealed class NoteBookSystemManager : SceneSingleton<NoteBookSystemManager>
{
    public void Reset() { }
}
