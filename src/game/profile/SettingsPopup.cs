/*
 * Lays out the settings popup from a SettingsData: a card of switches, a card for the account,
 * link buttons and a footer with the player's id. Elements read Data inside their Bind callbacks,
 * so texts, tints and visibility follow whatever Data holds at that time. Presses leave through
 * Setting.Switch or the Action properties, and nothing here changes Data itself. Whoever opens the
 * popup sets those actions and supplies new Data after a change.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>Something that is on or off, and what a press on it does.</summary>
public sealed record Setting(bool IsOn, Action<bool> Switch);

/// <param name="Expert">steers the rod himself</param>
public sealed record SettingsData(Setting Music, Setting Sound, Setting Expert)
{
    /// <summary>Null where there is no motor.</summary>
    public Setting? Vibration { get; init; }
    /// <summary>Null where the game always fills the screen.</summary>
    public Setting? FullScreen { get; init; }
    /// <summary>"low", "medium" or "high"</summary>
    public string Quality { get; init; } = "medium";
    /// <summary>What the languages call themselves. With a single one there is nothing to choose.</summary>
    public IReadOnlyList<string> Languages { get; init; } = [];
    /// <summary>The place of the one that is read now.</summary>
    public int Language { get; init; }
    /// <summary>The game may count how he plays; null if it never does.</summary>
    public Setting? Statistics { get; init; }
    /// <summary>Expert mode was never looked at: its info button calls for attention.</summary>
    public bool ExpertIsNew { get; init; }
    public IReadOnlyList<SignIn> SignIns { get; init; } = [];
    /// <summary>Of "achievements", "support", "credits", "terms", "privacy" and "delete" those that lead somewhere.</summary>
    public IReadOnlyList<string> Links { get; init; } = [];
    public string PlayerId { get; init; } = "";
    public string Version { get; init; } = "";
}

/// <summary>Switches first, then the account, then everything that is hardly ever needed.</summary>
public sealed class SettingsPopup : PopupView<SettingsData>
{
    /// <summary>
    /// How long the footer says that the id was copied before ShowId brings the id back.
    /// </summary>
    const float CopiedSeconds = 3;

    /// <summary>
    /// The order here is the order on screen. Privacy and delete are left out because Footer shows
    /// them as plain text buttons.
    /// </summary>
    static readonly (string Id, string Sign, string Name)[] Cards =
        [("achievements", "medal-fill", "SETTINGS_ACHIEVEMENTS"), ("support", "headset-fill", "SETTINGS_HELP"), ("credits", "heart-fill", "SETTINGS_CREDITS"),
            ("terms", "file-text-fill", "SETTINGS_TERMS")];

    /// <summary>
    /// Kept in a field, since OnBackKey has to ask whether the list is open.
    /// </summary>
    readonly DropDownController languages = new()
    {
        Id = "language", Width = 190, Height = 44, Skin = Theme.WhiteButton with { Radius = 14, Lip = 3 }, Padding = new(14, 0, 10, 3),
    };
    /// <summary>
    /// Filled by Out while Footer is built. ShowId and CopyId write to it, so neither may run
    /// before that.
    /// </summary>
    Label id = null!;

    public Action? OnBackButton { get; set; }
    public Action<string>? OnQuality { get; set; }
    /// <summary>Called with the place of the language.</summary>
    public Action<int>? OnLanguage { get; set; }
    public Action? OnExpertInfo { get; set; }
    public Action<SignIn>? OnSignIn { get; set; }
    /// <summary>Called with one of the links.</summary>
    public Action<string>? OnOpen { get; set; }
    public Action? OnCopyId { get; set; }

    /// <summary>
    /// Goes back one layer at a time: with the language list open the first press only closes the
    /// list, and the next one reaches OnBackButton. Build hands the same method to the frame, which
    /// therefore follows the same rule.
    /// </summary>
    public override void OnBackKey()
    {
        if (languages.IsOpen) languages.Close();
        else OnBackButton?.Invoke();
    }

    protected override Element Build() => new PopupFrame("MM_SETTINGS", OnBackKey)
    {
        Content = new Column { Gap = Theme.Space.M, Children = [Switches(), Account(), Links(), Footer()] },
        Buttons = [],
    };

    Column Switches() => new()
    {
        Padding = new(16, 6), Skin = Theme.Card,
        Children =
        [
            Language(),
            Switch("music", "music-notes-fill", "SETTINGS_MUSIC", () => Data.Music),
            Switch("sound", "speaker-high-fill", "SETTINGS_SOUND", () => Data.Sound),
            Switch("vibration", "vibrate-fill", "SETTINGS_VIBRATION", () => Data.Vibration),
            Quality(),
            Switch("fullScreen", "arrows-out-bold", "SETTINGS_FULL_SCREEN", () => Data.FullScreen),
            Switch("expert", "sliders-horizontal-fill", "SETTINGS_EXPERT", () => Data.Expert,
                new Panel
                {
                    Width = 46, Height = 46,
                    Children =
                    [
                        new RoundButton("question-bold", () => OnExpertInfo?.Invoke(), 42, Theme.WhiteButton) { Id = "expertInfo", Align = Align.Center },
                        new Badge("!") { Align = Align.TopRight, Margin = new(0, -8, -8, 0) }.Bind(badge => badge.Visible = Data.ExpertIsNew),
                    ],
                }),
            Switch("statistics", "gauge-fill", "UI_GDPR_STATISTICS", () => Data.Statistics),
        ],
    };

    /// <summary>
    /// An entry of rest may be null: Switch passes its extra on unchecked, and a row without one
    /// simply has nothing there.
    /// </summary>
    static Row Line(string sign, Term name, params Element?[] rest) => new()
    {
        Height = 52, Gap = Theme.Space.M,
        Children = [new Image(sign, 28) { Tint = Theme.Sky }, new Label(name, Theme.Strong.Sized(18)) { Grow = 1 }, .. rest],
    };

    /// <summary>
    /// Takes a function instead of a Setting, so that the toggle, the press and the visibility each
    /// read the Data of that moment and not the one the row was built with. A null setting hides
    /// the row and reads as off. A press only calls Setting.Switch; the kept state has to come back
    /// through new Data.
    /// </summary>
    static Row Switch(string name, string sign, Term title, Func<Setting?> setting, Element? extra = null) =>
        Line(sign, title, extra, new Toggle { Id = name, OnChange = on => setting()?.Switch(on) }.Bind(toggle => toggle.IsOn = setting() is { IsOn: true }))
            .Bind(row => row.Visible = setting() != null);

    /// <summary>
    /// The tabs use the same three words as SettingsData.Quality, from which Selected is set, and
    /// OnQuality gets the chosen one unchanged. Another level needs a tab here too.
    /// </summary>
    Row Quality() => Line("monitor-play-fill", "SETTINGS_QUALITY",
        new TabStrip(new("low", "SETTINGS_LOW"), new("medium", "SETTINGS_MEDIUM"), new("high", "SETTINGS_HIGH"))
        {
            Id = "quality", Width = 222, Height = 42, OnSelect = chosen => OnQuality?.Invoke(chosen),
        }.Bind(tabs => tabs.Selected = Data.Quality));

    Row Language()
    {
        // The choice is a position in Data.Languages, because the options are made from that list
        // in its own order.
        languages.OnChange = chosen => OnLanguage?.Invoke(chosen);
        // Options and value are set together, so that the position belongs to the list it is used
        // with: with three languages, Language = 2 marks the last.
        languages.Bind(list => (list.Options, list.Value) = ([.. Data.Languages.Select(name => new DropDownOption(name))], Data.Language));
        // What the closed list shows. ElementAtOrDefault gives null, and so an empty text, for a
        // position outside the list, such as the -1 of a language that wasn't found.
        languages.Child = new Row
        {
            Gap = Theme.Space.S,
            Children =
            [
                new Label(Theme.Strong.Sized(18)) { Grow = 1 }.Bind(label => label.Text = Data.Languages.ElementAtOrDefault(Data.Language) ?? ""),
                new Image("caret-down-bold", 20) { Tint = Theme.Ink },
            ],
        };
        // The row is built even for one language and only hidden, so it can appear once Data
        // brings a second.
        return Line("globe", "SETTINGS_LANGUAGE", languages).Bind(row => row.Visible = Data.Languages.Count > 1);
    }

    /// <summary>
    /// Each way to sign in has one button with two roles: white with the offer to sign out when it
    /// is in use, blue with its own name when it isn't. Both call OnSignIn with the same kind of
    /// argument, so the receiver must look at the SignIn to tell them apart. Without a way to sign
    /// in the whole card is hidden.
    /// </summary>
    Column Account() => new Column
    {
        Padding = 14, Gap = 10, Skin = Theme.GoldCard,
        Children =
        [
            new Row
            {
                Gap = Theme.Space.S,
                Children =
                [
                    new Image("shield-check-fill", 26).Bind(sign => sign.Tint = IsSafe ? Theme.Green : Theme.Coral),
                    new Label(Theme.Strong).Bind(label => label.Term = IsSafe ? "SETTINGS_SAFE" : "SETTINGS_NOT_SAFE"),
                ],
            },
            new Row { Gap = 10 }.Each(() => Data.SignIns,
                way => new SecondaryButton(way.IsSignedIn ? "SETTINGS_SIGN_OUT" : way.Name, () => OnSignIn?.Invoke(way))
            {
                Id = $"signIn-{way.Id}", Grow = 1, Height = 58, TextSize = 20, Icon = way.Sign, IconTint = way.IsSignedIn ? Theme.Ink : Theme.White, Padding = new(10, 0),
                Look = way.IsSignedIn ? Theme.WhiteButton : Theme.BlueButton,
            }),
        ],
    }.Bind(card => card.Visible = Data.SignIns.Count > 0);

    /// <summary>
    /// A single way in use is enough: with two ways and one of them signed in, the shield turns
    /// green. An empty list gives false, but then the card isn't visible.
    /// </summary>
    bool IsSafe => Data.SignIns.Any(way => way.IsSignedIn);

    /// <summary>
    /// Data.Links only decides which cards appear; their order comes from Cards. Chunk puts two in
    /// a row: all four make two rows, and without terms the credits stand alone in the second.
    /// </summary>
    Column Links() => new Column { Gap = 10 }.Each(() => Cards.Where(card => Data.Links.Contains(card.Id)).Chunk(2), pair => new Row
    {
        Gap = 10, Height = 54, AlignItems = Align.Fill, Children = [.. pair.Select(card => Link(card.Id, card.Sign, card.Name))],
    });

    /// <summary>
    /// The link's id also names the button, and it is the very string that OnOpen receives.
    /// </summary>
    Button Link(string link, string sign, Term name) => new(() => OnOpen?.Invoke(link))
    {
        Id = link, Grow = 1, Skin = Theme.WhiteButton with { Radius = 16, Lip = 4 }, Padding = new(14, 0, 10, 4),
        Child = new Row { Gap = 10, Children = [new Image(sign, 24) { Tint = Theme.Sky }, new Label(name, Theme.Strong)] },
    };

    Column Footer() => new()
    {
        AlignItems = Align.Top,
        Children =
        [
            new Button(CopyId)
            {
                Id = "copy", Height = 30,
                Child = new Row
                {
                    Gap = 6,
                    Children = [new Label(Theme.Small).Out(out id).Bind(_ => ShowId()), new Image("copy-fill", 20) { Tint = Theme.InkSoft }],
                },
            },
            new Row { Gap = Theme.Space.L }.Each(() => Data.Links.Where(link => link is "privacy" or "delete"), link => new Button(() => OnOpen?.Invoke(link))
            {
                Id = link, Height = 30,
                Child = new Label(link == "privacy" ? "SETTINGS_PRIVACY" : (Term)"SETTINGS_DELETE", Theme.Strong.Sized(16)) { Color = link == "privacy" ? Theme.Sky : Theme.Red },
            }),
        ],
    };

    /// <summary>
    /// Player id and version go in as parameters of the term, in this order, so a translation has
    /// to expect them that way.
    /// </summary>
    void ShowId() => id.Term = new("SETTINGS_FOOTER", Data.PlayerId, Data.Version);

    void CopyId()
    {
        // The listener does the copying; what follows only changes the text of the label.
        OnCopyId?.Invoke();
        id.Term = "UI_COPIED_TEXT";
        // The animation draws nothing and serves as a timer whose end restores the id. The label's
        // Bind also calls ShowId, so new Data in the meantime can bring the id back sooner.
        id.Animate("copied", CopiedSeconds, _ => { }).Then(ShowId);
    }
}
