using Kestro.Backend.Services;
using Kestro.Core;

namespace Kestro.Runtime.Ui;

/// <summary>
/// How screens ask the server: behind a loader, and if it refuses, the player is told why. Whoever asks only goes on or stays:
/// <code>if (await requests.Do(() => players.EquipGear(id))) CloseView();</code>
/// Sending again is the business of the request runner below.
/// </summary>
public sealed class Requests(UniversalLoaderViewController loader, IErrorUtility errors)
{
    /// <summary>For what changes something. False: it was refused, and the player knows.</summary>
    public async Task<bool> Do(Func<Task> request, LoaderType cover = LoaderType.Transparent) => await Ask(async () =>
    {
        await request();
        return this;
    }, cover) != null;

    /// <summary>For an answer. Null: it was refused, and the player knows.</summary>
    public async Task<T?> Ask<T>(Func<Task<T>> request, LoaderType cover = LoaderType.Transparent) where T : class?
    {
        try
        {
            return await loader.Behind(request, cover);
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            await errors.ShowError(failure);
            return null;
        }
    }

    /// <summary>For what the server needn't be asked: the player is told why it can't be.</summary>
    public Task Refuse(ResponseStatusType why, params object[] details) => errors.ShowError(why, null, details);

    // Some answers come in an envelope, which can hold a refusal.

    public async Task<bool> Do<T>(Func<Task<BackendResponse<T>>> request, LoaderType cover = LoaderType.Transparent) => await Unpack(request, cover) != null;

    public async Task<T?> Ask<T>(Func<Task<BackendResponse<T>>> request, LoaderType cover = LoaderType.Transparent) where T : class =>
        (await Unpack(request, cover))?.Result;

    async Task<BackendResponse<T>?> Unpack<T>(Func<Task<BackendResponse<T>>> request, LoaderType cover)
    {
        if (await Ask<BackendResponse<T>>(request, cover) is not { } answer) return null;
        if (answer.IsCompletedSuccessfully()) return answer;
        await errors.ShowError(answer.StatusCode);
        return null;
    }
}
