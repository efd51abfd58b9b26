/*
 * Saves derived components from storing their own references: each property searches on its first
 * read and keeps what it finds in a hidden field of its own. Because ??= tests only for null, a
 * hit is never looked up again, while a miss costs a search at each read until the neighbour
 * exists. Callers must therefore handle null.
 */
namespace Duskwharf.Tarn;

/// <summary>A component that remembers its neighbours. One that is missing is looked for again at the next read.</summary>
public abstract class TarnBehaviour : GameComponent
{
    protected ParticleSystem? mParticleSystem => field ??= Object.Get<ParticleSystem>();
    protected Body? mBody => field ??= Object.Get<Body>();
    protected BoxShape? mBoxShape => field ??= Object.Get<BoxShape>();
    /// <summary>
    /// Searches with GetBelow where mBoxShape uses Get, and has its own field, so the two may hold
    /// different shapes.
    /// </summary>
    protected BoxShape? mBoxShapeInChildren => field ??= Object.GetBelow<BoxShape>();
    protected CircleShape? mCircleShape => field ??= Object.Get<CircleShape>();
    protected CircleShape? mCircleShapeInChildren => field ??= Object.GetBelow<CircleShape>();
    protected Canvas? mCanvas => field ??= Object.Get<Canvas>();
    protected CanvasScaler? mCanvasScaler => field ??= Object.Get<CanvasScaler>();
    protected Rect? mRect => field ??= Object.Get<Rect>();
    protected Image? mImage => field ??= Object.Get<Image>();
    protected Text? mText => field ??= Object.Get<Text>();
    protected Button? mButton => field ??= Object.Get<Button>();
    protected Animator? mAnimator => field ??= Object.Get<Animator>();
    protected AudioSource? mAudioSource => field ??= Object.Get<AudioSource>();
    protected Camera? mCamera => field ??= Object.Get<Camera>();
    protected SpriteRenderer? mSpriteRenderer => field ??= Object.Get<SpriteRenderer>();
    protected LineRenderer? mLineRenderer => field ??= Object.Get<LineRenderer>();
    protected MeshRenderer? mMeshRenderer => field ??= Object.Get<MeshRenderer>();
}
