/*
 * Checks the administrators' way into a running server over plain HTTP requests. LogIn sets a name
 * and password and fetches a token; Ask sends the token with a scope, and Upload builds on Ask to
 * replace a configuration document. A refusal becomes a BackendException, the type that the
 * players' calls throw too, so RefusedAs can check both sides.
 */
using System.Net.Http.Headers;
using System.Text;
using Kestro.Core;
using Kestro.Server.Content;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>Administrators read and change the configuration of a running server; nobody else does.</summary>
public sealed class AdministrationTests : IDisposable
{
    const string Scope = "kestro.local", Name = "anna", Password = "blue herring";
    /// <summary>
    /// Loaded once for the whole class, while each test gets a server of its own and so starts with
    /// documents at version 0.
    /// </summary>
    static readonly GameContent Content = GameContent.Load(Path.Combine(ContentTests.Project(), "content"));

    readonly TestServer server = new(Content);

    public void Dispose() => server.Dispose();

    [Fact]
    public async Task AnUploadedDocumentHoldsAtOnceAndAfterARestart()
    {
        string token = await LogIn();
        var file = (await Ask<ListGameBaseCloudData>("GET", "cloud/list", token)).@base.Single(file => file.data.fname == "GlobalConfigs");
        string old = Text((await Ask<CloudDataFileBase64>("GET", $"cloud/file?sid={file.sid}", token)).data);
        Assert.Equal(Content.Documents["GlobalConfigs"], old);

        string changed = Changed(old, 77);
        // The same text is sent twice: the document keeps its sid, and the version still rises
        // from 1 to 2.
        for (int version = 1; version <= 2; version++) Assert.Equal((file.sid, version), await Upload(token, "GlobalConfigs", changed));

        server.Restart();
        var player = await server.Join();
        // Read the way the server's own player calls read it, which shows that the stored document
        // is in force and not merely listed.
        Assert.Equal(77, await server.Running.Perform(player.Id, call => call.Config<GlobalConfigsDto>("GlobalConfigs").ReinforcementSystem.RadialWaveTime));
        Assert.Equal(2, (await Ask<ListGameBaseCloudData>("GET", "cloud/list", token)).@base.Single(found => found.sid == file.sid).version);
    }

    /// <summary>
    /// A value out of range, a setting that doesn't exist, valid JSON without content, and a name
    /// that no reader knows, each with words of its own in the refusal.
    /// </summary>
    [Theory]
    [InlineData("GlobalConfigs", "{ \"ReinforcementSystem\": { \"RadialWaveTime\": -1 } }", "can't be below 0")]
    [InlineData("GlobalConfigs", "{ \"Sunshine\": 3 }", "there is no setting 'Sunshine'")]
    [InlineData("GlobalConfigs", "null", "it says nothing")]
    [InlineData("Nonsense", "{}", "nothing reads a document of this name")]
    public async Task ABadDocumentIsRefusedWithItsReason(string name, string text, string reason)
    {
        string token = await LogIn();
        var refusal = await Assert.ThrowsAsync<BackendException>(() => Upload(token, name, text));
        Assert.Equal(ResponseStatusType.Bad_Request, refusal.Status);
        Assert.Contains(reason, refusal.Message);
        // A refused upload must leave all documents at version 0.
        Assert.All((await Ask<ListGameBaseCloudData>("GET", "cloud/list", token)).@base, file => Assert.Equal(0, file.version));
    }

    [Fact]
    public async Task NeitherAPlayerNorAnAdministratorPassesForTheOther()
    {
        string token = await LogIn();
        // A developer has more rights than other players, and even his account token doesn't open
        // the administrators' paths.
        var developer = await server.Join(developer: true);
        var account = await developer.Hosted<IHostedAccounts>().Create();
        await RefusedAs(ResponseStatusType.Unauthorized, () => Ask<ListGameBaseCloudData>("GET", "cloud/list", account.Token));

        // The other way round: an administrator's token put in the place of a player's account
        // token.
        developer.UseAccount(new() { Token = token });
        await RefusedAs(ResponseStatusType.Unauthorized, developer.Hosted<IHostedAccounts>().GetAccount);
    }

