namespace Duskwharf.Tests.LittleGames;

/// <summary>Somebody at a shooting gallery for the first time.</summary>
internal sealed class Marksman(HeadlessSession game, Reaction reaction, bool hasMouse)
{
    private const int Patience = 20_000;

    private double? due;

    public Reaction Reaction => reaction;

    /// <summary>Plays on until something has come true.</summary>
    public void PlayUntil(Func<bool> isOver, Func<bool> seesHisChance)
    {
        for (var frames = 0; !isOver(); frames++)
        {
            Assert.True(frames < Patience, "The game goes on for ever.");
            if (due is null && seesHisChance())
                due = Clock.Now + reaction.Next();
            if (Clock.Now >= due)
            {
                due = null;
                Fire();
            }
            game.Step();
        }
        due = null;
    }

    public void Fire()
    {
        if (!hasMouse)
        {
            Player.Of(game).Press("e");
            return;
        }
        game.Mouse.MoveTo(Screen.Size / 2);
        game.Mouse.Click();
    }

    /// <summary>After a defeat; with keys, what is offered first.</summary>
    public void Choose(SceneObject button)
    {
        game.RunSeconds(0.5);
        if (hasMouse)
            game.Click(button);
        else
            Player.Of(game).Press("e");
        game.RunSeconds(0.2);
    }
}
