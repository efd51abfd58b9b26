/*
 * Leads the first evening from the talk with Pell to the lamp, with a crate to push and climb on
 * the way to the key. Road takes the first errand whose test fails. The lamp's test never passes,
 * so it stays the next errand until the chapter's id changes.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story.Roads;

/// <summary>The evening of her arrival.</summary>
internal sealed class ChapterOne() : Road(1)
{
    private const int MoleKey = 11010001;
    private const int HasMetPell = 39, PimsStory = 40, HookIsEmpty = 55, GateIsOpen = 62, ClampIsOpen = 12004120;
    private const float UnderTheHook = 5.7f;

    private static SceneObject Crate => Need("Crate");

    protected override IEnumerable<Errand> Plan() =>
    [
        new("Pell", MailQuay, 4.6f, 0, "Talk", static () => Holds(HasMetPell)) { Answer = 1 },
        new("Pim", MailQuay, 0, 2.1f, "Talk", static () => StateOf(PimsStory) != EventState.state0) { NearHer = static () => Need("Pim").Position.X, IsTold = false },
        new("push", MailQuay, 0, 0, "Push", static () => Holds(HookIsEmpty) || Crate.Position.X < UnderTheHook, PushTheCrate) { NearHer = static () => Crate.Position.X + 0.8f, IsTold = false },
        new("key", MailQuay, 0, 0, "Climb on", static () => Holds(HookIsEmpty), TakeTheKey) { NearHer = static () => Crate.Position.X, IsTold = false },
        new("gate", MailQuay, -6, 0, "Unlock", static () => Holds(GateIsOpen), static e => e.UntilShown("ItemView/UseItemList").UseItem(MoleKey)) { IsTold = false },
        new("clamp", KnuckleLight, 10.5f, 2.62f, "Use", static () => Holds(ClampIsOpen), Puzzle(12004100)),
        new("lamp", KnuckleLight, 11.2f, 2.62f, "Examine", static () => false),
    ];

    /// <summary>
    /// Holds left until she leaves the pushing state. The errand's test then looks at the crate: at
    /// 5.6 it is far enough, at 5.8 it is not.
    /// </summary>
    private static void PushTheCrate(HeadlessSession e) => e.Hold("left", static () => Ida.StateMachine.CurrentState is not PushBoxState);

    private void TakeTheKey(HeadlessSession e)
    {
        e.Settle();
        // The prompt may be there as soon as she is up; otherwise she walks to the middle of the
        // crate first.
        if (Prompt != "Take")
            e.WalkTo(Crate.Position.X);
        e.Do("Take").Settle(Said);
        e.GoTo(Crate.Position.X + 1, 0);
    }
}
