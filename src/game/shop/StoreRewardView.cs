/*
 * Shows received rewards one after another and hands them on when the player presses. Build lays
 * out the screen with its tiles still invisible, and Updated starts ShowRewards, which reveals
 * them in order. Tiles and glows share their index, so the loop can light the glow that belongs to
 * a tile. Only when the loop is through does canClose let OnBackKey, which is also what a tap
 * calls, report each reward and close.
 */
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Shop;

public sealed record StoreRewardViewData(IReadOnlyList<Reward> Rewards)
{
    /// <summary>The season pass has a light of its own.</summary>
    public bool IsBattlePass { get; init; }
    /// <summary>What gives it; empty if that needs no word.</summary>
    public Term From { get; init; } = "";
    public Action<UISfxType>? OnSound { get; init; }
    /// <summary>Told of each reward, and where it lies, when the player goes on.</summary>
    public Action<Reward, SKPoint>? OnTake { get; init; }
    public Action? OnCloseView { get; init; }
}

/// <summary>What the player receives: tile after tile jumps onto a shelf of light. When all are there, a press takes them.</summary>
public sealed class StoreRewardView : UIPrefabView<StoreRewardViewData>
{
    /// <summary>So many tiles fit beside each other; for more the shelf moves on.</summary>
    public const int InView = 5;

    /// <summary>In a wide window, where five tiles stand in one row.</summary>
    const float WideRow = 900;

    static readonly Fill Day = Theme.Feature.Fill, Pass = (new SKColor(82, 40, 142, 248), new SKColor(20, 12, 54, 250));
    static readonly SKColor PassLight = new(214, 160, 255);
    static readonly Skin Ribbon = new() { Fill = (Theme.Deep, Theme.Night), Border = Theme.Gold.Top, BorderWidth = 4, Shadow = new(Theme.Gold.Top.WithAlpha(150), 26) };
    static readonly Skin PassRibbon = Ribbon with { Fill = (new SKColor(150, 84, 222), new SKColor(74, 34, 140)) };

    readonly List<RewardTile> tiles = [];
    /// <summary>
    /// None of these takes touches, so a press on the decoration still counts for the TapArea
    /// around it.
    /// </summary>
    readonly Panel light = new() { Alpha = 0, Touchable = false }, glows = new() { Touchable = false }, ribbon = new() { Margin = new(-12, 0), Touchable = false };
    readonly Label hint = new(new Term("TRV_COLLECT"), Theme.OnPicture.Sized(24)) { Id = "hint", Alpha = 0, Align = Align.Top };
    Element title = null!;
    ScrollView? scroll;
    /// <summary>
    /// False until the last tile has come, and again from the first accepted press.
    /// </summary>
    bool canClose;

    public override bool FillsWindow => true;

    protected override Element Build()
    {
        Panel shelf;
        ribbon.Skin = Data.IsBattlePass ? PassRibbon : Ribbon;
        title = new Label(new Term("RWV_TITLE"), Theme.Display.Sized(68)) { Align = Align.Top };
        var screen = new TapArea(OnBackKey)
        {
            Id = "goOn", IsMain = true, Skin = new Skin { Fill = Data.IsBattlePass ? Pass : Day },
            Children =
            [
                light,
                new SafeArea
                {
                    Child = new Magnifier
                    {
                        Most = 1.5f, Child = new Column
                        {
                            Gap = Theme.Space.XL, AlignItems = new(Place.Fill, Place.Center), Children =
                            [
                                new Column
                                {
                                    Children =
                                    [
                                        title,
                                        Data.IsBattlePass ? new Label(Data.From, Theme.OnPicture.Sized(26)) { Align = Align.Top, Color = Theme.Amber } : null,
                                    ],
                                },
                                shelf = new Panel { Children = [ribbon, glows, Shelf()] },
                                new Panel { Height = 40, Child = hint },
                            ],
                        },
                    },
                },
            ],
        };
        // Filled in only now because the rays follow shelf, which is assigned while the tree above
        // is built.
        light.Children = [new Rays(() => shelf) { Reach = 560, Color = Data.IsBattlePass ? PassLight : Theme.Shine }, new Confetti()];
        return screen;
    }

