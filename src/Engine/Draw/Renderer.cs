using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine2D;

/// <summary>Draws a frame: the cameras in their order, the screen canvases, the overlay.</summary>
internal static class Renderer
{
    private static readonly PerWorld<List<RenderTarget>> effectTargets = new(() => []);
    private static readonly PerWorld<Bounds[]> screenArea = new(() => [Screen.Whole]);

    // What is being drawn, while no picture has been found missing in it. Without a camera it is the whole screen.
    private static readonly PerWorld<(List<DrawItem>? Items, Bounds Area, Camera? Camera)[]> unprepared = new(() => new (List<DrawItem>?, Bounds, Camera?)[1]);

    /// <param name="area">The game's picture on the surface, in its pixels.</param>
    public static void DrawFrame(SKCanvas canvas, Bounds area)
    {
        screenArea.Value[0] = area;
        using var subject = new Subject(isScreenSeen: true);
        using var cameras = Scratch<Camera>.Rent();
        Camera.CollectActive(cameras.List);
        unprepared.Value[0] = (subject.Items, area, null);
        foreach (var camera in cameras.List)
            camera.Target?.IsBehind = true;

        DrawScreen(new(canvas, area, subject.Items) { Cameras = cameras.List, IsScreen = true });
        using (var painter = Painter.Begin(canvas, area))
            Overlay.Draw(painter);
        unprepared.Value[0] = default;
        IdlePixels.Free();
    }

    /// <summary>
    /// Has a target's cameras draw, now that somebody looks at it: a mirror behind a window, or outside the view, costs nothing. In between two
    /// drawings it stays as it is.
    /// </summary>
    public static void Film(RenderTarget target)
    {
        if (Subject.Current is not { Items: { } items, IsNoted: var isNoted })
            return;
        target.IsBehind = false;
        using var cameras = Scratch<Camera>.Rent();
        Camera.CollectActive(cameras.List);
        foreach (var camera in cameras.List)
        {
            if (camera.Target != target)
                continue;
            if (isNoted)
                NoteScene(items, target.Area, camera);
            else
                DrawOnto(target, camera, items);
        }
        target.IsBehind = isNoted;
    }

    /// <summary>
    /// A picture that has to be waited for is seldom alone: a window, a puzzle or a level has just opened. So all that is drawn with
    /// it is decoded at once, side by side.
    /// </summary>
    public static void PrepareFrame()
    {
        if (unprepared.Value[0] is not { Items: { } items, Area: var area, Camera: var camera })
            return;
        unprepared.Value[0] = default;
        using var cameras = Scratch<Camera>.Rent();
        Camera.CollectActive(cameras.List);
        var active = cameras.List;
        if (camera is null)
            Note(area, canvas => DrawScreen(new(canvas, area, items) { Cameras = active, IsScreen = true, IsNote = true }));
        else
            NoteScene(items, area, camera);
    }

    public static void DrawIntoTarget(Camera camera, RenderTarget target)
    {
        using var subject = new Subject(isScreenSeen: false);
        unprepared.Value[0] = (subject.Items, target.Area, camera);
        DrawOnto(target, camera, subject.Items);
        unprepared.Value[0] = default;
    }

    /// <summary>
    /// Gives a picture that is larger than wanted, and the part of it that the camera fills. The processor has yet to draw it, at the
    /// size of the window, for which it keeps copies of the sprites. A graphics card has drawn it by then.
    /// </summary>
    public static (SKImage Picture, Bounds Area) Photograph(Camera camera, int width, int height)
    {
        const int Finer = 2;
        using var subject = new Subject(isScreenSeen: false);
        if (!Graphics.Current.IsSoftware)
        {
            var target = new RenderTarget(width * Finer, height * Finer);
            DrawOnto(target, camera, subject.Items);
            using var pixels = target.ToBitmap();
            target.Free();
            return (SKImage.FromBitmap(pixels), target.Area);
        }
        var area = screenArea.Value[0];
        var size = new SKSizeI((int)area.Max.X, (int)area.Max.Y);
        using var note = new SKPictureRecorder();
        DrawCamera(new(note.BeginRecording(SKRect.Create(size)), area, subject.Items) { IsScreen = true }, camera);
        using var drawing = note.EndRecording();
        return (SKImage.FromPicture(drawing, size), area);
    }

