namespace Duskwharf.LevelEdit.Move;

/// <summary>Whatever somebody is to do on his way, or while he stands and talks, must be a state of his figure.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class NeedsWhatItPlaysAttribute : NeedAttribute
{
    public override IEnumerable<string> WhatIsMissing(SceneObject from)
    {
        var figure = from.GetBelow<Animator>(inactiveToo: true)?.Controller;
        var onItsWay = from.Need<PathAnimator>().MyMovePathList.SelectMany(static path => path.Parts).SelectMany(static part => new[] { part.AnimationName, part.AnimationName2 });
        return onItsWay.Concat(from.Get<NPCBase>()?.Animations ?? []).Distinct().Where(state => state != "" && figure?.Has(state) != true)
            .Select(static state => $"it is to play \"{state}\", which its figure cannot");
    }
}

/// <summary>Moves, turns and animates its object along paths, one part after the other.</summary>
[NeedsWhatItPlays]
public sealed class PathAnimator : GameComponent
{
    private const float Landed = 0.05f;

    /// <summary>For walking, climbing and gliding; and for running.</summary>
    public MoveDataModel MyMoveData = new(), MyRunMoveData = new();

    /// <summary>What is mirrored to turn; with none, its own object.</summary>
    public SceneObject? RenderObject;

    public List<MovePath> MyMovePathList = [];

    private readonly Slot MoveTaskTotal = new();
    private MoveDirection _Direction = MoveDirection.Right;

    // Of the part that it is on. Whoever pauses it may turn it and have it do something else.
    private string animation = "";
    private MoveDirection heading;
    private bool isRound;

    /// <summary>A path that does not loop has come to its end. Not raised for one that is stopped or replaced.</summary>
    public event Action? OnMoveOver;

    [NotData]
    public MoveType CurrentMoveType { get; set; } = MoveType.NormalHorizontal;

    [NotData]
    public MoveDirection Direction
    {
        get => _Direction;
        set
        {
            var figure = RenderObject ?? Object;
            figure.LocalScale = figure.LocalScale with { X = (_Direction = value) == MoveDirection.Right ? 1 : -1 };
        }
    }

    /// <summary>It goes round for ever, and nothing waits for it; now it walks or stands.</summary>
    public bool Strolls => isRound && CurrentMoveType is MoveType.Stay or MoveType.NormalHorizontal;

    /// <summary>He comes by again, wherever he is now.</summary>
    public bool GoesRound => isRound && IsMoving;

    public bool IsMoving => MoveTaskTotal.Running;

    private Animator? MyAnimPlayer => field ??= Object.GetBelow<Animator>();

    private Body? MyBody => field ??= Object.Get<Body>();

    /// <summary>An empty name plays nothing.</summary>
    public void Play(string state)
    {
        if (state != "")
            MyAnimPlayer?.Play(state);
    }

    public void StartMoveByPathIndex(int index)
    {
        if (MyMovePathList.ElementAtOrDefault(index) is { } path)
            StartMoveByPath(path);
        else
            Debugger.LogError("输入的NPC路径Index大于已设置的路径数量");
    }

    /// <param name="isFollow">It walks and runs at one speed: the player's, or with <paramref name="useMoveData"/> its own highest.</param>
    public void StartMoveByPath(MovePath path, bool isFollow = false, bool useMoveData = false)
    {
        StopMove();
        isRound = path.IsLoop;
        MoveTaskTotal.Routine = Routines.Run(MoveByPath(path, isFollow, useMoveData), this);
    }

    public void StopMove()
    {
        // Or a climb that is broken off would leave it without a body.
        if (MoveTaskTotal.Routine is { Done: false } && CurrentMoveType == MoveType.Ladder)
            SetPhysicalState(true);
        MoveTaskTotal.Stop();
    }

    public void Pause()
    {
        if (!IsMoving)
            return;
        heading = Direction;
        MoveTaskTotal.Routine!.Pause();
    }

    public void UnPause()
    {
        if (MoveTaskTotal.Routine is not { Paused: true } way)
            return;
        Direction = heading;
        Play(animation);
        way.Resume();
    }

    public void SetPhysicalState(bool isOn)
    {
        Object.GetBelow<Shape>()?.Enabled = isOn;
        MyBody?.Simulated = isOn;
    }

    protected override void OnListen() => Listen(GameEvent.GameSystem.OnGameFailure, StopMove);

    protected override void OnStartup() => _Direction = (RenderObject ?? Object).LocalScale.X < 0 ? MoveDirection.Left : MoveDirection.Right;

