/*
 * Starts the server with a desk that writes to the console, then either waits until the process is
 * ended or runs the game against it. The exit code is 2 for wrong arguments and 1 when the
 * platform or the port fails.
 */
using Duskwharf;
using Duskwharf.BackEnd;
using Duskwharf.Brask;
using Duskwharf.Brask.NetWork;

// A back end for trying out accounts, notices and the user log. With "play" it opens the game too, with a save of its own.
const int UsualPort = 18080;

// A port has to fit a ushort, so 70000 brings up the usage.
if (args is not ([] or ["play"]) && (args is not [var given] || !ushort.TryParse(given, out _)))
{
    Console.WriteLine($"usage: BackEnd [play | PORT, {UsualPort} if none is given]");
    return 2;
}

var plays = args is ["play"];
try
{
    using var server = new Server(new Desk(Console.WriteLine), plays ? 0 : args is [var port] ? ushort.Parse(port) : UsualPort);
    Console.WriteLine($"The back end listens at {server.Address}. Every phone number of eleven digits gets the code {Desk.Code}.");
    if (plays)
        Play(server.Address);
    else
        Thread.Sleep(Timeout.Infinite);
    return 0;
}
catch (Exception missing) when (missing is PlatformException or IOException)
{
    Console.Error.WriteLine(missing.Message);
    return 1;
}

static void Play(string address)
{
    var data = Directory.CreateTempSubdirectory("duskwharf-account-");
    try
    {
        // No scene is opened yet, because the agent and the address have to be stored before the
        // first one loads. The game is disposed before the folder is deleted.
        using var game = Engine.Open(GameSetup.Options with { DataFolder = data.FullName, FirstScene = null, ForDevelopers = true });
        Stored.SetInt("AgentId", AppInfo.DomesticPhone);
        Stored.SetText(HttpLogic.MainKey, address);
        Scenes.Load(GameSetup.Options.FirstScene!);
        game.Play();
    }
    finally
    {
        data.Delete(recursive: true);
    }
}
