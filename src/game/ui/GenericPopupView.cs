using Kestro.Ui;

namespace Kestro.Runtime.Ui;

public enum GenericPopupType
{
    /// <summary>A question with a yes and a no.</summary>
    Confirm,
    /// <summary>A question about something that can't be taken back.</summary>
    ConfirmWarning,
    /// <summary>A message with one button.</summary>
    Info,
    /// <summary>A question about something that can't be taken back and isn't expected here.</summary>
    ConfirmWarningWithIcon,
}

/// <summary>What the shared popup says, and what its buttons do.</summary>
public sealed record GenericPopupViewData(GenericPopupType PopupType, Term PopupTitleText, Term PopupMessageText)
{
    /// <summary>The name of an icon.</summary>
    public string? PopupSprite { get; init; }
    public Term MainButtonText { get; init; } = "UI_GENERIC_OK_TEXT";
    public Term SecondaryButtonText { get; init; } = "UI_GENERIC_CANCEL_TEXT";
    /// <summary>Stands above everything, loaders as well.</summary>
    public bool OverrideSortingOrder { get; init; }
    public Action<GenericPopupView>? MainButtonAction { get; init; }
    /// <summary>Also run by the back key, and by a press beside the popup.</summary>
    public Action<GenericPopupView>? SecondaryButtonAction { get; init; }
    /// <summary>Follows the action of either button.</summary>
    public Action<GenericPopupView>? BaseButtonOutsideAction { get; init; }
}

/// <summary>Every question and message of the game.</summary>
public sealed class GenericPopupView : PopupView<GenericPopupViewData>
{
    public override void OnBackKey() => Press(Data.SecondaryButtonAction);

    public override void UpdateData(GenericPopupViewData data)
    {
        if (data.OverrideSortingOrder) Order = Topmost + 1;
        base.UpdateData(data);
    }

    void Press(Action<GenericPopupView>? action)
    {
        action?.Invoke(this);
        Data.BaseButtonOutsideAction?.Invoke(this);
    }

    protected override Element Build() => new PopupFrame(Data.PopupTitleText)
    {
        Content = new Column
        {
            Gap = Theme.Space.L, AlignItems = Align.Center,
            Children =
            [
                Icon is { } icon ? new Showcase(new Image(icon, 126) { Outline = Theme.White, Align = Align.Center }) { Width = 428, Height = 160 }.Swaying() : null,
                new Label(Data.PopupMessageText, Theme.Body.Sized(20)) { Id = "message", Wrap = true, Align = Align.Center },
            ],
        },
        Buttons = Data.PopupType switch
        {
            GenericPopupType.Info => [Yes()],
            GenericPopupType.Confirm => [No(), Yes()],
            _ => [No(), new DangerButton(Data.MainButtonText, () => Press(Data.MainButtonAction)) { Id = "yes" }],
        },
    };

    string? Icon => Data.PopupSprite ?? (Data.PopupType == GenericPopupType.ConfirmWarningWithIcon ? "warning-fill" : null);

    PrimaryButton Yes() => new(Data.MainButtonText, () => Press(Data.MainButtonAction)) { Id = "yes", NeedsChoice = Data.PopupType != GenericPopupType.Info };
    QuietButton No() => new(Data.SecondaryButtonText, () => Press(Data.SecondaryButtonAction)) { Id = "no" };
}
