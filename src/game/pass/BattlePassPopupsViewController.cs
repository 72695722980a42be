/*
 * Turns one season level into popup pages and moves between them. OpenView makes a list of page
 * builders, one for each kind of reward found on the level, and opens the popup; Step then runs a
 * builder only when its page is wanted. The finished page replaces the shared data record, which
 * the view reads through the lambda handed to Open. The page builders also share the gear model
 * and the angler, so OpenView has to make these before a step can run.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Home;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Runtime.Profile;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using Rarity = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Pass;

/// <summary>Shows what a level of the season pass gives, page by page: <c>popups.OpenView(level)</c>.</summary>
public sealed class BattlePassPopupsViewController(
    ScreenServices services, RewardTiles tiles, GearInfoPopUpViewController facts, GearBoxManager boxes, Wardrobe wardrobe, SessionData session)
    : ScreenController<BattlePassPopupsView, BattlePassPopupsViewData>(services, ViewType.PopUp)
{
    /// <summary>From here on a level gives the chest that comes again and again.</summary>
    const int FirstLevelBeyond = 51;

    /// <summary>What a gear box draws, by the words in its groups' names. A later one is closer.</summary>
    static readonly (string Word, string Icon, string Term)[] Contents =
    [
        ("gears", "reel", "BPRP_BOX_RANDOM_GEAR"), ("equipment", "rod", "BPRP_BOX_RANDOM_EQUIPMENT"), ("lure", "lure", "BPRP_BOX_RANDOM_LURE"),
        ("consumable", "helper", "BPRP_BOX_RANDOM_CONSUMABLES"), ("cosmetic", "outfit", "BPRP_BOX_RANDOM_COSMETIC"),
    ];

    /// <summary>
    /// Replaced as a whole and not changed in place; the view reads this field again through a
    /// lambda, so a new record shows after Refresh.
    /// </summary>
    BattlePassPopupsViewData data = new(0);
    List<Func<Task<BattlePassPopupsViewData>>> pages = [];
    GearModelViewer model = null!;
    AvatarViewer angler = null!;

    /// <summary>
    /// A call while the popup is open is ignored, because it would swap the pages and viewers under
    /// the one on show.
    /// </summary>
    public void OpenView(SeasonLevelDto level)
    {
        if (IsViewOpen()) return;
        var stage = Game.Scenes.Lasting.Add(new SceneObject());
        (model, angler) = (stage.Add(new GearModelViewer()), stage.Add(new AvatarViewer(wardrobe)));
        angler.Show(session.PlayerData.AvatarCustomization);
        pages = GetPages(level);
        // This first record has the page count and callbacks but no content, so its type is still
        // Loading until Step(0) has made the first page.
        data = new(level.Level) { RewardTotalAmount = pages.Count, OnCloseClick = CloseView, OnStep = Step };
        Open(() => data, _ => Step(0), stage);
    }

    /// <summary>After the last page comes the first one. A page that can't be made stays empty, and the others can be reached.</summary>
    void Step(int by)
    {
        // Adding the count keeps the remainder from going negative when stepping back: with 3
        // pages, from index 0 by -1, (0 - 1 + 3) % 3 gives 2.
        int page = (data.RewardIndex + by + pages.Count) % pages.Count;
        UIManager.Run(async () =>
        {
            var made = await pages[page]();
            // The builders start from a record that knows only the level, so index, total and
            // callbacks are put in again here. Without them the new page would lose its dots, its
            // paging and its close button.
            data = made with { RewardIndex = page, RewardTotalAmount = pages.Count, OnCloseClick = CloseView, OnStep = Step };
            Refresh();
        }, key: "page");
    }

    /// <summary>
    /// The order of the checks is the order of the pages. A level with a cosmetic and 100 coins
    /// gives two pages, the cosmetic first; the currencies share one page.
    /// </summary>
    List<Func<Task<BattlePassPopupsViewData>>> GetPages(SeasonLevelDto level)
    {
        var empty = new BattlePassPopupsViewData(level.Level);
        // Levels from 51 on get a single box page made from their currency amounts, and their
        // other ids are not looked at.
        if (level.Level >= FirstLevelBeyond) return [() => Task.FromResult(GetCurrencyBox(empty, level))];
        var found = new List<Func<Task<BattlePassPopupsViewData>>>();
        if (level.CosmeticId != "") found.Add(() => GetCosmetic(empty, level));
        if (level.GearId != "") found.Add(() => GetGear(empty, level));
        if (level.GearBoxId != "") found.Add(() => GetBox(empty, level.GearBoxId));
        if (level.HardCurrency + level.SoftCurrency + level.Tickets > 0) found.Add(() => GetCurrencies(empty, level));
        return found;
    }

    async Task<BattlePassPopupsViewData> GetCosmetic(BattlePassPopupsViewData page, SeasonLevelDto level)
    {
        // One id is asked for, so the one reward wanted is at index 0.
        var look = (await tiles.GetRewards(new() { RewardList = [level.CosmeticId] }))[0];
        if (level.CosmeticType == CosmeticType.HeadSkin) angler.ShowHead();
        else angler.ShowAll();
        angler.TryOn(level.CosmeticType, level.CosmeticId);
        return page with { CurrentType = BattlePassPopupInfoType.Cosmetic, Name = level.CosmeticId, Icon = look.Picture, Rarity = look.Rarity, Angler = angler };
    }

    /// <summary>
    /// The same viewer goes to the fact lookup and into the page, so the page shows the model that
    /// the lookup was given.
    /// </summary>
    async Task<BattlePassPopupsViewData> GetGear(BattlePassPopupsViewData page, SeasonLevelDto level)
    {
        var gear = (await tiles.GetRewards(new() { RewardList = [level.GearId] }))[0];
        return page with
        {
            CurrentType = level.GearType == GearType.Consumable ? BattlePassPopupInfoType.Consumable : BattlePassPopupInfoType.Gear, Name = level.GearId, Icon = gear.Picture,
            Rarity = gear.Rarity, Info = await facts.Find(level.GearId, model), Model = model,
        };
    }

    async Task<BattlePassPopupsViewData> GetBox(BattlePassPopupsViewData page, string id)
    {
        var (tile, box) = (await tiles.GetGearBox(id), boxes.LoadContent(id));
        // The last matching row wins: a group named "gears_lure" matches both "gears" and "lure"
        // and is shown as a lure. Groups that match no row come back as the default tuple and are
        // dropped, and a kind found twice is listed once, with the amount of its first group.
        var kinds = box.Rewards.Select(group => (Kind: Contents.LastOrDefault(row => $"{group.Group}".Contains(row.Word, StringComparison.OrdinalIgnoreCase)), group.AmountToDraw))
            .Where(draw => draw.Kind != default).DistinctBy(draw => draw.Kind).Select(draw => (draw.Kind.Icon, new Term(draw.Kind.Term, draw.AmountToDraw)));
        return page with
        {
            CurrentType = BattlePassPopupInfoType.Gearbox, Name = id, Icon = tile.Picture, Rarity = tile.Rarity,
            Rewards = [.. kinds, .. box.SoftCurrencyPrize > 0 || box.TicketPrize > 0 ? [("coin", "BPRP_BOX_RANDOM_COINS")] : Array.Empty<(string, Term)>()],
        };
    }

    /// <summary>
    /// Needs no request: name, picture and rarity are fixed. The coin entry is there even with no
    /// soft currency, then with a general text, while tickets are listed only above zero.
    /// </summary>
    BattlePassPopupsViewData GetCurrencyBox(BattlePassPopupsViewData page, SeasonLevelDto level) => page with
    {
        CurrentType = BattlePassPopupInfoType.Gearbox, Name = "ID_Gearbox_1", Icon = Game.Art.Picture("angler/thumbs/chests/Rare"), Rarity = Rarity.Rare,
        Rewards =
        [
            ("coin", level.SoftCurrency > 0 ? new Term("GBV_DROP_SC_TITLE", $"{level.SoftCurrency:N0}") : "BPRP_BOX_RANDOM_COINS"),
            .. level.Tickets > 0 ? [("admission-tickets", new Term("GBV_DROP_TICKETS_TITLE", level.Tickets))] : Array.Empty<(string, Term)>(),
        ],
    };

    /// <summary>
    /// Name stays empty here, since the view writes the amounts in its place when there are
    /// currencies.
    /// </summary>
    async Task<BattlePassPopupsViewData> GetCurrencies(BattlePassPopupsViewData page, SeasonLevelDto level) => page with
    {
        CurrentType = BattlePassPopupInfoType.Currency,
        Currencies = await tiles.GetRewards(new() { HC = level.HardCurrency, SC = level.SoftCurrency, Tickets = level.Tickets }),
    };
}
