using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

public sealed record TryAgainViewData
{
    /// <summary>The line broke; if not, the fish was quicker.</summary>
    public bool LineBreaks { get; init; }
    public Rarity FishRarity { get; init; }
    public string FishName { get; init; } = "";
    public SKImage? Fish { get; init; }
    /// <summary>The part of the way that was left, 0 to 1: so near!</summary>
    public float DistanceLeft { get; init; }
    /// <summary>The same as the player reads it during the fight.</summary>
    public int MetresLeft { get; init; }
    public int RemainingRetries { get; init; }
    /// <summary>Of the next try. 0 is free.</summary>
    public int CostValue { get; init; }
    /// <summary>Of the one after it; 0 if there is none, or if it costs no more.</summary>
    public int NextCostValue { get; init; }
    public bool HasCurrency { get; init; } = true;
    /// <summary>What the player has.</summary>
    public int Balance { get; init; }
    public Action? OnClickTryAgain { get; init; }
    public Action? OnClickLeaveGame { get; init; }
    /// <summary>Null while there is nothing to watch in the place of paying.</summary>
    public Action? OnClickRewardAds { get; init; }
}

/// <summary>The fish is gone. The same one can be fought again, for a price, or left.</summary>
public sealed class TryAgainView : UIPrefabView<TryAgainViewData>
{
    readonly FishRarityGroupVFX fishRarityGroupVFX = new() { Width = 460, Height = 320 };
    ActionButton againButton = null!;
    bool isAnswered;

    public override bool FillsWindow => true;

    protected override Element Build() => new Panel
    {
        Blocks = true, Skin = new Skin { Fill = (Theme.Night.WithAlpha(60), Theme.Night.WithAlpha(225)) },
        Child = new SafeArea
        {
            Children =
            [
                new Chip("coin") { Id = "balance", Align = Align.TopRight, Margin = 14, Height = 44, TextSize = 22, Touchable = false }
                    .Bind(chip => (chip.Text, chip.Visible) = ($"{Data.Balance:N0}", Data.CostValue > 0)),
                new RisingColumn
                {
                    Align = Align.BottomBar, Margin = new(30, 0, 30, 44), Gap = Theme.Space.L, AlignItems = Align.Bottom,
                    Children =
                    [
                        new Label(Theme.Display.Sized(62)) { Id = "title" }
                            .Bind(label => (label.Term, label.Color) = Data.LineBreaks ? ("TA_LINE_BROKEN", Theme.Ember.Top) : ("TA_FISH_ESCAPED", Theme.Mist)),
                        fishRarityGroupVFX.With(frame => frame.Content = Lost()),
                        new Label(Theme.OnPicture.Sized(22)) { Wrap = true, MaxWidth = 440 }
                            .Bind(label => label.Term = Data.LineBreaks ? "TA_LINE_BROKEN_DESCRIPTION" : "TA_FISH_ESCAPED_DESCRIPTION"),
                        new Column
                        {
                            Gap = Theme.Space.L, AlignItems = Align.Bottom,
                            Children =
                            [
                                TryAgainButton(),
                                new SecondaryButton("TA_WATCH", () => Answer(Data.OnClickRewardAds)) { Id = "watch", Width = 300 }
                                    .Bind(button => button.Visible = Data.OnClickRewardAds != null),
                                new Label(Theme.Strong.OnDark) { Id = "retries" }.Bind(label =>
                                {
                                    label.Term = new(Data.NextCostValue > 0 ? "TA_RETRIES_LEFT_AND_PRICE" : "TA_RETRIES_LEFT", Data.RemainingRetries, Data.NextCostValue);
                                    label.Visible = Data.RemainingRetries > 0;
                                }),
                                new QuietButton("TA_LEAVE", () => Answer(Data.OnClickLeaveGame)) { Id = "leave", Width = 240 },
                            ],
                        }.With(answers => answers.AppearAtRest()),
                    ],
                },
            ],
        },
    };

    /// <summary>The fish in all its beauty, its name, and how little was missing.</summary>
    Showcase Lost() => new Showcase(new Image().Bind(image => image.Source = Data.Fish), new Panel
    {
        Padding = new(20, 14, 20, 18),
        Children =
        [
            new Label(Theme.OnPicture.Sized(26)) { Align = Align.Top }.Bind(label => label.Text = Data.FishName),
            new Row
            {
                Gap = Theme.Space.S, Align = Align.BottomBar,
                Children =
                [
                    new Image("tackle-fishing-pole", 32),
                    new ProgressBar { Height = 18, Grow = 1, Color = Theme.Sunset }.Bind(bar => bar.Value = Data.DistanceLeft),
                    new Label(Theme.OnPicture.Sized(20)).Bind(label => label.Term = new("UW_METRES", Data.MetresLeft)),
                ],
            },
        ],
    }) { Room = new(0, 28, 0, 34), Reach = 300 }.Swaying().Bind(stage => stage.Rarity = Data.FishRarity);

    Panel TryAgainButton() => new Panel
    {
        Margin = new(0, Theme.Space.M, 0, 0), // the key stands above the button
        Children =
        [
            againButton = new PrimaryButton("UW_FIGHT_AGAIN", TryAgain) { Id = "again", Width = 380, Height = 96, TextSize = 36, ReadingTime = 1.5f }
                .Bind(button =>
                {
                    (button.Look, button.Cost) = (Theme.GreenButton, Data.CostValue > 0 ? new("coin", Data.CostValue) { CanPay = Data.HasCurrency } : null);
                    button.NeedsChoice = Data.CostValue > 0; // the hand is still on the reel's key
                }),
            new KeyCap("KEY_SPACE") { Align = Align.Top, Margin = new(0, -13, 0, 0) },
        ],
    }.Bind(button => button.Visible = Data.RemainingRetries > 0);

    protected override void Updated()
    {
        AskAgain();
        fishRarityGroupVFX.SetFishRarity(Data.FishRarity);
    }

    /// <summary>The buttons work again: the answer could not be followed.</summary>
    public void AskAgain() => (isAnswered, againButton.IsBusy) = (false, false);

    /// <summary>Until the answer has come, the button shows that it is awaited.</summary>
    void TryAgain()
    {
        if (isAnswered) return;
        againButton.IsBusy = true;
        Answer(Data.OnClickTryAgain);
    }

    void Answer(Action? action)
    {
        if (isAnswered) return;
        isAnswered = true;
        action?.Invoke();
    }

    /// <summary>Nobody loses a fish by a slip.</summary>
    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");
}
