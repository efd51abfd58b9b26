namespace Duskwharf.LevelEdit;

/// <summary>Scenery that only shows the state of its events, in the terms of its own kind.</summary>
public abstract class Scenery<TState> : BackGroundObject
    where TState : struct, Enum
{
    public sealed override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams) =>
        ChangeTo(ObjectStateAsset.Map<TState>(evtState));

    protected sealed override void LoadDataFromEvent() => StartIn(LoadedState<TState>());

    /// <summary>At the level's start, without a transition.</summary>
    protected virtual void StartIn(TState state) => ChangeTo(state);

    protected abstract void ChangeTo(TState state);
}

/// <summary>Its reference object is hidden unless an event shows it.</summary>
public sealed class ShowHideObject : Scenery<ObjectState_ShowHideObject>
{
    public bool IsShow { get; private set; }

    protected override void ChangeTo(ObjectState_ShowHideObject state)
    {
        if (state == ObjectState_ShowHideObject.None)
            return;
        IsShow = state == ObjectState_ShowHideObject.Show;
        ReferenceObject?.Active = IsShow;
    }

    // Not before the frame's end, so that the level objects below it start up and get their states.
    protected override void StartIn(ObjectState_ShowHideObject state)
    {
        if (state == ObjectState_ShowHideObject.Show)
            ChangeTo(state);
    }

    protected override void OnStartup()
    {
        base.OnStartup();
        RunNow(HideInFramEnd());
    }

    private IEnumerator HideInFramEnd()
    {
        yield return Wait.EndOfFrame;
        ReferenceObject?.Active = IsShow;
    }
}

public sealed class SuccessableObject : Scenery<ObjectState_SuccessableObject>
{
    public string SuccessAniName = "", FailAniName = "";

    /// <summary>As it was at the level's start.</summary>
    public bool IsSuccess { get; private set; }

    protected override void StartIn(ObjectState_SuccessableObject state)
    {
        if (IsSuccess = state == ObjectState_SuccessableObject.Success)
            ChangeTo(state);
    }

    protected override void ChangeTo(ObjectState_SuccessableObject state) =>
        PlayState(state switch { ObjectState_SuccessableObject.Success => SuccessAniName, ObjectState_SuccessableObject.Fail => FailAniName, _ => "" });
}

/// <summary>A thing to be taken. Once it has gone, it does not come back while its level lasts.</summary>
public sealed class LevelItem : Scenery<ObjectState_Item>
{
    public bool IsDisapear { get; private set; }

    protected override void ChangeTo(ObjectState_Item state)
    {
        if (IsDisapear |= state == ObjectState_Item.Disapear)
            Object.Get<SpriteRenderer>()?.Color = Color.White with { A = 0 };
    }
}

public sealed class LevelLight : Scenery<ObjectState_LevelLight>
{
    public string TurnOnHoldAniName = "", TurnOffHoldAniName = "", TurnOnAniName = "", TurnOffAniName = "";

    public bool IsTurnOn { get; private set; }

    protected override void StartIn(ObjectState_LevelLight state) =>
        PlayState((IsTurnOn = state == ObjectState_LevelLight.TurnOn) ? TurnOnHoldAniName : TurnOffHoldAniName);

    protected override void ChangeTo(ObjectState_LevelLight state)
    {
        if (state != ObjectState_LevelLight.None)
            PlayState((IsTurnOn = state == ObjectState_LevelLight.TurnOn) ? TurnOnAniName : TurnOffAniName);
    }
}
