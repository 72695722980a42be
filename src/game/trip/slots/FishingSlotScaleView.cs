/*
 * Shows the trip's score counting up along a bar of tiers, with the rewards of one tier at a time
 * and a button to claim them. Updated fills the elements from the score seen last and starts the
 * bar; the controller then calls UpdateProgressionBar with the present score. The bar calls back:
 * OnScoreTransitionStart counts the number along with it, and OnTierChange moves on to the new
 * tier when the fill gets there. The shown tier changes only in ShowTier, which also decides
 * between the claim button and the note in its place.
 */
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Trip;

/// <summary>The trip's score, its tiers and catches.</summary>
/// <param name="CurrentScore">the score that was shown last: the screen counts on from there</param>
public sealed record FishingSlotScaleViewData(string PlaceName, IReadOnlyList<int> TierThresholds, int CurrentScore)
{
    public string SpotName { get; init; } = "";
    /// <summary>Of the spot.</summary>
    public SKImage? Picture { get; init; }
    public IReadOnlyList<FishSlotViewData> FishSlotsData { get; init; } = [];
    /// <summary>What each tier pays.</summary>
    public IReadOnlyList<IReadOnlyList<Reward>> TierRewards { get; init; } = [];
    public Action? BackButton { get; init; }
    public Action? ClaimButton { get; init; }
    public Action<UISfxType>? OnSound { get; init; }
}

/// <summary>What the trip is worth so far, what each tier pays, and the way to take it and go home.</summary>
public sealed class FishingSlotScaleView : UIPrefabView<FishingSlotScaleViewData>, IHidesWorld
{
    readonly Label currentScore = new("0", Theme.Display.Sized(64)), tierName = new(Theme.Heading.Sized(21));
    readonly Label tierScore = new(Theme.OnPicture.Sized(28)) { Color = Theme.Mist };
    readonly Row rewards = new() { Gap = Theme.Space.M, Height = 122, AlignItems = new(Place.Center, Place.Center) };
    readonly PrimaryButton claimButton = new("FSV_CLAIM") { Id = "claim", Height = 76, TextSize = 32 };
    /// <summary>
    /// As high as the claim button, because it takes that button's place when the shown tier can't
    /// be claimed.
    /// </summary>
    readonly Panel noClaimInfo = new() { Height = 76, Skin = Theme.Well with { Radius = 20 } };
    readonly Label noClaimText = new(Theme.Heading) { Color = Theme.InkSoft, Align = Align.Center };
    /// <summary>
    /// Null until Build has run, since it needs the thresholds from Data.
    /// </summary>
    TierScale scale = null!;
    /// <summary>
    /// The score is where the count ends, countedScore is the number on the label at this moment,
    /// and shownTier, from 0, is the tier whose rewards are on view.
    /// </summary>
    int score, countedScore, shownTier;

    public override bool FillsWindow => true;

    protected override Element Build()
    {
        scale = new(Data.TierThresholds, 500) { Id = "tiers" };
        // Data is read at the tap, not here, so the action is the one that Data holds by then.
        claimButton.OnTap = () => Data.ClaimButton?.Invoke();
        noClaimInfo.Child = noClaimText;
        return new Panel
        {
            Blocks = true, Skin = new Skin { Fill = Theme.Feature.Fill },
            Child = new SafeArea
            {
                Children =
                [
                    Magnifier.AtEdge(new RoundButton("arrow-left-bold", () => Data.BackButton?.Invoke(), 56) { Id = "back", Align = Align.TopLeft, Margin = new(14, 12, 0, 0) }),
                    new Magnifier
                    {
                        Align = new(Place.Center, Place.Fill),
                        Child = new Column
                        {
                            Padding = new(12, 18, 12, 12), AlignItems = new(Place.Center, Place.Center),
                            Children =
                            [
                                new Spread(new Column
                                {
                                    Gap = Theme.Space.M, AlignItems = new(Place.Center, Place.Center),
                                    Children =
                                    [
                                        new Panel().Switch(() => HasWideRoom, isWide => isWide
                                            ? new Postcard(Data.Picture, Data.SpotName, Data.PlaceName) { Width = 560, Height = 350, Margin = new(0, 0, 0, Theme.Space.L) }
                                            : new Panel { Height = 44, Child = new Label(Data.PlaceName, Theme.Display.Sized(32)) { MaxWidth = 360, Align = Align.Center } }),
                                        new Row { Gap = Theme.Space.S, Children = [new Image("glowing-star", 62), currentScore, tierScore] },
                                        scale,
                                    ],
                                }, Sheet()) { Grow = 0 },
                            ],
                        },
                    }.BindToWindow(room => room.Width = HasWideRoom ? SheetRoom.WideWidth : Stage.Width),
                ],
            },
        };
    }

