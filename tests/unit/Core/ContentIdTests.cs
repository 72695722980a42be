/*
 * Pins the exact text of the ids that ContentIdFinder builds, by comparing a literal with the
 * result of one call per row.
 */
using Kestro.Core;
using Xunit;
using static Kestro.Core.ContentIdFinder;

namespace Kestro.Tests.Core;

public class ContentIdTests
{
    /// <summary>
    /// The expected id comes first and the built one second; both are strings, so a swapped pair
    /// still compiles. InverseEquipment must give the bare id from the full path as well as from
    /// the bare id itself.
    /// </summary>
    public static TheoryData<string, string> Ids => new()
    {
        { "items.Lure.ID_Lure_2", Equipment("ID_Lure_2", GearType.Lure) },
        { "items.CostumeSkin.x", Cosmetic(CosmeticType.HeadSkin, "x") },
        { "items.RaceSkin.x", Cosmetic(CosmeticType.Ethnicity, "x") },
        { "", Cosmetic((CosmeticType)9, "x") },
        { "EquipmentInitialProfile.LineRarityInitialProfile", EquipmentInitialProfile(GearType.Line, withRarity: true) },
        { "EquipmentInitialProfile.ReelInitialProfile", EquipmentInitialProfile(GearType.Reel, withRarity: false) },
        { "ID_Pack-HC", OriginalStoreProductId("ID_Pack", payWithHardCurrency: true) },
        { "currency.BookingTickets", Currency(KestroCurrency.BookingTickets) },
        { "ID_Lure_2", InverseEquipment("items.Lure.ID_Lure_2") },
        { "ID_Lure_2", InverseEquipment("ID_Lure_2") },
    };

    [Theory, MemberData(nameof(Ids))]
    public void Ids_are_built_in_one_way(string expected, string built) => Assert.Equal(expected, built);
}
