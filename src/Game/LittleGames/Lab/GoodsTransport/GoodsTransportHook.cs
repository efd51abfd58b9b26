namespace Duskwharf;

/// <summary>
/// Travels at one speed, and lowers itself to whatever lies beneath it: to take the topmost goods, or to set down what it holds.
/// Goods on the hook are out of the physics; set down, they fall into place by themselves.
/// </summary>
public sealed class GoodsTransportHook : Component
{
    /// <summary>Units a second, of every move.</summary>
    public float MoveSpeed = 1;

    /// <summary>Carries the hook along a rail, and follows it from above.</summary>
    public SceneObject? Runner;

    /// <summary>From the runner to the hook.</summary>
    public LineRenderer? Rope;

    // The ray begins outside of whatever hangs on the rope.
    private const float RayGap = 0.1f;

    private readonly Slot _MoveTask = new(), _HookTask = new();
    private SceneObject? GoodsParent;

    /// <summary>A travel has ended that <see cref="MoveTo"/> began.</summary>
    public event Action? onMoveOver;

    /// <summary>It is up again, with the goods that it holds now.</summary>
    public event Action<GoodsTransportGoods?>? onHookGoodsOver;

    /// <summary>It is up again. With false it had to keep the goods.</summary>
    public event Action<bool, GoodsTransportGoods>? onDropGoodsOver;

    public GoodsTransportGoods? CurrentGoods { get; private set; }

    private Vector2 BottomPosition => Object.Need<BoxShape>().Bounds.At(new(0.5f, 0));

    public void MoveTo(Vector2 target)
    {
        if (!_MoveTask.Running)
            _MoveTask.Routine = RunNow(MoveAnim(target, () => onMoveOver?.Invoke()));
    }

    public void HookGoods()
    {
        if (!_HookTask.Running)
            _HookTask.Routine = RunNow(HookGoodsAnim());
    }

    /// <summary>Only while it holds something.</summary>
    public void DropGoods()
    {
        if (!_HookTask.Running && CurrentGoods is { } goods)
            _HookTask.Routine = RunNow(DropGoodsAnim(goods));
    }

    protected override void OnLateFrame()
    {
        Runner?.Position = Runner.Position with { X = Object.Position.X };
        if (Rope is not null)
            (Rope.Points[0], Rope.Points[1]) = (Vector2.Zero, Object.Position.XY - Rope.Object.Position.XY);
    }

    private static RayHit? LookDown(Vector2 bottom)
    {
        var hit = Physics.Ray(bottom - new Vector2(0, RayGap), -Vector2.UnitY);
        if (hit is null)
            Log.Error("错误的位置");
        return hit;
    }

    private IEnumerator MoveAnim(Vector2 target, Action? whenThere = null)
    {
        var start = Object.Position.XY;
        var seconds = Vector2.Distance(start, target) / MoveSpeed;
        for (var passed = 0f; passed < seconds;)
        {
            passed += Clock.Step;
            Object.Position = new(Vector2.Lerp(start, target, Math.Min(passed / seconds, 1)), Object.Position.Z);
            yield return null;
        }
        whenThere?.Invoke();
    }

    private IEnumerator HookGoodsAnim()
    {
        var start = Object.Position.XY;
        CurrentGoods = null;
        if (LookDown(BottomPosition) is { } hit)
        {
            CurrentGoods = hit.Object.Get<GoodsTransportGoods>();
            yield return MoveAnim(start + hit.Point - BottomPosition);
            if (CurrentGoods is { } goods)
            {
                goods.Body.Simulated = false;
                GoodsParent = goods.Object.Parent;
                goods.Object.SetParent(Object);
            }
            yield return MoveAnim(start);
        }
        onHookGoodsOver?.Invoke(CurrentGoods);
    }

    private IEnumerator DropGoodsAnim(GoodsTransportGoods goods)
    {
        var (start, isDown) = (Object.Position.XY, false);
        if (LookDown(goods.BottomPosition) is { } hit)
        {
            yield return MoveAnim(start + hit.Point - goods.BottomPosition);
            isDown = hit.Object.Get<GoodsTransportGoods>() is not { } below || goods.GoodsValue < below.GoodsValue;
            if (isDown)
            {
                CurrentGoods = null;
                goods.Object.SetParent(GoodsParent);
                goods.Body.Simulated = true;
            }
            yield return MoveAnim(start);
        }
        onDropGoodsOver?.Invoke(isDown, goods);
    }
}
