/*
 * Collects shared constants, animator hashes, layers, tags and waits. How a value is declared
 * decides when it is fixed: constants are copied into the code that uses them at compile time,
 * static readonly fields are computed once when their class is initialised, and the layer and mask
 * properties ask Layers again at each read. The nested classes initialise separately, so reading a
 * plain constant computes no hash.
 */
namespace Duskwharf;

/// <summary>Names and values that code and content agree on.</summary>
public static class Def
{
    /// <summary>
    /// The same number that Layer gives for an unknown layer.
    /// </summary>
    public const int InValid = -1;
    public const int Zero = 0;
    /// <summary>
    /// Not zero but 0.001, so comparing with == does not recognise 0. As a bound on an absolute
    /// value it would count 0.0005 as zero and 0.002 not.
    /// </summary>
    public const float FloatZero = 0.001f;
    public const string Empty = "";
    /// <summary>
    /// Being a constant, it is settled at compile time: a branch for the opposite value is
    /// unreachable, and other assemblies see a change only after they are rebuilt.
    /// </summary>
    public const bool IsHarmoniousVersion = true;
    public const float _UIListMaxMoveDelay = 0.2f;
    /// <summary>
    /// Must stay at or below the maximum of 0.2, or a Math.Clamp between the two would throw.
    /// </summary>
    public const float _UIListMinMoveDelay = 0.01f;

    /// <summary>
    /// Mirrors along x when multiplied component by component: a scale of (2, 3, 1) becomes (-2, 3,
    /// 1), and a second time restores it.
    /// </summary>
    public static readonly Vector3 Overturn = new(-1, 1, 1);
    /// <summary>
    /// About 1.414 long, like LeftDown. Normalise it where a direction of length 1 is needed, or
    /// diagonal steps come out longer than straight ones.
    /// </summary>
    public static readonly Vector2 RightDown = new(1, -1);
    public static readonly Vector2 LeftDown = new(-1, -1);
    public static readonly Vector2 LittleCursorMoveSpeed = new(0.2f, 0.2f);
    public static readonly Vector2 UIListMoveSpeed = new(10, 10);

    public static class Animation
    {
        /// <summary>
        /// The text in quotes must match the animator's data, and it often differs from the field's
        /// name, as with Jump and Jump_Ready or ClimbDown and ClimbDown1. Fields can be renamed
        /// freely; the texts cannot.
        /// </summary>
        public static class Player
        {
            public static readonly int Idle = Animator.Hash("Idle");
            public static readonly int Move = Animator.Hash("Move");
            public static readonly int Run = Animator.Hash("Run");
            public static readonly int Jump = Animator.Hash("Jump_Ready");
            public static readonly int JargentJumpCondition = Animator.Hash("JargentJump");
            public static readonly int Jump_Up = Animator.Hash("Jump_Up");
            public static readonly int Jump_Down = Animator.Hash("Jump_Down");
            public static readonly int JumpLand = Animator.Hash("Jump_Landing");
            public static readonly int Push = Animator.Hash("Push");
            public static readonly int Pull = Animator.Hash("Pull");
            public static readonly int ClimbDown_Ready = Animator.Hash("ClimbDown_Ready");
            public static readonly int ClimbDown = Animator.Hash("ClimbDown1");
            public static readonly int ClimbDown_Over = Animator.Hash("ClimbDown_Over");
            public static readonly int ClimbUp_Ready = Animator.Hash("ClimbUp_Ready");
            public static readonly int ClimbUp = Animator.Hash("ClimbUp1");
            public static readonly int ClimbUp_Over = Animator.Hash("ClimbUp_Over");
            public static readonly int ClimbContinue = Animator.Hash("Continue");
            public static readonly int Check_Stand = Animator.Hash("Check_Stand");
            public static readonly int CheckFinish_Stand = Animator.Hash("CheckFinish_Stand");
            public static readonly int CheckFailed_Stand = Animator.Hash("CheckFailed_Stand");
            public static readonly int Vertical_Jump_Down = Animator.Hash("Vertical_Jump_Down");
            public static readonly int Push_Ready = Animator.Hash("Push_Ready");
            public static readonly int Back_Push_Ready = Animator.Hash("Back_Push_Ready");
            public static readonly int Ready = Animator.Hash("Ready");
            public static readonly int Right = Animator.Hash("Right");
            public static readonly int Wrong = Animator.Hash("Wrong");
        }

