/*
 * Builds a scene object with one layer per picture of a shot, then derives its opacity, view and
 * poses from Age. The constructor makes the layers and poses them at age 0; Advance adds seconds
 * and recomputes everything, and Close destroys the tree.
 */
namespace Duskwharf;

/// <summary>A shot on the screen, as it is at its age.</summary>
internal sealed class ShownShot
{
    private static readonly AnimName second = "Second";

    private readonly FilmShot shot;
    private readonly float start;
    private readonly SceneObject root;
    private readonly CanvasGroup group;
    private readonly List<Animator> moving = [];

    /// <param name="start">The second of the film at which it begins.</param>
    public ShownShot(FilmShot shot, float start, SceneObject screen)
    {
        (this.shot, this.start) = (shot, start);
        root = new SceneObject("Shot", screen);
        group = root.Add<CanvasGroup>();
        foreach (var picture in shot.Pictures)
        {
            var layer = new SceneObject("Picture", root);
            if (picture.Sprite is { } sprite)
            {
                var image = layer.Add<Image>();
                (image.Sprite, image.PointerTarget) = (sprite, false);
                image.SetNativeSize();
            }
            if (picture.Parts is { } parts && Templates.Make(parts, layer).Get<Animator>() is { } animator)
                moving.Add(animator);
        }
        Advance(0);
    }

    public float Age { get; private set; }

    public bool CoversTheLast => Age >= shot.Fade;

    public void Advance(float seconds)
    {
        Age += seconds;
        // A fade of 2 gives alpha 0.25 at age 0.5. Without a fade the shot is opaque at once, and
        // the division by zero is avoided.
        group.Alpha = shot.Fade > 0 ? Age / shot.Fade : 1;

        // It does not stop where it was to end: the next shot is still fading in.
        var view = shot.From + (shot.To - shot.From) * shot.Ease.At(Age / shot.Seconds);
        (root.LocalScale, root.Rect.AnchoredPosition) = (new Vector2(view.Z), -view.XY * view.Z);
        // Child i belongs to picture i because the constructor makes a layer even for a picture
        // without a sprite. Another child put before them would shift the poses.
        for (var i = 0; i < shot.Pictures.Count; i++)
            Pose(root.Child(i), shot.Pictures[i]);
        // Runs on film time, not on the shot's age: start 10, age 2 and length 24 give 0.5.
        foreach (var animator in moving)
            animator.SetFloat(second, (start + Age) / animator.Length);
    }

    public void Close() => root.Destroy();

    private void Pose(SceneObject layer, FilmPicture picture)
    {
        // Without an end of its own, a picture moves until the fade after the shot is over: 5
        // seconds and a fade of 1 give 6.
        var end = picture.End > 0 ? picture.End : shot.Seconds + shot.Fade;
        var way = picture.Ease.At(Mathx.InverseLerp(picture.Start, end, Age));
        layer.Rect.AnchoredPosition = Vector2.Lerp(picture.From, picture.To, way);
        layer.LocalAngle = picture.TurnFrom + (picture.TurnTo - picture.TurnFrom) * way;
        if (layer.Get<Image>() is { } image)
            image.Color = image.Color with { A = Mathx.Lerp(picture.AlphaFrom, picture.AlphaTo, way) };
    }
}
