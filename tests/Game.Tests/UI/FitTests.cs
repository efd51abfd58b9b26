/*
 * Checks that words fit the boxes meant for them in each language. The tests start a session in
 * MailQuay, make templates under its canvas, set LocalizationManager's CurLanguage, write words
 * into a Text and compare the resulting heights or letter boxes with the layout's rectangles. One
 * test takes its words from the data tables, one looks only at the name on an item's card, and one
 * goes through the template files. The language has to be set before words are fetched, since
 * GetCurLocal answers for the current one. The two broad tests gather misfits in a list and assert
 * once at the end, so a run names more than the first.
 */
using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.UI;

public sealed class FitTests
{
    /// <summary>
    /// The boxes looked up below by names ending in "(Clone)" are made from these paths, so a box
    /// measured there needs its template in this list.
    /// </summary>
    private static readonly string[] madeLater =
    [
        "talk/conversation", "talk/menu", "saves/point", "achievements/item", "ui/hint", "things/table/over_table", "StartSceneUI/HelpPanel", "StartSceneUI/Settings_Ui",
        LoadView.TemplatePath, OperationMode.TemplatePath, SaveNotice.TemplatePath, UnsavedQuestion.TemplatePath,
    ];

    [Fact]
    public void EveryLabelLineAndCardFitsItsBoxInEveryLanguage()
    {
        using var e = Start().In(MailQuay);
        var canvas = Need("@ViewCanvas");
        // The holder is stretched over the whole canvas (anchors 0 to 1, size 0), so the template
        // is laid out at full size, but it is inactive. That is why the searches below ask for
        // inactive objects too.
        foreach (var path in madeLater)
            Templates.Make(Values.Read<Template>(path), e.Make("""<object anchors="0 0 1 1" size="0 0" active="false"/>""", canvas));

        // Text ids are the same in every language, so they are gathered once, before the loop.
        var saidOnTables = Templates.Make(Values.Read<Template>("things/lost_property/stand")).AllBelow<TableObject>(inactiveToo: true).ConvertAll(static thing => thing.ContentID);
        var (tables, tooLong) = (DataConfigContainer.Tables, new List<string>());
        foreach (var language in Enum.GetValues<GameLanguage>())
        {
            LocalizationManager.Instance.CurLanguage = language;
            foreach (var label in canvas.AllBelow<UILocalizer>(inactiveToo: true).Concat(Need("Windows").AllBelow<UILocalizer>(inactiveToo: true)))
                Try(label.Object, [label.LocalizerID]);
            // A dialogue line is measured only in the box it is shown in: lines marked IsCG in the
            // cut scene's panel, the others in the bubble.
            Try(Need("Bubble/Panel/Text"), tables.Dialog.Where(line => !line.IsCG).Select(line => line.Text));
            Try(Need("CutScene/Panel/Text"), tables.Dialog.Where(line => line.IsCG).Select(line => line.Text));
            Try(Need("InquiryTip/Description"), tables.Item.SelectMany(item => item.Description));
            // HelpType picks the page: puzzles of type 0 are tried on Words, those of type 1 on
            // Picture.
            foreach (var (page, type) in new[] { ("Words", 0), ("Picture", 1) })
                Try(Need($"HelpPanel(Clone)/{page}/Panel/Text"), tables.LittleGame.Where(puzzle => puzzle.HelpType == type).SelectMany(puzzle => puzzle.HelpContentID));
            Try(Need("Card(Clone)/Detail"), tables.ArchiveNode.Select(point => point.TextNode));
            Try(Need("Hint(Clone)/Text"), tables.BackgroundDialog.SelectMany(hint => hint.TextList));
            Try(Need("Table(Clone)/Talk/Text"), saidOnTables);
            Try(Need("Achievement(Clone)/Title"), tables.AchievementAPI.Select(row => row.Title));
            Try(Need("Achievement(Clone)/Description"), tables.AchievementAPI.Select(row => row.Description));

            // The title tells of those before it on a page that scrolls.
            foreach (var trouble in Enum.GetValues<SaveTrouble>().Where(trouble => trouble >= SaveTrouble.IsKeptAside))
                Measure(Need("Unsaved(Clone)/Words"), SaveNotice.Explain(trouble));
            Measure(Need("UnsavedQuestion(Clone)/Question/Panel/Text"), SaveNotice.Explain(SaveTrouble.CannotBeWritten, UnsavedQuestion.WhatToDo));
        }
        Assert.True(tooLong is [], string.Join('\n', tooLong));

        // Ids of 0 are passed over, and so is a box with a SizeFitter, as Measure needs a height
        // that does not follow the words.
        void Try(SceneObject box, IEnumerable<int> textIds)
        {
            foreach (var id in textIds.Where(id => id != 0 && box.Get<SizeFitter>() is null))
                Measure(box, LocalizationManager.Instance.GetCurLocal(id));
        }

        // Half a letter size of overhang is allowed: with a box 40 high and size 20, a height of
        // 50 passes and 51 is noted. One text can be noted twice, for its height and for touching
        // the mark.
        void Measure(SceneObject box, string words)
        {
            var text = box.Need<Text>();
            text.Content = words;
            if (text.PreferredHeight > box.Rect.Height + text.Size / 2)
                tooLong.Add($"{box.Parent!.Name}/{box.Name}: {text.Content}");

            // The mark that invites her to go on lies in the same panel.
            var marks = box.Parent!.AllBelow<KeyNameCap>(inactiveToo: true).ConvertAll(static cap => cap.Object.Rect.Bounds.Grown(6));
            // Letter boxes are local to the text, so they are moved into world space before they
            // are held against the marks, which were grown by 6. Without letters or marks nothing
            // can touch.
            if (Enumerable.Range(0, text.VisibleCount).Select(place => text.CharBox(place).Transformed(box.LocalToWorld)).Any(letter => marks.Exists(letter.Overlaps)))
                tooLong.Add($"{box.Parent!.Name}/{box.Name} touches the mark: {text.Content}");
        }
    }

