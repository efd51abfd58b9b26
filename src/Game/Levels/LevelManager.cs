using Duskwharf.ChapterProcessUI;
using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Shows one level at a time. It is asked from behind the fade of <see cref="Global"/>, and always ends that fade.</summary>
public sealed class LevelManager : ASingleTonClass<LevelManager>
{
    private const int NoLevel = -1;

    // They show something that stands in the level, and go with it.
    private static readonly UIType[] viewsOfThings = [UIType.UI_TABLE, UIType.UI_LOCKELEVATOR, UIType.UI_OPTIONGROUP];

    private readonly Slot LoadTask = new();
    private SceneObject? holder;
    private SceneObject? NowLevel;
    private Action? askedMeanwhile;

    /// <summary>Writing it also writes the working state's level.</summary>
    public int LevelId
    {
        get;
        set
        {
            field = value;
            PlayerSys.Instance.Archive?.Player?.CurrentLevelID = value;
        }
    } = NoLevel;

    public Camera? MainCamera
    {
        get => Is.Alive(field) ? field : null;
        private set;
    }

    /// <summary>The first object named "StartPoint" that does not lie at the origin; else the origin.</summary>
    public static Vector3 FindStartPoint(SceneObject node) => node.Name == "StartPoint"
        ? node.Position
        : node.Children.Select(FindStartPoint).FirstOrDefault(found => found.Length() >= 1e-5f);

    public void Init()
    {
        holder = Audio.Place = new("LevelRoot");
        askedMeanwhile = null;
    }

    public SceneObject? GetNowLevel() => Is.Alive(NowLevel) ? NowLevel : null;

    public int GetNowLevelId() => LevelId;

    public void AddChild(SceneObject child) => child.SetParent(holder);

    /// <summary>During a load, the last such request is carried out when that load has ended.</summary>
    public void Show(int levelId, bool autoLoadRole, Vector3 startPosition)
    {
        if (LoadTask.Running)
            askedMeanwhile = () => Global.Init!.ChangeScene(levelId, autoLoadRole, startPosition);
        else
            LoadTask.Routine = Routines.Run(LoadMap(levelId, autoLoadRole, startPosition), holder);
    }

    public void Unload()
    {
        if (GetNowLevel() is not { } level)
            return;
        LevelId = NoLevel;
        Array.ForEach(viewsOfThings, static view => UIManager.Instance?.CloseUI(view));
        RoleManager.Instance?.GetRole()?.LeaveLevel(level);
        level.DestroyNow();
        (MainCamera, NowLevel) = (null, null);
    }

    /// <summary>The level outlasts a reset, and so does its manager. A load under way does not: it would push its events into the new game.</summary>
    public override ASingleTonClass ResetInstance()
    {
        LoadTask.Stop();
        askedMeanwhile = null;
        Audio.Backstage = null;
        LevelRoot.TransformWithDoor = LevelRoot.TransformWithDoorLoseControl = false;
        SingleTonManager.AddSingleTon(this);
        return this;
    }

    private static bool IsAboveGround(Vector2 place) => float.IsFinite(place.X) && float.IsFinite(place.Y)
        && Physics.Ray(place + Role.CenterToPivot.XY, -Vector2.UnitY, mask: Def.Mask.Ground | Def.Mask.Obstacle) is not null;

    private static void PlaceRole(SceneObject level, Vector3 position)
    {
        var isUnset = position.X == PlayerSys.InvalidPosX || position.Y == PlayerSys.InvalidPosY;
        if (!isUnset && !IsAboveGround(position.XY))
        {
            Log.Warning($"The saved place {position.XY} lies outside level {Instance.LevelId}; she starts at its entrance.");
            SaveNotice.Show(SaveTrouble.PlaceIsGone);
            isUnset = true;
        }
        isUnset |= level.AllBelow<NoPlaceToBegin>().Exists(danger => danger.Holds(position.XY));
        var role = RoleManager.Instance!.GetRole(isUnset ? FindStartPoint(level) : position);

        // As if she had climbed it just now: else she would fall through.
        if (level.AllBelow<Box>().Find(box => box.IsUnder(role)) is { } box)
            role.ClimbBox(box.OnBoxShowList, goesUp: true);
        EventDispatcher.TriggerEvent(GameEvent.Player.RoleFakeHide, -1);
        EventDispatcher.TriggerEvent(GameEvent.Camera.CameraImmediatelyMove);
    }

