namespace Duskwharf.LevelEdit;

public sealed class OptionInfo
{
    /// <summary>The text id of its label.</summary>
    [RefersTo<LocalizationDefineDefine>] public int Discription;

    /// <summary>An event to push; in a dialogue, the id of the choice's row.</summary>
    [RefersTo<EventExDefine>] public int EventID;
}

/// <summary>What the menu of a trigger and the choice in a dialogue share: a column with a focus, worked by the option plan.</summary>
public abstract class OptionView : ManagedView
{
    /// <summary>A stick that is held steps this often.</summary>
    protected const float StepInterval = 0.3f;

    private readonly Slot OptionInputListenTask = new();
    private Action<int>? targetFunction;

    /// <summary>-1 for none.</summary>
    public int FocusIndex { get; private set; }

    protected List<OptionToggle> CurrentToggles { get; } = [];

    protected abstract int FirstFocus { get; }

    private static int HeldStep => InputControl.GetUpKeyDown_Option() ? -1 : InputControl.GetDownKeyDown_Option() ? 1 : 0;

    /// <param name="onSelected">Gets the place of the entry, after the view has closed.</param>
    public static void Open(UIType type, List<OptionInfo> entries, Vector2 position, Action<int> onSelected) =>
        UIManager.Instance!.OpenUI(type, null, type == UIType.UI_OPTIONGROUP_TALK, type == UIType.UI_OPTIONGROUP, entries, position, onSelected);

    public sealed override void Show(bool isPlayTween, object[] param)
    {
        base.Show(isPlayTween, param);
        InputControl.TakeKeys<OptionInput>(this);
        if (!isPlayTween || param is not [List<OptionInfo> entries, Vector2 position, Action<int> callback])
            return;
        targetFunction = callback;
        CurrentToggles.Clear();
        ShowOption(entries, position);
        foreach (var (index, toggle) in CurrentToggles.Index())
            toggle.SetInfo(LocalizationManager.Instance.GetCurLocal(entries[index].Discription), () => Focus(index), () => OnToggleClickCallBack(index));
        Focus(FirstFocus);
    }

    public void OnToggleClickCallBack(int index)
    {
        UIManager.Instance!.HideCurUI();
        targetFunction?.Invoke(index);
    }

    /// <summary>Fills <see cref="CurrentToggles"/>, with one for each entry that it has room for.</summary>
    protected abstract void ShowOption(List<OptionInfo> entries, Vector2 position);

    protected virtual bool IsCancelled() => false;

    protected override void OnActivate()
    {
        base.OnActivate();
        OptionInputListenTask.Routine = Routines.Run(ReadKeys(), this);
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        OptionInputListenTask.Stop();
    }

    private void Focus(int index)
    {
        FocusIndex = index;
        foreach (var (each, toggle) in CurrentToggles.Index())
            toggle.Focus = each == index;
        if (index >= 0)
            Object.Find("Audio_Choose")?.Need<AudioSource>().Play();
    }

    private IEnumerator ReadKeys()
    {
        // With no focus confirm does nothing, so a player who is hurrying through lines cannot choose by accident.
        if (FocusIndex < 0)
        {
            yield return Wait.Until(() => FocusIndex >= 0 || HeldStep != 0);
            if (FocusIndex < 0)
                Focus(0);
            yield return Wait.RealSeconds(StepInterval);
        }
        for (var (stepBefore, steppedAt) = (HeldStep, Clock.RealNow); ;)
        {
            var (hasKeys, step) = (InputControl.HasKeys(Object), HeldStep);
            if (hasKeys && InputControl.GetAKeyDown_Option() && FocusIndex < CurrentToggles.Count)
                OnToggleClickCallBack(FocusIndex);
            else if (hasKeys && IsCancelled())
                UIManager.Instance!.HideCurUI();
            else if (hasKeys && step != 0 && (step != stepBefore || Clock.RealNow - steppedAt >= StepInterval) && CurrentToggles.ElementAtOrDefault(FocusIndex + step) is not null)
            {
                Focus(FocusIndex + step);
                steppedAt = Clock.RealNow;
            }
            stepBefore = step;
            yield return null;
        }
    }
}

/// <summary>An entry of an option view, with its label on a child "Info" and the mark of the focus on a child "Choise".</summary>
[Needs("Info", "Choise")]
public sealed class OptionToggle : Component, IPointerMove, IPointerDown, IPointerClick
{
    private Action? onFocus, onClick;

    [NotData]
    public bool Focus
    {
        get;
        set => Object.Need("Choise").Active = field = value;
    }

    public void SetInfo(string text, Action focused, Action clicked) => (Object.Need<Text>("Info").Content, onFocus, onClick) = (text, focused, clicked);

    // Not on entering: a mouse that rests where the view opens has chosen nothing.
    public void OnPointerMove(PointerInfo pointer) => OnPointerDown(pointer);

    public void OnPointerDown(PointerInfo pointer)
    {
        if (!Focus)
            onFocus?.Invoke();
    }

    public void OnPointerClick(PointerInfo pointer) => onClick?.Invoke();
}
