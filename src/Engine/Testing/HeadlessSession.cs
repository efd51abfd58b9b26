using System.Text;
using SkiaSharp;

namespace Engine2D;

/// <summary>A world without window, display or sound device. Time passes only when a test says so.</summary>
public sealed class HeadlessSession : Session
{
    private const float LeastAlpha = 0.1f;

    private readonly HeadlessHost host;

    internal HeadlessSession(EngineOptions options)
        : this(options with { Seed = options.Seed ?? 0 }, new HeadlessHost())
    {
    }

    private HeadlessSession(EngineOptions options, HeadlessHost host)
        : base(options, host)
    {
        this.host = host;
        Clock.Source = new HandClock();
        LoadFirstScene();
    }

    public CapturedLog Log => host.Log;

    /// <summary>
    /// For many tests at once. Cameras leave their targets as they are, which spares decoding the pictures. Unused resources stay,
    /// since a collection of garbage stops every world.
    /// </summary>
    public bool IsOneOfMany
    {
        get => host.IsOneOfMany;
        set => host.IsOneOfMany = value;
    }

    /// <summary>What has been started while a listener was there.</summary>
    public IReadOnlyList<PlayedSound> Sounds => host.Sounds;

    /// <summary>What is heard at this moment.</summary>
    public IReadOnlyList<PlayedSound> Heard => [.. Audio.Heard.Select(static voice => new PlayedSound(voice))];

    public IReadOnlyList<Routine> Routines => [.. Engine2D.Routines.All];

    /// <summary>The debugging texts of the last frame.</summary>
    public IReadOnlyList<string> OverlayTexts => [.. Overlay.Texts];

    public void Step() => Step(FrameSeconds);

    public void Run(int frames, double secondsEach = FrameSeconds)
    {
        for (var i = 0; i < frames; i++)
            Step(secondsEach);
    }

    public void RunSeconds(double seconds) => Run((int)Math.Round(seconds / FrameSeconds));

    /// <summary>Gives the number of frames that it took.</summary>
    /// <exception cref="TimeoutException">It did not come true; the message tells what was still running.</exception>
    public int RunUntil(Func<bool> test, int maxFrames = 600)
    {
        World.MakeCurrent();
        for (var frames = 0; frames <= maxFrames; frames++)
        {
            if (test())
                return frames;
            Step();
        }
        throw new TimeoutException(string.Join('\n', [$"Still waiting after {maxFrames} frames.", .. Routines, .. Log.Failures]));
    }

    /// <summary>Adds a file to this world's content, in memory: <c>e.AddFile("templates/door.xml", "…")</c>.</summary>
    public void AddFile(string file, string text) => AddFile(file, Encoding.UTF8.GetBytes(text));

    public void AddFile(string file, byte[] bytes)
    {
        World.MakeCurrent();
        ContentFiles.Current.Add(file, bytes);
    }

    /// <summary>Makes objects from the text of one <c>&lt;object&gt;</c>.</summary>
    public SceneObject Make(string objectXml, SceneObject? parent = null)
    {
        World.MakeCurrent();
        var root = TemplateReader.ReadTemplate("test", Markup.Parse("test", $"<template>{objectXml}</template>")).Root;
        var made = TreeCopier.Copy(root);
        made.Enter(parent);
        return made;
    }

    /// <summary>Draws the world as it stands, as a window of that size would show it.</summary>
    public SKBitmap Picture(int width = Screen.Width, int height = Screen.Height)
    {
        World.MakeCurrent();
        var picture = new SKBitmap(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul);
        using var canvas = new SKCanvas(picture);
        canvas.Clear(SKColors.Black);
        Renderer.DrawFrame(canvas, new PixelSize(width, height).Picture);
        return picture;
    }

    /// <summary>What is drawn over any part of an object, from back to front. One that a camera shows takes the whole screen.</summary>
    public List<SceneObject> DrawnOver(SceneObject one)
    {
        World.MakeCurrent();
        var (items, places, over) = (new List<DrawItem>(), new List<Bounds>(), new List<SceneObject>());
        DrawList.Collect(items);
        if (!Canvas.IsOnScreen(one))
            places.Add(Screen.Whole);
        foreach (var item in items)
        {
            if (item is not { Depth.OnScreen: true, Alpha: > 0, What: Drawable { Color.A: > 0 } what })
                continue;
            var place = item.Clip?.Intersect(what.Object.Rect.Bounds) ?? what.Object.Rect.Bounds;
            if (what.Object == one || what.Object.IsBelow(one))
                places.Add(place);
            else if (places.Exists(place.Overlaps))
                over.Add(what.Object);
        }
        return over;
    }

    /// <summary>The pictures that can be seen, and where on the screen, from back to front.</summary>
    public List<(SceneObject Thing, Sprite Sprite, Bounds Place)> Seen()
    {
        World.MakeCurrent();
        var (items, cameras, seen) = (new List<DrawItem>(), new List<Camera>(), new List<(SceneObject, Sprite, Bounds)>());
        DrawList.Collect(items);
        Camera.CollectActive(cameras);
        foreach (var item in items)
        {
            if (item.What is not Drawable what || item.Alpha * what.Color.A * ((what as Graphic)?.Tint.A ?? 1) < LeastAlpha)
                continue;
            var (sprite, place) = what is Image image ? (image.ShownSprite, image.Object.Rect.Bounds) : what is SpriteRenderer inScene ? (inScene.Sprite, inScene.Bounds) : default;
            place = item.Clip?.Intersect(place) ?? place;
            if (!item.Depth.OnScreen && cameras.FindLast(camera => camera.Target is null && camera.Layers.Has(what.Object.Layer)) is { } camera)
                place = new(camera.ToScreen(place.Min), camera.ToScreen(place.Max));
            if (sprite is not null && place.Overlaps(Screen.Whole))
                seen.Add((what.Object, sprite, place));
        }
        return seen;
    }

    /// <summary>What a press there would come down on.</summary>
    public SceneObject? Under(Vector2 place)
    {
        World.MakeCurrent();
        return PointerHit.At(place).Object;
    }

    private protected override void NextFrame() => Step();

    /// <summary>Starts at the same noon in every run, and moves with the frames.</summary>
    private sealed class HandClock : TimeProvider
    {
        public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

        public override DateTimeOffset GetUtcNow() => new DateTimeOffset(2000, 1, 1, 12, 0, 0, TimeSpan.Zero).AddSeconds(Clock.RealNow);
    }
}
