using System.Reflection;

namespace Engine2D;

/// <summary>A method that content names, with its one constant if it takes one: a <c>bind</c>, or an event of an animation.</summary>
internal sealed record BoundCall(Component Target, MethodInfo Method, object?[] Arguments)
{
    /// <summary>The public method of that name that the argument fits; an empty argument asks for one without parameter first.</summary>
    public static BoundCall? Find(Component target, string name, string argument)
    {
        var methods = target.GetType().GetMember(name, MemberTypes.Method, BindingFlags.Public | BindingFlags.Instance)
            .Cast<MethodInfo>().Where(method => !method.IsGenericMethod).ToList();
        if (argument == "" && methods.Find(method => method.GetParameters().All(parameter => parameter.IsOptional)) is { } plain)
            return new(target, plain, [.. plain.GetParameters().Select(_ => Type.Missing)]);
        foreach (var method in methods.OrderBy(method => method.GetParameters().Any(parameter => parameter.ParameterType == typeof(string))))
        {
            if (method.GetParameters() is [{ ParameterType: var type }] && Values.CanRead(type) && TryRead(type, argument, out var value))
                return new(target, method, [value]);
        }
        return null;
    }

    public void Invoke()
    {
        // Setting the fields of a template raises signals too, and those must reach nobody.
        if (Target.Exists && Target.Object.IsInWorld)
            Guard.Run(static call => call.Method.Invoke(call.Target, BindingFlags.DoNotWrapExceptions, null, call.Arguments, null), this, Target);
    }

    private static bool TryRead(Type type, string text, out object? value)
    {
        try
        {
            value = Values.Read(type, text);
            return true;
        }
        catch (FormatException)
        {
            value = null;
            return false;
        }
    }
}
