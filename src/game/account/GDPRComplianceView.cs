using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Account;

/// <param name="IsChecked">the player lets the game count how he plays; null if it never does</param>
public sealed record GDPRComplianceViewData(bool? IsChecked)
{
    /// <summary>What is counted stays on his computer.</summary>
    public bool StaysHere { get; init; } = true;
    /// <summary>Sentences with a link to a page on the web.</summary>
    public IReadOnlyList<Term> Pages { get; init; } = [];
    /// <summary>Called with the address of a page.</summary>
    public Action<string>? OnPage { get; init; }
    public Action<bool>? OnCheckChanged { get; init; }
    public Action? OnConfirmButton { get; init; }
}

/// <summary>Asked once, before anything is sent anywhere. The game waits for the answer.</summary>
public sealed class GDPRComplianceView : PopupView<GDPRComplianceViewData>
{
    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");

    protected override Element Build() => new PopupFrame(LocalizationTexts.UI_GDPR_TITLE)
    {
        Content = new Column
        {
            Gap = Theme.Space.L, AlignItems = Align.Top,
            Children =
            [
                new Showcase(new Image("shield", 146) { Outline = Theme.White, Align = Align.Center }) { Width = 428, Height = 180 }.Swaying(),
                new Label((Term)(Data.IsChecked == null ? "UI_GDPR_TEXT_ONLY" : LocalizationTexts.UI_GDPR_TEXT), Theme.Body.Sized(19)) { Id = "message", Wrap = true },
                Data.Pages.Count == 0 ? null : new Column
                {
                    Id = "pages", Gap = Theme.Space.XS, AlignItems = Align.Top,
                    Children = [.. Data.Pages.Select(page => new Label(page, Theme.Body.Sized(19)) { Wrap = true, OnLink = Data.OnPage })],
                },
                Data.IsChecked == null ? null : new Row
                {
                    Width = 428, Padding = new(16, 12), Gap = Theme.Space.M, Skin = Theme.Card,
                    Children =
                    [
                        new Column
                        {
                            Grow = 1, Children = [new Label((Term)"UI_GDPR_STATISTICS", Theme.Strong),
                                new Label((Term)(Data.StaysHere ? "UI_GDPR_STATISTICS_HINT" : "UI_GDPR_STATISTICS_SENT"), Theme.Small)],
                        },
                        new Toggle { Id = "statistics", OnChange = isChecked => Data.OnCheckChanged?.Invoke(isChecked) }.Bind(toggle => toggle.IsOn = Data.IsChecked == true),
                    ],
                },
            ],
        },
        Buttons = [new PrimaryButton("UI_GDPR_ACCEPT", () => Data.OnConfirmButton?.Invoke()) { Id = "accept" }],
    };
}
