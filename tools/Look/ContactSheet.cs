using SkiaSharp;

namespace Duskwharf.Look;

/// <summary>Many pictures of the window on one, small and with their names.</summary>
internal sealed class ContactSheet : IDisposable
{
    private const int Columns = 4, Width = 640, Height = 360, NameHeight = 26;

    // A bare machine has no fonts, and the names would be blank.
    private readonly SKTypeface typeface = SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "content", "fonts", "sans_western.otf"));

    private readonly SKBitmap sheet;
    private readonly SKCanvas canvas;
    private int place;

    /// <summary>What the sheet itself takes of the process's memory.</summary>
    public long Bytes => sheet.ByteCount;

    public ContactSheet(int pictures)
    {
        sheet = new(Columns * Width, (pictures + Columns - 1) / Columns * (Height + NameHeight));
        canvas = new(sheet);
    }

    /// <param name="part">Of the screen, and all of it if there is none.</param>
    public void Add(WindowSession game, string name, Bounds? part = null)
    {
        using var picture = game.Picture() ?? throw new InvalidOperationException("The window has no picture.");
        using var image = SKImage.FromBitmap(picture);
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        using var font = new SKFont(typeface, 17);
        var (x, y) = (place % Columns * Width, place / Columns * (Height + NameHeight));
        var (shown, pixels) = (part ?? new(Vector2.Zero, Screen.Size), picture.Height / Screen.Size.Y);
        canvas.DrawImage(image, SKRect.Create(shown.Min.X * pixels, picture.Height - shown.Max.Y * pixels, shown.Width * pixels, shown.Height * pixels),
            SKRect.Create(x, y, Width, Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        canvas.DrawText(name, x + 8, y + Height + 19, SKTextAlign.Left, font, paint);
        place++;
    }

    public void Save(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using var output = File.Create(file);
        sheet.Encode(output, file.EndsWith(".png", StringComparison.Ordinal) ? SKEncodedImageFormat.Png : SKEncodedImageFormat.Jpeg, 90);
    }

    public void Dispose()
    {
        canvas.Dispose();
        sheet.Dispose();
        typeface.Dispose();
    }
}
