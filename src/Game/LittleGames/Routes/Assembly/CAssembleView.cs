/*
 * Runs the workbench on which parts from the bag complete an object. IUpdateView lays the saved
 * parts out, then FillSlots pairs missing places with items held and PlaceParts moves these from
 * the bag into CurPwd, until CallBack_SetPassword accepts the list. IOnKeyClick drives the rest:
 * Take lifts a piece into CurComponentTrigger, Carry moves it, and PutDown lets it go and soon
 * afterwards looks for new parts. A click on a MoveCameraArea brings the camera nearer, and
 * StepBack undoes that.
 */
namespace Duskwharf;

/// <summary>
/// Something in parts. What belongs to it and is in her bag goes to its place, when the workbench opens and whenever she has
/// found another part on it. Around it lie loose pieces, and corners to look into.
/// </summary>
[Needs("ItemList", "PackItemList", "CenterItem")]
public sealed class CAssembleView : ILittleGameView
{
    private const float CloseSeconds = 1, FoundSeconds = 0.2f;
    private const float Tremble = 0.06f;
    private const int HeldOrder = 10;

    /// <summary>
    /// One entry for each place, in the order of PassPwd and ItemList; 0 means that the part is
    /// missing.
    /// </summary>
    private readonly List<int> CurPwd = [];
    private List<SceneObject> ItemList = [];
    private List<PackItemInfo> PackItemList = [];
    private List<int> PassPwd = [];
    private SceneObject CenterItem = null!;
    private ActivityTrigger? CurComponentTrigger;
    private MoveCameraArea? MoveCameraArea_;
    private Vector2 takenAt;
    private Vector3 lay;
    private bool isWhole;

    // It stays in hand until the next click, which puts it down.
    private bool isClicked;

    private static LittleGameView Host => LittleGameView.Instance!;

    private bool IsWhereItLay => Vector2.Distance(Host.GetCursorPos, takenAt) < Tremble;

    public override void IInit() { }

    public override void IUpdateView(List<int> curPass)
    {
        // The result takes the length of PassPwd: missing entries become 0 and surplus ones are
        // dropped, so a saved [7] for three places gives [7, 0, 0]. AddRange appends, so CurPwd
        // has to be empty before.
        PassPwd = CallBack_GetPassPwd();

        // The table may have changed since the save.
        CurPwd.AddRange(PassPwd.Select((_, place) => curPass.ElementAtOrDefault(place)));
        foreach (var (place, item) in CurPwd.Index())
        {
            ItemList[place].Active = item != 0;
            if (item != 0 && ItemModel.GetNormalItemInfoDefine(item) is { } row)
                ItemList[place].Need<SpriteRenderer>().Sprite = SpriteAltasManager.Find(row.ItemIcon);
        }
        FillSlots();
        PlaceParts();
    }

    public override void IClose() => CloseAfter(CloseSeconds);

    public override void IOnKeyClick(M_KeyCode keyCode, M_KeyState state)
    {
        // The order of the cases matters. A release without a drag keeps the piece in hand, the
        // next release puts it down, and a release with nothing held looks closer. B first returns
        // a held piece, then leaves the close-up, and only then closes the game.
        switch (keyCode, state)
        {
            case (M_KeyCode.A, M_KeyState.Down) when !isClicked: Take(); break;
            case (M_KeyCode.A, M_KeyState.Move): Carry(); break;
            case (M_KeyCode.A, M_KeyState.Up) when CurComponentTrigger is { PointerUp_EventId: 0 } && !isClicked && IsWhereItLay: isClicked = true; break;
            case (M_KeyCode.A, M_KeyState.Up) when CurComponentTrigger is { } piece: PutDown(piece); break;
            case (M_KeyCode.A, M_KeyState.Up): LookCloser(); break;
            case (M_KeyCode.B, M_KeyState.Down) when isClicked: PutBack(CurComponentTrigger!); break;
            case (M_KeyCode.B, M_KeyState.Down) when MoveCameraArea_ is not null: StepBack(); break;
            case (M_KeyCode.B, M_KeyState.Down): LittleGameManager.Instance.CloseCurGame(); break;
        }
    }

    protected override void OnCreate()
    {
        ItemList = [.. Object.Need("ItemList").Children];
        PackItemList = [.. Object.Need("PackItemList").Children.Select(static slot => new PackItemInfo(slot))];
        (CenterItem = Object.Need("CenterItem")).Active = false;
    }

    protected override void OnTeardown()
    {
        // The host may be gone already. If not, its list of pieces put aside is shown again and
        // emptied, since it belongs to the host and not to this view.
        if (LittleGameView.Instance is not { } host)
            return;
        host.ChangeUI(true);
        host.TempPackList.Active = true;
        foreach (var cell in host.TempPackList.Children)
            cell.Destroy();
    }

    protected override void OnFrame()
    {
        // After a click the button is up, so the piece follows the cursor from here and not only
        // on Move.
        if (isClicked)
            Carry();
    }

    private static IEnumerable<SceneObject> AtCursor() => Physics.At(Host.GetCursorPos, areasToo: true).Select(static shape => shape.Object);

    /// <summary>For each part that she holds and that is missing, one slot. What finds no slot waits for the next time.</summary>
    private bool FillSlots()
    {
        // Counted once per item and lowered for each slot given out. If two places need the same
        // item and she holds one, the first gets it and the second is skipped.
        var held = PassPwd.Distinct().ToDictionary(static item => item, ItemManager.Instance.GetItemCount);
        foreach (var (place, item) in PassPwd.Index().Where(part => CurPwd[part.Index] == 0))
        {
            if (held[item] <= 0 || PackItemList.Find(static slot => !slot.go.Active) is not { } free)
                continue;
            held[item]--;
            (free.go.Active, free.ItemId, free.Index) = (true, item, place);
        }
        // Also true for slots that were filled earlier and still wait.
        return PackItemList.Exists(static slot => slot.go.Active);
    }

