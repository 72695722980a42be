using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using Rarity = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Trip;

/// <summary>How a match ended.</summary>
public sealed record ResultsViewData(string Title, bool HasWin, string FishName, Rarity FishRarity)
{
    /// <summary>The player has never caught this kind before.</summary>
    public bool IsNewSpecies { get; init; }
    public string FishWeight { get; init; } = "";
    public bool HasWeightRecord { get; init; }
    public string FishTime { get; init; } = "";
    public bool HasTimeRecord { get; init; }
    public int FishScore { get; init; }
    /// <summary>What the trip's score has won by the fish, and why. Null where no catches are kept.</summary>
    public (int Points, Term Reason)? Gain { get; init; }
    /// <summary>What the fish has taught for the season pass, and the level that this has reached. 0 for none.</summary>
    public int SeasonXp { get; init; }
    public int NewSeasonLevel { get; init; }
    /// <summary>A live event may multiply the score.</summary>
    public float ScoreMultiplier { get; init; } = 1;
    /// <summary>What the player was before this match, and what he has become.</summary>
    public ProgressionSystemResponseDto ProgressBefore { get; init; } = new();
    public ProgressionSystemResponseDto Progress { get; init; } = new();
    /// <summary>It deserves a moment.</summary>
    public bool IsSpecial => IsNewSpecies || HasWeightRecord || HasTimeRecord;
    /// <summary>The trip's catches are shown over this screen.</summary>
    public bool HasSlots { get; init; } = true;
    public Action? HomeButton { get; init; }
    /// <summary>Everything has been shown.</summary>
    public Action? OnEnableHomeButton { get; init; }
    public Action<float>? OnDragFish { get; init; }
    public Action<UISfxType>? OnSound { get; init; }
    public Action<GameplaySfxType>? OnEffect { get; init; }
}

/// <summary>
/// The catch, with the fish itself in the middle: the player can turn it. What it weighs, what it beats and what it scores enters one after the other.
/// In a wide window its facts stand at the left edge and the trip's catches at the right one.
/// </summary>
public sealed class ResultsView : UIPrefabView<ResultsViewData>
{
    const float ButtonHeight = 78, Edge = 22, FactHeight = 66, LevelHeight = 56;
    /// <summary>From the screen's edge to the trip's catches.</summary>
    const float RoomBelowSlots = Edge + ButtonHeight + Theme.Space.M + LevelHeight + Theme.Space.M;

    readonly Label title = new(Theme.Display.Sized(54)), fishName = new(Theme.Display.Sized(36)) { Id = "name" };
    readonly Row facts = new() { Gap = Theme.Space.M };
    readonly IncrementValueFX scoreIncrement = new(Theme.Display.Sized(58));
    readonly Label multiplier = new(Theme.Display.Sized(54)) { Color = Theme.Amber, Visible = false };
    readonly PlayerView level = new() { Id = "level", Height = LevelHeight };
    readonly PrimaryButton homeButton = new("UI_CONTINUE") { Id = "continue", Width = 300, Height = ButtonHeight, TextSize = 34 };
    readonly List<Badge> records = [];
    readonly Badge newSpecies = new() { Term = "RV_NEW_SPECIES", Color = Theme.Leaf, Alpha = 0, Height = 34, Visible = false };
    readonly Row score = new() { Gap = Theme.Space.S, Height = 66 };
    readonly Column gain = new() { Align = Align.Center, Margin = new(8, 0, 0, 0), Alpha = 0 };

    /// <summary>The catch is to be seen: nothing else should lie over it.</summary>
    public bool HoldsFish { get; private set; }

    /// <summary>The score is multiplied. An event's player is in a hurry: he may go on at once, and his experience stands there as it has become.</summary>
    bool HasEvent => Data.ScoreMultiplier > 1;

    /// <summary>Of what the steps take for a fish to remember.</summary>
    float Pace => Data.IsSpecial ? 1 : 0.5f;

