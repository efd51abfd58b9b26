using System.Diagnostics;
using System.Reflection;

namespace Duskwharf.ExtensionX;

public static partial class Util
{
    private static readonly PerWorld<List<Action<Type, Assembly>>> m_calls = new(() => []);
    private static readonly PerWorld<Assembly?> m_myAssembly = new();
    private static readonly PerWorld<string> _currentScene = new(() => "");
    private static readonly PerWorld<Stopwatch> _watch = new(() => new());

    /// <summary>The callback sees every type of the game at the next <see cref="StartScan"/>, and only at that one.</summary>
    public static void AddScan(Action<Type, Assembly> callback) => m_calls.Value.Add(callback);

    public static void StartScan()
    {
        LoadAssembly(m_myAssembly.Value = typeof(Util).Assembly, m_calls.Value);
        m_calls.Value.Clear();
    }

    public static void LoadAssembly(Assembly? assembly, List<Action<Type, Assembly>>? callbacks)
    {
        foreach (var type in assembly?.GetTypes() ?? [])
            callbacks?.ForEach(callback => callback(type, type.Assembly));
    }

    /// <summary>Makes an object of one of the game's own types. Its full name is compared without regard to case.</summary>
    /// <exception cref="InvalidOperationException"><see cref="StartScan"/> has not run yet.</exception>
    /// <exception cref="TypeLoadException">There is no such type.</exception>
    public static object CreateInstance(string typeName, params object[] arguments)
    {
        var known = m_myAssembly.Value ?? throw new InvalidOperationException($"{nameof(StartScan)} must run before a {typeName} can be made by its name.");
        return Activator.CreateInstance(known.GetType(typeName, throwOnError: true, ignoreCase: true)!, arguments)!;
    }

    /// <summary>Goes to one of two empty scenes, and never to the one that is there.</summary>
    public static void ChangeScene() => SceneLoader.LoadScene(_currentScene.Value = _currentScene.Value == "ChangeScene_1" ? "ChangeScene_2" : "ChangeScene_1");

    /// <summary>Also lets go of what only the old scene has shown.</summary>
    public static void UnloadCurrentScene()
    {
        ChangeScene();
        Resources.UnloadUnused();
    }

    public static DragItemData CreateDragData(object? data, Sprite? source, Sprite? drag, Sprite? receive) =>
        new() { Data = data, Source = source, Drag = drag, Receive = receive };

    public static DragItemData CreateDragData(ItemDefine item, Sprite? receive) =>
        CreateDragData(item, SpriteAltasManager.Find(item.ItemIcon), InHand(item), receive);

    /// <summary>An item may have a picture of its own for the hand.</summary>
    public static Sprite? InHand(ItemDefine item) => SpriteAltasManager.Find(item.ItemIcon + "_Props") ?? SpriteAltasManager.Find(item.ItemIcon);

    public static DragItemData CreateDragData(ItemDefine item) => CreateDragData(item, SpriteAltasManager.Find(item.ItemIcon));

    public static long GenerateId() => BitConverter.ToInt64(Guid.NewGuid().ToByteArray());

    /// <summary>Both ends are possible. Like the three below, it seeds the game's one source of chance, for everybody.</summary>
    public static int Range(int seed, int min, int max) => Seeded(seed, () => Rng.Int(min, max + 1));

    public static float Range(int seed, float min, float max) => Seeded(seed, () => Rng.Float(min, max));

    public static int RandomInt(int seed) => Seeded(seed, () => Rng.Int(int.MinValue, int.MaxValue));

    public static float RandomFloat(int seed) => Range(seed, -1f, 1f) * float.MaxValue;

    /// <summary>Adds the object and all below it, parents before their children.</summary>
    public static void GetAllSceneObjectInChild(List<SceneObject> found, SceneObject top)
    {
        found.Add(top);
        foreach (var child in top.Children)
            GetAllSceneObjectInChild(found, child);
    }

    public static Color HexToRGBA(int hex) => Color.FromBytes(hex >>> 24, hex >> 16 & 255, hex >> 8 & 255, hex & 255);

    public static Color HexToRGB(int hex) => HexToRGBA(hex << 8 | 255);

    public static int RGBAToHex(Color color) => RGBToHex(color) << 8 | (int)(color.A * 255);

    public static int RGBToHex(Color color) => (int)(color.R * 255) << 16 | (int)(color.G * 255) << 8 | (int)(color.B * 255);

    public static void BeginWatch() => _watch.Value.Start();

    /// <summary>Gives milliseconds, and sets the watch back.</summary>
    public static double EndWatch()
    {
        var elapsed = _watch.Value.Elapsed.TotalMilliseconds;
        _watch.Value.Reset();
        return elapsed;
    }

    private static T Seeded<T>(int seed, Func<T> draw)
    {
        Rng.Seed(seed);
        return draw();
    }
}
