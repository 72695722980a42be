using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Analytics;

/// <summary>How many advertisements a player has watched today, and how many he may.</summary>
public sealed class AdsDay(GameLoop game, IGameRemoteData numbers, LiveOpsStatsUtility statistics, ZKServerTime time)
{
    AdsDataDto? state;

    /// <summary>A new day has begun: there is more to watch.</summary>
    public Action? OnTimerEnd { get; set; }

    public AdsSystem Limits => numbers.GlobalConfigsDto.AdsSystem;

    int Spent => statistics.GetStatPrivate(StatsKeys.TotalSpend, 0);

    /// <summary>Who has paid as much sees no more of those that nobody asked for.</summary>
    public bool HasSpentEnough => Spent >= Limits.UserSpendLimit;

    /// <summary>Whether one that nobody asked for may come between two trips.</summary>
    public bool MayInterrupt(int level) =>
        Spent <= Limits.UserSpendLimit && statistics.GetStatPrivate(StatsKeys.SessionTotal, 0) >= Limits.SessionLimit && level >= Limits.LevelLimit;

    /// <summary>The day's count of a placement; null if it isn't used.</summary>
    public AdsStateDto? Of(AdsPlacementType type)
    {
        var today = LoadState().m_AdsStateList;
        if (numbers.AdsConfig.AdsPlacementList.Find(placement => placement.PlacementTypeEnum == type) is not { IsActive: true } placement) return null;
        var ad = today.Find(ad => ad.PlacementId == placement.PlacementId);
        if (ad == null) today.Add(ad = new() { PlacementId = placement.PlacementId });
        ad.MetaData = placement;
        return ad;
    }

    public AdsStateDto? IncrementWatchCount(AdsPlacementType placement)
    {
        if (Of(placement) is not { } ad) return null;
        ad.WatchCount++;
        game.App.Run(Save);
        return ad;
    }

    /// <summary>For developers who want to watch them all again: the day begins anew.</summary>
    public Task Reset()
    {
        BeginDay(LoadState());
        return Save();
    }

    AdsDataDto LoadState()
    {
        if (state != null) return state;
        state = statistics.GetStatObject(StatsKeys.AdsState, new AdsDataDto());
        if (IsOver(state)) BeginDay(state);
        game.App.Run(FollowDays, key: "advertisements");
        return state;
    }

    bool IsOver(AdsDataDto day) => day.LastDateTime < time.ServerTimeNow.Date.Ticks;

    void BeginDay(AdsDataDto day)
    {
        day.LastDateTime = time.ServerTimeNow.Date.Ticks;
        foreach (var ad in day.m_AdsStateList) ad.WatchCount = 0;
    }

    async Task FollowDays()
    {
        while (true)
        {
            await Wait.RealSeconds(Math.Max(1, (new DateTime(state!.LastDateTime).AddDays(1) - time.ServerTimeNow).TotalSeconds));
            if (!IsOver(state)) continue;
            BeginDay(state);
            await Save();
            OnTimerEnd?.Invoke();
        }
    }

    Task Save() => statistics.UpdatePlayerStat(new() { [StatsKeys.AdsState] = WireJson.Write(state!) });
}
