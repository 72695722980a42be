/*
 * Turns calls about the season pass into work on one SeasonPass, which is built along with the
 * routes and holds the running season and the player's record in it. Reading and collecting go
 * straight to that object. The two purchases go through Pay first and set their flag on the record
 * afterwards, premium before elite. What is refused is thrown as a BackendException with its own
 * status.
 */
using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>The season pass: where the player stands, what it gives, and what more of it costs.</summary>
[Microservice("PlayerMicroService")]
sealed class SeasonPassRoutes(Call call)
{
    /// <summary>
    /// Building it adds a record for the running season if the player has none, so even a mere read
    /// can change the player's data.
    /// </summary>
    readonly SeasonPass pass = new(call);

    public BackendResponse<GetCurrentSeasonResponse> GetCurrentSeason() =>
        new GetCurrentSeasonResponse { HasActiveSeason = true, Season = pass.Season, PlayerSeason = pass.Mine };

    /// <summary>
    /// For a season in which the player has no record the answer carries a blank one, which isn't
    /// stored.
    /// </summary>
    public BackendResponse<GetBattlePassSeasonResponse> GetBattlePassSeason(string seasonId) => pass.Find(seasonId) is { } season
        ? new GetBattlePassSeasonResponse { Season = season, PlayerSeason = pass.MineOf(season) }
        : throw new BackendException($"There is no season {seasonId}", ResponseStatusType.BattlePass_SeasonNotFond);

    public BackendResponse<CollectBattlePassRewardResponse> CollectBattlePassPreviousSeasonRewards() => pass.CollectPrevious();
    public BackendResponse<CollectBattlePassRewardResponse> CollectBattlePassReward(int level) => pass.Collect(level);
    public BackendResponse<CollectBattlePassRewardResponse> CollectAllBattlePassReward() => pass.CollectAll();

    public BackendResponse<BuyBattlePassPremiumResponse> BuyBattlePassPremium()
    {
        Pay(pass.Season.Price, pass.Mine.IsPremium);
        pass.Mine.IsPremium = true;
        return new BuyBattlePassPremiumResponse { PlayerSeason = pass.Mine };
    }

    /// <summary>Levels at once, for who has the premium pass.</summary>
    public BackendResponse<BuyBattlePassEliteResponse> BuyBattlePassElite()
    {
        if (!pass.Mine.IsPremium) throw new BackendException("The premium pass comes first", ResponseStatusType.Invalid_Operation);
        Pay(pass.Season.EliteAdd, pass.Mine.IsElite);
        pass.Mine.IsElite = true;
        pass.Rise(call.Content.Pass.EliteLevels);
        return new BuyBattlePassEliteResponse { PlayerSeason = pass.Mine };
    }

    /// <summary>
    /// Throws before anything is taken, so a caller must set its flag only after this returns. A
    /// balance equal to the price is enough.
    /// </summary>
    void Pay(int price, bool isBought)
    {
        if (isBought) throw new BackendException("It is bought", ResponseStatusType.BattlePass_BuyPremium_AlreadyBought);
        if (call.Player.Inventory.Balance(pass.Season.Currency) < price)
            throw new BackendException("That isn't enough", ResponseStatusType.BattlePass_BuyPremium_NotEnoughCurrency);
        call.Player.Inventory.Pay(pass.Season.Currency, price);
    }

    [DevelopersOnly]
    public BackendResponse<PlayerSeasonDto> BattlePassAddXp(int xpAmount, string seasonId)
    {
        if (xpAmount is < 0 or > 100_000) throw new BackendException("That isn't experience", ResponseStatusType.Bad_Request);
        if (seasonId != pass.Season.Id) throw new BackendException($"Season {seasonId} doesn't run", ResponseStatusType.BattlePass_NoActiveSeason);
        // The total stops at the cap: 950,000 and 100,000 more end at 1,000,000.
        pass.Mine.Xp = Math.Min(pass.Mine.Xp + xpAmount, 1_000_000);
        return pass.Mine;
    }
}
