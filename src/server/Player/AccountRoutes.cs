using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>The account as the game's own service sees it: leaving for good, and outside identities.</summary>
[Microservice("PlayerMicroService")]
sealed class AccountRoutes(Call call)
{
    /// <summary>
    /// Deletes the caller's account with all that belongs to it. The token is proof enough, so a code that a provider no longer knows doesn't stop it.
    /// </summary>
    public ForgetAccountResponse ForgetUserAccountWithThirdParty(string? authCode, string? thirdPartyType) => ForgetUserAccount(authCode);

    public ForgetAccountResponse ForgetUserAccount(string? authCode)
    {
        call.Accounts.Delete(call.Player.Id);
        return new ForgetAccountResponse { Status = true };
    }

    /// <summary>There is no such sign-in here, so there is nothing to revoke.</summary>
    public DeleteAppleTokenResponse DeleteAppleToken(string? authCode) => new() { Status = false };

    public bool RemoveThirdPartyAssociationOnServer(long playerId, string thirdPartyType) =>
        call.Accounts.Detach(call.Own(playerId).Id, KindOf(thirdPartyType));

    /// <summary>The caller's account takes over an identity of another one that he has the key to.</summary>
    public void TransferThirdPartyAssociation(long targetPlayerId, long sourcePlayerId, string thirdParty)
    {
        if (call.FormerAccount != sourcePlayerId) throw new BackendException("The identity belongs to somebody else", ResponseStatusType.Forbidden);
        call.Accounts.HandOver(sourcePlayerId, call.Own(targetPlayerId).Id, KindOf(thirdParty));
    }

    /// <summary>Those of the asked statistics that there are.</summary>
    public Dictionary<string, string> GetPlayerPrivateStats(string[] keys) =>
        call.Player.PrivateStatistics.All().Where(pair => keys.Contains(pair.Key)).ToDictionary();

    static AuthThirdParty KindOf(string name) =>
        Enum.TryParse<AuthThirdParty>(name, true, out var kind) && Enum.IsDefined(kind)
            ? kind
            : throw new BackendException($"There is no sign-in with {name}", ResponseStatusType.Bad_Request);
}
