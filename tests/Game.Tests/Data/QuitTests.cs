/*
 * Checks what quitting does when the save cannot be written. Block puts the obstacle in the data
 * folder, App.Quit asks to leave, and Answer replies to the question on a chosen device. "No"
 * tries the save again and "Yes" leaves without it, which the tests tell by App.IsQuitting.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Data;

public sealed class QuitTests : IDisposable
{
    private const string Question = "UnsavedQuestion(Clone)/Question";

    private readonly TempFolder data = new();

    public void Dispose() => data.Dispose();

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    public void WhoeverQuitsWithAnUnsavedGameIsAskedUntilItIsSaved(Controls controls)
    {
        using (var e = Start(data).ToLevel())
        {
            var obstacle = Block();
            RoleManager.Instance!.GetRole(new Vector3(7, 0, 0));
            App.Quit();
            e.UntilShown(Question);
            Assert.StartsWith("Not saved:", TextAt($"{Question}/Panel/Text"));
            Answer(e, controls, "No");
            e.UntilShown(Question);
            Assert.False(App.IsQuitting);
            obstacle.Delete();
            // The same answer as before now ends the game, because the write it repeats can
            // succeed.
            Answer(e, controls, "No");
            Assert.True(App.IsQuitting);
            Assert.NotEmpty(e.Errors());
        }
        // A second session on the same folder shows that position 7 reached the disk.
        using (Start(data).ToLevel())
            Assert.Equal(7, Ida.GetPosition().X);
    }

    [Fact]
    public void SheMayQuitAllTheSame()
    {
        using var e = Start(data).ToLevel();
        Block();
        App.Quit();
        e.UntilShown(Question);
        Answer(e, Controls.Keys, "Yes");
        Assert.True(App.IsQuitting);
        Assert.NotEmpty(e.Errors());
    }

    [Fact]
    public void WithoutAGameThereIsNothingToAsk()
    {
        var obstacle = Block();
        using var e = Start(data).UntilShown("Title/Languages");
        App.Quit();
        e.Step();
        Assert.True(App.IsQuitting);
        Assert.NotEmpty(e.Errors());
        obstacle.Delete();
    }

    /// <summary>
    /// "No" is selected when the question opens, so return alone gives it and "Yes" needs a step
    /// left first. The pad branch ignores the button and confirms the selection, so use it for "No"
    /// only.
    /// </summary>
    private static void Answer(HeadlessSession e, Controls controls, string button)
    {
        if (controls == Controls.Mouse)
            e.Click(Need($"{Question}/Panel/{button}"));
        else if (controls == Controls.Pad)
            e.Pad().Press("A");
        else
            e.Press(button == "Yes" ? ["left", "return"] : ["return"]);
        e.Run(4);
    }

    // A folder where the new file is to be written, which is refused like a full disk.
    private DirectoryInfo Block() => Directory.CreateDirectory(data.SaveFile + ".new");
}