    Element Shelf()
    {
        int count = Data.Rewards.Count;
        // One reward gets 230, two get 190, three to five get 146, and six or more get 92 on the
        // scrolling shelf.
        float side = count switch { 1 => 230, 2 => 190, <= InView => 146, _ => 92 };
        tiles.AddRange(Data.Rewards.Select(reward => new RewardTile(reward) { Side = side, OnDark = true, Alpha = 0 }));
        if (count <= InView)
        {
            // One glow for each tile, in the same order. The scrolling shelf below makes none, so
            // there the lookup in ShowRewards finds null and skips it.
            glows.Children = [.. tiles.Select(tile => new Rays(() => tile) { Reach = side * 0.95f, Color = Theme.Of(tile.Data.Rarity).Frame.Fill.Top, Alpha = 0 })];
            // Five tiles need 5 * 146 + 4 * 22 = 818 and fit into 900. In 500 there is room for
            // three, 482 wide, and the others wrap.
            return new Flow { Gap = 22, Centered = true, Align = Align.Center, Margin = new(0, 28, 0, 22), Children = [.. tiles] }
                .BindToWindow(row => row.Width = row.HasWideRoom ? WideRow : 500);
        }
        var row = new Row { Gap = 10, AlignItems = Align.TopLeft, Children = [.. tiles] };
        // what isn't a drag takes them
        return scroll = new ScrollView
        {
            Id = "shelf", Align = Align.Top, Horizontal = true, Padding = new(16, 28, 16, 22), Content = new TapArea(OnBackKey) { Children = [row] },
        }.BindToWindow(row => row.Width = row.HasWideRoom ? Math.Min(count * (side + 10) + 22, WideRow) : Stage.Width);
    }

    protected override void Updated() => ShowRewards();

    /// <summary>
    /// Nobody awaits this; canClose alone tells that it has ended. The title, ribbon and light run
    /// alongside, and only pauses and scrolling hold the loop up. Three rewards take about 0.05 + 3
    /// * 0.2 = 0.65 seconds.
    /// </summary>
    async void ShowRewards()
    {
        title.PopIn();
        ribbon.Animate("open", Theme.Time.Normal, t => (ribbon.Alpha, ribbon.Offset) = (t, new(-ribbon.Size.Width * (1 - t), 0)));
        light.FadeTo(1, Theme.Time.Slow);
        await Pause(0.05f);
        for (int i = 0; i < tiles.Count; i++)
        {
            // An index this high occurs only with more than InView tiles, which is when Shelf has
            // made the scroll view.
            if (i >= InView) await ScrollTo(i);
            Data.OnSound?.Invoke(UISfxType.SND_FX_NEWITEM);
            tiles[i].PopIn();
            if (tiles[i].Data.Rarity >= Rarity.Epic) glows.Children.ElementAtOrDefault(i)?.FadeTo(1, Theme.Time.Slow);
            await Pause(i == InView ? 0.05f : 0.2f);
        }
        canClose = true;
        hint.FadeTo(1);
        hint.Pulse(0.05f);
    }

    /// <summary>The shelf moves until the next tile has its place in view.</summary>
    Task ScrollTo(int index)
    {
        // Starts from where the shelf is now, so a drag by the player in between causes no jump.
        float from = scroll!.Position, to = scroll.End * TargetPosition(index, tiles.Count);
        return this.Animate("shelf", 0.25f, t => scroll.Position = Motion.Mix(from, to, t), Theme.Ease.Out).Done;
    }

    /// <summary>How far along the shelf is, from 0 to 1, when a tile comes that has no room at first.</summary>
    public static float TargetPosition(int index, int count) => index == count - 1 ? 1 : (index - InView + 0.7f) / (count - InView);

    Task Pause(float seconds) => this.Animate("pause", seconds, _ => { }).Done;

    /// <summary>Nothing is thrown away unseen.</summary>
    public override void OnBackKey()
    {
        if (!canClose) return;
        // Cleared before the callbacks, so a second press can't hand out the same rewards again.
        // Each tile's centre is read before OnCloseView, while the view is still open.
        canClose = false;
        foreach (var tile in tiles) Data.OnTake?.Invoke(tile.Data, new(tile.StageBounds.MidX, tile.StageBounds.MidY));
        Data.OnCloseView?.Invoke();
    }
}
