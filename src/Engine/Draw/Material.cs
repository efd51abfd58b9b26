/*
 * Describes how something is drawn: a shader, a blend, and values and textures looked up by name.
 * Floats and colours are stored as vectors, so their getters and setters go through GetVector and
 * SetVector. Read builds a shared material from markup, and a Drawable swaps that for a copy of
 * its own before handing it out.
 */
namespace Engine2D;

public enum Blend
{
    Normal,
    Add,
    Multiply,
}

/// <summary>A shader, a way of blending, and named values. A name that the shader does not know is stored and has no effect.</summary>
public sealed class Material : Resource
{
    private readonly Dictionary<string, Vector4> values = [];
    private readonly Dictionary<string, Texture?> textures = [];

    public Material(Shader? shader = null)
        : this("", shader ?? Shader.Default)
    {
    }

    /// <summary>
    /// IsShared is not carried over, so a copy of a shared material may be changed;
    /// Drawable.Material relies on this. The tables are new, but the textures in them are the same
    /// objects.
    /// </summary>
    public Material(Material original)
        : this(original.Path, original.Shader)
    {
        Blend = original.Blend;
        values = new(original.values);
        textures = new(original.textures);
    }

    private Material(string path, Shader shader)
        : base(path) => Shader = shader;

    public Shader Shader { get; set; }
    public Blend Blend { get; set; }

    /// <summary>The one that was read from a file, which no renderer may change.</summary>
    internal bool IsShared { get; private init; }

    /// <summary>Grows with every change of a value.</summary>
    internal int Version { get; private set; }

    internal ShaderProgram? Program { get; set; }

    /// <summary>Any shader can be given another picture than its sprite's.</summary>
    public bool Has(string name) => name == Shader.MainTexture || values.ContainsKey(name) || textures.ContainsKey(name) || Shader.Defaults.ContainsKey(name);

    public float GetFloat(string name) => GetVector(name).X;

    public Color GetColor(string name) => new(GetVector(name));

    /// <summary>
    /// A name set neither here nor in the shader's defaults gives zeros, not an error.
    /// </summary>
    public Vector4 GetVector(string name) => values.TryGetValue(name, out var value) ? value : Shader.Defaults.GetValueOrDefault(name);

    /// <summary>
    /// Null means either never set or set to null; unlike values, textures have no fallback to the
    /// shader.
    /// </summary>
    public Texture? GetTexture(string name) => textures.GetValueOrDefault(name);

    public void SetFloat(string name, float value) => SetVector(name, new Vector4(value, 0, 0, 0));

    public void SetColor(string name, Color value) => SetVector(name, value.Channels);

    public void SetVector(string name, Vector4 value)
    {
        // Writing an equal value again leaves Version alone, but a first write counts even if it
        // equals the shader's default.
        if (!values.TryGetValue(name, out var old) || old != value)
            Version++;
        values[name] = value;
    }

    public void SetTexture(string name, Texture? texture)
    {
        textures[name] = texture;
        Version++;
    }

    internal static Material Read(string path, Markup file)
    {
        // A missing shader name quietly gives the default; an unknown one is reported first.
        var shader = file.Expect("material")["shader"] is { } name ? Shader.Find(name) : Shader.Default;
        if (shader is null)
            file.Report("shader", $"there is no shader \"{file["shader"]}\"");
        var material = new Material(path, shader ?? Shader.Default) { IsShared = true };
        RecordReader.Fill(material, file, ["shader", .. file.Children.Select(child => child.Name)]);
        foreach (var property in file.Children)
        {
            if (property.Required("name") is { } key && property.Required("value") is { } text)
                RecordReader.Attempt(property, "value", () => material.SetVector(key, ValueOf(property.Name, text)));
        }
        return material;
    }

    /// <summary>
    /// A float of 0.5 becomes (0.5, 0, 0, 0), the same layout as SetFloat, so GetFloat finds it in
    /// X.
    /// </summary>
    private static Vector4 ValueOf(string kind, string text) => kind switch
    {
        "float" => new(Values.Read<float>(text), 0, 0, 0),
        "color" => Values.Read<Color>(text).Channels,
        "vector" => Values.Read<Vector4>(text),
        _ => throw new FormatException("a material holds <float>, <color> and <vector>"),
    };
}
