/*
 * Lists, template by template, the paths and animator states that must exist in the content, so
 * that a renamed node can be found by a check instead of by a failed lookup during play. The
 * compiler cannot see these strings: whoever renames a node, a state or a lookup in code has to
 * change the entry here too. Paths taken from constants, such as LoadView.TemplatePath, follow by
 * themselves. Three private arrays hold the parts that repeat, and All expands them into full
 * paths.
 */
namespace Duskwharf;

/// <summary>The children and animator states that code finds by name. The content check sees that they are there.</summary>
public static class ContentContracts
{
    /// <summary>
    /// Relative paths, which All puts under both Function/Domestic and Function/Foreign. Eight
    /// controls thus become sixteen children: Volume/Slider gives Function/Domestic/Volume/Slider
    /// and Function/Foreign/Volume/Slider. A control added here must exist in both variants.
    /// </summary>
    private static readonly string[] settingControls =
        ["FPS/HighFPS/Label", "FPS/LowFPS/Label", "Language/Text", "Language/Left", "Language/Right", "Volume/Slider", "Volume/Left", "Volume/Right"];

    /// <summary>
    /// Each entry requires two children in the hud view, its Button/ClickRect and its New. For
    /// example, Home stands for Function/Function/Home/Button/ClickRect and
    /// Function/Function/Home/New, so the eight entries make sixteen paths.
    /// </summary>
    private static readonly string[] menuEntries = ["Archive", "FileSystem", "Setting", "Home", "NoteBook", "Achievement", "Help", "Album"];
    /// <summary>
    /// Required of both InquiryTip and ItemView/ItemInfoView in the hud view. A state that only one
    /// of them has belongs in that entry and not here.
    /// </summary>
    private static readonly string[] cardStates = ["InquiryTipOpen", "InquiryTipIng", "InquiryTipClose"];

    /// <summary>
    /// Builds the whole list anew at each read, so keep the result when going over it more than
    /// once. Some entries grow with the code: every distinct avatar name of Role adds a child, and
    /// the talk choice needs one node per slot, counted from 1, so three slots would mean TalkTip1
    /// to TalkTip3. An entry without children or states names just the template.
    /// </summary>
    public static IEnumerable<TemplateContract> All =>
    [
        new("scenes/Start.xml")
        {
            // Children is assigned as a whole, while the braces after States fill the collection
            // that the contract already holds, so TemplateContract must create it beforehand.
            Children = ["AudioRoot/Music", "AudioRoot/Sound", "Title/LoginButtons/Audio_Choose", "Title/Languages/Audio_Choose", "Title/Languages/Audio_Press"],
            States = { ["SaveNotice/View"] = ["Close"], ["Title/Languages"] = ["Open", "Close"] },
        },
        new("scenes/Loading.xml") { States = { ["Loading"] = ["Close"] } },
        new("scenes/main.xml")
        {
            Children = ["@ViewCanvas/GUIFace_Di", "Global/Image", "Masks/FullScreenImage", "@ViewCanvas/SceneName/Name", "@ViewCanvas/SceneName/Time"],
            States =
            {
                ["Masks/FilmMask/Mask"] = ["FilmMaskOpen", "FilmMaskClose"],
                ["@ViewCanvas/SceneName"] = ["Open", "Def"],
                ["Saving/Icon"] = ["Save_Open"],
                ["Chapters/Views/Prologue"] = ["PrologueClose"],
                ["Chapters/Views/LevelPrologue"] = ["PrologueClose"],
            },
        },
        new("templates/StartSceneUI/Settings_Ui.xml")
        {
            Children = ["Close", "Audio_Press", .. settingControls.SelectMany(control => (string[])[$"Function/Domestic/{control}", $"Function/Foreign/{control}"])],
            States = { [""] = ["Open", "Close"] },
        },
        new("templates/StartSceneUI/NewGme_Tips.xml"),
        new("templates/StartSceneUI/Notice_Tips.xml"),
        new("templates/StartSceneUI/Message_Tips.xml"),
        new("templates/ErrorMsg.xml") { States = { [""] = ["ErrorMsgIn"] } },
        new($"templates/{RoleManager.TemplatePath}.xml")
        {
            Children =
            [
                .. Role.AvatarNames.Values.Distinct().Select(name => "Avatar/" + name), "Collider/Head", "Collider/Cat", "Trigger/Trigger_Body", "Trigger/Trigger_Cat",
                "RayPoint", "Audio/Step", "Audio/PushBox", "Effect/Spray", "Tip/HeadPoint", "Tip/CatHeadPoint", "Tip/QTE",
            ],
        },
        new("templates/hud/view.xml")
        {
            Children =
            [
                .. menuEntries.SelectMany(entry => (string[])[$"Function/Function/{entry}/Button/ClickRect", $"Function/Function/{entry}/New"]),
                "Keys", "BackGround", "SceneNameTips", "Function/Function/CloseButton", "BackHomeConfirmView", "HelpView",
                "InquiryTip/Icon", "InquiryTip/Description", "InquiryTip/Tips/Tips2", "InquiryTip/Close",
                "ItemView/Tips/NoItemTip1", "ItemView/UseItemList/Items", "ItemView/UseItemList/Bg/Di_A", "ItemView/CheckItemList/Items",
            ],
            States =
            {
                ["Function/Function"] = ["Open", "OpenDef", "Close"],
                ["InquiryTip"] = cardStates,
                ["ItemView/ItemInfoView"] = cardStates,
                ["ItemView/UseItemList"] = ["Close"],
                ["BackHomeConfirmView"] = ["OutuUiClose"],
            },
        },
        new("templates/hud/slot.xml")
        {
            Children = ["ClickRect", "Icon", "Count", "FocusGO"],
            States = { [""] = ["ClueUseDefAni", "ClueUseAni", "UseTp", "ClueAniWrong", "ClueAniWrongDef"] },
        },
        new("templates/hud/mission_line.xml") { States = { [""] = ["InfonOk", "InfonB"] } },
        new("templates/hud/qte.xml") { States = { ["Panel/Bar"] = ["Right", "Wrong"], ["Panel/Computer"] = ["P1", "P2"] } },
        new("templates/touch/button.xml") { States = { [""] = ["Def", "P1"] } },
        new("templates/talk/bubble.xml") { States = { [""] = ["DialogOpen", "DialogClose"] } },
        new("templates/talk/option.xml") { Children = ["Info", "Choise"] },
        new("templates/talk/choice.xml") { Children = [.. Enumerable.Range(1, LevelEdit.OptionGroup_Talk.Slots).Select(slot => $"Content/TalkTip{slot}")] },
        new("templates/launch/StartView.xml") { Children = ["Level", "PlayGame", "Exit"] },
        new($"templates/{LoadView.TemplatePath}.xml") { States = { [""] = ["Open", "Close"] } },
        new("templates/StartSceneUI/NodeArchiveView.xml") { States = { [""] = ["Open", "Close"] } },
        new("templates/StartSceneUI/ChapterSelectWin.xml"),
        new($"templates/{OperationMode.TemplatePath}.xml"),
        new("templates/ui/hint.xml") { States = { [""] = ["HintClose"] } },
        new("templates/prompts/act.xml") { States = { [""] = ["TipsOpen", "TipsOpenCloses"] } },
        new($"templates/{GlobalGameDataManager.RepositoryPath}.xml"),
    ];
}
