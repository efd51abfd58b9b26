namespace Duskwharf;

/// <summary>What the console says about a row and its state in the save, each in one line.</summary>
internal static class Listing
{
    public static string Of(EventExDefine row) => string.Concat([
        $"事件id:{row.ID} 事件名字:{row.Name} 事件类型:{row.Type}",
        Set(" 启动延时:", row.TriggerWaitTime),
        " 最大触发次数:" + (row.MaxTriggerCount == 0 ? "N" : row.MaxTriggerCount),
        $" 初始状态:{row.InitState}",
        All(" 条件道具列表:", row.IF_Item.Select(NameOfItem)),
        All(" 条件道具数量列表:", row.IF_ItemCount),
        All(" 条件任务列表:", row.IF_Mission.Select(NameOfMission), separator: ""),
        All(" 条件事件列表:", row.IF_Event),
        All(" 条件事件枚举状态列表:", row.IF_EventExecuteEnum),
        All(" 所有状态:", row.AllStateEnum),
        All(" 成功切换状态:", row.SuccCaseStateEnum),
        All(" 失败切换状态:", row.FailCaseStateEnum),
        All(" 操作道具:", row.LinkItem),
        All(" 操作道具数量:", row.LinkItemCount),
        All(" 操作任务:", row.LinkMission.Select(NameOfMission)),
        Set(" 反馈图标:", row.ViewIcon),
        Set(" 反馈对话:", row.ViewDialog),
        Set(" 反馈动画:", row.ViewAni),
        Set(" 反馈图片:", row.ViewImg),
        Set(" 小游戏:", row.StartSmallGame),
        Set(" 丢失控制(执行前):", row.LoseCtrl),
        Set(" 探索操作(执行前):", row.QuestOperation),
        Set(" 切换关卡:", row.ChangeLevel),
        Set(" 执行后延时:", row.ExecuteWaitTime),
        Set("丢失控制(执行后):", row.ExecuteLoseCtrl),
        Set(" 探索操作(执行后):", row.ExecuteQuestOpera),
        All(" 后续触发事件:", row.TriggerEventList),
        All(" 失败触发事件:", row.FailTriggerEventList),
        All(" 完成触发事件:", row.CompleteEventList),
        $" 事件执行次数:{EventModel.Instance.GetEventTriggerCount(row.ID)} 事件状态:{EventModel.Instance.GetEventState(row.ID)}",
    ]);

    public static string Of(MissionDefine row)
    {
        var (model, id) = (MissionModel.Instance, row.ID);
        var first = model.GetMisProgress(id, 0);
        var progress = row switch
        {
            { ItemNeeds: not [] } => string.Concat(row.ItemNeeds.Select((item, i) => $"{NameOfItem(item)} {model.GetMisProgress(id, i)}/{row.MaxProgress[i]} ")),
            { MaxProgress: [var most, ..] } => $"{first}/{most}",
            _ => "无最大进度",
        };
        return $"id : {id}  名字 : {Local(row.Name)}  描述 : {Local(row.Description)} 完成进度 : {progress}"
            + $"  完成触发事件 : {row.TriggerEvent}  任务是否领取 : {(first < 0 ? "未领取" : "领取")}"
            + $"任务是否完成 :{(MissionManager.Instance.IsComplate(id, isConditionEvent: true) ? " 任务已完成 " : " 任务未完成 ")}";
    }

    public static string Of(LittleGameDefine row) =>
        $"小游戏 id : {row.ID} 当前密码 : {Each(LittleGameModel.Instance.GetLittleGameCurPassword(row.ID), " ")}"
        + $"过关密码 : {Each(row.Password, " ")} 是否过关 : {LittleGameModel.Instance.IsPass(row.ID)} 是否保存进度 : {row.IsSaveProgress}";

    public static string Of(ItemDefine row) => $"道具id : {row.ID} 道具名称 : {row.Name} 道具描述 : {string.Join(' ', row.Description)}";

    /// <summary>Nothing for the default value.</summary>
    private static string Set<T>(string label, T value) => value is null or "" || EqualityComparer<T>.Default.Equals(value, default) ? "" : $"{label}{value}";

    /// <summary>Nothing for an empty list.</summary>
    private static string All<T>(string label, IEnumerable<T> values, string separator = "/") =>
        Each(values, separator) is not "" and var all ? label + all : "";

    private static string Each<T>(IEnumerable<T> values, string separator) => string.Concat(values.Select(value => value + separator));

    private static string NameOfItem(int id) => Local(ConsoleCommand.Need(ItemModel.GetNormalItemInfoDefine(id), id).Name);

    private static string NameOfMission(int id) => Local(ConsoleCommand.Need(MissionModel.Instance.GetNormalMission(id), id).Name);

    private static string Local(int textId) => LocalizationManager.Instance.GetCurLocal(textId);
}
