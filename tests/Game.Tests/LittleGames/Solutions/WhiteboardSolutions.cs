namespace Duskwharf.Tests.LittleGames.Solutions;

/// <summary>There is nothing to solve, so it is enough to have read something to its last page.</summary>
internal sealed class WhiteboardSolution() : Solution(12006300)
{
    private bool hasRead;

    public override bool? IsReached => hasRead;

    public override void Play(Hand hand)
    {
        hand.Click("Items/Keeper");
        hand.Wait(0.3);
        hand.Click("Sheets/Flip/Next");
        hasRead = hand.Find("Sheets/Keeper/Content/Page1").ActiveInScene;
        hand.Click("Sheets/Back");
        hand.Wait(0.6);
    }

    public override void PlayByKeys(Hand hand)
    {
        hand.Press("right", "right", "e");
        hand.Wait(0.5);
        hand.Press("right");
        hand.Wait(0.3);
        hasRead = hand.Find("Sheets").AllBelow<ClueInfoView>().Exists(static sheet => sheet.ImageIndex == 1);
        hand.Press("escape");
        hand.Wait(0.5);
    }
}

internal sealed class WhiteboardLinkingSolution() : Solution(12006350)
{
    private static readonly string[] cards = ["Jory", "Slip", "Pell", "Clock", "Bet"];

    private static readonly (string From, int Keyword, string To)[] links = [("Jory", 12006351, "Slip"), ("Jory", 12006352, "Pell"), ("Pell", 12006353, "Clock"), ("Clock", 12006354, "Bet"), ("Bet", 12006355, "Slip")];

    public override void Play(Hand hand)
    {
        foreach (var card in cards)
        {
            hand.Click("Cards/" + card);

            // One of its passages lies where the card was, and a second click right after the first counts for nothing.
            hand.Wait(0.4);
            foreach (var (passage, detail) in (ReadOnlySpan<(string, string)>)[("Said", "Detail0"), ("Known", "Detail1")])
            {
                hand.Click($"Sheets/{card}/Passages/{passage}");
                hand.Click($"Sheets/{card}/{detail}/Marks/Mark0");
                hand.Click($"Sheets/{card}/{detail}/Marks/Mark1");
                hand.Click("Strip/Ways/Leave");
            }
            hand.Click("Strip/Ways/Leave");
        }
        hand.Click("Strip/Keys/Words");
        foreach (var (from, keyword, to) in links[..^1])
        {
            hand.Click(Chip(hand, from, keyword).Object);
            hand.Click("Cards/" + to);
        }
        var last = links[^1];
        hand.Drag(Chip(hand, last.From, last.Keyword).Object, hand.Find("Cards/" + last.To));
    }

    public override void PlayByKeys(Hand hand)
    {
        foreach (var card in cards)
        {
            Go(hand, card);
            hand.Press("e", "e", "e", "down", "e", "escape", "down", "e", "e", "down", "e", "escape", "escape");
        }
        hand.Press("g");
        foreach (var (from, keyword, to) in links)
        {
            var chip = Chip(hand, from, keyword);
            if (chip.IsRepaird)
                continue;

            // After a link, the words that the card has left are offered at once.
            if (hand.Find("Cards/" + from).Need<BoardClueItemView>().ClueStatus != BoardClueItemView.Status.Finishing)
            {
                Go(hand, from);
                hand.Press("e");
            }
            for (var steps = 0; steps < 3 && chip.ViewStatus != ClueKeywordView.Status.Focus; steps++)
                hand.Press("down");
            hand.Press("e");
            Go(hand, to);
            hand.Press("e");
        }
    }

    // A card shows its words in the order in which they were found.
    private static ClueKeywordView Chip(Hand hand, string card, int keyword) =>
        hand.Find($"Cards/{card}/Keywords").AllBelow<ClueKeywordView>().Find(chip => chip.KeywordID == keyword)!;

    // The card that wears the ring, or that the pending word would go to.
    private static void Go(Hand hand, string card)
    {
        var game = hand.Board.Need<WhiteBoardFinishingClueGame>();
        var goal = hand.Find("Cards/" + card);
        for (var steps = 0; (game._RepairTargetClueItem ?? game._SelectClueItem)!.Object != goal; steps++)
        {
            Assert.True(steps < 12, $"The keys do not reach {card}.");
            hand.Press((game._RepairTargetClueItem ?? game._SelectClueItem)!.Object.Position.X < goal.Position.X ? "right" : "left");
        }
    }
}
