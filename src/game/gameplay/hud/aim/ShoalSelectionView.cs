using Kestro.Engine;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>Why one would throw the lure to a shoal.</summary>
/// <param name="Fish">a fish that is found there more than elsewhere</param>
/// <param name="Liking">how many like the lure</param>
/// <param name="Rarest">of those that are there; common where that is nothing special</param>
public sealed record ShoalLook(SKImage Fish, int Liking, Rarity Rarest);

/// <param name="IndicatorSpeed">of the needle, in degrees a second</param>
public sealed record ShoalSelectionViewData(int ShoalsCount, float IndicatorSpeed)
{
    /// <summary>Empty where nobody knows.</summary>
    public IReadOnlyList<ShoalLook> Shoals { get; init; } = [];
    /// <summary>Where nobody likes the lure.</summary>
    public IReadOnlyList<int> UselessShoals { get; init; } = [];
    /// <summary>All places of the bag, with what helps on this cast.</summary>
    public IReadOnlyList<BagSlot> Bag { get; init; } = [];
    /// <summary>Packs another helper into a place. Null while nobody can.</summary>
    public Action<int>? OnBagSlot { get; init; }
    /// <summary>The bag is open: nobody casts meanwhile.</summary>
    public bool IsPacking { get; init; }
    /// <summary>Before that there is no bag to be seen.</summary>
    public bool IsFTUEDone { get; init; } = true;
    /// <summary>Called with the number of the shoal under the needle.</summary>
    public Action<int>? CastButtonOnClick { get; init; }
    public Action? HomeButtonOnClick { get; init; }
    public Action? OnNeedleTurn { get; init; }
    /// <summary>Called with the number of the shoal to which the needle has come.</summary>
    public Action<int>? OnAim { get; init; }
}

/// <summary>The first moment of every cast: stop the needle over a shoal, and the lure flies there.</summary>
public sealed class ShoalSelectionView : UIPrefabView<ShoalSelectionViewData>
{
    const float ShoalSide = 64, LookWidth = 220, UsualWidth = 180, LookHeight = 42, BesideHome = 82;
    /// <summary>Of what speaks for each shoal. Four stand close together, and from three on the outer ones are near the edges. More fish than have room there are plenty.</summary>
    static (float Scale, int MostLiking) SizeOfLooks(int shoals) => shoals switch { > 3 => (0.72f, 3), 3 => (0.86f, 4), _ => (1, 6) };

    readonly ShoalIndicatorSlider shoalIndicatorSlider = new() { Id = "dial", Identity = (int)UIElementIdentity.CastViewShoalDirectionBar };
    /// <summary>The first, the middle and the last shoal on the dial, for lessons to point at.</summary>
    readonly Panel[] shoals =
    [
        .. from identity in (UIElementIdentity[])[UIElementIdentity.CastViewShoalLeft, UIElementIdentity.CastViewShoalCenter, UIElementIdentity.CastViewShoalRight]
           select new Panel { Identity = (int)identity, Width = ShoalSide, Height = ShoalSide, Align = Align.TopLeft },
    ];
    /// <summary>What speaks for each shoal stands beside it: many that like the lure, or a rare one.</summary>
    readonly Panel looks = new();
    Panel castButton = null!;
    Label title = null!;
    Row legend = null!;
    bool isAnswered, hasCast;

    public override bool FillsWindow => true;

    protected override Element Build() => new SafeArea
    {
        Children =
        [
            Magnifier.AtEdge(new Panel
            {
                Align = Align.TopLeft, Margin = 14,
                Children = [new RoundButton("house-fill", GoHome) { Id = "home" }, new KeyCap("Esc") { Align = Align.Bottom, Margin = new(0, 0, 0, -14) }],
            }.Bind(home => home.Visible = !Data.IsPacking)),
            Magnifier.OverWorld(new Column // in the sky: below, it would lie on the angler, or push the dial over him
            {
                Align = Align.Top, Margin = new(0, 22, 0, 0), Gap = Theme.Space.M, AlignItems = Align.Top,
                Children =
                [
                    title = new Label(Theme.Display) { Id = "title", Term = "SSV_PICK_SHOAL", Margin = new(BesideHome, 0) },
                    legend = new Row
                    {
                        Id = "legend", Height = 44, Padding = new(12, 0, 18, 0), Gap = Theme.Space.S, Skin = Theme.Glass, Touchable = false,
                        Children = [new Badge("X") { Color = Theme.InkSoft }, new Label(Theme.Strong.OnDark.Sized(17)) { Term = "SSV_USELESS_LURE" }],
                    }.Bind(row => row.Visible = Data.UselessShoals.Count > 0),
                    new BagSlotsSelectionContainer { Id = "bag", HasWords = true, Margin = new(0, 6, 0, 0) }.Bind(row =>
                    {
                        row.OnSlot = Data.OnBagSlot;
                        row.Slots = Data.Bag;
                        row.Width = 82 * Data.Bag.Count;
                        row.Touchable = Data.OnBagSlot != null;
                        row.Visible = Data.IsFTUEDone && Data.Bag.Count > 0;
                    }),
                ],
            }.Bind(sky => sky.Visible = !Data.IsPacking), new RisingColumn
            {
                Align = Align.BottomBar, Margin = new(20, 0, 20, 28), Gap = Theme.Space.L, AlignItems = Align.Bottom,
                Children =
                [
                    new Panel { Width = shoalIndicatorSlider.Width, Touchable = false, Children = [shoalIndicatorSlider, .. shoals, looks] },
                    castButton = new Panel
                    {
                        Margin = new(0, Theme.Space.S, 0, 0), // the key stands above the button
                        Children =
                        [
                            new PrimaryButton("SSV_CAST", Cast) { Id = "cast", Width = 320, Height = 100, TextSize = 50, Sound = "" },
                            new KeyCap("KEY_SPACE") { Align = Align.Top, Margin = new(0, -13, 0, 0) },
                        ],
                    },
                ],
            }),
        ],
    };

