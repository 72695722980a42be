using Kestro.Backend.Adapters;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Tutorial;
using Kestro.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>Turns catches and rewards, as the server tells them, into what the trip's screens show.</summary>
public sealed class SlotViews(
    GameLoop game, RewardTiles tiles, ILocalizationService texts, IIconMapProxy icons, SessionData sessionData, IGameRemoteData numbers,
    ToggleableSystem features, FtueGeneralModule tutorial)
{
    /// <summary>The trip's places and score are a feature that can be switched off, and nothing for the first lessons.</summary>
    public bool AreShown => features.GetFeature(FeatureType.FishingSlots) && tutorial.FtueFinished;

    /// <summary>How many places for catches there are when the player has them all.</summary>
    public int MaxFishingSlots => numbers.GlobalConfigsDto.GearBoxSystem.MaxAmountOfFishingSlots;

    public async Task<FishSlotViewData> CreateFishSlotViewData(FishingSlotDto slot) => new()
    {
        Name = texts.GetTranslation($"{slot.FishFamilyType}"),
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
            if (FishingTripUtility.SoftCurrencyOfTier(tier, hasFreeSlot) is var money and > 0) rewards.Add(tiles.GetCurrency(KestroCurrency.Soft, money));
            if (tier.GearBoxRewards.Split(':') is [var kind, var rarity, var amount]) rewards.Add(GetRandomGear(kind, rarity, int.Parse(amount)));
            if (tier.GearBoxId != "") rewards.Add(await tiles.GetGearBox(tier.GearBoxId));
            if (tier.TimedGearBoxId != "") rewards.Add(await (hasFreeSlot ? tiles.GetGearBox(tier.TimedGearBoxId) : GetLockedGearBox(tier.TimedGearBoxId)));
            tiers.Add(rewards);
        }
        return tiers;
    }

    /// <summary>The best part of what the first tier pays, for a place that has room for a sign and a number.</summary>
    public Reward GetFirstPrize(FishingDestinationContent destination)
    {
        var tier = destination.ScoreRewardList[0];
        if (tier.GearBoxId + tier.TimedGearBoxId != "") return new("tackle-box", 1);
        return tier.GearBoxRewards.Split(':') is [var kind, _, var amount] ? new(icons.GetGearTypeIcon(Enum.Parse<GearType>(kind)), int.Parse(amount))
            : tiles.GetCurrency(KestroCurrency.Soft, FishingTripUtility.SoftCurrencyOfTier(tier, hasFreeGearBoxSlot: true));
    }

    /// <summary>What a reward has brought. Experience isn't shown: its bar shows it.</summary>
    public Task<List<Reward>> GetRewards(RewardDto reward)
    {
        var shown = reward.Clone();
        shown.XP = 0;
        return tiles.GetRewards(shown);
    }

    /// <summary>Money, gear, a helper or something to wear.</summary>
    public Task<Reward> GetReward(IRewardItem item) => tiles.GetReward(item);

    Reward GetRandomGear(string kind, string rarity, int amount) => new(icons.GetGearTypeIcon(Enum.Parse<GearType>(kind)), amount,
        icons.GetItemRarity(Enum.Parse<Core.Rarity>(rarity)), string.Format(texts.GetTranslation("FSV_RANDOM_ITEM"), rarity, kind, amount > 1 ? "s" : ""))
    {
        Picture = Assets.Icon(icons.GetGearTypeIcon(Enum.Parse<GearType>(kind)), 180, Theme.White),
    };

    async Task<Reward> GetLockedGearBox(string id) => await tiles.GetGearBox(id) with { Name = texts.GetTranslation("FSV_LOCKED_GEARBOX"), IsLocked = true };
}
