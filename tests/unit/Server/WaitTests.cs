/*
 * Checks that waits and daily gifts keep their length when the computer's clock is wrong. The
 * tests move server.Now, which the running server reads through its options, and ask for the state
 * again after each move. LogIn, Travel, Map and Streak wrap the requests, and the local function
 * Left brings four kinds of wait down to one number, where 0 means that the wait is over. The
 * content is loaded once and shared, while each test case has a server of its own.
 */
using Kestro.Core;
using Kestro.Server.Content;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>An evening with the computer's clock years ahead; then it is set right.</summary>
public sealed class WaitTests : IDisposable
{
    static readonly GameContent Content = GameContent.Load(Path.Combine(ContentTests.Project(), "content"));
    /// <summary>
    /// The part of a day in 1500.3 moves the time of day too, by 7 hours and 12 minutes, so the
    /// clock doesn't land on the same hour.
    /// </summary>
    static readonly TimeSpan Years = TimeSpan.FromDays(1500.3), Day = TimeSpan.FromDays(1);

    readonly TestServer server = new(Content);

    public void Dispose() => server.Dispose();

    /// <summary>What is done with the clock ahead, what must be so right after it was set right, and what after the full wait.</summary>
    [Theory]
    [InlineData("place"), InlineData("box"), InlineData("login"), InlineData("gift")]
    public async Task No_wait_outlasts_its_full_time(string wait)
    {
        var player = await LogIn();
        string gift = Content.Stores.SelectMany(store => store.Listings).First(listing => listing.Offer.Price.Amount == 0).Symbol;
        string store = Content.Stores.First(store => store.Listings.Exists(listing => listing.Symbol == gift)).StoreId;
        var numbers = WireJson.Read<GlobalConfigsDto>(Content.Documents["GlobalConfigs"]);
        // The full wait in seconds. The daily login and the gift have no number in the
        // configuration that is read here, so a day of 86400 seconds is used.
        long full = wait switch { "place" => numbers.DestinationSystem.DestinationCooldown, "box" => numbers.GearBoxSystem.CommonGearBoxTimeToOpen, _ => 86400 };

        server.Now += Years;
        long left = await Left(begin: true);
        Assert.InRange(left, 1, full);
        server.Now -= Years;
        // Setting the clock right must neither end the wait nor leave the years in it: what is
        // left has to be between one second and the full time.
        Assert.InRange(await Left(), 1, full);
        server.Restart(); // what was mended is stored
        // The full time is counted from the moment the clock was set right, so after this step
        // nothing may be left, however the wait began.
        server.Now += TimeSpan.FromSeconds(full);
        Assert.Equal(0, await Left());

        // Gives seconds for the place and the box, but just 1 or 0 for the login and the gift,
        // which can only be asked whether they are ready. With begin it starts the wait first.
        async Task<long> Left(bool begin = false)
        {
            long now = new DateTimeOffset(server.Now, TimeSpan.Zero).ToUnixTimeSeconds();
            switch (wait)
            {
                case "place":
                    if (begin)
                    {
                        await Travel(player);
                        await player.Ask<object>("GameWorldMicroService", "PutDestinationOnCooldown");
                    }
                    return Math.Max(0, (await Map(player)).NextUpdate - now);
                case "box":
                    if (begin)
                    {
                        // The box is put straight into the first slot with the full duration, so
                        // the test needn't win one. Its timer starts with the request that
                        // follows.
                        await server.Running.Perform(player.Id, call => call.Player.Get<PlayerDataDto>().GearBoxSlots!.Slots[0] =
                            new() { GearBoxId = "ID_Gearbox_27", Duration = (int)full });
                        await player.Ask<object>("PlayerMicroService", "StartGearboxTimer", new { slotIndex = 0 });
                    }
                    var box = (await player.Ask<PlayerDataDto>("PlayerMicroService", "GetPlayerData", new { playerId = player.Id })).GearBoxSlots!.Slots[0];
                    // The price must stay in proportion to the full wait. With 3600 seconds, for
                    // example, it may be 61 at most; years left on the timer would go far beyond
                    // that.
                    Assert.InRange(box.PriceToOpen(1, now), 0, full / 60 + 1);
                    return box.GetRemainingTime(now);
                case "login":
                    int before = await Streak(player, ask: false);
                    // Asking for the daily login also takes it, so a changed streak means that a
                    // new day was accepted. The first call only begins the wait and gives 1
                    // whatever the streak does.
                    return await Streak(player) != before && !begin ? 0 : 1;
                default:
                    if (begin) await player.Hosted<IHostedCommerce>().Purchase(store, gift);
                    return (await player.Hosted<IHostedCommerce>().GetStore(store)).Listings.Find(listing => listing.Symbol == gift)!.Active ? 0 : 1;
            }
        }
    }

