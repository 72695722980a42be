using Kestro.Ui;

namespace Kestro.Runtime.Profile;

public sealed record SettingsData(bool Music, bool Sound, bool Vibration, bool Expert)
{
    /// <summary>False where the device can't.</summary>
    public bool CanVibrate { get; init; } = true;
    /// <summary>Expert mode was never looked at: its info button calls for attention.</summary>
    public bool ExpertIsNew { get; init; }
    public IReadOnlyList<SignIn> SignIns { get; init; } = [];
    public string PlayerId { get; init; } = "";
    public string Version { get; init; } = "";
}

/// <summary>Switches first, then the account, then everything that is hardly ever needed.</summary>
public sealed class SettingsPopup : View<SettingsData>
{
    public SettingsPopup() => (Modal, Transition, OnBack) = (true, Transition.Pop, () => Stage?.Hide(this));

    /// <summary>Called with "music", "sound", "vibration" or "expert" and the new state.</summary>
    public Action<string, bool>? OnSwitch { get; set; }
    public Action? OnExpertInfo { get; set; }
    public Action<SignIn>? OnSignIn { get; set; }
    /// <summary>Called with "achievements", "support", "credits", "terms", "privacy" or "delete".</summary>
    public Action<string>? OnOpen { get; set; }
    public Action? OnCopyId { get; set; }

    protected override Element Build() => new PopupFrame("Settings", OnBack)
    {
        Content = new Column { Gap = Theme.Space.M, Children = [Switches(), Account(), Links(), Footer()] },
        Buttons = [],
    };

    Column Switches() => new()
    {
        Padding = new(16, 6), Skin = Theme.Card,
        Children =
        [
            Switch("music", "music-notes-fill", "Music", () => Data.Music),
            Switch("sound", "speaker-high-fill", "Sounds", () => Data.Sound),
            Switch("vibration", "vibrate-fill", "Vibration", () => Data.Vibration).Bind(row => row.Enabled = Data.CanVibrate),
            Switch("expert", "sliders-horizontal-fill", "Expert mode", () => Data.Expert,
                new Panel
                {
                    Width = 46, Height = 46,
                    Children =
                    [
                        new RoundButton("question-bold", OnExpertInfo, 42, Theme.WhiteButton) { Id = "expertInfo", Align = Align.Center },
                        new Badge("!") { Align = Align.TopRight, Margin = new(0, -8, -8, 0) }.Bind(badge => badge.Visible = Data.ExpertIsNew),
                    ],
                }),
        ],
    };

    Row Switch(string id, string sign, string name, Func<bool> isOn, Element? extra = null) => new()
    {
        Height = 56, Gap = Theme.Space.M,
        Children =
        [
            new Image(sign, 30) { Tint = Theme.Sky }, new Label(name, Theme.Strong.Sized(19)), extra, new Spacer(),
            new Toggle { Id = id, OnChange = on => OnSwitch?.Invoke(id, on) }.Bind(toggle => toggle.IsOn = isOn()),
        ],
    };

    Column Account() => new()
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
                    new Label(Theme.Strong).Bind(label => label.Text = IsSafe ? "Your progress is safe" : "Sign in to keep your progress"),
                ],
            },
            new Row { Gap = 10 }.Each(() => Data.SignIns,
                way => new SecondaryButton(way.IsSignedIn ? "Sign out" : way.Name, () => OnSignIn?.Invoke(way))
            {
                Id = $"signIn-{way.Id}", Grow = 1, Height = 58, TextSize = 20, Icon = way.Sign, IconTint = Theme.White, Padding = new(10, 0),
                Look = way.IsSignedIn ? Theme.WhiteButton : Theme.BlueButton,
            }),
        ],
    };

    bool IsSafe => Data.SignIns.Any(way => way.IsSignedIn);

    Grid Links() => new()
    {
        Columns = 2, Gap = 10, CellHeight = 54,
        Children = [Link("achievements", "medal-fill", "Achievements"), Link("support", "headset-fill", "Help"),
            Link("credits", "heart-fill", "Credits"), Link("terms", "file-text-fill", "Terms")],
    };

    Button Link(string id, string sign, string name) => new(() => OnOpen?.Invoke(id))
    {
        Id = id, Skin = Theme.WhiteButton with { Radius = 16, Lip = 4 }, Padding = new(14, 0, 10, 4),
        Child = new Row { Gap = 10, Children = [new Image(sign, 24) { Tint = Theme.Sky }, new Label(name, Theme.Strong)] },
    };

    Column Footer() => new()
    {
        AlignItems = Align.Top,
        Children =
        [
            new Button(OnCopyId)
            {
                Id = "copy", Height = 30,
                Child = new Row
                {
                    Gap = 6,
                    Children = [new Label(Theme.Small).Bind(label => label.Text = $"Player {Data.PlayerId}  ·  Version {Data.Version}"),
                        new Image("copy-fill", 20) { Tint = Theme.InkSoft }],
                },
            },
            new Label("<link=privacy><color=#1FA3EC>Privacy</color></link>   ·   <link=delete><color=#E8434A>Delete account</color></link>",
                Theme.Strong.Sized(16))
            {
                OnLink = id => OnOpen?.Invoke(id),
            },
        ],
    };
}
