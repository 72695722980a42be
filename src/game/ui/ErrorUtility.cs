using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.App;
using Kestro.Runtime.Services;
using Kestro.Ui;

namespace Kestro.Runtime.Ui;

/// <summary>Tells the player what went wrong and what to do, in the words of the term sheet. Nothing covers it, loaders neither.</summary>
sealed class ErrorUtility(
    GenericPopupViewController popups, Lazy<IGameRemoteData> remoteData, Lazy<GameReloader> reloader, ILocalizationService texts) : IErrorUtility
{
    const int RetriesWithoutSettings = 2;

    public int AutoRetryCount => remoteData.Value.GlobalConfigsDto?.NetworkSystem?.AutoRetryCount ?? RetriesWithoutSettings;

    /// <summary>While it is set nobody is troubled with what can be done without.</summary>
    public bool IsQuiet { get; set; }

    public async Task<bool> ShowError(ResponseStatusType statusCode, Action? mainButtonAction = null, params object[] messageParams)
    {
        if (IsQuiet) return false;
        string title = texts.GetTranslation(LocalizationTexts.ErrorTitle(statusCode));
        string message = new Term(LocalizationTexts.ErrorMessage(statusCode), messageParams).In(texts.GetTranslation);
        bool isLost = statusCode == ResponseStatusType.Generic_NoConnection;
        bool pressed = await popups.Ask(new(GenericPopupType.Info, title, message)
        {
            PopupSprite = isLost ? "anchor" : "knot", OverrideSortingOrder = true,
            MainButtonText = texts.GetTranslation(isLost ? "UI_TRY_AGAIN" : LocalizationTexts.UI_GENERIC_OK_TEXT),
        });
        if (pressed) mainButtonAction?.Invoke();
        if (statusCode == ResponseStatusType.Unauthorized) reloader.Value.ReloadWholeGame(); // only a new start signs in again
        return pressed;
    }
}
