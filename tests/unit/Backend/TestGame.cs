/*
 * Builds the backend part of the game in an Autofac container, with test doubles for the host,
 * dialog and reminders and with Wire in place of the network. A service call becomes an HTTP
 * request that Wire notes in Asked and answers either from Answers or through the test server, and
 * Late can hold a reply back. The doubles are public, so a test sets them up before a call and
 * reads them afterwards. Start gives a game on its own server with small content; the constructor
 * takes a server, so two games can share one.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Text;
using Autofac;
using Kestro.Backend;
using Kestro.Backend.Adapters;
using Kestro.Backend.Protocol;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.App;
using Kestro.Server.Content;
using Kestro.Tests.Server;
using Xunit;

namespace Kestro.Tests.Backend;

/// <summary>A game's road to a running server, put together as the game does it. A route can be given an answer of the test's own.</summary>
sealed class TestGame : IDisposable
{
    /// <summary>
    /// Holds the game itself and reads its Answers, Late and Server at each request, so changes
    /// made in the middle of a test take effect at once.
    /// </summary>
    sealed class Wire(TestGame game) : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            // The route is the last segment of the address, and it is the key for both Answers and
            // Late.
            string route = request.RequestUri!.Segments[^1];
            string body = request.Content == null ? "" : await request.Content.ReadAsStringAsync(cancellation);
            // Noted before any answer is made, so a request is in the queue even when its answer
            // throws or is late. A missing body or id is kept as an empty string.
            game.Asked.Enqueue((route, body, request.Headers.TryGetValues(BackendWire.RequestIdHeader, out var id) ? id.Single() : ""));
            // The invoker disposes its handler when the request is over, so a handler is asked for
            // each time, from the server that is running at that moment.
            using var toServer = new HttpMessageInvoker(game.Server.Running.Handler());
            // The test's function runs now and not when it was set: one that throws looks to the
            // game like a failed connection. What it returns always goes out as HTTP 200, so
            // refusals have to be written into the text.
            var answered = game.Answers.TryGetValue(route, out var answer) ? new(HttpStatusCode.OK) { Content = new StringContent(answer(), Encoding.UTF8) }
                : await toServer.SendAsync(request, cancellation);
            // Awaited after the server has answered: its work is done while the game still waits.
            // Removing the entry means that one reply is held and the next one passes.
            if (game.Late.Remove(route, out var moment)) await moment;
            return answered;
        }
    }

    readonly IContainer parts;

    /// <summary>
    /// A token from an earlier game lets this one start as the same player; without it the host has
    /// no account.
    /// </summary>
    public TestGame(TestServer server, string? token = null)
    {
        Server = server;
        // Set before the container is built, so no part can see the host without its token.
        Host.AccountToken = token;
        var builder = new ContainerBuilder();
        // The installer goes first because in Autofac the last registration of a service is the
        // default, so the doubles below win over whatever it registers for the same type.
        builder.RegisterModule<BackendInstaller>();
        builder.RegisterInstance(new HttpClient(new Wire(this)));
        // Requests need an absolute address, but Wire catches them before any name is looked up.
        builder.RegisterInstance(new BackendSettings(new("https://game")));
        builder.RegisterInstance<IBackendHost>(Host);
        builder.RegisterInstance<IErrorUtility>(Dialog);
        builder.RegisterInstance<IEventSystem>(Events);
        builder.RegisterInstance<IPushNotificationsSystem>(Reminders);
        parts = builder.Build();
    }

    public TestServer Server { get; }
    public TestHost Host { get; } = new();
    public TestDialog Dialog { get; } = new();
    public EventSystem Events { get; } = new();
    public TestReminders Reminders { get; } = new();

    /// <summary>
    /// Resolved at each use, so a part is first asked for when a test needs it, after the test has
    /// set up its answers.
    /// </summary>
    public LiveOpsContext Context => parts.Resolve<LiveOpsContext>();
    public LiveOpsUtility LiveOps => parts.Resolve<LiveOpsUtility>();
    public LiveOpsTrialUtility Trials => parts.Resolve<LiveOpsTrialUtility>();
    public InventoryAdapter Inventories => parts.Resolve<InventoryAdapter>();
    public LiveOpsStatsUtility Statistics => parts.Resolve<LiveOpsStatsUtility>();
    public IGameRemoteData RemoteData => parts.Resolve<IGameRemoteData>();
    public IStoreService Store => parts.Resolve<IStoreService>();
    public IPlayerService Player => Services.PlayerService;
    public IGameWorldService World => Services.GameWorldService;
    public ILiveOpsContentService Contents => Services.ContentService;
    public IBaseCloudDataService Documents => Services.BaseCloudDataService;
    IBackend Services => parts.Resolve<IBackend>();

    /// <summary>Answers of the test's own, by route.</summary>
    public Dictionary<string, Func<string>> Answers { get; } = [];

    /// <summary>By route: the next answer is on its way until then.</summary>
    public Dictionary<string, Task> Late { get; } = [];

    /// <summary>Every request that was sent, with its id. Others can be on their way while a test looks.</summary>
    public ConcurrentQueue<(string Route, string Body, string Id)> Asked { get; } = [];

    /// <summary>The numbers of the events that are sent from now on.</summary>
    public List<int> Hear(params EventType[] types)
    {
        // The list is returned empty and fills as events arrive. All types share it, which is what
        // lets a test compare the order across them.
        var heard = new List<int>();
        foreach (var type in types) Events.AddListener(type, _ => heard.Add((int)type));
        return heard;
    }

    /// <summary>Lets frames pass until something has happened.</summary>
    public async Task Until(Func<bool> hasHappened)
    {
        // The condition is looked at before the first step, so something that has already happened
        // costs no frame. 2000 frames of at least 5 ms give it about ten seconds before the test
        // fails.
        for (int frame = 0; !hasHappened(); frame++)
        {
            Assert.True(frame < 2000, "It didn't happen.");
            Host.Step();
            // Real time has to pass as well, since requests and their continuations can run on
            // other threads.
            await Task.Delay(5);
        }
    }

    /// <summary>Gives the player things as a developer would.</summary>
    public async Task Give(InventoryBatch batch)
    {
        // The context has to start first, as PlayerId is read from it on the next line; the
        // developer right must be there before the inventory is changed. It isn't taken back
        // afterwards.
        await Context.Start();
        await Server.Running.SetDeveloper(Context.PlayerId, true);
        await Context.Inventory.Update(batch);
    }

    public void Dispose()
    {
        // The container goes first, so its parts are taken down while the server still exists. The
        // server is disposed even if it was passed in, so a second game on it can't go on after
        // this.
        parts.Dispose();
        Server.Dispose();
    }

    public static TestGame Start() => new(new TestServer(SmallContent()));

    /// <summary>
    /// The rod names the profile "p" twice, and each name must match an entry in the profile
    /// content further down: one for its initial values, one for its progression. Store tests count
    /// on the names, prices and rarity given here.
    /// </summary>
    static GameContent SmallContent() => new()
    {
        Catalogue = new Catalogue(
            new RodContent
            {
                ContentId = "items.Rod.ID_Rod_1", Id = "ID_Rod_1", Name = "Willow", Rarity = Rarity.Rare, InitialProfile = "p", ProgressionProfile = "p",
            },
            new GearBoxContent { ContentId = "items.GearBox.ID_Gearbox_1", Id = "ID_Gearbox_1", Name = "Small box" },
            new EquipmentInitialProfileContent
            {
                ContentId = "EquipmentInitialProfile.RodInitialProfile", InitialProfiles = [new() { Id = "p", Strength = 2 }],
            },
            new EquipmentProgressionProfileContent { ContentId = "EquipmentProgressionProfile.RodProgressionProfile", Profiles = [new() { Id = "p" }] },
            new GearUpgradeCostContent { ContentId = "GearUpgradeCost.GearUpgradeCost", UpgradeCost = [new() { Level = 2, SoftCurrencyCost = 9 }] },
            new GearMergePointsContent { ContentId = "GearMergePoints.GearMergePoints" }),
        Documents = new Dictionary<string, string>
        {
            ["LurePhaseConfigs"] = "{}", ["HookPhaseConfigs"] = """{"CursorVelocity":3}""", ["ReelPhaseConfigs"] = "{}",
            ["GlobalConfigs"] = """{"NetworkSystem":{"AutoRetryCount":5}}""",
        },
        Stores =
        [
            new StoreView
            {
                // The rod is listed once for each currency and the symbols differ only in their
                // ending, which is what makes them one product. The box can be bought for soft
                // currency alone.
                StoreId = "stores.EquipmentStore",
                Listings =
                [
                    Listing("listings.ID_Rod_1-SC", "currency.Soft", 60, "items.Rod.ID_Rod_1"),
                    Listing("listings.ID_Rod_1-HC", "currency.Hard", 6, "items.Rod.ID_Rod_1"),
                    Listing("listings.ID_Gearbox_1-SC", "currency.Soft", 10, "items.GearBox.ID_Gearbox_1"),
                ],
            },
        ],
        TermSheet = "",
    };

    /// <summary>
    /// Priority and Discount are text, as a listing carries them. "x" can't be read as a number,
    /// and the store tests expect a discount of 0 from it.
    /// </summary>
    static StoreListing Listing(string symbol, string currency, int amount, string item) => new()
    {
        Symbol = symbol,
        ClientData = new() { ["Priority"] = "7", ["Discount"] = "x" },
        Offer = new() { Titles = ["TITLE"], ObtainItems = [item], Price = new() { Symbol = currency, Amount = amount } },
    };
}

/// <summary>
/// Keeps reminders in a list instead of handing them to a device. Registering the same one twice
/// gives two entries, so a test can notice duplicates.
/// </summary>
sealed class TestReminders : IPushNotificationsSystem
{
    public bool WasOpenedByNotification => false;
    public NotificationType NotificationOpened => default;
    public List<(NotificationType, TimeSpan, int, string?)> Registered { get; } = [];

    public bool Initialized => true;
    public Task Initialize() => Task.CompletedTask;
    public void Stop() => Registered.Clear();
    public void RegisterNotification(NotificationType type, TimeSpan delay, int id, string? text = null) => Registered.Add((type, delay, id, text));
    /// <summary>
    /// Goes by the type alone and removes every reminder of that type, whatever its id.
    /// </summary>
    public void CancelRegisteredNotifications(NotificationType type) => Registered.RemoveAll(reminder => reminder.Item1 == type);
}
