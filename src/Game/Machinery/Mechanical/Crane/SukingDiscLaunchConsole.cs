namespace Duskwharf;

/// <summary>The stand of a launch button, which takes all its input.</summary>
public sealed class SukingDiscLaunchConsole : CameraConsole;
