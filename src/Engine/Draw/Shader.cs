using SkiaSharp;

namespace Engine2D;

/// <summary>
/// A way to colour the pixels of a sprite. A program reads the sprite with <c>sprite(p)</c>, which is clear outside
/// its frame; its uniforms are the material's values by name, four numbers each.
/// </summary>
public sealed class Shader
{
    public const string MainTexture = "_MainTex";
    public const string TintColor = "_TintColor";

    private const string Preamble = """
        uniform shader image;
        uniform float4 area;   // the sprite's pixels: left, top, right, bottom
        uniform float4 unit;   // x: pixels in one unit of the world
        uniform float4 tint;
        half4 sprite(float2 p) {
            return image.eval(p) * half(all(greaterThanEqual(p, area.xy)) && all(lessThanEqual(p, area.zw)));
        }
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
    };

    internal static readonly Shader[] All = [Default, Outline];

    private readonly Lazy<SKRuntimeEffect?> effect;

    private Shader(string name, string? program, Dictionary<string, Vector4> defaults)
    {
        (Name, Defaults) = (name, defaults);
        effect = new(() => program is null
            ? null
            : SKRuntimeEffect.CreateShader(Preamble + program, out var errors) ?? throw new InvalidOperationException($"{name}: {errors}"));
        IsIdle = _ => program is null;
    }

    public string Name { get; }

    internal IReadOnlyDictionary<string, Vector4> Defaults { get; }
    internal SKRuntimeEffect Effect => effect.Value!;

    /// <summary>True while a material's values leave the sprite as it is, so that it can be drawn the cheap way.</summary>
    internal Func<Material, bool> IsIdle { get; private init; }

    /// <summary>How many units beyond the sprite the program draws.</summary>
    internal Func<Material, float> Reach { get; private init; } = _ => 0;

    public static Shader? Find(string name) => Array.Find(All, shader => shader.Name == name);
}
