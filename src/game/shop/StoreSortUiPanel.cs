using Kestro.Core;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using Rarity = Kestro.Core.Rarity;

namespace Kestro.Runtime.Shop;

/// <param name="Families">whom the lures attract; empty for other goods</param>
public sealed record StoreSortUiPanelData(StoreSortFilterData Choice, IReadOnlyList<(FishFamilyType Family, FishCardData Card)> Families)
{
    public bool HasRarities { get; init; }
    public bool HasUnusable { get; init; }
    /// <summary>Something is left out.</summary>
    public bool HasFilter { get; init; }
}

/// <summary>The order of the goods, and which of them are shown.</summary>
public sealed class StoreSortUiPanel : UIPrefabView<StoreSortUiPanelData>
{
    static readonly (SortTypeEnum Type, Term Name)[] Orders =
    [
        (SortTypeEnum.LowToHighPrice, "SV_CHEAP_FIRST"), (SortTypeEnum.HighToLowPrice, "SV_DEAR_FIRST"),
        (SortTypeEnum.HighToLowRarity, "SV_RARE_FIRST"), (SortTypeEnum.LowToHighRarity, "SV_COMMON_FIRST"),
    ];

    static readonly Rarity[] Rarities = [Rarity.Common, Rarity.Rare, Rarity.Epic, Rarity.Legendary];

    public StoreSortUiPanel() => (Modal, Transition) = (true, Transition.Pop);

    public Action? OnClose { get; set; }
    public Action<StoreSortFilterData>? OnChange { get; set; }
    public Action? OnReset { get; set; }

    StoreSortFilterData Choice => Data.Choice;

    public override void OnBackKey() => OnClose?.Invoke();

    protected override Element Build() => new PopupFrame("SV_SORT", OnBackKey)
    {
        Content = new Column
        {
            Gap = Theme.Space.M,
            Children =
            [
                new Grid { Columns = 2, Gap = Theme.Space.S, CellHeight = 50, Children = [.. Orders.Select(Sorting)] },
                Data.HasRarities ? new Grid { Columns = 4, Gap = Theme.Space.S, CellHeight = 50, Children = [.. Rarities.Select(Kind)] } : null,
                Data.Families.Count == 0 ? null : new ScrollView
                {
                    Height = 270, Padding = new(2, 6), Content = new Grid { Columns = 4, Gap = Theme.Space.S, Children = [.. Data.Families.Select(Fish)] },
                },
                !Data.HasUnusable ? null : new Row
                {
                    Gap = Theme.Space.M, Height = 44, AlignItems = Align.Center,
                    Children =
                    [
                        new Label((Term)"SV_SHOW_UNUSABLE", Theme.Strong) { Grow = 1 },
                        new Toggle { Id = "unusable", OnChange = on => OnChange?.Invoke(Choice with { ShowUnusableItems = on }) }.Bind(toggle => toggle.IsOn = Choice.ShowUnusableItems),
                    ],
                },
            ],
        },
        Buttons =
        [
            new QuietButton("SV_SHOW_ALL", () => OnReset?.Invoke()) { Id = "reset" }.Bind(button => button.Enabled = Data.HasFilter || Choice.SortType != SortTypeEnum.None),
            new PrimaryButton("SV_DONE", OnBackKey) { Id = "done" },
        ],
    };

    Button Sorting((SortTypeEnum Type, Term Name) order) => Option($"{order.Type}", () => Choice.SortType == order.Type,
        isOn => Choice with { SortType = isOn ? SortTypeEnum.None : order.Type }, new Label(order.Name, Theme.Strong.Sized(17)) { Align = Align.Center });

    Button Kind(Rarity rarity)
    {
        var look = Theme.Of((Kestro.Ui.Rarity)(int)rarity);
        return Option($"{rarity}", () => Choice.RarityFilter.Contains(rarity), _ => Choice with { RarityFilter = Changed(Choice.RarityFilter, rarity) },
            new Label(look.Name, Theme.Strong.Sized(16)) { Align = Align.Center, Color = look.Color });
    }

    Button Fish((FishFamilyType Family, FishCardData Card) fish) => Option($"{fish.Family}", () => Choice.FishFamiliesType.Contains(fish.Family),
        _ => Choice with { FishFamiliesType = Changed(Choice.FishFamiliesType, fish.Family) }, new FishCard(fish.Card) { PictureWidth = 84, Align = Align.Center, Margin = 6 });

    static IReadOnlyList<T> Changed<T>(IReadOnlyList<T> chosen, T item) => chosen.Contains(item) ? [.. chosen.Where(other => !Equals(other, item))] : [.. chosen, item];

    /// <param name="next">the choice after a press, from whether it is on now</param>
    Button Option(string id, Func<bool> isOn, Func<bool, StoreSortFilterData> next, Element face) => new Button(() => OnChange?.Invoke(next(isOn()))) { Id = id, Child = face }
        .Bind(button => button.Skin = isOn() ? Theme.ChosenCard : Theme.CardButton);
}
