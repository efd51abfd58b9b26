namespace Duskwharf.LevelEdit;

/// <summary>A figure of a movie that other code can find by its number. Events do not change it.</summary>
public sealed class MovieSceneObject : LevelObject
{
    /// <summary>With 0 it cannot be found.</summary>
    public int ObjectID;

    protected override void OnCreate()
    {
        if (ObjectID != 0)
            MyLevelObjectID = new(LevelObjectInstanceManager.MovieLevel, ObjectID);
    }

    protected override void LoadDataFromEvent() { }
}
