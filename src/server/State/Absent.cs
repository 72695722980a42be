using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Storage;

namespace Kestro.Server.State;

/// <summary>What is cleared away of players who don't come back. Nobody would miss it, and strangers could fill a disk with it.</summary>
static class Absent
{
    /// <summary>The stages of an account, as they are stored: nothing is known of it, it stays, and its answers are gone.</summary>
    public const int New = 0, Known = 1, Gone = 2;

    /// <summary>A visit is written down no more often than that.</summary>
    public static readonly TimeSpan Unnoticed = TimeSpan.FromHours(1);

    static readonly TimeSpan GuestsStay = TimeSpan.FromDays(1), AnswersStay = TimeSpan.FromDays(30);

    /// <summary>So many players at a time: others wait for it.</summary>
    const int Most = 50;

    /// <summary>Looks at some of the absent, in a transaction of its own. False if there are no more.</summary>
    public static bool Clear(Database database, Accounts accounts, ICatalogue catalogue, DateTime now)
    {
        database.Begin();
        try
        {
            var guests = Find(New, GuestsStay);
            foreach (long id in guests)
            {
                bool stays = accounts.Identities(id).Count > 0 || new PlayerState(database, catalogue, accounts.Find(id)!).Get<PlayerRecordsDto>().CaughtFishes.Count > 0;
                if (stays) database.Run($"update account set stage = {Known} where id = {id}");
                else accounts.Remove(id);
            }
            var players = Find(Known, AnswersStay);
            foreach (long id in players)
            {
                accounts.RemoveAnswers(id);
                database.Run($"update account set stage = {Gone} where id = {id}");
            }
            database.Commit();
            return guests.Count + players.Count > 0;
        }
        catch
        {
            database.Rollback();
            throw;
        }

        List<long> Find(int stage, TimeSpan away) => database.Query(
            database.Hold($"select id from account where stage = {stage} and seen_at < {(now - away).Ticks} order by seen_at, id limit {Most}"), row => row.GetInt64(0));
    }
}
