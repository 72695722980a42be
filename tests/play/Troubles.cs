using Kestro.Core;

namespace Kestro.Play;

/// <summary>Disturbs each request of a trip in turn, in each way that a bad line knows, and looks into the server's books after every trip.</summary>
sealed class Troubles(Player player, Backstage backstage, Traveller traveller)
{
    const int Casts = 2;

    public void MeetAll()
    {
        var faults = backstage.Server.Faults;
        traveller.Travel(Casts);
        faults.TakeSeen();
        Rest();
        traveller.Travel(Casts);
        string[] routes = faults.TakeSeen();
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
                order(route);
                Console.WriteLine($"== {route} is {name}");
                traveller.Travel(Casts);
                faults.Clear();
                if (traveller.Casts != Casts) throw new ScriptException($"{route} {name}: {traveller.Casts} casts were made and {Casts} counted");
                long earned = backstage.Number("soft") - coins;
                if (backstage.Number("level") == level && earned != traveller.Reward) throw new ScriptException($"{route} {name}: the trip paid {earned} and not {traveller.Reward}");
            }
        }
        Console.WriteLine($"{routes.Length} requests: {string.Join(", ", routes)}");
    }

    /// <summary>The power goes out again and again, each time at another moment of a trip: the trip goes on or has ended, and is paid once.</summary>
    public void Crash(int times)
    {
        var random = new Random(times);
        for (int i = 0; i < times; i++)
        {
            Rest();
            long coins = backstage.Number("soft"), level = backstage.Number("level");
            bool hasEnded = traveller.Travel(Casts, random.NextDouble() * 110);
            long reward = traveller.Reward;
            if (!hasEnded)
            {
                string where = player.OpenViews;
                player.End(game => game.Crash());
                player.Start();
                player.Until(20, () => player.IsOpen("MainMenuView"));
                bool goesOn = backstage.Text("destination") != "none";
                Console.WriteLine($"== crash {i + 1}: {where} {(goesOn ? "The trip goes on" : "There is no trip")}");
                if (goesOn)
                {
                    traveller.Travel(Casts);
                    reward = traveller.Reward;
                }
                else if (reward > 0 && !player.Until(20, () => player.IsOpen("FishingSlotsReceiveRewardsView"))) throw new ScriptException("the player isn't shown what the trip has brought");
            }
            long earned = backstage.Number("soft") - coins;
            if (backstage.Number("level") == level && earned != reward) throw new ScriptException($"the trip paid {earned} and not {reward}");
        }
    }

    /// <summary>Until every place is open again.</summary>
    void Rest() => backstage.MoveClock("+3h");
}
