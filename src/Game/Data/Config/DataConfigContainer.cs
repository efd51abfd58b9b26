namespace Duskwharf;

/// <summary>Holds the tables, and loads them from the table file.</summary>
public sealed class DataConfigContainer : PlainSingleton<DataConfigContainer>
{
    public const string FileName = "config.bytes";

    private static readonly PerWorld<Config?> configData = new();
    private static readonly PerWorld<Config> none = new(() => new());

    /// <summary>None before the first load; empty from the start of a load until it has succeeded.</summary>
    public static Config? ConfigData => configData.Value;

    /// <summary>For those who only look things up: before the first load, every lookup misses.</summary>
    public static Config Tables => ConfigData ?? none.Value;

    /// <param name="onDone">Called exactly once, some frames later, with whether the tables are there.</param>
    public static void LoadAllConfig(Action<bool>? onDone = null)
    {
        configData.Value = new();
        Routines.Run(LoadData(onDone));
    }

    /// <summary>A broken file leaves all tables empty, never half filled.</summary>
    public static void AnalyzeConfig(byte[] bytes, Action<bool>? onDone = null)
    {
        var (tables, reader, succeeded) = (new Config(), new TaggedReader(bytes), true);
        try
        {
            if (!reader.CheckHeader())
                throw new InvalidDataException("combine file crack!");
            Config.Deserialize(tables, reader);
            tables.TableLogger.Targets += static miss => Log.WarnOnce(miss);
        }
        catch (InvalidDataException broken)
        {
            Log.Error($"{FileName} cannot be read: {broken.Message}");
            (tables, succeeded) = (new Config(), false);
        }
        configData.Value = tables;
        onDone?.Invoke(succeeded);
    }

    private static IEnumerator LoadData(Action<bool>? onDone)
    {
        var address = $"file://{Files.Assets}/{FileName}";
        var request = new FileRequest(address);
        yield return request;
        var (bytes, error) = (request.Bytes, request.Error);
        request.Release();
        if (bytes is not null)
        {
            AnalyzeConfig(bytes, onDone);
            yield break;
        }
        Log.Error($"{address} cannot be read: {error}");
        onDone?.Invoke(false);
    }
}
