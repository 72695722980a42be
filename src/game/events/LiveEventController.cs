using Kestro.Backend.Services;
using Kestro.Runtime.Player;

namespace Kestro.Runtime.Events;

/// <summary>Keeps the session's live events up to date.</summary>
public sealed class LiveEventController(IGameWorldService world, SessionData session)
{
    public async Task InitializeManagerAsync()
    {
        if (await world.GetLiveEvents() is { } events) session.SetLiveEventResponseData(events);
    }
}

/// <summary>Keeps the session's leaderboard seasons up to date.</summary>
public sealed class LESeasonController(IGameWorldService world, SessionData session)
{
    public async Task InitializeManagerAsync()
    {
        if (await world.GetLESeasons() is { } seasons) session.SetLESeasonResponseData(seasons);
    }
}