    private void PlaceParts()
    {
        foreach (var slot in PackItemList.Where(static slot => slot.go.Active && slot.ItemId != 0))
        {
            // The bag loses the item as its place gains it. Hiding the slot makes it free for
            // FillSlots again.
            ItemManager.Instance.GainItem(slot.ItemId, -1);
            (slot.go.Active, ItemList[slot.Index].Active, CurPwd[slot.Index]) = (false, true, slot.ItemId);
            slot.ItemId = 0;
        }
        // Asked even if nothing was placed, so a list that was complete when loaded also shows the
        // CenterItem.
        if (!CallBack_SetPassword(CurPwd))
            return;
        isWhole = true;
        CenterItem.Active = true;
        if (MoveCameraArea_ is not null)
            StepBack();
    }

    private static MoveCameraArea? AreaAtCursor() => AtCursor().Select(static hit => hit.Get<MoveCameraArea>()).FirstOrDefault(static area => area is not null);

    private void Take()
    {
        // What lies there is too small from here: the click brings it nearer.
        if (MoveCameraArea_ is null && AreaAtCursor() is not null)
            return;
        // The first hit that is a piece or a cell ends the search, so one press lifts one thing.
        foreach (var hit in AtCursor())
        {
            CurComponentTrigger ??= hit.Get<ActivityTrigger>();
            if (CurComponentTrigger is not null)
            {
                CurComponentTrigger.M_OnPointerDown();
                Lift(CurComponentTrigger);
                return;
            }
            if (hit.Get<PackItemView>() is { } cell)
            {
                cell.CallBack();
                return;
            }
        }
    }

    // It lies on top afterwards.
    private void Lift(ActivityTrigger piece)
    {
        // takenAt tells a click from a drag, and lay is where PutBack returns the piece.
        // PutAside's callback moves the piece to the cursor before it calls this, so for such a
        // piece lay is that place.
        CurComponentTrigger = piece;
        (takenAt, lay) = (Host.GetCursorPos, piece.Object.Position);
        piece.Object.SetLast();
        piece.SetOrderInLayer(HeldOrder);
        piece.Object.Get<AudioSource>()?.Play();
        Host.ChangeUI(false);
    }

    private void Carry()
    {
        // Within Tremble of where it was taken the piece stays put, so a shaky click does not
        // shift it.
        if (!IsWhereItLay)
            CurComponentTrigger?.M_OnPointerMove(Host.GetCursorPos.X, Host.GetCursorPos.Y);
    }

    private void PutBack(ActivityTrigger piece)
    {
        // Cleared first, or PutDown would put the piece aside. The position comes last, so that it
        // holds whatever the pointer-up event has done.
        Host.GetTriggerJoin.IsJoin = false;
        PutDown(piece);
        piece.Object.Position = lay;
    }

    private void PutDown(ActivityTrigger piece)
    {
        isClicked = false;
        if (Host.GetTriggerJoin.IsJoin)
            PutAside(piece);
        Host.GetTriggerJoin.IsJoin = false;
        Host.ChangeUI(true);
        piece.M_OnPointerUp();
        piece.SetNormalOrderInLayer();
        CurComponentTrigger = null;

        // The piece may have been a part, and its event has put that into her bag.
        Later(FoundSeconds, () =>
        {
            if (!isWhole && FillSlots())
                PlaceParts();
        }, nameof(FillSlots));
    }

    private void PutAside(ActivityTrigger piece)
    {
        // The piece is only hidden, and its cell keeps it through the callback. Taking the cell
        // shows the same piece at the cursor, removes the cell and lifts the piece at once.
        var cell = Templates.Make(Host.PackItem!, Host.TempPackList);
        var view = cell.Need<PackItemView>();
        view.SetImage(piece.GetSpriteName());
        view.SetCallBack(() =>
        {
            piece.Object.Position = new(Host.GetCursorPos, 0);
            piece.Object.Active = true;
            cell.Destroy();
            Lift(piece);
        });
        piece.Object.Active = false;
    }

    private void LookCloser()
    {
        // There is one level of nearness: while an area is open, a further click does nothing
        // here.
        if (MoveCameraArea_ is not null || AreaAtCursor() is not { } area)
            return;
        (MoveCameraArea_, Host.TempPackList.Active) = (area, false);
        Host.MoveCamera(area.Object.LocalPosition.X, area.Object.LocalPosition.Y, area.CameraSize);
        NewEventListener.PushIfAny(area.JoinTriggerEvent);
    }

    private void StepBack()
    {
        Host.MoveCameraHome();
        // Needs an open area, and reads its event before the field is cleared.
        NewEventListener.PushIfAny(MoveCameraArea_!.LeaveTriggerEvent);
        (MoveCameraArea_, Host.TempPackList.Active) = (null, true);
    }

    /// <summary>A part on its way to its place.</summary>
    private sealed class PackItemInfo(SceneObject go)
    {
        public readonly SceneObject go = go;
        /// <summary>
        /// Index is the place in ItemList and CurPwd. An ItemId of 0 marks a slot that PlaceParts
        /// passes over.
        /// </summary>
        public int ItemId, Index;
    }
}
