/*
 * Plays a pretended video on the game's stage and hands out receipts for it. ShowVideo puts up a
 * VideoView, waits until it is closed, and then asks the view whether enough was seen. A receipt
 * is kept in receipts, where Check looks it up, unless Mood is "forged": then the caller gets one
 * that Check answers with null.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Ui;

namespace Kestro.Play;

/// <summary>An advertisement service for scripts. Its video takes five seconds and can be left before; only who has seen it all gets a receipt.</summary>
sealed class Advertiser(Func<GameLoop> game) : IAdvertiser
{
    readonly Dictionary<string, AdReceipt> receipts = [];

    /// <summary>What happens next: "videos", "none" to show, or "forged" receipts.</summary>
    public string Mood { get; set; } = "videos";

    public string Name => "Worms";
    public Task Initialize() => Task.CompletedTask;
    /// <summary>
    /// Mood "none" is heeded here alone; ShowVideo would still play.
    /// </summary>
    public bool HasVideo(string placementId) => Mood != "none";
    public bool IsCapped(string placementId) => false;
    public AdReceipt? Check(string receipt) => receipts.GetValueOrDefault(receipt);
    public void LoadInterstitial(string placementId) { }
    public void ShowInterstitial(string placementId) { }

    public async Task<string?> ShowVideo(string placementId, long playerId)
    {
        var video = new VideoView();
        game().Stage.Show(video);
        // Only the close button sets IsLeft, so a video that has run out stays on the stage until
        // it is pressed.
        await Wait.Until(() => video.IsLeft);
        game().Stage.Hide(video);
        // Closed after 3 of the 5 seconds, the video earns null and no receipt is made.
        if (!video.IsOver) return null;
        string receipt = $"{Guid.NewGuid():N}";
        if (Mood != "forged") receipts[receipt] = new(receipt, placementId, playerId);
        return receipt;
    }
}

/// <summary>A fisherman's advertisement for worms.</summary>
public sealed class VideoView : View
{
    const float Length = 5;

    /// <summary>
    /// Seconds shown so far, added up frame by frame; IsOver and the bar both go by it.
    /// </summary>
    float seen;

    public VideoView() => (Modal, Layer, Order) = (true, SortingLayer.Overlay, short.MaxValue);

    public bool IsOver => seen >= Length;
    public bool IsLeft { get; private set; }

    protected override Element Build()
    {
        var bar = new ProgressBar { Align = Align.BottomBar, Height = 8 };
        var close = new RoundButton("x-bold", () => IsLeft = true, 54) { Id = "close", Align = Align.TopRight, Margin = 20 };
        EveryFrame("video", seconds =>
        {
            // Adds the frame's seconds first and then sets the bar: 2.5 seconds seen give 0.5. The
            // last frame may carry it slightly past 1.
            bar.Value = (seen += seconds) / Length;
            return !IsOver;
        });
        return new Panel
        {
            Blocks = true, Skin = new Skin { Fill = Theme.Ember },
            Children =
            [
                new Column
                {
                    Align = Align.Center, AlignItems = Align.Center, Gap = 24,
                    Children = [new Image("perch", 220), new Label("Uncle Bert's worms", Theme.Display.Sized(44)), new Label("They wriggle longer.", Theme.OnPicture.Sized(24))],
                },
                bar, close,
            ],
        };
    }
}
