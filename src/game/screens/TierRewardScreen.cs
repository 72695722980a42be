/*
 * Closes a trip in two steps that lie in one tap area. Build creates both columns, with the reward
 * column hidden, and GoOn handles each press: the first swaps the catches for the reward, the next
 * calls OnClose. A trip that reached no tier has no second step, so its first press closes. Which
 * step is showing is kept only in the Visible flags of the two columns.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Screens;

public sealed record KeptFish(string Name, SKImage Picture, Rarity Rarity, int Score, string Weight);

/// <summary>Tiers count from 0; a trip that reached none has -1.</summary>
public sealed record TierRewardData(string Destination, string Spot, int Tier, int Tiers)
{
    public IReadOnlyList<KeptFish> Fish { get; init; } = [];
    public IReadOnlyList<Reward> Rewards { get; init; } = [];
}

/// <summary>The end of a trip, in two steps: what was caught, then what it brings. A press anywhere goes on.</summary>
public sealed class TierRewardScreen : View<TierRewardData>
{
    /// <summary>
    /// Assigned by Catches and Rewards while Build runs; GoOn needs both.
    /// </summary>
    Column catches = null!, rewards = null!;

    public Action? OnClose { get; set; }

    protected override Element Build() => new TapArea(GoOn)
    {
        Id = "goOn", Skin = new Skin { Fill = (Theme.Night.WithAlpha(190), Theme.Night.WithAlpha(235)) },
        Child = new SafeArea { Children = [Catches(), Rewards()] },
    };

    /// <summary>
    /// Tier 0 is the first tier and counts as reached; only a negative value means none.
    /// </summary>
    bool HasTier => Data.Tier >= 0;

    void GoOn()
    {
        // Hidden catches mean the reward is already showing, so this press ends the screen. With
        // Tier -1 the catches are still visible, but the second test closes at once.
        if (!catches.Visible || !HasTier) { OnClose?.Invoke(); return; }
        (catches.Visible, rewards.Visible) = (false, true);
        rewards.PopIn();
    }

    /// <summary>
    /// With no fish the card area is empty and the total reads 0. The badge of the reached tier is
    /// drawn at 92 and the others at 70, so it stands out in the row.
    /// </summary>
    Column Catches() => catches = new Column
    {
        Padding = new(24, 56, 24, 40), Gap = Theme.Space.L, AlignItems = new(Place.Center, Place.Center),
        Children =
        [
            new Label("Trip complete", Theme.Display.Sized(54)),
            new Label($"{Data.Destination}  ·  {Data.Spot}", Theme.Body with { Size = 20, Color = Theme.Mist }),
            new Flow { Gap = Theme.Space.M, Width = 480, Centered = true, Children = [.. Data.Fish.Select(Card)] },
            new Label($"<sprite name=glowing-star> {Data.Fish.Sum(fish => fish.Score):N0}", Theme.Display.Sized(62)),
            new Row { Gap = 10, Children = [.. Enumerable.Range(0, Data.Tiers).Select(tier => TierBadge(tier, tier == Data.Tier ? 92 : 70))] },
            Hint(HasTier ? "Tap to see your reward" : "Tap to continue"),
        ],
    };

    static Column Card(KeptFish fish) => new()
    {
        Width = 150, Padding = new(10, 10, 10, 13), Skin = Theme.Of(fish.Rarity).Frame,
        Children =
        [
            new Image(fish.Picture) { Height = 78 },
            new Label(fish.Name, Theme.OnPicture.Sized(18)) { Align = Align.Top },
            new Label(fish.Weight, Theme.Small.OnDark) { Align = Align.Top },
            new Label($"<sprite name=glowing-star> {fish.Score:N0}", Theme.OnPicture.Sized(21)) { Align = Align.Top },
        ],
    };

    /// <summary>
    /// With Data.Tier = 2, badges 0 and 1 are blue, 2 is gold with a glow, and those from 3 on are
    /// dark. The label adds 1, so tier 2 reads "3". Radius, gap and text are fractions of size,
    /// which lets the same badge serve at 70, 92 and 150.
    /// </summary>
    Panel TierBadge(int tier, float size)
    {
        bool reached = tier <= Data.Tier;
        return new Panel
        {
            Width = size, Height = size,
            Skin = tier == Data.Tier
                ? Theme.GoldButton with { Radius = size / 2, BorderWidth = 4, Shadow = new(Theme.Amber.WithAlpha(200), 30) }
                : (reached ? Theme.BlueButton : Theme.DarkButton) with { Radius = size / 2 },
            Child = new Column
            {
                AlignItems = Align.Center, Gap = -size * 0.07f, Margin = new(0, 0, 0, 6),
                Children =
                [
                    new Label("Tier", Theme.OnPicture.Sized(size * 0.22f)),
                    new Label($"{tier + 1}", Theme.OnPicture.Sized(size * 0.46f)),
                ],
            },
        };
    }

    /// <summary>
    /// Built even when no tier was reached, but GoOn then closes before it could be shown.
    /// </summary>
    Column Rewards() => rewards = new Column
    {
        Visible = false, Padding = new(24, 56, 24, 40), Gap = Theme.Space.XL, AlignItems = new(Place.Center, Place.Center),
        Children =
        [
            new Label("Your reward", Theme.Display.Sized(54)),
            TierBadge(Data.Tier, 150),
            new Flow
            {
                Width = 450, Gap = Theme.Space.L, Centered = true,
                Children = [.. Data.Rewards.Select(reward => new RewardTile(reward) { OnDark = true })],
            },
            Hint("Tap to collect"),
        ],
    };

    static Label Hint(string text)
    {
        // Held in a variable so that the pulse can be started before the label is returned.
        var hint = new Label(text, Theme.Body.OnDark.Sized(20)) { Margin = new(0, 20, 0, 0) };
        hint.Pulse(0.04f);
        return hint;
    }
}
