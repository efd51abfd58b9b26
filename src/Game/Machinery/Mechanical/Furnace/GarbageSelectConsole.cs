using static Duskwharf.GarbageType;

namespace Duskwharf;

/// <summary>Lets her wish for three of the things on offer to be burnt. The line has an order of its own, and never asks.</summary>
public sealed class GarbageSelectConsole : Component
{
    public required GarbageIconDictionary IconDic;

    /// <summary>Filled one after the other.</summary>
    public List<GarbageSelectView> SelectedList = [];

    /// <summary>What is on offer. Their places among their siblings are their numbers.</summary>
    public List<GarbageView> GarbageList = [];

    /// <summary>All that is on offer. It fades once nothing more can be wished for, and the title says so.</summary>
    public required CanvasGroup Offers;

    public required UILocalizer Title;
    [RefersTo<LocalizationDefineDefine>] public int AskText, FullText;

    private const float SpentAlpha = 0.35f;

    private int _CurGarbageIndex = Def.InValid;

    public int SelectedNum { get; private set; }

    [NotData]
    public int CurGarbageIndex
    {
        get => _CurGarbageIndex;
        set
        {
            if (value == _CurGarbageIndex || Current is { ViewStatus: GarbagePicture.Status.Normal })
                return;
            Current?.ViewStatus = GarbagePicture.Status.Normal;
            _CurGarbageIndex = GarbageList.Wrap(value);
            Current?.ViewStatus = GarbagePicture.Status.Focus;
        }
    }

    private GarbageView? Current => GarbageList.ElementAtOrDefault(_CurGarbageIndex);

    private bool IsFull => SelectedNum >= SelectedList.Count;

    public void Initialize()
    {
        SelectedList.ForEach(slot => slot.BelongConsole = this);
        GarbageList.ForEach(view => view.BelongConsole = this);
        FillTheSelectable();
    }

    public void FillTheSelectable()
    {
        var places = Enumerable.Range(0, GarbageList.Count).ToArray();
        Random.Shared.Shuffle(places);
        foreach (var (place, garbage) in places.Zip([Oil, Box]))
            GarbageList[place].Garbage = garbage;
        foreach (var (place, garbage) in places.Skip(2).Order().Zip([Offscum_2, Offscum_1, Offscum_4]))
            GarbageList[place].Garbage = garbage;
    }

    /// <summary>It goes from its place into the next slot, and nothing comes after it: a second click there is none for something else.</summary>
    public void OnGarbageSelect()
    {
        if (IsFull || Current is not { Garbage: not None } chosen)
        {
            PuzzleSounds.Wrong();
            return;
        }
        PuzzleSounds.Press();
        Wish(chosen);
        if (IsFull)
            chosen.ViewStatus = GarbagePicture.Status.Normal;
    }

    /// <summary>It is on offer again, and the later ones move up.</summary>
    public void TakeBack(GarbageSelectView wish)
    {
        if (wish.Offer is null)
            return;
        PuzzleSounds.Press();
        var kept = SelectedList.Where(other => other != wish).Select(static other => other.Offer).OfType<GarbageView>().ToList();
        ResetSelected();
        kept.ForEach(Wish);
    }

    public void ResetSelected()
    {
        SelectedNum = 0;
        foreach (var slot in SelectedList)
        {
            slot.Offer?.Garbage = slot.Garbage;
            (slot.Offer, slot.Garbage, slot.ViewStatus) = (null, None, GarbagePicture.Status.Normal);
        }
        SelectedList.FirstOrDefault()?.ViewStatus = GarbagePicture.Status.Focus;
        Current?.ViewStatus = GarbagePicture.Status.Focus;
        ShowWhetherItIsFull();
    }

    public bool IsGarbageAlreadyExist(GarbageType garbage) => GarbageList.Exists(view => view.Garbage == garbage);

    protected override void OnActivate()
    {
        if (_CurGarbageIndex == Def.InValid)
            CurGarbageIndex = 0;
        if (!IsFull)
            SelectedList[SelectedNum].ViewStatus = GarbagePicture.Status.Focus;
    }

