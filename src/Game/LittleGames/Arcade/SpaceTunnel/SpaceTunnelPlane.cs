/*
 * Flies the plane along a straight line from startPoint_ to endPoint_ and turns what it touches
 * into events. SetPosition lays the line for each road, Fly advances along it frame by frame, and
 * ChangeRoad shifts both ends sideways, which Advance then turns into movement. Obstacles, and an
 * end reached without a hole, lead to End and onFail; holes and stars bring points through
 * addAward. While Pause_ is set, it neither moves nor reacts to contacts.
 */
namespace Duskwharf;

/// <summary>The parcel. It flies straight along its road in a fixed time, a little faster on each, and can swerve by one lane.</summary>
[Needs("../Canvas/Reward/RewardText", "../star_pickup")]
[NeedsStates("../Canvas/Reward/RewardText", "Default", "PickupText")]
[NeedsStates("../star_pickup", "Default", "StarPickup")]
public sealed class SpaceTunnelPlane : Component
{
    /// <summary>Seconds that the next road takes, when it stops shrinking, and by what it shrinks.</summary>
    public float allTime_ = 2.2f, LowAllTime_ = 1.55f, TimeAcceleration = 0.985f;

    /// <summary>How sharply it changes lanes.</summary>
    public float PlaneMoveCoefficient = 15;

    public string RewardAnimDefault = "Default", RewardAnimStarPickup = "StarPickup";
    public string RewardAnimDefaultText = "Default", RewardAnimPickupText = "PickupText";

    /// <summary>Shows the eye where it begins, and where it ends.</summary>
    public required ParticleSystem Arrival, Crash;

    private const float FirstMoveCoefficient = 15, PlaneMoveAcceleration = 0.8f;
    private const float PlaneTop = 3.2f, PlaneEscape = 3.5f, PlaneSide = 5.4f, LaneWidth = 1.2f;
    private const int EachLevelWay = 3, AwardDoubleTimes = 6, AwardDoubleValue = 5;

    private Vector2 startPoint_, endPoint_;
    private float distance_, Speed_, MidPosition_;
    private double flown;
    private bool Pause_;

    public event Action? onFail, onNext;

    public event Action<int>? addAward;

    private static SpaceTunnel Game => SpaceTunnel.Instance!;

    private SceneObject Reward_ => field ??= Object.Need("../Canvas/Reward");
    private Text RewardText_ => field ??= Reward_.Need<Text>("RewardText");
    private Animator RewardStar => field ??= Object.Need<Animator>("../star_pickup");

    /// <summary>
    /// SetPosition adds 0.8 before each flight, so the first road of a run is steered with 15.8.
    /// </summary>
    public void Init() => PlaneMoveCoefficient = FirstMoveCoefficient;

    /// <summary>Begins a flight along a road.</summary>
    public void SetPosition(bool up, int road)
    {
        // Gives -3.6, 0 and 3.6 for roads 0, 1 and 2, the centre of the middle lane.
        MidPosition_ = (road * EachLevelWay + EachLevelWay / 2f) * LaneWidth - PlaneSide;
        startPoint_ = new(MidPosition_, up ? -PlaneTop : PlaneTop);
        PlaneMoveCoefficient += PlaneMoveAcceleration;
        endPoint_ = new(MidPosition_, up ? PlaneEscape : -PlaneEscape);
        distance_ = Vector2.Distance(startPoint_, endPoint_);
        // With the default time the first road takes 2.2 seconds for 6.7 units, about 3.05 a
        // second. The time shrinks only after it has been used, and the last cut can take it a
        // little below LowAllTime_: from about 1.554 to 1.531.
        Speed_ = distance_ / allTime_;
        if (allTime_ > LowAllTime_)
            allTime_ *= TimeAcceleration;
        Object.LocalPosition = new(startPoint_, 0);
        Object.LocalAngle = up ? 0 : 180;
        flown = 0;
        Arrival.Play();
    }

