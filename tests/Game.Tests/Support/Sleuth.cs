using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Support;

/// <summary>What a player does in a level.</summary>
internal static class Sleuth
{
    public static ConversationManager? Talk => Scene.FindAny("@ViewCanvas")?.GetBelow<ConversationManager>();

    public static OptionView? Choice => Scene.FindAny("@ViewCanvas")?.GetBelow<OptionView>();

    public static bool IsFree => InputControl.IsNormalInput() && !InputControl.ForceLoseControl;

    /// <summary>The words of the prompt that the act key would answer.</summary>
    public static string? Prompt =>
        LevelObjectTipManager.Instance.ActiveTips.FirstOrDefault(tip => tip.Object.Active)?.Object.Need<Text>("Plate/Verb").Content;

    /// <summary>What it says when it is shown.</summary>
    public static string VerbOf(OperationTip tip) => LocalizationManager.Instance.GetCurLocal(tip.Object.Need<UILocalizer>("Plate/Verb").LocalizerID);

    public static bool Has(int item) => ItemManager.Instance.GetItemCount(item) > 0;

    public static EventState StateOf(int evtId) => EventModel.Instance.GetEventState(evtId);

    extension(HeadlessSession e)
    {
        /// <summary>Past the title and the prologue, free to walk.</summary>
        public HeadlessSession In(int level)
        {
            e.ToMenu();
            Shortcuts.StartIn(level);
            return e.UntilLevelIsSeen().PastTheLanding().Settle();
        }

        /// <summary>Wherever she is, and past what is told there.</summary>
        public HeadlessSession GoInto(int level)
        {
            if (LevelManager.Instance.LevelId == level)
                return e;
            Global.Init!.ChangeScene(level, true, Vector3.Zero);
            e.RunSeconds(0.5);
            return e.UntilLevelIsSeen().Settle();
        }

        /// <summary>Where she has to jump, she comes down first.</summary>
        public HeadlessSession At(float x, float y = 0)
        {
            RoleManager.Instance!.GetRole(new(x, y, 0));
            e.RunSeconds(0.4);
            e.RunUntil(() => Ida.StateMachine.CurrentState is not Jump, maxFrames: 300);
            return e;
        }

        public HeadlessSession Push(int evtId)
        {
            NewEventListener.Push(evtId);
            e.Run(6);
            return e;
        }

        /// <summary>With its card, as a clue of the first case does.</summary>
        public HeadlessSession GainGear(int gear = 11009210)
        {
            CaseReductionDataModule.Instance.OnGearObtain(gear);
            e.Run(6);
            return e;
        }

        public HeadlessSession Hold(string key, Func<bool> until)
        {
            var player = Player.Of(e);
            player.Hold(key);
            e.RunUntil(() => until() || KeepsHolding(), maxFrames: 3000);
            player.Release(key);
            e.RunSeconds(0.3);
            return e;

            bool KeepsHolding()
            {
                player.KeepHolding(key);
                return false;
            }
        }

        /// <summary>What comes to her mind on the way is read.</summary>
        public HeadlessSession WalkTo(float x)
        {
            if (Player.Of(e).Sends)
                return e.SendTo(x);
            var way = Math.Sign(x - Ida.GetPosition().X);
            bool IsThere() => (x - Ida.GetPosition().X) * way <= 0.02f;
            bool Thinks() => IsShown("Hint(Clone)");
            do
                e.Hold(way < 0 ? "left" : "right", () => IsThere() || Thinks());
            while (!IsThere() && e.Settle() is not null);
            return e;
        }

        /// <summary>Fails unless that is what the prompt says.</summary>
        public HeadlessSession Do(string verb)
        {
            Assert.True(verb == Prompt, $"At {Ida.GetPosition()} in {LevelManager.Instance.LevelId} she is offered \"{Prompt}\", not \"{verb}\".");
            return e.Work(LevelObjectTipManager.Instance.ActiveTips.First(static tip => tip.Object.Active).Object.Need("Plate"), "e");
        }

        /// <summary>Clicks on something, or presses the keys that do the same.</summary>
        public HeadlessSession Work(SceneObject thing, params string[] keys)
        {
            if (!Player.Of(e).HasMouse)
                return e.Press(keys);
            e.Click(thing);
            e.Run(4);
            return e;
        }

        public HeadlessSession Work(string thing, params string[] keys) => e.Work(Need(thing), keys);

