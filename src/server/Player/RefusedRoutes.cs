using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>What the wire names and nobody may do: the game has other ways for it.</summary>
[Microservice("PlayerMicroService")]
sealed class RefusedRoutes
{
    public RefusedRoutes(Call call) => _ = call.Player; // for signed-in callers only

    /// <summary>Gear rises by merging alone.</summary>
    public void LevelUpItem(string itemContentId, long itemInstanceId) => throw new BackendException("Gear is improved by merging", ResponseStatusType.Invalid_Operation);
    public BackendResponse<List<string>> ToggleLockableFeature(string featureId) =>
        throw new BackendException("Features open with the player's level", ResponseStatusType.Forbidden);
}
