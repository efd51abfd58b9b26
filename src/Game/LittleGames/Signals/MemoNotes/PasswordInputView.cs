namespace Duskwharf.LittleGame.Memotip;

/// <summary>The keypad before the notes. Its fourth key is judged at once.</summary>
public sealed class PasswordInputView : Component
{
    /// <summary>The display, from the left, and what an empty cell of it shows.</summary>
    public List<Image> InputPrinterList = [];

    public Sprite? NoneInputSprite;

    /// <summary>By value: what stands on a key, and what the display shows for it.</summary>
    public List<Sprite> PrintSprites = [], OutputSprites = [];

    /// <summary>The display, and the signs that take its place.</summary>
    public required SceneObject PrinterObject, RightTipObject, ErrorTipObject;

    /// <summary>A page that helps. It covers the keys.</summary>
    public SceneObject? PasswordTip;

    public AudioSource? ButtonPressAudio;

    private const float SignSeconds = 1.5f;

    private MemoTipsManager _GameManager = null!;

    private KeyEntry<PasswordInputButton> Entry => field ??= new(InputPrinterList, NoneInputSprite, key => OutputSprites[key.Value]);

    public void Show(MemoTipsManager game)
    {
        _GameManager = game;
        Object.Active = true;
        KeysArrangement(game.Config.PwdKeysQueue);
        if (game.Config.Password.Count > KeyEntry<PasswordInputButton>.Length)
            Log.Error($"LittleGame {game.Config.ID}: nobody can enter a code of {game.Config.Password.Count} keys.");
    }

    public void OnWidgetClicked(PasswordInputButton key)
    {
        if (_GameManager.IsLoseControl)
            return;
        ButtonPressAudio?.Play();
        if (key.ButtonType == PasswordInputButton.Type.Pound)
            Entry.Clear();
        else if (key.ButtonType == PasswordInputButton.Type.Backspace)
            Entry.Pop();
        else if (key.ButtonType == PasswordInputButton.Type.Tip)
            PasswordTip?.Active = true;
        else if (Entry.Push(key))
            RunNow(VerifyPassword());
    }

    // The last value stands in the middle of the bottom row, between two keys that the template sets.
    private void KeysArrangement(List<int> values)
    {
        var keys = Object.AllBelow<PasswordInputButton>();
        for (var i = 0; i < values.Count; i++)
        {
            var key = keys[i == values.Count - 1 ? i + 1 : i];
            key.Value = values[i];
            key.Print.Sprite = PrintSprites[values[i]];
        }
    }

    private IEnumerator VerifyPassword()
    {
        var isRight = Entry.Matches(_GameManager.Config.Password, key => key.Value);
        var sign = isRight ? RightTipObject : ErrorTipObject;
        _GameManager.IsJudging = true;
        (PrinterObject.Active, sign.Active) = (false, true);
        yield return Wait.Seconds(SignSeconds);
        (PrinterObject.Active, sign.Active) = (true, false);
        Entry.Clear();
        _GameManager.IsJudging = false;
        if (!isRight)
            yield break;
        Object.Active = false;
        _GameManager.OnPasswordCorrect();
    }
}

public sealed class PasswordInputButton : Component, IPointerClick
{
    public required PasswordInputView BelongsView;
    public required Image Print;
    public Type ButtonType;

    public enum Type
    {
        Number,

        /// <summary>Clears the entry.</summary>
        Pound,

        Backspace,

        /// <summary>Shows the page that helps.</summary>
        Tip,
    }

    /// <summary>Dealt out by the puzzle's row.</summary>
    [NotData]
    public int Value { get; set; }

    public void OnPointerClick(PointerInfo pointer) => BelongsView.OnWidgetClicked(this);
}
