/*
 * Plays the end of a trip on two columns that lie in one tap area. Build makes the elements from
 * Data, Updated starts Count, and Count pops in the cards, adds up their scores and then sends the
 * bar through the tiers. The first press, even in the middle of this, calls ShowRewards; a later
 * one reports OnClickToClose. rewardsScreen.Visible tells which step is on, and since both methods
 * run on across their pauses, Count looks at it after each one. canClose holds the second press
 * back until the reward has had its moment.
 */
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Trip;

/// <summary>What a trip has brought.</summary>
public sealed record FishingSlotsReceiveRewardsViewData(string DestinationName, string SpotName, IReadOnlyList<int> TierThresholds)
{
    /// <summary>Of the spot.</summary>
    public SKImage? Picture { get; init; }
    public IReadOnlyList<FishSlotViewData> FishSlotViewDataList { get; init; } = [];
    public IReadOnlyList<Reward> Rewards { get; init; } = [];
    public Action? OnClickToClose { get; init; }
    public Action<UISfxType>? OnSound { get; init; }

    /// <summary>
    /// The same sum that Count reaches card by card, so the tier on the reward button fits the
    /// score that was counted.
    /// </summary>
    public int TotalScore => FishSlotViewDataList.Sum(fish => fish.Score);
    /// <summary>Counted from 0; -1 for none.</summary>
    public int CurrentTier => FishingSlotsUtility.CountTiers(TotalScore, TierThresholds) - 1;
}

/// <summary>
/// The end of a trip in two steps: each fish adds its score and the tiers light up one after the other; then a press shows what the highest one gives.
/// Another press takes it.
/// </summary>
public sealed class FishingSlotsReceiveRewardsView : UIPrefabView<FishingSlotsReceiveRewardsViewData>, IHidesWorld
{
    readonly Label totalScore = new("0", Theme.Display.Sized(64));
    readonly Column fishSlotsScreen = new(), rewardsScreen = new() { Visible = false };
    readonly Panel light = new() { Visible = false };
    readonly List<FishSlotCard> cards = [];
    readonly List<RewardTile> tiles = [];
    readonly TierButton rewardTierButton = new(210) { Touchable = false };
    readonly Label hint = new(new Term("TRV_SEE_REWARD"), Theme.Body.OnDark.Sized(20)) { Alpha = 0, Align = Align.Center };
    Rays glow = null!;
    TierScale scale = null!;
    Postcard postcard = null!;
    bool canClose;

    public override bool FillsWindow => true;

    protected override Element Build()
    {
        scale = new(Data.TierThresholds, 500) { Id = "tiers", Touchable = false };
        glow = new(() => totalScore) { Reach = 430, Color = Theme.Sky, Alpha = 0.45f };
        return new TapArea(OnClick)
        {
            Id = "goOn", IsMain = true, Skin = new Skin { Fill = Theme.Feature.Fill },
            Children = [glow, light, new SafeArea { Child = new Magnifier { Child = new Panel { Children = [Catches(), Rewards(), Hint()] } } }],
        };
    }

    /// <summary>The catches are laid on it. In a wide window it takes all the height that they leave.</summary>
    Postcard PlaceOfTrip() => new Postcard(Data.Picture, Data.SpotName, Data.DestinationName).BindToWindow(card =>
        (card.Grow, card.Width, card.Height) = HasWideRoom ? (1, 940, float.NaN)
            : (0, 440, Data.FishSlotViewDataList.Count > 3 ? 220 : 290)); // a second row of fish needs the room

    Column Catches()
    {
        postcard = PlaceOfTrip();
        var (width, height) = Data.FishSlotViewDataList.Count > 2 ? (148, 158) : (162, 180);
        // Invisible until Count pops them in. They keep the order of the data, since Count pairs
        // cards[i] with the score at i.
        cards.AddRange(Data.FishSlotViewDataList.Select(slot => new FishSlotCard(slot, width, height) { Alpha = 0 }));
        (fishSlotsScreen.Padding, fishSlotsScreen.Gap, fishSlotsScreen.AlignItems) = (new(20, 36, 20, 90), Theme.Space.L, new(Place.Center, Place.Center));
        // The margin of -76 draws the cards up onto the postcard; without cards it is 0, so that
        // the score isn't drawn up in their place.
        fishSlotsScreen.Children =
        [
            new Label(new Term("TRV_TRIP_COMPLETE"), Theme.Display.Sized(54)),
            postcard,
            new Flow
            {
                Gap = Theme.Space.M, Centered = true, Margin = new(0, cards.Count > 0 ? -76 : 0, 0, 0), Children = [.. cards],
            }.BindToWindow(row => row.Width = HasWideRoom ? 1000 : 500),
            new Row { Gap = Theme.Space.M, Children = [new Image("glowing-star", 68), totalScore] },
            scale,
        ];
        return fishSlotsScreen;
    }

