using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>
/// Who has power follows from what stands in a level: the sources that run, the wires that are joined, and what each machine can
/// take. After every change all of it is worked out anew, as when the level begins, so it never matters what came last.
/// </summary>
public static class PowerNetwork
{
    /// <summary>Nobody hears of it before it is done: a machine that keeps its power is not to stop and start again.</summary>
    public static void WorkOut(BaseElectricalEquipment changed, Action? change = null)
    {
        var pieces = LevelOf(changed).AllBelow<BaseElectricalEquipment>(inactiveToo: true);
        if (!pieces.Exists(piece => piece is BasePowerSourceEquipment))
        {
            change?.Invoke();
            return;
        }
        pieces.ForEach(piece => piece.HoldReports());
        change?.Invoke();
        pieces.ForEach(piece => piece.ForgetPower());
        foreach (var consumer in pieces.OfType<BasePowerUtilizationEquipment>())
            consumer.UseBattery();
        foreach (var source in pieces.OfType<BasePowerSourceEquipment>().Where(source => source.ActiveAndEnabled))
            source.StartOrUpdateSupplyPower();
        pieces.ForEach(piece => piece.Report());
    }

    private static SceneObject LevelOf(BaseElectricalEquipment piece)
    {
        var level = piece.Object;
        while (level.Parent is { } above && level.Get<LevelRoot>() is null)
            level = above;
        return level;
    }
}
