/*
 * Rolls the credits upwards over a view made from a template, then shows closing words and a
 * button that leads back to the start scene. Show resets the view and starts the rolling, OnFrame
 * moves the content until it has passed its own height, and End waits for the confirm key before
 * it calls Hide. _IsShow and _IsEnd separate the phases: OnFrame works only while the first is set
 * and the second is not.
 */
namespace Duskwharf;

/// <summary>The credits that roll when the last chapter has ended. The way out of them leads to the title.</summary>
[Needs("Content", "Hurry", "End/Words", "End/BackButton", In = $"templates/{TemplatePath}.xml")]
public sealed class ProductionStaffViewAuto : SceneSingleton<ProductionStaffViewAuto>
{
    private const string TemplatePath = "ProductionStaffViewAuto/Root";
    private const float SecondsBeforeTheEnd = 2, SecondsOfTheButton = 0.5f;

    /// <summary>Units in a second; the second is for as long as the confirm key is held.</summary>
    public float NormalSpeed = 50, PressSpeed = 100;

    private SceneObject? _Root;
    private Vector2 _StartPos;
    private bool _IsShow, _IsEnd;

    public event Action? onEnd;

    public bool IsRolling => _IsShow;

    private Rect ContentRect => _Root!.Need("Content").Rect;
    private SceneObject EndObject => _Root!.Need("End");
    private LittleGameVirtualButton _BackButton => _Root!.Need<LittleGameVirtualButton>("End/BackButton");

    public void Show()
    {
        // The view is made at the first call and used again later. If it cannot be made, nothing
        // has changed yet and a later call tries again.
        if (_IsShow || (_Root ??= Place()) is not { } root)
            return;
        AudioManager.Instance?.QuickStopMusic();
        (_IsShow, _IsEnd) = (true, false);
        ContentRect.AnchoredPosition = _StartPos;
        EndObject.Active = false;
        var chapter = DataConfigContainer.Tables.GetChapterByID(PlayerSys.Instance.Archive?.CurrentChapterID ?? 0);
        EndObject.Need<Text>("Words").Content = LocalizationManager.Instance.GetCurLocal(chapter?.EndTip ?? 0);
        root.Active = true;
        InputControl.TakeKeys<UIInput>(root);

        // The end has been told, and who goes on from here is back on its morning.
        PlayerSys.Instance.SaveArchieve(savePosition: true);
    }

    public void Hide()
    {
        // A click on the button and the confirm key can both lead here; the second call ends at
        // this check.
        if (!_IsShow)
            return;
        // Cleared before the event, so handlers already see IsRolling as false and may call Hide
        // without starting over.
        _IsShow = false;
        onEnd?.Invoke();
        Main.Instance?.BackToStartScene();
    }

    protected override void OnFrame()
    {
        if (!_IsShow || _IsEnd)
            return;
        var content = ContentRect;
        content.AnchoredPosition += new Vector2(0, (InputControl.ReadHeldConfirmInUI() ? PressSpeed : NormalSpeed) * Clock.Step);
        // Measures the way from the start position, not the position itself. A height of 3000
        // takes 60 seconds at a speed of 50.
        if (content.AnchoredPosition.Y - _StartPos.Y <= content.Height)
            return;
        // Set before the routine starts, so that OnFrame starts it only once for each showing.
        _IsEnd = true;
        RunNow(End());
    }

    private SceneObject? Place()
    {
        var root = Utility.MakeView(TemplatePath, Object);
        if (root is null)
            return null;
        // Read while the content is still where the template put it; Show returns it there each
        // time.
        _StartPos = root.Need("Content").Rect.AnchoredPosition;
        root.Need<LittleGameVirtualButton>("End/BackButton").onClick += Hide;
        return root;
    }

    private IEnumerator End()
    {
        yield return Wait.Seconds(SecondsBeforeTheEnd);
        (_Root!.Need("Hurry").Active, EndObject.Active) = (false, true);
        while (!InputControl.GetAKeyDownInUI())
        {
            InputControl.GetAKeyUpInUI();
            yield return null;
        }
        // Keys do not reach the button by themselves, so it is lit for half a second to answer the
        // key before the view closes.
        _BackButton.SetSelected(true);
        yield return Wait.Seconds(SecondsOfTheButton);
        _BackButton.SetSelected(false);
        Hide();
    }
}
