using System.Globalization;
using System.Text;
using Kestro.Core;
using Kestro.Engine;

namespace Kestro.Runtime.Services;

/// <summary>Every text of the game by its key, in the language of the moment.</summary>
public interface ILocalizationService
{
    /// <summary>After new terms and after a change of language: records that carry finished texts are to be made anew. Terms follow by themselves.</summary>
    event Action? OnUpdateLocalization;

    string CurrentLanguageCode { get; }
    bool IsReady { get; }

    /// <summary>Every key.</summary>
    List<string> GetAllTranslations();
    List<string> GetAllLanguagesCode();

    /// <summary>What the language calls itself; its code as long as nobody has written that.</summary>
    string NameOf(string code);

    /// <summary>False if there is no such language.</summary>
    bool ChangeLanguageCode(string code);

    /// <summary>The key itself if there is no text for it.</summary>
    string GetTranslation(string key);

    /// <summary>Reads the built-in terms and puts the latest sheet from the content server over them.</summary>
    Task Initialize();
}

public sealed class LocalizationService : ILocalizationService
{
    const string LanguageKey = "Language";

    readonly GameLoop game;
    readonly ContentServer server;
    readonly TermSheet terms;
    string language = "";

    /// <summary>The built-in texts are there from the first moment: a loading screen needs some, too.</summary>
    public LocalizationService(GameLoop game, ContentServer server)
    {
        (this.game, this.server) = (game, server);
        terms = new TermSheet(File.ReadAllText(server.BuiltInTerms));
        ChooseLanguage();
        Speak();
    }

    public event Action? OnUpdateLocalization;

    /// <summary>The sheet that was downloaded last. It serves when there is no connection.</summary>
    string StoredSheet => Path.Combine(game.Settings.Data, "localization_dynamic.csv");

    public bool IsReady { get; private set; }
    public string CurrentLanguageCode => language;

    public List<string> GetAllTranslations() => [.. terms.Keys];
    public List<string> GetAllLanguagesCode() => [.. terms.Languages];
    public string NameOf(string code) => terms.FindIn(code, "SETTINGS_LANGUAGE_NAME") ?? code;
    public string GetTranslation(string key) => terms.Find(key, language) ?? key;

    public bool ChangeLanguageCode(string code)
    {
        if (terms.Languages.Find(known => known.Equals(code, StringComparison.OrdinalIgnoreCase)) is not { } wanted) return false;
        language = wanted;
        game.Store.Set(LanguageKey, wanted);
        Log($"Set the language to: {code}");
        Tell();
        return true;
    }

    public async Task Initialize()
    {
        IsReady = true;
        if (server.DymanicLocalizationLink != "")
        {
            await Download();
            if (File.Exists(StoredSheet)) MergeStored();
            ChooseLanguage();
        }
        Tell();
    }

    /// <summary>The player's, else the system's, else English. Who speaks Brazilian reads Portuguese.</summary>
    void ChooseLanguage()
    {
        string wanted = game.Store.Get(LanguageKey, game.Platform.Language);
        language = terms.Languages.Find(code => code == wanted) ?? terms.Languages.Find(code => code.Split('-')[0] == wanted.Split('-')[0])
            ?? terms.Languages.Find(code => code == LanguageCode.English) ?? terms.Languages[0];
    }

    /// <summary>From now on texts and numbers are those of the language. Only what is written for machines says <see cref="CultureInfo.InvariantCulture"/>.</summary>
    void Speak()
    {
        CultureInfo.DefaultThreadCurrentCulture = WrittenNumbers.Like(GetTranslation("NUMBERS"));
        game.Stage.Translate = GetTranslation;
    }

    void Tell()
    {
        Speak();
        game.Log.Tell(OnUpdateLocalization, listener => listener());
    }

    /// <summary>A sheet takes the place of the stored one only after it was read: a broken one costs nothing.</summary>
    async Task Download()
    {
        Log($"Downloading file: {server.DymanicLocalizationLink}");
        try
        {
            string sheet = Encoding.UTF8.GetString(await server.Http.GetByteArrayAsync(server.DymanicLocalizationLink)); // whatever the server calls it
            _ = new TermSheet(sheet);
            Directory.CreateDirectory(game.Settings.Data);
            File.WriteAllText(StoredSheet + ".new", sheet);
            File.Move(StoredSheet + ".new", StoredSheet, overwrite: true);
        }
        catch (Exception failure) when (failure is HttpRequestException or OperationCanceledException or IOException or UnauthorizedAccessException or FormatException)
        {
            game.Log.Warn($"[LocalizationService] Failed to download file. Error: {failure.Message}");
        }
    }

    void MergeStored()
    {
        try
        {
            terms.Merge(new(File.ReadAllText(StoredSheet)));
            Log($"Localization file {StoredSheet} loaded!");
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or FormatException)
        {
            game.Log.Warn($"[LocalizationService] Error loading {StoredSheet}; Error: {failure.Message}");
            Log("Using localization built");
        }
    }

    void Log(string message) => game.Log.Info("[LocalizationService] " + message);
}
