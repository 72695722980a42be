/*
 * Keeps a table from exhibit names to actions that bring a Stage to one state of a screen. An
 * action builds a view from sample data, often a copy with a few fields changed, and usually hands
 * it to a helper such as Show, OverHub or Inventory, which lays a scene or another screen beneath
 * it first. Some states are reached by letting the stage settle and then tapping a button, in that
 * order. Wanted works from the other side: it lists by reflection the concrete IView types in the
 * assemblies of two known views, less those in Fleeting.
 */
using Kestro.Core;
using Kestro.Gallery.Samples;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Gallery;

/// <summary>
/// All that the gallery can show, by name. Each entry does what a controller does in the game:
/// it gives a screen its data and answers its callbacks with new data.
/// </summary>
static partial class Exhibits
{
    /// <summary>
    /// A property and not a field, so the scene is asked for only when an exhibit reads it, and not
    /// while the class is being initialised. Most screens that fill the stage stand on this one,
    /// and the rate-us popup uses it as the picture in its data.
    /// </summary>
    static SKImage Lake => Scenery.Lake(540, 960, jetty: true);

    /// <summary>
    /// The scene behind the hub, and so behind whatever OverHub shows. Results asks for a scene
    /// with the same figure and numbers, while the profile and looks screens pass other figures and
    /// numbers of their own.
    /// </summary>
    static SKImage Home => Scenery.Home("angler-marlow", 618, 330);