        public static class TriggerAnimation
        {
            public static readonly int CanOpen = Animator.Hash("CanOpen");
            public static readonly int CanClose = Animator.Hash("CanClose");
        }
    }

    /// <summary>-1 for a layer that data/Layers does not have.</summary>
    public static class Layer
    {
        /// <summary>
        /// The property's own name is the lookup key through nameof, here and below, so renaming a
        /// property asks for another layer. Check for -1 before shifting by an index: in C# 1
        /// &lt;&lt; -1 equals 1 &lt;&lt; 31, which sets the top bit instead of failing.
        /// </summary>
        public static int Ground => Layers.Index(nameof(Ground));
        public static int Obstacle => Layers.Index(nameof(Obstacle));
        public static int AirWall => Layers.Index(nameof(AirWall));
        public static int Terrace => Layers.Index(nameof(Terrace));
        public static int PlayerTrigger => Layers.Index(nameof(PlayerTrigger));
        public static int NPC => Layers.Index(nameof(NPC));
        public static int SoundArea => Layers.Index(nameof(SoundArea));
        public static int MoveTrigger => Layers.Index(nameof(MoveTrigger));
        public static int IgnoreRender => Layers.Index(nameof(IgnoreRender));
        public static int IgnorePlayerRender => Layers.Index(nameof(IgnorePlayerRender));
        public static int Box => Layers.Index(nameof(Box));
        public static int ObstacleWall => Layers.Index(nameof(ObstacleWall));
        public static int Escalator => Layers.Index(nameof(Escalator));
        public static int PlayerAssistCollider => Layers.Index(nameof(PlayerAssistCollider));
        public static int PlayerCollider => Layers.Index(nameof(PlayerCollider));
    }

    /// <summary>Empty for a layer that data/Layers does not have.</summary>
    public static class Mask
    {
        public static LayerMask Ground => Layers.Mask(nameof(Ground));
        /// <summary>
        /// Asks for Ground and Terrace, so it is no layer's own name. Using nameof(Floor) as its
        /// neighbours do would look for a layer called Floor.
        /// </summary>
        public static LayerMask Floor => Layers.Mask(nameof(Ground), "Terrace");
        public static LayerMask Obstacle => Layers.Mask(nameof(Obstacle));
        public static LayerMask AirWall => Layers.Mask(nameof(AirWall));
        public static LayerMask Escalator => Layers.Mask(nameof(Escalator));
        public static LayerMask ObstacleWall => Layers.Mask(nameof(ObstacleWall));
        public static LayerMask Box => Layers.Mask(nameof(Box));
        public static LayerMask Trigger => Layers.Mask(nameof(Trigger));
        public static LayerMask PlayerAssistCollider => Layers.Mask(nameof(PlayerAssistCollider));
        public static LayerMask PlayerCollider => Layers.Mask(nameof(PlayerCollider));
    }

    public static class Tag
    {
        public const string Obstacle = "Obstacle";
        public const string BlackHole = "BlackHole";
        public const string Reward = "Reward";
    }

    public static class Time
    {
        /// <summary>
        /// Waits for a physics step and not for a length of time, unlike the others.
        /// </summary>
        public static readonly Wait WAIT_FOR_FIXED_UPDATE = Wait.PhysicsStep;
        /// <summary>
        /// The underscore between digits stands for the decimal point: SECOND_0_1 is 0.1 seconds
        /// and SECOND_1_5 is 1.5.
        /// </summary>
        public static readonly Wait SECOND_0_1 = Wait.Seconds(0.1f);
        public static readonly Wait SECOND_0_2 = Wait.Seconds(0.2f);
        public static readonly Wait SECOND_0_4 = Wait.Seconds(0.4f);
        public static readonly Wait SECOND_0_7 = Wait.Seconds(0.7f);
        public static readonly Wait SECOND_1 = Wait.Seconds(1);
        public static readonly Wait SECOND_1_5 = Wait.Seconds(1.5f);
        public static readonly Wait SECOND_2 = Wait.Seconds(2);
        public static readonly Wait SECOND_2_5 = Wait.Seconds(2.5f);
        public static readonly Wait SECOND_3 = Wait.Seconds(3);
    }
}
