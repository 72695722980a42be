/*
 * Lets administrators log in and list, fetch and replace configuration documents, and keeps the
 * server's content in step with the uploads in the database. BackendServer awaits LookForUploads
 * before it answers a request, and passes to Answer those that IsAsked picks out. Take tries a new
 * document together with the rest, stores it and brings about a new look; Look builds the content
 * and hands it to use. Database work goes through Ask, each time as one transaction, and a refusal
 * is a BackendException that Answer turns into a status and a message.
 */
using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Kestro.Core;
using Kestro.Server.Content;
using Kestro.Server.Requests;
using Kestro.Server.Storage;

namespace Kestro.Server.Administration;

/// <summary>
/// Answers those who look after a running server: they read its configuration documents and put better ones in their place, which hold at once. Who may is
/// said where the server runs, and nowhere else.
/// </summary>
/// <param name="written">what designers have written</param>
/// <param name="use">takes the content with the uploaded documents in it, whenever it has changed</param>
sealed class AdministrationDesk(BackendServer server, ServerOptions options, GameContent written, Action<GameContent> use)
{
    const string TokenPath = "/auth/token", ListPath = "/cloud/list", FilePath = "/cloud/file";
    static readonly TimeSpan TokensLast = TimeSpan.FromMinutes(15);

    /// <summary>Other servers on the same database hear of an upload after so many milliseconds at the latest.</summary>
    const long BetweenLooks = 10_000;

    /// <summary>Passwords are tried one after another: it takes long, and guessing would take all processors.</summary>
    readonly SemaphoreSlim trying = new(1);
    /// <summary>
    /// Guards nextLook and looked. It is held for moments only, not while a look runs.
    /// </summary>
    readonly Lock looks = new();
    Task looked = Task.CompletedTask;
    /// <summary>
    /// nextLook is measured in TickCount64. Both start at 0: the first call looks at once, and
    /// since an empty table also counts 0, nothing is loaded when there are no uploads.
    /// </summary>
    long nextLook, known;
    /// <summary>
    /// Null as long as the designers' documents hold alone.
    /// </summary>
    GameContent? changed;

    GameContent Content => changed ?? written;

    public static bool IsAsked(ServerRequest request) => (request.Method, request.Path) is ("POST", TokenPath or FilePath) or ("GET", ListPath or FilePath);

    /// <summary>Ends when the uploaded documents are in use.</summary>
    public Task LookForUploads()
    {
        // The look is made here but not begun: its task has to stand in looked before the lock is
        // left, so that others find it. It begins outside the lock because Look runs on this
        // thread up to its first wait.
        Task<Task> look;
        Task done;
        lock (looks)
        {
            if (Environment.TickCount64 < nextLook && !looked.IsFaulted) return looked; // a failure is told only to those who waited for it
            nextLook = Environment.TickCount64 + BetweenLooks;
            looked = done = (look = new(Look)).Unwrap();
        }
        look.RunSynchronously(); // whoever comes meanwhile waits for it without keeping a thread, of which the database needs some
        return done;
    }

    public async Task<ServerAnswer> Answer(ServerRequest request)
    {
        try
        {
            // Relies on IsAsked: a GET for anything but the list can only be for a file, and what
            // is left is the POST of one.
            object answer = (request.Method, request.Path) switch
            {
                (_, TokenPath) => await LogIn(request).ConfigureAwait(false),
                ("GET", ListPath) => await List(request).ConfigureAwait(false),
                ("GET", _) => await Find(request).ConfigureAwait(false),
                _ => await Take(request).ConfigureAwait(false),
            };
            return new(200, JsonSerializer.SerializeToUtf8Bytes(answer, answer.GetType(), WireJson.Options));
        }
        catch (BackendException refusal)
        {
            return new((int)refusal.Status, JsonSerializer.SerializeToUtf8Bytes(new Refusal { StatusCode = refusal.Status, ExceptionMsg = refusal.Message }, WireJson.Options));
        }
    }

