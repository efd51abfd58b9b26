namespace Duskwharf;

/// <summary>Makes the player character and puts her into levels. She outlasts the levels, and goes with the game scene.</summary>
[Needs(In = $"templates/{TemplatePath}.xml")]
public sealed class RoleManager
{
    public const string TemplatePath = "Roles/Role";

    private static readonly PerWorld<RoleManager?> instance = new();

    private Role? _Role;
    private bool _AlreadyReset;

    /// <summary>None until a game scene has been created.</summary>
    public static RoleManager? Instance => instance.Value;

    public static void Init() => instance.Value ??= new();

    /// <summary>Ends what she was doing in the old game. Her next placement announces her to the listeners of the new one.</summary>
    public static void Reset()
    {
        Instance?._AlreadyReset = true;
        Instance?.GetRole()?.StateMachine.ChangeState(IdleState.Instance);
    }

    /// <summary>None before her first placement.</summary>
    public Role? GetRole() => _Role is { Root.Exists: true } ? _Role : null;

    /// <summary>Puts her there, making her first if need be.</summary>
    public Role GetRole(Vector3 position)
    {
        if (GetRole() is not { } role)
        {
            _Role?.UnRegEvent();
            (_Role, _AlreadyReset) = (role = new(Templates.Make(Values.Read<Template>(TemplatePath))), true);
        }
        if (_AlreadyReset)
        {
            EventDispatcher.TriggerEvent(GameEvent.Player.RoleCreated);
            role.RegEvent();
            role.moveDirModeInst = Role.MoveDirMode.Left | Role.MoveDirMode.Right;
            role.MoveSpeedModeInst = Role.MoveSpeedMode.Walk | Role.MoveSpeedMode.Run;
            _AlreadyReset = false;
        }
        role.LeaveBox();
        role.SetBodyPosition(position);
        role.SetActive(true);
        return role;
    }
}
