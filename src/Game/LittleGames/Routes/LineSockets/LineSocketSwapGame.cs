/*
 * Lets the player sort a column of plugs by swapping two at a time. LineSocket passes its pointer
 * events to the game, and keys arrive through GameInputHandle; both move CurFocusSocket and select
 * through OnSocketSelect. The first plug selected is kept in LastSelectSocket, and a second one
 * starts Swap, which moves both, exchanges them in SocketList and checks for the win. SocketList
 * has to match what is seen, as the keys and the check go by its order. IsLoseControl keeps focus
 * and selection from changing by pointer while a swap runs.
 */
namespace Duskwharf;

/// <summary>A column of plugs in the wrong sockets. Two at a time change places, until each is in its own.</summary>
public sealed class LineSocketSwapGame : BaseLittleGame, IPairBoard<LineSocket>
{
    public AudioSource? AudioSocketSelect, AudioSocketSwap;

    private const float SOCKET_SWITCH_SPEED = 3, OpenSeconds = 0.417f;

    // From above. The place in it is the place that a plug has.
    private List<LineSocket> SocketList = [];
    private LineSocket? LastSelectSocket;

    /// <summary>
    /// Compares each plug's own index with its place in the list: with 0, 2, 1 from above, the last
    /// two are still wrong.
    /// </summary>
    private bool IsGamePassed => SocketList.Index().All(place => place.Item.CorrectPositionIndex == place.Index);

    private LineSocket? CurFocusSocket
    {
        get;
        set
        {
            if (value == field)
                return;
            // A Selected plug keeps its status when the focus leaves, so it still shows which one
            // is held.
            if (field is { SocketStatus: LineSocket.Status.Focus })
                field.SocketStatus = LineSocket.Status.Normal;
            field = value;
            // Coming back to the held plug changes no status and makes no sound.
            if (value is not { SocketStatus: LineSocket.Status.Normal })
                return;
            AudioSocketSelect?.Play();
            value.SocketStatus = LineSocket.Status.Focus;
        }
    }

    public void OnSocketFocus(LineSocket socket)
    {
        if (!IsLoseControl)
            CurFocusSocket = socket;
    }

    public void OnSocketSelect(LineSocket socket)
    {
        // OnPointerDown has focused the plug by the time the click comes, so one click is enough
        // to select it.
        if (IsLoseControl || socket != CurFocusSocket)
            return;
        if (LastSelectSocket is null)
        {
            LastSelectSocket = socket;
            socket.SocketStatus = LineSocket.Status.Selected;
        }
        else if (LastSelectSocket == socket)
        {
            LetGo();
        }
        else
        {
            RunNow(Swap(LastSelectSocket, socket));
        }
    }

    /// <summary>
    /// False when nothing is held, or while a swap has both plugs under way.
    /// </summary>
    public bool LetGo()
    {
        if (IsLoseControl || LastSelectSocket is not { } held)
            return false;
        LastSelectSocket = null;
        held.SocketStatus = held == CurFocusSocket ? LineSocket.Status.Focus : LineSocket.Status.Normal;
        held.SocketAnimator.Play("Close");
        return true;
    }

    protected override void GameInitialize()
    {
        SocketList = Object.AllBelow<LineSocket>();
        SocketList.ForEach(socket => socket.HostGame = this);
    }

    protected override void OnGameStarted()
    {
        CurFocusSocket = SocketList.FirstOrDefault();
    }

    protected override void GameInputHandle()
    {
        if (CurFocusSocket is not { } socket)
            return;
        var place = SocketList.IndexOf(socket);
        if (InputControl.GetUpAxisSingleTimeInGamePlaySystem())
            CurFocusSocket = SocketList[SocketList.Wrap(place - 1)];
        else if (InputControl.GetDownAxisSingleTimeInGamePlaySystem())
            CurFocusSocket = SocketList[SocketList.Wrap(place + 1)];
        else if (InputControl.GetAKeyDownInGamePlaySystem())
            OnSocketSelect(socket);
    }

    protected override void OnGameReset() { }

    private IEnumerator Swap(LineSocket a, LineSocket b)
    {
        IsLoseControl = true;
        // The first plug opened when it became Selected. The second one keeps the status Focus, so
        // it has to be opened here.
        b.SocketAnimator.Play("Open");
        yield return Wait.Seconds(OpenSeconds);

        // Both heights are taken before either plug moves, as each is the other's goal.
        var (heightOfA, heightOfB) = (a.Object.Position.Y, b.Object.Position.Y);
        a.SocketStatus = b.SocketStatus = LineSocket.Status.Normal;
        // A single &, so that both move in every frame; with && the second would wait until the
        // first had arrived.
        while (!(a.MoveTo(heightOfB, SOCKET_SWITCH_SPEED) & b.MoveTo(heightOfA, SOCKET_SWITCH_SPEED)))
            yield return null;
        a.SocketAnimator.Play("Close");
        b.SocketAnimator.Play("Close");
        yield return Wait.Seconds(OpenSeconds);

        AudioSocketSwap?.Play();
        LastSelectSocket = null;
        // Both places are looked up before the exchange, which would change what IndexOf finds.
        var (placeOfA, placeOfB) = (SocketList.IndexOf(a), SocketList.IndexOf(b));
        (SocketList[placeOfA], SocketList[placeOfB]) = (b, a);
        yield return Wait.Seconds(OpenSeconds);

        if (IsGamePassed)
        {
            // This way out comes before control is given back.
            Solve();
            yield break;
        }
        // Set before CurFocusSocket, whose setter then finds the plug no longer Normal and skips
        // the sound.
        a.SocketStatus = LineSocket.Status.Focus;
        CurFocusSocket = a;
        IsLoseControl = false;
    }
}

public sealed class LineSocket : Component, IPointerDown, IPointerClick
{
    /// <summary>Has the states "Open" and "Close".</summary>
    public required Animator SocketAnimator;

    public required SpriteRenderer TargetGraphic;
    public Sprite? NormalSprite, FocusSprite;

    /// <summary>The place where it belongs, from above.</summary>
    public int CorrectPositionIndex;

    public enum Status
    {
        Normal,
        Focus,
        Selected,
    }

    [NotData]
    public LineSocketSwapGame? HostGame { get; set; }

    [NotData]
    public Status SocketStatus
    {
        get;
        set
        {
            // Opens on the change to Selected, so setting that status twice doesn't start the
            // animation again.
            if (value == Status.Selected && field != value)
                SocketAnimator.Play("Open");
            field = value;
            TargetGraphic.Sprite = value == Status.Normal ? NormalSprite : FocusSprite;
        }
    }

    /// <summary>Goes on towards a height, and tells whether it is there.</summary>
    public bool MoveTo(float height, float speed)
    {
        var (place, step) = (Object.Position, speed * Clock.Step);
        // The clamp keeps the last step from going past the goal: with a step of 0.06 and 0.04 to
        // go, it moves 0.04.
        Object.Position = place with { Y = place.Y + Math.Clamp(height - place.Y, -step, step) };
        return Object.Position.Y == height;
    }

    public void OnPointerDown(PointerInfo pointer) => HostGame?.OnSocketFocus(this);

    public void OnPointerClick(PointerInfo pointer) => HostGame?.OnSocketSelect(this);
}
