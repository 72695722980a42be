using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>What a new level has brought, page by page: its rewards, then what it opens, then its gear box.</summary>
public sealed class LevelUpPages(GameLoop game, SessionData session, RewardTiles tiles, ILocalizationService texts, ISoundController sounds)
{
    /// <summary>What is worth a page, with its icon. Everything else shows itself where it is used.</summary>
    static readonly Dictionary<UnlockableFeatureType, string> Features = new()
    {
        [UnlockableFeatureType.FishingSlot] = "perch", [UnlockableFeatureType.ConsumableSlot] = "helper", [UnlockableFeatureType.TimedGearBoxSlot] = "tackle-box",
        [UnlockableFeatureType.LiveEvent] = "trophy", [UnlockableFeatureType.LESeason] = "crown", [UnlockableFeatureType.MergeSlot] = "hammer-and-wrench",
    };

    public async Task<LevelUpViewData> GetData(NewLevel level)
    {
        var reward = level.Rewards.Clone();
        reward.XP = 0; // its bar shows it
        return new(level.Level, await tiles.GetRewards(reward, withGearBoxes: false))
        {
            Unlocks = await GetCards(level.Rewards), Next = GetNextAfter(level.Level), OnChangePage = () => sounds.PlayAudioClip(UISfxType.SND_SFX_REWARDS),
        };
    }

    /// <summary>The nearest level that is worth a page, and what it opens: something to look forward to. Null if everything is open.</summary>
    public Term? GetNextAfter(int level)
    {
        foreach (var row in session.PlayerData.PlayerLevelProgression.Progression.Where(row => row.Level > level))
            foreach (var (id, feature) in row.Rewards.GetUnlockedItems())
                if (GetUnlock(id, feature) is { } card) return new("LU_NEXT", row.Level, card.Details is [var spot, ..] ? spot : card.Name);
        return null;
    }

    /// <summary>A page that can't be made is left out: nobody gets stuck between two levels.</summary>
    async Task<List<Unlock>> GetCards(RewardDto reward)
    {
        var cards = new List<Unlock>();
        foreach (var (id, feature) in reward.GetUnlockedItems()) await Add(() => Task.FromResult(GetUnlock(id, feature)));
        if (reward.GetGearboxIdsFromRewards() is [var box, ..]) await Add(async () => await GetGearBox(box));
        return cards;

        async Task Add(Func<Task<Unlock?>> make)
        {
            try
            {
                if (await make() is { } card) cards.Add(card);
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                game.Log.Warn($"A new level's page is left out: {failure.Message}");
            }
        }
    }

    Unlock? GetUnlock(string id, IUnlockableFeature feature) => feature switch
    {
        SpotRewardData place => new("LU_NEW_PLACE", LocalizationTexts.GetDestinationName(id),
            [.. place.SpotsIds.Select(spot => texts.GetTranslation(LocalizationTexts.GetSpotName(id, $"{spot}")))])
        {
            Picture = game.Art.Spot(id, place.SpotsIds[0]),
        },
        _ when Features.TryGetValue(feature.FeatureType, out string? icon) => new("LU_NEW", $"LU_{id.ToUpperInvariant()}", []) { Icon = icon },
        _ => null,
    };

    async Task<Unlock> GetGearBox(string id)
    {
        var box = await tiles.GetGearBox(id);
        return new("LU_RECEIVED", box.Name, []) { Picture = box.Picture, Icon = box.Icon, IsThing = true };
    }
}
