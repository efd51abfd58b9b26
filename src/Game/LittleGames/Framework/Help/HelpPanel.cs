using Duskwharf.ExtensionX;
using Duskwharf.GameBase;

namespace Duskwharf;

/// <summary>The help page of all puzzles, made at its first use. A puzzle's row says which kind of page, which text and which picture.</summary>
[Needs(In = $"templates/{TemplatePath}.xml")]
public sealed class HelpPanel : BaseBehaviour
{
    public const string TemplatePath = "StartSceneUI/HelpPanel";

    /// <summary>By help type.</summary>
    public HelpPanelView[] views = [];

    /// <summary>Shown in the domestic variant only.</summary>
    public SceneObject? m_Tip1, m_Tip2;

    private static readonly Latest<HelpPanel> instance = new();

    public static HelpPanel? Instance => instance.Value;

    /// <summary>Then puzzles take no input.</summary>
    public static bool IsShown => Instance is { Object.Active: true };

    /// <summary>Either button may be missing.</summary>
    public static void Install(Button? helpButton, Button? closeButton, BaseHelpGame game, Action closeAction)
    {
        Bind(closeButton, closeAction);
        Bind(helpButton, () => Show(game, null));

        // Still selected, it would take the next confirm, which is meant for the puzzle. Beside a page, a click only puts that away.
        static void Bind(Button? button, Action action) => button?.Clicked.Add(() =>
        {
            Selection.Current = null;
            if (InputControl.IsOnTop(button.Object))
                action();
        });
    }

    public static void Show(BaseHelpGame game, Action? onHideAction)
    {
        Initialize();
        if (GetView(game.Config.HelpType) is not { } view)
        {
            Debugger.LogError($"并没有获取到帮助界面:{game.Config.HelpType}");
            return;
        }
        var full = game as BaseLittleGame;
        full?.IsLoseControl = true;
        Show();
        view.Show(game, () =>
        {
            if (Is.Alive(game))
            {
                full?.IsLoseControl = false;
                onHideAction?.Invoke();
            }
            Hide();
        });

        // Good news does not belong among the errors.
        Debugger.Log("打开帮助界面");
    }

    public static void Initialize()
    {
        if (Instance is not null || Scene.Find("@ViewCanvas") is not { } canvas || Utility.MakeView(TemplatePath, canvas) is not { } made)
            return;
        instance.Value = made.Need<HelpPanel>();
        Array.ForEach(Instance!.views, view => view.Initialize());
    }

    /// <summary>The first page for a type that has none.</summary>
    public static HelpPanelView? GetView(int type) => Instance?.views is { Length: > 0 } pages ? pages[type >= 0 && type < pages.Length ? type : 0] : null;

    public static void Show() => Instance?.Object.Active = true;

    public static void Hide() => Instance?.Object.Active = false;

    /// <summary>For a puzzle that goes while its page is read.</summary>
    public static void BreakOff() => Array.ForEach(Instance?.views ?? [], static view => view.Hide());

    protected override void OnAwake()
    {
        var isDomestic = PlatformHelper.IsUsingOtherFunc();
        m_Tip1?.Active = isDomestic;
        m_Tip2?.Active = isDomestic;
    }

    protected override void OnListen() => Listen(GameEvent.GameSystem.OnResetGameManager, BreakOff);
}

/// <summary>One kind of page.</summary>
public abstract class HelpPanelView : BaseBehaviour
{
    public required Button closeBtn;

    /// <summary>Switches to the puzzle's present help text.</summary>
    public required UILocalizer textContent;

    private Action? hideCallback;

    public virtual void Initialize() => closeBtn.Clicked.Add(Hide);

    public virtual void Show(BaseHelpGame helpGame, Action? hideCallback)
    {
        (this.hideCallback, Object.Active) = (hideCallback, true);
        textContent.Apply(helpGame.GetCurrentHelpID());
    }

    public void Hide()
    {
        Object.Active = false;
        var callback = hideCallback;
        hideCallback = null;
        callback?.Invoke();
    }
}

public sealed class HelpPanelTextView : HelpPanelView;

public sealed class HelpPanelImageAndTextView : HelpPanelView
{
    public required Image imageContent;

    public override void Show(BaseHelpGame helpGame, Action? hideCallback)
    {
        base.Show(helpGame, hideCallback);
        imageContent.Sprite = Resources.Load<Sprite>(helpGame.GetCurrentImageHelp());
        imageContent.Enabled = imageContent.Sprite is not null;
    }
}
