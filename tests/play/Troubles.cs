/*
 * Plays trips against the server behind the game and throws a ScriptException when its books and
 * what the player saw disagree. MeetAll and Crash first learn from an undisturbed trip which
 * requests there are, then play a trip for each disturbance. Such a trip starts with Rest, and
 * only then are coins and level noted, so that the difference afterwards is what the trip paid.
 */
using Kestro.Core;

namespace Kestro.Play;

/// <summary>Disturbs each request of a trip in turn, in each way that a bad line knows, and looks into the server's books after every trip.</summary>
sealed class Troubles(Player player, Backstage backstage, Traveller traveller)
{
    const int Casts = 2;

    public void MeetAll()
    {
        var faults = backstage.Server.Faults;
        string[] routes = RoutesOfATrip();
        var ways = new (string Name, Action<string> Order)[]
        {
            ("refused", route => faults.Refuse(ResponseStatusType.Internal_Server_Error, 1, route)),
            ("unreachable", route => faults.Fail(4, route)),
            ("unanswered", route => faults.LoseAnswer(4, route)),
            ("late", route => faults.Delay(TimeSpan.FromSeconds(5), 1, route)),
        };
        foreach (string route in routes)
        {
            foreach (var (name, order) in ways)
            {
                Rest();
                long coins = backstage.Number("soft"), level = backstage.Number("level");
                // Ordered after Rest and the reading of the books, so that the fault is left for
                // the trip itself.
                order(route);
                Console.WriteLine($"== {route} is {name}");
                traveller.Travel(Casts);
                // What the trip didn't use up must not reach the books' reading or the next trip.
                faults.Clear();
                // Travel quits by the server's count, while traveller.Casts is what the player
                // saw. If the server counted one cast twice, the trip would end with 1 seen
                // instead of 2.
                if (traveller.Casts != Casts) throw new ScriptException($"{route} {name}: {traveller.Casts} casts were made and {Casts} counted");
                long earned = backstage.Number("soft") - coins;
                // From 1000 to 1300 coins, the reward must have been 300. A new level can bring
                // coins of its own, so then the sum isn't compared.
                if (backstage.Number("level") == level && earned != traveller.Reward)
                    throw new ScriptException($"{route} {name}: the trip paid {earned} and not {traveller.Reward}");
            }
        }
        Console.WriteLine($"{routes.Length} requests: {string.Join(", ", routes)}");
    }

    string[] RoutesOfATrip()
    {
        // Ends whatever trip is under way. Its requests are dropped, and only what follows is
        // returned.
        traveller.Travel(Casts);
        backstage.Server.Faults.TakeSeen();
        Rest();
        traveller.Travel(Casts);
        return backstage.Server.Faults.TakeSeen();
    }

    /// <summary>
    /// The power goes out again and again: while each request is on its way, and at moments that the seed chooses. The trip goes on or has ended, and is paid once.
    /// </summary>
    public void Crash(int times)
    {
        // The list is emptied in every frame, so the crash comes in the first frame that finds the
        // route in it.
        foreach (string route in RoutesOfATrip())
            Crash($"at {route}", () => backstage.Server.Faults.TakeSeen().Contains(route));
        var random = new Random(player.Game.Settings.Seed);
        for (int i = 0; i < times; i++)
        {
            double seconds = random.NextDouble() * 110, end = player.Game.Clock.RealSeconds + seconds;
            Crash($"after {seconds:0} s", () => player.Game.Clock.RealSeconds > end);
        }
    }

    void Crash(string moment, Func<bool> isNow)
    {
        Rest();
        backstage.Server.Faults.TakeSeen();
        long coins = backstage.Number("soft"), level = backstage.Number("level");
        // True if the trip was over before the moment came; then nothing crashes and only the
        // books are checked.
        bool hasEnded = traveller.Travel(Casts, isNow);
        long reward = traveller.Reward;
        if (!hasEnded)
        {
            string where = player.OpenViews;
            player.End(game => game.Crash());
            player.Start();
            player.Comes(20, () => player.IsOpen("MainMenuView"));
            bool goesOn = backstage.Text("destination") != "none";
            Console.WriteLine($"== crash {moment}: {where} {(goesOn ? "The trip goes on" : "There is no trip")}");
            if (goesOn)
            {
                // Casts from before the crash count: after 1 of 2, one more is made. The reward
                // read anew covers the whole trip, so it replaces the earlier one.
                traveller.Travel(Casts);
                reward = traveller.Reward;
            }
            else if (reward > 0 && !traveller.HasSeenReward && !player.Until(20, () => player.IsOpen("FishingSlotsReceiveRewardsView")))
                throw new ScriptException($"crash {moment}: the player isn't shown what the trip has brought");
        }
        long earned = backstage.Number("soft") - coins;
        if (backstage.Number("level") == level && earned != reward) throw new ScriptException($"crash {moment}: the trip paid {earned} and not {reward}");
    }

    /// <summary>Until every place is open again. Coins come from trips alone.</summary>
    void Rest()
    {
        backstage.TakeGifts();
        backstage.MoveClock("+3h");
        backstage.TakePass();
    }
}
