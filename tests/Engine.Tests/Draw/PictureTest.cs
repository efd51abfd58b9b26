using SkiaSharp;

namespace Engine2D.Tests;

/// <summary>A camera, and a look at its picture. That is 192 by 108, so that a pixel is a tenth of a unit.</summary>
public abstract class PictureTest : EngineTest
{
    protected static readonly Color Red = new(1, 0, 0), Blue = new(0, 0, 1);

    protected readonly Camera camera;
    protected readonly Sprite square;

    protected PictureTest()
    {
        camera = e.Make("""<object><Camera isMain="true"/></object>""").Need<Camera>();
        using var white = new SKBitmap(100, 100);
        white.Erase(SKColors.White);
        square = Sprite.From(Texture.FromPng(white.Encode(SKEncodedImageFormat.Png, 100).ToArray())!);
    }

    protected SpriteRenderer Show(string xml, Color color)
    {
        var renderer = e.Make(xml).GetBelow<SpriteRenderer>()!;
        (renderer.Sprite, renderer.Color) = (square, color);
        return renderer;
    }

    protected SKColor At(float x, float y)
    {
        using var picture = e.Picture(192, 108);
        return picture.GetPixel((int)(96 + x * 10), (int)(54 - y * 10));
    }
}
