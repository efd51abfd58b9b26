using SkiaSharp;

namespace Duskwharf.Look;

/// <summary>Many pictures of the window on one, small and with their names, or smaller and without.</summary>
internal sealed class ContactSheet : IDisposable
{
    private const int RoomForAName = 26;

    // A bare machine has no fonts, and the names would be blank.
    private readonly SKTypeface typeface = SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "content", "fonts", "sans_western.otf"));

    private readonly (int Columns, int Width, int Height, int NameHeight) form;
    private readonly SKBitmap sheet;
    private readonly SKCanvas canvas;
    private int place;

    /// <summary>What the sheet itself takes of the process's memory.</summary>
    public long Bytes => sheet.ByteCount;

    /// <param name="isMosaic">Each shows only what is in the middle.</param>
    public ContactSheet(int pictures, bool isMosaic = false)
    {
        form = isMosaic ? (10, 128, 104, 0) : (4, 640, 360, RoomForAName);
        sheet = new(form.Columns * form.Width, (pictures + form.Columns - 1) / form.Columns * (form.Height + form.NameHeight));
        canvas = new(sheet);
    }

    /// <param name="part">Of the screen, and all of it if there is none.</param>
    public void Add(WindowSession game, string name, Bounds? part = null)
    {
        using var picture = game.Picture() ?? throw new InvalidOperationException("The window has no picture.");
        using var image = SKImage.FromBitmap(picture);
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        using var font = new SKFont(typeface, 17);
        var (x, y) = (place % form.Columns * form.Width, place / form.Columns * (form.Height + form.NameHeight));
        var middle = new Vector2(Screen.Height * form.Width / (float)form.Height, Screen.Height);
        var (shown, pixels) = (part ?? new((Screen.Size - middle) / 2, (Screen.Size + middle) / 2), picture.Height / Screen.Size.Y);
        canvas.DrawImage(image, SKRect.Create(shown.Min.X * pixels, picture.Height - shown.Max.Y * pixels, shown.Width * pixels, shown.Height * pixels),
            SKRect.Create(x, y, form.Width, form.Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        if (form.NameHeight > 0)
            canvas.DrawText(name, x + 8, y + form.Height + 19, SKTextAlign.Left, font, paint);
        place++;
    }

    public void Save(string file) => Save(sheet, file);

    public static void Save(SKBitmap picture, string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using var output = File.Create(file);
        picture.Encode(output, file.EndsWith(".png", StringComparison.Ordinal) ? SKEncodedImageFormat.Png : SKEncodedImageFormat.Jpeg, 90);
    }

    public void Dispose()
    {
        canvas.Dispose();
        sheet.Dispose();
        typeface.Dispose();
    }
}
