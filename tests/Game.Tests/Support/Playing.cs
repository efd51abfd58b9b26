namespace Duskwharf.Tests.Support;

/// <summary>Plays the real game, with its real content, as far as a test needs it.</summary>
internal static class Playing
{
    public const int MailQuay = 1101, HarbourOffice = 1102, KnuckleLight = 1103, TramStreet = 1104, DryAnchor = 1105, CraneYard = 1106;
    public const int PowerHouse = 1107, FurnaceRow = 1108, ThePipes = 1109, HornHouse = 1110, Pharmacy = 1111, Museum = 1112;
    public const int OldQuay = 1113, StrongRoom = 1114, OutsideTheLight = 1115, FairStore = 1116;

    public static TheoryData<int> AllLevels
    {
        get
        {
            using var world = Bare();
            return [.. DataConfigContainer.Tables.Level.Select(static row => row.ID)];
        }
    }

    public static Role Ida => RoleManager.Instance!.GetRole()!;

    public static HeadlessSession Start(TempFolder? data = null) => Watch(Engine.Headless(GameSetup.Options with { DataFolder = data?.Path }));

    /// <summary>For a finger on a touch screen, which has neither keys nor a second button.</summary>
    public static HeadlessSession Start(Controls controls, TempFolder? data = null)
    {
        var isTouched = controls is Controls.Gestures or Controls.Taps or Controls.Buttons;
        var options = GameSetup.Options with { DataFolder = data?.Path, Platform = isTouched ? DevicePlatform.Android : DevicePlatform.Windows };
        return Watch(Engine.Headless(options)).By(controls);
    }

    /// <summary>A world with the tables and an empty save file, and no scene.</summary>
    public static HeadlessSession Bare(TempFolder? data = null)
    {
        var e = Watch(Engine.Headless(GameSetup.Options with { FirstScene = null, DataFolder = data?.Path }));
        DataConfigContainer.LoadAllConfig();
        ArchiveManager.Instance.InitArchiveSystem();
        ArchiveManager.Instance.LoadArchive();
        return e.UntilSaved();
    }

    /// <summary>Adds events to the game's own.</summary>
    public static void AddRows(params EventExDefine[] rows)
    {
        DataConfigContainer.Tables.EventEx.AddRange(rows);
        DataConfigContainer.AnalyzeConfig(TableFile.Write(DataConfigContainer.Tables));
    }

    /// <summary>Whatever an event can open is open from now on. What is pushed takes its time, and nothing comes of it.</summary>
    public static void OpenAll()
    {
        var rows = DataConfigContainer.Tables.EventEx.ConvertAll(static row => new EventExDefine { ID = row.ID, InitState = EventState.Activity, TriggerWaitTime = 5 });
        DataConfigContainer.Tables.EventEx.Clear();
        AddRows([.. rows]);
    }

    /// <summary>For tests that only need another level: nothing is staged on arriving in the light.</summary>
    public static void LeaveOutTheMovie() => DataConfigContainer.Tables.GetLevelByID(KnuckleLight)!.TriggerEvents.Clear();

    public static int Triggers(int evtId) => EventModel.Instance.GetEventTriggerCount(evtId);

    public static SceneObject Need(string path) => Scene.FindAny(path) ?? throw new ArgumentException($"There is no \"{path}\".");

    public static bool IsShown(string path) => Scene.FindAny(path) is { ActiveInScene: true };

    /// <summary>All of that kind on active objects.</summary>
    public static IEnumerable<T> Shown<T>()
        where T : Component =>
        Scenes.Loaded.SelectMany(static scene => scene.Roots).Where(static root => root.Active).SelectMany(static root => root.AllBelow<T>(enabledOnly: true));

    public static string TextAt(string path) => Need(path).Need<Text>().Content;

    /// <summary>The names of the objects that wear the focus ring.</summary>
    public static string[] Focused(string below) =>
        [.. Need(below).AllBelow<Image>().Where(image => image.Object.Name == "FocusGO").Select(ring => ring.Object.Parent!.Name)];

    /// <summary>A game that ends with an error in its log fails the test, unless the test has taken that error.</summary>
    public static HeadlessSession Watch(HeadlessSession game)
    {
        FailureWatch.Begin();
        game.IsOneOfMany = true;
        game.Ended += () =>
        {
            var traces = game.Log.Failures.Select(entry => entry.Trace).ToList();
            var errors = game.Errors();
            if (errors is not [])
                Assert.Fail(string.Join('\n', ["The log has errors:", .. errors, "Thrown last:", .. FailureWatch.Thrown, .. traces]));
        };
        return game;
    }

    extension(HeadlessSession e)
    {
        /// <summary>Runs a frame, and says whether it has made no garbage on this thread. The runtime itself takes a buffer in one of thousands: count them.</summary>
        public bool StepsCleanly()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            e.Step();
            return GC.GetAllocatedBytesForCurrentThread() == before;
        }

        /// <summary>Takes what has been logged as wrong since the last call.</summary>
        public string[] Errors()
        {
            string[] errors = [.. e.Log.Entries.Where(Shortcuts.IsFault).Select(entry => entry.Text)];
            e.Log.Entries.RemoveAll(entry => entry.IsFailure);
            return errors;
        }