    Column Sheet() => new()
    {
        Width = 516, Margin = new(0, 4, 0, 0), Padding = new(12, 14, 12, 14), Gap = Theme.Space.M, Skin = Theme.Sheet,
        Children =
        [
            new Column
            {
                Padding = new(10, 6, 10, 4), Skin = Theme.Well,
                Children = [new Panel { Height = 28, Child = tierName }, rewards],
            },
            new Flow { Gap = 9, Centered = true, Children = [.. Data.FishSlotsData.Select(slot => new FishSlotCard(slot, 157, 172))] },
            claimButton, noClaimInfo,
        ],
    };

    protected override void Updated()
    {
        tierName.Align = Align.Center;
        score = Data.CurrentScore;
        for (int i = 0; i < scale.Buttons.Count; i++)
        {
            // The loop has one i for all its rounds; without this copy, every button would select
            // the tier after the last.
            int tier = i;
            scale.Buttons[i].Set(() => SelectTier(tier), i + 1, isRewardAvailable: false);
        }
        // Comes after the loop, in which Set has just given each button the look of a tier without
        // a reward.
        scale.SetReached(ReachedTier);
        // With no tier reached, the first one is shown as the aim.
        ShowTier(Math.Max(0, ReachedTier), ReachedTier);
        (scale.Bar.OnTierChange, scale.Bar.OnScoreTransitionStart) = (OnTierChange, OnScoreTransitionStart);
        // Calls OnScoreTransitionStart at once, so the callbacks have to be in place before it.
        // This first move never calls OnTierChange.
        scale.Bar.Initialize(score);
    }

    /// <summary>Counted from 0; -1 for none.</summary>
    int ReachedTier => FishingSlotsUtility.CountTiers(score, Data.TierThresholds) - 1;

    /// <summary>Counts on to what the last catches have added.</summary>
    public void UpdateProgressionBar(int newScore)
    {
        // Set before the rest, because ReachedTier and ShowTier work from it.
        score = newScore;
        scale.Bar.SetNewScore(newScore);
        // Stays on the shown tier until the bar arrives. With thresholds 100, 250 and 500, going
        // from 120 to 180 keeps the first tier and makes 250 the goal. Going from 80 to 300 leaves
        // the goal at 100 until OnTierChange brings the second tier and 500.
        ShowTier(shownTier, shownTier == ReachedTier ? Math.Min(shownTier + 1, Data.TierThresholds.Count - 1) : shownTier);
    }

    /// <summary>
    /// Off while the trip is being finished; the controller turns it on again if that fails.
    /// </summary>
    public void ChangeClaimButtonEnabled(bool enabled) => claimButton.Enabled = enabled;

    /// <summary>
    /// The tapped tier is its own goal, so its own threshold stands beside the score.
    /// </summary>
    void SelectTier(int tier)
    {
        Data.OnSound?.Invoke(UISfxType.SND_BTN_SELECT);
        ShowTier(tier, tier);
    }

    /// <summary>
    /// Called once in a move, with the highest tier reached, even if the score has jumped over
    /// several. After the last tier, the goal stays at the last threshold.
    /// </summary>
    void OnTierChange(int tier)
    {
        scale.SetReached(tier);
        scale.Celebrate(tier);
        ShowTier(tier, Math.Min(tier + 1, Data.TierThresholds.Count - 1));
        Data.OnSound?.Invoke(UISfxType.SND_FX_NEWTIER);
    }

    /// <param name="tier">whose rewards are shown</param>
    /// <param name="goal">whose score is the next one to reach</param>
    void ShowTier(int tier, int goal)
    {
        shownTier = tier;
        // Updated passes -1 when no tier is reached.
        goal = Math.Max(0, goal);
        for (int i = 0; i < scale.Buttons.Count; i++) scale.Buttons[i].SetHighlight(i == tier);
        tierScore.Text = $"/ {Data.TierThresholds[goal]:N0}";
        // Compares the final score, not the counted one, so the colour can turn gold before the
        // number gets there.
        currentScore.Color = score < Data.TierThresholds[goal] ? Theme.White : Theme.Gold.Top;
        tierName.Term = new("FSV_TIER_GIVES", tier + 1);
        // Needs an entry in TierRewards for the tier, in the order of the thresholds.
        rewards.Children = [.. Data.TierRewards[tier].Select(reward => new RewardTile(reward) { Side = 88 })];
        (claimButton.Visible, noClaimInfo.Visible) = (tier == ReachedTier, tier != ReachedTier);
        // A lower tier gives way to a better prize; a higher one tells how many points are
        // missing, such as 200 for a threshold of 500 at a score of 300. For the reached tier the
        // note is hidden.
        noClaimText.Term = tier < ReachedTier ? new Term("FSV_BETTER_PRIZE") : new Term("FSV_NO_PRIZE", $"{Data.TierThresholds[tier] - score:N0}");
    }

    void OnScoreTransitionStart(float seconds, int newScore)
    {
        // Kept apart, because each frame overwrites countedScore and the mix needs a fixed start.
        // The count thus goes on from the number on the label.
        int from = countedScore;
        currentScore.Animate("count", seconds, t => currentScore.Text = $"{countedScore = (int)Motion.Mix(from, newScore, t):N0}", Theme.Ease.InOut);
    }

    public override void OnBackKey() => Data.BackButton?.Invoke();
}
