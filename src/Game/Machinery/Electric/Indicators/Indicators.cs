namespace Duskwharf;

/// <summary>Two lights for three statuses: in the third, both are off.</summary>
public abstract class StatusLights<TStatus>(TStatus red, TStatus green) : Component
    where TStatus : struct, Enum
{
    public SceneObject? RedLight, GreenLight;

    [NotData]
    public TStatus CurStatus
    {
        get;
        set
        {
            field = value;
            RedLight?.Active = value.Equals(red);
            GreenLight?.Active = value.Equals(green);
        }
    }

    // Its machine may have set it already.
    protected override void OnCreate() => CurStatus = CurStatus;
}

/// <summary>The lamps of a source: one for each unit, and one for a part of a unit.</summary>
public sealed class ElectricSourceIndicator() : StatusLights<ElectricSourceIndicator.Status>(red: Status.ShortCircuit, green: Status.Service)
{
    public List<SceneObject> LightList = [];

    public enum Status
    {
        Halt,
        Service,
        ShortCircuit,
    }

    [NotData]
    public float CurVolume
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            LightList.ShowFirst((int)MathF.Ceiling(value));
            CurStatus = value > 0 ? Status.Service : Status.Halt;
        }
    }
}

/// <summary>A plain row of lamps for level objects that set it themselves.</summary>
public sealed class EPVolumeIndicator : Component
{
    public List<SceneObject> LightList = [];

    [NotData]
    public float CurVolume
    {
        get;
        set
        {
            if ((int)field != (int)value)
                LightList.ShowFirst((int)value);
            field = value;
        }
    }
}

/// <summary>The lamps of a consumer. One that has only a part of its unit twinkles.</summary>
[NeedsStatesIn(nameof(VolumeLightList), Twinkle)]
public sealed class ElectricUtilizationIndicator() : StatusLights<ElectricUtilizationIndicator.Status>(red: Status.LessEP, green: Status.FullEP)
{
    private const string Twinkle = "Light_Twinkle";

    public List<Animator> VolumeLightList = [];

    public enum Status
    {
        NoEP,
        LessEP,
        FullEP,
    }

    [NotData]
    public BasePowerUtilizationEquipment? HostEquipment { get; set; }

    public Animator? FlickerSprite { get; private set; }

    [NotData]
    public float CurVolume
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;

            // Switched off, it forgets that it twinkles.
            FlickerSprite?.Object.Active = false;
            var whole = (int)value;
            FlickerSprite = value > whole ? VolumeLightList.ElementAtOrDefault(whole) : null;
            VolumeLightList.ConvertAll(lamp => lamp.Object).ShowFirst(FlickerSprite is null ? whole : whole + 1);
            FlickerSprite?.Play(Twinkle);
            CurStatus = value == 0 ? Status.NoEP : value >= HostEquipment?.RequiredLaunchPowerVolume ? Status.FullEP : Status.LessEP;
        }
    }
}

internal static class Lamps
{
    public static void ShowFirst(this List<SceneObject> lamps, int count)
    {
        for (var i = 0; i < lamps.Count; i++)
            lamps[i].Active = i < count;
    }
}
