/*
 * Gives the cast and the lost fish their screens' data, and makes cards of fish that were only
 * seen or are still unknown. The two readonly fields are built once and shared.
 */
using Kestro.Ui;

namespace Kestro.Gallery.Samples;

static partial class Sample
{
    public static FishCardData Seen(string name) => Fish(name, state: FishState.Seen);
    public static FishCardData Unseen(string name) => Fish(name, state: FishState.Unknown);

    /// <summary>
    /// The bag has six slots: two filled, one empty and three locked. Fish names may be written
    /// without spaces, as Art.Fish removes them anyway.
    /// </summary>
    public static readonly ShoalSelectionViewData Cast = new(5, 100)
    {
        Shoals = 
        [
            new(Art.Fish("YellowPerch"), 4, Rarity.Common), new(Art.Fish("WhiteBass"), 0, Rarity.Epic), new(Art.Fish("BlackCrappie"), 2, Rarity.Common),
            new(Art.Fish("SpottedBass"), 0, Rarity.Common), new(Art.Fish("GreenSunfish"), 1, Rarity.Legendary),
        ],
        Bag =
        [
            new(new("1", "", 2, Rarity.Rare) { Picture = Art.Get("helpers/1.png") }),
            new(new("2", "", 1, Rarity.Common) { Picture = Art.Get("helpers/2.png") }), new(null), new(null, IsLocked: true), new(null, IsLocked: true),
            new(null, IsLocked: true),
        ],
    };

    /// <summary>
    /// MetresLeft is cut, not rounded: 0.22 × 30 = 6.6 gives 6. Change both 0.22 together.
    /// </summary>
    public static readonly TryAgainViewData LostFish = new()
    {
        LineBreaks = true, FishRarity = Rarity.Legendary, FishName = "Tarpon", Fish = Art.Fish("Tarpon"), DistanceLeft = 0.22f, MetresLeft = (int)(0.22f * 30),
        RemainingRetries = 9,
        CostValue = 200, Balance = 12_450,
    };
}
