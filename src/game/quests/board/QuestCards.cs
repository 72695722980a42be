/*
 * Turns a quest into the data that a card on the board shows. The reward is worked out twice,
 * plain and multiplied by the streak, and Amount decides how the two appear. The result is a
 * snapshot, so later progress needs another call of Of.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Quests;

/// <summary>How a quest stands on the board: what it wants, how much of that is done, and what it pays.</summary>
public sealed class QuestCards(Artwork art, QuestPictures pictures, IIconMapProxy icons, SessionData session)
{
    /// <param name="isStreakNews">what the streak adds stands beside each reward, and isn't part of it yet</param>
    public QuestItemData Of(IQuest quest, StreakRewardMultiplier multiplier, bool isStreakNews)
    {
        // Mustn't be empty, since QuestPictures reads the first objective.
        var objectives = quest.Objectives;
        // Only the first reward is read; without one, an empty reward is valued instead.
        var reward = session.PlayerData.WorthOf(quest.Rewards.FirstOrDefault()?.GetRewards() ?? new());
        var paid = multiplier.Times(reward);
        // Each objective is capped before adding, so surplus in one can't hide what another lacks:
        // 7 of 5 and 1 of 5 make 6 of 10, not 8. In an ordered fish list with two caught, the
        // first two are ticked; otherwise Caught has to contain the family.
        return new(quest.ID, pictures.Of(quest), quest.Title, quest.DescriptionKey, objectives.Sum(one => Math.Min(one.Progress, one.Target)), objectives.Sum(one => one.Target),
            quest.CurrentState)
        {
            Rewards =
            [
                .. Amount(icons.GetCurrencyIcon(KestroCurrency.Soft), reward.SC, paid.SC), .. Amount(icons.GetXPIcon(), reward.XP, paid.XP),
                .. Amount(icons.GetCurrencyIcon(KestroCurrency.Hard), reward.HC, paid.HC),
                .. Amount(icons.GetCurrencyIcon(KestroCurrency.BookingTickets), reward.Tickets, paid.Tickets),
            ],
            Fishes = [.. objectives.OfType<IFamilyObjective>().SelectMany(list => list.Families.Select((family, place) =>
                new QuestItemFish(art.Fish(family), list.IsOrdered ? place < list.Caught.Count : list.Caught.Contains(family))))],
            EndsIn = quest.RemainingTime.TotalSeconds, RefreshesLeft = quest.MaxRefreshAvailable - quest.RefreshUsed,
        };

        // For 100 that the streak raises to 120, news gives 100 with a bonus of 20, and otherwise
        // a plain 120. An amount of zero gives no entry.
        IEnumerable<QuestItemReward> Amount(string icon, int amount, int withStreak) =>
            amount == 0 ? [] : isStreakNews ? [new(icon, amount, withStreak - amount)] : [new(icon, withStreak)];
    }
}
