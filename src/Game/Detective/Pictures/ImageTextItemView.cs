namespace Duskwharf;

/// <summary>What she can use on a special picture. It reads its keys after the picture has, so that the back key closes only one of them.</summary>
[Needs("UseTips")]
public sealed class ImageTextItemView : ItemChoice
{
    private readonly Slot _InputTask = new();

    public override void Hide()
    {
        _InputTask.Stop();
        base.Hide();
        AfterRefusal();
    }

    protected override void OnOpened()
    {
        base.OnOpened();
        _InputTask.Routine = Routines.Run(Listen(), this);
    }

    protected override void Refuse() => Object.Need("UseTips").Active = true;

    protected override void AfterRefusal() => Object.Need("UseTips").Active = false;

    private IEnumerator Listen()
    {
        while (true)
        {
            yield return null;
            ReadKeys();
        }
    }
}
