namespace Duskwharf;

/// <summary>Makes the player character and puts her into levels.</summary>
public sealed class RoleManager
{
    public const string TemplatePath = "people/role";

    private static readonly PerWorld<RoleManager?> instance = new();

    private Role? role;
    private bool AlreadyReset;

    /// <summary>None until a game scene has been created.</summary>
    public static RoleManager? Instance => instance.Value;

    public static void Init() => instance.Value ??= new();

    /// <summary>Her next placement announces her again, to the listeners of the new game.</summary>
    public static void Reset() => Instance?.AlreadyReset = true;

    /// <summary>None before her first placement.</summary>
    public Role? GetRole() => Is.Alive(role) ? role : null;

    /// <summary>Puts her there, making her first if need be.</summary>
    public Role GetRole(Vector3 position)
    {
        var isNew = AlreadyReset || GetRole() is null;
        role = GetRole() ?? Templates.Make(Values.Read<Template>(TemplatePath)).Need<Role>();
        (role.Object.Position, AlreadyReset) = (position, false);
        if (isNew)
            EventDispatcher.TriggerEvent(GameEvent.Player.RoleCreated);
        return role;
    }
}
