using Duskwharf;
using Engine2D;

// --phone plays as on a touch screen, with the mouse as a finger. --developer lets the back-quote key open the console.
return Engine.Run(GameSetup.Options with
{
    Platform = args.Contains("--phone") ? DevicePlatform.Android : DevicePlatform.Windows,
    ForDevelopers = args.Contains("--developer"),
});