    /// <summary>Steers towards a place across the road for one frame.</summary>
    public void ChangeRoad(float x) =>
        startPoint_.X = endPoint_.X = float.Lerp(Object.LocalPosition.X, x, Math.Min(1, Clock.Step * PlaneMoveCoefficient));

    /// <summary>Steers for one frame by where the screen is touched. Both sides at once are none.</summary>
    public void TouchStatusEvent(SpaceTunnel.TouchStatus status) => ChangeRoad(MidPosition_ + status switch
    {
        SpaceTunnel.TouchStatus.Left => -LaneWidth,
        SpaceTunnel.TouchStatus.Right => LaneWidth,
        _ => 0,
    });

    public void PauseStatusEvent(bool isPaused) => Pause_ = isPaused;

    protected override void OnCreate() => HideReward();

    protected override void OnStartup() => RunNow(Fly());

    protected override void OnHitEnter(Contact contact)
    {
        if (contact.Tag == "Obstacle" && !Pause_)
            End();
    }

    protected override void OnAreaEnter(Contact contact)
    {
        if (Pause_)
            return;
        if (contact.Tag == "BlackHole")
        {
            // SetPosition runs inside this call, so the plane already stands at the start of the
            // next road when the point is added.
            onNext?.Invoke();
            addAward?.Invoke(1);
            HideReward();
        }
        else if (contact.Tag == "Reward")
        {
            TakeReward(contact.OtherObject);
        }
    }

    private IEnumerator Fly()
    {
        while (true)
        {
            // The distance is 0 until the first SetPosition; until then there is no line to
            // follow, and Advance would divide by zero.
            if (distance_ > 0 && !Pause_)
                Advance();
            yield return null;
        }
    }

    private void Advance()
    {
        // The hole lies at 3.45 or -3.4, just before the end at 3.5 either way, so a plane that
        // gets here has missed it.
        if (Math.Abs(Object.LocalPosition.Y) >= PlaneEscape)
        {
            End();
            return;
        }
        flown += Clock.Step;
        // Grows from 0 to 1 in the road's time. The clamp stops the plane exactly at the end,
        // where the check above catches it on the next frame.
        var way = (float)flown * Speed_ / distance_;
        Object.LocalPosition = new(Vector2.Lerp(startPoint_, endPoint_, Math.Clamp(way, 0, 1)), 0);
    }

    private void End()
    {
        Crash.Object.Position = Object.Position;
        Crash.Play();
        onFail?.Invoke();
    }

    private void TakeReward(SceneObject reward)
    {
        // Six stars bring one point each and raise AwardTimes from 0 to 6. The seventh brings five
        // and sets it to 0, which makes 11 points for seven stars.
        var isDouble = Game.AwardTimes == AwardDoubleTimes;
        var points = isDouble ? AwardDoubleValue : 1;
        addAward?.Invoke(points);
        RewardText_.Content = $"+{points}";
        Game.AwardTimes = isDouble ? 0 : Game.AwardTimes + 1;
        ShowReward(reward.Position);
        // Switched off so that it cannot be taken twice; the level manager switches it on again
        // when a later road has a star.
        reward.Active = false;
        Game.AudioStar.Play();
        Debugger.Log("奖励增加");
    }

    private void ShowReward(Vector3 place)
    {
        // The text is placed on the screen, the star in the world. Without a camera the text is
        // still shown, but where it last was.
        if (LittleGameViewEx.Instance?.Camera2D is { } camera)
            Reward_.Position = new(camera.ToScreen(place), 0);
        RewardStar.Object.Position = place with { Z = 0 };
        RewardStar.Object.Active = RewardText_.Object.Active = true;
        Replay(RewardStar, RewardAnimDefault, RewardAnimStarPickup);
        Replay(RewardText_.Object.Need<Animator>(), RewardAnimDefaultText, RewardAnimPickupText);

        static void Replay(Animator animator, string rest, string move)
        {
            animator.Play(rest);
            animator.PlayFromStart(move);
        }
    }

    private void HideReward() => RewardStar.Object.Active = RewardText_.Object.Active = false;
}
