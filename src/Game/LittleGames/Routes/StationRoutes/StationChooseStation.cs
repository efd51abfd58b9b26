/*
 * Shows one station of a route puzzle. Each assignment to StationState redraws its picture and its
 * "Choose" child, while PlayWrong runs a refusal animation apart from that state and calls back at
 * its end.
 */
namespace Duskwharf;

public enum StationChooseStationState
{
    Normal,
    IsSelect,

    /// <summary>The route has passed it.</summary>
    Down,

    Selectable,

    /// <summary>The traveller stands on it.</summary>
    OK,
}

[Needs("Choose")]
[NeedsStates("Wrong", "StationWrong")]
public sealed class StationChooseStation : BoardPiece<StationChooseStation>
{
    /// <summary>0 where the route begins, and 1 where it has to lead.</summary>
    public int ID;

    public Sprite? HighLightSprite, DownSprite, SelectableSprite, OKSprite;

    /// <summary>
    /// Holds the running refusal, so that OnDeactivate can reach and stop it.
    /// </summary>
    private readonly Slot wrong = new();

    [NotData]
    public StationChooseStationState StationState
    {
        get;
        set
        {
            // There is no check for an equal value, so assigning the same state draws it again.
            field = value;
            // Normal falls to the last case, whose null takes the override away.
            Object.Need<Image>().OverrideSprite = value switch
            {
                StationChooseStationState.IsSelect => HighLightSprite,
                StationChooseStationState.Down => DownSprite,
                StationChooseStationState.Selectable => SelectableSprite,
                StationChooseStationState.OK => OKSprite,
                _ => null,
            };
            Object.Need("Choose").Active = value == StationChooseStationState.IsSelect;
        }
    }

    public void PlayWrong(Action then)
    {
        wrong.Routine = RunNow(Refuse());

        IEnumerator Refuse()
        {
            // The callback waits for the animation, so a caller can put its next step there.
            yield return AnimatorUtil.WaitForAnimPlayOver(Object.Need<Animator>("Wrong"), "StationWrong");
            then();
        }
    }

    protected override void OnDeactivate() => wrong.Stop();
}
