using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;
using Kestro.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>Turns catches and rewards, as the server tells them, into what the trip's screens show.</summary>
public sealed class SlotViews(
    GameLoop game, ILiveOpsContentService contents, ILocalizationService texts, IIconMapProxy icons, SessionData sessionData, IGameRemoteData numbers,
    ToggleableSystem features, FtueGeneralModule tutorial)
{
    /// <summary>The trip's places and score are a feature that can be switched off, and nothing for the first lessons.</summary>
    public bool AreShown => features.GetFeature(FeatureType.FishingSlots) && tutorial.FtueFinished;

    /// <summary>How many places for catches there are when the player has them all.</summary>
    public int MaxFishingSlots => numbers.GlobalConfigsDto.GearBoxSystem.MaxAmountOfFishingSlots;

    public async Task<FishSlotViewData> CreateFishSlotViewData(FishingSlotDto slot) => new()
    {
        Name = texts.GetTranslation($"{PlayerRecordsDto.GetMappedFishFamilyType(slot.FishFamilyType)}"),
        FishIcon = await icons.GetFishFamilyIcon(slot.FishFamilyType) ?? game.Art.Picture($"fish/thumbnails/{(int)slot.FishFamilyType}"),
        Rarity = icons.GetFishRarity(slot.FishRarity), Score = slot.Score, Time = slot.Time, Weight = slot.Weight,
    };

    /// <summary>All places: those with a fish, then the free ones, then those that a higher level opens.</summary>
    public async Task<List<FishSlotViewData>> GetFishSlots(IEnumerable<FishingSlotDto> catches)
    {
        var slots = new List<FishSlotViewData>();
        foreach (var slot in catches) slots.Add(await CreateFishSlotViewData(slot));
        var player = sessionData.PlayerData;
        int unlocked = FishingTripUtility.FishingSlotsUnlocked(player.UnlockedFeaturesAmount);
        while (slots.Count < unlocked) slots.Add(new());
        int[] levels = [.. player.PlayerLevelProgression.Progression.Where(row => row.Level > player.Level).SelectMany(row =>
            Enumerable.Repeat(row.Level, row.Rewards.UnlockList?.Count(feature => feature == FishingTripUtility.FISHING_SLOT_FEATURE) ?? 0))];
        for (int locked = 0; slots.Count < MaxFishingSlots; locked++) slots.Add(new() { Locked = true, UnlockAtLevel = levels.ElementAtOrDefault(locked) });
        return slots;
    }

    /// <summary>What each tier of a place would pay now, by the rule by which it pays.</summary>
    public async Task<List<List<Reward>>> GetTierRewards(FishingDestinationContent destination)
    {
        bool hasFreeSlot = sessionData.PlayerData.GearBoxSlots.GetFreeSlot() >= 0;
        var tiers = new List<List<Reward>>();
        foreach (var tier in destination.ScoreRewardList)
        {
            var rewards = new List<Reward>();
            if (FishingTripUtility.SoftCurrencyOfTier(tier, hasFreeSlot) is var money and > 0) rewards.Add(GetCurrencyItem(KestroCurrency.Soft, money));
            if (tier.GearBoxRewards.Split(':') is [var kind, var rarity, var amount]) rewards.Add(GetRandomGear(kind, rarity, int.Parse(amount)));
            if (tier.GearBoxId != "") rewards.Add(await GetGearBoxItem(tier.GearBoxId, isLocked: false));
            if (tier.TimedGearBoxId != "") rewards.Add(await GetGearBoxItem(tier.TimedGearBoxId, isLocked: !hasFreeSlot));
            tiers.Add(rewards);
        }
        return tiers;
    }

    /// <summary>What a reward has brought. Experience isn't shown: its bar shows it.</summary>
    public async Task<List<Reward>> GetRewards(RewardDto reward)
    {
        var rewards = new List<Reward>();
        foreach (var item in reward.GetRewardItems())
            if (item is not XPRewardData) rewards.Add(await GetReward(item));
        foreach (var (box, count) in reward.GetGearboxIdsFromRewards().CountBy(box => box))
            rewards.Add(await GetGearBoxItem(box, isLocked: false) with { Amount = count });
        return rewards;
    }

    /// <summary>Money, gear, a helper or something to wear.</summary>
    public async Task<Reward> GetReward(IRewardItem item) =>
        item is CurrencyRewardData money ? GetCurrencyItem(money.CurrencyType, money.Amount) : await GetGearItem(item);

    Reward GetCurrencyItem(KestroCurrency currency, int amount) =>
        new(icons.GetCurrencyIcon(currency), amount, Name: texts.GetTranslation(LocalizationTexts.CurrencyKey(currency)));

    Reward GetRandomGear(string kind, string rarity, int amount) => new(icons.GetGearTypeIcon(Enum.Parse<GearType>(kind)), amount,
        icons.GetItemRarity(Enum.Parse<Core.Rarity>(rarity)), string.Format(texts.GetTranslation("FSV_RANDOM_ITEM"), rarity, kind, amount > 1 ? "s" : ""))
    {
        Picture = Assets.Icon(icons.GetGearTypeIcon(Enum.Parse<GearType>(kind)), 180, Theme.White),
    };

    async Task<Reward> GetGearItem(IRewardItem reward)
    {
        if (await contents.GetContent(reward.ContentPath) is not { } item) return new("wrapped-gift", reward.Amount);
        string kind = item is CostumeSkinContent costume ? $"{costume.CosmeticType}" : item.ContentId.Split('.')[1];
        return new("wrapped-gift", reward.Amount, icons.GetItemRarity(item.Rarity), texts.GetTranslation(item.Id))
        {
            Picture = await icons.GetSpriteAddressable($"{ArtFinder.GetPath(kind)}{item.ArtId}.png"),
        };
    }

    /// <param name="id">whole: "ID_Gearbox_TackleBox"</param>
    /// <param name="isLocked">there is no room for it</param>
    async Task<Reward> GetGearBoxItem(string id, bool isLocked)
    {
        var box = await contents.GetContent<GearBoxContent>(ContentIdFinder.GearBox(id));
        return new("toolbox", 1, icons.GetItemRarity(box.Rarity), texts.GetTranslation(isLocked ? "FSV_LOCKED_GEARBOX" : box.Id))
        {
            Picture = await icons.GetSpriteAddressable($"{ArtFinder.GetPath("GearBox")}{box.ArtId}.png"), IsLocked = isLocked,
        };
    }
}
