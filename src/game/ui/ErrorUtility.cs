using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Ui;

namespace Kestro.Runtime.Ui;

/// <summary>Begins the whole game anew, as when another player has signed in.</summary>
public interface IGameReloader
{
    void ReloadWholeGame();
}

/// <summary>Where this computer keeps the progress.</summary>
public interface IProgressPlace
{
    /// <summary>Its folder, if the disk is full; null if there is room, or if the progress is kept elsewhere.</summary>
    string? FullFolder { get; }
}

/// <summary>Tells the player what went wrong and what to do, in the words of the term sheet. Nothing covers it, loaders neither.</summary>
sealed class ErrorUtility(
    GenericPopupViewController popups, Lazy<IGameRemoteData> remoteData, Lazy<IGameReloader> reloader, IProgressPlace progress) : IErrorUtility
{
    const int RetriesWithoutSettings = 2;

    public int AutoRetryCount => remoteData.Value.GlobalConfigsDto?.NetworkSystem?.AutoRetryCount ?? RetriesWithoutSettings;

    /// <summary>All that a dead line keeps from the player is one question to him.</summary>
    Task<bool>? deadLine;

    /// <summary>While it is set nobody is troubled with what can be done without.</summary>
    public bool IsQuiet { get; set; }

    public async Task<bool> ShowError(ResponseStatusType statusCode, Action? mainButtonAction = null, params object[] messageParams)
    {
        if (IsQuiet) return false;
        bool isLost = statusCode == ResponseStatusType.Generic_NoConnection;
        var (title, message) = (LocalizationTexts.ErrorTitle(statusCode), new Term(LocalizationTexts.ErrorMessage(statusCode), messageParams));
        // Trying again in a moment won't help, and nobody but the player can make room.
        if (statusCode == ResponseStatusType.Internal_Server_Error && progress.FullFolder is { } folder)
            (title, message) = ("BOOT_STORAGE_NOROOM_TITLE", new("BOOT_STORAGE_NOROOM_DESC", folder));
        var asked = isLost && deadLine is { IsCompleted: false } ? deadLine
            : popups.Ask(new(GenericPopupType.Info, title, message)
        {
            PopupSprite = isLost ? "anchor" : "knot", OverrideSortingOrder = true,
            MainButtonText = isLost ? "UI_TRY_AGAIN" : LocalizationTexts.UI_GENERIC_OK_TEXT,
        });
        if (isLost) deadLine = asked;
        bool pressed = await asked;
        if (pressed) mainButtonAction?.Invoke();
        if (statusCode == ResponseStatusType.Unauthorized) reloader.Value.ReloadWholeGame(); // only a new start signs in again
        return pressed;
    }
}
