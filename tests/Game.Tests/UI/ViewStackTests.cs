/*
 * Checks how UIManager keeps, hides, queues and drops views. xUnit builds the class anew for each
 * test, so each has its own session, with two templates registered by the constructor: one with a
 * mask, one that closes half a second late. The tests open views by type and compare what is
 * visible through the Shown tuple.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.UI;

public sealed class ViewStackTests : IDisposable
{
    private const UIType Masked = UIType.UI_MOVIE, Slow = UIType.UI_MISSION;

    private readonly HeadlessSession e = Start().In(MailQuay);

    public ViewStackTests()
    {
        foreach (var (type, fields) in new[] { (Masked, """myIsUIMask="true" """), (Slow, """setCloseAnimaDelay="0.5" """) })
        {
            // The file has to be added before Resources.Load asks for it by the same name.
            e.AddFile($"templates/{type}.xml", $"<template><object><MovieView {fields}/></object></template>");
            // Index 0 puts the entry ahead of those already in the list, so a search from the
            // front meets it first.
            Views.AllUITemplates.Insert(0, new() { Type = type, UIGo = Resources.Load<Template>($"{type}") });
        }
    }

    private static UIManager Views => UIManager.Instance!;

    private static (bool Masked, bool Slow, bool Mask) Shown => (IsShown($"{Masked}"), IsShown($"{Slow}"), IsShown("GUIFace_Di"));

    public void Dispose() => e.Dispose();

    [Fact]
    public void AKeptViewComesBackWithItsMaskWhenTheOneAboveHasHadItsTime()
    {
        Views.OpenUI(Masked);
        Views.OpenUI(Slow, isSaveCurUI: true, isHideCurUI: true);
        Assert.Equal((false, true, true), Shown);
        // Closing takes 0.5 seconds: after 0.3 the kept view is still hidden, after 0.6 it is
        // back, and its mask with it.
        Views.HideCurUI();
        e.RunSeconds(0.3);
        Assert.False(Shown.Masked);
        e.RunSeconds(0.3);
        Assert.Equal((true, false, true), Shown);
        Views.HideCurUI();
        Assert.Equal(((false, false, false), false), (Shown, Views.HaveUIOpenNow));
    }

    [Fact]
    public void AViewThatWaitsForItsTurnDoesNotOpenInTheNextGame()
    {
        Views.OpenUI(Slow);
        // Nothing asks to keep the view that is open, so this one waits. Loading a game must drop
        // it, which four seconds of running then prove.
        Views.OpenUI(Masked);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(4);
        Assert.Equal((false, false, false), Shown);
        e.Settle();
    }

    [Fact]
    public void AMissingViewOrLineLeavesHerFree()
    {
        e.Push(31);
        Views.OpenUI(UIType.UI_UNKONOW);
        e.Run(5);
        Assert.True(IsFree);
        Assert.StartsWith("没有找到指定类型的UI", Assert.Single(e.Errors()));
        // A talk without lines must not remain as an open view, or it would hold her.
        Views.OpenUI(UIType.UI_DIALOG, 999);
        e.Run(5);
        Assert.Equal((true, false), (IsFree, Views.HaveUIOpenNow));
    }

    [Fact]
    public void ATalkWithNothingToSayLeavesTheKeysToHerOrToTheCardBelow()
    {
        e.Press("tab");
        Views.OpenUI(UIType.UI_DIALOG, 999, isSaveCurUI: true);
        e.Run(5);
        Assert.Equal((true, false), (IsFree, Views.HaveUIOpenNow));

        // Now a card lies below the empty talk. It must stay visible, and a single press of "e"
        // must still reach it and set her free.
        UserOperView.PresentItem(11000001, []);
        e.RunSeconds(1);
        Views.OpenUI(UIType.UI_DIALOG, 999, isSaveCurUI: true);
        e.Run(5);
        Assert.True(IsShown("UserOperView/InquiryTip"));
        e.Press("e").RunSeconds(0.5);
        Assert.True(IsFree);
    }
}
