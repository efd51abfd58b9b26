namespace Duskwharf;

// The great moment of the crane: the program that lifts the robot, and keeps it.
public sealed partial class ElectromagneticSukingDisc
{
    private static bool LetsGo(IEnumerable<List<DiscOrder>> program) => program.Select(ParseOrder).TakeWhile(static order => order != BehaviourOrder.PowerOverload)
        .Any(static order => order is BehaviourOrder.Electromagnetic or BehaviourOrder.PowerLosed);

    /// <summary>The step that begins now takes the robot, and none of those that follow lets it go.</summary>
    private bool LiftsForGood(IEnumerable<List<DiscOrder>> rest) =>
        _CurPipettedObject is null && Robot is { Exists: true } robot && robot.CurPostionIndex == CurPointIndex && DataConfig.SecondStagePassEventID != 0
        && (_CurInvokeOrder == BehaviourOrder.PowerOverload || (_CurInvokeOrder == BehaviourOrder.Electromagnetic && !LetsGo(rest)));

    // Nothing can go wrong from here on. Whatever becomes of the crane now, the story has it done.
    private Debt BeginGreatMoment()
    {
        LaunchConsole?.GiveWay();
        GreatMoment?.Active = true;
        return EventTreeManager.Instance.Owe([DataConfig.SecondStagePassEventID]);
    }

    private IEnumerator EndGreatMoment(Debt won)
    {
        if (SetDownPlace is { } place)
            yield return SetDown(Robot!, place.Position.XY);
        OrderExecuteConsole.OnGameEnd();
        LaunchConsole?.OnGameEnd();
        GreatMoment?.Active = false;
        won.Pay();
        if (_CurPipettedObject is not null)
            yield break;

        // To where it is found after a load, too.
        yield return MoveDisc(_InitialDiscPosY);
        CurPointIndex = SecondStageStart;
        yield return MoveToTargetPoint();
    }

    private IEnumerator SetDown(ElectromagneticSystemRobot load, Vector2 place)
    {
        const float LastLook = 1.6f;

        // Down there it must not meet the ground.
        load._BoxCollider.Enabled = false;
        yield return MoveTo(place.X);
        yield return MoveDisc(DiscY + place.Y - load.Object.Position.Y);
        PlayElectromagneticAudio();
        ViewAnimator.Play("BlackOut");
        load.Stand();
        _CurPipettedObject = null;
        yield return Wait.Seconds(LastLook);
    }
}
