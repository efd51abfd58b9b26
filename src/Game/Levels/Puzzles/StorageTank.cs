namespace Duskwharf.LevelEdit;

/// <summary>Is solved whenever all its pots have come to rest at their answers.</summary>
public sealed class StorageTank : BackGroundObject, IPlayed
{
    /// <summary>The step of each pot.</summary>
    public List<int> Answers = [];

    public List<StoragePot> Pots = [];
    [RefersTo<EventExDefine>] public List<int> OnPuzzleComplete_TriggerEventIDs = [];

    public bool IsAtAMove => Pots.Exists(static pot => pot.IsMoving);

    public override LevelObjectModel MyDataModel => MyTankModel;

    public StorageTankModel MyTankModel { get; } = new();

    protected override void OnStartup()
    {
        base.OnStartup();
        Pots.ForEach(pot => pot.OnChangeAniOver += OnChildStateChange);
    }

    protected override void LoadDataFromEvent() { }

    // One that still moves has not left its old step yet.
    private void OnChildStateChange()
    {
        if (Answers.Count != Pots.Count)
        {
            Debugger.LogWarning("TanksCount Is Not Equal To AnswerCount");
            return;
        }
        if (IsAtAMove || !Pots.Select(pot => pot.PotHeight).SequenceEqual(Answers))
            return;
        MyTankModel.IsFinish = true;
        NewEventListener.PushAll(OnPuzzleComplete_TriggerEventIDs);
    }

    public sealed class StorageTankModel : LevelObjectModel
    {
        public bool IsFinish;
    }
}
