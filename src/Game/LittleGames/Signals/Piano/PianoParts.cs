/*
 * Parts of a piano puzzle: keys, the notes of a score, chapters that group notes, and the clip for
 * each pitch. A key doesn't change its look when pressed; it hands itself to the PianoGameManager
 * given in SetData, and until then a press does nothing. Resetting a chapter passes to each
 * PianoNote in its NoteList, whose animator returns to its neutral state.
 */
namespace Duskwharf;

/// <summary>One of its looks is shown at a time.</summary>
public sealed class PianoKeyboard : Component, IPointerDown
{
    public required SceneObject NormalStateSprite, PressedStateSprite, FocusStateSprite;

    /// <summary>Marks the key that was used last. A pressed one keeps it.</summary>
    public SceneObject? ArrowTip;

    private PianoGameManager? _GameManager;

    public enum KeyboardStatus
    {
        Normal,
        Focus,
        Pressed,
    }

    public AudioClip? NoteAudioClip { get; private set; }
    public int Note { get; private set; }

    [NotData]
    public KeyboardStatus Status
    {
        get;
        set
        {
            // A new key already counts as Normal, so assigning Normal first changes nothing, and
            // the sprites stay as the scene set them.
            if (value == field)
                return;
            field = value;
            NormalStateSprite.Active = value == KeyboardStatus.Normal;
            FocusStateSprite.Active = value == KeyboardStatus.Focus;
            PressedStateSprite.Active = value == KeyboardStatus.Pressed;
            // Focus to Pressed leaves the arrow shown, Normal to Pressed leaves it hidden; going
            // back to Normal hides it.
            if (value != KeyboardStatus.Pressed)
                ArrowTip?.Active = value == KeyboardStatus.Focus;
        }
    }

    public void SetData(PianoGameManager game, int note, AudioClip? clip) => (_GameManager, Note, NoteAudioClip) = (game, note, clip);

    public void OnPointerDown(PointerInfo pointer) => _GameManager?.OnKeyPressed(this);
}

/// <summary>A tune and its score.</summary>
[NeedsStatesIn(nameof(ChapterAniamtor), "Note_Ani")]
public sealed class PianoMusicChapter : Component
{
    public required Animator ChapterAniamtor;
    public AudioClip? ChapterAudio;
    public List<PianoNote> NoteList = [];

    public void OnChapterReset() => NoteList.ForEach(note => note.Reset());
}

/// <summary>A note of the score, which shows how it was played.</summary>
[NeedsStatesIn(nameof(NoteAniamtor), "Note_Right", "Note_Wrong", "Note_Nomal")]
public sealed class PianoNote : Component
{
    public required Animator NoteAniamtor;
    public PianoNoteAudioDictionary.PianoNote Note;

    public void OnPlayRight() => NoteAniamtor.Play("Note_Right");

    public void OnPlayWrong() => NoteAniamtor.Play("Note_Wrong");

    public void Reset() => NoteAniamtor.Play("Note_Nomal");
}

/// <summary>How each note sounds.</summary>
public sealed class PianoNoteAudioDictionary : Component
{
    public List<NoteAudio> AudioDictionary = [];

    public enum PianoNote
    {
        Do = 1,
        Ri,
        Mi,
        Fa,
        So,
        La,
        Xi,
    }

    /// <summary>
    /// Matches by number, so 3 finds the entry for Mi. The first of several matches wins; no match
    /// gives null, as does an entry without a clip.
    /// </summary>
    public AudioClip? Find(int note) => AudioDictionary.Find(entry => (int)entry.note == note)?.AudioClip;

    public sealed class NoteAudio
    {
        public PianoNote note;
        public AudioClip? AudioClip;
    }
}
