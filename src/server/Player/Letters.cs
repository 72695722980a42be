using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Content;
using Kestro.Server.Requests;
using Kestro.Server.State;

namespace Kestro.Server.Player;

/// <summary>
/// A player's inbox, and the one way to put something into it: <c>new Letters(call).Send(...)</c>, or <c>new Letters(call, call.Other(id))</c> for
/// somebody else. Each id arrives once, for ever: who isn't sure whether a letter has gone out just sends it again.
/// </summary>
public sealed class Letters(Call call, PlayerState player)
{
    /// <summary>How long a letter lies there if it doesn't say so itself.</summary>
    static readonly TimeSpan Kept = TimeSpan.FromDays(30);

    // Letters that are deleted or too old stay as well, unseen: they say what has arrived, and a clock that was ahead for a while costs nobody a present.
    readonly List<InboxMessageInfoDto> all = InTime(player.Get<InboxPersonalMessageDto>().MessageList, call.Now.Ticks);

    public Letters(Call call) : this(call, call.Player) { }

    /// <summary>What lies in the inbox, as the player's game reads it; the latest first.</summary>
    public List<InboxMessage> ToList() => [.. Current.Reverse().OrderByDescending(letter => letter.SentTime).Select(ToMessage)];

    /// <summary>
    /// Puts a letter into the inbox. Texts are terms or plain words. False if one with this id has arrived before, whatever became of it.
    /// Refuses one that could never be claimed.
    /// </summary>
    public bool Send(InboxMessageInfoDto letter)
    {
        if (all.Exists(other => other.Id == letter.Id)) return false;
        Check(letter);
        letter = WireJson.Read<InboxMessageInfoDto>(WireJson.Write(letter)); // it may go to many
        letter.SentTime = letter.LastUpdateTime = call.Now.Ticks;
        if (letter.ExpiryTime == 0) letter.ExpiryTime = (call.Now + Kept).Ticks;
        (letter.IsRead, letter.IsClaimed, letter.IsDeleted) = (false, false, false);
        all.Add(letter);
        return true;
    }

    /// <summary>What the letter with this id has brought, whatever became of it; null if none has arrived.</summary>
    public RewardDto? BroughtBy(string id) => all.Find(letter => letter.Id == id)?.Rewards;

    public void Read(IEnumerable<string> ids)
    {
        foreach (var letter in Find(ids)) Change(letter).IsRead = true;
    }

    /// <summary>Hands the caller what is in these letters, each once, and answers all of it. Who has taken out a present has seen its letter.</summary>
    /// <returns>with what experience among it has led to, if there was any</returns>
    public (RewardDto Given, ProgressionSystemResponseDto? Progress) Claim(IEnumerable<string> ids)
    {
        var given = new RewardDto();
        foreach (var letter in Find(ids).Where(letter => !letter.IsClaimed))
        {
            Change(letter).IsClaimed = letter.IsRead = true;
            given.MergeReward(letter.Rewards);
            foreach (var box in Rewards.Give(call, letter.Rewards)) given.MergeReward(box.RewardDto);
        }
        return (given, given.XP > 0 ? Rewards.AddXp(call, given.XP) : null);
    }

    public void Delete(IEnumerable<string> ids)
    {
        foreach (var letter in Find(ids)) all[all.IndexOf(letter)] = new() { Id = letter.Id, Rewards = letter.Rewards, IsDeleted = true, LastUpdateTime = call.Now.Ticks };
    }

    /// <summary>What a clock that was ahead has dated comes now, and lies here as long as any other letter.</summary>
    static List<InboxMessageInfoDto> InTime(List<InboxMessageInfoDto> letters, long now)
    {
        foreach (var letter in letters.Where(letter => letter.SentTime > now)) (letter.SentTime, letter.ExpiryTime) = (now, now + letter.ExpiryTime - letter.SentTime);
        return letters;
    }

    IEnumerable<InboxMessageInfoDto> Current => all.Where(letter => !letter.IsDeleted && !letter.IsExpired(call.Now.Ticks));

    List<InboxMessageInfoDto> Find(IEnumerable<string> ids) => [.. Current.IntersectBy(ids, letter => letter.Id)];

    InboxMessageInfoDto Change(InboxMessageInfoDto letter)
    {
        letter.LastUpdateTime = call.Now.Ticks;
        return letter;
    }

    void Check(InboxMessageInfoDto letter)
    {
        var reward = letter.Rewards;
        if (letter.Id == "" || letter.Title == "") throw Wrong("A letter needs an id and a title");
        if (letter.Url != "" && letter.Link == null) throw Wrong($"{letter.Url} is no address of the web");
        if (Math.Min(Math.Min(reward.XP, reward.HC), Math.Min(reward.SC, reward.Tickets)) < 0) throw Wrong("A letter takes nothing away");
        foreach (string id in reward.RewardList ?? [])
            if (call.Catalogue.Find<ItemContent>(Items.ContentId(id)) == null) throw Wrong($"There is no item {id}");
    }

    static BackendException Wrong(string why) => new(why, ResponseStatusType.Bad_Request);

    static InboxMessage ToMessage(InboxMessageInfoDto letter)
    {
        var message = WireJson.Read<InboxMessage>(WireJson.Write(letter)); // the same fields
        message.IsRewarded = letter.Rewards.HasAnyReward();
        return message;
    }
}
