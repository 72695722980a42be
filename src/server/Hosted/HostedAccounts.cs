/*
 * Turns the account requests of one call into calls on call.Accounts, which are finished before
 * the returned task exists, so a failure is thrown directly instead of through the task. Reading
 * and attaching concern the caller's own account, while LogIn finds an account by an outside
 * identity.
 */
using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Hosted;

sealed class HostedAccounts(Call call) : IHostedAccounts
{
    public Task<AccountToken> Create() => Task.FromResult(call.Accounts.Create(call.Ids));

    public Task<AccountRecord> GetAccount() =>
        Task.FromResult(new AccountRecord { Id = call.Player.Id, Identities = call.Accounts.Identities(call.Player.Id) });

    public Task<SignInTicket> BeginSignIn(AuthThirdParty kind) => Task.FromResult(call.Accounts.BeginSignIn(kind));

    public Task<bool> IsIdentityFree(AuthThirdParty kind, string credential) => Task.FromResult(call.Accounts.Holder(kind, credential, isUse: false) == null);

    public Task<AccountRecord> AttachIdentity(AuthThirdParty kind, string credential)
    {
        call.Accounts.Attach(call.Player.Id, kind, credential);
        return GetAccount();
    }

    public Task<AccountToken> LogIn(AuthThirdParty kind, string credential)
    {
        // Null means that the identity belongs to no account; that ends in Not_Found, and no
        // account is made here.
        long holder = call.Accounts.Holder(kind, credential, isUse: true) ?? throw new BackendException("No account holds this identity", ResponseStatusType.Not_Found);
        return Task.FromResult(call.Accounts.NewToken(holder));
    }
}
