using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Ui;

namespace Kestro.Runtime.Ui;

/// <summary>Tells the player what went wrong and what to do, in the words of the term sheet.</summary>
sealed class ErrorUtility(GameLoop game, Lazy<IGameRemoteData> remoteData, ILocalizationService texts) : IErrorUtility
{
    public int AutoRetryCount => remoteData.Value.GlobalConfigsDto.NetworkSystem.AutoRetryCount;

    public async Task<bool> ShowError(ResponseStatusType statusCode, Action? mainButtonAction = null, params object[] messageParams)
    {
        string title = texts.GetTranslation(LocalizationTexts.ErrorTitle(statusCode));
        string message = new Term(LocalizationTexts.ErrorMessage(statusCode), messageParams).In(texts.GetTranslation);
        bool isLost = statusCode == ResponseStatusType.Generic_NoConnection;
        bool pressed = await Wait.For(MessagePopup.Ask(game.Stage, new(MessageKind.Info, title, message) { Icon = isLost ? "anchor" : "balance-scale", Yes = texts.GetTranslation(isLost ? "UI_TRY_AGAIN" : LocalizationTexts.UI_GENERIC_OK_TEXT) }));
        if (pressed) mainButtonAction?.Invoke();
        return pressed;
    }
}
