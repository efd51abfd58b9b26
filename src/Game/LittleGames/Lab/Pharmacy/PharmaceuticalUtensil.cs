namespace Duskwharf;

/// <summary>
/// A place on the bench where the materials of a recipe become something new. The first material chooses the recipe. Nothing is
/// used up before the product is there.
/// </summary>
public abstract class PharmaceuticalUtensil : DragItem
{
    /// <summary>Lights up during a drag by "IsDrag", and below it by "IsEnter".</summary>
    public required Animator _outSideAnimator;

    public required Animator ViewAnimator;

    /// <summary>Heard while the process runs.</summary>
    public required AudioSource QTEAudio;

    public required UtensilArrowTip ArrowTip;

    /// <summary>Says that a press starts the process.</summary>
    public required Animator QTETipAnimator;

    public List<ProcessableMaterial> ProcessableMaterialList = [];

    private const int DoesNotBelongHere = 114086;
    private const float NearlyOver = 0.9f;

    public enum Status
    {
        Normal,
        Selected,
    }

    /// <summary>One recipe.</summary>
    public sealed class ProcessableMaterial
    {
        /// <summary>For a process on the bar.</summary>
        public ProcessDataDefine? QTEDataDefine;

        [RefersTo<ItemDefine>] public int GeneratedPropID;

        /// <summary>One of each, in any order.</summary>
        [RefersTo<ItemDefine>] public List<int> RequiredProps = [];

        [RefersTo<DialogDefine>] public int SuccDialogID;
    }

    [NotData]
    public PharmacyGame HostGamePlay { get; set; } = null!;

    public bool IsOnQTEProcess { get; protected set; }

    /// <summary>A press anywhere is for it.</summary>
    public bool TakesPresses => IsOnQTEProcess || IsCanStartProcess;

