namespace Duskwharf;

/// <summary>A gramophone whose sound is put right on a small screen. It begins afresh each time.</summary>
public abstract class GramophoneBase : TuningGame
{
    protected override void Open()
    {
        _GamePlayView.Display();
        ShowFirstLine(() => _GamePlayView.IsGameQuiescing = false);
    }
}
