/*
 * Shows, counts, gives and uses items, and opens or fills the files on people. Words become ids
 * through TryRead or ForEachId, and ItemModel is asked for the row where one is needed. A missing
 * row is met in two ways: ShowItemInfo and GainItem report it and go on or return, while UseItem
 * and InquiryTest let Need throw, which StartCommand catches and shows. The work itself is left to
 * ItemManager, HistoryManager and UIManager.
 */
using static Duskwharf.UserOperView;

namespace Duskwharf;

// Items and the files on people.
public static partial class ConsoleCommand
{
    public sealed class ShowItemInfo : ICommand
    {
        public static string Description => "格式: [ShowItemInfo] [道具Id1] [道具Id2] [...] 查看道具信息";
        public static string Meaning => "ShowItemInfo ITEM...: shows the rows of items.";

        /// <summary>
        /// Echo and EchoError both return true so that they can be the two arms of one conditional
        /// expression. The discard turns that expression into a statement, which a lambda for
        /// Action has to be.
        /// </summary>
        public static void Command(string[] args) => ForEachId<ShowItemInfo>(args, id =>
            _ = ItemModel.GetNormalItemInfoDefine(id) is { } row ? Echo(Listing.Of(row)) : SayUnknown(id));

        /// <summary>
        /// GainItem calls this too, so an unknown item is reported in the same words there.
        /// </summary>
        internal static bool SayUnknown(int id) => EchoError($"没有查询到道具信息 ： id {id}");
    }

    public sealed class GetItemCount : ICommand
    {
        public static string Description => "格式: [GetItemCOunt] [道具Id] 获得指定道具数量";
        public static string Meaning => "GetItemCount ITEM: tells how many of it she carries.";

        public static void Command(string[] args)
        {
            // The id goes to ItemManager without a look at the item table, and words behind the
            // first are ignored.
            if (TryRead<GetItemCount>(args[0], out var id, "GetItemCount error params format -> itemId"))
                Echo($"当前拥有道具: {id} 数量: {ItemManager.Instance.GetItemCount(id)}");
        }
    }

    public sealed class GainItem : ICommand
    {
        public static string Description => "格式: [GainItem] [道具Id] [道具数量] 获得指定道具";
        public static string Meaning => "GainItem ITEM COUNT: gives her items, or takes them for a count below 0.";

        /// <summary>
        /// The branches go from the words to the table to the bag, and the first that applies ends
        /// the command. When the id cannot be read the count is not tried, so one refusal appears
        /// and not two. A count of 0 or below is passed on as it is: GainItem 12 -3 hands over -3.
        /// </summary>
        public static void Command(string[] args)
        {
            // At least two words are needed, so GainItem 12 is refused here; a third word is
            // ignored.
            if (args is not [var item, var number, ..])
                Refuse<GainItem>("GainItem hasn't params");
            else if (!TryRead<GainItem>(item, out var id, "GainItem error params format -> ItemId")
                || !TryRead<GainItem>(number, out var count, "GainItem error params format -> itemCount"))
                return;
            else if (ItemModel.GetNormalItemInfoDefine(id) is null)
                ShowItemInfo.SayUnknown(id);
            else if (ItemManager.Instance.GainItem(id, count))
                Echo($"获取道具:{id}成功。数量 + {count}");
            else
                EchoError($"获取道具:{id}失败。数量 + {count}");
        }
    }

    public sealed class UseItem : ICommand
    {
        public static string Description => "格式: [UseItem] [ItemId] 使用指定道具";
        public static string Meaning => "UseItem ITEM: uses it.";

        public static void Command(string[] args)
        {
            // Need throws before ItemManager is called when the id has no row, so nothing is used
            // then.
            if (TryRead<UseItem>(args[0], out var id))
                ItemManager.Instance.UseItem(Need(ItemModel.GetNormalItemInfoDefine(id), id).ID);
        }
    }

    public sealed class OpenUseItemView : ICommand
    {
        public static string Description => "格式: [OpenUseItemView] 打开道具使用界面";
        public static string Meaning => "OpenUseItemView: asks her what to use.";
        public static bool NeedsWords => false;

        public static void Command(string[] args) => ItemManager.Instance.OpenUseItemView(null, null);
    }

    public sealed class OpenShowItemView : ICommand
    {
        public static string Description => "格式: [OpenShowItemView] 打开道具信息界面";
        public static string Meaning => "OpenShowItemView: opens the bag.";
        public static bool NeedsWords => false;

        public static void Command(string[] args) => ItemManager.Instance.OpenItemView();
    }

    public sealed class InquiryTest : ICommand
    {
        public static string Description => "格式: [InquiryTest] [道具ID] 调查指定道具";
        public static string Meaning => "InquiryTest ITEM: looks at it closely.";

        public static void Command(string[] args)
        {
            // Without a UIManager the arguments are not evaluated either, so an unknown id is then
            // not reported.
            if (TryRead<InquiryTest>(args[0], out var id))
                UIManager.Instance?.OpenUI(
                    UIType.UI_USEROPERVIEW, null, false, true, OperCode.INQUIRYVIEW, Need(ItemModel.GetNormalItemInfoDefine(id), id).ID, new List<int>());
        }
    }

    public sealed class OpenHistoryView : ICommand
    {
        public static string Description => "格式: [OpenHistoryView] 打开档案界面";
        public static string Meaning => "OpenHistoryView: opens the files on people.";
        public static bool NeedsWords => false;

        public static void Command(string[] args) => HistoryManager.Instance.OpenHistoryView();
    }

    public sealed class AddNpcHistory : ICommand
    {
        public static string Description => "格式: [AddNpcHistory] [NpcId1] [NpcId2] [...] 添加Npc档案";
        public static string Meaning => "AddNpcHistory PERSON...: adds their files.";

        /// <summary>
        /// Success is said once AddNpcInfo has returned. Should it throw, the command ends there:
        /// the people named before stay added, and those behind are not tried.
        /// </summary>
        public static void Command(string[] args) => ForEachId<AddNpcHistory>(args, id =>
        {
            HistoryManager.Instance.AddNpcInfo(id, [], isShow: true);
            Echo($"添加档案 : {id} 成功!");
        });
    }
}
