using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Competitions;

/// <summary>Leaderboard seasons as the game asks for them.</summary>
[Microservice("GameWorldMicroService")]
sealed class SeasonRoutes
{
    readonly Seasons seasons;

    public SeasonRoutes(Call call)
    {
        seasons = new(call);
        seasons.Close();
    }

    public BackendResponse<LESeasonResponse> GetLESeasons() => seasons.Tell();

    public BackendResponse<object> SetLESeasonPostExipryState(List<long> seasonIdList)
    {
        seasons.Acknowledge(seasonIdList);
        return new() { Result = new() };
    }

    /// <summary>The anglers of a board fish by themselves, and nobody sets their scores.</summary>
    [DevelopersOnly]
    public string SetBotScore(string leaderboardId, int botCount, long minScore, long maxScore, string leaderboradType) =>
        throw new BackendException("The other anglers fish for themselves", ResponseStatusType.Invalid_Operation);
}
