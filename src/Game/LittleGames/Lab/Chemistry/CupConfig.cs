namespace Duskwharf;

public enum ChemicalWaterColorEnum
{
    Blue,
    Violet,
    Green,
}

public enum ChemicalWaterState
{
    None,

    /// <summary>Pointed at.</summary>
    Pitch,

    /// <summary>The next one will get what is in it.</summary>
    Choose,

    /// <summary>Something is poured into it.</summary>
    Push,
}

/// <summary>A cup with a mixture of up to three liquids. What is poured on keeps its proportions.</summary>
[Needs("Water", "State", "StateText", "Stream")]
public sealed class CupConfig : Component
{
    /// <summary>What it holds at first.</summary>
    public ChemicalWaterColorEnum WaterColor;

    public float CupVolume = 1, CurVolume;

    private const float BlinkSeconds = 0.3f, ShortestPour = 0.5f, SecondsPerUnit = 0.15f;

    private readonly Slot flowing = new(), blinking = new();
    private readonly float[] water = new float[3];
    private Color[] colors = [];

    /// <summary>The level still rises or falls.</summary>
    public bool IsPlay => flowing.Running;

    public float BlueWater => water[(int)ChemicalWaterColorEnum.Blue];
    public float VoiletWater => water[(int)ChemicalWaterColorEnum.Violet];
    public float GreenWater => water[(int)ChemicalWaterColorEnum.Green];

    /// <summary>Takes the pointer, and frames the cup.</summary>
    public UIButton Button => field ??= Object.Need<UIButton>("State");

    private Image Water => field ??= Object.Need<Image>("Water");
    private Image Stream => field ??= Object.Need<Image>("Stream");

    /// <param name="liquidColors">In the order of <see cref="ChemicalWaterColorEnum"/>.</param>
    public void Init(params Color[] liquidColors)
    {
        colors = liquidColors;
        Array.Clear(water);
        water[(int)WaterColor] = CurVolume;
        Water.Color = colors[(int)WaterColor];
        Water.Fill = CurVolume / CupVolume;
        Stream.Object.Active = false;
        Button.SetNotUpdate(true);
        SetState(ChemicalWaterState.None);
        UpdateStateText();
    }

    public void SetState(ChemicalWaterState state)
    {
        Button.SetNormalState = state == ChemicalWaterState.Pitch;
        Button.SetPichOnState = state == ChemicalWaterState.Choose;
        Button.SetClickState = state == ChemicalWaterState.Push;
        Button.Object.Need<Image>().Color = state == ChemicalWaterState.None ? Color.Clear : Color.White;
    }

    /// <summary>Pours into another cup: everything, or as much as fits. Nothing happens when this one is empty or the other full.</summary>
    public void Pop(CupConfig target)
    {
        var poured = Math.Min(target.CupVolume - target.CurVolume, CurVolume);
        if (poured <= 0)
        {
            Debugger.Log(CurVolume <= 0 ? "当前杯子已经空了啊" : "目标杯子是满的 不能倒入");
            return;
        }
        target.Push(this, poured);
        for (var i = 0; i < water.Length; i++)
            water[i] -= water[i] * poured / CurVolume;
        CurVolume -= poured;
        Flow(poured, Water.Color);
    }

    private void Push(CupConfig source, float poured)
    {
        for (var i = 0; i < water.Length; i++)
            water[i] += source.water[i] * poured / source.CurVolume;
        CurVolume += poured;
        Water.Color = Mixed();
        Flow(poured, source.Water.Color);
        blinking.Routine = RunNow(Blink());
    }

    // Light that shines through one after the other. A drop colours as much as a glass.
    private Color Mixed()
    {
        var dark = Vector3.One;
        for (var i = 0; i < water.Length; i++)
            dark *= water[i] > 0 ? Vector3.One - colors[i].Channels.AsVector3() : Vector3.One;
        return new(new Vector4(Vector3.One - dark, 1));
    }

    private void Flow(float poured, Color color)
    {
        Stream.Color = color;
        blinking.Stop();
        flowing.Routine = RunNow(Flowing(ShortestPour + poured * SecondsPerUnit));
    }

    private IEnumerator Flowing(float seconds)
    {
        var (from, to) = (Water.Fill, CurVolume / CupVolume);
        Stream.Object.Active = true;
        for (var passed = 0f; passed < seconds; passed += Clock.Step)
        {
            Water.Fill = Mathx.Lerp(from, to, passed / seconds);
            yield return null;
        }
        Water.Fill = to;
        Stream.Object.Active = false;
        UpdateStateText();
    }

    private IEnumerator Blink()
    {
        for (var isLit = true; IsPlay; isLit = !isLit)
        {
            SetState(isLit ? ChemicalWaterState.Push : ChemicalWaterState.Choose);
            yield return Wait.Seconds(BlinkSeconds);
        }
    }

    private void UpdateStateText() =>
        Object.Need<Text>("StateText").Content = $"<color={(CurVolume > 0 ? "#2aff4c" : "#ec604f")}>{(int)(CurVolume * 10)}</color> / {(int)(CupVolume * 10)}";
}
