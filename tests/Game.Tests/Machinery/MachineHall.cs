using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Machinery;

/// <summary>A bare level with one machine in it, so that the machine's test needs no place of the town.</summary>
internal static class MachineHall
{
    private const int AnyLevel = 1190;

    /// <param name="level">For a machine that knows its level by number.</param>
    /// <param name="ledges">The middle, the height and the width of each floor above the ground.</param>
    public static HeadlessSession Enter(string machine, TempFolder? data = null, int level = AnyLevel, params (double X, double Y, double Width)[] ledges)
    {
        var e = AtTheMenu(machine, data, level, ledges);
        Shortcuts.StartIn(level);
        return e.UntilLevelIsSeen().Settle();
    }

    /// <summary>Goes on from the last save.</summary>
    public static HeadlessSession EnterAgain(string machine, TempFolder data, int level = AnyLevel, params (double X, double Y, double Width)[] ledges) =>
        AtTheMenu(machine, data, level, ledges).Press("return").UntilLevelIsSeen().Settle();

    private static HeadlessSession AtTheMenu(string machine, TempFolder? data, int level, (double X, double Y, double Width)[] ledges)
    {
        var e = Start(data).ToMenu();
        e.AddFile("templates/Levels/MachineHall.xml", $"""
            <template>
             <object name="MachineHall">
              <LevelRoot/>
              <LevelRenderSetting/>
              <object name="StartPoint" pos="2 0"/>
              <use template="parts/rig" pos="9 2.6 -10"><set path="CameraControl" maxLeft="0" maxRight="40" maxBottom="0" maxTop="6"/></use>
              <use template="{machine}"/>
              <object name="Ground" layer="Ground" pos="20 -0.5"><BoxShape size="60 1"/></object>
              {string.Concat(ledges.Select(ledge => FormattableString.Invariant($"""<object layer="Terrace" pos="{ledge.X} {ledge.Y - 0.05}"><BoxShape size="{ledge.Width} 0.1"/></object>""")))}
             </object>
            </template>
            """);
        DataConfigContainer.Tables.Level.RemoveAll(row => row.ID == level);
        DataConfigContainer.Tables.Level.Add(new() { ID = level, Resource = "MachineHall" });
        AddRows();
        return e;
    }
}