    /// <summary>
    /// Values are actions, so views and sample data are made when an exhibit is run, and a second
    /// run gets new views. Names are case-sensitive. Entries are set through the indexer, so a name
    /// used twice does not throw: the later entry silently replaces the earlier one. To add a
    /// state, start from the nearest sample and change only what differs, as hub-rich does with
    /// Money. The no-store entries set OnBuy to null on the purse, which keeps the amounts but
    /// leaves no purchase callback.
    /// </summary>
    public static readonly Dictionary<string, Action<Stage>> All = new()
    {
        ["hub"] = stage => Show(stage, Home, new MainMenuView { Data = Sample.Hub }),
        ["hub-first-trip"] = stage => Show(stage, Home, new MainMenuView { Data = Sample.FirstTrip }),
        ["hub-new"] = stage => Show(stage, Home, new MainMenuView { Data = Sample.NewHub }),
        ["hub-rich"] = stage => Show(stage, Home, new MainMenuView { Data = Sample.Hub with { Money = Sample.Millions } }),
        ["hub-rich-no-store"] = stage => Show(stage, Home, new MainMenuView { Data = Sample.Hub with { Money = Sample.Millions with { OnBuy = null } } }),
        ["map-rich"] = stage => Map(stage, "3", money: Sample.Millions),
        ["spots-rich"] = stage => Spots(stage, "3", money: Sample.Millions),
        ["spots-rich-no-store"] = stage => Spots(stage, "3", money: Sample.Millions with { OnBuy = null }),
        ["popup"] = stage => OverHub(stage, new GenericPopupView { Data = Sample.Question }),
        ["map"] = stage => Map(stage, "3"),
        ["map-resting"] = stage => Map(stage, "2", resting: "2"),
        ["map-locked"] = stage => Map(stage, "0"),
        ["map-all-resting"] = stage => Map(stage, "0", resting: "234"),
        ["map-trip"] = stage => Map(stage, "4", trip: "4"),
        ["map-elsewhere"] = stage => Map(stage, "1", trip: "2"),
        ["spots"] = stage => Spots(stage, "3"),
        ["spots-paid"] = stage => Spots(stage, "4", time: TimeOfDay.Dusk),
        ["spots-night"] = stage => Spots(stage, "2", time: TimeOfDay.Dark),
        ["spots-dawn"] = stage => Spots(stage, "1", time: TimeOfDay.Dawn),
        ["spots-poor"] = stage => Spots(stage, "3", time: TimeOfDay.Dark, tickets: 0),
        ["spots-locked"] = stage => Spots(stage, "0", locked: 1),
        ["spots-resting"] = stage => Spots(stage, "2", DestinationStatusType.Closed),
        ["spots-waiting"] = stage => Spots(stage, "2", DestinationStatusType.Closed, tickets: 0),
        ["spots-trip"] = stage => Spots(stage, "1", DestinationStatusType.Fishing),
        ["spots-move"] = stage => Spots(stage, "1", DestinationStatusType.Fishing, spot: 1),
        ["results"] = stage => Results(stage, Sample.Catch, Sample.SlotsAfterCatch),
        ["results-lost"] = stage => Results(stage, Sample.Lost, Sample.SlotsAfterCatch with { NewFish = null }),
        ["trip-score"] = stage => TripScore(stage, 0, 1_170),
        ["trip-score-none"] = stage => TripScore(stage, 0, 300),
        ["trip-end"] = stage => Show(stage, Lake, TripEnd),
        ["trip-end-one"] = stage => Show(stage, Lake, TripEndWith(1)),
        ["trip-end-three"] = stage => Show(stage, Lake, TripEndWith(3)),
        ["trip-end-six"] = stage => Show(stage, Lake, TripEndWith(6)),
        ["trip-reward"] = stage => TapOn(stage, TripEnd, "goOn"),
        ["gear"] = stage => Inventory(stage, GearType.Lure, Sample.Gear(24)),
        ["gear-useless"] = stage => Inventory(stage, GearType.Lure, Sample.UselessLure),
        ["gear-level"] = stage => Inventory(stage, GearType.Rod, Sample.Rods),
        ["gear-none"] = stage => Inventory(stage, GearType.Lure, Sample.NoLure),
        ["gear-filter"] = stage =>
        {
            // The gear list has to be on the stage first, because the filter view is laid over it.
            // Calling Inventory also brings the lake, the frame and the list's callback, so this
            // entry differs from "gear" only by what is added next.
            Inventory(stage, GearType.Lure, Sample.Gear(24));
            // Only shows the filter: its data comes from the sample, and nothing here ties it to
            // the list beneath. The filtered result has an entry of its own, gear-filtered, which
            // starts with both lists empty and a filter text set.
            stage.Show(new InventoryFilterView { Data = Sample.Filter });
        },
        ["gear-filtered"] = stage => Inventory(stage, GearType.Lure, Sample.NoLure with { UnavailableGears = [], Filter = "IV_NO_FAVORITE" }),
        ["gear-few"] = stage => Inventory(stage, GearType.Rod, Sample.FewRods),
        ["gear-help"] = stage => Help(stage, isLure: false),
        ["gear-help-lure"] = stage => Help(stage, isLure: true),
        ["item-rod"] = stage => Item(stage, new("Dragon Koi", Art.Gear("rod", 8), -1, Sample.RodInfo(Sample.Rods.SelectedGear))),
        ["item-lure"] = stage => Item(stage, new("Golden Koi", Art.Lure(9), 2, Sample.Gear(24).Info)),
        ["item-helper"] = stage =>
            Item(stage, new("ID_Consumable_BlowfishGuard", Art.Get("helpers/3.png"), 3, new("ID_Consumable_BlowfishGuard", Ui.Rarity.Epic) { Text = new("CE_SHIELD", 3) })),
        ["item-money"] = stage =>
            Item(stage, new("CURRENCY_SOFT", null, 5_000, new("TT_CURRENCY_SOFT_TITLE", default) { HasRarity = false, Text = "TT_CURRENCY_SOFT" }) { Icon = "coins" }),
        ["item-look"] = stage => Item(stage, new("ID_OutfitSkin_3", Art.Gear("outfit", 3), 1, new("ID_OutfitSkin_3", Ui.Rarity.Rare) { Text = "ID_OutfitSkin_3_Descr" })),
        ["item-unknown"] = stage => Item(stage, new("Moon Hat", null, 1, null)),
        ["lure-warning"] = stage => LureWarning(stage, Button_Type.To_Gear, Button_Type.Play_anyway),
        ["lure-money"] = stage => LureWarning(stage, Button_Type.To_Shop, Button_Type.Travel),
        ["helper"] = stage =>
        {
            // Kept in a variable, unlike the views in most entries, because one of its members is
            // called after it has been shown.
            var view = new ConsumablesNotificationView { Data = new(Art.Get("helpers/3.png"), Ui.Rarity.Epic, "ID_Consumable_BlowfishGuard", new("CE_SHIELD_FORMAT", 3)) };
            Show(stage, Lake, view);
            // Comes after Show, so the message about the used consumable is raised on a view that
            // is already on the stage. The data given above does not carry this state, so without
            // the call the exhibit would show the view without it.
            view.ConsumableUsed.Show(1);
        },
        ["journey"] = stage => stage.Show(new ChangeDestinationLoadView { Data = new(Art.Get("places/hours/0-0-Dusk-Clear.webp"), "DESTINATION_0", "DESTINATION_0_0") }),
        ["store"] = stage => Store(stage, "lures"),
        ["store-states"] = stage => Store(stage, "lures", Sample.LureStates),
        ["store-empty"] = stage => Store(stage, "lures", Sample.LureShop with { Products = [], Selected = null, Filter = "White Shark" }),
        ["offers"] = stage => Store(stage, "offers"),
        ["store-filter"] = stage =>
        {
            // Opens the lure tab with the default products, so the sorting panel has the store
            // under it.
            Store(stage, "lures");
            // Opens with a choice already made, sorted from low to high price and limited to epic,
            // so that the panel shows picked options. The fish families come from the same sample
            // that the gear filter uses. Rarity is written with its Core prefix because Kestro.Ui
            // has a type of that name too, and other entries here need that one.
            stage.Show(new StoreSortUiPanel
            {
                Data = new(new() { SortType = SortTypeEnum.LowToHighPrice, RarityFilter = [Core.Rarity.Epic] }, Sample.Filter.SpotFishFamilies) { HasRarities = true, HasUnusable = true, HasFilter = true },
            });
        },
        ["starter-pack"] = stage => OverHub(stage, new OfferPopupView { Data = new(Sample.Offers[2] with { State = OfferState.Active }) }),
        ["promotion"] = stage => OverHub(stage, new PromotionalView { Data = new(Sample.Offers[0]) }),
        ["buy"] = stage => Buy(stage, Sample.Purchase),
        ["buy-paying"] = stage => Buy(stage, Sample.Purchase with { Paying = "coin" }),
        ["buy-locked"] = stage => Buy(stage, Sample.Purchase with { UsableFrom = 12, Product = Sample.Purchase.Product with { IsNew = true } }),
        ["buy-sold-out"] = stage => Buy(stage, Sample.Purchase with { IsSoldOut = true }),
        ["buy-no-picture"] = stage => Buy(stage, Sample.Purchase with { Product = Sample.Purchase.Product with { Picture = null, Icon = "gift" } }),
        ["buy-box"] = stage => Buy(stage, Sample.BoxPurchase),
        ["reward"] = stage => OverHub(stage, new StoreRewardView { Data = Sample.Reward(3) }),
        ["reward-one"] = stage => OverHub(stage, new StoreRewardView { Data = Sample.Reward(1) }),
        ["reward-pass"] = stage => OverHub(stage, new StoreRewardView { Data = Sample.Reward(5) with { IsBattlePass = true, From = "BPV_TITLE" } }),
        ["reward-many"] = stage => OverHub(stage, new StoreRewardView { Data = Sample.Reward(8) }),
        ["reward-special"] = stage => Show(stage, Lake, new SpecialRewardView { Data = new(500, 25, 3) }),
        ["converter"] = stage => OverHub(stage, new CurrencyConverterPopView { Data = new("coin", 25, 3, 30) { Balance = 1_260 } }),
        ["converter-poor"] = stage => OverHub(stage, new CurrencyConverterPopView { Data = new("coin", 1_480, 149, 1_490) { Balance = 60, Ways = Sample.Ways } }),
        ["converter-ticket"] = stage => OverHub(stage, new CurrencyConverterPopView { Data = new("admission-tickets", 1, 20, 1) { Balance = 1_260 } }),
        ["packs"] = stage => OverHub(stage, new ContextualOfferView { Data = Sample.Packs }),
        ["packs-none"] = stage => OverHub(stage, new ContextualOfferView { Data = new([]) }),
        ["too-poor"] = stage => OverHub(stage, new NotEnoughCurrencyPopupView { Data = new("coin", "CURRENCY_SOFT", 1_340) { Ways = Sample.Ways } }),
        ["pass"] = stage => Show(stage, Lake, new BattlePassView { Data = Sample.Pass }),
        ["pass-end"] = stage => Show(stage, Lake, new BattlePassView { Data = Sample.PassEnd }),
        ["pass-buy"] = stage => Show(stage, Lake, new BattlePassBuyPopupView { Data = Sample.Elite }),
        ["pass-box"] = stage => Show(stage, Lake, new BattlePassPopupsView { Data = Sample.PassBox }),
        ["box-slot"] = stage => OverHub(stage, new GearboxSlotInfo { Data = Sample.BoxSlot }),
        ["box-odds"] = stage => OverHub(stage, new GearboxInfoView { Data = Sample.BoxOdds }),
        ["box-open"] = stage => Show(stage, Lake, new GearboxView { Data = Sample.GearBox }),
        ["box-many"] = stage =>
        {
            // Repeats the whole list of groups three times and flattens it into one: groups A and
            // B become A, B, A, B, A, B. The order within each round is kept, and the sample
            // itself is not changed, since with makes a copy.
            Show(stage, Lake, new GearboxView { Data = Sample.GearBox with { Groups = [.. Enumerable.Repeat(Sample.GearBox.Groups, 3).SelectMany(groups => groups)] } });
            // Given 5 where box-all passes 3, for a box with three times as many groups. Change
            // the two numbers separately, as each belongs to its own list.
            Pictures.Settle(stage, 5);
            // Skip is tapped as a player would do it, so the view's own handler brings about the
            // state shown. The view must be on the stage by then, which is why this is the last
            // step.
            stage.Tap("skip");
        },
        ["box-all"] = stage =>
        {
            // Starts exactly as box-open does; the two exhibits differ only in the steps that
            // follow, so a change to the sample box shows in both.
            Show(stage, Lake, new GearboxView { Data = Sample.GearBox });
            Pictures.Settle(stage, 3);
            // Must stay after Settle: tapped earlier, the button would be pressed on a view that
            // has only just been put on the stage, and the exhibit could end in another state.
            stage.Tap("skip");
        },
        ["quests"] = stage => Quests(stage, Sample.DailyQuests),
        ["quests-streak"] = stage => Quests(stage, Sample.GrownStreak),
        ["quests-weekly"] = stage => Quests(stage, Sample.WeeklyQuests),
        ["quests-info"] = stage => Quests(stage, Sample.DailyQuests with { IsInfoOpen = true }),
        ["quests-swap"] = stage => Swap(stage, Sample.Swap),
        ["quests-poor"] = stage => Swap(stage, Sample.Swap with { CanPay = false, Price = 400, Message = new("Q_REFRESH_CONFIRM_ADD_FUNDS_DESC", "8h 29m") }),
        ["quest-done"] = QuestDone,
        ["daily"] = stage => OverHub(stage, new DailyLoginView { Data = Sample.DailyLogin(3, 1, 2) }),
        ["daily-tomorrow"] = stage => OverHub(stage, new DailyLoginView { Data = Sample.DailyLogin(4, 1, 2, 3, 4) }),
        ["daily-collected"] = stage => OverHub(stage, new DailyLoginView { Data = Sample.DailyLogin(7, 1, 2, 3, 4, 5, 6, 7) }),
        ["fishbook"] = stage => FishBook(stage, Sample.FishBook),
        ["fishbook-info"] = stage => FishBook(stage, Sample.FishBook with { IsInfoOpen = true }),
        ["fishbook-spots"] = stage =>
        {
            // Opens the same page as "fishbook", with its fish callback wired by FishBook, before
            // anything is pressed.
            FishBook(stage, Sample.FishBook);
            Pictures.Settle(stage, 1);
            // The id is looked up on the stage as a whole and not on the page, so a button named
            // "spots" has to be there. If the id is renamed in the view, this text must follow, as
            // the compiler does not check it.
            stage.Tap("spots");
        },
        ["event"] = stage => Event(stage, Sample.Event),
        ["event-race"] = stage => Event(stage, Sample.Event with { Panel = LiveEventPanel.Leaderboard }),
        ["event-new"] = stage => Event(stage, Sample.Event with
        {
            Panel = LiveEventPanel.Leaderboard, Score = 0, Ranks = [], Double = new("", Art.Get("fish/silhouettes/25-PeacockBass.png"), HasStarted: false, 4_000),
            Milestones = [.. Sample.Event.Milestones.Select(milestone => milestone with { State = MilestoneState.Locked })],
        }),
        ["event-none"] = stage => Event(stage, new("MM_EVENT", LiveEventPanel.Event, null) { IsRunning = false }),
        ["event-soon"] = stage => Event(stage, Sample.Event with { IsRunning = false, SecondsLeft = 12_000, Prizes = Sample.SeasonRanks.Prizes }),
        ["event-start"] = stage =>
            OverHub(stage, new EventStartPopupView { Data = new(Sample.Event.Title, Sample.Event.Description, "LE_ACTIVE_FOR", 250_000, Sample.Event.Picture) }),
        ["event-end"] = stage => OverHub(stage, new EventEndPopupView { Data = Sample.EventEnd }),
        ["prizes"] = stage =>
        {
            // Starts on the leaderboard panel, so the prizes lie over the ranks. Event sets Panel
            // only through its callbacks, which means the opening panel has to come in with the
            // data.
            Event(stage, Sample.Event with { Panel = LiveEventPanel.Leaderboard });
            // Shows the same popup, with the same data, that the rank rewards callback opens in
            // Event and Season, but without needing a press to get there.
            stage.Show(new PrizePopup { Data = Sample.Prizes });
        },
        ["season"] = stage => Season(stage, Sample.SeasonRanks),
        ["season-new"] = stage => Season(stage, Sample.SeasonRanks with { Ranks = [] }),
        ["season-unread"] = stage => Season(stage, Sample.SeasonRanks with { Ranks = [], IsUnread = true }),
        ["season-soon"] = stage => Season(stage, Sample.SeasonRanks with { State = SeasonState.Upcoming, SecondsLeft = 207_000 }),
        ["season-start"] = stage =>
            OverHub(stage, new LESeasonStartPopupView
            {
                Data = new("ID_Season_LanternMoon", "ID_Season_LanternMoon_Descr", "LE_ENDS_IN", 2_400_000, Art.Get("seasons/summer.jpg")),
            }),
        ["season-end"] = stage =>
            OverHub(stage, new LESeasonEndPopupView { Data = new(new("SLB_END_POPUP_TITLE", "The Lily Moon"), "SLB_END_POPUP", "", 0, Art.Get("seasons/end/spring.jpg")) }),
        ["sets"] = stage => GearSets(stage, 0),
        ["sets-buy"] = stage => GearSets(stage, 2),
        ["sets-gap"] = stage => GearSets(stage, 0, set => set with { Lure = null, Fish = [] }),
        ["enhance"] = stage => Show(stage, Lake, new InventoryUpgradeView { Data = Sample.Enhance }),
        ["enhance-start"] = stage =>
            Show(stage, Lake, new InventoryUpgradeView
            {
                Data = Sample.Enhance with { Slot = -1, Chosen = [null, null, null, null], Cost = 0, IsUpgrading = false, NewPoints = Sample.Enhance.Points },
            }),
        ["enhance-sure"] = stage => OverHub(stage, new InventoryEnhanceConfirmationView { Data = new(Sample.Enhance, () => { }, () => { }) }),
        ["bag"] = stage => Bag(stage, Sample.Bag),
        ["bag-empty"] = stage =>
            Bag(stage, Sample.Bag with { AvailableConsumables = [], Bag = [.. Sample.Bag.Bag.Select(slot => slot with { Item = null })], SelectedConsumable = null }),
        ["bag-cast"] = stage => Show(stage, Lake, new ConsumablesEquipView { Data = Sample.Bag, Money = () => Sample.Hub.Money }),
        ["profile"] = stage => Show(stage, Scenery.Home("figure-marlow", 446, 350), new ProfileScreen { Data = Sample.Profile }),
        ["profile-name"] = stage => Show(stage, Scenery.Home("figure-marlow", 560, 420),
            new ProfileScreen { Data = Sample.Profile with { IsNaming = true } }),
        ["looks"] = stage => Looks(stage, "outfit"),
        ["looks-body"] = stage => Looks(stage, "body"),
        ["angler"] = stage =>
            OverHub(stage, new PlayerMiniProfileView { Data = new("Skipper Dilan", 27, new(new Image(Art.Person("figure-admiral")) { Margin = new(0, 0, 0, 26) })) }),
        ["name"] = stage => OverHub(stage, new ChangeNamePopView { Data = new("John Doe", Art.Get("angler/thumbs/people/captain-friendly.png")) }),
        ["level-up"] = stage => Show(stage, Lake, new LevelUpView { Data = Sample.LevelUp }),
        ["level-up-many"] = stage => Show(stage, Lake, new LevelUpView { Data = Sample.LevelUp with { Rewards = [.. Sample.LevelUp.Rewards, .. Sample.LevelUp.Rewards.Take(2)] } }),
        ["level-up-2"] = stage =>
            Show(stage, Lake, new LevelUpView
            {
                Data = new(2, [new("coin", 100), new("platinum", 5), new("admission-tickets", 1)]) { Unlocks = [new("LU_NEW", "LU_FISHINGSLOT", []) { Icon = "perch" }] },
            }),
        ["level-up-slot"] = stage =>
            TapOn(stage, new LevelUpView
            {
                Data = new(2, []) { Next = new("LU_NEXT", 3, "Loon Landing"), Unlocks = [new("LU_NEW", "LU_FISHINGSLOT", []) { Icon = "perch" }] },
            }, "goOn"),
        ["level-up-place"] = stage => TapOn(stage, new LevelUpView { Data = Sample.LevelUp }, "goOn"),
        ["level-up-box"] = stage =>
            TapOn(stage, new LevelUpView { Data = new(20, []) { Unlocks = [new("LU_RECEIVED", "ID_Gearbox_TackleBox", []) { Picture = Art.Box(2), IsThing = true }] } }, "goOn"),
        ["settings"] = stage => OverHub(stage, new SettingsPopup { Data = Sample.Settings }),
        ["settings-all"] = stage => OverHub(stage, new SettingsPopup { Data = Sample.AllSettings }),
        ["expert"] = stage => OverHub(stage, new AdvancedModeInfoView { Data = new(() => { }) }),
        ["credits"] = stage =>
            stage.Show(new CreditsView
            {
                Data = new([.. Credits.Read(File.ReadAllText(Assets.PathOf("CREDITS.md"))).Skip(1)], [Art.Fish("Yellow Perch"), Art.Fish("Peacock Bass"), Art.Fish("Hogfish")],
                    () => { }),
            }),
        ["guest"] = stage =>
            OverHub(stage, new NoSyncPopupView { Data = new("SL_NOSYNC_GOOGLE", Art.Get("angler/thumbs/people/captain-worried.png"), Sample.AllSettings.SignIns) }),
        ["inbox"] = stage => Inbox(stage, Sample.Inbox),
        ["inbox-claimed"] = stage =>
            Inbox(stage, Sample.Inbox with
            {
                Messages = [.. Sample.Inbox.Messages.Select(item => item with { HasGift = false })], Letter = Sample.Inbox.Letter! with { IsClaimed = true },
            }),
        ["inbox-season"] = stage => Inbox(stage, Sample.SeasonLetter),
        ["inbox-link"] = stage =>
            Inbox(stage, Sample.Inbox with
            {
                Letter = Sample.Inbox.Letter! with
                {
                    // Replaces the letter's text, picture and link and empties its rewards, while
                    // its other fields stay as in the sample. The sample must have a letter: the
                    // exclamation mark only quiets the compiler, and copying a null letter would
                    // throw.
                    Title = "Palm Lagoon is open", Text = "New waters, new fish.", Picture = Scenery.Lake(520, 260, "dusk"), LinkText = "INB_LINK", Rewards = [],
                },
            }),
        ["inbox-empty"] = stage => Inbox(stage, new([], null) { Envelope = Art.Get("inbox/read.png") }),
        ["medals"] = stage => OverHub(stage, new AchievementsView { Data = new(Sample.Medals) }),
        ["medal-new"] = stage => OverHub(stage, new AchievementBanner { Data = Sample.Medals[1] }),
        ["inbox-tool"] = stage =>
            OverHub(stage, new InboxToolView
            {
                Data = new("User Found... Name:Marlow, Level:12", false) { Form = new() { PlayerId = "100000000000123", Title = "INB_EVENT_TITLE" } },
            }),
        ["dialogue"] = stage => Show(stage, Lake, new DialogueView { Data = Sample.Phrase }),
        ["tasks"] = stage => Show(stage, Water, new FTUEobjectivePopupView { Data = new("", [new("Lure a fish", 1, 1), new("Hook it", 0, 1), new("Reel it in", 1, 3)]) }),
        ["film-missing"] = stage => stage.Show(new VideoTutorialView { Data = new(null, "FILM_FIGHT", "FILM_FIGHT_TEXT") }),
        ["lights"] = stage => OverHub(stage, new TutorialView { Data = new("") { Lights = [(UIElementIdentity.MainMenuStoreButton, Theme.Amber)] } }),
        ["overlay"] = stage =>
        {
            // The overlay goes on without data, because its data needs controls that can be looked
            // up only once the hub is on the stage. OverHub therefore runs first, and the lookups
            // and UpdateData follow.
            OverHub(stage, new OverlayView());
            // Found once and used twice, as the target of both the hole and the arrow, so the two
            // point at the same control. The profile control is only highlighted. The overlay
            // itself is reached through Views[^1], which holds as long as nothing else is shown
            // between OverHub and the update.
            var play = stage.Find("play")!;
            ((OverlayView)stage.Views[^1]).UpdateData(new()
            {
                HoleType = HoleType.Square, HoleTargets = [play], HighlightTargets = [stage.Find("profile")!], ArrowTarget = play, ArrowDirection = ArrowDirection.Down,
            });
        },
        ["boot"] = stage => stage.Show(new BootLoadingView { Data = Sample.Boot }),
        ["bubbles"] = stage => OverHub(stage, new BubblesLoadingView { Data = new(), Curtain = { Cover = 0.62f } }),
        ["loader"] = stage => OverHub(stage, new UniversalLoaderView { Data = new(LoaderType.Animation) }),
        ["loader-full"] = stage => OverHub(stage, new UniversalLoaderView { Data = new(LoaderType.Animation_2) }),
        ["login"] = stage => OverHarbour(stage, new LoginView { Data = Sample.Login }),
        ["login-browser"] = stage => OverHarbour(stage, new BrowserLoginView { Data = new() }),
        ["consent"] = stage => OverHarbour(stage, new GDPRComplianceView
        {
            Data = new(IsChecked: true)
            {
                Pages = [new("UI_GDPR_PRIVACY", "https://kestro.example/privacy"), new("UI_GDPR_TERMS", "https://kestro.example/terms")], OnPage = _ => { },
            },
        }),
        ["consent-only"] = stage => OverHarbour(stage, new GDPRComplianceView { Data = new(IsChecked: null) }),
        ["rate-us"] = stage => OverHarbour(stage, new RateUsPopupView { Data = new(Lake) { IsReady = true } }),
        ["language"] = stage => stage.Show(new LanguageSheet()),
        ["widgets"] = stage => stage.Show(new WidgetSheet()),
        ["widgets-more"] = stage => stage.Show(new MoreWidgetsSheet()),
        ["controls"] = stage => stage.Show(new ControlSheet()),
        ["tooltip"] = stage =>
        {
            // Provides the equip button that the tooltip is tied to, so this exhibit depends on
            // the inventory screens having a control with that id.
            Inventory(stage, GearType.Lure, Sample.Gear(24));
            // Runs before the button is looked up and handed to the tooltip, so that the gear list
            // is no longer newly shown when the tooltip is tied to it. Keep it ahead of the
            // lookup.
            Pictures.Settle(stage, 1);
            // The tooltip gets the control itself and not a position. The text has a marked-up
            // word on purpose, so the exhibit also shows how emphasis is drawn inside a tooltip.
            stage.Show(new TooltipView { Data = new(stage.Find("equip")!, "Enhance", "Melts down gear you don't need and makes this one <b>stronger</b>.") });
            // Added last and on the same stage, so one exhibit shows a tooltip and a toast
            // together. No Settle follows, so whoever runs the entry gets the stage with the toast
            // just raised.
            Toast.Show(stage, "Blue Dart is ready");
        },
    };