    [Fact]
    public async Task The_sky_goes_on_changing()
    {
        var player = await LogIn();
        server.Now += Years;
        // This look makes the server work out a sky for a time years ahead. After the clock is set
        // back, the sky must not stay fixed until then.
        await Map(player);
        server.Now -= Years;
        var skies = new HashSet<(TimeOfDay, WeatherCondition)>();
        for (int i = 0; i < 20; i++)
        {
            var place = await Map(player);
            skies.Add((place.TimeOfDay, place.WeatherCondition));
            server.Now += FishingTripUtility.SkyLasts;
        }
        Assert.InRange(skies.Count, 2, 20);
    }

    /// <summary>Days on which somebody comes, and hours of the time zone, with the number of gifts that this gives.</summary>
    [Theory]
    [InlineData(new[] { 0, 1, 0, 1, 0, 1 }, 2)]
    [InlineData(new[] { 0, 1, 2, 0, 1, 2, 3 }, 4)]
    [InlineData(new[] { 900, 0, 1, 2 }, 3)]
    public async Task Each_day_has_one_gift_however_the_clock_is_turned(int[] days, int gifts)
    {
        var player = await LogIn();
        var store = Content.Stores.First(store => store.Listings.Exists(listing => listing.Offer.Price.Amount == 0));
        string gift = store.Listings.First(listing => listing.Offer.Price.Amount == 0).Symbol;
        var start = server.Now;
        int taken = 0;
        foreach (int day in days)
        {
            server.Now = start + day * Day;
            // The offsets are thousandths of an hour, so the player claims to be at 0, 14 hours
            // ahead and 14 hours behind on each visit. A change of zone must not bring a second
            // gift.
            foreach (int zone in new[] { 0, 14_000, -14_000 })
            {
                await player.Ask<int>("PlayerMicroService", "SetTimeZoneOffest", new { clientTimeOffset = zone });
                if (!(await player.Hosted<IHostedCommerce>().GetStore(store.StoreId)).Listings.Find(listing => listing.Symbol == gift)!.Active) continue;
                await player.Hosted<IHostedCommerce>().Purchase(store.StoreId, gift);
                taken++;
            }
        }
        Assert.Equal(gifts, taken);
    }

    async Task<TestPlayer> LogIn()
    {
        var player = await server.Join();
        await player.Ask<object>("PlayerMicroService", "Login", new { deviceInfo = new DeviceInfo() });
        return player;
    }

    static Task Travel(TestPlayer player) => player.Ask<object>("GameWorldMicroService", "CreateGame",
        new { destinationId = "2", spotIndex = 0, desiredTimeOfDay = (int?)null, desiredWeatherCondition = (int?)null });

    static async Task<DestinationMapDto> Map(TestPlayer player) =>
        (await player.Ask<List<DestinationMapDto>>("GameWorldMicroService", "GetWorldMapDestinationsInformation")).Find(place => place.DestinationID == "2")!;

    /// <summary>
    /// With ask the daily login is requested, which can change the streak. Without it the streak is
    /// only read from the player's data.
    /// </summary>
    static async Task<int> Streak(TestPlayer player, bool ask = true) => ask
        ? (await player.Ask<BackendResponse<DailyLoginResponse>>("PlayerMicroService", "DailyLogin")).Result!.PlayerDataDto.DailyLogin!.Streak
        : (await player.Ask<PlayerDataDto>("PlayerMicroService", "GetPlayerData", new { playerId = player.Id })).DailyLogin!.Streak;
}
