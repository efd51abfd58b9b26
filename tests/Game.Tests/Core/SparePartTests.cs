/*
 * Puts many separate components and helpers to work one at a time, each with a short check of what
 * it does. Two dictionaries map a name to an action on a session, and the theories at the end take
 * their keys as cases. The entries of parts run in a bare session, and those of partsOfLevels in
 * the settled level MailQuay, where managers, puzzles and canvases are at hand. Each case opens
 * and disposes of its own session. An entry usually makes an object from template text, runs some
 * frames and reads the state.
 */
using Duskwharf.ExtensionX;
using Duskwharf.GameDef;
using Duskwharf.LevelEdit;
using Duskwharf.LittleGame.UI.Widget;
using Duskwharf.OlderViews;
using Duskwharf.ProtobufText;
using Duskwharf.Quorvane.Utility;
using SkiaSharp;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Core;

/// <summary>What stands ready for content that is still to come: each is placed here, and does its work.</summary>
public sealed class SparePartTests
{
    /// <summary>
    /// Two sprite paths that entries use as the normal and the pressed look, and an icon that is
    /// found by its bare name in the atlases.
    /// </summary>
    private const string Button = "ui/button", Pressed = "ui/button_pressed", Icon = "last_page";

    /// <summary>
    /// The key is the name that the test run shows for the case. An entry that is added here
    /// becomes a case of ItDoesItsWork by itself.
    /// </summary>
    private static readonly Dictionary<string, Action<HeadlessSession>> parts = new()
    {
        [nameof(BehaviourRefreasher)] = static e =>
        {
            var view = e.Make("""<object><VerticalLayout/><BehaviourRefreasher target="VerticalLayout"/></object>""");
            // The refresher switches its target off and on again, which is what makes a layout
            // arrange itself anew. Blinks reads that from frame to frame.
            Assert.Equal("off on", Blinks(e, view.Need<VerticalLayout>()));
        },
        [nameof(LayoutGroupRefresher)] = static e =>
        {
            var view = e.Make("<object><VerticalLayout/><LayoutGroupRefresher/></object>");
            // The first refresh has to be over before the object is switched, so that the blink
            // seen below comes from the second activation.
            e.Run(2);
            view.Active = false;
            view.Active = true;
            Assert.Equal("off on", Blinks(e, view.Need<VerticalLayout>()));
        },
        [nameof(UIGroupUpdate)] = static e =>
        {
            var view = e.Make("""<object size="100 100"><Canvas/><VerticalLayout/><UIGroupUpdate/><object name="Line" size="50 20"/></object>""");
            e.Run(2);
            var place = view.Need("Line").Position;
            // Only a new run of the layout can undo this move, so the line being back in its place
            // proves that the refresh happened.
            view.Need("Line").Position += new Vector3(0, 30, 0);
            e.Run(3);
            Assert.Equal(place, view.Need("Line").Position);
        },
        [nameof(Rotate)] = static e =>
        {
            var wheel = e.Make("""<object><Rotate rotation="10 -15 30"/></object>""");
            e.RunSeconds(2);
            // The third number is the turn in the plane, in degrees for each second: 30 * 2 = 60.
            // The small tolerance allows for adding it up frame by frame.
            Assert.Equal(60, wheel.Angle, 0.1);
        },
        [nameof(PixelCamera)] = static e =>
        {
            e.IsOneOfMany = false;
            var camera = e.Make("""<object><Camera isMain="true"/><PixelCamera/></object>""").Need<PixelCamera>();
            // The camera has nothing else in front of it, so any pixel that is not black must come
            // from this texture.
            camera.InputTexture = Resources.Load<Sprite>(Button)!.Texture;
            using var picture = e.Picture(192, 108);
            Assert.Contains(picture.Pixels, static pixel => pixel != SKColors.Black);
        },
        [nameof(ModelManager)] = static _ =>
        {
            var models = new ModelManager();
            // A model that was not registered gives null rather than a new one, and registering
            // the same type twice throws.
            Assert.Null(models.Get<Model>());
            models.Register<Model>();
            Assert.NotNull(models.Get<Model>());
            Assert.Throws<ArgumentException>(models.Register<Model>);
        },
        [nameof(OnScreenLog)] = static e =>
        {
            OnScreenLog.Show(true);
            // A line feed inside an entry becomes a blank, so each entry takes one line. The log
            // is heard too, without a call to Add.
            OnScreenLog.Add("two\nlines");
            Log.Info("and one more");
            e.Run(2);
            e.Picture(192, 108).Dispose();
            Assert.Contains(" two lines\n and one more\n", string.Concat(e.OverlayTexts));
            OnScreenLog.Show(false);
            // Hiding removes the object from the scene and does not just switch it off. This takes
            // frames, hence the run before the check.
            e.Run(2);
            Assert.Null(Scene.FindAny(nameof(OnScreenLog)));
        },
        [nameof(RoutineJoin)] = static e =>
        {
            var join = new RoutineJoin(e.Make("<object><Rotate/></object>").Need<Rotate>());
            join.StartSubtask(Waits(0.5f));
            join.StartSubtask(Waits(0.2f));
            var all = join.WaitForAll();
            // Half a second is about 30 frames. The two waits run side by side, so the longer one
            // decides; one after the other they would take about 42.
            Assert.InRange(e.RunUntil(() => all.Done), 29, 33);
        },
        [nameof(AutoExcuteBuilderDataFile)] = static e =>
        {
            using var folder = new TempFolder();
            var file = Path.Combine(folder.Path, "tables");
            File.WriteAllText(file, "one");
            // The time is set by hand, since two writes in quick succession could get the same
            // one.
            File.SetLastWriteTime(file, new(2000, 1, 1));
            var before = AutoExcuteBuilderDataFile.GetMD5HashFromFile(file);
            File.SetLastWriteTime(file, new(2000, 1, 2));
            // The content is the same and only the time of writing differs, so the hash has to
            // take in that time.
            Assert.NotEqual(before, AutoExcuteBuilderDataFile.GetMD5HashFromFile(file));
            // Throws accepts no derived type, so a missing file must come out as a plain
            // IOException and not as FileNotFoundException.
            Assert.Throws<IOException>(() => AutoExcuteBuilderDataFile.GetMD5HashFromFile(file + "?"));
        },
        [nameof(ClientConfig)] = static _ =>
        {
            var texts = new ClientConfig { LocalizationInfo = new() { LocalizationInfo = { new() { ID = 7, English = "Fog", ChineseSimplified = "雾" } } } };
            // DeepClone writes the object and reads it back, so the equal dumps show that the
            // nested list and both languages survive.
            Assert.Equal(Samples.Dump(texts), Samples.Dump(ProtoBuf.Serializer.DeepClone(texts)));
        },
        [nameof(TextNonBreakingSpace)] = static e =>
        {
            var text = e.Make("""<object size="60 20"><Canvas/><Text content="one two"/><TextNonBreakingSpace/></object>""").Need<Text>();
            e.Run(2);
            // The text is changed after the component has settled, which shows that it follows
            // later contents and not only the first one.
            text.Content = "three and four";
            e.Run(2);
            Assert.Equal("three\u00A0and\u00A0four", text.Content);
        },
        [nameof(ImageLocalizer)] = static e =>
        {
            // The atlases must be there first, as the localizer looks for the icon by its bare
            // name.
            e.Make("""<use template="ui/atlases"/>""");
            DataConfigContainer.Tables.LocalizationDefine.Add(new() { ID = 1, English = Icon });
            // The tables are written and read back in, so that the added row can also be found by
            // its ID.
            DataConfigContainer.AnalyzeConfig(TableFile.Write(DataConfigContainer.Tables));
            LocalizationManager.Instance.CurLanguage = GameLanguage.English;
            // For an image the text of the row is the name of a sprite, so the same localizer
            // serves both texts and pictures.
            Assert.Equal(Icon, e.Make("""<object><Image/><UILocalizer localizerID="1"/></object>""").Need<Image>().Sprite?.Name);
        },
        ["Binders"] = static e =>
        {
            e.Make("""<use template="ui/atlases"/>""");
            var view = e.Make("""<object size="99 20"><Canvas/><object name="a"><Image/></object><object name="b"><Text/><InputField/></object><Slider/></object>""");
            // The share is a property of object, so it can be given a value that no slider can
            // show.
            var (name, share) = (new BindableProperty<string>("gull"), new BindableProperty<object>(0.25f));
            name.AddBinder(new InputFieldBinder(view.Need<InputField>("b")));
            var slider = view.Need<Slider>();
            name.AddBinder(new SpriteBinder(view.Need<Image>("a")));
            name.AddBinder(new BorderBinder(view.Need<Image>("a")));
            // Adding the binder passes on the value that is already there, and so the slider gets
            // its 0.25 before any change.
            share.AddBinder(new SliderBinder(slider));
            (name.Value, share.Value) = (Icon, "no number");
            Assert.Equal(Icon, view.Need<InputField>("b").Text);
            // "no number" is ignored: the slider stays at 0.25 and nothing is thrown.
            Assert.Equal((Icon, 0.25f), (view.Need<Image>("a").Sprite?.Name, slider.Value));
        },
        [nameof(SpritePackage)] = static e =>
        {
            var package = e.Make($"""<object><SpritePackage><iconPackage><item>{Button}</item><item>{Pressed}</item></iconPackage></SpritePackage></object>""").Need<SpritePackage>();
            // The package lists whole paths but is asked for the last part alone, so
            // ui/button_pressed is found as button_pressed. An unknown name gives null.
            Assert.Equal((true, false), (package.GetSprite("button_pressed") is not null, package.GetSprite("gull") is not null));
            // The manager also answers null for a name that no atlas or package has.
            Assert.Null(SpriteManager.Instance.GetSprite("gull"));
        },
        [nameof(AudioPackage)] = static e =>
        {
            var package = e.Make("""<object><AudioPackage><audioPackages><item>ui_focus</item></audioPackages></AudioPackage></object>""").Need<AudioPackage>();
            // Sounds behave as the sprites do: a listed name gives the clip, and an unknown one
            // null, here and from the loader below.
            Assert.Equal((true, false), (package.GetAudipClip("ui_focus") is not null, package.GetAudipClip("gull") is not null));
            Assert.Null(AudioClipLoader.Instance.GetAudioClip("gull"));
        },
        [nameof(CollectFingerprintSliderSlider)] = static e =>
        {
            var light = e.Make("""<object><CollectFingerprintSliderSlider length="4" value="0.5"/></object>""");
            e.Step();
            // The share is taken of the length, 0.5 * 4 = 2, and goes into the height within the
            // parent. It is applied in a frame, hence the step.
            Assert.Equal(2, light.LocalPosition.Y);
        },
        [nameof(InquiryNavigation)] = static e =>
        {
            // Near is at a distance of 2.5 but well off to the side, and straight is at 2.6 right
            // ahead. The one at -1, 0 is the nearest of all and lies behind.
            var (from, near, straight, far) = (At(e, 0, 0), At(e, 2, 1.5f), At(e, 2.6f, 0), At(e, 9, 0));
            List<Rotate> all = [far, from, near, straight, At(e, -1, 0)];
            // Direction weighs against distance: straight wins over near, which is a little
            // closer, and over far, which is just as straight.
            Assert.Same(straight, InquiryNavigation.Towards(from, all, Vector2.UnitX));
            Assert.Same(near, InquiryNavigation.Towards(from, all, Vector2.UnitY));
            // Nothing lies below, so there is no target, and the nearest one elsewhere is not
            // taken instead.
            Assert.Null(InquiryNavigation.Towards(from, all, -Vector2.UnitY));
        },
        [nameof(FileRecorder)] = static _ =>
        {
            using var folder = new TempFolder();
            var file = Path.Combine(folder.Path, "notes");
            FileRecorder.WriteInfo(file, "one ");
            // Writing null adds nothing and does not throw. The other two calls add to the end of
            // the file and do not replace it.
            FileRecorder.WriteInfo(file, null);
            FileRecorder.WriteInfo(file, "two");
            Assert.Equal("one two", File.ReadAllText(file));
        },
        ["Input plans"] = static e =>
        {
            // Three readers of the same devices, one each for films, the inquiry and puzzles,
            // asked after the same steps.
            var (film, bag, puzzle) = (new MovieSceneInput(), new InquiryInput(), new CLittleGameInput());
            e.Keys.Press("e");
            e.Step();
            Assert.Equal((true, true, true), (film.GetSubmitKeyDown_Movie(), puzzle.AKeyInputDownInUI(), puzzle.AKeyInputMoveInUI()));
            // Press holds the key down and lets it go within one step, so down and up are both
            // true here. The mouse below is pressed and released in separate steps, so they come
            // apart.
            Assert.True(puzzle.AKeyInputUpInUI());
            e.Mouse.Down();
            e.Step();
            Assert.Equal((true, false), (puzzle.AKeyInputDownInUI(), puzzle.AKeyInputUpInUI()));
            e.Mouse.Up();
            e.Step();
            // Releasing the button is an up and no longer a move.
            Assert.Equal((true, false), (puzzle.AKeyInputUpInUI(), puzzle.AKeyInputMoveInUI()));
            e.Keys.Press("escape");
            e.Step();
            Assert.Equal((true, true), (puzzle.BKeyInputDownInUI(), bag.BKeyInputDownInInquiry()));
        },
        [nameof(LevelEvent)] = static _ =>
        {
            var (ride, heard) = (new LevelEvent(), "");
            ride.OnStart += () => heard += "start ";
            ride.OnOver += () => heard += "over";
            ride.Start();
            // Stop raises neither of the two events. Had it raised OnOver, the text would end in
            // "overover".
            ride.Stop();
            ride.Over();
            Assert.Equal("start over", heard);
        },
        [nameof(TipCamera)] = static e =>
        {
            e.Make("""<object><Camera isMain="true" viewHalfHeight="3"/></object>""");
            var tips = e.Make("<object><Camera/><TipCamera/></object>").Need<Camera>();
            e.Step();
            // The tip camera takes over the main camera's half height of 3, though it was given
            // none itself, and draws one layer. Clear is null.
            Assert.Equal((3f, Layers.Mask("OperationTip"), true), (tips.ViewHalfHeight, tips.Layers, tips.Clear is null));
        },
        ["Tablets"] = static e =>
        {
            var view = e.Make("""<object><Canvas/><CanvasScaler/><CanvasScalerAdapter/><CanvasAdapter/><PreLoadView/></object>""").Need<CanvasScaler>();
            // Two components want to set the view here. The 9 meant for a tablet is not taken, and
            // the standard height of 540 turns the 3 into 6.
            var camera = e.Make("""<object><Camera viewHalfHeight="3"/><IPadCameraResizer cameraSizeOfIPad="9"/><ImageTextCameraAdapter _StandardScreenHeight="540"/></object>""").Need<Camera>();
            e.Step();
            Assert.Equal((1f, Screen.Size, 6f), (view.Match, view.ReferenceSize, camera.ViewHalfHeight));
        },
        [nameof(NotchScreenAdapter)] = static e =>
        {
            var bar = e.Make("""<object><Canvas/><object pos="40 0" size="10 10"><NotchScreenAdapter offset="30"/></object></object>""").GetBelow<NotchScreenAdapter>()!;
            e.Step();
            bar.NotchAdapt();
            bar.NormalAdapt();
            // Going back from the notch must restore the 40 from the template, and not leave the
            // offset of 30 or fall to zero.
            Assert.Equal(40, bar.Object.Rect.AnchoredPosition.X);
        },
        [nameof(UIHeightAdapter)] = static e =>
        {
            var view = e.Make("""<object><Canvas/><UIHeightAdapter adaptRT="a" targetRT="b"/><object name="a" size="1 1"/><object name="b" size="70 30"/></object>""");
            e.Step();
            // The size goes from the target to the adapted one: a was 1 by 1 and gets the 70 by 30
            // of b.
            Assert.Equal(new Vector2(70, 30), view.Need("a").Rect.SizeDelta);
        },
        [nameof(OperationTipPositionAdapter)] = static e =>
        {
            var tip = e.Make("""<object><Canvas/><object size="300 40"><OperationTipPositionAdapter offsetToScreenRightSide="20" offsetToScreenBottom="10"/></object></object>""").GetBelow<OperationTipPositionAdapter>()!;
            e.Step();
            // The offsets count from the lower right corner of the screen, whatever its width, and
            // the tip's own size of 300 by 40 does not enter.
            Assert.Equal(new Vector2(Screen.Width - 20, 10), tip.Object.Position.XY);
        },
        [nameof(OperTipShowHideListener)] = static e =>
        {
            var tips = e.Make("<object><OperTipShowHideListener/></object>");
            // One step lets the listener register before the events are raised.
            e.Step();
            EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnDialogViewOpen);
            Assert.False(tips.Active);
            // The object is switched off by now and must still hear this event, so its handlers
            // may not be removed when it is merely inactive.
            EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnDialogViewClose);
            Assert.True(tips.Active);
        },
        [nameof(GameLoadingProgressBar)] = static e =>
        {
            var bar = e.Make("""<object><Canvas/><GameLoadingProgressBar progress="a" percent="b"/><object name="a"><Image/></object><object name="b"><Text/></object></object>""").Need<GameLoadingProgressBar>();
            // No frame runs between this call and the check, so what is compared is the state just
            // after it: the bar at 0.4 and the text at 0%.
            bar.SetProgress(0.4f);
            Assert.Equal((0.4f, "0%"), (bar.Progress.Fill, bar.Percent.Content));
        },
        [nameof(GUIHelp)] = static e =>
        {
            // The template lives in the session only. Its object is called x, yet the made one
            // must carry the name of the template.
            e.AddFile("templates/UI/sign.xml", """<template><object name="x" size="80 80"><Canvas/><Image/></object></template>""");
            Assert.Null(GUIHelp.CreateUIElement("gull"));
            var (sign, clicks) = (GUIHelp.CreateUIElement("sign")!, 0);
            GUIHelp.AddEventTrigger(sign, UiEvent.PointerClick, _ => clicks += 10);
            // A second handler for the same kind of event replaces the first, so one click gives 1
            // and not 11.
            GUIHelp.AddEventTrigger(sign, UiEvent.PointerClick, _ => clicks++);
            e.Click(sign);
            Assert.Equal(("sign", 1), (sign.Name, clicks));
        },
        [nameof(Custom2DButton)] = static e =>
        {
            var button = e.Make($"""<object><SpriteRenderer/><BoxShape area="true" size="2 2"/><Custom2DButton targetGraphic="." normalStateSprite="{Button}" pressedStateSprite="{Pressed}"/></object>""").Need<Custom2DButton>();
            var clicks = 0;
            button.OnclickAction = () => clicks++;
            // The button does not look at the pointer data, so null will do here.
            button.OnPointerDown(null!);
            Assert.Equal("button_pressed", button.TargetGraphic.Sprite?.Name);
            button.OnPointerUp(null!);
            // Without control, letting go no longer counts as a click. The count stays at 1 from
            // the first release, and the look returns to Focus.
            button.IsLoseControl = true;
            button.OnPointerUp(null!);
            Assert.Equal((1, ThreeSpriteButton.State.Focus), (clicks, button.CurrentState));
        },
        [nameof(UtensilArrowTip)] = static e =>
        {
            var arrow = e.Make($"""<object><SpriteRenderer/><UtensilArrowTip targetGraphic="." selectSprite="{Button}" qTESprite="{Pressed}"/></object>""").Need<UtensilArrowTip>();
            // Each of the two states puts its own sprite on the target, and going back to the
            // first shows that the change can be undone.
            arrow.OnStatusIntoQTE();
            Assert.Equal("button_pressed", arrow.TargetGraphic.Sprite?.Name);
            arrow.OnStatusIntoSelect();
            Assert.Equal("button", arrow.TargetGraphic.Sprite?.Name);
        },
        [nameof(UnknownMatcher)] = static _ => Assert.Equal(TokenType.Unknown, new UnknownMatcher().Match(new("?")).Type),
    };

    /// <summary>
    /// These need a running level: its managers, the game's tables, a canvas for views or a puzzle
    /// that can be opened. Its keys are the cases of ItDoesItsWorkInALevel.
    /// </summary>
    private static readonly Dictionary<string, Action<HeadlessSession>> partsOfLevels = new()
    {
        [nameof(Mechanicalplatform)] = static e =>
        {
            var platform = e.Place("""<object><Mechanicalplatform ownNumber="77"/></object>""").Need<Mechanicalplatform>();
            var models = new LevelObjectModelManager();
            var (first, second) = (new LevelObjectModel(), new LevelObjectModel());
            models.AddModel(platform.MyLevelObjectID, first);
            // The second model has the same ID and must neither replace the first nor throw.
            models.AddModel(platform.MyLevelObjectID, second);
            // The ID is built anew from level and number, so it is found by value and not by
            // reference.
            Assert.Same(first, models.GetModelByID(new(MailQuay, 77)));
            // Init empties the manager, and models that were added before it are gone.
            models.Init();
            Assert.Null(models.GetModelByID(platform.MyLevelObjectID));
        },
        [nameof(RepairPlatformLevelRoot)] = static e =>
            Assert.Same(LevelManager.Instance.GetNowLevel()!.GetBelow<LevelRoot>(), e.Place("<object><RepairPlatformLevelRoot/></object>").Need<RepairPlatformLevelRoot>().LevelRoot),
        [nameof(PushBoxAudioAnimEvent)] = static e =>
        {
            // The number of sounds is noted first, since the level has played some of its own.
            var (clip, before) = (e.Place("<object><PushBoxAudioAnimEvent/></object>").Need<PushBoxAudioAnimEvent>(), e.Sounds.Count);
            clip.StartPushBoxAudio();
            e.Run(1);
            clip.StopPushBoxAudio();
            // One more sound in all: starting plays it, and stopping does not play another.
            Assert.Equal(before + 1, e.Sounds.Count);
        },
        [nameof(MissionCleaner)] = static e =>
        {
            // The mission has to be under way before the cleaner appears, as the cleaner works
            // when it starts.
            MissionManager.Instance.AddMission(11010004);
            e.Place("""<object><MissionCleaner deleteMissionIds="11010004"/></object>""");
            // The cleaner completes the mission rather than dropping it, so whatever waits for its
            // end can go on.
            e.Run(2);
            Assert.True(MissionModel.Instance.IsComplate(11010004));
        },
        [nameof(AchievementAcquireTips)] = static e =>
        {
            var tips = Open("older/achievement_tip").Need<AchievementAcquireTips>();
            tips.OnAchievementAcquire(9);
            Assert.Equal((true, LocalizationManager.Instance.GetCurLocal(DataConfigContainer.Tables.GetAchievementAPIByID(9)!.Title)), (tips.ViewAnimator.Object.Active, tips.TextAchievementTitle.Content));
            // The tip has to put itself away. If it stayed, this wait would not come to its end.
            e.RunUntil(() => !tips.ViewAnimator.Object.Active);
        },
        [nameof(HeldItemsView)] = static e =>
        {
            // The item is gained before the view opens, so the list has to be filled from what is
            // already held.
            ItemModel.Instance.GainItem(11010001, 1);
            var list = Open("older/held_items");
            e.Run(3);
            Assert.Contains(list.AllBelow<Text>(), static text => text.Content == LocalizationManager.Instance.GetCurLocal(DataConfigContainer.Tables.GetItemByID(11010001)!.Name));
        },
        [nameof(DialogHandle)] = static _ =>
        {
            // A line with a text, exactly one follower and no choice, so NextDialog has a single
            // way to go. It is looked up in the tables and not fixed by ID.
            var (heard, line) = (new List<string>(), DataConfigContainer.Tables.Dialog.First(static line => line is { Text: not 0, NextId: [_], IsChoose: false }));
            EventDispatcher.RegEventListener<string, bool>(GameEvent.DialogSystem.OnDialogViewSetText, (text, _) => heard.Add(text));
            Assert.True(DialogHandle.Instance.Dialog(line.ID) && DialogHandle.Instance.NextDialog());
            // Both texts have to be heard in the language in use, in their order and once each.
            Assert.Equal(new[] { line.Text, DataConfigContainer.Tables.GetDialogByID(line.NextId[0])!.Text }.Select(LocalizationManager.Instance.GetCurLocal), heard);
        },
        [nameof(GameQuitView)] = static e =>
        {
            LittleGameManager.Instance.OpenGame(12003300);
            e.UntilPuzzle();
            // The question is laid in a holder that fills the puzzle's own object, so it finds the
            // puzzle among its parents.
            var question = Open("older/quit_question", e.Make("""<object anchors="0 0 1 1" size="0 0"/>""", Need("StationRoutes(Clone)")));
            e.Run(3);
            // The button is looked for by its path first, and else taken as the second of the two.
            e.Click(question.Find("Panel/No") ?? question.AllBelow<QuitViewButton>()[1].Object);
            Assert.False(question.Active);
            e.Run(5);
            // The answer no closes the question and leaves the puzzle running. The few frames
            // before this would show a late ending.
            Assert.NotNull(LittleGameViewEx.Instance!.Playing);
            // The first question has been closed, so a new one is opened for the answer that ends
            // the puzzle.
            question = Open("older/quit_question", e.Make("""<object anchors="0 0 1 1" size="0 0"/>""", Need("StationRoutes(Clone)")));
            e.Run(3);
            e.Click(question.AllBelow<QuitViewButton>()[0].Object);
            e.RunUntil(static () => LittleGameViewEx.Instance.Playing is null);
        },
        [nameof(BtnExitLittleGame)] = static e =>
        {
            LittleGameManager.Instance.OpenGame(12003300);
            e.UntilPuzzle();
            var button = e.Make($"""<object><SpriteRenderer sprite="{Button}"/><BtnExitLittleGame _pressSprite="{Pressed}"/></object>""").Need<BtnExitLittleGame>();
            button.OnPointerDown(null!);
            // Pressing changes the look alone. The puzzle ends only with the click that follows.
            Assert.Equal("button_pressed", button.Object.Need<SpriteRenderer>().Sprite?.Name);
            button.OnPointerClick(null!);
            e.RunUntil(static () => LittleGameViewEx.Instance!.Playing is null);
        },
        [nameof(PS4VideoTester)] = static e =>
        {
            e.Make("<object><PS4VideoTester/></object>");
            // The film's stage comes up some time after the component starts, so this waits for it
            // by its path in the scene.
            e.UntilShown("Films/Player/Stage");
        },
        [nameof(GearDetailView)] = static e =>
        {
            var view = e.Make($"""
                <object><Canvas/><GearDetailView textGearTitle="a" textGearDescription="b" picture="c" closeButton="d"/><object name="a"><Text/></object><object name="b"><Text/></object>
                  <object name="c"><Image/></object><object name="d"><Image/><CustomUIButton targetGraphic="."/></object></object>
                """).Need<GearDetailView>();
            view.SetDeatil(DataConfigContainer.Tables.GearInfo[0]);
            var english = view.TextGearTitle.Content;
            // The language changes while the view is open and SetDeatil is not called again, so
            // the view has to renew its texts by itself.
            LocalizationManager.Instance.CurLanguage = GameLanguage.German;
            e.Run(2);
            Assert.True(english != "" && view.TextGearTitle.Content != english && view.Picture.Sprite is not null);
            // The action is called directly, which needs neither a layout nor a pointer.
            view.CloseButton.OnclickAction!();
            Assert.False(view.Object.Active);
        },
        [nameof(ImageTextFileInfoView)] = static e =>
        {
            var page = e.Make("""
                <object><Canvas/><ImageTextFileInfoView viewTransform="." contentTransform="a" textFileName="a" textFileInfo="b" imageIcon="c"/><object name="a"><Text/></object>
                  <object name="b"><Text/></object><object name="c"><Image/></object></object>
                """).Need<ImageTextFileInfoView>();
            // Nobody has been met in this session yet, so the record is asked for with isCreate.
            page.Open(HistoryModel.Instance.GetNpcInfoById(11000005, isCreate: true)!);
            Assert.True(page.TextFileName.Content != "" && page.ImageIcon.Sprite is not null);
        },
        ["The lens"] = static e =>
        {
            var screen = InquirySystemManager.Instance!;
            screen.OpenInquiryByID(11067000);
            e.RunSeconds(1);
            // Opening lines may stand before the inquiry can be played. They are pressed away, for
            // 30 presses or about 6 seconds at most, so a screen that hangs fails below and does
            // not run for ever.
            for (var presses = 0; presses < 30 && !screen.IsPlayable; presses++)
                e.Press("e").RunSeconds(0.2);
            Assert.Same(screen.GameCursor, e.Make("<object><InquiryCursorToucher/></object>", screen.GameCursor.Object).Need<InquiryCursorToucher>().Cursor);

            // The whole lens, and not its middle alone.
            screen.GameCursor.Object.Add<CircleShape>().Area = true;
            // A spot with a circle of its own, put under the inquiry view, since that view keeps
            // the list of what the lens touches.
            var spot = e.Make("""<object><ClewAreaTrigger/><ValidDetectAreaTrigger/><CircleShape area="true" radius="0.1"/></object>""", screen.UnderwayInquiryView!.Object);
            spot.Position = screen.GameCursor.Object.Position;
            e.Run(5);
            // Lying under the lens puts the spot into the list once. Moving it 50 units away must
            // take it out again, without anything being destroyed.
            Assert.Equal([spot.Need<ValidDetectAreaTrigger>()], screen.UnderwayInquiryView.DetectabletList);
            spot.Position += new Vector3(50, 0, 0);
            e.Run(5);
            Assert.Empty(screen.UnderwayInquiryView.DetectabletList);

            var guide = e.Make($"""<object><Canvas/><Image/><InquirySystemGuideButton targetGraphic="." normalSprite="{Button}" highlightedSprite="{Pressed}"/></object>""").Need<InquirySystemGuideButton>();
            guide.OnPointerDown(null!);
            Assert.Equal("button_pressed", guide.TargetGraphic.Sprite?.Name);
            guide.OnPointerUp(null!);
            // The press shows the other sprite, and letting go opens a page over the inquiry.
            Assert.True(screen.IsUIOpened);
        },
        [nameof(VituralQTEButton)] = static e =>
        {
            // The component is added to the touch button's template from outside and uses the
            // animator that comes with it.
            var button = e.Make("""<object><Canvas/><use template="touch/button"><VituralQTEButton targetAnimPlayer="."/></use></object>""").GetBelow<VituralQTEButton>()!;
            button.OnPointerDown(null!);
            e.Step();
            // The animator changes state in a frame, so each pointer call needs a step before the
            // state can be read.
            Assert.True(button.TargetAnimPlayer!.IsIn("P1"));
            button.OnPointerUp(null!);
            e.Step();
            Assert.True(button.TargetAnimPlayer.IsIn("Def"));
        },
        [nameof(DrawingItem)] = static e =>
        {
            ItemModel.Instance.GainItem(11010001, 2);
            var item = e.Make("""
                <object><Canvas/><DrawingItem/><DrawingButton/><DrawingOption itemID="11010001"/><object name="Icon"><Image/></object><object name="Count"><Text/></object><object name="Eff"><CanvasGroup/></object></object>
                """).Need<DrawingItem>();
            item.SetItem(DataConfigContainer.Tables.GetItemByID(11010001));
            // Both of the two held are in use, so the count shows 2 - 2 = 0 and the icon fades to
            // half.
            item.Occupy = 2;
            Assert.Equal(("0", 0.5f), (item.Object.Need<Text>("Count").Content, item.Object.Need<Image>("Icon").Color.A));
            var (option, told) = (item.Object.Need<DrawingOption>(), "");
            option.onSelect += _ => told += "select ";
            option.onClick += _ => told += "click";
            option.Select();
            option.OnClick();
            // Select and OnClick each raise their own event once. A click that also selected would
            // add a second "select".
            Assert.Equal("select click", told);
        },
        [nameof(CellaretGrid)] = static e =>
        {
            // The cell asks for the puzzle that it belongs to, so one with such a game has to be
            // open.
            LittleGameManager.Instance.OpenGame(12004700);
            e.UntilPuzzle();
            var cell = e.Make($"""
                <object><SpriteRenderer/><CellaretGrid gridSpriteRenderer="." wineSpriteRenderer="Bottle" focusSprite="{Pressed}"/><object name="Bottle" active="false"><SpriteRenderer/></object></object>
                """).Need<CellaretGrid>();
            cell.Initialize(Shown<PlaceWinebottleGame>().Single(), new() { PlacedItemID = 12004741, IsFixed = true });
            // The status decides the sprite of the cell, and the bottle is drawn by a renderer of
            // its own that starts out inactive.
            cell.GridStatus = CellaretGrid.Status.Focus;
            Assert.Equal((12004741, true, true), (cell.PlacedWineID, cell.IsFixed, cell.WineSpriteRenderer is { Sprite: not null, Object.Active: true }));
            Assert.Equal("button_pressed", cell.GridSpriteRenderer.Sprite?.Name);
            // Taking the bottle away hides its renderer but leaves the cell. The assignment alone
            // does it, without a frame.
            cell.PlacedWineID = WineCellRecord.WINE_UNPLACED;
            Assert.False(cell.WineSpriteRenderer.Object.Active);
        },
        [nameof(IntensityEventInfo)] = static e =>
        {
            const int Told = 11134032;
            LittleGameManager.Instance.OpenGame(12006250);
            e.UntilPuzzle();
            // Each dial gets the same event at its correct strength, so solving the puzzle has to
            // pass those marks.
            foreach (var dial in Shown<NumberDialIndicator>())
                dial.IntensityEventConfig.Add(new() { ShaftIntensity = dial.CorrectIntensity, EventInfo = [Told] });
            e.Solve(Solution.Of(12006250));
            // A range, because dials may reach their mark in different ways. Fewer than 2 would
            // mean that a dial stayed silent, and more than 4 that the event is repeated while a
            // dial rests there.
            Assert.InRange(Triggers(Told), 2, 4);
        },
        [nameof(WineBottleItemView)] = static e =>
        {
            var view = e.Make($"""
                <object><Canvas/><Image/><Animator controller="puzzles/hand_model/slot_moves"/>
                  <WineBottleItemView viewAnimator="." arrowTipGO="Arrow" iconGraphic="Icon" borderGraphic="." spriteNormal="{Button}" spriteSelect="{Pressed}" itemInfo="Info"/>
                  <object name="Arrow" active="false"/><object name="Icon"><Image/></object>
                  <object name="Info" active="false"><ItemInfoAdapter textItemName="Name" imageTextNameBg="Name/Back"/><object name="Name"><Text/><object name="Back"><Image/></object></object></object></object>
                """).Need<WineBottleItemView>();
            view.Initialize(DataConfigContainer.Tables.GetItemByID(11010001));
            view.ViewStatus = WineBottleItemView.Status.Focus;
            // Focus changes the border and shows the arrow, which the template has switched off.
            // The icon comes from the item's row.
            Assert.Equal(("button_pressed", true, true), (view.BorderGraphic.Sprite?.Name, view.ArrowTipGO.Active, view.IconGraphic.Sprite is not null));
            // An empty place is given as null and hides the whole view.
            view.Initialize(null);
            Assert.False(view.Object.Active);
        },
    };

    /// <summary>
    /// Only the names are handed to xunit, which can show them and run one alone. The actions are
    /// looked up when the case runs.
    /// </summary>
    public static TheoryData<string> Parts => [.. parts.Keys];

    public static TheoryData<string> PartsOfLevels => [.. partsOfLevels.Keys];

    [Theory]
    [MemberData(nameof(Parts))]
    public void ItDoesItsWork(string part)
    {
        using var e = Bare();
        parts[part](e);
    }

    [Theory]
    [MemberData(nameof(PartsOfLevels))]
    public void ItDoesItsWorkInALevel(string part)
    {
        // The level is entered and settled before the entry runs, so what its opening sets off
        // does not mix with the check.
        using var e = Start().In(MailQuay).Settle();
        partsOfLevels[part](e);
    }

    /// <summary>
    /// Views go under the canvas that the level keeps for them, unless the entry needs them below
    /// something else.
    /// </summary>
    private static SceneObject Open(string view, SceneObject? parent = null) => Templates.Make(Values.Read<Template>(view), parent ?? Need("@ViewCanvas"));

    /// <summary>
    /// Invariant formatting writes 1.5 with a point on a machine whose language uses a comma, which
    /// the template could not read.
    /// </summary>
    private static Rotate At(HeadlessSession e, float x, float y) => e.Make(FormattableString.Invariant($"""<object pos="{x} {y}"><Rotate/></object>""")).Need<Rotate>();

    /// <summary>
    /// Notes whether the layout is enabled over four frames, the first before any step. Equal looks
    /// in a row are noted once, and those that are on before the first off are dropped. On, off,
    /// on, on gives "off on", and a layout that is not touched gives an empty text.
    /// </summary>
    private static string Blinks(HeadlessSession e, Component layout)
    {
        var seen = new List<string>();
        for (var frame = 0; frame < 4; frame++, e.Step())
        {
            var now = layout.Enabled ? "on" : "off";
            if (seen.LastOrDefault() != now)
                seen.Add(now);
        }
        return string.Join(' ', seen.SkipWhile(static look => look == "on"));
    }

    private static IEnumerator Waits(float seconds)
    {
        yield return Wait.Seconds(seconds);
    }

    /// <summary>
    /// A type that nothing else registers, so the manager is sure to start without it.
    /// </summary>
    private sealed class Model : BaseModel;
}