    protected override void OnHitStay(Contact contact)
    {
        if (CurrentMoveType == MoveType.NormalHorizontal && (contact.Layer == Def.Layer.Ground || contact.Layer == Def.Layer.Obstacle))
            MyBody?.Sleep();
    }

    private IEnumerator MoveByPath(MovePath path, bool isFollow, bool useMoveData)
    {
        do
        {
            foreach (var part in path.Parts)
            {
                Play(animation = part.AnimationName);
                CurrentMoveType = part.MyMoveType;

                // Off the floor, nobody throws a shadow on it.
                MyAnimPlayer?.Object.Get<SpriteRenderer>()?.Enabled = part.MyMoveType is not (MoveType.Ladder or MoveType.Jump);
                if (StepsOf(part, isFollow, useMoveData) is { } steps)
                    yield return steps;
            }

            // Also between the rounds of a loop, whose parts may all take no time.
            yield return null;
        }
        while (path is { IsLoop: true, Parts: not [] });
        OnMoveOver?.Invoke();
    }

    private object? StepsOf(MovePart part, bool isFollow, bool useMoveData) => part.MyMoveType switch
    {
        MoveType.Stay or MoveType.GoInDoor => Wait.Seconds(part.TargetValue.X),
        MoveType.NormalHorizontal => Walk(part.TargetValue.X, isFollow ? MyMoveData.Steady(useMoveData) : MyMoveData),
        MoveType.RunHorizontal => Walk(part.TargetValue.X, isFollow ? MyRunMoveData.Steady(useMoveData) : MyRunMoveData),
        MoveType.Ladder => Climb(part.TargetValue.Y),
        MoveType.SpecialDirection => Glide(part.TargetValue),
        MoveType.Jump => Leap(part.TargetValue, part.AnimationName2),
        _ => null,
    };

    /// <summary>One physics step. True once it is exactly there.</summary>
    private bool Approach(Vector2 target, float speed)
    {
        Object.Position = Object.Position.WithXY(Mathx.MoveTowards(Object.Position.XY, target, speed * Clock.PhysicsStep));
        return Object.Position.XY == target;
    }

    private void Face(float x) => Direction = x >= Object.Position.X ? MoveDirection.Right : MoveDirection.Left;

    private IEnumerator Walk(float x, MoveDataModel pace)
    {
        Face(x);
        for (var speed = pace.Run_StartSpeed; !Approach(new(x, Object.Position.Y), speed);)
        {
            speed = Math.Min(speed + pace.Run_Acceleration * Clock.PhysicsStep, pace.Run_MaxSpeed);
            yield return Wait.PhysicsStep;
        }
    }

    private IEnumerator Climb(float y)
    {
        SetPhysicalState(false);
        Direction = MoveDirection.Right;
        var speed = y > Object.Position.Y ? MyMoveData.Ladder_UpSpeed : MyMoveData.Ladder_DownSpeed;
        while (!Approach(new(Object.Position.X, y), speed))
            yield return Wait.PhysicsStep;
        SetPhysicalState(true);
    }

    private IEnumerator Glide(Vector2 point)
    {
        Face(point.X);
        while (!Approach(point, MyMoveData.Run_StartSpeed))
            yield return Wait.PhysicsStep;
        Object.Position = new(point, 0);
    }

    private IEnumerator Leap(Vector2 velocity, string fallAnimation)
    {
        var body = Object.Need<Body>();
        body.Velocity = velocity;
        if (velocity.X != 0)
            Face(Object.Position.X + velocity.X);
        yield return Wait.Until(() => body.Velocity.Y <= 0);
        Play(fallAnimation);

        // Two steps of free fall, or the top of the arc would pass for the landing.
        yield return Wait.PhysicsStep;
        yield return Wait.PhysicsStep;
        yield return Wait.Until(() => Math.Abs(body.Velocity.Y) < Landed);
    }

    /// <summary>In units and seconds.</summary>
    public sealed class MoveDataModel
    {
        /// <summary>The start speed is also that of a glide.</summary>
        public float Run_StartSpeed, Run_MaxSpeed, Run_Acceleration;

        public float Ladder_UpSpeed, Ladder_DownSpeed;

        internal MoveDataModel Steady(bool isOwn)
        {
            // She may not have taken a step yet, and nobody arrives at no speed.
            var hers = isOwn ? 0 : (RoleManager.Instance?.GetRole()?.NowSpeed ?? 0) / Clock.PhysicsStep;
            var speed = hers > 0 ? hers : Run_MaxSpeed;
            return new() { Run_StartSpeed = speed, Run_MaxSpeed = speed };
        }
    }
}
