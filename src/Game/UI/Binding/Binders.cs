using System.Globalization;

namespace Duskwharf;

public sealed class TextBinder(Text text) : IBinder
{
    public void OnValueChange<T>(T value) => text.Content = $"{value}";
}

public sealed class InputFieldBinder(InputField field) : IBinder
{
    public void OnValueChange<T>(T value) => field.Text = $"{value}";
}

/// <summary>The slider stays where it is when the value is no number.</summary>
public sealed class SliderBinder(Slider slider) : IBinder
{
    public void OnValueChange<T>(T value)
    {
        if (float.TryParse(FormattableString.Invariant($"{value}"), CultureInfo.InvariantCulture, out var number))
            slider.Value = number;
    }
}

/// <summary>Marks an image as bound, and shows nothing.</summary>
public sealed class BorderBinder(Image image) : IBinder
{
    public Image Image => image;

    public void OnValueChange<T>(T value) { }
}
