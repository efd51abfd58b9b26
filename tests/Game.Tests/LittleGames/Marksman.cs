namespace Duskwharf.Tests.LittleGames;

/// <summary>
/// Somebody at a shooting gallery for the first time. What he sees he answers a quarter of a second later, give or take a
/// little, and he has no other way to know when to fire.
/// </summary>
internal sealed class Marksman(HeadlessSession game, int seed, bool hasMouse)
{
    private const double Reaction = 0.25, Unsteadiness = 0.04;
    private const int Patience = 20_000;

    private readonly Random luck = new(seed);
    private double? due;

    /// <summary>Plays on until something has come true.</summary>
    public void PlayUntil(Func<bool> isOver, Func<bool> seesHisChance)
    {
        for (var frames = 0; !isOver(); frames++)
        {
            Assert.True(frames < Patience, "The game goes on for ever.");
            if (due is null && seesHisChance())
                due = Clock.Now + Reaction + Unsteadiness * Error();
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

    // Mostly between -1 and 1.
    private double Error() => Math.Sqrt(-2 * Math.Log(1 - luck.NextDouble())) * Math.Cos(Math.Tau * luck.NextDouble());
}
