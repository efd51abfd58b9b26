/*
 * Checks the text form of records in both directions: a filled record is printed and parsed back,
 * and hand-written text shows what the parser passes over and what it refuses.
 */
using Duskwharf.ProtobufText;

namespace Duskwharf.Tests.Data;

public sealed class ProtobufTextTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatIsPrintedIsReadBack(bool inOneLine)
    {
        var state = Samples.Full<ArchiveData>();
        // Negative and very close to zero, so the round trip also has to keep the sign and a tiny
        // magnitude.
        state.Player!.PlayerPosX = -1e-9f;
        var text = new Printer { SingleLineMode = inOneLine }.Print(state);
        Assert.Equal(Samples.Dump(state), Samples.Dump(Serializer.Deserialize<ArchiveData>(text)));
    }

    [Fact]
    public void CommentsAndUnknownFieldsAreSkipped()
    {
        var root = Serializer.Deserialize<Archive>("# note\nNoSuchField: 1 PlayTimes: -3 GameOption { OpenMusic: true }");
        Assert.Equal((-3, true), (root.PlayTimes, root.GameOption!.OpenMusic));
    }

    [Theory]
    [InlineData("PlayTimes: many")]
    [InlineData("}")]
    [InlineData(": 1")]
    public void MistakesAreRefused(string text) => Assert.Throws<FormatException>(() => Serializer.Deserialize<Archive>(text));
}
