using Kestro.Core;

namespace Kestro.Backend.Protocol;

/// <summary>
/// This device's player at the backend: who it is, the services that the platform hosts for it, and word of every change of what it owns.
/// One game has one; a game that starts anew makes a new one.
/// </summary>
public sealed class LiveOpsContext : IRequestSender
{
    const double SecondsBetweenTries = 5;

    readonly HttpClient http;
    readonly IBackendHost host;
    RequestSender sender;
    Task? starting;
    long newestChange, toldChange;
    bool isTelling, mayHaveMissedOne;

    public LiveOpsContext(HttpClient http, BackendSettings settings, IBackendHost host)
    {
        (this.http, Settings, this.host) = (http, settings, host);
        sender = SenderFor(null);
        Receipts = new(host);
        Accounts = HostedProxy.Make<IHostedAccounts>(this);
        Inventory = HostedProxy.Make<IHostedInventory>(this);
        Statistics = HostedProxy.Make<IHostedStatistics>(this);
        Documents = HostedProxy.Make<IHostedDocuments>(this);
        Content = HostedProxy.Make<IHostedContent>(this);
        Commerce = HostedProxy.Make<IHostedCommerce>(this);
        Leaderboards = HostedProxy.Make<IHostedLeaderboards>(this);
    }

    public BackendSettings Settings { get; }

    public bool IsInitialized { get; private set; }

    /// <summary>The account as last read; replace it with the answer of an operation that changes it.</summary>
    public AccountRecord User { get; set; } = new();
    public long PlayerId => User.Id;

    public Receipts Receipts { get; }

    public IHostedAccounts Accounts { get; }
    public IHostedInventory Inventory { get; }
    public IHostedStatistics Statistics { get; }
    public IHostedDocuments Documents { get; }
    public IHostedContent Content { get; }
    public IHostedCommerce Commerce { get; }
    public IHostedLeaderboards Leaderboards { get; }

    /// <summary>Items or balances have changed. Comes once for all changes of a frame, and never before the frame after the one that learnt of them.</summary>
    public event Action<InventoryChanges>? InventoryChanged;

    /// <summary>
    /// What is known of the player may be old: a request may have been carried out without an answer, or another computer of his has changed something. Comes when
    /// the backend can be asked.
    /// </summary>
    public event Action? PlayerMayHaveChanged;

    /// <summary>Signs in with the account of this device, or begins one. May be called again: after a failure it tries once more.</summary>
    public Task Start()
    {
        if (IsInitialized) return Task.CompletedTask;
        if (starting is not { IsCompleted: false }) starting = SignInOrBegin();
        return starting;
    }

    /// <summary>From now on this device plays with another account.</summary>
    public async Task SignIn(AccountToken token)
    {
        host.KeepAccount(token.Token);
        await ReadAccount(token.Token);
    }

    /// <summary>The same, and a guest who leaves for it waits on this device.</summary>
    public Task SignInAndKeepGuest(AccountToken token)
    {
        if (User.Identities.Count == 0) host.GuestToken = sender.Token;
        return SignIn(token);
    }

    /// <summary>The guest who waits on this device, or a new one.</summary>
    public async Task<AccountToken> FindGuest()
    {
        if (host.GuestToken is { } key)
        {
            try
            {
                var guest = await HostedOf<IHostedAccounts>(key).GetAccount();
                if (guest.Identities.Count == 0) return new() { Token = key, PlayerId = guest.Id };
            }
            catch (BackendException refusal) when (refusal.Status == ResponseStatusType.Unauthorized)
            {
                host.Log("The guest who waited on this device is no more");
            }
        }
        return await Accounts.Create();
    }

    public Task<T> Send<T>(string service, string route, IReadOnlyList<KeyValuePair<string, object?>> arguments) => sender.Send<T>(service, route, arguments);

    /// <summary>Signs in with a new account, which then takes over from the present one: until that is done, all requests prove that both are the player's.</summary>
    public async Task SignIn(AccountToken token, Func<Task> takeOver)
    {
        string? former = sender.Token;
        await SignIn(token);
        sender = sender with { FormerToken = former };
        try
        {
            await takeOver();
        }
        finally
        {
            sender = sender with { FormerToken = null };
        }
    }

