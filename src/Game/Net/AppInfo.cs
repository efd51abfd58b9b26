namespace Duskwharf.Brask;

/// <summary>Who this copy of the game is, as the back end is told. The title's save notice fills it in.</summary>
public static class AppInfo
{
    // The agent ids of the channels with accounts.
    public const int DomesticHost = 15000001, DomesticPhone = 15000002, ForeignHost = 15000003;

    /// <summary>The stored setting that holds "Domestic" or "Foreign".</summary>
    public const string VariantKey = "Version";

    private static readonly PerWorld<int> agent = new(() => DomesticHost), channel = new(() => DomesticHost), version = new(() => 100);
    private static readonly PerWorld<string> bind = new(() => "gc_"), installation = new(() => ""), language = new(() => "");
    private static readonly PerWorld<bool> testing = new(() => true);

    public static ref int iAgentID => ref agent.Value;
    public static ref int iChannelID => ref channel.Value;
    public static ref int iVersionNum => ref version.Value;
    public static ref string bindName => ref bind.Value;
    public static ref string currentLang => ref language.Value;
    public static ref bool isTestEnv => ref testing.Value;

    /// <summary>Twelve hexadecimal digits, made up at the first start. Not the machine's address.</summary>
    public static ref string mac => ref installation.Value;

    public static string packageName => Files.ProductName;
    public static string os => $"{Device.Platform}";
}
