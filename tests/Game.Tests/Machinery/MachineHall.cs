using static Duskwharf.Tests.Playing;

namespace Duskwharf.Tests;

/// <summary>A bare level with one machine in it, so that the machine's test needs no place of the town.</summary>
internal static class MachineHall
{
    private const int Level = 1190;

    public static HeadlessSession Enter(string machine, TempFolder? data = null)
    {
        var e = AtTheMenu(machine, data);
        Shortcuts.StartIn(Level);
        return e.UntilLevelIsSeen().Settle();
    }

    /// <summary>Goes on from the last save.</summary>
    public static HeadlessSession EnterAgain(string machine, TempFolder data) => AtTheMenu(machine, data).Press("return").UntilLevelIsSeen().Settle();

    private static HeadlessSession AtTheMenu(string machine, TempFolder? data)
    {
        var e = Start(data).ToMenu();
        e.AddFile("templates/Levels/MachineHall.xml", $"""
            <template>
             <object name="MachineHall">
              <LevelRoot levelID="{Level}"/>
              <LevelRenderSetting/>
              <object name="StartPoint" pos="2 0"/>
              <use template="parts/rig" pos="9 2.6 -10"><set path="CameraControl" maxLeft="0" maxRight="40" maxBottom="0" maxTop="6"/></use>
              <use template="{machine}"/>
              <object name="Ground" layer="Ground" pos="20 -0.5"><BoxShape size="60 1"/></object>
             </object>
            </template>
            """);
        DataConfigContainer.Tables.Level.Add(new() { ID = Level, Resource = "MachineHall" });
        AddRows();
        return e;
    }
}
