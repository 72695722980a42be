/*
 * Checks what the server's Tidy clears away after a time of silence. Each test logs its players in
 * with Begin, moves server.Now forward, calls Tidy itself and then asks the server again as the
 * same players to see what is left.
 */
using Kestro.Core;
using Kestro.Server.Content;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>Who stays away, and what is still there when he comes back.</summary>
public sealed class AbsentTests : IDisposable
{
    readonly TestServer server = new(GameContent.Load(Path.Combine(ContentTests.Project(), "content")));

    public void Dispose() => server.Dispose();

    [Fact]
    public async Task Only_guests_without_a_fish_go_and_only_if_they_have_left()
    {
        var (gone, present, angler, signedIn) = (await Begin(), await Begin(), await Begin(), await Begin());
        // One caught fish, even an empty record, is enough to keep a guest.
        await server.Running.Perform(angler.Id, call => call.Player.Get<PlayerRecordsDto>().CaughtFishes = [new()]);
        await signedIn.Hosted<IHostedAccounts>().AttachIdentity(AuthThirdParty.Google, "secret");
        // Three rounds make 36 hours. One player asks for something in each, so he is never silent
        // for longer than 12 hours before the next request.
        for (int half = 0; half < 3; half++)
        {
            server.Now += TimeSpan.FromHours(12);
            await present.Hosted<IHostedInventory>().GetBalances([]);
        }
        await server.Running.Tidy();

        Assert.Equal(ResponseStatusType.Unauthorized, (await Assert.ThrowsAsync<BackendException>(() => gone.Hosted<IHostedAccounts>().GetAccount())).Status);
        foreach (var player in (TestPlayer[])[present, angler, signedIn]) Assert.Equal(player.Id, (await player.Hosted<IHostedAccounts>().GetAccount()).Id);
    }

    [Fact]
    public async Task After_a_month_only_the_answers_are_gone()
    {
        var player = await Begin();
        // The fish keeps this guest from being cleared away himself during the 51 days that
        // follow.
        await server.Running.Perform(player.Id, call => call.Player.Get<PlayerRecordsDto>().CaughtFishes = [new()]);
        await server.Running.Perform(player.Id, call =>
        {
            call.Player.Inventory.Earn(KestroCurrency.Hard, 10);
            return true;
        });
        long money = await Money();
        Assert.Equal(money - 1, await Convert());
        await Wait(20);
        // The repeated request gets its old answer after 20 days and spends nothing. After 31 more
        // days the answer has been forgotten, so the same request counts as new and takes a second
        // coin.
        Assert.Equal(money - 1, await Convert());
        await Wait(31);
        Assert.Equal(money - 2, await Convert());

        async Task Wait(int days)
        {
            server.Now += TimeSpan.FromDays(days);
            await server.Running.Tidy();
        }
        async Task<long> Convert()
        {
            // A fixed id makes each call a repetition of the first one for the server.
            player.RequestId = "convert";
            await player.Ask<object>("PlayerMicroService", "PurchaseCurrency", new { currencyTypeInt = (int)KestroCurrency.Soft, hardSpend = 1 });
            return await Money();
        }
        async Task<long> Money() => (await player.Hosted<IHostedInventory>().GetBalances(["currency.Hard"])).Values.Single();
    }

    async Task<TestPlayer> Begin()
    {
        var player = await server.Join();
        await player.Ask<PlayerDataDto>("PlayerMicroService", "Login", new { deviceInfo = new DeviceInfo() });
        return player;
    }
}