    static Panel Look(ShoalLook shoal, SKPoint at, float scale, int mostLiking) => new()
    {
        Scale = scale,
        Align = Align.TopLeft, Width = LookWidth, Height = LookHeight, Margin = new(at.X - LookWidth / 2, at.Y - LookHeight / 2, 0, 0),
        Child = new Row
        {
            Align = Align.Center, Height = LookHeight, Padding = new(10, 0), Gap = 5, AlignItems = Align.Center, Skin = Theme.Glass with
            {
                Radius = LookHeight / 2, Shadow = default,
            },
            Children =
            [
                new Image { Source = shoal.Fish, Width = 46, Height = 32 },
                new Row
                {
                    Gap = -4, Children = [.. Enumerable.Range(0, Math.Min(mostLiking, shoal.Liking)).Select(_ => new Image("fish-simple-fill", 22) { Tint = Theme.Leaf.Top })],
                },
                shoal.Rarest == Rarity.Common ? null : new Image("star-fill", 28) { Tint = Theme.Of(shoal.Rarest).Color },
            ],
        },
    };

    protected override void Updated()
    {
        (shoalIndicatorSlider.OnTurn, shoalIndicatorSlider.OnAim) = (Data.OnNeedleTurn, Data.OnAim);
        shoalIndicatorSlider.UselessShoals = Data.UselessShoals;
        shoalIndicatorSlider.Configure(Data.ShoalsCount, Data.IndicatorSpeed);
        castButton.Visible = !Data.IsPacking;
        castButton.Pulse(0.03f, 0.7f);
        var (scale, mostLiking) = SizeOfLooks(Data.Shoals.Count);
        var size = new SKSize(scale * UsualWidth, scale * LookHeight);
        looks.Children = [.. Data.Shoals.Select((look, shoal) => Look(look, shoalIndicatorSlider.BeyondRim(shoal, size), scale, mostLiking))];
        int last = Data.ShoalsCount - 1;
        foreach (var (mark, shoal) in shoals.Zip([0, last / 2, last]))
        {
            var at = shoalIndicatorSlider.PlaceOf(shoal);
            mark.Margin = new(at.X - ShoalSide / 2, at.Y - ShoalSide / 2, 0, 0);
        }
        PointOutBag();
    }

    /// <summary>For lessons: all places, and the one that is to be filled. Where none is free, that is the first.</summary>
    void PointOutBag()
    {
        var bag = Find("bag")!;
        bag.Identity = (int)UIElementIdentity.CastViewConsumablesArea;
        int first = Data.Bag.TakeWhile(slot => slot.Item != null || slot.IsLocked).Count();
        bag.Find($"slot{(first < Data.Bag.Count ? first : 0)}")?.Identity = (int)UIElementIdentity.CastViewConsumablesFirstSlotWithItem;
    }

    /// <summary>After a cast the dial stays for a moment: the player sees which shoal it is.</summary>
    protected override Timeline HideTimeline() => hasCast ? new Timeline(0.6f).Move(0.4f, 0.6f, t => Alpha = 1 - t) : base.HideTimeline();

    public override void OnBackKey() => GoHome();

    void Cast()
    {
        if (isAnswered) return;
        isAnswered = hasCast = true;
        shoalIndicatorSlider.StopIndicator();
        title.Vanish(Theme.Time.Fast);
        legend.Vanish(Theme.Time.Fast);
        castButton.Vanish(Theme.Time.Fast);
        Data.CastButtonOnClick?.Invoke(shoalIndicatorSlider.GetShoalIndex());
    }

    void GoHome()
    {
        if (isAnswered) return;
        isAnswered = true;
        Data.HomeButtonOnClick?.Invoke();
    }
}
