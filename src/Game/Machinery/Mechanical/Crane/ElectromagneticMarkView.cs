/*
 * Keeps one picture chosen by the step's mark, and lights it only when the host console has all
 * its signals repaired. The highlight for the running step is switched separately and depends on
 * neither the mark nor the repairs.
 */
namespace Duskwharf;

/// <summary>The little picture beside a step of the program that tells what the step will do.</summary>
public sealed class ElectromagneticMarkView : Component
{
    public SceneObject? LeftMoveMark, RightMoveMark, NoMoveMark, ElectromagneticMark, OverLoadMark, PowerLoseMark, InvalidMark;

    public SceneObject? ExecuteMark;

    public enum MarkType
    {
        NoSignal,
        LeftMove,
        RightMove,
        NoMove,
        Electromagnetic,
        OverLoad,
        PowerLose,
        Invalid,
    }

    public SceneObject? CurViewMark { get; private set; }

    /// <summary>It shows nothing while one of this console's signals is cut.</summary>
    [NotData]
    public LineRouteConsole? HostConsole { get; set; }

    [NotData]
    public MarkType Mark
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            // This must come before the new choice: it works on the current picture, and the old
            // one would otherwise stay lit beside the new.
            HideMark();
            CurViewMark = value switch
            {
                MarkType.NoSignal => null,
                MarkType.LeftMove => LeftMoveMark,
                MarkType.RightMove => RightMoveMark,
                MarkType.NoMove => NoMoveMark,
                MarkType.Electromagnetic => ElectromagneticMark,
                MarkType.OverLoad => OverLoadMark,
                MarkType.PowerLose => PowerLoseMark,
                MarkType.Invalid => InvalidMark,
                _ => CurViewMark,
            };
            // Without a host, or with a signal cut, the choice is stored but stays dark. Setting
            // the same mark again returns early, so ShowMark has to light it later.
            if (HostConsole is { IsAllSignalRepaired: true })
                ShowMark();
        }
    }

    [NotData]
    public bool IsExecuting
    {
        get;
        set
        {
            field = value;
            ExecuteMark?.Active = value;
        }
    }

    public void ShowMark() => CurViewMark?.Active = true;

    public void HideMark() => CurViewMark?.Active = false;
}
