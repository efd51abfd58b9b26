using System.Net;
using System.Net.NetworkInformation;
using System.Runtime.InteropServices;

namespace Engine2D;

public enum DevicePlatform
{
    /// <summary>Every desktop, Linux and macOS included: key lists and on-screen buttons go by this.</summary>
    Windows,
    Android,
    IPhone,
}

public static class Device
{
    private const string IdKey = "DeviceId";

    /// <summary>A random text made at the first start. It says nothing about the machine.</summary>
    public static string Id
    {
        get
        {
            if (!Stored.Has(IdKey))
                Stored.SetText(IdKey, Guid.NewGuid().ToString("N"));
            return Stored.GetText(IdKey);
        }
    }

    public static DevicePlatform Platform => World.Current.Options.Platform;
    public static bool IsPhone => Platform != DevicePlatform.Windows;

    public static string Model => World.Current.Options.Model ?? $"{RuntimeInformation.OSDescription} ({RuntimeInformation.OSArchitecture})";

    /// <summary>The addresses under which this machine is connected.</summary>
    public static IPAddress[] Network =>
    [
        .. NetworkInterface.GetAllNetworkInterfaces()
            .Where(card => card is { OperationalStatus: OperationalStatus.Up, NetworkInterfaceType: not NetworkInterfaceType.Loopback })
            .SelectMany(card => card.GetIPProperties().UnicastAddresses, (_, unicast) => unicast.Address),
    ];
}
