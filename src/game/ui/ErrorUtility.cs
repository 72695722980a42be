using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;

namespace Kestro.Runtime.Ui;

/// <summary>Tells the player what went wrong, in the words of the term sheet.</summary>
sealed class ErrorUtility(GameLoop game, Lazy<IGameRemoteData> remoteData) : IErrorUtility
{
    public int AutoRetryCount => remoteData.Value.GlobalConfigsDto.NetworkSystem.AutoRetryCount;

    public async Task<bool> ShowError(ResponseStatusType statusCode, Action? mainButtonAction = null, params object[] messageParams)
    {
        bool pressed = await Wait.For(MessagePopup.Ask(game.Stage, new(MessageKind.Info, $"ERROR_{(int)statusCode}_TITLE", $"ERROR_{(int)statusCode}_MESSAGE")));
        if (pressed) mainButtonAction?.Invoke();
        return pressed;
    }
}