    /// <summary>A hosted service as another account sees it, without signing in.</summary>
    public T HostedOf<T>(string token) where T : class => HostedProxy.Make<T>(SenderFor(token));

    /// <summary>For a single request that may have to be sent again: the backend sees all attempts as one, so that its effect happens once.</summary>
    /// <param name="requestId">given for a request that another run of the game may have sent already</param>
    /// <param name="gift">what it gives, if the answer doesn't say</param>
    internal SingleRequest Once(string? requestId = null, RewardDto? gift = null) => new(this, Receipts, requestId, gift);

    internal Task<string> Ask(string service, string route, string body, string requestId) => (sender with { RequestId = requestId }).Ask(service, route, body);

    /// <summary>What a request of which no answer has come was answered; null if it was never carried out.</summary>
    public async Task<string?> FindAnswer(Receipt receipt)
    {
        try
        {
            string answer = await (sender with { RequestId = receipt.RequestId, IsAnswerOnly = true }).Ask(receipt.Service, receipt.Route, receipt.Body);
            return Receipts.StatusOf(answer) switch
            {
                ResponseStatusType.Success => answer,
                var status when status.CanSucceedLater() => throw new BackendException("The backend can't say now", status),
                _ => null,
            };
        }
        catch (BackendException refusal) when (!refusal.CanSucceedLater())
        {
            return null;
        }
    }

    /// <summary>Any answer tells whether another computer of the player has changed something. This asks for one, for a moment at which he should see it.</summary>
    public void LookForChanges() => host.Run(() => Inventory.GetChanges(newestChange));

    /// <summary>
    /// What is known of the player may be old: a request has had no answer, and may have been carried out all the same, or what he was offered was refused. He is
    /// read anew when the backend answers.
    /// </summary>
    internal void Doubt()
    {
        if (!IsInitialized) return;
        mayHaveMissedOne = true;
        if (isTelling) return;
        isTelling = true;
        host.Run(Tell);
    }

    async Task SignInOrBegin()
    {
        foreach (string token in host.AccountTokens)
        {
            try
            {
                await ReadAccount(token);
                host.KeepAccount(token);
                return;
            }
            catch (BackendException refusal) when (refusal.Status == ResponseStatusType.Unauthorized)
            {
                host.LogError("The backend doesn't know a key of this device any more", refusal);
            }
        }
        sender = SenderFor(null);
        await host.GiveUpAccount();
        await SignIn(await FindGuest());
    }

    async Task ReadAccount(string token)
    {
        IsInitialized = false;
        (newestChange, toldChange) = (0, 0);
        sender = SenderFor(token);
        User = await Accounts.GetAccount();
        toldChange = newestChange;
        IsInitialized = true;
    }

    RequestSender SenderFor(string? token) => new(http, Settings, token, (former, number) => Hear(token, former, number));

    /// <param name="former">the number before the request: what has raised that comes from another computer, or from a request without an answer</param>
    void Hear(string? token, long former, long number)
    {
        if (token != sender.Token) return;
        mayHaveMissedOne |= IsInitialized && former > newestChange;
        newestChange = Math.Max(newestChange, number);
        if (!IsInitialized || isTelling || newestChange == toldChange) return;
        isTelling = true;
        host.Run(Tell);
    }

    /// <summary>Null if the line is dead: the player's purse must not stay as it was, so it is asked again after a while.</summary>
    async Task<InventoryChanges?> ReadChanges()
    {
        try
        {
            return await Inventory.GetChanges(toldChange);
        }
        catch (Exception failure) when (failure is HttpRequestException || (failure is BackendException refusal && refusal.CanSucceedLater()))
        {
            host.LogError("What has changed in the inventory can't be read", failure);
            await host.Seconds(SecondsBetweenTries);
            return null;
        }
    }

    async Task Tell()
    {
        try
        {
            while (toldChange < newestChange || mayHaveMissedOne)
            {
                await host.Frame();
                if (await ReadChanges() is not { } changes) continue;
                if (mayHaveMissedOne) PlayerMayHaveChanged?.Invoke();
                mayHaveMissedOne = false;
                if (changes.Latest <= toldChange) return;
                toldChange = changes.Latest;
                InventoryChanged?.Invoke(changes);
            }
        }
        finally
        {
            isTelling = false;
        }
    }
}
