/*
 * Turns the field name of a track into something that can be written to. Find takes the object's
 * own fields from a table; any other name is split into a component class and a member, for which
 * it makes a writer. Parse brings the text of a key into the form that Write takes, and TargetOn
 * finds the target that Write casts. The three fit together through Owner and ValueType, so these
 * must match what the writer expects.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;

namespace Engine2D;

/// <summary>
/// Numbers holds all kinds of value but sprites, so that tracks can blend them with a single
/// Vector4.Lerp. A bool is 1 or 0.
/// </summary>
internal readonly record struct TrackValue(Vector4 Numbers, Sprite? Sprite = null);

/// <summary>
/// What a track can drive: a value of the object ("pos"), a field of a component ("Image.fill"), the alpha of its
/// colour ("Image.alpha"), or a float of its material ("SpriteRenderer.material._AlphaTreshold").
/// </summary>
/// <param name="Owner">The class of the component; none for the object itself.</param>
internal sealed record TrackField(Type? Owner, Type ValueType, Action<IMortal, TrackValue> Write)
{
    /// <summary>
    /// Shared by all tracks. A member has one type, so the delegate kept for it always has the T
    /// that Setter casts to.
    /// </summary>
    private static readonly ConcurrentDictionary<MemberInfo, Delegate> setters = [];

    /// <summary>
    /// Fields that are part of a vector read the present value and replace one number, so tracks
    /// for "x" and "y" can run side by side.
    /// </summary>
    private static readonly Dictionary<string, TrackField> ofObjects = new()
    {
        ["pos"] = OfObject<Vector2>(static (o, v) => Place(o, v.AsVector2())),
        ["x"] = OfObject<float>(static (o, v) => Place(o, PlaceOf(o) with { X = v.X })),
        ["y"] = OfObject<float>(static (o, v) => Place(o, PlaceOf(o) with { Y = v.X })),
        ["z"] = OfObject<float>(static (o, v) => o.LocalPosition = o.LocalPosition with { Z = v.X }),
        ["angle"] = OfObject<float>(static (o, v) => o.LocalAngle = v.X),
        ["scale"] = OfObject<Vector2>(static (o, v) => o.LocalScale = v.AsVector2()),
        ["scaleX"] = OfObject<float>(static (o, v) => o.LocalScale = o.LocalScale with { X = v.X }),
        ["scaleY"] = OfObject<float>(static (o, v) => o.LocalScale = o.LocalScale with { Y = v.X }),
        ["size"] = OfObject<Vector2>(static (o, v) => o.Rect.SizeDelta = v.AsVector2()),
        ["active"] = OfObject<bool>(static (o, v) => o.Active = v.X != 0),
    };

    /// <summary>
    /// Blending keeps only Numbers: a sprite would be lost, and a bool would pass through fractions
    /// that count as true. So these jump from key to key.
    /// </summary>
    public bool IsStepped => ValueType == typeof(bool) || ValueType == typeof(Sprite);

    /// <exception cref="FormatException">There is no such field.</exception>
    public static TrackField Find(string name)
    {
        var parts = name.Split('.');
        if (parts.Length == 1)
            return ofObjects.GetValueOrDefault(name) ?? throw new FormatException($"expected \"Component.field\" or one of {string.Join(", ", ofObjects.Keys)}");
        // Needs at least three parts. "SpriteRenderer.material._Cutoff" has the owner
        // "SpriteRenderer", while in "Image.material" the last part is an ordinary member. Without
        // a material only the last part is cut off, so the class may contain dots.
        var isOfMaterial = parts is [_, .., "material" or "Material", _];
        var owner = ContentTypes.Find(string.Join('.', parts[..^(isOfMaterial ? 2 : 1)]), typeof(Component), out var whyNot)
            ?? throw new FormatException(whyNot);
        var member = parts[^1];
        // The order counts: a member really called "alpha" is taken before the alpha of the
        // colour. The name of a material's float is not checked here.
        return (isOfMaterial, member) switch
        {
            (true, _) when owner.IsAssignableTo(typeof(Drawable)) =>
                new(owner, typeof(float), (target, value) => ((Drawable)target).Material.SetFloat(member, value.Numbers.X)),
            (false, _) when DataMember.Find(owner, member) is { } data => OfMember(owner, data),
            (false, "alpha" or "Alpha") when owner.IsAssignableTo(typeof(Drawable)) =>
                new(owner, typeof(float), static (target, value) => ((Drawable)target).Color = ((Drawable)target).Color with { A = value.Numbers.X }),
            _ => throw new FormatException($"{owner.Name} has no field \"{member}\""),
        };
    }

    /// <summary>
    /// Takes the first component of the class or of one derived from it. Null if there is none,
    /// which BoundState reports.
    /// </summary>
    public IMortal? TargetOn(SceneObject found) => Owner is null ? found : found.All<Component>().Find(Owner.IsInstanceOfType);

    /// <summary>
    /// A single number fills all four parts, 3 becoming (3, 3, 3, 3), and its writer reads X alone.
    /// The last arm also catches null.
    /// </summary>
    public TrackValue Parse(string text) => Values.Read(ValueType, ValueType == typeof(Sprite) && text == "none" ? "" : text) switch
    {
        bool flag => new(new Vector4(flag ? 1 : 0)),
        int number => new(new Vector4(number)),
        float number => new(new Vector4(number)),
        Vector2 vector => new(vector.AsVector4()),
        Vector3 vector => new(vector.AsVector4()),
        Color color => new(color.Channels),
        var sprite => new(default, (Sprite?)sprite),
    };

    /// <summary>
    /// Owner stays null, so TargetOn returns the object itself and the cast holds.
    /// </summary>
    private static TrackField OfObject<T>(Action<SceneObject, Vector4> write) =>
        new(null, typeof(T), (target, value) => write((SceneObject)target, value.Numbers));

    // As in templates, the place of a UI object is its anchored position.
    private static Vector2 PlaceOf(SceneObject target) => target.RectIfAny?.AnchoredPosition ?? target.LocalPosition.XY;

    private static void Place(SceneObject target, Vector2 place)
    {
        if (target.RectIfAny is { } rect)
            rect.AnchoredPosition = place;
        else
            target.LocalPosition = target.LocalPosition.WithXY(place);
    }

    private static TrackField OfMember(Type owner, DataMember member)
    {
        // The types must match exactly, so at most one As yields a field, and a double or an enum
        // ends in the exception. An int is rounded while blending: 1.7 is written as 2.
        return As(static value => value.Numbers.X)
            ?? As(static value => (int)MathF.Round(value.Numbers.X))
            ?? As(static value => value.Numbers.X != 0)
            ?? As(static value => value.Numbers.AsVector2())
            ?? As(static value => value.Numbers.AsVector3())
            ?? As(static value => new Color(value.Numbers))
            ?? As(static value => value.Sprite)
            ?? throw new FormatException($"a track cannot drive a {member.Type.Name}");

        TrackField? As<T>(Func<TrackValue, T> convert)
        {
            if (member.Type != typeof(T))
                return null;
            // Fetched here and not inside the writer, so that a frame costs one delegate call and
            // no lookup.
            var set = Setter<T>(member.Info);
            return new(owner, typeof(T), (target, value) => set(target, convert(value)));
        }
    }

    private static Action<object, T> Setter<T>(MemberInfo member) => (Action<object, T>)setters.GetOrAdd(member, Compile<T>);

    // Reflection would box the value in every frame.
    private static Action<object, T> Compile<T>(MemberInfo member)
    {
        // Skipping the visibility checks lets the method set members that are not public. The null
        // return type stands for void.
        var method = new DynamicMethod(member.Name, null, [typeof(object), typeof(T)], restrictedSkipVisibility: true);
        var code = method.GetILGenerator();
        code.Emit(OpCodes.Ldarg_0);
        // The target comes in as a plain object. The cast makes a wrong one throw before anything
        // is stored.
        code.Emit(OpCodes.Castclass, member.DeclaringType!);
        code.Emit(OpCodes.Ldarg_1);
        // A field is stored directly. A property goes through its setter by a virtual call, so an
        // override runs; it must have a setter.
        if (member is FieldInfo field)
            code.Emit(OpCodes.Stfld, field);
        else
            code.Emit(OpCodes.Callvirt, ((PropertyInfo)member).SetMethod!);
        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<Action<object, T>>();
    }
}
