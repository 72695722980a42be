/*
 * Tests the services behind the screens against a game without a window and a faked network. Most
 * tests build a service on the Game and Folder of the base class, start its work and step the game
 * until that work is done, because nothing moves between steps. Answers stands in for the content
 * server, and Server and Localization wrap it for the texts and pictures. The two catalogue tests
 * read the project's real content and look for files that it names but that don't exist. The rest
 * drive cameras, pools, timers and the frame measurer by stepping a known stretch.
 */
using System.Net;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Services;
using Kestro.Server.Content;
using Kestro.Tests.Engine;
using Kestro.Tests.Server;
using Kestro.Ui;
using SkiaSharp;
using Xunit;

namespace Kestro.Tests.Services;

/// <summary>The services that every screen uses, in a game without a window.</summary>
public sealed class ServiceTests : GameTest
{
    /// <summary>
    /// Each row carries an edge case: UI_PLAY has no cell for pl, UI_ODD has a brace that never
    /// closes, and the language name is empty in German. The headers mix language names with the
    /// code pl, and both must be understood.
    /// </summary>
    const string Sheet = "Key,Type,Desc,English,German,pl\nUI_PLAY,Text,,Play,Spielen\nUI_ODD,Text,,{0} of {1,{0} von {1,{0} z {1\nSETTINGS_LANGUAGE_NAME,Text,,English,,Polski\n";

    /// <summary>
    /// The function gets the full address and decides the reply: bytes become a 200, null becomes a
    /// 404, and an exception fails the request as a broken network would.
    /// </summary>
    sealed class Answers(Func<string, byte[]?> answer) : HttpMessageHandler
    {
        public List<string> Asked { get; } = [];
        public Task Until { get; init; } = Task.CompletedTask;

