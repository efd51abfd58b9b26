namespace Duskwharf;

/// <summary>Before the window goes, tells the player that her game is not saved. She tries again, or quits all the same.</summary>
[Needs("Question/Panel/Text", In = $"templates/{TemplatePath}.xml")]
public sealed class UnsavedQuestion : Component
{
    public const string TemplatePath = "notices/quit";
    public const int WhatToDo = 11000061;

    private static readonly PerWorld<UnsavedQuestion?> shown = new();

    public required Button Again, Quit;

    /// <summary>Whether the window may go. It asks her if a game would be lost.</summary>
    public static bool MayQuit()
    {
        var saves = ArchiveManager.Instance;

        // A disk that was only slow may have come to its end while she reads.
        if (Is.Alive(shown.Value) ? saves.IsSafe : saves.Finish())
            return true;
        if (!Is.Alive(shown.Value))
            shown.Value = Templates.Make(Values.Read<Template>(TemplatePath)).Need<UnsavedQuestion>();
        return false;
    }

    protected override void OnStartup()
    {
        // What she did now would come after what is to be saved.
        InputControl.StopTime(this);
        var trouble = ArchiveManager.Instance.Trouble == SaveTrouble.DiskIsFull ? SaveTrouble.DiskIsFull : SaveTrouble.CannotBeWritten;
        Object.Need<Text>("Question/Panel/Text").Content = SaveNotice.Explain(trouble, WhatToDo);
        Again.Clicked.Add(Object.Destroy);
        Quit.Clicked.Add(ArchiveManager.Instance.GiveUp);
    }
}