    private IEnumerator LoadMap(int levelId, bool autoLoadRole, Vector3 startPosition)
    {
        var row = DataConfigContainer.Tables.GetLevelByID(levelId);
        var loading = row is null ? null : Resources.LoadAsync<Template>("Levels/" + row.Resource);
        if (loading is not null)
            yield return loading;
        if (loading?.Result is not { } template)
        {
            GiveUp(row is null ? $"未找到相关配置表: level {levelId}" : $"没找到地图资源: level {levelId}, \"Levels/{row.Resource}\"");
            yield break;
        }

        EventDispatcher.TriggerEvent(GameEvent.Level.LevelLoadBegin);
        Unload();
        if (autoLoadRole)
        {
            EventDispatcher.TriggerEvent(GameEvent.Player.RoleFakeHide, 1);

            // Else she would stand at the entrance first, and what lies there would hear of it.
            LevelRoot.TransformWithDoor = true;
        }
        var level = Build(template, levelId);

        // In this frame the level's objects start up and take their states from the events.
        yield return null;
        if (autoLoadRole)
            PlaceRole(level, startPosition);

        // What still runs from the last time she came here goes on, and is not to be started twice.
        row!.TriggerEvents.FindAll(id => !EventTreeManager.Instance.IsFilterEvent(id)).ForEach(NewEventListener.Push);
        var story = PlayerSys.Instance.TakeStoryToCome();
        EventTreeManager.Instance.GoOn(story);
        yield return null;

        // All is as she has left it. What happens from now on is heard, though it is dark yet.
        Audio.Backstage = null;
        yield return Def.Time.SECOND_0_4;

        // In a talk that goes on, they look at each other again. By now he has taken his state, and looks where that has him look.
        level.AllBelow<NPCBase>().Find(npc => story?.TalkList.Exists(npc.BeginsWith) == true)?.MeetHer();

        // Not earlier: physics and the old level's own statics have only now let go of it. Nor later: its pictures go before
        // those of the new one are made, of which some may take a second and a third call.
        Resources.UnloadUnused();
        for (var i = 0; i < 3; i++)
        {
            MainCamera?.Prepare();
            yield return Def.Time.SECOND_0_2;
        }
        Announce(levelId);
    }

    private SceneObject Build(Template template, int levelId)
    {
        LevelId = levelId;
        var level = NowLevel = Audio.Backstage = Templates.Make(template);
        MainCamera = level.GetBelow<CameraControl>(inactiveToo: true)?.Camera;
        if (MainCamera is null)
            Log.Error($"The level \"{template.Path}\" has no camera rig.");
        else if (MovieScenesManager.IsInMovie)
            MainCamera.Enabled = false;
        level.SetParent(holder, keepWorld: false);
        holder!.Active = true;
        return level;
    }

    private void Announce(int levelId)
    {
        ChapterProcessViewManager.Instance?.ChangeLevelMask.Active = false;
        EventDispatcher.TriggerEvent(GameEvent.Level.LevelLoadedSuccessfully);
        EventDispatcher.TriggerEvent(GameEvent.Level.LevelLoadedSuccessfullyUI);
        FadeBack();
        SceneNameTip.Instance?.Show(levelId);
        PlayerSys.Instance.NoteLevelEntered(levelId);
        GoOnWithLastRequest();
    }

    private void GiveUp(string why)
    {
        Log.Error(why);
        if (LevelRoot.TransformWithDoorLoseControl)
            InputControl.PlayerLoseCtrl(false);
        LevelRoot.TransformWithDoor = LevelRoot.TransformWithDoorLoseControl = false;
        if (GetNowLevel() is null)
        {
            // There is nothing to fade back to.
            Main.Instance!.BackToStartScene();
            return;
        }
        ChapterProcessViewManager.Instance?.ChangeLevelMask.Active = false;
        FadeBack();
        GoOnWithLastRequest();
    }

    private static void FadeBack()
    {
        EventDispatcher.TriggerEvent(GameEvent.ItemSystem.OnItemSystemSetEnable, true);
        Global.Init!.ShowScene();
        MovieScenesManager.OnLevelLoaded();
    }

    private void GoOnWithLastRequest()
    {
        askedMeanwhile?.Invoke();
        askedMeanwhile = null;
    }
}
