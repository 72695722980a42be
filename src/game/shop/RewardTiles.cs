using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>Turns what the server gives, or promises, into the tiles that every screen shows: <c>new RewardTile(reward)</c>.</summary>
public sealed class RewardTiles(ILiveOpsContentService contents, ILocalizationService texts, IIconMapProxy icons, SessionData session)
{
    /// <summary>Experience, money, then the things, each kind once with its amount.</summary>
    /// <param name="withGearBoxes">false where the boxes open by themselves right after</param>
    public async Task<List<Reward>> GetRewards(RewardDto reward, bool withGearBoxes = true)
    {
        var tiles = new List<Reward>();
        foreach (var item in session.PlayerData.WorthOf(reward).GetRewardItems()) tiles.Add(await GetReward(item));
        if (!withGearBoxes) return tiles;
        foreach (var (box, count) in reward.GetGearboxIdsFromRewards().CountBy(box => box)) tiles.Add(await GetGearBox(box) with { Amount = count });
        return tiles;
    }

    /// <summary>What has been received. Its gear boxes open by themselves; those that come alone are shown all the same.</summary>
    public async Task<List<Reward>> GetReceived(RewardDto reward) => await GetRewards(reward, withGearBoxes: false) is { Count: > 0 } open ? open : await GetRewards(reward);

    /// <summary>Experience, money, gear, a helper or something to wear.</summary>
    public async Task<Reward> GetReward(IRewardItem item) => item switch
    {
        XPRewardData => new(icons.GetXPIcon(), item.Amount, Name: texts.GetTranslation("RWV_XP")),
        CurrencyRewardData money => GetCurrency(money.CurrencyType, money.Amount),
        _ => await GetItem(item) with { Id = item.Id },
    };

    public Reward GetCurrency(KestroCurrency currency, int amount) =>
        new(icons.GetCurrencyIcon(currency), amount, Name: texts.GetTranslation(LocalizationTexts.CurrencyKey(currency))) { Id = $"{currency}" };

    /// <param name="id">whole: "ID_Gearbox_TackleBox"</param>
    public async Task<Reward> GetGearBox(string id)
    {
        var box = await contents.GetContent<GearBoxContent>(ContentIdFinder.GearBox(id));
        return new("tackle-box", 1, icons.GetItemRarity(box.Rarity), texts.GetTranslation(box.Id))
        {
            Id = id,
            Picture = await icons.GetSpriteAddressable($"{ArtFinder.GetPath("GearBox")}{box.ArtId}.png"),
        };
    }

    /// <summary>What this version of the game doesn't know yet is a present.</summary>
    async Task<Reward> GetItem(IRewardItem reward)
    {
        if (await contents.GetContent(reward.ContentPath) is not { } item) return new("gift", reward.Amount);
        string kind = item is CostumeSkinContent costume ? $"{costume.CosmeticType}" : item.ContentId.Split('.')[1];
        return new("gift", reward.Amount, icons.GetItemRarity(item.Rarity), texts.GetTranslation(item.Id))
        {
            Picture = await icons.GetSpriteAddressable($"{ArtFinder.GetPath(kind)}{item.ArtId}.png"),
        };
    }
}