    /// <summary>Where the trip's catches stand, which lie over this screen.</summary>
    public static (Align Align, Edges Margin) PlaceOfSlots(bool isWide) => isWide
        ? (Align.BottomRight, new Edges(Edge))
        : (Align.Bottom, new Edges(0, 0, 0, RoomBelowSlots));

    /// <summary>For what stands beside the player's level in a wide window: it is as large there as the room allows.</summary>
    public static Magnifier BesideLevel(Element part) => new() { NeededWidth = 1460, Child = new Panel { Child = part } };

    public override bool FillsWindow => true;

    protected override Element Build() => new Panel
    {
        Children =
        [
            new Panel { Align = Align.BottomBar, Height = 620, Skin = new Skin { Fill = (Theme.Night.WithAlpha(0), Theme.Night.WithAlpha(235)) } },
            new Panel { Align = Align.TopBar, Height = 250, Skin = new Skin { Fill = (Theme.Night.WithAlpha(150), Theme.Night.WithAlpha(0)) } },
            Data.HasWin && Data.FishRarity >= Rarity.Epic ? new Confetti() : null,
            new DragArea { Id = "fish", OnMove = by => Data.OnDragFish?.Invoke(by.X) },
            new SafeArea { Children = [BesideLevel(Middle()), BesideLevel(facts.Bind(PlaceFacts))] },
        ],
    };

    /// <summary>In a tall window it leaves room for the facts and the catches.</summary>
    Column Middle() => new Column
    {
        Width = Stage.Width, AlignItems = Align.Top, Gap = Theme.Space.M,
        Children =
        [
            title,
            new Row
            {
                Gap = Theme.Space.S, Visible = Data.HasWin,
                Children =
                [
                    new Panel
                    {
                        Height = 34, Padding = new(18, 0), Skin = Theme.Of(Data.FishRarity).Frame with { Radius = 17, Lip = 0 },
                        Child = new Label(RarityName, Theme.OnPicture.Sized(19)) { Align = Align.Center },
                    },
                    newSpecies,
                ],
            },
            new Spacer(),
            fishName,
            score,
            new Panel { Height = FactHeight + 8 }.Bind(room => room.Visible = !Stage!.IsWide),
            new Panel { Height = FishingSlotsLiteView.PanelHeight }.Bind(room => room.Visible = Data.HasSlots && !Stage!.IsWide),
            level.Bind(bar => bar.Width = Stage!.IsWide ? 360 : 480),
            homeButton,
        ],
    }.BindToWindow(middle => middle.Padding = new(18, middle.HasWideRoom ? 14 : 34, 18, Edge)); // the angler's head is near there

    void PlaceFacts(Element row) => (row.Align, row.Margin) = Stage!.IsWide
        ? (Align.BottomLeft, new Edges(Edge))
        : (Align.Bottom, new Edges(0, 0, 0, RoomBelowSlots + (Data.HasSlots ? FishingSlotsLiteView.PanelHeight + Theme.Space.M : 0)));

    Term RarityName => new($"R_{$"{Data.FishRarity}".ToUpperInvariant()}");

    Panel Fact(string sign, Term name, string value, bool isRecord, Term? praise = null)
    {
        var record = new Badge
        {
            Term = praise ?? new Term("RV_RECORD", RarityName), Color = Theme.Sunset, Align = Align.TopRight, Margin = new(0, -21, -4, 0), Rotation = 3, Alpha = 0,
            Visible = isRecord,
        };
        if (isRecord) records.Add(record);
        return new Panel
        {
            Grow = 1, Height = FactHeight, Skin = Theme.Glass,
            Children =
            [
                new Row
                {
                    Gap = Theme.Space.M, Padding = new(14, 0),
                    Children =
                    [
                        new Image(sign, 32) { Tint = Theme.Mist },
                        new Column { Children = [new Label(name, Theme.Small) { Color = Theme.Mist }, new Label(value, Theme.OnPicture.Sized(24))] },
                    ],
                },
                record,
            ],
        };
    }

