namespace Duskwharf;

// These hold their places in the order of start-up and of an event's effects. They have nothing to show yet.
public sealed class DialogManager : ASingleTonClass<DialogManager>
{
    public void Init() { }
}

public sealed class NoteBookSystemManager : SceneSingleton<NoteBookSystemManager>
{
    public void Reset() { }
}

public sealed class EmojiManager : PlainSingleton<EmojiManager>
{
    public void OpenEmoji(int emojiId) => Unbuilt.Skip("emoji", emojiId);
}
