namespace Duskwharf;

public static class GamePadVibration
{
    public static void Vibrate(int vibrationId) => Unbuilt.Skip("vibration", vibrationId);
}