    async Task<AuthTokenDto> LogIn(ServerRequest request)
    {
        CheckScope(request, options.CustomerId);
        var asked = Read<AdminTokeDataToSend>(request);
        if (asked is not { grant_type: "password", customerScoped: true, username: not null, password: not null })
            throw Bad("A token is given for a password, for all that is the customer's");
        // An unknown name gives a secret with an empty hash, which no password fits, so both
        // mistakes end in the same refusal. The slow check comes between two visits to the
        // database, which others can use meanwhile.
        var secret = await Ask(database => Administrators.Find(database, asked.username)).ConfigureAwait(false);
        if (!await IsRight(secret, asked.password).ConfigureAwait(false))
            throw new BackendException("There is no administrator with this name and password", ResponseStatusType.Unauthorized);
        string token = await Ask(database => Administrators.NewToken(database, asked.username, server.Clock.Now, TokensLast)).ConfigureAwait(false);
        return new() { access_token = token, expires_in = (long)TokensLast.TotalSeconds, token_type = BackendWire.TokenScheme };
    }

    async Task<bool> IsRight(Administrators.Secret secret, string password)
    {
        await trying.WaitAsync().ConfigureAwait(false);
        try
        {
            return secret.Fits(password);
        }
        finally
        {
            trying.Release();
        }
    }

    async Task<ListGameBaseCloudData> List(ServerRequest request)
    {
        await CheckToken(request).ConfigureAwait(false);
        // The list shows the documents in use. Uploads only add versions and times, which are 0
        // for a document that was not uploaded.
        var uploads = (await Ask(Uploads.All).ConfigureAwait(false)).ToDictionary(upload => upload.Name);
        return new() { @base = [.. Content.Documents.Keys.Order(StringComparer.Ordinal).Select(name => Describe(name, uploads.GetValueOrDefault(name)))] };
    }

    static Base Describe(string name, Upload? upload) => new()
    {
        sid = IdOf(name), uniqueIdentifier = name, data = new() { fname = name, uploaded = upload?.Updated ?? default }, version = upload?.Version ?? 0,
        added = Milliseconds(upload?.Added), updated = Milliseconds(upload?.Updated),
    };

    async Task<CloudDataFileBase64> Find(ServerRequest request)
    {
        await CheckToken(request).ConfigureAwait(false);
        // An id can't be turned back into a name, so the id of one name after another is compared.
        // The query has to be exactly "sid=" and the number; if none matches, the default pair has
        // a null Value.
        string? text = Content.Documents.FirstOrDefault(document => $"sid={IdOf(document.Key)}" == request.Query.TrimStart('?')).Value;
        return new() { data = Convert.ToBase64String(Encoding.UTF8.GetBytes(text ?? throw new BackendException("There is no such file", ResponseStatusType.Not_Found))) };
    }

    /// <summary>It is checked together with everything else, as if a designer had written it.</summary>
    async Task<UpdateCloudFileResponse> Take(ServerRequest request)
    {
        await CheckToken(request).ConfigureAwait(false);
        var file = Read<CloudGameBaseFile>(request);
        if (file is not { typeName: "base", name: not null, filePayloadBase64: not null }) throw Bad("Only files of the type \"base\" are kept here");
        string text = Decode(file.filePayloadBase64);
        // The other uploads belong to the trial because they will hold beside this one, which
        // replaces an earlier upload of the same name.
        var documents = (await Ask(Uploads.All).ConfigureAwait(false)).ToDictionary(upload => upload.Name, upload => upload.Text);
        documents[file.name] = text;
        try
        {
            // Only its exception matters; the content that is put to use is built by Look.
            GameContent.Load(written.Folder, documents: documents);
        }
        catch (ContentException mistakes)
        {
            throw Bad(mistakes.Message);
        }
        int version = await Ask(database => Uploads.Keep(database, file.name, text, server.Clock.Now)).ConfigureAwait(false);
        // A look that begins from now on finds what was just stored, whether this call starts it
        // or another one does. The answer waits for it to end.
        lock (looks) nextLook = 0;
        await LookForUploads().ConfigureAwait(false);
        return new() { result = "ok", sid = IdOf(file.name), version = version };
    }

