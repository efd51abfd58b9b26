using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine2D;

/// <summary>Draws a frame: the cameras in their order, the screen canvases, the overlay.</summary>
internal static class Renderer
{
    private static readonly PerWorld<RenderTarget?[]> effectTargets = new(() => new RenderTarget?[2]);

    /// <param name="area">The game's picture on the surface, in its pixels.</param>
    public static void DrawFrame(SKCanvas canvas, Bounds area)
    {
        using var items = Scratch<DrawItem>.Rent();
        using var cameras = Scratch<Camera>.Rent();
        DrawList.Collect(items.List);
        Camera.CollectActive(cameras.List);

        foreach (var camera in cameras.List)
        {
            if (camera.Target is { } target)
                DrawCamera(target.BeginDrawing(), target.Area, camera, items.List, isScreen: false);
        }

        // A window that fills the screen costs no more than itself.
        var cover = items.List.FindLastIndex(static item => item is { Depth.OnScreen: true, Clip: null, What: Image image } && image.CoversScreen(item.Alpha));
        if (cover < 0 && cameras.List.Find(static camera => camera.Target is null) is not { Clear.A: 1 })
            canvas.Clear(SKColors.Black);
        foreach (var camera in cameras.List)
        {
            if (cover < 0 && camera.Target is null)
                DrawCamera(canvas, area, camera, items.List, isScreen: true);
        }

        using var painter = Painter.Begin(canvas, area, isScreen: true);
        foreach (ref var item in CollectionsMarshal.AsSpan(items.List)[Math.Max(0, cover)..])
        {
            if (item.Depth.OnScreen)
                Draw(painter, item, area);
        }
        painter.Clip = area;
        Overlay.Draw(painter);
    }

    public static void DrawIntoTarget(Camera camera, RenderTarget target)
    {
        using var items = Scratch<DrawItem>.Rent();
        DrawList.Collect(items.List);
        items.List.RemoveAll(static item => item.What is Graphic);
        DrawCamera(target.BeginDrawing(), target.Area, camera, items.List, isScreen: false);
    }

    private static void DrawCamera(SKCanvas canvas, Bounds area, Camera camera, List<DrawItem> items, bool isScreen)
    {
        using var effects = Scratch<Component>.Rent();
        foreach (var component in camera.Object.Components)
        {
            if (component.ActiveAndEnabled && component.PostProcesses)
                effects.List.Add(component);
        }
        if (effects.List is [])
        {
            DrawScene(canvas, area, camera, items, isScreen);
            return;
        }

        var (source, target) = (EffectTarget(0, area), EffectTarget(1, area));
        source.BeginDrawing().Clear();
        DrawScene(source.BeginDrawing(), source.Area, camera, items, isScreen);
        foreach (var effect in effects.List)
        {
            effect.CallPostProcess(source, target);
            (source, target) = (target, source);
        }
        using var painter = Painter.Begin(canvas, area);
        painter.DrawSprite(Sprite.From(source), Screen.SafeArea, Matrix3x2.Identity, Color.White, null);
    }

    private static void DrawScene(SKCanvas canvas, Bounds area, Camera camera, List<DrawItem> items, bool isScreen)
    {
        using var painter = Painter.Begin(canvas, area, isScreen);
        painter.View = camera.WorldToScreen * painter.View;

        // Front to back first: rows that a nearer layer fills from side to side need not be drawn behind it.
        using var seen = Scratch<(int Index, Bounds Room)>.Rent();
        var room = area;
        for (var i = items.Count - 1; i >= 0 && !room.IsEmpty; i--)
        {
            ref var item = ref CollectionsMarshal.AsSpan(items)[i];
            if (item.Depth.OnScreen || !camera.Layers.Has(item.What.Object.Layer))
                continue;
            seen.List.Add((i, room));
            if (item is { What: SpriteRenderer sprite, Clip: null })
                room = WithoutRows(room, sprite.SolidArea(painter.View, item.Alpha));
        }

        if (camera.Clear is { } color && !room.IsEmpty)
        {
            painter.Clip = room;
            painter.Canvas(Matrix3x2.Identity).Clear(color.ToSkia());
        }
        for (var i = seen.List.Count - 1; i >= 0; i--)
            Draw(painter, items[seen.List[i].Index], seen.List[i].Room);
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

    private static void Draw(Painter painter, in DrawItem item, Bounds room)
    {
        if (item.Alpha <= 0)
            return;
        painter.Clip = item.Clip is { } clip ? clip.Transformed(painter.View).Intersect(room) : room;
        if (!painter.Clip.IsEmpty)
            ((Drawable)item.What).Draw(painter, item.Alpha);
    }

    private static RenderTarget EffectTarget(int index, Bounds area)
    {
        ref var target = ref effectTargets.Value[index];
        if (target?.Area.Size == area.Size)
            return target;
        target?.Free();
        return target = new RenderTarget((int)area.Width, (int)area.Height);
    }
}