    [NotData]
    public Status ViewStatus
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            ArrowTip.Object.Active = value == Status.Selected;
            if (value == Status.Selected)
                ArrowTip.OnStatusIntoSelect();
        }
    }

    /// <summary>None while it is empty.</summary>
    protected ProcessableMaterial? CurProcessProp { get; private set; }

    protected List<int> LoadedPropList { get; } = [];
    protected List<PharmaceuticalMaterials> CurLoadedMaterialList { get; } = [];

    protected bool IsCompleted { get; private set; }

    protected bool IsQTEClicking
    {
        get;
        set
        {
            if (IsCompleted || value == field)
                return;
            field = value;
            if (value)
            {
                QTEAudio.Play();
                OnQTEClicking();
            }
            else
            {
                QTEAudio.Stop();
                OnQTEStop();
            }
        }
    }

    protected virtual bool IsCanStartProcess => CurProcessProp is { } recipe && LoadedPropList.Count == recipe.RequiredProps.Count;

    public override void OnDragStartGlobal()
    {
        base.OnDragStartGlobal();
        _outSideAnimator.SetBool("IsDrag", true);
    }

    public override void OnReceiveEnter(DragItemData dragData)
    {
        base.OnReceiveEnter(dragData);
        _outSideAnimator.SetBool("IsEnter", true);
    }

    public override void OnReceiveExit(DragItemData dragData)
    {
        base.OnReceiveExit(dragData);
        _outSideAnimator.SetBool("IsEnter", false);
    }

    public override void OnReceiveFinish(DragItemData dragData)
    {
        base.OnReceiveFinish(dragData);
        OnDragOver();
        HostGamePlay.IsLoseControl = true;
        var slot = (PharmaceuticalMaterials)dragData.SourceDragItem!;
        if (IsPropCanLoad(dragData.GetData<ItemDefine>()!.ID))
        {
            OnMaterialLoaded(slot);
        }
        else
        {
            slot.ResetAnimation();
            dragData.ReceiveDragItem = null;
            RemoveBindDataDirect();
            HostGamePlay.OperTip.Show(DoesNotBelongHere);
            HostGamePlay.IsLoseControl = false;
        }
        Log.Info($"接收数据:{dragData}");
    }

    /// <summary>The process is over, and this is what it has made.</summary>
    public void OnProcessCompleted(int newID)
    {
        IsQTEClicking = false;
        IsCompleted = true;
        RunNow(OnProcessDoneTask(newID));
    }

    /// <summary>Chooses the recipe, if there is none yet.</summary>
    protected virtual bool IsPropCanLoad(int itemID)
    {
        if (LoadedPropList.Contains(itemID))
            return false;
        CurProcessProp ??= ProcessableMaterialList.Find(recipe => recipe.RequiredProps.Contains(itemID));
        return CurProcessProp?.RequiredProps.Contains(itemID) == true;
    }

    protected virtual void OnMaterialLoaded(PharmaceuticalMaterials slot)
    {
        RunNow(Load());

        IEnumerator Load()
        {
            HostGamePlay.IsLoseControl = true;
            LoadedPropList.Add(slot.BindData!.GetData<ItemDefine>()!.ID);
            CurLoadedMaterialList.Add(slot);
            yield return OnMaterialLoadedTask(slot);
            HostGamePlay.IsLoseControl = false;

            slot.Animator.Play("Def");
            slot.ResetAnimation();
            HostGamePlay.GeneralDrag.RemoveSource(slot);
        }
    }

    protected virtual void StartProcessQTE()
    {
        IsCompleted = false;
        QTETipAnimator.Play("Tips_Colse");
        RunNow(StartProcessQTETask());
    }

    protected virtual void OnPropGeneratedAnimPlayOver(int newID)
    {
        ItemModel.Instance.GainItem(newID, 1);
        CurProcessProp!.RequiredProps.ForEach(HostGamePlay.UseUp);
        CurLoadedMaterialList.Clear();
        CurProcessProp = null;
        RemoveBindDataDirect();
        HostGamePlay.OnNewItemSynthsize(newID);
    }

    /// <summary>What has nearly been played gives her hands back already.</summary>
    protected virtual IEnumerator WaitForAnimPlayOver(Animator? animator)
    {
        yield return null;
        while (animator is { PlayedOut: false, Time: <= NearlyOver })
            yield return null;
    }

    /// <summary>The player works.</summary>
    protected abstract void OnQTEClicking();

    /// <summary>The player rests.</summary>
    protected abstract void OnQTEStop();

    /// <summary>Called in every frame of the process.</summary>
    protected abstract void InputListen();

    /// <summary>Something lies over the bench, so that she cannot work.</summary>
    protected virtual void LayDown() { }

    protected virtual void OnQTEIntensityChanged(float intensity) { }

    /// <summary>A material is put in. Control is lost until this has ended.</summary>
    protected abstract IEnumerator OnMaterialLoadedTask(PharmaceuticalMaterials slot);

    protected abstract IEnumerator StartProcessQTETask();

    protected abstract IEnumerator OnProcessDoneTask(int newID);

    /// <summary>Empties it, all its views start anew, and the product is handed over.</summary>
    protected IEnumerator HandOver(int newID)
    {
        HostGamePlay.IsLoseControl = true;
        Object.Active = false;
        Object.Active = true;
        LoadedPropList.Clear();
        IsOnQTEProcess = false;
        yield return InputControl.UntilHandsRest();
        HostGamePlay.IsLoseControl = false;
        OnPropGeneratedAnimPlayOver(newID);
    }

    // A press anywhere starts it, but for one that asks for help or wants to leave.
    protected override void OnFrame()
    {
        if (HostGamePlay is not { IsLoseControl: false })
            LayDown();
        else if (IsOnQTEProcess)
            InputListen();
        else if (IsCanStartProcess && Pointers.PressBesideUi)
            StartProcessQTE();
    }

    protected override void OnDragOver()
    {
        _outSideAnimator.SetBool("IsEnter", false);
        _outSideAnimator.SetBool("IsDrag", false);
    }
}

/// <summary>Points at a utensil that is selected or at work.</summary>
public sealed class UtensilArrowTip : Component
{
    public required SpriteRenderer TargetGraphic;
    public required Sprite SelectSprite, QTESprite;

    public void OnStatusIntoSelect() => TargetGraphic.Sprite = SelectSprite;

    public void OnStatusIntoQTE() => TargetGraphic.Sprite = QTESprite;
}
