namespace Duskwharf;

/// <summary>The two looks of each sign.</summary>
public sealed class AirVentorSignalDic : Component
{
    public List<SignalSpriteInfo> SignalConfig = [];

    public sealed class SignalSpriteInfo
    {
        public SignalType Signal;
        public Sprite? WrongSprite, CorrectSprite;
    }

    /// <summary>Without one, an end keeps the picture that it has.</summary>
    public SignalSpriteInfo? GetSignalByType(SignalType type)
    {
        var found = SignalConfig.Find(info => info.Signal == type);
        if (found is null)
            Log.Error($"{Object.Path} has no pictures for {type}.");
        return found;
    }
}

public enum SignalType
{
    SignalA,
    SignalB,
    SignalC,
    SignalD,
    SignalE,
    SignalF,
}