        /// <summary>
        /// The address is noted before the wait and before the answer, so requests that hang or
        /// throw are counted in Asked too.
        /// </summary>
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            Asked.Add(request.RequestUri!.AbsoluteUri);
            await Until;
            // The charset names no encoding that .NET knows, so reading the body as a string by
            // its header would throw. The sheets must be decoded without trusting it.
            return answer(request.RequestUri.AbsoluteUri) is { } body
                ? new HttpResponseMessage { Content = new ByteArrayContent(body) { Headers = { { "Content-Type", "text/csv; charset=none" } } } }
                : new HttpResponseMessage(HttpStatusCode.NotFound);
        }
    }

    /// <summary>
    /// Writes the built-in sheet anew on each call, so a test that makes several servers has the
    /// same built-in texts under each of them.
    /// </summary>
    ContentServer Server(Answers answers)
    {
        string builtIn = Path.Combine(Folder, "terms.csv");
        File.WriteAllText(builtIn, Sheet);
        return new() { BuiltInTerms = builtIn, Url = "https://content/", Http = new(answers) };
    }

    /// <summary>
    /// Runs Initialize on the game's own loop and steps until it ends; without the steps it could
    /// not finish. A second call in one test acts as the next start of the game: the service is
    /// new, but the Folder and what was stored there remain.
    /// </summary>
    LocalizationService Localization(Answers answers)
    {
        var texts = new LocalizationService(Game, Server(answers));
        var loading = Game.App.Run(texts.Initialize);
        StepUntil(() => !loading.IsRunning);
        return texts;
    }

    /// <summary>
    /// Its label holds a term and not a fixed text, so it shows whether an open screen follows the
    /// service.
    /// </summary>
    sealed class PlayView : View
    {
        public Label Text { get; } = new(Theme.Title) { Term = "UI_PLAY" };
        protected override Element Build() => Text;
    }

    /// <summary>
    /// The server answers 404 throughout, so the built-in sheet alone has to do. An unknown
    /// language is refused with false, an unknown key comes back as itself, and a text with a
    /// broken placeholder is shown unformatted instead of throwing.
    /// </summary>
    [Fact]
    public void A_change_of_language_shows_on_open_screens_at_once()
    {
        var texts = Localization(new(_ => null));
        var view = new PlayView();
        Game.Stage.Show(view);
        Assert.True(texts.ChangeLanguageCode("de"));
        Assert.Equal("Spielen", view.Text.Text);
        Assert.False(texts.ChangeLanguageCode("xx"));
        Assert.Equal("NO_SUCH_KEY", texts.GetTranslation("NO_SUCH_KEY"));
        Assert.Equal("{0} von {1", new Term("UI_ODD", 1, 2).In(texts.GetTranslation));
        Assert.Equal("de", Localization(new(_ => null)).CurrentLanguageCode); // the next start remembers
    }

    /// <summary>
    /// The server's sheet is laid over the built-in one: UI_NEW comes from the server, while
    /// UI_PLAY, which it lacks, stays. Its Polish column and the built-in pl column count as one
    /// language, and the headers that are blank add none. In Polish, UI_PLAY has no cell and UI_NEW
    /// an empty one, so both fall back to English. German has no name for itself and is listed by
    /// its code.
    /// </summary>
    [Fact]
    public void What_a_language_lacks_is_shown_in_English()
    {
        var texts = Localization(new(_ => "Key,Type,Desc,English,Polish, ,\nUI_NEW,Text,,New,,?,\n"u8.ToArray()));
        Assert.Equal(["en", "de", "pl"], texts.GetAllLanguagesCode());
        Assert.Equal(["English", "de", "Polski"], texts.GetAllLanguagesCode().Select(texts.NameOf));
        Assert.True(texts.ChangeLanguageCode("pl"));
        Assert.Equal(["Play", "{0} z {1", "New"], new[] { "UI_PLAY", "UI_ODD", "UI_NEW" }.Select(texts.GetTranslation));
    }

    /// <summary>
    /// The network is held back by a task that the test completes itself. Until then the open view
    /// must already read the built-in "Play"; afterwards the text from the server replaces it
    /// without the view being opened again.
    /// </summary>
    [Fact]
    public void Nobody_waits_for_the_content_server_to_read()
    {
        var view = new PlayView();
        Game.Stage.Show(view);
        var network = new TaskCompletionSource();
        var texts = new LocalizationService(Game, Server(new(_ => "Key,Type,Desc,English\nUI_PLAY,Text,,Go!\n"u8.ToArray()) { Until = network.Task }));
        var loading = Game.App.Run(texts.Initialize);
        Assert.Equal("Play", view.Text.Text);
        network.SetResult();
        StepUntil(() => !loading.IsRunning);
        Assert.Equal("Go!", view.Text.Text);
    }

    /// <summary>Screens build these keys, so nobody would see in the code that one is missing.</summary>
    [Fact]
    public void Every_key_that_screens_build_has_a_text()
    {
        // Initialize is not called, so the texts have to be there as soon as the service is
        // constructed.
        var texts = new LocalizationService(Game, new());
        // Gathers the keys from the constants and from the methods that build keys out of enum
        // values, so a new enum value is checked without a change here. Constants with a brace are
        // patterns for such keys and have no text of their own.
        IEnumerable<string> keys =
        [
            .. typeof(LocalizationTexts).GetFields().Select(field => (string)field.GetRawConstantValue()!).Where(key => !key.Contains('{')),
            .. Enum.GetValues<ResponseStatusType>().SelectMany(status => new[] { LocalizationTexts.ErrorTitle(status), LocalizationTexts.ErrorMessage(status) }),
            .. Enum.GetValues<SocialLoginErrorType>().SelectMany(error => new[] { LocalizationTexts.SocialErrorTitle(error), LocalizationTexts.SocialErrorMessage(error) }),
            .. from type in Enum.GetValues<NotificationType>()
               from way in Enumerable.Range(1, LocalizationTexts.WaysToSay(type))
               let words = LocalizationTexts.GetNotificationKeys(type, way)
               from key in new[] { words.Title, words.Description }
               select key,
            .. Enum.GetValues<DestinationStatusType>().Select(LocalizationTexts.GetDestinationStatusText), .. Enum.GetValues<KestroCurrency>()
                .Select(LocalizationTexts.CurrencyKey),
            .. Enum.GetValues<Kestro.Core.Rarity>().Select(LocalizationTexts.GetRarityKey), .. Enum.GetValues<FishpediaStateEnum>().Select(LocalizationTexts.FishpediaStateKey),
            .. Enum.GetValues<TimeOfDay>().Select(LocalizationTexts.GetTimeOfDayKey), .. Enum.GetValues<WeatherCondition>().Select(LocalizationTexts.GetWeatherKey),
            .. Enum.GetValues<Kestro.Ui.Rarity>().Select(rarity => Kestro.Ui.Theme.Of(rarity).Name.Key),
        ];
        // GetTranslation gives back the key when it has no text, so a result equal to the key
        // means that the text is missing.
        Assert.DoesNotContain(keys, key => texts.GetTranslation(key) == key);
        // A status outside the enum still yields a key, made from its number.
        Assert.Equal("ERROR_418_TITLE", LocalizationTexts.ErrorTitle((ResponseStatusType)418));
    }

    /// <summary>
    /// The good sheet has to come first: the later starts get HTML and then a 404, and must still
    /// say "Go!" and not the built-in "Play". As each start has a new service, the last good sheet
    /// must have been kept outside it.
    /// </summary>
    [Fact]
    public void A_broken_sheet_from_the_content_server_costs_nothing()
    {
        // The lambdas capture the variable and not its value, so each start gets what it holds at
        // that moment.
        byte[]? sheet = "Key,Type,Desc,English\nUI_PLAY,Text,,Go!\n"u8.ToArray();
        Assert.Equal("Go!", Localization(new(_ => sheet)).GetTranslation("UI_PLAY"));
        sheet = "<html>Not found</html>"u8.ToArray();
        Assert.Equal("Go!", Localization(new(_ => sheet)).GetTranslation("UI_PLAY"));
        sheet = null;
        Assert.Equal("Go!", Localization(new(_ => sheet)).GetTranslation("UI_PLAY"));
    }

    /// <summary>
    /// The names try both kinds of slash, a drive without a slash and an absolute path. On some
    /// platforms Path.Combine drops the folder before a rooted name, so joining alone is no
    /// protection. Such a name must yield null before anything is requested or written.
    /// </summary>
    [Theory]
    [InlineData("..\\..\\secret"), InlineData("../device"), InlineData("C:secret"), InlineData("/etc/passwd")]
    public async Task A_pictures_name_never_leads_out_of_its_folder(string name)
    {
        var answers = new Answers(_ => Picture());
        var pictures = new ImageDownloaderUtility(Game, new IconMapProxy(new AssetLoader(Game, new())), Server(answers));
        // Taken after Server has written its terms.csv; taken earlier, that file would count as a
        // change.
        var before = Directory.GetFileSystemEntries(Folder, "*", SearchOption.AllDirectories);
        Assert.Null(await pictures.GetDownloadedImage(name, "LiveEvent/{0}", ".jpg", ".png"));
        Assert.Empty(answers.Asked);
        Assert.Equal(before, Directory.GetFileSystemEntries(Folder, "*", SearchOption.AllDirectories));
    }

    /// <summary>
    /// The second round must get its picture without a request. The one address on record also
    /// shows that the space is escaped and that nothing is asked under .png once .jpg has an
    /// answer, even though the bytes are a PNG.
    /// </summary>
    [Fact]
    public async Task A_picture_is_fetched_once()
    {
        var answers = new Answers(_ => Picture());
        var pictures = new ImageDownloaderUtility(Game, new IconMapProxy(new AssetLoader(Game, new())), Server(answers));
        for (int i = 0; i < 2; i++) Assert.Equal(3, (await pictures.GetDownloadedImage("Spring fair", "LiveEvent/{0}", ".jpg", ".png"))!.Width);
        Assert.Equal("https://content/LiveEvent/Spring%20fair.jpg", Assert.Single(answers.Asked));
    }

    /// <summary>
    /// The three answers are a request that throws, a picture 100,000 pixels wide and a page of
    /// HTML. Each must end in null and not in an exception, which would fail the screen that awaits
    /// the picture. Every round has a new downloader, so an earlier failure can't decide a later
    /// one.
    /// </summary>
    [Fact]
    public async Task A_server_that_sends_something_else_costs_a_picture_and_no_more()
    {
        foreach (var answer in (Func<byte[]>[])[() => throw new UriFormatException("sent on to file:///"), () => Picture(width: 100_000), () => "<html>"u8.ToArray()])
        {
            var pictures = new ImageDownloaderUtility(Game, new IconMapProxy(new AssetLoader(Game, new())), Server(new(_ => answer())));
            Assert.Null(await pictures.GetDownloadedImage("Spring", "LiveEvent/{0}", ".jpg", ".png"));
        }
    }

    /// <summary>Each request takes ten seconds, and screens wait for their pictures.</summary>
    [Fact]
    public async Task A_silent_server_is_asked_once_for_a_while()
    {
        // HttpClient reports a timeout with this exception, so the test sees a silent server
        // without waiting for one.
        var answers = new Answers(_ => throw new TaskCanceledException());
        var pictures = new ImageDownloaderUtility(Game, new IconMapProxy(new AssetLoader(Game, new())), Server(answers));
        async Task Ask(string name) => Assert.Null(await pictures.GetDownloadedImage(name, "LiveEvent/{0}", ".jpg", ".png"));
        await Ask("Spring");
        await Ask("Summer");
        Assert.Single(answers.Asked);
        // Lets 150 seconds of game time pass. "Summer" came at once after the failure and was not
        // requested, while "Autumn" comes after the pause and is, which makes two.
        Step(150, seconds: 1);
        await Ask("Autumn");
        Assert.Equal(2, answers.Asked.Count);
    }

    /// <summary>
    /// The example shows which signs separate thousands and decimals: "1.234,5" gives
    /// "1.234.567,8". An ordinary space becomes a non-breaking one, so a number isn't torn apart at
    /// a line's end, and "1234,5" leaves the thousands ungrouped. "12,34" and a plain word are no
    /// usable examples and give the English form.
    /// </summary>
    [Theory]
    [InlineData("1.234,5", "1.234.567,8"), InlineData("1 234,5", "1\u00A0234\u00A0567,8"), InlineData("1234,5", "1234567,8"), InlineData("12,34", "1,234,567.8"),
        InlineData("NUMBERS", "1,234,567.8")]
    public void Numbers_are_written_like_the_translators_example(string example, string million) =>
        Assert.Equal(million, 1234567.8.ToString("N1", WrittenNumbers.Like(example)));

    /// <summary>
    /// Makes a real PNG, two pixels high, since the downloader has to decode it. The width tells
    /// the test whether it got this picture.
    /// </summary>
    static byte[] Picture(int width = 3)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, 2));
        return surface.Snapshot().Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    /// <summary>Screens make these addresses from the catalogue: a new row in a table must find its picture.</summary>
    [Fact]
    public void Everything_in_the_catalogue_has_its_picture()
    {
        var index = new AssetIndex();
        var catalogue = GameContent.Load(Path.Combine(ContentTests.Project(), "content")).Catalogue;
        // An item's kind is read from the start of its ContentId, as in "items.Rod."; costumes
        // take their cosmetic type instead. Items with neither have no kind and are left out
        // below.
        string[] kinds = ["Rod", "Reel", "Line", "Lure", "Consumable", "GearBox"];
        var addresses = catalogue.All<ItemContent>()
            .Select(item => (Kind: item is CostumeSkinContent skin ? skin.CosmeticType.ToString() : kinds.FirstOrDefault(kind => item.ContentId.StartsWith($"items.{kind}.")),
                item.ArtId))
            .Where(item => item.Kind != null).Select(item => $"{ArtFinder.GetPath(item.Kind!)}{item.ArtId}.png").ToList();
        addresses.AddRange(catalogue.All<FishFamilyContent>()
            .Select(fish => $"{ArtFinder.GetPath("Fish")}{(int)PlayerRecordsDto.GetMappedFishFamilyType(fish.FishFamilyType)}.png"));
        // Guards the next check, which would pass on an empty list if the catalogue or the
        // prefixes changed.
        Assert.True(addresses.Count > 80);
        Assert.DoesNotContain(addresses, address => index.Find(address) == null);
        Assert.NotNull(index.Find("Assets/Graphics/Thumbnails/Destination/Spots/2/1.png"));
        // A path that climbs out of the thumbnails must not be found.
        Assert.Null(index.Find("Assets/Graphics/Thumbnails/Fish/../../CREDITS.md"));
    }

    /// <summary>Events, seasons and offers name theirs: a misspelt one would only show on the day on which it begins.</summary>
    [Fact]
    public void Everything_that_is_planned_or_offered_has_its_picture()
    {
        var index = new AssetIndex();
        var content = GameContent.Load(Path.Combine(ContentTests.Project(), "content"));
        var bundles = content.Stores.SelectMany(store => store.Listings).Select(listing => listing.ClientData).Where(data => data.ContainsKey("StoreImage")).ToList();
        // Pairs each folder with the names that the content gives for it. A fish on an event's
        // banner needs two pictures, itself and its silhouette, both named by the number of its
        // enum value.
        var shortfalls = WireJson.Read<ContextualMetaListDto>(content.Documents["ContextualOfferConfig"]).ContextualMetaDtos;
        (string Folder, IEnumerable<string> Names)[] pictures =
        [
            ("LiveEvent", content.Plan.Events.Select(one => one.Image)),
            ("LiveEvent/FishBanner", content.Plan.Events.SelectMany(one => one.Fish).SelectMany(fish => new[] { $"{(int)fish}", $"Silhouette_{(int)fish}" })),
            ("LESeason/SeasonBanner", content.Plan.Seasons.Select(one => one.Image)), ("LESeason/EndBanner", content.Plan.Seasons.Select(one => one.Image)),
            ("Store/BundleOffer", bundles.Select(data => data["StoreImage"])), ("Store/Promotional", bundles.Select(data => data["PopupImage"])),
            ("Store/Conextualoffer", shortfalls.SelectMany(range => new[] { range.JustEnoughtImage, range.BiggerSavingsImage })),
        ];
        // Without this, a folder whose list came out empty would pass unnoticed.
        Assert.All(pictures, kind => Assert.NotEmpty(kind.Names));
        // Selects the missing pictures themselves, so a failure names them.
        Assert.Empty(from kind in pictures
                     from name in kind.Names
                     where index.Find($"Assets/Graphics/Thumbnails/{kind.Folder}/{name}.png") == null
                     select $"{kind.Folder}/{name}");
    }

    sealed class Nowhere : Scene;

    /// <summary>
    /// Opening runs on the game's loop, so a few steps must pass before the scene can be used.
    /// </summary>
    Scene Open()
    {
        var scene = new Nowhere();
        Game.App.Run(() => Game.Scenes.Open(scene));
        Step(3);
        return scene;
    }

    /// <summary>
    /// The additional modifier adds to the 40 and gives 50 at once; the second heads for 60 itself
    /// and is caught halfway. Reverting must lead to the 40 from before the first modifier, not to
    /// the 50 at which the second began.
    /// </summary>
    [Fact]
    public void A_camera_goes_back_to_what_it_was()
    {
        var scene = Open();
        var camera = scene.Add(new VirtualCamera { FieldOfView = 40 });
        var utility = new CameraModifierUtility(camera);
        utility.ApplyFovModifier(10, isAdditional: true, time: 0);
        Assert.Equal(50, camera.FieldOfView);
        utility.ApplyFovModifier(60, isAdditional: false, time: 1);
        Step(5);
        Assert.InRange(camera.FieldOfView, 51, 59);
        utility.RevertFovModifiers(1);
        utility.RevertFovModifiers(0); // the first one goes on
        Step(20);
        Assert.Equal(40, camera.FieldOfView);

        // A revert is cut off when the camera is switched off. The later revert must still bring
        // the noise to zero and not take the interrupted one for running.
        utility.ApplyNoiseAmplModifier(2, isAdditional: false, time: 0);
        utility.RevertNoiseAmplModifiers(1);
        Step(2);
        camera.Active = false; // hidden in the middle of it
        Step(20);
        camera.Active = true;
        utility.RevertNoiseAmplModifiers(1);
        Step(20);
        Assert.Equal(0, camera.Noise);
    }

    sealed class Thing : PoolableItem
    {
        public int Inits { get; private set; }
        public override void Init() => Inits++;
    }

    /// <summary>
    /// The pool is made for two, yet a third request gets a new item, and each is set up once and
    /// added to the scene. Dispatching a twice must put it back once: the next requests give a,
    /// then b, and then something other than a.
    /// </summary>
    [Fact]
    public void A_pool_hands_nothing_out_twice()
    {
        var scene = Open();
        var pool = new PoolUtility(2, () => new Thing(), scene);
        var (a, b, c) = (pool.GetFromPool<Thing>(), pool.GetFromPool<Thing>(), pool.GetFromPool<Thing>());
        Assert.Equal((1, 1, 1, 3), (a.Inits, b.Inits, c.Inits, scene.Children.Count));
        a.Dispatch();
        a.Dispatch();
        b.Dispatch();
        Assert.Same(a, pool.GetFromPool());
        Assert.Same(b, pool.GetFromPool());
        Assert.NotSame(a, pool.GetFromPool());
    }

    /// <summary>
    /// 3700 seconds are 1h 1min and 3600 are 1h 0min. The last case has nothing to run down, yet it
    /// too must not arrive in the first step and must arrive exactly once later.
    /// </summary>
    [Theory]
    [InlineData(3700, 3600), InlineData(3601, 3600), InlineData(3600, 3600)]
    public void A_time_that_runs_down_arrives_once(int from, int to)
    {
        var view = new PlayView();
        Game.Stage.Show(view);
        int arrived = 0;
        Game.Stage.Translate = key => key == "TIME_RUNNING" ? "{0}h {1}min" : key;
        view.Text.Starttimer(from, to, () => arrived++);
        Step(1);
        Assert.Equal((0, "1h"), (arrived, view.Text.Text.Split(' ')[0]));
        Step(40);
        Assert.Equal((1, "1h 0min"), (arrived, view.Text.Text));
    }

    /// <summary>
    /// Three frames take 1/64 + 1/32 + 1/64 = 1/16 of a second, so the average is 3 * 16 = 48; the
    /// mean of the three rates would be about 53. Ending a profile removes it, so a second end
    /// gives null.
    /// </summary>
    [Fact]
    public void Frame_rates_are_measured_over_a_stretch()
    {
        var measurer = new FPSMeasurerUtility(Game);
        measurer.StartProfile("hub");
        foreach (double rate in (double[])[64, 32, 64]) Game.Step(1 / rate);
        var result = measurer.EndProfile("hub")!;
        Assert.Equal((48, 32, 64, 64), ((int)result.AverageFPS, (int)Math.Round(result.MinimunFPS), (int)Math.Round(result.MaximunFPS), result.Median));
        Assert.Null(measurer.EndProfile("hub"));
    }
}