    [Fact]
    public async Task ATokenWantsTheRightPasswordAndEndsWithIt()
    {
        // Must come before LogIn, as the right name and password are to fail while nobody has been
        // made an administrator.
        await RefusedAs(ResponseStatusType.Unauthorized, () => GetToken(Name, Password));
        string token = await LogIn();
        await RefusedAs(ResponseStatusType.Unauthorized, () => GetToken(Name, "red herring"));
        await RefusedAs(ResponseStatusType.Unauthorized, () => GetToken("otto", Password));
        // The token is still good here, so it is the unknown scope alone that leads to Not_Found.
        await RefusedAs(ResponseStatusType.Not_Found, () => Ask<ListGameBaseCloudData>("GET", "cloud/list", token, scope: "kestro.elsewhere"));

        // A token has run out after one hour.
        server.Now += TimeSpan.FromHours(1);
        await RefusedAs(ResponseStatusType.Unauthorized, () => Ask<ListGameBaseCloudData>("GET", "cloud/list", token));
        token = await GetToken(Name, Password);
        // Null takes the administrator away. The token fetched just before has most of its hour
        // left and must end all the same.
        await server.Running.SetAdministrator(Name, null);
        await RefusedAs(ResponseStatusType.Unauthorized, () => Ask<ListGameBaseCloudData>("GET", "cloud/list", token));
    }

    [Fact]
    public async Task APasswordThatCanBeGuessedMakesNobodyAnAdministratorAndTheOldOneStays()
    {
        await LogIn();
        // "red herring" has 11 characters, one too few. The run of one letter and the blanks are
        // long enough and are still refused with the same words.
        foreach (string password in (string[])["x", "red herring", "aaaaaaaaaaaaaaaaaaaaaaaa", "            "])
            Assert.Contains("at least 12 characters", (await Assert.ThrowsAsync<ArgumentException>(() => server.Running.SetAdministrator(Name, password))).Message);
        // The failed changes must not have touched the password that LogIn set.
        await GetToken(Name, Password);
    }

    static async Task RefusedAs(ResponseStatusType status, Func<Task> work) => Assert.Equal(status, (await Assert.ThrowsAsync<BackendException>(work)).Status);

    async Task<string> LogIn()
    {
        await server.Running.SetAdministrator(Name, Password);
        return await GetToken(Name, Password);
    }

    /// <summary>
    /// Tokens are asked for under the wider scope "kestro", without a token, while the other
    /// requests use Scope by default.
    /// </summary>
    async Task<string> GetToken(string name, string password) => (await Ask<AuthTokenDto>(
        "POST", "auth/token", scope: "kestro", body: new AdminTokeDataToSend
        {
            grant_type = "password", customerScoped = true, username = name, password = password,
        })).access_token;

    async Task<(long, int)> Upload(string token, string name, string text)
    {
        var answer = await Ask<UpdateCloudFileResponse>("POST", "cloud/file", token, body: new CloudGameBaseFile
        {
            name = name, filePayloadBase64 = Convert.ToBase64String(Encoding.UTF8.GetBytes(text)),
        });
        return (answer.sid, answer.version);
    }

    static string Text(string payload) => Encoding.UTF8.GetString(Convert.FromBase64String(payload));

    /// <summary>
    /// Going through the typed document keeps the other settings, so the upload differs from the
    /// old one in a single number.
    /// </summary>
    static string Changed(string text, int time)
    {
        var numbers = WireJson.Read<GlobalConfigsDto>(text);
        numbers.ReinforcementSystem.RadialWaveTime = time;
        return WireJson.Write(numbers);
    }

    /// <summary>
    /// The handler is fetched anew for each request, so this also works after server.Restart.
    /// Without a body the request has no content, and without a token no authorization header.
    /// </summary>
    async Task<T> Ask<T>(string method, string path, string? token = null, string scope = Scope, object? body = null)
    {
        using var http = new HttpClient(server.Running.Handler()) { BaseAddress = new Uri("http://game") };
        using var request = new HttpRequestMessage(new(method), path) { Content = body == null ? null : new StringContent(WireJson.Write(body)) };
        request.Headers.Add(BackendWire.ScopeHeader, scope);
        if (token != null) request.Headers.Authorization = new AuthenticationHeaderValue(BackendWire.TokenScheme, token);
        using var answer = await http.SendAsync(request);
        string text = await answer.Content.ReadAsStringAsync();
        // Only a successful answer is read as T; other answers carry a Refusal, whose status and
        // message go into the exception.
        if (answer.IsSuccessStatusCode) return WireJson.Read<T>(text);
        var refusal = WireJson.Read<Refusal>(text);
        throw new BackendException(refusal.ExceptionMsg, refusal.StatusCode);
    }
}
