/*
 * Holds the fixed data for the season pass and the gearboxes. Level works out a pass node from its
 * number alone, and Pass lines up fifty of them with Chest at the end; PassEnd copies Pass and
 * marks the levels as unlocked, finished and claimed. The gearbox members describe a box's
 * contents, an opening slot and its odds. PassRewards must stay above Pass, whose initialiser
 * already calls Level.
 */
using Kestro.Core;
using Kestro.Ui;
using Rarity = Kestro.Ui.Rarity;

namespace Kestro.Gallery.Samples;

static partial class Sample
{
    /// <summary>
    /// Elite picks entries 9, 4, 7 and 1 by index, so a new order here changes that popup too.
    /// </summary>
    static readonly Reward[] PassRewards =
    [
        new("coin", 500, Rarity.Common, "Coins"), new("lure", 3, Rarity.Rare, "Candy Crank") { Picture = Art.Lure(8) },
        new("platinum", 20, Rarity.Rare, "Platinum"), new("tackle-box", 1, Rarity.Common, "Tackle Box") { Picture = Art.Box(1) },
        new("outfit", 1, Rarity.Epic, "Polar parka") { Picture = Art.Gear("outfit", 7) }, new("coin", 1_500, Rarity.Common, "Coins"),
        new("magnet", 2, Rarity.Rare, "Fish magnet"), new("rod", 1, Rarity.Epic, "Storm Caller") { Picture = Art.Gear("rod", 6) },
        new("platinum", 50, Rarity.Rare, "Platinum"), new("tackle-box", 1, Rarity.Legendary, "Tide Vault") { Picture = Art.Box(3) },
    ];

    /// <summary>
    /// Numbers start at 1, and rewards repeat after ten: level 11 gives coins like level 1. Levels
    /// 2, 5, 8 and so on are locked, as their remainder by 3 is 2. Levels 1 and 3 are claimed, 4, 6
    /// and 7 are finished but unclaimed, and 8 is under way at 0.6.
    /// </summary>
    static BattlePassNodeModel Level(int number) => new(number, PassRewards[(number - 1) % PassRewards.Length])
    {
        IsFree = number % 3 != 2, IsLocked = number % 3 == 2, IsClaimed = number is < 4 and not 2, IsComplete = number < 8,
        NormalizedProgress = number < 8 ? 1 : number == 8 ? 0.6f : 0,
    };

    /// <summary>
    /// CurrentLevel has to agree with the limit of 8 inside Level, which treats 1 to 7 as complete.
    /// </summary>
    public static readonly BattlePassViewData Pass = new("SEASON_4", Art.Get("pass/banner-4.jpg"), Art.Get("pass/hero-4.png"))
    {
        EndTime = 1_036_800, CurrentLevel = 7, CurrentXp = 64, NextXp = 90, Money = [("coin", 128_450), ("platinum", 1_260), ("admission-tickets", 6)],
        ButtonBuyText = "BPV_PREMIUM_BTN", BuyDescriptionText = "BPV_PREMIUM_DESC", Items = [.. Enumerable.Range(1, 50).Select(Level), Chest],
    };

    static BattlePassNodeModel Chest => new(52, new("tackle-box", 1, Rarity.Rare, "Treasure of the Season") { Picture = Art.Get("angler/thumbs/chests/Rare.png") })
    {
        IsFree = true, IsComplete = true, NormalizedProgress = 1, Every = 2,
    };

    /// <summary>The end of the path, for who has bought everything.</summary>
    public static BattlePassViewData PassEnd => Pass with
    {
        CurrentLevel = 53, CurrentXp = 120, NextXp = 400, IsPremium = true, IsElite = true,
        Items = [.. Enumerable.Range(1, 50).Select(number => Level(number) with { IsLocked = false, IsComplete = true, IsClaimed = true, NormalizedProgress = 1 }), Chest],
    };

    public static BattlePassBuyPopupViewData Elite => new("BPV_POPUP_ELITE_TITLE", "BPV_POPUP_ELITE_DESC", Art.Get("pass/elite.png"), new("platinum", 200))
    {
        Balance = 260, Rewards = [PassRewards[9], PassRewards[4], PassRewards[7], PassRewards[1]],
    };

    public static BattlePassPopupsViewData PassBox => new(15)
    {
        CurrentType = BattlePassPopupInfoType.Gearbox, Name = "ID_Gearbox_OdetteTackleBox", Icon = Art.Box(1), RewardTotalAmount = 1,
        Rewards = [("lure", new("BPRP_BOX_RANDOM_LURE", 1)), ("helper", new("BPRP_BOX_RANDOM_CONSUMABLES", 2)), ("coin", "BPRP_BOX_RANDOM_COINS")],
    };

    /// <summary>
    /// The inner lists are separate groups: three lures, a reel, a rod, then coins with tickets. As
    /// a property it makes a new Image for each reader.
    /// </summary>
    public static GearboxViewData GearBox => new("Tide Vault",
    [
        [
            new("lure", 1, Rarity.Legendary, "Golden Koi") { Picture = Art.Lure(9), IsNew = true },
            new("lure", 1, Rarity.Rare, "Candy Crank") { Picture = Art.Lure(8) }, new("lure", 1, Rarity.Common, "Berry Jig") { Picture = Art.Lure(5) },
        ],
        [new("reel", 1, Rarity.Epic, "Storm Coil") { Picture = Art.Gear("reel", 6), IsNew = true }],
        [new("rod", 1, Rarity.Rare, "Coral Caster") { Picture = Art.Gear("rod", 5), IsNew = true }],
        [new("coin", 5_000, Rarity.Common, "Coins"), new("admission-tickets", 2, Rarity.Common, "Tickets")],
    ]) { Box = new Image(Art.Box(3, open: true)) };

    /// <summary>
    /// MissingCurrency is written by hand as price less balance, 21 - 18 = 3; change the three
    /// together.
    /// </summary>
    public static readonly GearboxSlotInfoData BoxSlot = new(new(1, GearboxSlotStatus.Opening)
    {
        GearBoxId = "ID_Gearbox_CaptainChest", Rarity = Rarity.Rare, GearboxSprite = Art.Box(2), RemainingTime = 5_040, PriceToOpen = 21, MissingCurrency = 3,
        TotalItems = 3, TotalConsumables = 1, TotalCoins = 1_200, TotalTickets = 1,
    }) { Balance = 18 };

    /// <summary>
    /// The shares in each row add up to 1, such as 0.58 + 0.38 + 0.04. The counts agree with
    /// BoxSlot: 2 pieces of equipment and 1 lure make its 3 items.
    /// </summary>
    public static readonly GearboxInfoViewData BoxOdds = new("ID_Gearbox_CaptainChest", Art.Box(2),
    [
        new(new("GBV_DROP_EQUIPMENT_TITLE", 2), "GBV_PCT_DESC_GenericEquipment", [(Rarity.Common, 0.58f), (Rarity.Rare, 0.38f), (Rarity.Epic, 0.04f)]),
        new(new("GBV_DROP_LURE_TITLE", 1), "GBV_PCT_DESC_GenericLure", [(Rarity.Common, 0.65f), (Rarity.Rare, 0.32f), (Rarity.Epic, 0.03f)]),
        new(new("GBV_DROP_CONSUMABLE_TITLE", 1), "GBV_PCT_DESC_GenericConsumable", [(Rarity.Rare, 0.8f), (Rarity.Epic, 0.2f)]),
    ]) { Coins = 1_200, Tickets = 1 };
}
