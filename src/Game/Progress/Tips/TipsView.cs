namespace Duskwharf;

/// <summary>
/// Plays notices one after the other, each for as long as the first state of its animator lasts. They wait until she can walk, so
/// that none covers a page or a puzzle, and what the story does next is in them already. One that she had no time to read comes again.
/// </summary>
public sealed class TipsView : SceneSingleton<TipsView>
{
    private const float PlayedOut = 0.99f, HasBeenRead = 0.6f;
    private const float CalmSeconds = 0.4f;

    /// <summary>For how many seconds after a notice about missions further ones are dropped.</summary>
    public float TipsColdDownInterval = 2.5f;

    public required Animator MemoAnimator, RecordAnimator, RecordUpdateAnimator, AchievementAnimator;
    public required Text TextRecordInfo, TextRecordUpdateInfo, TextAchievementInfo;

    private readonly List<ShowTipInfo> ShowQueue = [];
    private Animator? CurViewAnimator;
    private ShowTipInfo? shown, unread;
    private double LastShowTime, lastBusyTime;

    public bool IsMissionTipExist => unread is { IsAboutMissions: true } || ShowQueue.Exists(tip => tip.IsAboutMissions);

    public void AddTips(ShowTipInfo tipInfo)
    {
        // What follows a mission comes a moment after its end, while the notice is there already.
        if (tipInfo.IsAboutMissions)
            MemoAnimator.Object.GetBelow<NextMissionLabel>()?.Write();
        if (!tipInfo.IsAboutMissions || (!IsMissionTipExist && Clock.Now - LastShowTime >= TipsColdDownInterval))
            ShowQueue.Add(tipInfo);
    }

    // What the last chapter had to say would come under the first words of the next, which has nothing to do yet.
    protected override void OnListen() => Listen(GameEvent.GameSystem.OnResetGameManager, () =>
    {
        ShowQueue.Clear();
        unread = null;
    });

    protected override void OnFrame()
    {
        var isWatching = ScreenMaskManager.IsFilming;
        if (isWatching || !InputControl.IsNormalInput() || InputControl.ForceLoseControl || EventTreeManager.Instance.IsAnyRunning)
            lastBusyTime = Clock.Now;
        if (CurViewAnimator is { Object.Active: true, Time: < PlayedOut and var time })
        {
            if (InputControl.IsNormalInput() && !isWatching)
                return;
            unread = time < HasBeenRead ? shown : null;
        }
        CurViewAnimator?.Object.Active = false;
        var hasChimed = unread is not null;
        CurViewAnimator = Clock.Now - lastBusyTime >= CalmSeconds && NextTip() is { } tip ? Dress(tip) : null;
        CurViewAnimator?.Object.Need<AudioSource>().PlayOnActivate = !hasChimed;
        CurViewAnimator?.Object.Active = true;
    }

    // What there is to do comes first, then who is on file, and what she has earned last.
    private ShowTipInfo? NextTip()
    {
        shown = unread ?? ShowQueue.MinBy(static tip => tip.Type);
        if (unread is null && shown is not null)
            ShowQueue.Remove(shown);
        unread = null;
        return shown;
    }

    private static Animator Name(int npcId, Text label, Animator notice)
    {
        label.Content = DossierTexts.Local(HistoryModel.Instance.GetNpcInfoById(npcId, isCreate: true)!.Name);
        return notice;
    }

    /// <summary>None for an achievement without a row.</summary>
    private Animator? Dress(ShowTipInfo tip)
    {
        switch (tip.Type)
        {
            case TipEnum.E_AddNpcInfo:
                return Name(tip.Id, TextRecordInfo, RecordAnimator);
            case TipEnum.E_UpdateNpcInfo:
                return Name(tip.Id, TextRecordUpdateInfo, RecordUpdateAnimator);
            case TipEnum.E_AddAchievement:
                if (DataConfigContainer.Tables.GetAchievementAPIByID(tip.Id) is not { } row)
                    return null;
                TextAchievementInfo.Content = LocalizationManager.Instance.GetCurLocal(row.Title);
                return AchievementAnimator;
            default:
                LastShowTime = Clock.Now;
                return MemoAnimator;
        }
    }
}
