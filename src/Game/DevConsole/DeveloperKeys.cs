namespace Duskwharf;

/// <summary>In a game that was started for developers, F1 asks for a level and F2 opens the notebook.</summary>
public sealed class DeveloperKeys : Component
{
    protected override void OnCreate() => Enabled = App.IsForDevelopers;

    protected override void OnFrame()
    {
        if (InputControl.ForceLoseControl)
            return;
        if (Keys.Down("f1"))
        {
            ViewManager.Instance.ClearStack();
            StageManager.Instance.Init();
        }
        else if (Keys.Down("f2"))
        {
            NoteBookSystemManager.Instance?.Open();
        }
    }
}