        /// <summary>What it is played with from now on.</summary>
        public HeadlessSession By(Controls controls)
        {
            Player.Give(e, controls);
            return e;
        }

        /// <summary>The same, with nothing but what is written there to go by: on this keyboard, hardly a letter is where a test would look for it.</summary>
        public HeadlessSession ReadAsAStranger(Controls controls)
        {
            const string Dvorak = "AXJE.UIDCHTNMBRL'POYGK,QF;";
            e.By(controls).Keys.Print(Dvorak);

            // So that the prompts know of it.
            if (controls == Controls.Pad)
                Player.Of(e).Press("LeftStick");
            return e;
        }

        public HeadlessSession Press(params string[] keys)
        {
            foreach (var key in keys)
            {
                Player.Of(e).Press(key);
                e.Run(4);
            }
            return e;
        }

        /// <summary>With the mouse. Hands that are used to files click twice, and impatient ones more often.</summary>
        public HeadlessSession ClickQuickly(SceneObject place, int times = 2) => e.ClickQuickly(Hand.PlaceOf(place), times);

        /// <inheritdoc cref="ClickQuickly(SceneObject,int)"/>
        public HeadlessSession ClickQuickly(Vector2 place, int times = 2)
        {
            e.Mouse.MoveTo(place);
            for (e.Run(3); times > 0; times--)
            {
                e.Mouse.Down();
                e.RunSeconds(0.1);
                e.Mouse.Up();
                e.RunSeconds(0.2);
            }
            return e;
        }

        /// <summary>Adds an object to the level.</summary>
        public SceneObject Place(string xml) => e.Make(xml, LevelManager.Instance.GetNowLevel());

        /// <summary>A stage for a mechanism: of all that the level offers to her, only that is left.</summary>
        public HeadlessSession OnAStageWith(params string[] things)
        {
            var offered = LevelManager.Instance.GetNowLevel()!.AllBelow<IOperationListener>().Cast<Component>().Select(static one => one.Object);
            foreach (var other in offered.Where(one => !Array.Exists(things, one.Path.Contains)))
                other.Active = false;
            return e;
        }

        public void StandAt(float x)
        {
            RoleManager.Instance!.GetRole(new(x, 0, 0));
            e.RunSeconds(0.3);
        }

        /// <summary>Brings an event into a state, and lets its observers know.</summary>
        public void Tell(int id, EventState state)
        {
            EventModel.Instance.SetEventState(id, state);
            EventSubject.Instance.NotifyEx(id, state);
            e.RunSeconds(0.25);
        }

        public HeadlessSession UntilSaved()
        {
            e.RunUntil(() => !ArchiveManager.Instance.IsBusy());
            return e;
        }

        public HeadlessSession UntilShown(string path)
        {
            e.RunUntil(() => IsShown(path), maxFrames: 1200);
            e.RunSeconds(0.3);
            return e;
        }

        /// <summary>Takes the first language, if it is asked for, and signs nobody in.</summary>
        public HeadlessSession ToMenu()
        {
            e.RunUntil(() => IsShown("Title/Languages") || IsShown("Title/LoginView"));
            if (IsShown("Title/Languages"))
                Player.Of(e.UntilShown("Title/Languages")).Choose(Need("Languages/Entries").Children, 0, static () => 0, "down");
            if (IsShown("LoginPanel"))
                Login.Instance!.CloseLoginPanel();
            if (Device.IsPhone)
                GameSettingManager.Instance.Settings.MobileDeviceInputType = Player.Of(e).Scheme;
            return e.UntilShown("Title/LoginButtons");
        }

        public HeadlessSession UntilLevelIsSeen()
        {
            if (Device.IsPhone)
                e.RunUntil(static () => IsShown("OperationMode") || LevelManager.Instance?.GetNowLevel() is not null, maxFrames: 1200);
            if (IsShown("OperationMode"))
                e.ChooseHowToWalk();
            e.RunUntil(() => LevelManager.Instance.GetNowLevel() is not null && Need("Global/Image").Need<Image>().Color.A == 0, maxFrames: 1200);
            e.Run(2);
            return e;
        }

        /// <summary>By the menu's first entry: a new game, or else the last one. She is free to walk afterwards.</summary>
        public HeadlessSession ToLevel()
        {
            Player.Of(e.ToMenu()).Choose([.. Need("Title/LoginButtons/Entries").Children.Where(static entry => entry.Active)], 0, static () => 0, "down");
            return e.UntilLevelIsSeen().PastTheLanding();
        }

        private void ChooseHowToWalk()
        {
            var scheme = Player.Of(e).Scheme == GameSettingManager.DragGestures ? "Gestures" : "Buttons";
            e.RunSeconds(0.5);
            e.Click(Need($"OperationMode/{scheme}"));
            e.UntilShown($"About{scheme}").Click(Need($"About{scheme}/Confirm"));
        }

        public HeadlessSession PastTheLanding()
        {
            const int MostPages = 20;
            e.RunSeconds(1);
            for (var presses = 0; IsShown("Hint(Clone)"); presses++)
            {
                Assert.True(presses < 10 * MostPages, "The hint stays open.");
                e.Press("e");
            }
            return e;
        }
    }
}