    async Task Look()
    {
        // This is the sum of the versions, which an upload raises by 1: versions 2 and 1 make 3,
        // and then 3 and 1 make 4. It is read before the documents, so if one arrives in between,
        // the next look sees another sum and loads again.
        long count = await Ask(Uploads.Count).ConfigureAwait(false);
        if (count == known) return;
        var uploads = await Ask(Uploads.All).ConfigureAwait(false);
        try
        {
            changed = GameContent.Load(written.Folder, documents: uploads.ToDictionary(upload => upload.Name, upload => upload.Text));
        }
        catch (ContentException mistakes)
        {
            options.Log($"[Server] The uploaded documents don't fit this version, which goes by its own. {mistakes.Message}");
            // The uploads are dropped together, not just the one that doesn't fit.
            changed = null;
        }
        use(Content);
        // Comes last, so that a look that fails on the database is repeated in full. Documents
        // that don't fit are counted as known too, and are not tried again before the sum changes.
        known = count;
    }

    /// <summary>All of it or nothing.</summary>
    async Task<T> Ask<T>(Func<Database, T> work) => await server.Ask(database =>
    {
        database.Begin();
        try
        {
            T answer = work(database);
            database.Commit();
            return answer;
        }
        catch
        {
            database.Rollback();
            throw;
        }
    }).ConfigureAwait(false) ?? throw new BackendException("The server is closed", ResponseStatusType.Service_Unavailable);

    async Task CheckToken(ServerRequest request)
    {
        // For customer 7 and realm 3 this wants "7.3", while LogIn wants "7" alone.
        CheckScope(request, $"{options.CustomerId}.{options.RealmId}");
        if (request.Token == null || !await Ask(database => Administrators.Knows(database, request.Token, server.Clock.Now)).ConfigureAwait(false))
            throw new BackendException("This is for administrators", ResponseStatusType.Unauthorized);
    }

    static void CheckScope(ServerRequest request, string scope)
    {
        if (request.Scope != scope) throw new BackendException($"There is no \"{request.Scope}\" here", ResponseStatusType.Not_Found);
    }

    static T Read<T>(ServerRequest request)
    {
        try
        {
            // A body that says null gets this message; an empty one is no JSON and ends in the
            // catch.
            return JsonSerializer.Deserialize<T>(request.Body, WireJson.Options) ?? throw Bad("The request's body is empty");
        }
        catch (JsonException)
        {
            throw Bad("The request's body isn't what it should be");
        }
    }

    static string Decode(string payload)
    {
        try
        {
            // Broken UTF-8 throws an ArgumentException here instead of becoming replacement
            // characters. GetString keeps a byte order mark, so it is cut off.
            return new UTF8Encoding(false, throwOnInvalidBytes: true).GetString(Convert.FromBase64String(payload)).TrimStart('\uFEFF');
        }
        catch (Exception failure) when (failure is FormatException or ArgumentException)
        {
            throw Bad("The file is no text in Base64");
        }
    }

    /// <summary>The same for a name on every server, and small enough for a JSON number.</summary>
    static long IdOf(string name) => BinaryPrimitives.ReadInt64LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(name))) & 0x1F_FFFF_FFFF_FFFF;

    /// <summary>
    /// The time has to be marked as UTC, as Uploads does it, or DateTimeOffset would take it for
    /// local time.
    /// </summary>
    static long Milliseconds(DateTime? time) => time is { } known ? new DateTimeOffset(known).ToUnixTimeMilliseconds() : 0;

    static BackendException Bad(string reason) => new(reason, ResponseStatusType.Bad_Request);
}
