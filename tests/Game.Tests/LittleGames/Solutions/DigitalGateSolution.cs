namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class DigitalGateSolution() : Solution(12002500)
{
    // Down from the upper left corner, or up from the lower left.
    private static readonly Dictionary<string, string> ways = new()
    {
        ["29"] = "RUURUR", ["33"] = "URURUR", ["37"] = "DRRRDD", ["41"] = "RDRRDD", ["45"] = "DRRDDR", ["50"] = "RDDRRD",
    };

    public override void Play(Hand hand)
    {
        var way = ways[hand.Find("Root/TargetValueImage").Need<Image>().Sprite!.Name[^2..]];
        var (x, y) = (0, way.Contains('U') ? 3 : 0);
        if (!hand.HasMouse)
            hand.Press([.. Enumerable.Repeat("down", y)]);
        Choose();
        foreach (var step in way)
        {
            var key = step switch { 'U' => "up", 'D' => "down", _ => "right" };
            (x, y) = (x + (step == 'R' ? 1 : 0), y + (step == 'D' ? 1 : step == 'U' ? -1 : 0));
            if (!hand.HasMouse)
                hand.Press(key);
            Choose();
        }

        void Choose()
        {
            if (hand.HasMouse)
                hand.Click($"Root/BlockParent/Block{x}{y}");
            else
                hand.Press("e");
            hand.Wait(1.1);
        }
    }
}
