namespace Duskwharf;

/// <summary>Shows where a tap has been felt. It lives from its first use to the end of the process.</summary>
public sealed class TouchEFManager : Component
{
    public const int MAX_ALIVE_EF_NUM = 15;
    public const int MAX_CACHE_EF_NUM = 10;

    private const string TemplatePath = "LittleGames/Scene/ElectricSystem/Touch_EF";
    private static readonly Latest<TouchEFManager> _Instance = new();

    private readonly Stack<TouchEF> _EFPool = new();
    private Template? EFTemplate;
    private int _ViewEFNum;

    public static TouchEFManager Instance => _Instance.Value ??= Make();

    public void GenerateEF(Vector3 generatePos)
    {
        if (_ViewEFNum >= MAX_ALIVE_EF_NUM)
            return;
        if (!_EFPool.TryPop(out var effect))
        {
            if ((EFTemplate ??= Resources.Load<Template>(TemplatePath)) is not { } template)
                return;
            effect = Templates.Make(template, generatePos, angle: 0, Object).Need<TouchEF>();
        }
        (effect.Object.Position, effect.Object.Active) = (generatePos, true);
        _ViewEFNum++;
    }

    public void OnEFRecycle(TouchEF efObj)
    {
        if (_EFPool.Count < MAX_CACHE_EF_NUM)
        {
            efObj.Object.Active = false;
            _EFPool.Push(efObj);
        }
        else
        {
            efObj.Object.Destroy();
        }
        _ViewEFNum--;
    }

    private static TouchEFManager Make()
    {
        var holder = new SceneObject(nameof(TouchEFManager));
        holder.KeepAcrossScenes();
        return holder.Add<TouchEFManager>();
    }
}

/// <summary>One effect, which hands itself back when its time is over.</summary>
public sealed class TouchEF : Component
{
    /// <summary>Seconds of real time. With 0 it stays for good.</summary>
    public float ViewTime;

    private readonly Slot _LifeManageTask = new();

    public IEnumerator ManageLife()
    {
        yield return Wait.RealSeconds(ViewTime);
        TouchEFManager.Instance.OnEFRecycle(this);
    }

    protected override void OnActivate()
    {
        if (ViewTime > 0)
            _LifeManageTask.Routine = Routines.Run(ManageLife(), this);
    }

    protected override void OnDeactivate() => _LifeManageTask.Stop();
}

/// <summary>Keeps its object on another one that serves as a cursor.</summary>
public sealed class CursorFollower : Component
{
    public Camera? TargetCamera;

    /// <summary>If the object lies on a screen canvas, that one.</summary>
    public Canvas? HostCanvas;

    public SceneObject? TargetCursor;

    protected override void OnLateFrame()
    {
        if (!Is.Alive(TargetCursor))
            return;
        var place = TargetCursor.Position.XY;
        Object.Position = Object.Position.WithXY(HostCanvas is null ? place : (TargetCamera ?? Camera.Main)?.ToScreen(place) ?? place);
    }
}
