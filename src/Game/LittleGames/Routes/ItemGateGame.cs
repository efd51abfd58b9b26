namespace Duskwharf;

/// <summary>A puzzle from which a piece may be missing. Until it has been found, she only says so; then it is put in, once.</summary>
[NeedsStates("Root/Ani", "Block_Open")]
public abstract class ItemGateGame : PlainLittleGame
{
    /// <summary>Tells whether the missing piece is there. 0 where none is missing.</summary>
    [RefersTo<EventExDefine>] public int StateEvent;

    /// <summary>Pushed when the piece is first seen in its place.</summary>
    [RefersTo<EventExDefine>] public int UseItemEvent;

    /// <summary>Said while it is missing.</summary>
    [RefersTo<DialogDefine>] public int ItemNotIncludeTextID;

    /// <summary>The board is whole. Its first line follows.</summary>
    protected abstract void Begin();

    // The first line comes with the board.
    protected override void Open() { }

    protected override void OnStart()
    {
        var state = StateEvent == 0 ? EventState.Complate : EventModel.Instance.GetEventState(StateEvent);
        switch (state)
        {
            case EventState.Complate:
                Play();
                break;
            case EventState.Activity:
                NewEventListener.PushIfAny(UseItemEvent);
                EventModel.Instance.SetEventState(StateEvent, EventState.Complate);
                RunNow(PutItemIn());
                break;
            case EventState.InActivity:
                RunNow(MissItem());
                break;
        }
    }

    private void Play()
    {
        Object.Need("Root/Ani").Active = false;
        Begin();
        RunNow(SayFirstLine());

        IEnumerator SayFirstLine()
        {
            yield return null;
            ShowFirstLine(null);
        }
    }

    private IEnumerator PutItemIn()
    {
        var animator = Object.Need<Animator>("Root/Ani");
        animator.Object.Active = true;
        yield return AnimatorUtil.WaitForAnimPlayOver(animator, "Block_Open");
        Play();
    }

    private IEnumerator MissItem()
    {
        yield return null;
        ShowLine(ItemNotIncludeTextID, LittleGameViewEx.ClosePuzzle);
    }
}
