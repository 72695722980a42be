using System.Net;
using System.Net.Http;
using System.Text;
using Kestro.Backend.Adapters;
using Kestro.Backend.Protocol;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Content;
using Kestro.Tests.Server;
using Xunit;

namespace Kestro.Tests.Backend;

/// <summary>A game's road to a running server, put together as the game does it. A route can be given an answer of the test's own.</summary>
sealed class TestGame : IDisposable
{
    sealed class Wire(TestGame game) : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            string route = request.RequestUri!.Segments[^1];
            string body = request.Content == null ? "" : await request.Content.ReadAsStringAsync(cancellation);
            lock (game.Asked) game.Asked.Add((route, body, request.Headers.TryGetValues(BackendWire.RequestIdHeader, out var id) ? id.Single() : ""));
            if (game.Answers.TryGetValue(route, out var answer)) return new(HttpStatusCode.OK) { Content = new StringContent(answer(), Encoding.UTF8) };
            using var toServer = new HttpMessageInvoker(game.Server.Running.Handler());
            return await toServer.SendAsync(request, cancellation);
        }
    }

    public TestGame(TestServer server, string? token = null)
    {
        Server = server;
        Host.AccountToken = token;
        var http = new HttpClient(new Wire(this));
        Context = new(http, new(new("https://game")), Host);
        LiveOps = new(Context, Host);
        Trials = new(Context, new(http));
        Reader = new(Context);
        Inventories = new(Context, Reader, Trials, Host);
        Player = new(LiveOps, Inventories, Events, Dialog, Host);
        World = new(LiveOps, Player, Reminders, Events, Dialog, Host);
        Contents = new(LiveOps, Reader, Dialog);
        Documents = new(LiveOps, Trials, Dialog);
        Store = new(LiveOps, Contents, Inventories, Player, Events, Dialog, Host);
        Statistics = new(LiveOps, Host);
    }

    public TestServer Server { get; }
    public TestHost Host { get; } = new();
    public TestDialog Dialog { get; } = new();
    public EventSystem Events { get; } = new();
    public TestReminders Reminders { get; } = new();
    public LiveOpsContext Context { get; }
    public LiveOpsUtility LiveOps { get; }
    public LiveOpsTrialUtility Trials { get; }
    public ContentUtility Reader { get; }
    public InventoryAdapter Inventories { get; }
    public PlayerService Player { get; }
    public GameWorldService World { get; }
    public LiveOpsContentService Contents { get; }
    public BaseCloudDataService Documents { get; }
    public StoreService Store { get; }
    public LiveOpsStatsUtility Statistics { get; }

    /// <summary>Answers of the test's own, by route.</summary>
    public Dictionary<string, Func<string>> Answers { get; } = [];

    /// <summary>Every request that was sent, with its id.</summary>
    public List<(string Route, string Body, string Id)> Asked { get; } = [];

    /// <summary>The numbers of the events that are sent from now on.</summary>
    public List<int> Hear(params EventType[] types)
    {
        var heard = new List<int>();
        foreach (var type in types) Events.AddListener(type, _ => heard.Add((int)type));
        return heard;
    }

    /// <summary>Lets frames pass until something has happened.</summary>
    public async Task Until(Func<bool> hasHappened)
    {
        for (int frame = 0; !hasHappened(); frame++)
        {
            Assert.True(frame < 2000, "It didn't happen.");
            Host.Step();
            await Task.Delay(5);
        }
    }

    /// <summary>Gives the player things as a developer would.</summary>
    public async Task Give(InventoryBatch batch)
    {
        await Context.Start();
        await Server.Running.SetDeveloper(Context.PlayerId, true);
        await Context.Inventory.Update(batch);
    }

    public void Dispose() => Server.Dispose();

    public static TestGame Start() => new(new TestServer(SmallContent()));

    static GameContent SmallContent() => new()
    {
        Catalogue = new Catalogue(
            new RodContent { ContentId = "items.Rod.ID_Rod_1", Id = "ID_Rod_1", Name = "Willow", Rarity = Rarity.Rare, ArtId = 4, InitialProfile = "p", ProgressionProfile = "p" },
            new GearBoxContent { ContentId = "items.GearBox.ID_Gearbox_1", Id = "ID_Gearbox_1", Name = "Small box" },
            new EquipmentInitialProfileContent { ContentId = "EquipmentInitialProfile.RodInitialProfile", InitialProfiles = [new() { Id = "p", Strength = 2 }] },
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

    static StoreListing Listing(string symbol, string currency, int amount, string item) => new()
    {
        Symbol = symbol,
        ClientData = new() { ["Priority"] = "7", ["Discount"] = "x" },
        Offer = new() { Titles = ["TITLE"], ObtainItems = [item], Price = new() { Symbol = currency, Amount = amount } },
    };
}

sealed class TestReminders : IPushNotificationsSystem
{
    public List<(NotificationType, TimeSpan, int, string?)> Registered { get; } = [];

    public void RegisterNotification(NotificationType type, TimeSpan delay, int id, string? text = null) => Registered.Add((type, delay, id, text));
    public void CancelRegisteredNotifications(NotificationType type) => Registered.RemoveAll(reminder => reminder.Item1 == type);
}
