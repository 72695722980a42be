using Kestro.Ui;

namespace Kestro.Runtime.Services;

/// <summary>
/// Which file lies behind an address. The addresses are made from ids, some of which come from a server: they are looked up here and never become paths.
/// </summary>
public sealed class AssetIndex
{
    const string Thumbnails = "Assets/Graphics/Thumbnails/", Prefabs = "Assets/Prefabs/";

    /// <summary>Folders of addresses and of files. Addresses are told without their endings.</summary>
    static readonly (string Address, string Folder)[] Folders =
    [
        (Thumbnails + "Fish/", "fish/thumbnails"), (Thumbnails + "Fish/Fullbody/", "fish/thumbnails"),
        (Thumbnails + "Gears/Rods/", "angler/thumbs/rods"), (Thumbnails + "Gears/Reels/", "angler/thumbs/reels"),
        (Thumbnails + "Gears/Lines/", "angler/thumbs/lines"), (Thumbnails + "Gears/Lures/", "angler/thumbs/lures"),
        (Thumbnails + "Consumables/", "helpers"), (Thumbnails + "GearBoxes/", "angler/thumbs/chests"),
        (Thumbnails + "Cosmetics/HeadSkin/", "angler/thumbs/heads"), (Thumbnails + "Cosmetics/OutfitSkin/", "angler/thumbs/outfits"),
        (Thumbnails + "Cosmetics/BodyType/", "angler/thumbs/builds"), (Thumbnails + "Cosmetics/Ethnicity/", "angler/thumbs/skins"),
        (Thumbnails + "Destination/", "places/cards"), (Thumbnails + "Destination/Spots/", "places/cards"),
        (Thumbnails + "Store/BundleOffer/", "packs"), (Thumbnails + "Store/Currencies/", "packs"), (Thumbnails + "Store/Conextualoffer/", "packs"),
        (Thumbnails + "Store/Promotional/", "offers"), (Thumbnails + "Inbox/", "inbox"),
        (Thumbnails + "LiveEvent/", "events"), (Thumbnails + "LESeason/SeasonBanner/", "seasons"), (Thumbnails + "LESeason/EndBanner/", "seasons/end"),
        (Thumbnails + "LiveEvent/FishBanner/", "fish/thumbnails"), (Thumbnails + "LiveEvent/FishBanner/Silhouette_", "fish/silhouettes"),
        (Prefabs + "Fish/", "fish/models"), (Prefabs + "Lure/", "angler/models/lures"), (Prefabs + "Lures/", "angler/models/lures"),
        (Prefabs + "Rods/", "angler/models/rods"), (Prefabs + "Reels/", "angler/models/reels"), (Prefabs + "Lines/", "angler/models/lines"),
    ];

    readonly Dictionary<string, string> files = [];

    public AssetIndex() : this(Assets.Folder) { }

    public AssetIndex(string assets)
    {
        foreach (var (address, folder) in Folders)
        {
            if (!Directory.Exists(Path.Combine(assets, folder))) continue;
            foreach (string file in Directory.GetFiles(Path.Combine(assets, folder)))
                files.TryAdd(address + NameOf(Path.GetFileNameWithoutExtension(file), folder, address), $"{folder}/{Path.GetFileNameWithoutExtension(file)}");
        }
    }

    /// <summary>Where the art lies, without its ending, as <see cref="Engine.Artwork"/> takes it; null if there is none.</summary>
    public string? Find(string address) => files.GetValueOrDefault(address.LastIndexOf('.') is var dot && dot > address.LastIndexOf('/') ? address[..dot] : address);

    /// <summary>Fish go by the number before their names; a spot's card "2-1" has the address "2/1".</summary>
    static string NameOf(string file, string folder, string address) =>
        folder.StartsWith("fish/", StringComparison.Ordinal) && int.TryParse(file.Split('-')[0], out int family) ? $"{family}"
        : address.EndsWith("Spots/", StringComparison.Ordinal) ? file.Replace('-', '/') : file;
}
