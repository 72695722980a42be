using System.Data.Common;
using System.Security.Cryptography;
using System.Text;
using Kestro.Core;
using Kestro.Server.Identities;
using Kestro.Server.Storage;

namespace Kestro.Server.State;

/// <summary>What is known of a player before anything else is read.</summary>
/// <param name="Change">the number of the latest change of items or balances</param>
/// <param name="SeenAt">when the player was last here, give or take an hour</param>
sealed record AccountRow(long Id, long Change, bool IsDeveloper, DateTime SeenAt);

/// <summary>Who there is, by which tokens they are known, and which outside identities lead to them.</summary>
public sealed class Accounts
{
    // Ids have 15 digits or more from the first one on, and still fit into a JSON number.
    const long FirstId = 100_000_000_000_000, EndOfIds = 9_000_000_000_000_000;

    static readonly TimeSpan TicketsLast = TimeSpan.FromMinutes(15);

    readonly Database database;
    readonly SignIns signIns;
    readonly DateTime now;

    internal Accounts(Database database, SignIns signIns, DateTime now) => (this.database, this.signIns, this.now) = (database, signIns, now);

    /// <summary>Whose token this is, by its hash.</summary>
    /// <param name="hold">until the transaction ends, nobody else works for him</param>
    internal Question HolderOf(byte[] token, bool hold, Action<AccountRow> read)
    {
        FormattableString sql = $"select id, change, developer, seen_at from account where id = (select account from token where hash = {token})";
        return new(hold ? database.Hold(sql) : sql, row => read(Read(row)));
    }

    internal AccountRow? Find(long id) => database.Query($"select id, change, developer, seen_at from account where id = {id}", Read).FirstOrDefault();

    /// <summary>The same, and until the transaction ends nobody else works for him.</summary>
    internal AccountRow? Take(long id) => database.Query(database.Hold($"select id, change, developer, seen_at from account where id = {id}"), Read).FirstOrDefault();

    static AccountRow Read(DbDataReader row) => new(row.GetInt64(0), row.GetInt64(1), row.GetInt64(2) != 0, new(row.GetInt64(3)));

    /// <summary>The player is here: whatever is cleared away of those who don't come back stays. It is written down once in a while.</summary>
    internal void Greet(AccountRow account)
    {
        if ((now - account.SeenAt).Duration() >= Absent.Unnoticed)
            database.Run($"update account set seen_at = {now.Ticks}, stage = case when stage = {Absent.Gone} then {Absent.Known} else stage end where id = {account.Id}");
    }

    /// <summary>A new guest account.</summary>
    /// <param name="ids">Draws the id, never the token.</param>
    public AccountToken Create(Random ids)
    {
        long id;
        do id = ids.NextInt64(FirstId, EndOfIds);
        while (Exists(id));
        database.Later($"insert into account (id, created_at, seen_at) values ({id}, {now.Ticks}, {now.Ticks})");
        return NewToken(id);
    }

    public bool Exists(long id) => database.Value<long>($"select count(*) from account where id = {id}") > 0;

    /// <summary>Gives a player a display name that nobody else has, capitals or not. False if it is taken.</summary>
    public bool ClaimName(long id, string name)
    {
        name = name.ToLowerInvariant();
        if (database.Value<long>($"select count(*) from name where name = {name} and account <> {id}") > 0) return false;
        database.Run($"delete from name where account = {id}");
        database.Run($"insert into name values ({name}, {id})");
        return true;
    }

    /// <summary>Deletes an account with everything that belongs to it, for good: no copy may bring it back.</summary>
    public void Delete(long id)
    {
        Remove(id);
        database.HasForgotten = true;
    }

    internal void Remove(long id)
    {
        RemoveAnswers(id);
        database.Run($"delete from account where id = {id}");
    }

    internal void RemoveAnswers(long id) => database.Run($"delete from answer where token in (select hash from token where account = {id})");

    /// <summary>Whose token this is, by its hash; null if it is nobody's.</summary>
    internal long? HolderOf(byte[] token) => database.Value<long?>($"select account from token where hash = {token}");

    /// <summary>A way to a service that knows who the player is; refused if there is none.</summary>
    public SignInTicket BeginSignIn(AuthThirdParty kind)
    {
        var ticket = signIns.Begin(kind) ?? throw new BackendException($"Nobody answers for {kind}", ResponseStatusType.Not_Found);
        database.Run($"delete from ticket where ends_at < {now.Ticks}");
        database.Run($"insert into ticket values ({ticket.Nonce}, {(int)kind}, {(now + TicketsLast).Ticks})");
        return ticket;
    }

    /// <summary>Whoever an outside identity leads to; null if nobody holds it. Refuses a credential that isn't good.</summary>
    /// <param name="isUse">a credential that counts only once is used up; otherwise this is only a look</param>
    public long? Holder(AuthThirdParty kind, string credential, bool isUse) => HolderOf(kind, Subject(kind, credential, isUse));

    /// <summary>The names of the kinds of identity that an account holds.</summary>
    public List<string> Identities(long id) =>
        database.Query($"select kind from identity where account = {id} order by kind", row => ((AuthThirdParty)row.GetInt32(0)).ToString());

    public void Attach(long id, AuthThirdParty kind, string credential)
    {
        string subject = Subject(kind, credential, isUse: true);
        switch (HolderOf(kind, subject))
        {
            case { } holder when holder == id: return;
            case not null: throw new BackendException("Another account holds this identity", ResponseStatusType.Forbidden);
        }
        if (Identities(id).Contains(kind.ToString()))
            throw new BackendException($"The account holds another {kind} identity already", ResponseStatusType.Invalid_Operation);
        database.Run($"insert into identity values ({(int)kind}, {subject}, {id})");
    }

    /// <summary>Hands an identity from one account to another. Who asks for it has proven that both are his.</summary>
    public void HandOver(long source, long target, AuthThirdParty kind)
    {
        if (database.Run($"update identity set account = {target} where account = {source} and kind = {(int)kind}") == 0)
            throw new BackendException($"The account holds no {kind} identity", ResponseStatusType.Not_Found);
    }

    /// <summary>False if the account held no such identity.</summary>
    public bool Detach(long id, AuthThirdParty kind) => database.Run($"delete from identity where account = {id} and kind = {(int)kind}") > 0;

    /// <summary>Another token for the account. Only its hash is kept.</summary>
    public AccountToken NewToken(long id)
    {
        string token = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));
        database.Later($"insert into token values ({HashOf(token)}, {id})");
        return new AccountToken { Token = token, PlayerId = id };
    }

    internal static byte[] HashOf(string token) => SHA256.HashData(Encoding.UTF8.GetBytes(token));

    long? HolderOf(AuthThirdParty kind, string subject) => database.Value<long?>($"select account from identity where kind = {(int)kind} and subject = {subject}");

    string Subject(AuthThirdParty kind, string credential, bool isUse) =>
        signIns.SubjectOf(kind, credential, nonce => HasTicket(kind, nonce, isUse), now)
            ?? throw new BackendException($"{kind} doesn't know this credential", ResponseStatusType.Unauthorized);

    bool HasTicket(AuthThirdParty kind, string nonce, bool isUse) => isUse
        ? database.Run($"delete from ticket where nonce = {nonce} and kind = {(int)kind} and ends_at >= {now.Ticks}") > 0
        : database.Value<long>($"select count(*) from ticket where nonce = {nonce} and kind = {(int)kind} and ends_at >= {now.Ticks}") > 0;
}
