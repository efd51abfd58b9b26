namespace Duskwharf.ChapterProcessUI;

/// <summary>The card before the first visit of a level. The level changes behind it.</summary>
public sealed class LevelPrologueView : TitleCardView
{
    private Action? _OpenCallbackAction;

    public override ViewType ViewType => ViewType.LevelPrologue;

    public void OpenView(int levelID, Action changeLevel)
    {
        _OpenCallbackAction = changeLevel;
        Show(levelID);
    }

    public override void Show(int configDataID)
    {
        var changeLevel = _OpenCallbackAction ?? (() => Global.Init!.ChangeScene(configDataID, false, Vector3.Zero));
        _OpenCallbackAction = null;
        if (PlayerSys.Instance.HasEntered(configDataID))
        {
            changeLevel();
            return;
        }
        base.Show(configDataID);
        Routines.Run(HandOver(configDataID, changeLevel), this);
    }

    protected override void SetConfigData(int configDataID)
    {
        if (DataConfigContainer.Tables.GetLevelByID(configDataID) is { } level)
            Dress(level.PrologueName, level.PrologueResource);
    }

    /// <summary>It takes no keys.</summary>
    protected override void OnFrame() { }

    private IEnumerator HandOver(int levelID, Action changeLevel)
    {
        yield return Wait.Seconds(SHOW_DURACATION);

        // A failure may take its place at any time. It leads back to the last save, and must keep the input.
        if (!Object.Active)
            yield break;
        changeLevel();
        PlayerSys.Instance.NoteLevelEntered(levelID);
        yield return FadeOut();
        if (Object.Active)
            Hide();
    }
}
