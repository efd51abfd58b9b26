namespace Duskwharf;

/// <summary>A shot on the screen, as it is at its age.</summary>
internal sealed class ShownShot
{
    private readonly FilmShot shot;
    private readonly SceneObject root;
    private readonly CanvasGroup group;

    public ShownShot(FilmShot shot, SceneObject screen)
    {
        this.shot = shot;
        root = new SceneObject("Shot", screen);
        group = root.Add<CanvasGroup>();
        foreach (var picture in shot.Pictures)
        {
            var layer = new SceneObject(picture.Sprite.Name, root).Add<Image>();
            (layer.Sprite, layer.PointerTarget) = (picture.Sprite, false);
            layer.SetNativeSize();
            if (picture.Lettering is { } lettering)
                Templates.Make(lettering, layer.Object);
        }
        Advance(0);
    }

    public float Age { get; private set; }

    public bool CoversTheLast => Age >= shot.Fade;

    public void Advance(float seconds)
    {
        Age += seconds;
        group.Alpha = shot.Fade > 0 ? Age / shot.Fade : 1;

        // It does not stop where it was to end: the next shot is still fading in.
        var view = shot.From + (shot.To - shot.From) * (Age / shot.Seconds);
        (root.LocalScale, root.Rect.AnchoredPosition) = (new Vector2(view.Z), -view.XY * view.Z);
        for (var i = 0; i < shot.Pictures.Count; i++)
            Pose(root.Child(i), shot.Pictures[i]);
    }

    public void Close() => root.Destroy();

    private void Pose(SceneObject layer, FilmPicture picture)
    {
        var end = picture.End > 0 ? picture.End : shot.Seconds + shot.Fade;
        var way = picture.Ease.At(Mathx.InverseLerp(picture.Start, end, Age));
        layer.Rect.AnchoredPosition = Vector2.Lerp(picture.From, picture.To, way);
        layer.LocalAngle = picture.TurnFrom + (picture.TurnTo - picture.TurnFrom) * way;
        var image = layer.Need<Image>();
        image.Color = image.Color with { A = Mathx.Lerp(picture.AlphaFrom, picture.AlphaTo, way) };
    }
}
