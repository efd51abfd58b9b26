namespace Duskwharf;

/// <summary>What stands in the corner over a level is dark while neither its key nor a click would open anything.</summary>
public sealed class LitWhileFree : LitWhile
{
    protected override bool IsLit => !InputControl.ForceLoseControl && Object.Get<VituralInputButton>() is not { IsCanClicked: false };
}
