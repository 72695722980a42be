using Kestro.Ui;

namespace Kestro.Gallery.Samples;

static partial class Sample
{
    public static FishCardData Seen(string name) => Fish(name, state: FishState.Seen);
    public static FishCardData Unseen(string name) => Fish(name, state: FishState.Unknown);

    public static readonly ShoalSelectionViewData Cast = new(5, 100)
    {
        Bag = [new(Art.Get("helpers/1.png"), Rarity.Rare, 3), new(Art.Get("helpers/2.png"), Rarity.Common, 12)],
    };

    public static readonly TryAgainViewData LostFish = new()
    {
        LineBreaks = true, FishRarity = Rarity.Legendary, FishName = "Tarpon", Fish = Art.Fish("Tarpon"), DistanceLeft = 0.22f, RemainingRetries = 9, CostValue = 200, Balance = 12_450,
    };
}
