namespace Duskwharf;

/// <summary>What she can use on a special picture.</summary>
[Needs("UseTips")]
public sealed class ImageTextItemView : ItemChoice
{
    public override void Hide()
    {
        base.Hide();
        AfterRefusal();
    }

    protected override void Refuse() => Object.Need("UseTips").Active = true;

    protected override void AfterRefusal() => Object.Need("UseTips").Active = false;
}
