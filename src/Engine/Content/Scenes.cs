namespace Engine2D;

/// <summary>One scene is current at a time. Kept objects and runner routines outlast a change.</summary>
public static class Scenes
{
    private static readonly PerWorld<State> state = new(() => new());

    public static Scene Current => state.Value.Current;

    /// <summary>The current scene, then the kept objects as one more.</summary>
    public static IReadOnlyList<Scene> Loaded => state.Value.Loaded;

    internal static Scene Kept => state.Value.Kept;

    /// <summary>Returns at once; the scene changes at the end of the frame.</summary>
    public static void Load(string name) => Ask(new SceneLoad(name, null) { Activate = true });

    /// <summary>Reads the scene while the old one goes on, and changes to it once the handle allows that.</summary>
    public static SceneLoad LoadInBackground(string name) => Ask(new SceneLoad(name, Resources.LoadAsync<SceneFile>(name)));

    internal static void ChangeIfAsked()
    {
        if (state.Value.Asked is not { Activate: true, IsRead: true } asked)
            return;
        state.Value.Asked = null;
        if (asked.File is { } file)
            ChangeTo(file);
        else
            Log.Error($"The scene \"{asked.Name}\" is missing or broken; \"{Current.Name}\" stays.");
        asked.Done = true;
    }

    private static SceneLoad Ask(SceneLoad load)
    {
        state.Value.Asked?.Done = true;
        return state.Value.Asked = load;
    }

    private static void ChangeTo(SceneFile file)
    {
        // Last hooks may make further objects, which go the same way.
        while (Current.RootList is [var first, ..])
        {
            first.DestroyNow();
            Destruction.RunPending();
        }
        state.Value.Loaded = [new Scene(file.Path), Kept];

        var holder = TreeCopier.Copy(file.Holder);
        foreach (var top in holder.Children)
        {
            if (file.KeepOne.Contains(top.Name) && Kept.RootList.Exists(kept => kept.Name == top.Name))
                top.DestroyNow();
        }
        SceneObject.Enter(holder.Children, null);
    }

    private sealed class State
    {
        public Scene[] Loaded = [new(""), new("Kept")];
        public SceneLoad? Asked;

        public Scene Current => Loaded[0];
        public Scene Kept => Loaded[1];
    }
}

/// <summary>A change of scene that has been asked for. A later request replaces it, and it then counts as done.</summary>
public sealed class SceneLoad : IWaitable
{
    private const float ReadButHeld = 0.9f;

    private readonly LoadHandle<SceneFile>? reading;

    internal SceneLoad(string name, LoadHandle<SceneFile>? reading) => (Name, this.reading) = (name, reading);

    public string Name { get; }

    /// <summary>Until this is set, the old scene stays and the progress stops at 0.9.</summary>
    public bool Activate { get; set; }

    public bool Done { get; internal set; }
    public float Progress => Done ? 1 : IsRead ? ReadButHeld : 0;

    internal bool IsRead => reading?.Done ?? true;
    internal SceneFile? File => reading is null ? Resources.Load<SceneFile>(Name) : reading.Result;
}