    protected override void OnFrame()
    {
        if (Current is not { ViewStatus: GarbagePicture.Status.Focus })
            return;
        if (InputControl.GetLeftAxisSingleTimeInGamePlaySystem())
            CurGarbageIndex--;
        else if (InputControl.GetRightAxisSingleTimeInGamePlaySystem())
            CurGarbageIndex++;
        else if (InputControl.GetAKeyDownInGamePlaySystem())
            OnGarbageSelect();
    }

    private void Wish(GarbageView offer)
    {
        var slot = SelectedList[SelectedNum++];
        (slot.Offer, slot.Garbage, slot.ViewStatus) = (offer, offer.Garbage, GarbagePicture.Status.Normal);
        offer.Garbage = None;
        if (!IsFull)
            SelectedList[SelectedNum].ViewStatus = GarbagePicture.Status.Focus;
        ShowWhetherItIsFull();
    }

    private void ShowWhetherItIsFull()
    {
        Offers.Alpha = IsFull ? SpentAlpha : 1;
        Title.Apply(IsFull ? FullText : AskText);
    }
}

/// <summary>Shows a piece, and whether it is its turn.</summary>
public abstract class GarbagePicture : Component
{
    public required Image IconGraphic;
    public required SceneObject FocusTip;

    public enum Status
    {
        Normal,
        Focus,
    }

    [NotData]
    public GarbageSelectConsole? BelongConsole { get; set; }

    [NotData]
    public GarbageType Garbage
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    [NotData]
    public Status ViewStatus
    {
        get;
        set
        {
            field = value;
            FocusTip.Active = value == Status.Focus;
            Show();
        }
    }

    protected abstract bool IsLit { get; }

    private void Show() => IconGraphic.Sprite = BelongConsole?.IconDic.IconOf(Garbage, IsLit);
}

/// <summary>A piece that is on offer, or the place of one that has been wished for.</summary>
public sealed class GarbageView : GarbagePicture, IPointerEnter, IPointerClick, IPointerPull
{
    protected override bool IsLit => ViewStatus == Status.Focus;

    /// <summary>Up to the wishes.</summary>
    public bool GoesWith(Vector2 pull) => pull.Y > 0;

    public void OnPointerEnter(PointerInfo pointer) => BelongConsole?.CurGarbageIndex = Object.SiblingIndex;

    public void OnPointerClick(PointerInfo pointer) => BelongConsole?.OnGarbageSelect();
}

/// <summary>A wish. A click takes it back.</summary>
public sealed class GarbageSelectView : GarbagePicture, IPointerClick, IPointerPull
{
    /// <summary>Where it was on offer.</summary>
    [NotData]
    public GarbageView? Offer { get; set; }

    protected override bool IsLit => true;

    /// <summary>Back down.</summary>
    public bool GoesWith(Vector2 pull) => pull.Y < 0;

    public void OnPointerClick(PointerInfo pointer) => BelongConsole?.TakeBack(this);
}

/// <summary>The pictures of what can be burnt.</summary>
public sealed class GarbageIconDictionary : Component
{
    public Sprite? NoneGarbageIcon;
    public GarbageIcon Garbage01Icon = new(), Garbage02Icon = new(), Garbage03Icon = new(), Garbage04Icon = new(), OilIcon = new(), BoxIcon = new();

    public Sprite? IconOf(GarbageType garbage, bool isFocused)
    {
        var icon = garbage switch
        {
            Offscum_1 => Garbage01Icon,
            Offscum_2 => Garbage02Icon,
            Offscum_3 => Garbage03Icon,
            Offscum_4 => Garbage04Icon,
            Oil => OilIcon,
            Box => BoxIcon,
            _ => null,
        };
        return icon is null ? NoneGarbageIcon : isFocused ? icon.FocusIcon ?? icon.NormalIcon : icon.NormalIcon;
    }

    public sealed class GarbageIcon
    {
        public Sprite? NormalIcon, FocusIcon;
    }
}
