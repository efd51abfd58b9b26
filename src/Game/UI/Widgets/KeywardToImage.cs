/*
 * Setting Key puts the sprite paired with it on the Image of the same object. An unknown key logs
 * an error and leaves the old picture.
 */
namespace Duskwharf;

/// <summary>Shows the picture that belongs to a key.</summary>
public sealed class KeywardToImage : Component
{
    public List<KeySpritePair> KeyPairList = [];

    private Dictionary<string, Sprite>? _KeyPairDic;
    private string _Key = "";

    [NotData]
    public string Key
    {
        get => _Key;
        set
        {
            _Key = value;
            // Built on the first set and kept: pairs added to the list later are not found. Of two
            // pairs with one key the later wins.
            if (_KeyPairDic is null)
            {
                _KeyPairDic = [];
                KeyPairList.ForEach(pair => _KeyPairDic[pair.Key] = pair.Value);
            }
            if (_KeyPairDic.TryGetValue(value, out var sprite))
                _MyImage.Sprite = sprite;
            else
                Debugger.LogError($"KeywardToImage,无对应图片:{value}");
        }
    }

    private Image _MyImage => field ??= Object.Need<Image>();

    public sealed class KeySpritePair
    {
        public required string Key { get; set; }
        public required Sprite Value { get; set; }
    }
}
