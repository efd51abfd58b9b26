/*
 * Runs a piano puzzle chapter by chapter. Demonstrate plays the tune while control is taken away;
 * after that a key sounds at once and is judged a moment later, in OnKeyboardUp, against the next
 * note of the chapter. A wrong note sets the chapter back to its start. The last right one plays
 * the whole tune again, and then either GoOn moves to the next chapter or the puzzle is solved.
 * _PerformedNoteCount is both the progress made and the index of the note wanted next.
 */
namespace Duskwharf;

/// <summary>A tune is played, and the player has to repeat it: the right keys in the right order, at any pace.</summary>
[NeedsStatesIn(nameof(PianoAnimator), Demonstration)]
public sealed class PianoGameManager : BaseLittleGame
{
    public required Animator PianoAnimator;
    public required AudioSource ChapterAudioPlayer, KeyboardAudioPlayer;
    public required PianoNoteAudioDictionary AudioClipDictionary;
    public List<PianoMusicChapter> MusicChapterConfig = [];

    /// <summary>Plays the tune once more.</summary>
    public Button? _playBtn;

    private const string Demonstration = "PianoGameMu";
    private const float LongLeadIn = 1, ShortLeadIn = 0.35f, KeySeconds = 0.2f, RightSeconds = 0.688f, WrongSeconds = 0.6f, ChapterPause = 0.5f;
    private const int None = -1;

    private PianoKeyboard[] _Keyboards = [];
    private int _PerformedNoteCount, _CurChapterIndex;
    private bool _IsInChapterPlaying;

    /// <summary>A key that was pressed while the one before it still sounded.</summary>
    private int CacheFocusKeyboardIndex = None;

    [NotData]
    public int CurKeyboardIndex
    {
        get;
        set
        {
            if (value == field)
                return;
            // CurFocusKeyboard follows the index, so the old key has to be released before the
            // index changes.
            CurFocusKeyboard.Status = PianoKeyboard.KeyboardStatus.Normal;
            field = _Keyboards.Wrap(value);
            CurFocusKeyboard.Status = PianoKeyboard.KeyboardStatus.Focus;
        }
    }

    public override bool IsMoving => CurFocusKeyboard.Status == PianoKeyboard.KeyboardStatus.Pressed || base.IsMoving;

    private PianoKeyboard CurFocusKeyboard => _Keyboards[CurKeyboardIndex];
    private PianoMusicChapter _CurChapterInfo => MusicChapterConfig[_CurChapterIndex];

    public void OnKeyPressed(PianoKeyboard key)
    {
        if (IsLoseControl)
            return;
        // While the current key is still down it keeps the focus, since OnKeyboardUp judges
        // whichever key has it; the new one waits in the cache until then.
        if (CurFocusKeyboard.Status == PianoKeyboard.KeyboardStatus.Pressed)
            CacheFocusKeyboardIndex = key.Object.SiblingIndex;
        else
            CurKeyboardIndex = key.Object.SiblingIndex;
        OnKeyboardClick();
    }

    protected override void GameInitialize()
    {
        _Keyboards = [.. Object.AllBelow<PianoKeyboard>()];
        // Keys and notes are paired by position, and Zip stops at the shorter of the two, so a key
        // beyond the queue gets no note.
        foreach (var (key, note) in _Keyboards.Zip(Config.PwdKeysQueue))
            key.SetData(this, note, AudioClipDictionary.Find(note));
        AudioManager.Instance?.ReduceBGMVolume();
        _playBtn?.Clicked.Add(() =>
        {
            if (!IsLoseControl)
                OnGameReset();
        });
    }

    protected override void OnGameStarted() => PlayChapter(LongLeadIn);

    protected override void OnFrame()
    {
        base.OnFrame();
        // A waiting key is dropped when the button is let go before the sounding key is done.
        if (Mouse.Up(0))
            CacheFocusKeyboardIndex = None;
    }

    /// <summary>The keys take the pointer.</summary>
    protected override void GameInputHandle() { }

    protected override void OnGameReset()
    {
        // The progress is lost in any case, but PlayChapter does nothing while the tune still
        // sounds, so there may be no replay.
        _CurChapterInfo.OnChapterReset();
        _PerformedNoteCount = 0;
        PlayChapter(ShortLeadIn);
    }