    Column Rewards()
    {
        tiles.AddRange(Data.Rewards.Select(reward => new RewardTile(reward) { OnDark = true, Side = Data.Rewards.Count > 2 ? 140 : 176 }));
        (rewardsScreen.Padding, rewardsScreen.Gap, rewardsScreen.AlignItems) = (new(20, 36, 20, 90), 44, new(Place.Center, Place.Center));
        rewardsScreen.Children =
        [
            new Label(new Term("TRV_YOUR_REWARD"), Theme.Display.Sized(54)),
            rewardTierButton,
            new Flow { Width = 480, Gap = Theme.Space.XL, Centered = true, Children = [.. tiles] },
        ];
        light.Children = [new Rays(() => rewardTierButton) { Reach = 620 }, new Confetti()];
        return rewardsScreen;
    }

    /// <summary>
    /// Lies outside both columns, so it stays when they change places and serves both steps, each
    /// with its own text.
    /// </summary>
    Panel Hint() => new Panel { Height = 30, Align = Align.BottomBar, Child = hint }.BindToWindow(foot => foot.Margin = new(0, 0, 0, foot.HasWideRoom ? 32 : 44));

    protected override void Updated() => Count();

    /// <summary>Every fish brings its score along; when all are there, the bar runs through the tiers. It ends as soon as the reward is shown.</summary>
    async void Count()
    {
        // As t runs from 0 to 1 the postcard shrinks from 1.4 to its true size and swings from 7
        // to -2, as if dropped on a table.
        postcard.Animate("land", 0.45f, t => (postcard.Scale, postcard.Alpha, postcard.Rotation) = (1.4f - 0.4f * t, t, 7 - 9 * t));
        await Pause(0.5f);
        int total = 0;
        for (int i = 0; i < cards.Count && !rewardsScreen.Visible; i++)
        {
            Data.OnSound?.Invoke(UISfxType.SND_FX_FISH_CARD_ENTER);
            cards[i].PopIn();
            // The animation reads these frame by frame and needs fixed ends, while total goes on
            // growing. Scores of 300 and 200 count from 0 to 300, then from 300 to 500.
            int before = total, after = total += Data.FishSlotViewDataList[i].Score;
            totalScore.Animate("count", 0.3f, t => totalScore.Text = $"{(int)Motion.Mix(before, after, t):N0}");
            await Pause(0.32f);
        }
        if (rewardsScreen.Visible) return;
        // Set before the score, so that no tier passes unheard while the bar fills.
        scale.Bar.OnTierChange = ShowTier;
        scale.Bar.SetNewScore(total, secondsOfStep: 0.3f);
        await Pause(0.9f);
        if (!rewardsScreen.Visible) ShowHint();
    }

    /// <summary>
    /// An animation that draws nothing serves as the clock.
    /// </summary>
    Task Pause(float seconds) => this.Animate("pause", seconds, _ => { }).Done;

    void ShowTier(int tier)
    {
        scale.SetReached(tier);
        scale.Celebrate(tier);
        Data.OnSound?.Invoke(UISfxType.SND_FX_NEWTIER);
    }

    void ShowHint()
    {
        hint.FadeTo(1);
        hint.Pulse(0.04f);
    }

    void OnClick()
    {
        // ShowRewards makes rewardsScreen visible before its first await, so a quick second press
        // lands in the other branch and can't start it twice.
        if (!rewardsScreen.Visible) ShowRewards();
        else if (canClose)
        {
            // Dropped first, so that further presses don't report OnClickToClose again.
            canClose = false;
            Data.OnClickToClose?.Invoke();
        }
    }

    async void ShowRewards()
    {
        fishSlotsScreen.Visible = false;
        glow.Visible = false;
        rewardsScreen.Visible = true;
        light.Visible = true;
        scale.Bar.OnTierChange = null; // who is quicker than the count hears nothing more of it
        // CurrentTier counts from 0 and the button gets one more: 2 is passed as 3, and -1 for no
        // tier as 0.
        rewardTierButton.Set(null, Data.CurrentTier + 1, isRewardAvailable: true);
        hint.Term = "TRV_COLLECT";
        hint.Alpha = 0;
        foreach (var tile in tiles) tile.Alpha = 0;
        Data.OnSound?.Invoke(UISfxType.SND_SFX_REWARDS);
        rewardTierButton.PopIn().Then(() => rewardTierButton.Pulse(0.04f));
        light.Alpha = 0;
        light.FadeTo(1, Theme.Time.Slow);
        await Pause(0.4f);
        canClose = true; // a double click opens the reward, and doesn't throw it away unseen
        foreach (var tile in tiles)
        {
            // Closing is already allowed here, so a press doesn't have to wait for the last tile.
            Data.OnSound?.Invoke(UISfxType.SND_FX_NEWITEM);
            tile.PopIn();
            await Pause(0.2f);
        }
        ShowHint();
    }

    /// <summary>
    /// The back key takes the same two steps as a press, so it can't skip the reward.
    /// </summary>
    public override void OnBackKey() => OnClick();
}
