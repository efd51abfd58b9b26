using Duskwharf.ExtensionX;

namespace Duskwharf;

/// <summary>A puzzle with a button to leave and one for its help page.</summary>
public abstract class BaseHelpGame : BaseBehaviour, IStartLittleGame
{
    public Button? _closeBtn, _helpBtn;

    public Debt? Owed { get; private set; }

    /// <summary>Its ending runs.</summary>
    protected bool IsSolved => Owed is not null;

    public virtual bool IsMoving => false;

    public virtual bool StandsStill => false;

    public virtual bool IsForGood => false;

    public virtual bool AsksBeforeLeaving => Config.SuccTriggerEvent is [_, ..];

    public virtual bool KeepsWhatIsDone => false;

    public Button? CloseBtn => _closeBtn;
    public Button? HelpBtn => _helpBtn;

    /// <summary>Which of the row's help texts is shown. Raise it as the puzzle advances.</summary>
    [NotData]
    public int HelpIndex { get; set; }

    [NotData]
    public LittleGameDefine Config { get; set; } = new();

    public virtual void StartLittleGame(LittleGameDefine def, int templateId)
    {
        InstallHelp();
        Config = def;
    }

    /// <summary>The first text where the index leads nowhere; 0 without any.</summary>
    public int GetCurrentHelpID() =>
        HelpIndex >= 1 && HelpIndex < Config.HelpContentID.Count ? Config.HelpContentID[HelpIndex] : Config.HelpContentID.FirstOrDefault();

    public string GetCurrentImageHelp() => Config.HelpIcon;

    /// <summary>It is solved, once and for all: whatever becomes of it now, the story goes on with what it is worth. The rest goes by itself.</summary>
    /// <param name="deed">What is to be seen of that before anybody says that it was right.</param>
    /// <param name="events">What it is worth, in place of the events of its row.</param>
    protected void Solve(IEnumerator? deed = null, List<int>? events = null)
    {
        if (IsSolved)
            return;
        Owed = EventTreeManager.Instance.Owe(events ?? Config.SuccTriggerEvent);
        OnSolved();
        RunNow(PuzzleEnding.Play(Object, Config, deed));
    }

    /// <summary>Nothing can be done in it any more.</summary>
    protected virtual void OnSolved() => EnableBtn(false);

    public void EnableBtn(bool value)
    {
        _closeBtn?.Interactable = value;
        _helpBtn?.Interactable = value;
    }

    public void CloseBtnShowHide(bool isShow) => _closeBtn?.Object.Active = isShow;

    protected virtual void InstallHelp() => HelpPanel.Install(_helpBtn, _closeBtn, this, OnBKeyDown);

    /// <summary>Every way back that no page has taken, and the strip's way out. What is in hand is put down first.</summary>
    protected virtual void OnBKeyDown() => LittleGameViewEx.AskToLeave();
}
