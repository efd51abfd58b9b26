namespace Duskwharf;

public sealed class UIInfo
{
    public Template? UIGo;
    public UIType Type;

    /// <summary>A view of the scene serves the type, and not a template.</summary>
    public bool IsResident;
}

/// <summary>Opens and closes the views of play. Only the newest is active; when the last one closes, the player walks again.</summary>
public sealed class UIManager : SceneSingleton<UIManager>
{
    private const string NoSuchView = "没有找到指定类型的UI";

    /// <summary>The first row of a type counts.</summary>
    public List<UIInfo> AllUITemplates = [];

    private readonly List<IUIBaseEx> _CurOpenUIs = [];
    private readonly List<IResidentUIBase> _ResidentUIs = [];
    private SceneObject _GuiFace = null!;

    public bool HaveUIOpenNow => _CurOpenUIs is not [];

    /// <summary>If that type is on top already, it is only handed the data and parameters.</summary>
    /// <param name="isSaveCurUI">The top view stays below the new one; else it closes first.</param>
    /// <param name="isHideCurUI">A view that stays is hidden meanwhile.</param>
    public void OpenUI(UIType type, object? data = null, bool isSaveCurUI = false, bool isHideCurUI = false, params object[] param)
    {
        var top = _CurOpenUIs.FirstOrDefault();
        if (top?.type == type)
        {
            if (data is not null || param is not [])
                top.UpdateUI(data, param);
        }
        else if (top is not null && !isSaveCurUI)
        {
            HideUI(top);
            DelayExecute(top.CloseAnimaDelay, () => ShowOnTop(type, data, param, NoSuchView));
        }
        else
        {
            if (isHideCurUI)
                top?.Hide(false);
            ShowOnTop(type, data, param, $"{NoSuchView} : {type}");
        }
    }

    public void OpenUIHideResident(
        UIType type, object? data = null, bool isSaveCurUI = false, bool isHideCurUI = false, bool isHideResidentUI = false, params object[] param)
    {
        OpenUI(type, data, isSaveCurUI, isHideCurUI, param);
        if (isHideResidentUI)
            _ResidentUIs.ForEach(resident => resident.Hide(true));
    }

    /// <summary>The view below is not shown again.</summary>
    /// <param name="isDestroy">It also leaves the list of open views.</param>
    public void HideUI(IUIBaseEx? uiBase, bool isDestroy = true)
    {
        if (uiBase is null)
            Debugger.LogError(NoSuchView);
        uiBase?.Hide(true);
        if (isDestroy && uiBase is not null)
            SortUI(uiBase, isAdd: false);
    }

    public void HideUI(UIType type, bool isDestroy = true)
    {
        HideUI(_CurOpenUIs.Find(view => view.type == type) ?? FindResident(type), isDestroy);
        if (HaveUIOpenNow)
            return;
        InputControl.ChangeNormalInputEx();
        RestResidents();
    }

    /// <summary>Closes the top view, and shows the one below it again.</summary>
    public void HideCurUI()
    {
        if (_CurOpenUIs is not [var top, ..])
            return;
        HideUI(top);
        if (!HaveUIOpenNow)
            EndViewMode();
        else if (top.CloseAnimaDelay > 0)
            DelayExecute(top.CloseAnimaDelay, ShowTopAgain);
        else
            ShowTopAgain();
    }

    /// <summary>Closes a view wherever it lies: nobody loses what has been opened over it.</summary>
    public void CloseUI(UIType type)
    {
        if (_CurOpenUIs is [var top, ..] && top.type == type)
            HideCurUI();
        else if (_CurOpenUIs.Find(view => view.type == type) is { } below)
            HideUI(below);
    }

    /// <summary>A resident that is also open gets it twice.</summary>
    public void UpdateUIByType(UIType type, object? data = null, params object[] param)
    {
        foreach (var view in _ResidentUIs.Concat(_CurOpenUIs).Where(view => view.type == type).ToList())
            view.UpdateUI(data, param);
    }