        /// <summary>While the bag asks what to use. What is used in the level has a card first.</summary>
        public HeadlessSession UseItem(int id)
        {
            e.RunSeconds(0.6);
            var slots = Shown<UseItemView>().Select(static slot => slot.Object).ToList();
            var icon = DataConfigContainer.Tables.GetItemByID(id)!.ItemIcon;
            var (place, steps) = (slots.FindIndex(slot => slot.Need<Image>("Icon").Sprite?.Name.EndsWith(icon, StringComparison.Ordinal) == true), 0);
            Assert.True(place >= 0, $"She is not offered {id}.");
            Player.Of(e).Choose(slots, place, () => steps++, "right");
            e.RunSeconds(0.6);
            return IsShown("ItemInfoView/Buttons/Use") ? e.Work("ItemInfoView/Buttons/Use", "e") : e;
        }

        /// <summary>Leaves what asks whether she is sure, and says yes.</summary>
        public HeadlessSession LeaveForGood()
        {
            e.Press("escape").RunSeconds(0.6);
            if (Shortcuts.Yes is { } yes)
                Player.Of(e).Pick(yes);
            e.RunSeconds(0.8);
            return e;
        }

        /// <summary>The level goes under her feet: by a reload of the last save, or for another level.</summary>
        public HeadlessSession LoseLevel(bool isReload)
        {
            if (isReload)
                Main.Instance!.LoadLastArchive();
            else
                Global.Init!.ChangeLevel(Playing.MailQuay, false, Vector3.Zero);
            e.RunSeconds(0.5);
            return e.UntilLevelIsSeen().Settle();
        }

        /// <summary>Leaves or goes on with whatever has her, as it comes.</summary>
        public HeadlessSession GetOutOfIt(Random luck)
        {
            for (var (tries, calm) = (0, 0); tries < 200 && calm < 3; tries++, calm = IsFree ? calm + 1 : 0)
            {
                if (!IsFree && luck.Next(2) == 0)
                    e.LeaveForGood();
                else if (!IsFree)
                    e.Press(luck.GetItems(["return", "left", "down"], 1)[0]);
                e.RunSeconds(0.5);
            }
            return e.Settle();
        }

        /// <summary>Gives what that answer says.</summary>
        public string Answer(OptionView choice, int place)
        {
            var options = choice.Object.AllBelow<OptionToggle>().ConvertAll(static option => option.Object);
            var words = options[place].Need<Text>("Info").Content;
            Player.Of(e).Choose(options, place, () => choice.FocusIndex, "down");
            e.Run(4);
            return words;
        }

        /// <summary>Reads and closes whatever comes, until she has been free for a moment and nothing is to follow, or the credits roll.</summary>
        /// <param name="transcript">Gets each line that is said, as it is shown.</param>
        /// <param name="choices">The places of the answers that she gives; when they run out, the first.</param>
        public HeadlessSession Settle(List<string>? transcript = null, params int[] choices)
        {
            var (answers, noted) = (new Queue<int>(choices), default(DialogDefine));
            for (var (frame, calm) = (0, 0); calm < 30 && ProductionStaffViewAuto.Instance is not { IsRolling: true }; frame++, e.Step())
            {
                Assert.True(frame < 6000, $"She is not set free after \"{transcript?.LastOrDefault()}\": {InputControl.InputPlan}; {string.Join("; ", InputControl.Requests)}");
                calm = IsFree && !EventTreeManager.Instance.IsAnyRunning ? calm + 1 : 0;
                if (Choice is { } choice)
                {
                    answers.TryDequeue(out var place);
                    var words = e.Answer(choice, place);
                    transcript?.Add("> " + words);
                }
                else if (Talk?.Object.GetBelow<Conversation>() is { } bubble)
                {
                    if (!bubble.IsTyping && noted != (noted = Talk.CurrentDialog))
                    {
                        transcript?.Add($"{(bubble.LeftGO.Active ? bubble.LeftNameText : bubble.RightNameText).Content}: {bubble.ContentText.Content}");
                        Framing.AssertShowsWhoSays(e, noted!);
                    }
                    else if (frame % 10 == 0)
                        Player.Of(e).Press("e");
                }
                else if (frame % 10 == 0 && (IsShown("Hint(Clone)") || IsShown("UserOperView/InquiryTip") || (!IsFree && CaseReductionManager.Instance is { TipsView.Object.Active: true })))
                {
                    Player.Of(e).Press("e");
                }
                else if (frame % 10 == 0 && Shown<SideMissionClearDialogOptionGroup>().FirstOrDefault() is { } options)
                {
                    Player.Of(e).Choose([options.ConfirmOptionBtn.Object, options.CancelOptionBtn.Object], 0, () => options.OptionIndex, "down");
                    e.Run(4);
                }
                else if (frame % 30 == 0 && ImageTextHintManager.Instance is { CurOpenImage: not null })
                {
                    Player.Of(e).Press("escape");
                }
            }
            return e;
        }
    }
}
