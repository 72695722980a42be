/*
 * Runs the season pass screen: it opens it, turns session data into view data and sends the
 * player's claims to the server. OpenView fetches a season if none is known or the known one is
 * over, loads the gifts and only then enters the screen, because GetData needs a gift for each
 * level. Claims go through Collect, which updates the session, refreshes the screen and shows the
 * rewards. When the countdown ends, BeginNextSeason repeats the fetch and the loading in place.
 * BattlePassDoor is the way in from the main menu and reports XP gained since it was last asked.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using Rarity = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Pass;

/// <summary>The season pass: what each level gives, and all that the player can do with it. The server decides about everything.</summary>
public sealed class BattlePassViewController(
    HomeScreenServices services, SessionData session, IPlayerService players, RewardTiles tiles, SeasonRewards rewards, BattlePassPopupsViewController popups,
    BattlePassBuyPopupViewController upgrade, ZKServerTime time) : HomeScreenController<BattlePassView, BattlePassViewData>(services)
{
    /// <summary>Levels that the elite pass gives.</summary>
    public const int EliteLevelsCount = 15;

    const double SecondsBetweenTries = 5;

    /// <summary>What the levels give, in their order, and in which season.</summary>
    IReadOnlyList<Reward> gifts = [];
    /// <summary>
    /// Id of the season that gifts was loaded for. The two are set together, and LoadGifts compares
    /// this id to skip a second load.
    /// </summary>
    string giftsOf = "";

    /// <summary>
    /// Season and Player read the session at each use, so they follow its updates at once. They
    /// need a current season, which OpenView makes sure of before entering.
    /// </summary>
    SeasonDto Season => session.CurrentSeason!.Season;
    PlayerSeasonDto Player => session.CurrentSeason!.PlayerSeason;
    double SecondsLeft => Math.Max(0, (Season.EndDateTime - time.ServerTimeNow).TotalSeconds);

    // ---- coming and going

    public void OpenView() => UIManager.Run(async () =>
    {
        CollectBattlePassRewardResponse? left = null;
        bool mustAsk = session.CurrentSeason == null || SecondsLeft <= 0; // the start can do without it
        // The order matters: a needed fetch must succeed, then the session must hold an active
        // season, then the gifts must load. The first failure leaves the player where he is.
        if (mustAsk && (left = await FetchNextSeason()) == null || session.CurrentSeason is not { HasActiveSeason: true } || !await Requests.Do(LoadGifts)) return;
        Way.Enter(this);
        if (left != null) await rewards.ShowLeft(left);
    }, key: "season pass");

    protected override string PopupName => "BattlePass";

    protected override void Prepare(BattlePassView view)
    {
        (view.OnClaimClick, view.OnButtonClaimAll) = (UIManager.Once<BattlePassNodeModel>(Claim), UIManager.Once(OnClaimAllButton));
        (view.OnRewardClick, view.OnYellowButton) = (OnRewardClick, OnYellowButton);
        view.OnEnd = () => UIManager.Run(BeginNextSeason, key: "next season");
    }

    public override void EnterState()
    {
        Sounds.PlayAudioClip(MusicType.SND_MSC_SEASON);
        base.EnterState();
    }

    /// <summary>
    /// Puts the main menu music back, which EnterState had replaced.
    /// </summary>
    public override void ExitState()
    {
        Sounds.PlayAudioClip(MusicType.SND_MSC_MAINMENU);
        base.ExitState();
    }

    /// <summary>
    /// Gifts are matched to Season.Levels by index, so the order of the levels must be kept.
    /// </summary>
    async Task LoadGifts()
    {
        // Held in a local, so that levels and id come from one season even if the session changes
        // during the awaits.
        var season = Season;
        if (giftsOf == season.Id) return;
        var found = new List<Reward>();
        // Collected in a local list and stored after the last await. If a lookup throws, the old
        // gifts and their id stay together.
        foreach (var level in season.Levels) found.Add(await GetGift(level));
        (gifts, giftsOf) = (found, season.Id);
    }

    /// <summary>What a level is shown by, if it gives several things.</summary>
    async Task<Reward> GetGift(SeasonLevelDto level) => level.GetRewardType() switch
    {
        SeasonLevelDto.SeasonRewardType.Cosmetic => await GetItem(level.CosmeticId),
        SeasonLevelDto.SeasonRewardType.Gear or SeasonLevelDto.SeasonRewardType.Consumable => await GetItem(level.GearId),
        SeasonLevelDto.SeasonRewardType.Box => await tiles.GetGearBox(level.GearBoxId),
        _ => (await tiles.GetRewards(new() { HC = level.HardCurrency, SC = level.SoftCurrency, Tickets = level.Tickets }))[0],
    };

    async Task<Reward> GetItem(string id) => (await tiles.GetRewards(new() { RewardList = [id] }))[0];

    // ---- what it shows

    protected override BattlePassViewData GetData()
    {
        // XP is kept as a season total, so the start of the level is taken off both numbers for
        // the level bar.
        int level = Player.GetLevel(Season), begin = Season.GetRequiredXp(level);
        // For a premium player the text names the level that the elite pass would reach: from
        // level 10 it is 25.
        var (button, text) = Player.IsPremium ? ("BPV_ELITE_BTN", new Term("BPV_ELITE_DESC", level + EliteLevelsCount)) : ("BPV_PREMIUM_BTN", "BPV_PREMIUM_DESC");
        return new(LocalizationTexts.GetSeasonKey(Season.Number), Art.Picture($"pass/banner-{Season.Number}"), Art.Picture($"pass/hero-{Season.Number}"))
        {
            EndTime = SecondsLeft, CurrentLevel = level, CurrentXp = Player.Xp - begin, NextXp = Season.GetRequiredXp(level + 1) - begin, Money = Money,
            IsPremium = Player.IsPremium, IsElite = Player.IsElite, ButtonBuyText = button, BuyDescriptionText = text, Items = [.. Season.Levels.Select(GetNode), GetMaxNode()],
        };
    }

    /// <summary>
    /// Only valid after LoadGifts has run for this season, as gifts is read at the level's own
    /// index.
    /// </summary>
    BattlePassNodeModel GetNode(SeasonLevelDto level, int index)
    {
        // RequiredTotalXP is a running total, so the way to a level starts at the total of the one
        // before, or at 0 for the first. Between 1,000 and 1,500, a player with 1,200 XP is at
        // 0.4; levels further ahead come out negative and are clamped to 0.
        int before = index > 0 ? Season.Levels[index - 1].RequiredTotalXP : 0;
        bool isComplete = Player.Xp >= level.RequiredTotalXP;
        return new(level.Level, gifts[index])
        {
            IsFree = level.IsFreeLevel, IsLocked = !level.IsFreeLevel && !Player.IsPremium, IsComplete = isComplete,
            IsClaimed = Player.RewardsCollected.Exists(reward => reward.Level == level.Level),
            NormalizedProgress = isComplete ? 1 : Math.Clamp((Player.Xp - before) / (float)(level.RequiredTotalXP - before), 0, 1),
        };
    }

    /// <summary>The reward that comes again and again after the last level.</summary>
    BattlePassNodeModel GetMaxNode()
    {
        // If the last level is 50, the step 5, nothing beyond 50 is collected and the player has
        // reached 61, then 2 are ready and the next is due at 55. The tile shows an amount of at
        // least 1, even when none is ready.
        var cycle = SeasonCycle.Of(Season, Player);
        var reward = new Reward("tackle-box", Math.Max(1, cycle.Ready), Rarity.Rare, Texts.GetTranslation("ID_Gearbox_1")) { Picture = Art.Picture("angler/thumbs/chests/Rare") };
        return new(cycle.Next, reward)
        {
            IsFree = true, IsComplete = cycle.Ready > 0, NormalizedProgress = cycle.Ready > 0 ? 1 : cycle.Progress, Every = Season.MaxLevel.LevelAmountReward,
        };
    }

    void OnRewardClick(BattlePassNodeModel node)
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_SELECT);
        // The repeating reward's level lies after the last one and is not in the list, so a level
        // is made for it from the MaxLevel amounts.
        popups.OpenView(Season.Levels.Find(level => level.Level == node.Level) ?? new()
        {
            Level = node.Level, HardCurrency = Season.MaxLevel.HardCurrency, SoftCurrency = Season.MaxLevel.SoftCurrency, Tickets = Season.MaxLevel.Tickets,
        });
    }

    // ---- rewards

    Task Claim(BattlePassNodeModel node) => node.Every > 0 ? OnClaimAllButton() : OnClaimItem(node.Level);

    /// <summary>
    /// The event is sent only after a successful collect, and after the rewards have been shown,
    /// because Collect awaits both.
    /// </summary>
    async Task OnClaimItem(int level)
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_CLAIM);
        if (await Collect(() => players.CollectBattlePassReward(level))) Events.Dispatch(EventType.BattlePass_ClaimItem, $"{level}");
    }

    /// <summary>
    /// Also runs for a claim on the repeating node, which Claim knows by its Every being above 0.
    /// </summary>
    async Task OnClaimAllButton()
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_CLAIM_ALL);
        if (await Collect(players.CollectAllBattlePassReward)) Events.Dispatch(EventType.BattlePass_ClaimAllItems);
    }

    async Task<bool> Collect(Func<Task<CollectBattlePassRewardResponse>> collect)
    {
        // Read before the request, so that rewards.Show can compare the answer with what the
        // player had until then.
        var known = GearboxViewController.ItemsOf(session.PlayerData.Inventory);
        if (await Requests.Ask(collect) is not { } collected) return false;
        // Session first, then Refresh, so the rows already show the new state when the rewards
        // appear.
        session.UpdatePlayerSeason(collected.PlayerSeason);
        Refresh();
        await rewards.Show(collected, known);
        return true;
    }

    // ---- more of it

    void OnYellowButton()
    {
        if (!Player.IsPremium) Sounds.PlayAudioClip(UISfxType.SND_BTN_PREMIUMPASS);
        int level = Player.GetLevel(Season);
        // Zip pairs levels with gifts by index. A premium player at level 10 is shown the gifts of
        // levels 11 to 25; without premium it is those of the levels that aren't free, whatever
        // the player's level.
        var opened = Season.Levels.Zip(gifts).Where(each => Player.IsPremium ? each.First.Level > level && each.First.Level <= level + EliteLevelsCount : !each.First.IsFreeLevel);
        upgrade.OpenView(!Player.IsPremium, opened.Select(each => each.Second), CelebrateUpgrade);
    }

    void CelebrateUpgrade()
    {
        Sounds.PlayAudioClip(JingleType.SND_JGL_BANNER);
        // Must come before Celebrate, which looks for the first ready node in the refreshed data.
        Refresh();
        View?.Celebrate();
        ToastMessage.ShowToastMessage(Player.IsElite ? "BPV_ELITE_OPENED" : "BPV_PREMIUM_OPENED", ToastDuration.LENGTH_LONG);
    }

    // ---- the next season

    /// <summary>Null: the server can't be asked, and the player knows. Else what he hadn't collected in the season before: it is his all the same.</summary>
    async Task<CollectBattlePassRewardResponse?> FetchNextSeason()
    {
        if (await Requests.Ask(() => players.GetCurrentSeason()) is not { } season) return null;
        session.UpdateSeason(season);
        return await Requests.Ask(players.CollectBattlePassPreviousSeasonRewards);
    }

    /// <summary>The countdown has run out before the player's eyes.</summary>
    async Task BeginNextSeason()
    {
        // Kept before the fetch, since Season points to the new season as soon as the session is
        // updated.
        string old = Season.Id;
        if (await FetchNextSeason() is not { } left || !await Requests.Do(LoadGifts)) return;
        // The same id means that the server has not changed seasons. Waiting before Refresh leaves
        // 5 seconds between requests if the refreshed countdown runs out again at once.
        if (Season.Id == old) await Wait.RealSeconds(SecondsBetweenTries); // the server's clock isn't there yet
        Refresh();
        await rewards.ShowLeft(left);
    }
}

/// <summary>From the main menu to the season pass.</summary>
sealed class BattlePassDoor(BattlePassViewController pass, SessionData session, ToggleableSystem features, IProgressionSystem progression) : IMainMenuDoor
{
    /// <summary>
    /// XP at the last TakeGain, or null before the first one.
    /// </summary>
    int? shownXp;

    public MainMenuButton Button => MainMenuButton.BattlePass;
    /// <summary>
    /// A season that isn't loaded yet counts as open, because OpenView can fetch it.
    /// </summary>
    public bool IsOpen => features.GetFeature(FeatureType.BattlePass) && session.CurrentSeason is null or { HasActiveSeason: true };

    public int TakeGain()
    {
        if (session.CurrentSeason is not { } season) return 0;
        // The first call works back from the recorded gain: 1,200 XP with a gain of 200 gives
        // 1,000 before, so 200 is returned. A second call at 1,200 returns 0.
        int xp = season.PlayerSeason.Xp, before = shownXp ?? xp - progression.SeasonGain.Xp;
        shownXp = xp;
        return Math.Max(0, xp - before); // a new season begins with nothing
    }

    public void Open(MainMenuViewController menu) => pass.OpenView();
}
