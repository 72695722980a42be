/*
 * Lists the backend's configuration files, fetches them into a local folder and sends them back
 * from there. With wraps List, Fetch and Send: it takes the typed name and password, trades them
 * for an administrator's token and hands that to the step. Appoint needs no token and works on the
 * embedded backend directly. The list must be read first, since Fetch and Send start from its
 * lines. CloudFilesView reports typing through actions, and its Forget empties the two fields when
 * the controller takes their contents.
 */
using Kestro.Backend.Protocol;
using Kestro.Core;
using Kestro.Runtime.App;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Developer;

/// <summary>
/// The configuration files of the running backend: they come into a folder of this computer, where any editor can change them, and go back from there. Each step
/// wants the administrator's name and password anew.
/// </summary>
public sealed class CloudFiles(ScreenServices services, IRestApiService service, BackendSettings backend, GameServer server)
    : ToolController<CloudFilesView, CloudFilesData>(services), ICommands
{
    /// <summary>
    /// Shared by Fetch and Send, which must agree on where a file lies.
    /// </summary>
    readonly string folder = Path.Combine(services.Game.Settings.Data, "configuration");
    /// <summary>
    /// The realm starts as the backend's own and stays between steps, whereas Take empties the name
    /// and the password.
    /// </summary>
    string name = "", password = "", realm = backend.RealmId;
    IReadOnlyList<Base> files = [];

    [Command("reads and changes the configuration of the running backend")]
    public void ShowCloudFiles() => Open(() => new(files, realm, Status, IsBusy)
    {
        OnName = text => name = text, OnPassword = text => password = text, OnRealm = text => realm = text,
        OnList = () => Do("Asking...", () => With(List)), OnFetch = file => Do($"Fetching {file.data.fname}...", () => With(token => Fetch(file, token))),
        OnSend = file => Do($"Sending {file.data.fname}...", () => With(token => Send(file, token))),
        OnAppoint = server.Embedded == null ? null : () => Do("Appointing...", Appoint), OnClose = CloseView,
    });

    /// <summary>The name and the password are forgotten before the answer is there.</summary>
    async Task<string> With(Func<string, Task<string>> work)
    {
        // Runs before the first await, so the name and password are gone from the form even when
        // signing in fails.
        var (user, secret) = Take();
        // A null answer means that no token was given; the work is then not started.
        return await service.GetAuthAdminToken(user, secret) is { } token ? await work(token.access_token) : "Nobody of this name and password is an administrator here.";
    }

    (string Name, string Password) Take()
    {
        // Copied first, as the next statement overwrites both fields.
        var taken = (name, password);
        (name, password) = ("", "");
        // The view holds its own copy of the typed text, so it has to be emptied too; without an
        // open view there is nothing to empty.
        View?.Forget();
        return taken;
    }

    async Task<string> List(string token)
    {
        // Replaces the whole list, so files and versions always stem from one answer.
        files = (await service.GetGameBaseCloudDataList(realm, token)).@base;
        return $"{files.Count} files. Version 0 is the designers' own.";
    }

    async Task<string> Fetch(Base file, string token)
    {
        // Comes before the request, so an unusable name throws before anything is fetched.
        // "shop_items" becomes shop_items.json in the folder, while "../x" is refused for its
        // leading dot and its slash.
        string path = PathOf(file);
        // The contents travel as Base64 and are written as raw bytes, so no text encoding alters
        // them.
        byte[] content = Convert.FromBase64String((await service.GetGameBaseCloudDataFile($"{file.sid}", realm, token)).data);
        // Does nothing when the folder exists; without it the first fetch on a computer would
        // fail.
        Directory.CreateDirectory(folder);
        // Overwrites an earlier copy, including changes made to it that weren't sent.
        File.WriteAllBytes(path, content);
        return $"It lies in {path}";
    }

    async Task<string> Send(Base file, string token)
    {
        string path = PathOf(file);
        // Checked before the upload, so a file that was never fetched leaves the backend
        // untouched.
        if (!File.Exists(path)) return $"There is no {path}: fetch it first.";
        var answer = await service.UpdateGameBaseCloudData(file.data.fname, Convert.ToBase64String(File.ReadAllBytes(path)), realm, token);
        // Uses the same token to read the list again, so the line shows the new version without
        // another sign-in.
        await List(token);
        return $"{file.data.fname} holds now, as version {answer.version}.";
    }

    /// <summary>For the backend that this program brings along. One elsewhere has a command for it.</summary>
    async Task<string> Appoint()
    {
        // Taken before the check, so even a refused attempt leaves the fields empty.
        var (user, secret) = Take();
        if (user == "" || secret == "") return "An administrator has a name and a password.";
        // The ! relies on OnAppoint being null where there is no embedded backend, which also
        // hides the button.
        await server.Embedded!.SetAdministrator(user, secret);
        return $"{user} is an administrator of this program's own backend.";
    }

    /// <summary>A name from elsewhere leads nowhere else.</summary>
    string PathOf(Base file) => file.data.fname is { Length: > 0 } known && known.All(sign => char.IsAsciiLetterOrDigit(sign) || sign is '_' or '-' or '.') && known[0] != '.'
        ? Path.Combine(folder, $"{known}.json")
        : throw new FormatException($"'{file.data.fname}' can't be a file's name.");
}

