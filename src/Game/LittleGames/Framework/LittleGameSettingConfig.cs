using Duskwharf.LittleGameDef;

namespace Duskwharf;

/// <summary>Reads and writes the file that holds layouts for the board of pipes. For tools: the board itself has its own in its template.</summary>
public sealed class LittleGameSettingConfig : PlainSingleton<LittleGameSettingConfig>
{
    /// <summary>None before the first load.</summary>
    public LittleGameSetting? LittleGameSettingData { get; private set; }

    private static string FilePath => $"{Files.Assets}/GameSetting/LittleGameSetting.setting";

    /// <summary>What was loaded before stays if the file cannot be read.</summary>
    public void LoadConfig()
    {
        if (!File.Exists(FilePath))
        {
            Debugger.LogError("未找到LittleGameSetting Config, 创建新文件");
            CreateDefaultSetting();
            return;
        }
        try
        {
            LittleGameSettingData = ProtobufUtility.Decode<LittleGameSetting>(File.ReadAllBytes(FilePath));
            Debugger.Log("LoadLittleGameSetting Success");
        }
        catch (Exception broken)
        {
            // The decoder has no one type for damaged input.
            Debugger.LogError($"读取 LittleGameSetting Config 失败: {FilePath}: {broken.Message}");
        }
    }

    public void CreateDefaultSetting()
    {
        LittleGameSettingData = new();
        SaveConfig();
    }

    /// <summary>The old file stays until the new one is whole.</summary>
    public void SaveConfig()
    {
        try
        {
            ProtobufUtility.SaveBinaryFile(FilePath, LittleGameSettingData ?? new());
            Debugger.Log("LittleGameSetting 保存完毕!");
        }
        catch (Exception refused) when (SafeFile.IsFileError(refused))
        {
            Debugger.LogError($"LittleGameSetting 保存失败: {FilePath}: {refused.Message}");
        }
    }

    /// <summary>Of two with the same number, the first.</summary>
    public AccessBoxDataSetting? GetAccessBoxByID(int id) => LittleGameSettingData?.AccessBoxData.Find(layout => layout.ID == id);
}
