using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Account;

public sealed record GDPRComplianceViewData(bool IsChecked)
{
    public Action<bool>? OnCheckChanged { get; init; }
    public Action? OnConfirmButton { get; init; }
}

/// <summary>Asked once, before anything is sent anywhere. The game waits for the answer.</summary>
public sealed class GDPRComplianceView : UIPrefabView<GDPRComplianceViewData>
{
    public GDPRComplianceView() => (Modal, Transition) = (true, Transition.Pop);

    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");

    protected override Element Build() => new PopupFrame(LocalizationTexts.UI_GDPR_TITLE)
    {
        Content = new Column
        {
            Gap = Theme.Space.L, AlignItems = Align.Top,
            Children =
            [
                new Showcase(new Image("shield", 146) { Outline = Theme.White, Align = Align.Center }) { Width = 428, Height = 180 }.Swaying(),
                new Label((Term)LocalizationTexts.UI_GDPR_TEXT, Theme.Body.Sized(19)) { Id = "message", Wrap = true },
                new Row
                {
                    Width = 428, Padding = new(16, 12), Gap = Theme.Space.M, Skin = Theme.Card,
                    Children =
                    [
                        new Column
                        {
                            Grow = 1, Children = [new Label((Term)"UI_GDPR_STATISTICS", Theme.Strong),
                                new Label((Term)"UI_GDPR_STATISTICS_HINT", Theme.Small)],
                        },
                        new Toggle { Id = "statistics", OnChange = isChecked => Data.OnCheckChanged?.Invoke(isChecked) }.Bind(toggle => toggle.IsOn = Data.IsChecked),
                    ],
                },
            ],
        },
        Buttons = [new PrimaryButton("UI_GDPR_ACCEPT", () => Data.OnConfirmButton?.Invoke()) { Id = "accept" }],
    };
}