    /// <summary>
    /// Notes down what the camera and the canvases over it would draw, and throws the note away: whatever that needs is being
    /// made from then on.
    /// </summary>
    public static void Prepare(Camera camera)
    {
        using var subject = new Subject(isScreenSeen: true);
        var (area, listed) = (screenArea.Value[0], subject.Items);
        Note(area, canvas =>
        {
            DrawScene(new(canvas, area, listed) { IsScreen = true, IsNote = true }, camera);
            using var painter = Painter.Begin(canvas, area, isScreen: true);
            painter.NeverWaits = true;
            var view = painter.View;
            foreach (ref var item in CollectionsMarshal.AsSpan(listed))
            {
                if (item.Depth.OnScreen && item.What is not Lens)
                    Draw(painter, view, item, area);
            }
        });
    }

    private static void NoteScene(List<DrawItem> items, Bounds area, Camera camera) =>
        Note(area, canvas => DrawScene(new(canvas, area, items) { IsNote = true }, camera));

    // On a sheet that is thrown away.
    private static void Note(Bounds area, Action<SKCanvas> draw)
    {
        var subject = Subject.Current;
        Subject.Current = subject with { IsNoted = true };
        using var note = new SKPictureRecorder();
        draw(note.BeginRecording(area.ToSkia()));
        note.EndRecording().Dispose();
        Subject.Current = subject;
    }

    private static void DrawScreen(Sheet sheet)
    {
        // A window that fills the screen costs no more than itself.
        var items = sheet.Items;
        var cover = items.FindLastIndex(
            sheet.Count - 1, sheet.Count,
            static item => item is { Depth.OnScreen: true, Clip: null, Cut: null, What: Image image } && image.CoversScreen(item.Alpha));
        if (cover < 0 && sheet.Cameras.Find(static camera => camera.Target is null) is not { Clear.A: 1 })
            sheet.Canvas.Clear(SKColors.Black);
        // Nor does a camera that begins with a clean screen.
        var first = Math.Max(0, sheet.Cameras.FindLastIndex(static camera => camera is { Target: null, Clear.A: 1 }));
        for (var i = first; i < sheet.Cameras.Count; i++)
        {
            if (cover < 0 && sheet.Cameras[i].Target is null)
                DrawCamera(sheet, sheet.Cameras[i]);
        }

        using var painter = Painter.Begin(sheet.Canvas, sheet.Area, sheet.IsScreen);
        painter.NeverWaits = sheet.IsNote;
        var view = painter.View;
        for (var i = Math.Max(0, cover); i < sheet.Count; i++)
        {
            ref var item = ref CollectionsMarshal.AsSpan(items)[i];
            if (!item.Depth.OnScreen)
                continue;
            if (item.What is Lens lens)
                DrawLens(painter, view, lens, sheet, i, null);
            else
                Draw(painter, view, item, sheet.Room);
        }
    }

    private static void DrawOnto(RenderTarget target, Camera camera, List<DrawItem> items) =>
        DrawCamera(new(camera.Clear is null ? target.BeginDrawing() : target.BeginAnew(), target.Area, items) { IsHard = target.TakesHardPixels }, camera);

    private static void DrawCamera(Sheet sheet, Camera camera)
    {
        using var effects = Scratch<Component>.Rent();
        foreach (var component in camera.Object.Components)
        {
            if (component.ActiveAndEnabled && component.PostProcesses)
                effects.List.Add(component);
        }
        if (effects.List is [])
        {
            DrawScene(sheet, camera);
            return;
        }

        var (source, target) = (RentTarget(sheet.Area), RentTarget(sheet.Area));
        DrawScene(new(source.BeginAnew(), source.Area, sheet.Items) { Count = sheet.Count, Reveals = sheet.Reveals, IsScreen = sheet.IsScreen }, camera);
        foreach (var effect in effects.List)
        {
            effect.CallPostProcess(source, target);
            (source, target) = (target, source);
        }
        using var painter = Painter.Begin(sheet.Canvas, sheet.Area);
        painter.DrawSprite(Sprite.From(source), Screen.Whole, Matrix3x2.Identity, Color.White, null);
        effectTargets.Value.Add(source);
        effectTargets.Value.Add(target);
    }

