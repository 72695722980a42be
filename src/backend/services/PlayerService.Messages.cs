/*
 * Handles store offers, currency purchases, the inbox and the progress of the tutorial. The reads
 * of offers and messages return what is in the Result of the answer, or null if there is none.
 * Buying currency, updating messages and finishing tutorial sections also bring the player up to
 * date in the game, through Refresh or DispatchUpdateEvent. A saved tutorial section is announced
 * last, when that refresh has ended.
 */
using Kestro.Core;

namespace Kestro.Backend.Services;

// Offers, money, the inbox and the tutorial.
public sealed partial class PlayerService
{
    const double SecondsAfterTutorial = 3;

    public async Task<List<OfferResponseDto>?> GetPlayerStoreOffers() => (await Send(player => player.GetPlayerStoreOffersV2())).Result;

    /// <summary>
    /// Despite the name it changes nothing: it reads the offers again and looks for this one with a
    /// purchaseAmount above 0. If the list is null or empty, the answer is false.
    /// </summary>
    public async Task<bool> UpdateStoreOfferOnPurchase(string purchasedOfferId, int priceGroup) =>
        (await GetPlayerStoreOffers())?.Exists(offer => offer.offerId == purchasedOfferId && offer.purchaseAmount > 0) == true;

    public async Task<List<PromotionalResponseDto>?> GetPlayerPromotionalItems() => (await Send(player => player.GetPlayerPromotionalItems())).Result;

    public Task HandInAdReceipt(string receipt) => Send(player => player.HandInAdReceipt(receipt));

    public async Task PurchaseCurrency(KestroCurrency currency, int hardSpend)
    {
        await Send(player => player.PurchaseCurrency((int)currency, hardSpend));
        // The answer to the purchase isn't used, so player and inventory are both read again. If
        // that fails, Refresh logs it and the method still ends normally, since the currency has
        // been bought.
        await Refresh(forceUpdateInventory: true);
    }

    public async Task<List<InboxMessage>?> GetInboxMessages(bool quietly = false) =>
        (await Send(player => player.GetAllPlayerMessage(), quietly: quietly)).Result?.MessageList;

    public async Task<InboxMessagesUpdateResponse?> UpdateInboxMessageState(List<InboxMessage>? inboxMessagesToRead, List<InboxMessage>? inboxMessagesToClaim)
    {
        InboxMessagesUpdateResponse? updated = await Ask(player => player.UpdateMessagesState(Ids(inboxMessagesToRead), Ids(inboxMessagesToClaim)));
        if (updated == null) return null;
        // Given null, DispatchUpdateEvent would read the player from the backend. An answer
        // without a player is therefore held back here, which saves that read.
        if (updated.Player is { Id: > 0 }) await DispatchUpdateEvent(updated.Player);
        DispatchNewEntities(updated.NotificationListDto);
        return updated;
    }

    public async Task<InboxMessagesUpdateResponse?> DeleteInboxMessages(List<InboxMessage>? inboxMessagesToDelete) =>
        await Ask(player => player.DeleteMessagesState(Ids(inboxMessagesToDelete)));

    /// <summary>
    /// With TutorialScript.Finish among the names it waits 3 seconds and reads the player anew.
    /// Otherwise it shows the record from the answer at once, and only if the answer says that the
    /// player was modified. The inventory is read again in both cases.
    /// </summary>
    public async Task CompletePlayerSectionStatus(List<string> sectionNames)
    {
        var completed = await Ask(player => player.CompletePlayerTutorialStatus(sectionNames));
        bool isLast = sectionNames.Contains(TutorialScript.Finish);
        if (completed.PlayerWasModified || isLast) // it may have been paid with an answer that got lost
        {
            if (isLast) await Host.Seconds(SecondsAfterTutorial); // its rewards are shown before the player changes under them: then he isn't as he was
            await Refresh(isLast ? null : completed.PlayerDataDto, forceUpdateInventory: true);
        }
        // Goes out even if nothing was modified or the refresh has failed, as the backend has
        // answered by then. If Ask throws, it doesn't.
        Dispatch(EventType.TutorialSectionSavedOnServer, sectionNames);
    }

    public Task UncompletePlayerSectionStatus(List<string> sectionNames) => Send(player => player.UncompletePlayerTutorialStatus(sectionNames));

    public Task<List<TutorialStateDto>> GetPlayerTutorialState() => Ask(player => player.GetPlayerTutorialState());

    public async Task<CompleteTutorialQuestResponse> CompleteTutorialQuest(string quest)
    {
        var completed = await Ask(player => player.CompleteTutorialQuest(quest));
        DispatchNewEntities(completed.NewEntitiesListDto);
        return completed;
    }

    public async Task SaveQuestStatus(string key, string value) => await (await Direct()).UpdateFtueQuestStatus(key, value);

    public async Task<Dictionary<string, string>> GetQuestStatus() => await (await Direct()).GetFtueQuestStatus();

    /// <summary>
    /// A null list stays null and an empty one stays empty, so the route can tell the two apart.
    /// </summary>
    static List<string>? Ids(List<InboxMessage>? messages) => messages?.ConvertAll(message => message.Id);
}
