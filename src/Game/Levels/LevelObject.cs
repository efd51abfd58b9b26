namespace Duskwharf.LevelEdit;

public record struct LevelObjectID(int LevelID, int ObjectID);

/// <summary>Something placed in a level that saves and events know by its id.</summary>
public abstract class LevelObject : GameComponent
{
    public LevelObjectID ID;
}

/// <summary>A puzzle that is played in the level itself.</summary>
public interface ISceneLittleGame
{
    int GameID { get; set; }
}
