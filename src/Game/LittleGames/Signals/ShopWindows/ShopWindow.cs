namespace Duskwharf;

public enum ShopWindowColor
{
    Red,
    Orange,
    Yellow,
    Green,
    Syan,
    Blue,
    Violet,
}

/// <summary>The lights of one shop window. One of them is lit, and the next one follows by the window's own list.</summary>
[Needs("ColourDancer/Red", "ColourDancer/Orange", "ColourDancer/Yellow", "ColourDancer/Green", "ColourDancer/Syan", "ColourDancer/Blue", "ColourDancer/Violet")]
[NeedsStates("", "RainbowDef", "RainbowClose")]
public sealed class ShopWindow : Component
{
    public List<ShopWindowColor> ColorList = [];

    /// <summary>While it has the focus: seconds from one colour to the next, and how long the focus stays.</summary>
    public float ColorUpdateInterval = 0.85f, WindowStayDuration = 3.5f;

    /// <summary>It was confirmed at its colour, and keeps that.</summary>
    [NotData]
    public bool IsCorrect { get; set; }

    /// <summary>The place in its list. Past the end, it begins again.</summary>
    [NotData]
    public int CurColorIndex
    {
        get;
        set
        {
            if (value == field)
                return;
            Light.Active = false;
            field = value < ColorList.Count ? value : 0;
            OpenLight();
        }
    }

    public ShopWindowColor CurWindowColor => ColorList[CurColorIndex];

    private SceneObject Light => Object.Need($"ColourDancer/{CurWindowColor}");

    public void OpenLight() => Light.Active = true;

    public void PlayOpenAnim()
    {
        Object.Need<Animator>().Play("RainbowDef");
        OpenLight();
    }

    public void PlayCloseAnim()
    {
        if (Light.Active)
            Object.Need<Animator>().Play("RainbowClose");
    }
}
