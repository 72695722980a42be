using Kestro.Backend;
using Kestro.Backend.Services;
using Kestro.Core;

namespace Kestro.Runtime.Tutorial;

/// <summary>What lessons ask of the server has to come through: without its answer the player would wait for ever, or miss what he has earned.</summary>
public sealed class LessonRequests(IErrorUtility errors, IBackendHost host)
{
    const double ShortestPause = 3, LongestPause = 60; // seconds

    /// <summary>Sends it again until it succeeds. In between the player is told what is wrong.</summary>
    public async Task<T> Insist<T>(Func<Task<T>> request)
    {
        for (double pause = ShortestPause; ; pause = Math.Min(2 * pause, LongestPause))
            try
            {
                return await request();
            }
            catch (Exception failure) when (failure.IsFailedRequest())
            {
                await errors.ShowError(failure);
                await host.Seconds(pause);
            }
    }

    public Task Insist(Func<Task> request) => Insist(async () =>
    {
        await request();
        return true;
    });
}
