namespace Duskwharf;

/// <summary>
/// On everything of a strip. It names a key, so the steered pointer goes past it; and it has the plate of a button only if it is one.
/// A key's name says nothing to a finger, which sees only the buttons, and what has a sign for it.
/// </summary>
public sealed class StripKey : SeenWhileOfUse
{
    public override bool IsOfUse => IsButton || KeyNameCap.HasASign(Object);

    private bool IsButton => Object.Get<IPointerDown>() is not null || Object.Get<IPointerClick>() is not null;

    protected override void OnCreate() => Object.Need<Image>().Enabled = IsButton;
}

/// <summary>Shows keys of a strip only while there is something for them to do.</summary>
public sealed class KeysInTurn : Component
{
    public List<Turn> Turns = [];

    protected override void OnFrame()
    {
        foreach (var turn in Turns)
        {
            var isShown = turn.While.Exists(static sign => sign.ActiveInScene) || (turn.While is [] && !turn.Unless.Exists(static sign => sign.ActiveInScene));
            isShown &= turn.Key.Need<StripKey>().IsOfUse;
            if (turn.Key.Active != isShown)
                turn.Key.Active = isShown;
        }
    }

    public sealed class Turn
    {
        public required SceneObject Key;

        /// <summary>Any of them is there to be seen.</summary>
        public List<SceneObject> While = [];

        /// <summary>Without a <see cref="While"/>: none of them is.</summary>
        public List<SceneObject> Unless = [];
    }
}

/// <summary>
/// On the way out of a strip: while a page lies over the board, the same key only leads back to that, and says so. There is no help then
/// but that of the page.
/// </summary>
public sealed class WayBack : Component
{
    /// <summary>What it puts away as well, without being a page: any of them is there to be seen.</summary>
    public List<SceneObject> Opened = [];

    private const int Leave = 12000002, Back = 11000046;

    private UILocalizer Label => field ??= Object.Need<UILocalizer>("Label");

    protected override void OnFrame()
    {
        var isAtAPage = InputControl.Top?.Owner is Page;
        if (Object.Parent?.Find("Help") is { } help && help.Active == isAtAPage)
            help.Active = !isAtAPage;
        var word = isAtAPage || Opened.Exists(static one => one.ActiveInScene) ? Back : Leave;
        if (Label.LocalizerID != word)
            Label.Apply(word);
    }
}
