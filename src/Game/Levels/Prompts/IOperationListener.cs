namespace Duskwharf;

public enum OperationType
{
    None = -1,
    Research = 0,
    Cancel = 1,
    Up = 4,
    Down = 5,
    Left = 6,
    Right = 7,
}

/// <summary>What a prompt is about.</summary>
public enum TipSubject
{
    Thing,
    Person,

    /// <summary>The top of a box, which may also be pushed.</summary>
    WayUp,

    /// <summary>The edge of a box on which she stands.</summary>
    WayDown,
}

/// <summary>Something that owns prompts.</summary>
public interface IOperationListener
{
    void SendOperationType(OperationType type);

    /// <summary>What the press pushes now. None for whatever acts by itself.</summary>
    IReadOnlyList<int>? Events => null;

    /// <summary>It would do something if she stood there: a click leads her to it from further away.</summary>
    bool CanBeUsed(OperationTip tip) => true;

    /// <summary>It takes her to the right place itself, once it is in reach.</summary>
    bool LeadsHer => false;

    /// <summary>Offers its prompt to the manager, or withdraws it.</summary>
    void ShowOperationTips(bool show);
}