    [Fact]
    public void TheNameOnAnItemsCardKeepsOffItsOrnament()
    {
        using var e = Start().In(MailQuay);
        var heading = Templates.Make(Values.Read<Template>("hud/card"), Need("@ViewCanvas")).Need("Tips");
        var (name, ornament) = (heading.Need<Text>("Tips2"), heading.Need("Rule").Rect.Bounds);
        // The query is lazy and Write changes the one shared Text, so each name is measured right
        // after it is written. The last letter stands for the whole name, being on its lowest
        // line; Y grows upwards, so a bottom of 30 under an ornament's top of 32 touches. Empty
        // names are dropped first, or the index would be -1.
        var touched = from language in Enum.GetValues<GameLanguage>()
                      from item in DataConfigContainer.Tables.Item
                      let words = Write(language, item.Name)
                      where words != "" && name.CharBox(name.VisibleCount - 1).Transformed(name.Object.LocalToWorld).Min.Y < ornament.Max.Y
                      select words;
        Assert.Equal([], touched);

        string Write(GameLanguage language, int textId)
        {
            LocalizationManager.Instance.CurLanguage = language;
            return name.Content = LocalizationManager.Instance.GetCurLocal(textId);
        }
    }

    [Fact]
    public void EveryTemplateHoldsItsWordsInEveryLanguage()
    {
        using var e = Start().In(MailQuay);
        var (canvas, tooLong) = (Need("@ViewCanvas"), new List<string>());
        foreach (var file in ContentFiles.Current.Below("templates", ".xml").Where(file => !file.StartsWith("templates/Levels/")))
        {
            // Cuts the folder and the ending off: "templates/hud/card.xml" is read as "hud/card".
            var template = Values.Read<Template>(file["templates/".Length..^".xml".Length]);
            var made = Templates.Make(template, e.Make("""<object anchors="0 0 1 1" size="0 0" active="false"/>""", canvas));
            var labels = made.AllBelow<UILocalizer>(inactiveToo: true).Where(label => label.LocalizerID != 0 && label.Object.Get<SizeFitter>() is null).ToList();
            foreach (var language in Enum.GetValues<GameLanguage>())
            {
                LocalizationManager.Instance.CurLanguage = language;
                foreach (var label in labels)
                {
                    // A localizer may sit on an object without a Text; there is nothing to measure
                    // then.
                    if (label.Object.Get<Text>() is not { } text)
                        continue;
                    text.Content = LocalizationManager.Instance.GetCurLocal(label.LocalizerID);
                    if (text.PreferredHeight > label.Object.Rect.Height + text.Size / 2)
                        tooLong.Add($"{file}, {label.Object.Name}, {language}: {text.Content}");
                }
            }
            // Removed before the next file's turn, so that made templates do not pile up under the
            // canvas.
            made.Destroy();
        }
        Assert.True(tooLong is [], string.Join('\n', tooLong));
    }
}
