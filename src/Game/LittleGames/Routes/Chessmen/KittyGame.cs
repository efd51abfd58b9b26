/*
 * Lets the player swap pairs of pieces on a numbered board by key or pointer. StartLittleGame
 * picks the board and binds each button to its index. Both kinds of input end in OnPitch, which
 * moves the cursor, and OnClick, which picks up a piece or swaps it with the one already held.
 * After a swap, Check asks HasLine and solves the game if no line is left. Cursor, held piece and
 * handlers all go by index in AllChessman, so a swap has to bind both places anew.
 */
using System.Globalization;

namespace Duskwharf;

/// <summary>Black and white chessmen in rows of four. Two at a time change places, until no three of a colour stand in a line.</summary>
public sealed class KittyGame : RebuiltGame, IPairBoard<ChessmanInfo>
{
    private const int RowLength = 4;

    private readonly List<int> Choose = [];
    private KittyTemplate? CurTemplate;
    private int CurClickIndex = -1;

    /// <summary>Whether three of a colour stand side by side or one below the other.</summary>
    public static bool HasLine(IReadOnlyList<bool> colours)
    {
        for (var i = 0; i < colours.Count; i++)
        {
            // A line along a row can start only in the first two columns: at index 2, 2 + 2 is not
            // below 4, because index 4 is already in the next row. Diagonals do not count.
            if ((i % RowLength + 2 < RowLength && IsLine(i, 1)) || IsLine(i, RowLength))
                return true;
        }
        return false;

        bool IsLine(int first, int step) =>
            first + 2 * step < colours.Count && colours[first] == colours[first + step] && colours[first] == colours[first + 2 * step];
    }

    public override void StartLittleGame(LittleGameDefine def, int templateId)
    {
        var boards = Object.Children.Where(board => int.TryParse(board.Name, out _)).Select(board => new KittyTemplate(board)).ToList();
        boards.ForEach(board => board.Template.Active = false);
        // Picked by position, while Restart is given the Id, so the boards have to stand in order
        // from 1 without a gap.
        CurTemplate = boards[templateId - 1];
        for (var i = 0; i < CurTemplate.AllChessman.Count; i++)
        {
            CurTemplate.AllChessman[i].PitchBtn.SetNotUpdate(true);
            Bind(i);
        }
        OnPitch(0);
        CurTemplate.Template.Active = true;
        CurTemplate.Template.Need<Animator>("Cat").SetBool("Catani", true);
        CurTemplate.Template.Need<Animator>("Win").SetBool("CatWin", false);
        ResetButton?.onClick += StartOver;
        base.StartLittleGame(def, templateId);
    }

    public bool LetGo()
    {
        if (!TakesInput || Choose is not [var held])
            return false;
        Choose.Clear();
        if (held == CurClickIndex)
            ButtonAt(held).SetPichOnState = true;
        else
            ButtonAt(held).SetNormalState = true;
        return true;
    }

    protected override void OnFrame()
    {
        var way = InputControl.ReadStepInUI();
        if (!TakesInput)
            return;
        if (InputControl.GetAKeyDownInUI())
            OnClick(CurClickIndex);
        else if (InputControl.GetResetKeyUpInUI())
            StartOver();
        else if (way != Vector2.Zero)
            MoveCursor(Math.Abs(way.X) > Math.Abs(way.Y) ? Math.Sign(way.X) : -Math.Sign(way.Y) * RowLength);
    }

    private void StartOver()
    {
        if (TakesInput)
            Restart(CurTemplate!.Id);
    }

    /// <summary>
    /// Only the ends of the list stop the cursor: a step of 1 from index 3 goes to 4, in the next
    /// row. OnFrame passes -4 for a positive Y and 4 for a negative one.
    /// </summary>
    private void MoveCursor(int step)
    {
        if (CurClickIndex + step >= 0 && CurClickIndex + step < CurTemplate!.AllChessman.Count)
            OnPitch(CurClickIndex + step);
    }

    private UIButton ButtonAt(int index) => CurTemplate!.AllChessman[index].PitchBtn;

    private void Bind(int index)
    {
        var button = ButtonAt(index);
        button.SetNormalState = true;
        // Bind runs again after a swap, and without this the button would keep the handler for its
        // former place as well.
        button.onClick.RemoveAll();
        button.onClick.Add(() => OnClick(index));
        button.onPitchClick = () => OnPitch(index);
    }

    private void OnPitch(int index)
    {
        if (index == CurClickIndex)
            return;
        if (CurClickIndex >= 0)
        {
            PuzzleSounds.Focus();
            // Only the cursor's own look is taken back, so a piece shown as clicked stays so when
            // the cursor moves on.
            if (ButtonAt(CurClickIndex).State == UIButtonState.PitchOn)
                ButtonAt(CurClickIndex).SetNormalState = true;
        }
        CurClickIndex = index;
        if (!Choose.Contains(index))
            ButtonAt(index).SetPichOnState = true;
    }

    private void OnClick(int index)
    {
        if (!TakesInput)
            return;
        PuzzleSounds.Press();
        if (Choose.Contains(index))
        {
            LetGo();
            return;
        }
        Choose.Add(index);
        if (Choose is not [var first, var second])
        {
            ButtonAt(index).SetClickState = true;
            return;
        }
        Choose.Clear();
        CurTemplate!.Swap(first, second);
        Bind(first);
        Bind(second);
        // Bind has just set both to normal, so the cursor's look has to be given after it.
        ButtonAt(second).SetPichOnState = true;
        CurClickIndex = second;
        Check();
    }

    private void Check()
    {
        if (HasLine([.. CurTemplate!.AllChessman.Select(chessman => chessman.IsBlack)]))
        {
            Debugger.Log("还没有解密成功");
            return;
        }
        CurTemplate.Template.Need<Animator>("Win").SetBool("CatWin", true);
        Solve();
    }

    /// <summary>One board. Its object is named by its number.</summary>
    private sealed class KittyTemplate(SceneObject board)
    {
        public int Id { get; } = int.Parse(board.Name, CultureInfo.InvariantCulture);
        public SceneObject Template => board;

        /// <summary>Row by row.</summary>
        public List<ChessmanInfo> AllChessman { get; } = board.Need("Chessmans").AllBelow<ChessmanInfo>();

        public void Swap(int a, int b)
        {
            // The lower place first, so that taking one out does not move the other's.
            var (low, high) = (AllChessman[Math.Min(a, b)].Object, AllChessman[Math.Max(a, b)].Object);
            // Both are read before either is set, because each move shifts the pieces between.
            // With places 2 and 5, the high piece goes to 2 and pushes the low one to 3; then the
            // low one goes to 5 and those between slide back.
            var (lowIndex, highIndex) = (low.SiblingIndex, high.SiblingIndex);
            high.SiblingIndex = lowIndex;
            low.SiblingIndex = highIndex;
            (AllChessman[a], AllChessman[b]) = (AllChessman[b], AllChessman[a]);
        }
    }
}

public sealed class ChessmanInfo : Component
{
    public bool IsBlack;
    public required UIButton PitchBtn;
}