    private static void DrawScene(Sheet sheet, Camera camera)
    {
        using var painter = Painter.Begin(sheet.Canvas, sheet.Area, sheet.IsScreen);
        (painter.NeverWaits, painter.IsHard) = (sheet.IsNote, sheet.IsHard);
        var view = painter.View = camera.WorldToScreen * painter.View;
        var layers = camera.Layers | sheet.Reveals;

        // Front to back first: rows that a nearer layer fills from side to side need not be drawn behind it.
        using var seen = Scratch<(int Index, Bounds Room)>.Rent();
        var room = sheet.Room;
        for (var i = sheet.Count - 1; i >= 0 && !room.IsEmpty; i--)
        {
            ref var item = ref CollectionsMarshal.AsSpan(sheet.Items)[i];
            if (item.Depth.OnScreen || (layers & 1 << item.What.Object.Layer) == 0)
                continue;
            seen.List.Add((i, room));
            if (item is { What: SpriteRenderer sprite, Clip: null, Cut: null })
                room = WithoutRows(room, sprite.SolidArea(view, item.Alpha));
        }

        if (camera.Clear is { } color && !room.IsEmpty)
        {
            painter.Clip = room;
            painter.Canvas(Matrix3x2.Identity).Clear(color.ToSkia());
        }
        for (var i = seen.List.Count - 1; i >= 0; i--)
        {
            var (index, visible) = seen.List[i];
            if (sheet.Items[index].What is Lens lens)
                DrawLens(painter, view, lens, sheet, index, camera);
            else
                Draw(painter, view, sheet.Items[index], visible);
        }
    }

    private static Bounds WithoutRows(Bounds room, Bounds solid)
    {
        if (solid.Min.X > room.Min.X || solid.Max.X < room.Max.X || !solid.Overlaps(room))
            return room;
        // One row is given away, since filtering and the snap to whole pixels may move an edge.
        return new(
            room.Min with { Y = solid.Min.Y <= room.Min.Y ? MathF.Floor(solid.Max.Y - 1) : room.Min.Y },
            room.Max with { Y = solid.Max.Y >= room.Max.Y ? MathF.Ceiling(solid.Min.Y + 1) : room.Max.Y });
    }

    private static void Draw(Painter painter, Matrix3x2 view, in DrawItem item, Bounds room)
    {
        if (item.Alpha <= 0)
            return;
        painter.View = item.Lag == default ? view : Matrix3x2.CreateTranslation(item.Lag) * view;
        painter.Clip = item.Clip is { } clip ? clip.Transformed(painter.View).Intersect(room) : room;
        if (painter.Clip.IsEmpty)
            return;
        painter.Cut = item.Cut;
        ((Drawable)item.What).Draw(painter, item.Alpha);
    }

    // What lies under a lens is drawn again, inside it. Reading the finished pixels back would make everybody wait.
    private static void DrawLens(Painter painter, Matrix3x2 view, Lens lens, Sheet sheet, int index, Camera? camera)
    {
        var toSurface = lens.Object.LocalToWorld * view;
        var shown = lens.Frame.Transformed(toSurface);
        if (!shown.Overlaps(sheet.Room) || sheet.Items[index].Alpha <= 0)
            return;
        (painter.View, painter.Clip, painter.Cut) = (view, sheet.Room, sheet.Items[index].Cut);
        var canvas = painter.Canvas(lens.Object.LocalToWorld);
        canvas.Save();
        lens.ClipTo(canvas);
        canvas.ResetMatrix();
        var larger = new Bounds(shown.Center + (sheet.Area.Min - shown.Center) * lens.Zoom, shown.Center + (sheet.Area.Max - shown.Center) * lens.Zoom);
        var under = sheet with { Area = larger, Room = shown.Intersect(sheet.Room), Count = index, Reveals = sheet.Reveals | lens.Reveals, IsScreen = false };
        if (lens.Blur <= 0)
            DrawUnder(under, camera);
        else
            DrawSoftly(lens, shown, under, camera);
        canvas.Restore();
    }

