using Kestro.Backend.Protocol;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Account;

/// <summary>What the player is told and asked when his account changes.</summary>
public sealed class AccountTalk(GenericPopupViewController popups, IGameWorldService world, LiveOpsContext context)
{
    public Task Tell(Term title, Term message) => popups.Ask(new(GenericPopupType.Info, title, message));

    /// <summary>Whether to go on as another player. It says who waits behind each answer, and invites only to whom has at least as much.</summary>
    /// <param name="isKnownOutside">the player of now can be found again by signing in</param>
    public async Task<bool> AskToSwitch(AccountToken token, bool isKnownOutside)
    {
        var there = await Find(token.PlayerId, context.HostedOf<IHostedInventory>(token.Token));
        var here = await Find(context.PlayerId, context.Inventory);
        var type = (there.Level, there.Coins).CompareTo((here.Level, here.Coins)) >= 0 ? GenericPopupType.Confirm : GenericPopupType.ConfirmWarning;
        var message = isKnownOutside ? LocalizationTexts.SL_SWITCH_USER_MESSAGE : LocalizationTexts.SL_SWITCH_GUEST_MESSAGE;
        return await popups.Ask(new(type, LocalizationTexts.SL_SWITCH_USER_TITLE, new(message, there.Name, there.Level, there.Coins, here.Name, here.Level, here.Coins)));

        async Task<(string Name, int Level, long Coins)> Find(long player, IHostedInventory purse)
        {
            string coins = ContentIdFinder.Currency(KestroCurrency.Soft);
            var profile = await world.GetPlayerProfile(player) ?? new();
            return (profile.Name, profile.Level, (await purse.GetBalances([coins]))[coins]);
        }
    }
}