    public void UpdateUIByCurUI(object? data = null)
    {
        if (_CurOpenUIs is [var top, ..])
            top.UpdateUI(data, []);
        else
            Debugger.LogError("当前没有打开UI界面");
    }

    public bool IsResidentShown { get; private set; } = true;

    public void ShowResidentUI() => ShowHideResidentUI(true);

    public void HideResidentUI() => ShowHideResidentUI(false);

    public void ShowHideResidentUI(bool show)
    {
        IsResidentShown = show;
        _ResidentUIs.ForEach(resident => resident.ShowHideDirectly(show));
        if (show)
            CaseReductionManager.Instance?.ShowGraphMark();
        else
            CaseReductionManager.Instance?.HideGraphMark();
    }

    public void RegisterResindentUI(IResidentUIBase uiBase) => _ResidentUIs.Add(uiBase);

    protected override void OnCreate()
    {
        base.OnCreate();
        (_GuiFace = Object.Need("GUIFace_Di")).Active = false;
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        _ResidentUIs.ForEach(resident => resident.Show(false, []));
    }

    protected override void OnListen()
    {
        Listen<IResidentUIBase>(GameEvent.UIManager.OnRegisterResidentUI, RegisterResindentUI);
        Listen(GameEvent.GameSystem.OnGameFailure, CloseAll);
        Listen(GameEvent.GameSystem.OnResetGameManager, CloseAll);
    }

    // Nothing of an abandoned game may stay on the screen, keep the keys, or push its events later.
    private void CloseAll()
    {
        if (!HaveUIOpenNow)
            return;
        while (_CurOpenUIs is [var top, ..])
            HideUI(top);
        EndViewMode();
    }

    private void EndViewMode()
    {
        RestResidents();
        InputControl.ChangeNormalInputEx();
    }

    private void RestResidents()
    {
        SetMaskEnable(false);
        _ResidentUIs.ForEach(resident => resident.Show(false, []));
    }

    private void ShowOnTop(UIType type, object? data, object[] param, string ifMissing)
    {
        if (FindUIGoByUIType(type) is not { } view)
        {
            Debugger.LogError(ifMissing);

            // Another may have closed for it.
            if (!HaveUIOpenNow)
                EndViewMode();
            return;
        }
        SortUI(view);
        view.Show(true, param);
        SetMaskEnable(view.IsUIMask);
        if (data is not null)
            view.UpdateUI(data, []);
    }

    private void ShowTopAgain()
    {
        if (_CurOpenUIs is not [var top, ..])
            return;
        SetMaskEnable(top.IsUIMask);
        top.IsActive = true;
        top.Show(false, []);
    }

    private IResidentUIBase? FindResident(UIType type) => _ResidentUIs.Find(resident => resident.type == type);

    private IUIBaseEx? FindUIGoByUIType(UIType type)
    {
        var row = AllUITemplates.Find(info => info.Type == type);
        if (row is { IsResident: true })
            return FindResident(type);
        if (SceneObjectPool.Instance.GetObject(row?.UIGo, Vector3.Zero) is not { } made)
            return null;
        made.SetParent(Object, keepWorld: false);
        (made.Name, made.Rect.AnchoredPosition) = (row!.UIGo!.Name, Vector2.Zero);
        made.SetLast();
        var view = made.Need<IUIBaseEx>();
        view.type = type;
        return view;
    }

    private void SortUI(IUIBaseEx ui, bool isAdd = true)
    {
        _CurOpenUIs.Remove(ui);
        if (ui.IsActive = isAdd)
            _CurOpenUIs.Insert(0, ui);
        foreach (var below in _CurOpenUIs.Skip(1))
            below.IsActive = false;
    }

    private void SetMaskEnable(bool enable) =>
        _GuiFace.Active = enable || (_GuiFace.Active && _CurOpenUIs.Exists(view => view.IsUIMask));

    private void DelayExecute(float delayTime, Action action)
    {
        GameRoutines.RunUntilReset(Steps(), this);

        IEnumerator Steps()
        {
            if (delayTime > 0)
                yield return Wait.Seconds(delayTime);
            action();
        }
    }
}