    /// <param name="camera">The one that shows the lens; none when it lies on the screen, over all of them.</param>
    private static void DrawUnder(Sheet under, Camera? camera)
    {
        if (camera is null)
            DrawScreen(under);
        else
            DrawScene(under, camera);
    }

    /// <summary>Few pixels, smeared a little and then enlarged, look like many that were smeared a lot.</summary>
    private static void DrawSoftly(Lens lens, Bounds shown, Sheet under, Camera? camera)
    {
        const float SmallBlur = 1.5f;
        var shrink = Math.Max(1, lens.Blur / SmallBlur);
        var size = Vector2.Max(Vector2.One, Vector2.Round(shown.Size / shrink));
        if (lens.Soft?.Area.Size != size)
        {
            lens.Soft?.Free();
            lens.Soft = new RenderTarget((int)size.X, (int)size.Y);
        }
        var small = lens.Soft;
        var scale = size / shown.Size;
        var onSmall = under with
        {
            Canvas = small.BeginDrawing(),
            Area = new((under.Area.Min - shown.Min) * scale, (under.Area.Max - shown.Min) * scale),
            Room = small.Area,
        };
        DrawUnder(onSmall, camera);
        small.Soften(Math.Min(lens.Blur, SmallBlur));
        under.Canvas.DrawImage(small.Image, shown.ToSkia(), Skia.Smooth);
    }

    // An effect may show what another camera films through effects of its own.
    private static RenderTarget RentTarget(Bounds area)
    {
        var spare = effectTargets.Value;
        while (spare is [.., var last])
        {
            spare.RemoveAt(spare.Count - 1);
            if (last.Area.Size == area.Size)
                return last;
            last.Free();
        }
        return new RenderTarget((int)area.Width, (int)area.Height);
    }

    /// <summary>All that there is to draw, from back to front. It stands until it is disposed, also for cameras that hear only then that somebody looks.</summary>
    private readonly ref struct Subject
    {
        private static readonly PerWorld<(List<DrawItem>? Items, bool IsNoted)[]> current = new(() => new (List<DrawItem>?, bool)[1]);

        private readonly Scratch<DrawItem> items = Scratch<DrawItem>.Rent();
        private readonly (List<DrawItem>?, bool) before = Current;

        public Subject(bool isScreenSeen)
        {
            DrawList.Collect(items.List);
            if (!isScreenSeen)
                items.List.RemoveAll(static item => item.What is Graphic);
            Current = (items.List, false);
        }

        /// <summary>What is drawn now, and whether that is only noted down.</summary>
        public static (List<DrawItem>? Items, bool IsNoted) Current
        {
            get => current.Value[0];
            set => current.Value[0] = value;
        }

        public List<DrawItem> Items => items.List;

        public void Dispose()
        {
            Current = before;
            items.Dispose();
        }
    }

    /// <summary>What is drawn, and where to.</summary>
    /// <param name="Area">The whole picture on the surface, in its pixels.</param>
    private readonly record struct Sheet(SKCanvas Canvas, Bounds Area, List<DrawItem> Items)
    {
        private static readonly List<Camera> noCameras = [];

        /// <summary>Those that the screen shows.</summary>
        public List<Camera> Cameras { get; init; } = noCameras;

        /// <summary>The part of the surface that is wanted.</summary>
        public Bounds Room { get; init; } = Area;

        /// <summary>Only so many of the items, from the back.</summary>
        public int Count { get; init; } = Items.Count;

        /// <summary>It will be thrown away unseen.</summary>
        public bool IsNote { get; init; }

        public bool IsHard { get; init; }

        /// <summary>Layers to show besides those of the camera.</summary>
        public LayerMask Reveals { get; init; }

        /// <summary>The same things will be drawn here again and again, so that preparing them pays.</summary>
        public bool IsScreen { get; init; }
    }
}
