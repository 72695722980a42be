namespace Kestro.Runtime.Shop;

/// <summary>What kind of pack is bought, as its seller knows it.</summary>
public enum PackType
{
    FeaturedPack = 0,
    DestinationPack = 1,
    Contextual_PlatinumPack = 2,
    PlatinumPack = 3,
    CoinsPack = 4,
    Contextual_coinsPack = 5,
    StarterPack = 6,
}
