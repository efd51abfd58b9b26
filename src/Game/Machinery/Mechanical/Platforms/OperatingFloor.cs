/*
 * Passes clicks on the panel to the RepairPlatformLogicHandler in Operator, and shows what that
 * handler then does. A clicked part looks upwards for its OperatingFloor and calls Move,
 * RaiseOrLower or Click there; without a floor or an Operator the click does nothing. The handler
 * answers through Pull and Press, so keys and clicks light the same pictures. Both end in LetGo
 * after ShownSeconds.
 */
namespace Duskwharf;

/// <summary>The panel of the platform mode. It shows what she does, and can be clicked.</summary>
public sealed class OperatingFloor : Component
{
    private const float ShownSeconds = 0.3f;

    public PlatfiormJoystick? GameJoystick;
    public PlatformConfirmButton? GameConfirmButton;

    /// <summary>One for each platform, in their order.</summary>
    public List<PlatformHiLoButton> HiLoButtonList = [];

    /// <summary>Does what is clicked.</summary>
    [NotData]
    public RepairPlatformLogicHandler? Operator { get; set; }

    public void Pull(NavigationDirection direction)
    {
        GameJoystick?.PlayPullAnim(direction);
        Later(ShownSeconds, LetGo);
    }

    public void Press()
    {
        GameConfirmButton?.BtnStatus = PlatformConfirmButton.Status.Pressed;
        Later(ShownSeconds, LetGo);
    }

    /// <summary>
    /// Puts stick and button back together, whichever of the two was used.
    /// </summary>
    private void LetGo()
    {
        GameJoystick?.Homing();
        GameConfirmButton?.BtnStatus = PlatformConfirmButton.Status.Normal;
    }
}

/// <summary>Shows the way in which it is pulled. A click pulls it to that side of its middle.</summary>
public sealed class PlatfiormJoystick : Component, IPointerClick
{
    public required SceneObject CurDirSprite, NormalDirSprite, LeftDirSprite, RightDirSprite, UpDirSprite, DownDirSprite;

    /// <summary>
    /// A direction without a picture of its own leaves the present one showing.
    /// </summary>
    public void PlayPullAnim(NavigationDirection direction) => Show(direction switch
    {
        NavigationDirection.Left => LeftDirSprite,
        NavigationDirection.Right => RightDirSprite,
        NavigationDirection.Up => UpDirSprite,
        NavigationDirection.Down => DownDirSprite,
        _ => CurDirSprite,
    });

    public void Homing() => Show(NormalDirSprite);

    public void OnPointerClick(PointerInfo pointer)
    {
        var way = pointer.Position - Object.Rect.Bounds.Center;
        // The longer distance from the middle decides: (-30, 10) pulls left, (5, -20) pulls down.
        // Equal distances count as upright, so (10, 10) and the exact middle pull up.
        var isLevel = Math.Abs(way.X) > Math.Abs(way.Y);
        Object.GetAbove<OperatingFloor>()?.Operator?.Move(
            isLevel ? way.X < 0 ? NavigationDirection.Left : NavigationDirection.Right
            : way.Y < 0 ? NavigationDirection.Down : NavigationDirection.Up);
    }

    private void Show(SceneObject picture)
    {
        // Off comes before on, so that showing the present picture again leaves it lit.
        CurDirSprite.Active = false;
        (CurDirSprite = picture).Active = true;
    }
}

/// <summary>Its cap "E_Up" is gone while it is pressed.</summary>
public sealed class PlatformConfirmButton : Component, IPointerClick
{
    public required InputAutoTip InputAutoTip;

    public enum Status
    {
        Normal,
        Pressed,
    }

    [NotData]
    public Status BtnStatus
    {
        get;
        set
        {
            field = value;
            // The cap is looked up at each change, under the root in use at that moment. Without
            // one only the value is kept.
            InputAutoTip.CurUseRoot?.Find("E_Up")?.Active = value == Status.Normal;
        }
    }

    public void OnPointerClick(PointerInfo pointer) => Object.GetAbove<OperatingFloor>()?.Operator?.RaiseOrLower();
}

/// <summary>Shows how high its platform hangs, and whether that one is chosen.</summary>
public sealed class PlatformHiLoButton : Component, IPointerClick
{
    public required SceneObject HighPositionGraphic, LowPositionGraphic, LightGraphic;

    [NotData]
    public MobilePlatform.Status CurStatus
    {
        get;
        set
        {
            field = value;
            // Selected leaves the light as it was; Focus turns it on and Unfocus off.
            if (value != MobilePlatform.Status.Selected)
                LightGraphic.Active = value == MobilePlatform.Status.Focus;
        }
    }

    public void PlayHiLoSwitchAnim(bool isInHighPosition)
    {
        HighPositionGraphic.Active = isInHighPosition;
        LowPositionGraphic.Active = !isInHighPosition;
    }

    public void OnPointerClick(PointerInfo pointer) => Click();

    public void Click()
    {
        // The place in HiLoButtonList is the number by which the handler finds the platform, so
        // the list must keep the order of PlatformList.
        if (Object.GetAbove<OperatingFloor>() is { Operator: { } platforms } floor)
            platforms.Click(floor.HiLoButtonList.IndexOf(this));
    }
}

/// <summary>Follows another object in height alone.</summary>
public sealed class PlatformPositionMatcher : Component
{
    public SceneObject? FollowTarget;

    protected override void OnLateFrame()
    {
        // X and Z stay its own, and nothing is written while the heights already agree.
        if (FollowTarget is { } target && !Mathx.Approximately(Object.Position.Y, target.Position.Y))
            Object.Position = Object.Position with { Y = target.Position.Y };
    }
}