    /// <summary>They need no picture: one lies over a moving world, the other has gone after a moment.</summary>
    static readonly Type[] Fleeting = [typeof(LureView), typeof(NewGearboxView)];

    /// <summary>All views that the game can open.</summary>
    public static IEnumerable<Type> Wanted =>
        new[] { typeof(MainMenuView), typeof(DebugConsoleView) }.SelectMany(one => one.Assembly.GetTypes()).Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(IView)))
            .Except(Fleeting);

    /// <summary>
    /// The common way to put a screen before a scene. Helpers that need more views call it first
    /// and then use stage.Show for the rest, so the views pile up in the order of the calls and the
    /// last one is Views[^1]. Other code here counts on that order, so nothing may be added after
    /// the view.
    /// </summary>
    static void Show(Stage stage, SKImage scene, View view)
    {
        // The scene comes in without a transition, so it is in place from the start and only the
        // view above it can have one. It must go on before the view, or it would lie over it.
        stage.Show(new Backdrop(scene), Transition.None);
        // No transition is named here, so the view gets the default of stage.Show, unlike the
        // backdrop.
        stage.Show(view);
    }

    /// <summary>Shows a screen as it is after a press on one of its buttons.</summary>
    static void TapOn(Stage stage, View screen, string id)
    {
        // The scene is the lake for any screen passed in. An entry that needs another background
        // has to call Show, Settle and Tap itself.
        Show(stage, Lake, screen);
        // Stands between showing and tapping, so the press lands on a screen that has had its turn
        // to settle. The entries that tap without this helper keep the same order.
        Pictures.Settle(stage, 1);
        // Runs the screen's own answer to the button, so what appears depends on the data passed
        // in: the level-up entries all tap "goOn", but with different unlocks. Nothing settles
        // afterwards, so the exhibit is handed over right after the press.
        stage.Tap(id);
    }
}
