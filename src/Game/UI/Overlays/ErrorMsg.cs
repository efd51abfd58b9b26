namespace Duskwharf;

/// <summary>A short message that comes, goes and removes itself.</summary>
[NeedsStates("", "ErrorMsgIn", "ErrorMsgStays", In = "templates/ErrorMsg.xml")]
public sealed class ErrorMsg : Component
{
    /// <summary>Its animation calls this at its end.</summary>
    public void Hide() => Object.Destroy();

    /// <summary>Whoever shows it removes it.</summary>
    public void Stay() => Object.Need<Animator>().Play("ErrorMsgStays");

    protected override void OnActivate() => Object.Need<Animator>().Play("ErrorMsgIn");
}
