using System.Diagnostics;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Duskwharf;

/// <summary>
/// For work on the tables: builds them anew while the game runs from its project, so that a changed row can be tried without
/// starting over. <see cref="DataConfigContainer.LoadAllConfig"/> then reads them.
/// </summary>
public static class AutoExcuteBuilderDataFile
{
    /// <summary>Waits for the build. False when the table file is still the same one, or anything has gone wrong.</summary>
    public static bool Excute()
    {
        try
        {
            var tables = Path.Combine(Files.Assets!, DataConfigContainer.FileName);
            var before = GetMD5HashFromFile(tables);
            Build();
            if (GetMD5HashFromFile(tables) == before)
            {
                Debugger.LogError("生成配置数据文件失败,配置出错。请检查");
                return false;
            }
            Debugger.Log("配置文件更新成功");
            return true;
        }
        catch (Exception failure)
        {
            Debugger.LogError($"{failure.Message} | {failure.StackTrace}");
            return false;
        }
    }

    /// <summary>A fingerprint of the moment at which the file was written, not of what it holds.</summary>
    public static string GetMD5HashFromFile(string file)
    {
        try
        {
            var written = new FileInfo(file) is { Exists: true } found ? found.LastWriteTime : throw new FileNotFoundException($"There is no {file}.");
            return Convert.ToHexStringLower(MD5.HashData(Encoding.Default.GetBytes(written.ToString(CultureInfo.CurrentCulture))));
        }
        catch (Exception failure)
        {
            throw new IOException("GetMD5HashFromFile() fail, error:" + failure.Message, failure);
        }
    }

    // The content that is played lies in the project's own output, which is bin/<configuration>/<framework>/content.
    private static void Build()
    {
        var configuration = new DirectoryInfo(Files.Assets!).Parent?.Parent;
        if (configuration?.Parent is not { Name: "bin", Parent: { } project })
            throw new DirectoryNotFoundException($"{Files.Assets} does not belong to a project that could be built.");
        ProcessStartInfo build = new("dotnet", ["build", "--no-restore", "-c", configuration.Name]) { WorkingDirectory = project.FullName };
        using var running = Process.Start(build);
        running!.WaitForExit();
    }
}
