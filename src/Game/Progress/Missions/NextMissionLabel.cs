namespace Duskwharf;

/// <summary>Writes the newest open mission on its text, as its object is shown and whenever it is told that missions have changed.</summary>
public sealed class NextMissionLabel : Component
{
    /// <summary>The text for when there is none.</summary>
    [RefersTo<LocalizationDefineDefine>] public int LocalizerID;

    public void Write() => Object.Need<Text>().Content =
        LocalizationManager.Instance.GetCurLocal(MissionModel.Instance.GetAllIngMission().LastOrDefault()?.Name ?? LocalizerID);

    protected override void OnActivate() => Write();
}
