using Kestro.Runtime.Inventory;
using Kestro.Runtime.Profile;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Pass;

/// <summary>What a page of the popup is about.</summary>
public enum BattlePassPopupInfoType { Loading, Currency, Gear, Consumable, Cosmetic, Gearbox }

/// <param name="RankLevel">of the season</param>
public sealed record BattlePassPopupsViewData(int RankLevel)
{
    public BattlePassPopupInfoType CurrentType { get; init; }

    /// <summary>The page, and how many there are.</summary>
    public int RewardIndex { get; init; }
    public int RewardTotalAmount { get; init; }

    public Term Name { get; init; } = "";
    public SKImage? Icon { get; init; }
    public Rarity Rarity { get; init; }

    /// <summary>For money: each currency with its amount.</summary>
    public IReadOnlyList<Reward> Currencies { get; init; } = [];

    /// <summary>For a gear box: what it can hold, each kind with its sign.</summary>
    public IReadOnlyList<(string Icon, Term Text)> Rewards { get; init; } = [];

    /// <summary>For gear and helpers: what it can do.</summary>
    public InventoryGearInfoViewData? Info { get; init; }
    public GearModelViewer? Model { get; init; }

    /// <summary>For a look: the player wears it.</summary>
    public AvatarViewer? Angler { get; init; }

    public Action<int>? OnStep { get; init; }
    public Action? OnCloseClick { get; init; }
}

/// <summary>What a level of the season pass gives, one page for each kind of thing. It only shows: nothing is collected here.</summary>
public sealed class BattlePassPopupsView : PopupView<BattlePassPopupsViewData>
{
    readonly Panel page = new();

    public override void OnBackKey() => Data.OnCloseClick?.Invoke();

    protected override Element Build() => new PopupFrame(new("BPV_RANK", Data.RankLevel), OnBackKey)
    {
        Content = new Column
        {
            Gap = Theme.Space.M,
            Children =
            [
                page,
                new Pager(step => Data.OnStep?.Invoke(step), new Panel
                {
                    Child = new PageDots { Align = Align.Center }.Bind(dots => dots.Set(Data.RewardIndex, Data.RewardTotalAmount)),
                }) { Visible = Data.RewardTotalAmount > 1 },
            ],
        },
    };

    protected override void Updated() => page.Child = new Column
    {
        Gap = Theme.Space.M, AlignItems = Align.TopBar,
        Children =
        [
            new Showcase(Thing()) { Height = Data.Angler != null ? 330 : 236, Room = new(20, 14, 20, 16), Reach = 320, Rarity = Data.Rarity },
            new Label(Data.Currencies.Count > 0 ? string.Join("  ", Data.Currencies.Select(money => $"{money.Amount:N0} × {money.Name}")) : Data.Name, Theme.Heading.Sized(26))
            {
                Id = "name", Align = Align.Center,
            },
            Data.CurrentType == BattlePassPopupInfoType.Cosmetic ? new Label($"R_{Data.Rarity}".ToUpperInvariant(), Theme.Strong.Sized(17))
            {
                Align = Align.Center, Color = Theme.Of(Data.Rarity).Color,
            } : null,
            Data.Info == null ? null : new InventoryGearInfoView { IsNamed = false, Data = Data.Info },
            Data.Rewards.Count == 0 ? null : new Row { Gap = Theme.Space.M, AlignItems = Align.Fill, Children = [.. Data.Rewards.Select(kind => Kind(kind.Icon, kind.Text))] },
        ],
    };

    Element Thing()
    {
        if (Data.Angler != null) return new AvatarStage(Data.Angler);
        if (Data.Currencies.Count > 0)
            return new Row { Gap = Theme.Space.L, Align = Align.Center, Children = [.. Data.Currencies.Select(money => new Image(money.Icon, 150))] };
        var model = new InventoryModelView(Data.Model);
        model.Show(Data.Icon);
        return model;
    }

    static Column Kind(string icon, Term text) => new()
    {
        Grow = 1, Padding = new(8, 10), Gap = Theme.Space.XS, Skin = Theme.Card, AlignItems = Align.Top,
        Children = [new Image(icon, 64), new Label(text, Theme.Strong.Sized(17)) { Wrap = true, Align = Align.Center }],
    };
}
