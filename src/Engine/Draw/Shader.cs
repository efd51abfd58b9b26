using System.Text;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Engine2D;

/// <summary>
/// A way to colour the pixels of a sprite or a box. The game's own are the .sksl files of materials/, which
/// docs/content.md describes. Their uniforms are the material's values by name, four numbers each.
/// </summary>
public sealed partial class Shader : Resource
{
    public const string MainTexture = "_MainTex";
    public const string TintColor = "_TintColor";

    private const string Preamble = """
        uniform shader image;
        uniform float4 area;   // what may be read of the image: left, top, right, bottom
        uniform float4 frame;  // all of the sprite's frame, in the same order
        uniform float4 unit;   // x: pixels in one unit of the object
        uniform float4 tint;
        uniform float4 time;   // x: seconds of game time
        half4 sprite(float2 p) {
            return image.eval(p) * half(all(greaterThanEqual(p, area.xy)) && all(lessThanEqual(p, area.zw)));
        }
        float2 place(float2 p) { return (p - frame.xw) / (frame.zy - frame.xw); }
        half4 premultiplied(float4 color) { return half4(color.rgb * color.a, color.a); }

        """;

    public static readonly Shader Default = new("Sprites/Default", null, new() { [TintColor] = Vector4.One });

    /// <summary>An edge round the silhouette, "_OffsetUV" units wide, wherever the alpha nearby is above "_AlphaTreshold".</summary>
    public static readonly Shader Outline = new(
        "outline",
        """
        uniform float4 _AlphaTreshold, _OffsetUV, _EdgeColor;
        half4 main(float2 p) {
            half near = 0;
            for (float turn = 0; turn < 6.2; turn += 0.5236)
                near = max(near, sprite(p + float2(cos(turn), sin(turn)) * _OffsetUV.x * unit.x).a);
            half edge = saturate((near - _AlphaTreshold.x) * 4) * tint.a;
            half4 own = sprite(p);
            return own * premultiplied(tint) + premultiplied(_EdgeColor) * edge * (1 - own.a);
        }
        """,
        new() { ["_AlphaTreshold"] = Vector4.UnitX, ["_OffsetUV"] = Vector4.UnitX * 0.03f, ["_EdgeColor"] = Vector4.One, [TintColor] = Vector4.One })
    {
        IsIdle = material => material.GetFloat("_AlphaTreshold") >= 1 || material.GetFloat("_OffsetUV") <= 0,
        Reach = material => material.GetFloat("_OffsetUV") + 0.01f,
        AddsToSprite = true,
    };

    private static readonly Shader[] builtIn = [Default, Outline];

    private readonly Lazy<SKRuntimeEffect?> effect;

    private Shader(string path, string? program, Dictionary<string, Vector4> defaults)
        : base(path)
    {
        Defaults = defaults;
        effect = new(() => program is null ? null : Compile(path, program));
        IsIdle = _ => program is null;
        UsesTime = program is not null && TimeWord().IsMatch(program);
    }

    /// <summary>The engine's own, and those of the content.</summary>
    internal static IEnumerable<Shader> All => builtIn.Concat(ResourceKind.Of(typeof(Shader)).Paths().Select(Resources.Load<Shader>).OfType<Shader>());

    internal IReadOnlyDictionary<string, Vector4> Defaults { get; }
    internal SKRuntimeEffect Effect => effect.Value!;
    internal bool UsesTime { get; }

    /// <summary>The sprite alone will do until the processor has found the time to run the program.</summary>
    internal bool AddsToSprite { get; private init; }

    /// <summary>True while a material's values leave the sprite as it is, so that it can be drawn the cheap way.</summary>
    internal Func<Material, bool> IsIdle { get; private init; }

    /// <summary>How many units beyond the sprite the program draws.</summary>
    internal Func<Material, float> Reach { get; private init; } = _ => 0;

    public static Shader? Find(string name) => Array.Find(builtIn, shader => shader.Path == name) ?? Resources.Load<Shader>(name);

    internal static Shader Read(string path, byte[] program)
    {
        var shader = new Shader(path, Encoding.UTF8.GetString(program), new() { [TintColor] = Vector4.One });
        _ = shader.Effect;
        return shader;
    }

    /// <exception cref="ContentException">Names the line of the first mistake.</exception>
    private static SKRuntimeEffect Compile(string path, string program)
    {
        var file = ResourceKind.Of(typeof(Shader)).FileOf(path);
        if (SKRuntimeEffect.CreateShader(Preamble + program, out var errors) is not { } compiled)
        {
            var first = FirstError().Match(errors);
            var line = first.Success ? int.Parse(first.Groups[1].ValueSpan) - Preamble.Count('\n') : 1;
            throw new ContentException(new(file, line, 1, "", "", first.Success ? first.Groups[2].Value : errors));
        }
        if (compiled.UniformSize != compiled.Uniforms.Count * sizeof(float) * 4)
            throw new ContentException(new(file, "every uniform must be a float4"));
        return compiled;
    }

    [GeneratedRegex(@"error: (\d+): (.*)")]
    private static partial Regex FirstError();

    [GeneratedRegex(@"\btime\b")]
    private static partial Regex TimeWord();
}
