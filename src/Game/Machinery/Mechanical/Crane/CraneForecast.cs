using static Duskwharf.ElectromagneticSukingDisc;

namespace Duskwharf;

/// <summary>What a step of a program comes to.</summary>
public enum CraneDeed
{
    Nothing,
    Moves,
    Stays,
    LiftsBox,
    LiftsChest,
    FindsNothing,
    LetsGo,
    Trips,
    LosesPower,
    LosesPowerAndChest,
    IsNotReached,
}

/// <summary>
/// Goes through a program of the second stage before the crane does. Iron is put back at once there, so only the trolley and the
/// chest ever come to stand elsewhere.
/// </summary>
/// <param name="points">How many the rail has.</param>
/// <param name="boxes">The points under which iron stands.</param>
public sealed class CraneForecast(int points, int trolley, int chest, List<int> boxes)
{
    private bool isHeld, isOver;

    public int Trolley => trolley;

    public int Chest => chest;

    /// <summary>The chest still hangs from the magnet, which is all that is wanted.</summary>
    public bool IsHeld => isHeld;

    /// <summary>The next step.</summary>
    /// <returns>A lift that trips it is nothing to speak of once the chest hangs: that stays there.</returns>
    public (CraneDeed Deed, bool ThenTrips) Next(List<DiscOrder> orders)
    {
        if (isOver)
            return (CraneDeed.IsNotReached, false);
        var order = ParseOrder(orders);
        isOver = order is BehaviourOrder.PowerOverload or BehaviourOrder.PowerLosed;
        var deed = order switch
        {
            BehaviourOrder.LeftMove => Move(-1),
            BehaviourOrder.RightMove => Move(1),
            BehaviourOrder.Electromagnetic => isHeld ? LetGo(CraneDeed.LetsGo) : Lift(),
            BehaviourOrder.PowerOverload => isHeld ? CraneDeed.Trips : Lift(),
            BehaviourOrder.PowerLosed => isHeld ? LetGo(CraneDeed.LosesPowerAndChest) : CraneDeed.LosesPower,
            _ => orders is [] ? CraneDeed.Nothing : CraneDeed.Stays,
        };
        return (deed, isOver && deed is (CraneDeed.LiftsBox or CraneDeed.FindsNothing));
    }

    private CraneDeed Move(int way)
    {
        var target = (trolley + way + points) % points;
        if (isHeld && target == points - 1)
            return CraneDeed.Stays;
        trolley = target;
        return CraneDeed.Moves;
    }

    private CraneDeed Lift()
    {
        isHeld = chest == trolley;
        return isHeld ? CraneDeed.LiftsChest : boxes.Contains(trolley) ? CraneDeed.LiftsBox : CraneDeed.FindsNothing;
    }

    private CraneDeed LetGo(CraneDeed deed)
    {
        (isHeld, chest) = (false, trolley);
        return deed;
    }
}