    protected override void Updated()
    {
        (HoldsFish, title.Text, fishName.Text) = (Data.HasWin, Data.Title, Data.FishName);
        records.Clear();
        newSpecies.Visible = Data.IsNewSpecies;
        score.Visible = Data.HasWin;
        score.Children =
        [
            new Image("glowing-star", 60), scoreIncrement, Data.Gain == null ? new Label(new Term("RV_POINTS"), Theme.OnPicture.Sized(24)) { Align = Align.Center } : null,
            multiplier, gain,
        ];
        gain.Visible = Data.Gain != null;
        if (Data.Gain is { } won) gain.Children =
        [
            new Label($"+{won.Points:N0}", Theme.OnPicture.Sized(30)) { Id = "gain", Color = won.Points > 0 ? Theme.Leaf.Top : Theme.Mist },
            new Label(won.Reason, Theme.OnPicture.Sized(17)),
        ];
        facts.Width = Data.HasWin ? 504 : 246; // of a fish that got away there is no time to tell
        facts.Children =
        [
            Fact("scales-fill", "RV_WEIGHT", Data.FishWeight, Data.HasWeightRecord),
            Data.HasWin ? Fact("timer-fill", "R_SECONDS", Data.FishTime, Data.HasTimeRecord) : null,
            Data.SeasonXp > 0 ? Fact("medal-fill", "RV_SEASON", $"+{Data.SeasonXp}", Data.NewSeasonLevel > 0, new("BPV_RANK", Data.NewSeasonLevel)) : null,
        ];
        homeButton.OnTap = GoHome;
        level.OnSound = Data.OnEffect;
        level.ApplyValuesWithoutAnimation(Data.HasWin && !HasEvent ? Data.ProgressBefore : Data.Progress);
        title.PopIn();
        if (Data.HasWin) ShowCatch();
        if (!Data.HasWin || HasEvent) EnableHomeButton();
    }

    async void ShowCatch()
    {
        homeButton.Enabled = false;
        (fishName.Alpha, facts.Alpha, score.Alpha) = (0, 0, 0);
        level.SecondsToRun = Pace;
        await Pause(0.4f);
        fishName.PopIn();
        if (Data.IsNewSpecies) newSpecies.PopIn();
        await Pause(0.25f);
        await facts.FadeTo(1).Done;
        foreach (var record in records)
        {
            Data.OnSound?.Invoke(UISfxType.SND_SFX_REWARDS);
            record.PopIn();
            await Pause(0.25f);
        }
        score.PopIn();
        await Task.WhenAll(CountScore(), HasEvent ? Task.CompletedTask : level.ShowXpChangeAnimation(Data.Progress));
        if (!homeButton.Enabled) EnableHomeButton();
    }

    async Task CountScore()
    {
        await CountUp();
        gain.PopIn();
    }

    async Task CountUp()
    {
        scoreIncrement.TimeToIncrement = 1.4f * Pace;
        scoreIncrement.OnCount = counts => { if (counts) Data.OnEffect?.Invoke(GameplaySfxType.SND_FX_SCORECOUNTER); };
        if (!HasEvent)
        {
            scoreIncrement.SetValue(0, Data.FishScore);
            await Pause(1.5f);
            return;
        }
        int before = (int)(Data.FishScore / Data.ScoreMultiplier);
        scoreIncrement.SetValue(0, before);
        await Pause(1.5f);
        (multiplier.Text, multiplier.Visible) = ($"×{Data.ScoreMultiplier:0.#}", true);
        Data.OnSound?.Invoke(UISfxType.SND_SFX_REWARDS);
        await multiplier.PopIn().Done;
        await Pause(0.5f);
        multiplier.Visible = false;
        scoreIncrement.SetValue(before, Data.FishScore);
        await Pause(1.5f);
    }

    Task Pause(float seconds) => this.Animate("pause", seconds * Pace, _ => { }).Done;

    void EnableHomeButton()
    {
        homeButton.Enabled = true;
        homeButton.Pulse(0.03f);
        Data.OnEnableHomeButton?.Invoke();
    }

    void GoHome()
    {
        homeButton.OnTap = null;
        Data.HomeButton?.Invoke();
    }

    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");
}
