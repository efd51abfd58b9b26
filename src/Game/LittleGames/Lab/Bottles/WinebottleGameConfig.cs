namespace Duskwharf;

/// <summary>What a template of <see cref="PlaceWinebottleGame"/> lists.</summary>
public static class WinebottleGameConfig
{
    /// <summary>A bottle that the rack takes.</summary>
    public sealed class WineBottle
    {
        [RefersTo<ItemDefine>] public int ItemID;

        /// <summary>How it looks while it is dragged, and in a cell.</summary>
        public Sprite? ViewSprite;

        /// <summary>What the event of a cell becomes while it stands there.</summary>
        public EventState EventState = EventState.InActivity;
    }

    public sealed class GridBottleConfig
    {
        public required WineDragItemImp Grid;
        [RefersTo<ItemDefine>] public int WinebottleID;
    }

    /// <summary>Cells that are completed together.</summary>
    public sealed class WinebottleGroupOrder
    {
        /// <summary>Completing it ends the game.</summary>
        public bool IsFinalOrder;

        /// <summary>An item that it gives. 0 without one.</summary>
        [RefersTo<ItemDefine>] public int ItemID;

        public Animator? ItemGettedAnimator;

        [RefersTo<EventExDefine>] public int EventID;

        public List<GridBottleConfig> BottleConfig = [];

        public bool IsFull => BottleConfig.TrueForAll(entry => entry.Grid.PlacedWineID == entry.WinebottleID);
    }
}
