using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;

namespace Kestro.Runtime.Home;

/// <summary>Dresses figures in the catalogue's looks. Everything is made for one build and can take the form of the other.</summary>
public sealed class Wardrobe(ILiveOpsContentService contents)
{
    /// <summary>All there is to wear. Empty before <see cref="Open"/>.</summary>
    public IReadOnlyList<CosmeticContent> Cosmetics { get; private set; } = [];

    public async Task Open() => Cosmetics = await contents.GetAllCosmetics();

    public void Dress(Figure figure, IReadOnlyDictionary<CosmeticType, string> looks)
    {
        figure.Morph("Slim", Art(looks, CosmeticType.BodyType));
        figure.Wear("body", Model("bodies", Art(looks, CosmeticType.Ethnicity) + 1));
        figure.Wear("outfit", Model("outfits", Art(looks, CosmeticType.OutfitSkin)));
        figure.Wear("head", Model("heads", Art(looks, CosmeticType.HeadSkin)));

        Model Model(string kind, int art) => figure.Game.Art.Model($"angler/models/{kind}/{art}");
    }

    /// <summary>What the catalogue doesn't know, and what isn't said, looks like the first of its kind.</summary>
    public int Art(IReadOnlyDictionary<CosmeticType, string> looks, CosmeticType type)
    {
        var all = Cosmetics.Where(cosmetic => cosmetic.CosmeticType == type);
        return (all.FirstOrDefault(cosmetic => cosmetic.Id == looks.GetValueOrDefault(type)) ?? all.FirstOrDefault())?.ArtId ?? 0;
    }
}
