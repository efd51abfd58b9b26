namespace Duskwharf;

/// <summary>As its object is shown, writes the newest open mission on its text.</summary>
public sealed class NextMissionLabel : Component
{
    /// <summary>The text for when there is none.</summary>
    [RefersTo<LocalizationDefineDefine>] public int LocalizerID;

    protected override void OnActivate() => Object.Need<Text>().Content =
        LocalizationManager.Instance.GetCurLocal(MissionModel.Instance.GetAllIngMission().LastOrDefault()?.Name ?? LocalizerID);
}
