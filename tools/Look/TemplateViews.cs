/*
 * Shows a view by its template's name, for the "view" step when the name is no ViewType. A
 * template that the UIManager lists is left to the manager, which opens it by its type. Any other
 * is made below the manager's object, and the first known component found on it decides which call
 * makes it show. If none is found, the view stays as it was made.
 */
using Duskwharf.OlderViews;

namespace Duskwharf.Look;

/// <summary>Opens a view that is only a template, in the way in which each is asked to show.</summary>
internal static class TemplateViews
{
    /// <param name="words">The template, and what the view wants to know.</param>
    public static void Open(string[] words)
    {
        var (template, manager) = (Values.Read<Template>(words[0]), UIManager.Instance ?? throw new InvalidOperationException("No level is shown."));
        if (manager.AllUITemplates.Find(known => known.UIGo == template) is { } managed)
        {
            manager.OpenUI(managed.Type);
            return;
        }
        var view = Templates.Make(template, manager.Object);
        // Read as a number only for a ChapterUIManager, so other views ignore a third word. With
        // the template alone, that one opens as "Quit" with 0.
        var more = words.ElementAtOrDefault(2) ?? "0";
        if (view.Get<ChapterUIManager>() is { } chapters)
            chapters.OpenUI(Values.Read<ChapterUIType>(words.ElementAtOrDefault(1) ?? "Quit"), Values.Read<int>(more));
        else if (view.Get<GameOperationTipsView>() is { } tips)
            tips.Open();
        else if (view.Get<MyUserOperView>() is { } hud)
            Show(hud, words.ElementAtOrDefault(1));
        else if (view.Get<AchievementAcquireTips>() is { } medal)
            medal.OnAchievementAcquire(Values.Read<int>(words.ElementAtOrDefault(1) ?? "1"));
        else if (view.Get<MissionView>() is { } missions)
            missions.Later(0, MissionManager.Instance.OpenMissionView);
    }

    private static void Show(MyUserOperView hud, string? item)
    {
        if (item is null)
            hud.Later(0.2f, hud.OpenFunction);
        else
            hud.Show(isPlayTween: true, [MyUserOperView.OperCode.INQUIRYVIEW, Values.Read<int>(item), new List<int>()]);
    }
}
