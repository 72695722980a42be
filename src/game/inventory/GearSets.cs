using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Travel;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>The player's gear sets by their places: what is in each, what its pieces can do together, and what another set costs.</summary>
public sealed class GearSets(
    SessionData session, TripSpot here, InventoryGearInfoViewController info, GearCards cards, ILocalizationService texts, IIconMapProxy icons)
{
    CustomSetSlots Slots => session.PlayerData.CustomSetSlots;

    /// <summary>The sets, and one more place while another one can be bought.</summary>
    public int Places => Slots.CustomSets.Count + (Slots.CanCreateCustomSet() ? 1 : 0);
    public int InUse => Slots.CurrentSetIndex;

    public bool IsForSale(int place) => place >= Slots.CustomSets.Count;

    /// <summary>A type that the set lacks, and of which the player has nothing that he could use.</summary>
    public GearType? FindNotOwned(int place) => CustomSetSlots.Needed.Cast<GearType?>().FirstOrDefault(type =>
        FindGear(Slots.CustomSets[place], type!.Value) == null && session.PlayerData.FindUsable(type.Value) == null);

    /// <param name="model">shows the set's pieces from now on</param>
    public InventoryDashboardViewData GetData(int place, GearModelViewer? model)
    {
        var set = IsForSale(place) ? null : Slots.CustomSets[place];
        int price = LiveOpsInventoryUtility.CalculateCustomSetCost(session.PlayerData);
        int missing = Math.Max(0, price - session.PlayerData.Inventory.Currencies.GetValueOrDefault(KestroCurrency.Soft));
        var gears = CustomSetSlots.Needed.ToDictionary(type => type, type => set == null ? null : FindGear(set, type));
        var lure = gears[GearType.Lure] is { } owned ? info.GetData(new GearViewData(owned)) : null;
        model?.Show(gears.Values);
        // A set that the player hasn't named bears its number, as it did when it was for sale.
        string name = set is { HasName: true } ? set.Name : $"{texts.GetTranslation("IV_SET")}{place + 1}";
        bool isInUse = set != null && set == Slots.CurrentSet;
        return new(place, Places, set == null ? null : new(Item(gears[GearType.Rod]), Item(gears[GearType.Reel]), Item(gears[GearType.Line]), Item(gears[GearType.Lure]))
        {
            Fish = [.. lure?.Fishes.DistinctBy(fish => fish.Name) ?? []],
        })
        {
            LureStats = lure?.Stats ??
            [
                Stat(GearAttribute.Endurance, 0) with { IsFilled = true }, Stat(GearAttribute.RadialWave, 0), Stat(GearAttribute.DirectionalWave, 0),
            ],
            IsEquipped = isInUse, CanFillGaps = set != null && FindNotOwned(place) == null, NameOfSet = name, Totals = Totals(isForSale: set == null, isInUse),
            HasSpot = here.Wanted != null, Model = model, PriceOfSet = new(icons.GetCurrencyIcon(KestroCurrency.Soft), price) { CanPay = missing == 0 }, MissingMoney = missing,
        };
    }

    GearBase? FindGear(CustomSetData set, GearType type) =>
        set.CustomSet.TryGetValue(type, out var item) ? session.PlayerData.Inventory.FindGear(type, item.Id, item.InstanceId) : null;

    ItemData? Item(GearBase? gear) => gear == null ? null : cards.Of(gear);

    Stat Stat(GearAttribute attribute, float value) => new(icons.GetGearAttribute(attribute), $"GA_{attribute}".ToUpperInvariant(), MathF.Round(value), 0);

    /// <summary>Of the set in use, also while another one is on show: then its sum says so.</summary>
    IReadOnlyList<Stat> Totals(bool isForSale, bool isInUse)
    {
        var player = isForSale ? null : session.PlayerData;
        Stat[] all =
        [
            Stat(GearAttribute.Strength, player?.Strength ?? 0), Stat(GearAttribute.Speed, player?.Speed ?? 0), Stat(GearAttribute.Grip, player?.Grip ?? 0),
            Stat(GearAttribute.Recovery, player?.RecoveryGain ?? 0),
        ];
        return [.. all, new("star-fill", isForSale || isInUse ? "IV_SET_SCORE" : "IV_EQUIPPED", all.Sum(stat => stat.Value), 0)];
    }
}
