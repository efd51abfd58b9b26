namespace Duskwharf;

// These plans answer nothing yet. Being current, each already keeps the others from answering.
public sealed class TableInput : InputBase;

public sealed class CLittleGameInput : InputBase;

public sealed class OptionInput : InputBase;

public sealed class MovieSceneInput : InputBase;

public sealed class DialogInput : InputBase;

public sealed class PlatformGameInput : InputBase;

public sealed class GamePlaySystemInput : InputBase;
