/*
 * Shows the player's letters, marks them read, claims or deletes them, and lets developers send
 * new ones. Each route makes a Letters for the inbox concerned, which holds the rules about ids,
 * expiry and claiming. Reading, claiming and deleting end in Answer, which lists the inbox as it
 * is after the change.
 */
using Kestro.Core;
using Kestro.Server.Competitions;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>The player's inbox. Letters that are gone by now are passed over: the answer says what there is.</summary>
[Microservice("PlayerMicroService")]
sealed class InboxRoutes(Call call)
{
    public BackendResponse<InboxMessagesResponse> GetAllPlayerMessage()
    {
        new LiveEvents(call).Close(); // what has ended since pays into the inbox
        new Seasons(call).Close();
        // Listed last, so that letters sent by the closing above are already among them.
        return new InboxMessagesResponse { MessageList = new Letters(call).ToList() };
    }

    public BackendResponse<InboxMessagesUpdateResponse> UpdateMessagesState(List<string>? messageIdListToRead, List<string>? messageIdListToClaim)
    {
        var letters = new Letters(call);
        letters.Read(messageIdListToRead ?? []);
        // Claim runs before Answer builds its list, so the letters show as claimed. It passes over
        // those claimed earlier, so asking twice pays once.
        return Answer(letters, letters.Claim(messageIdListToClaim ?? []));
    }

    public BackendResponse<InboxMessagesUpdateResponse> DeleteMessagesState(List<string>? messageIdListToDelete)
    {
        var letters = new Letters(call);
        letters.Delete(messageIdListToDelete ?? []);
        // Deleting pays nothing, even if a present was still inside, so the answer carries an
        // empty reward.
        return Answer(letters, (new(), null));
    }

    /// <summary>
    /// The letter lasts at least one day and at most 36,500: an offset of 0 or less becomes 1. The
    /// number becomes the letter's id, so it works only once for each player.
    /// </summary>
    [DevelopersOnly]
    public string AddMessagePersonal(long playerId, int messageId, string tagText, ColorDto tagColor, string title, string message, string imageName,
        string urlText, string urlValue, RewardDto personalRewards, int offsetInDays) => AddMessagePersonalWithObject(playerId, new()
    {
        Id = $"{messageId}", TagText = tagText, TagBgColor = tagColor, Title = title, Message = message, ImageName = imageName, UrlText = urlText, Url = urlValue,
        Rewards = personalRewards, ExpiryTime = call.Now.AddDays(Math.Clamp(offsetInDays, 1, 36_500)).Ticks,
    });

    /// <summary>The answer is for whoever has written the letter.</summary>
    [DevelopersOnly]
    public string AddMessagePersonalWithObject(long playerId, InboxMessageInfoDto messageItem) =>
        new Letters(call, call.Other(playerId)).Send(messageItem)
            ? $"Message {messageItem.Id} lies in the inbox of {playerId}"
            : throw new BackendException($"{playerId} has had a message {messageItem.Id} before", ResponseStatusType.Invalid_Operation);

    /// <summary>
    /// The player's data is filled in only if something was given; otherwise that part is a blank
    /// object, not the player's state.
    /// </summary>
    InboxMessagesUpdateResponse Answer(Letters letters, (RewardDto Rewards, ProgressionSystemResponseDto? Progress) given) => new()
    {
        MessageList = letters.ToList(), Rewards = given.Rewards, Progress = given.Progress, NotificationListDto = Badges.Of(call.Player),
        Player = given.Rewards.HasAnyReward() ? call.Rules().ToDto() : new(),
    };
}
