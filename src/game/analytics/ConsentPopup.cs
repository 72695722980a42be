/*
 * Builds the modal popup that asks whether play data may be sent, and passes what the player does
 * to callbacks instead of keeping it. The switch takes its position from Data and reports changes
 * through OnStatistics, while the button only calls OnAccept.
 */
using Kestro.Ui;

namespace Kestro.Runtime.Analytics;

/// <param name="Statistics">anonymous play data may be sent</param>
public sealed record ConsentData(bool Statistics);

/// <summary>Asked once, before anything else. The game waits for the answer.</summary>
public sealed class ConsentPopup : View<ConsentData>
{
    /// <summary>
    /// The names in the link tags are what OnRead receives, so a renamed link needs its listener
    /// changed as well.
    /// </summary>
    const string Text = "We store your progress and your name so that you can play. "
        + "Read our <color=#1FA3EC><b><link=terms>terms</link></b></color> and our <color=#1FA3EC><b><link=privacy>privacy notice</link></b></color>.";

    public ConsentPopup() => (Modal, Transition) = (true, Transition.Pop);

    public Action<bool>? OnStatistics { get; set; }
    /// <summary>Called with "terms" or "privacy".</summary>
    public Action<string>? OnRead { get; set; }
    /// <summary>
    /// It carries no answer: the listener has to keep the last value from OnStatistics, or the one
    /// it put into Data if none came. Build reads this property once, so it must be set before
    /// then, whereas OnStatistics is looked up at each change.
    /// </summary>
    public Action? OnAccept { get; set; }

    protected override Element Build() => new PopupFrame("Welcome!")
    {
        Content = new Column
        {
            Gap = Theme.Space.L, AlignItems = Align.Top,
            Children =
            [
                new IconPlate("shield", 120, Theme.Well with { Radius = 60 }),
                new Label(Text, Theme.Body.Sized(19)) { Wrap = true, OnLink = OnRead },
                new Row
                {
                    Width = 428, Padding = new(16, 12), Gap = Theme.Space.M, Skin = Theme.Card,
                    Children =
                    [
                        new Column
                        {
                            Grow = 1, Children = [new Label("Help us improve the game", Theme.Strong),
                                new Label("Sends play data without your name", Theme.Small)],
                        },
                        new Toggle { Id = "statistics", OnChange = on => OnStatistics?.Invoke(on) }.Bind(toggle => toggle.IsOn = Data.Statistics),
                    ],
                },
            ],
        },
        Buttons = [new PrimaryButton("Let's go", OnAccept) { Id = "accept", Height = 76, TextSize = 32 }],
    };
}
