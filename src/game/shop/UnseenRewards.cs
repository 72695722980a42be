using Kestro.Backend;
using Kestro.Backend.Protocol;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Shop;

/// <summary>
/// What was claimed or bought just before the power went out, or while the line was dead, is shown in the main menu if the server has handed it over. If it
/// hasn't, nothing was paid, and the player can ask for it again.
/// </summary>
sealed class UnseenRewards(
    LiveOpsContext context, IPlayerService players, IStoreService store, SessionData session, LateGifts gifts, GearBoxOpener opener, Lazy<MainMenuViewController> menu,
    IBackendHost host) : ILaunchPopup, IBegins
{
    const double SecondsBetweenTries = 5;

    bool isShowing;

    void IBegins.Begin() => context.PlayerMayHaveChanged += () => host.Run(CatchUp);

    /// <summary>All screens show the player as he is now. The line may be dead again already; then nobody is troubled, and it is tried again.</summary>
    async Task CatchUp()
    {
        while (true)
        {
            try
            {
                await ReadSeason();
                await players.DispatchUpdateEvent(null, quietly: true);
                if (!menu.Value.IsViewOpen()) return; // it is shown when he comes there
                await opener.CatchUp();
                await ShowLate();
                return;
            }
            catch (Exception failure) when (failure.IsFailedRequest())
            {
                host.Log($"What was bought or claimed is shown later: {failure.Message}");
                if (failure is BackendException refusal && !refusal.CanSucceedLater()) return; // the player hears why when he asks for something himself
            }
            await Wait.RealSeconds(SecondsBetweenTries);
        }
    }

    /// <summary>What was read while another answer came may be older than that, so it is read again. A new season is read when the pass is opened.</summary>
    async Task ReadSeason()
    {
        while (session.CurrentSeason is { } season)
        {
            var known = season.PlayerSeason;
            var now = await players.GetCurrentSeason(quietly: true);
            if (season.PlayerSeason != known) continue;
            if (now.Season.Id == season.Season.Id) season.PlayerSeason = now.PlayerSeason;
            return;
        }
    }

    public LaunchPopup Turn => LaunchPopup.UnseenRewards;

    /// <summary>A gear box that couldn't be opened is tried again only here: its failure leads to <see cref="CatchUp"/>, which would try it for ever.</summary>
    public async Task Show(MainMenuViewController menu)
    {
        await store.OpenWaitingGearBoxes();
        await ShowLate();
    }

    async Task ShowLate()
    {
        if (isShowing) return;
        isShowing = true;
        try
        {
            while (context.Receipts.LeftBehind(context.PlayerId) is [var receipt, ..]) await Show(receipt);
        }
        finally
        {
            isShowing = false;
        }
    }

    async Task Show(Receipt receipt)
    {
        string? answer = await context.FindAnswer(receipt);
        if (!context.Receipts.LeftBehind(context.PlayerId).Contains(receipt)) return; // the player has asked again meanwhile
        if (answer != null)
        {
            await players.DispatchUpdateEvent(null, forceUpdateInventory: true);
            if (receipt.Route == nameof(IHostedCommerce.Purchase)) await store.RefreshStoreData(); // it may have been the last
            await gifts.Show(receipt, answer);
        }
        context.Receipts.Forget(receipt);
    }
}
