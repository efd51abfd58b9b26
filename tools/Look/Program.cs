/*
 * Splits each argument at its first "=" and parts the four settings, which count wherever they
 * stand, from the steps, which are looked up in Steps.All and run one after another on a single
 * session. A step's name is checked only when its turn comes, so those before it have already run.
 * The exit code is 2 after the usage text, 1 after a counted fault or a refused argument or step,
 * and 0 when neither happened.
 */
using Duskwharf;
using Duskwharf.Look;

// Opens the real window, does what the arguments say in their order, and fails on a blank picture or a logged error.
if (args is [] or ["--help"])
{
    Console.WriteLine("usage: Look [size=1920x1080] [data=FOLDER] [drawing=OpenGl|Processor] [platform=Android] STEP...");
    foreach (var (name, step) in Steps.All)
        Console.WriteLine($"  {name + "=" + step.Argument,-22} {step.Does}");
    return 2;
}

var given = args.Select(argument => argument.Split('=', 2)).Select(parts => (Name: parts[0], Value: parts.ElementAtOrDefault(1) ?? "")).ToList();
var settings = given.Where(argument => argument.Name is "size" or "data" or "drawing" or "platform").ToDictionary();
var scratch = Directory.CreateTempSubdirectory("duskwharf-look-");
try
{
    var size = Values.Read<Vector2>(settings.GetValueOrDefault("size", "1920x1080").Replace('x', ' '));
    var failures = 0;
    using var game = Engine.Open(GameSetup.Options with
    {
        WindowSize = new((int)size.X, (int)size.Y),
        DataFolder = settings.GetValueOrDefault("data", scratch.FullName),
        Drawing = Values.Read<Drawing>(settings.GetValueOrDefault("drawing", "Fastest")),
        Platform = Values.Read<DevicePlatform>(settings.GetValueOrDefault("platform", "Windows")),
        ForDevelopers = true,
        FirstScene = null,
        Seed = 1,
    });
    // FirstScene is null in the options above, so the first scene loads only after this line, and
    // its faults count too.
    Log.Written += entry => failures += Shortcuts.IsFault(entry) ? 1 : 0;
    Scenes.Load(GameSetup.Options.FirstScene!);
    game.Step();
    foreach (var (name, value) in given.Where(argument => !settings.ContainsKey(argument.Name)))
        (Steps.All.GetValueOrDefault(name) ?? throw new ArgumentException($"There is no step \"{name}\"; try --help.")).Run(game, value);
    return failures == 0 ? 0 : 1;
}
catch (Exception refused) when (refused is PlatformException or ArgumentException or FormatException or InvalidOperationException)
{
    Console.Error.WriteLine(refused.Message);
    return 1;
}
finally
{
    scratch.Delete(recursive: true);
}
