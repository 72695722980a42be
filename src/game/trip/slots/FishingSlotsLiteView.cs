/*
 * Plays the arrival of a new catch in the row of the trip's places. Updated first shows the places
 * and the score as they were; if there is a new fish, ChangeFish then waits, flies the picture to
 * its place, swaps the card, counts the score up and celebrates a new tier. Without a new fish,
 * the first state is already the final one.
 */
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Trip;

/// <summary>The trip's places after a catch.</summary>
/// <param name="Slots">as they were before it</param>
/// <param name="Score">with the new fish</param>
public sealed record FishingSlotsLiteViewData(IReadOnlyList<FishSlotViewData> Slots, int Score, IReadOnlyList<int> TierThresholds)
{
    /// <summary>Null if it wasn't good enough to be kept.</summary>
    public FishSlotViewData? NewFish { get; init; }
    /// <summary>
    /// Has a meaning only when NewFish is set.
    /// </summary>
    public int NewFishSlotIndex { get; init; }
    /// <summary>There is little else to be seen first.</summary>
    public bool IsBrief { get; init; }
    /// <summary>
    /// If null, the medal can't be tapped.
    /// </summary>
    public Action? TierButton { get; init; }
    public Action<UISfxType>? OnSound { get; init; }

    /// <summary>
    /// Takes the new fish off and puts back the one that it replaced: 446 with a new fish of 120 in
    /// the place of one of 50 gives 376. A free place has a score of 0, which gives 326.
    /// </summary>
    public int ScoreBefore => NewFish == null ? Score : Score - NewFish.Score + Slots[NewFishSlotIndex].Score;
}

/// <summary>The trip's catches in a row over the results. The new one drops into its place, and the score grows by it.</summary>
public sealed class FishingSlotsLiteView : UIPrefabView<FishingSlotsLiteViewData>
{
    public const float PanelHeight = 104;

    /// <summary>The fish, its records and its score are seen first.</summary>
    const float DelayToChangeFish = 2.1f, BriefDelay = 0.9f, FlightSeconds = 0.6f;

    readonly Row slotsRoot = new() { Gap = 6 };
    /// <summary>
    /// In the order of Data.Slots, so that NewFishSlotIndex finds the card too.
    /// </summary>
    readonly List<FishSlotInfoLite> slots = [];
    readonly Image flyingFish = new() { Width = 260, Height = 170, Align = Align.TopLeft, Visible = false, Touchable = false };
    readonly TierButton tierButton = new(66) { Id = "tripScore" };
    readonly Label score = new(Theme.OnPicture.Sized(16)) { Align = Align.Bottom };

    public override bool FillsWindow => true;

    protected override Element Build() => new SafeArea
    {
        Children =
        [
            ResultsView.BesideLevel(new Row
            {
                Identity = (int)UIElementIdentity.ResultsViewFishSlotPanel, Height = PanelHeight, Padding = new(12, 9, 10, 7), Gap = 10,
                Skin = Theme.Glass,
                Children = [slotsRoot, new Panel { Width = 78, Height = 88, Children = [new Panel { Align = Align.Top, Child = tierButton }, score] }],
            }.Bind(row => (row.Align, row.Margin) = ResultsView.PlaceOfSlots(Stage!.IsWide))),
            flyingFish,
        ],
    };

    protected override void Updated()
    {
        slots.Clear();
        slots.AddRange(Data.Slots.Select(slot => new FishSlotInfoLite(slot)));
        slotsRoot.Children = [.. slots];
        ShowScore(Data.ScoreBefore);
        if (Data.NewFish != null) ChangeFish(Data.NewFish);
    }

    /// <summary>
    /// Sets the text and the medal; TellScore sets only the text, for use while counting.
    /// </summary>
    void ShowScore(int value)
    {
        TellScore(value);
        var (tier, isReached) = FishingSlotsUtility.GetTierIndexAndAvailability(value, Data.TierThresholds);
        tierButton.Set(Data.TierButton, tier, isReached);
    }

    /// <summary>
    /// With thresholds 100 and 250, a score of 120 is shown with 250 as its goal, and 300 stands
    /// alone.
    /// </summary>
    void TellScore(int value) => score.Text = FishingSlotsViewData.WithGoal(value, FishingSlotsUtility.GetNextThreshold(value, Data.TierThresholds));

    async void ChangeFish(FishSlotViewData fish)
    {
        // The sequence lasts seconds; the copy keeps its scores and sounds to the catch that it
        // began with.
        var data = Data;
        // Moves nothing: the animation serves as a timer.
        await this.Animate("wait", data.IsBrief ? BriefDelay : DelayToChangeFish, _ => { }).Done;
        var slot = slots[data.NewFishSlotIndex];
        // Isn't awaited, so the place clears while the fish is in the air, in the same time.
        slot.MakeRoom(FlightSeconds);
        await Fly(fish, slot.StageBounds);
        slot.ChangeFish(fish);
        data.OnSound?.Invoke(UISfxType.SND_FX_NEWITEM);
        // The flag counts as well as the number: with a first threshold of 100, 80 gives tier 1
        // not reached and 120 gives tier 1 reached, which is news.
        var before = FishingSlotsUtility.GetTierIndexAndAvailability(data.ScoreBefore, data.TierThresholds);
        await score.Animate("count", 0.7f, t => TellScore((int)Motion.Mix(data.ScoreBefore, data.Score, t))).Done;
        // The medal changes only here, when the count is over.
        ShowScore(data.Score);
        if (before == FishingSlotsUtility.GetTierIndexAndAvailability(data.Score, data.TierThresholds)) return;
        data.OnSound?.Invoke(UISfxType.SND_FX_NEWTIER);
        tierButton.PopIn().Then(() => tierButton.Pulse(0.04f));
    }

    /// <summary>Out of the angler's hands, in an arc, into its place.</summary>
    async Task Fly(FishSlotViewData fish, SKRect place)
    {
        // Both points are turned from stage to local coordinates. The target is half the card's
        // width below its top, in the middle of a square there.
        var (from, to) = (ToLocal(new(Stage.Width / 2, Stage!.Height * 0.4f)), ToLocal(new(place.MidX, place.Top + place.Width / 2)));
        (flyingFish.Source, flyingFish.Visible) = (fish.FishIcon, true);
        await flyingFish.Animate("fly", FlightSeconds, t =>
        {
            // The last term lifts the path: nothing at both ends, and at most 47.5 halfway.
            var at = new SKPoint(Motion.Mix(from.X, to.X, t), Motion.Mix(from.Y, to.Y, t) - 190 * t * (1 - t));
            // Puts the middle of the picture on the point, counted from where the layout has
            // placed it.
            flyingFish.Offset = new(at.X - flyingFish.Width / 2 - flyingFish.Frame.Left, at.Y - flyingFish.Height / 2 - flyingFish.Frame.Top);
            (flyingFish.Scale, flyingFish.Rotation, flyingFish.Alpha) = (Motion.Mix(1, 0.25f, t), 340 * t * t, Math.Min(1, t * 6));
        }, Theme.Ease.In).Done;
        flyingFish.Visible = false;
    }

    /// <summary>
    /// The view stays open; the player is only told that the key does nothing here.
    /// </summary>
    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");
}
