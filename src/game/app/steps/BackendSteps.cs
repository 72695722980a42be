/*
 * Boot steps that connect the game with its backend, load the texts and log the player in. The
 * first waits for the server, tells of restored or lost progress and sets the clock; the login
 * step fills the session that later steps read.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Server;
using Kestro.Ui;

namespace Kestro.Runtime.App.Steps;

/// <summary>Brings up the backend, and the server's clock with it.</summary>
sealed class LiveOpsInitBootStep(
    GameServer server, LiveOpsUtility liveOps, ZKServerTime time, GenericPopupViewController popups) : IMainBootStep
{
    public async Task MainInitialization()
    {
        // Start sets HasNews, so it has to be over before that is asked. HasNews is only set along
        // with Embedded, which is therefore not null in the call below.
        await server.Start();
        if (server.HasNews) await TellOfProgress(server.Embedded!);
        await liveOps.GetLiveOpsContextReady();
        await time.Init(needDummyCall: server.Embedded == null);
    }

    async Task TellOfProgress(EmbeddedServer found)
    {
        // Progress restored from 7 March, 18:05 local time, gives 7, TIME_MONTH_3 and 18:05.
        // Without a copy the day is empty, and the first case below doesn't use it.
        Term day = found.RestoredFrom?.ToLocalTime() is { } moment ? new Term("TIME_DATE", moment.Day, new Term($"TIME_MONTH_{moment.Month}"), $"{moment:HH:mm}") : "";
        // HasNews means that at least one of the two is set: with no RestoredFrom there must be a
        // SetAside.
        var (title, message) = found switch
        {
            { RestoredFrom: null } => ("BOOT_SET_ASIDE_TITLE", new Term("BOOT_SET_ASIDE_DESC", found.SetAside!)),
            { SetAside: null } => ("BOOT_RESTORED_TITLE", new Term("BOOT_REPLACED_DESC", day)),
            _ => ("BOOT_RESTORED_TITLE", new Term("BOOT_RESTORED_DESC", day, found.SetAside)),
        };
        await popups.Ask(new(GenericPopupType.Info, title, message) { PopupSprite = "notebook" });
        // Cleared only after the popup is answered. The server outlives a reload, so the news
        // isn't told again.
        server.HasNews = false;
    }
}

sealed class LocalizationBootStep(ILocalizationService texts) : IMainBootStep
{
    public Task MainInitialization() => texts.Initialize();
}

/// <summary>Reads the player. From now on the session hears of every change.</summary>
sealed class LiveOpsLoginBootStep(IPlayerService players, SessionData session, ZKServerTime time, IEventSystem eventSystem, PlayerMilestones milestones) : IMainBootStep
{
    const int StarterGear = 3;

    bool isListening;

    public async Task MainInitialization()
    {
        var player = await players.Login(retryCount: 3) ?? throw new InvalidOperationException("The backend has no player for this account.");
        session.UpdatePlayerData(player);
        milestones.LoggedIn();
        // If the step runs again, a second listener would apply each inventory update twice. The
        // flag is set after the call, so a failed one is tried again.
        if (!isListening) await players.AddInventoryUpdateListenerAsync(session.UpdateInventory);
        isListening = true;
        // A player with three pieces of gear or fewer has the inventory fetched once more, now
        // that the session listens.
        if (player.Inventory.AllGear.Count <= StarterGear) await players.RefreshInventoryUpdate();
        await time.InitTimeZoneOffest();
        // Comes last, so that listeners find the player and the time zone in place.
        eventSystem.Dispatch(EventType.LiveOps_LoginFinished);
    }
}