public sealed record CloudFilesData(IReadOnlyList<Base> Files, string Realm, string Status, bool IsBusy)
{
    public required Action<string> OnName { get; init; }
    public required Action<string> OnPassword { get; init; }
    public required Action<string> OnRealm { get; init; }
    public required Action OnList { get; init; }
    public required Action<Base> OnFetch { get; init; }
    public required Action<Base> OnSend { get; init; }
    /// <summary>Null where administrators are made elsewhere.</summary>
    public Action? OnAppoint { get; init; }
    public required Action OnClose { get; init; }
}

public sealed class CloudFilesView : PopupView<CloudFilesData>
{
    public override void OnBackKey() => Data.OnClose();

    /// <summary>Nothing is left of who has typed.</summary>
    public void Forget()
    {
        // These ids must match those given to the fields in Build; one that isn't found is passed
        // over silently.
        foreach (string id in (string[])["name", "password"]) if (Find(id) is TextField field) field.Text = "";
    }

    protected override Element Build() => new PopupFrame("Cloud files", OnBackKey)
    {
        Content = new Column
        {
            Gap = Theme.Space.S,
            Children =
            [
                ToolForm.Pair(
                    ToolForm.Field("name", "Administrator", "", text => Data.OnName(text), longest: 100),
                    ToolForm.Field("password", "Password, for each step", "", text => Data.OnPassword(text), longest: 100, isPassword: true)),
                ToolForm.Field("realm", "Realm", Data.Realm, text => Data.OnRealm(text), longest: 100),
                new ScrollView
                {
                    Height = 370, Margin = new(0, 8, 0, 0),
                    Content = new Column { Id = "files", Gap = 6 }.Each(() => Data.Files, Line),
                },
                ToolForm.Status(() => Data.Status, lines: 5),
            ],
        },
        Buttons =
        [
            new SecondaryButton("Appoint", () => Data.OnAppoint?.Invoke()) { Id = "appoint" }
                .Bind(button => (button.Visible, button.Enabled) = (Data.OnAppoint != null, !Data.IsBusy)),
            new PrimaryButton("List", () => Data.OnList()) { Id = "list" }.Bind(button => button.Enabled = !Data.IsBusy),
        ],
    };

    /// <summary>
    /// Shows one file with its two buttons. The lambdas keep this file, so a tap acts on the line
    /// it belongs to, and the file's name in the ids tells the buttons of different lines apart.
    /// </summary>
    Row Line(Base file) => new()
    {
        Skin = Theme.Card, Padding = new(12, 6), Gap = 6,
        Children =
        [
            new Column
            {
                Grow = 1,
                Children = [new Label(file.data.fname, Theme.Strong.Sized(16)) { Markup = false }, new Label($"Version {file.version}", Theme.Tiny)],
            },
            Small($"fetch-{file.data.fname}", "Fetch", () => Data.OnFetch(file)), Small($"send-{file.data.fname}", "Send", () => Data.OnSend(file)),
        ],
    };

    static QuietButton Small(string id, string text, Action onTap) => new(text, onTap) { Id = id, MinWidth = 74, Height = 46, Padding = new(10, 0), TextSize = 17 };
}