    // A help page that closes during the tune does not give control back.
    protected override void OnControlRecover()
    {
        if (_IsInChapterPlaying)
            IsLoseControl = true;
    }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        AudioManager.Instance?.IncreaseBGMVolume();
    }

    private void PlayChapter(float leadIn)
    {
        if (!ChapterAudioPlayer.IsPlaying && !_IsInChapterPlaying)
            RunNow(Demonstrate(leadIn));
    }

    private IEnumerator Demonstrate(float leadIn)
    {
        _CurChapterInfo.Object.Active = true;
        (IsLoseControl, _IsInChapterPlaying) = (true, true);
        yield return Wait.Seconds(leadIn);
        // The first chapter's state has no number: index 0 gives "PianoGameMu", and index 1 gives
        // "PianoGameMu02".
        PianoAnimator.PlayFromStart(_CurChapterIndex == 0 ? Demonstration : $"{Demonstration}0{_CurChapterIndex + 1}");
        ChapterAudioPlayer.PlayOnce(_CurChapterInfo.ChapterAudio);
        // The end of the animation gives control back, not the end of the sound.
        yield return AnimatorUtil.WaitForAnimPlayOver(PianoAnimator);
        // Cleared before control returns, because OnControlRecover takes control away again while
        // this is set.
        _IsInChapterPlaying = false;
        IsLoseControl = false;
    }

    private void OnKeyboardClick()
    {
        var key = CurFocusKeyboard;
        KeyboardAudioPlayer.Stop();
        key.Status = PianoKeyboard.KeyboardStatus.Pressed;
        if (key.NoteAudioClip is null)
        {
            Log.Error($"钢琴按键 [{key.Object.Name}] 没有获取到正确的音源文件 ");
            // No key-up is scheduled on this path, so the key must not stay Pressed: IsMoving
            // would remain true and later presses would only be cached.
            key.Status = PianoKeyboard.KeyboardStatus.Focus;
            return;
        }
        KeyboardAudioPlayer.PlayOnce(key.NoteAudioClip);
        Later(KeySeconds, OnKeyboardUp);
    }

    // A chapter that has just been completed, or begun anew, takes no more notes, although one may still be on its way.
    private void OnKeyboardUp()
    {
        CurFocusKeyboard.Status = PianoKeyboard.KeyboardStatus.Normal;
        if (!_IsInChapterPlaying && _CurChapterInfo.NoteList.ElementAtOrDefault(_PerformedNoteCount) is { } wanted)
        {
            // The count rises before the coroutine starts. In a chapter of four notes the fourth
            // right key takes it from 3 to 4, which completes the chapter, and a further key finds
            // no note at index 4.
            if (CurFocusKeyboard.Note == (int)wanted.Note)
                RunNow(OnPlayRight(wanted, ++_PerformedNoteCount == _CurChapterInfo.NoteList.Count));
            else
                RunNow(OnPlayWrong(wanted));
        }
        // Only after the judging, or the waiting key would be judged in place of the one that
        // sounded.
        if (CacheFocusKeyboardIndex != None)
            CurKeyboardIndex = CacheFocusKeyboardIndex;
    }

    private IEnumerator OnPlayRight(PianoNote note, bool isComplete)
    {
        note.OnPlayRight();
        // Taken at once, so that no key gets in before the tune. It is not given back here; the
        // next chapter's Demonstrate does that.
        if (isComplete)
            IsLoseControl = true;
        yield return Wait.Seconds(RightSeconds);
        if (!isComplete)
            yield break;
        if (_CurChapterIndex + 1 == MusicChapterConfig.Count)
        {
            Solve(PlayChapter());
            yield break;
        }
        yield return PlayChapter();
        DisplayDialog(Config.DialogTextList.ElementAtOrDefault(1), () => RunNow(GoOn()));
    }

    private IEnumerator PlayChapter()
    {
        var chapter = _CurChapterInfo;
        ChapterAudioPlayer.PlayOnce(chapter.ChapterAudio);
        chapter.ChapterAniamtor.PlayFromStart("Note_Ani");
        yield return AnimatorUtil.WaitForAnimPlayOver(chapter.ChapterAniamtor);
    }

    private IEnumerator OnPlayWrong(PianoNote wanted)
    {
        IsLoseControl = true;
        wanted.OnPlayWrong();
        yield return Wait.Seconds(WrongSeconds);
        _CurChapterInfo.OnChapterReset();
        _PerformedNoteCount = 0;
        IsLoseControl = false;
    }

    private IEnumerator GoOn()
    {
        IsLoseControl = true;
        // Must come before the index moves on, or the new chapter would be hidden and the old one
        // left in sight.
        _CurChapterInfo.Object.Active = false;
        (_CurChapterIndex, _PerformedNoteCount) = (_CurChapterIndex + 1, 0);
        yield return Wait.Seconds(ChapterPause);
        // PlayChapter silently does nothing while the player is busy. Without this wait the next
        // demonstration could be skipped, and with it the step that returns control.
        while (ChapterAudioPlayer.IsPlaying)
            yield return null;
        PlayChapter(LongLeadIn);
    }
}
