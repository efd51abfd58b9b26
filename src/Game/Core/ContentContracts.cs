namespace Duskwharf;

/// <summary>The children and animator states that code finds by name. The content check sees that they are there.</summary>
public static class ContentContracts
{
    private static readonly string[] settingControls =
        ["FPS/HighFPS/Label", "FPS/LowFPS/Label", "Language/Text", "Language/Left", "Language/Right", "Volume/Slider", "Volume/Left", "Volume/Right"];

    public static IEnumerable<TemplateContract> All =>
    [
        new("scenes/Start.xml")
        {
            Children = ["AudioRoot/Music", "AudioRoot/Sound", "Title/LoginButtons/Audio_Choose", "Title/Languages/Audio_Choose", "Title/Languages/Audio_Press"],
            States = { ["SaveNotice/View"] = ["Close"], ["Title/Languages"] = ["Open", "Close"] },
        },
        new("scenes/Loading.xml") { States = { ["Loading"] = ["Close"] } },
        new("scenes/main.xml")
        {
            Children = ["@ViewCanvas", "Global/Image", "Masks/FullScreenImage", "@ViewCanvas/SceneName/Name", "@ViewCanvas/SceneName/Time"],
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
        new("templates/ui/hint.xml") { States = { [""] = ["HintClose"] } },
        new("templates/prompts/act.xml") { States = { [""] = ["TipsOpen", "TipsOpenCloses"] } },
        new($"templates/{GlobalGameDataManager.RepositoryPath}.xml"),
    ];
}
