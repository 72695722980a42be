using Kestro.Core;
using Kestro.Server.Requests;
using Kestro.Ui;

namespace Kestro.Play;

/// <summary>
/// Does an errand from the harbour, such as buying a lure, once undisturbed and then with each of its requests disturbed in each way, always from the same
/// evening on. A player who is told of a failure tries again. In the end the books must say what the undisturbed errand has made them say, the purse
/// must show it, and what was given must have been seen.
/// </summary>
sealed class Errands(Player player, Backstage backstage, Regular regular)
{
    const int Tries = 3;

    sealed class PowerCut : Exception;

    sealed record Way(string Name, Action<Faults, string> Order)
    {
        /// <summary>The player doesn't send it again when he is asked.</summary>
        public bool GivesUp { get; init; }
        public bool IsImpatient { get; init; }
        /// <summary>The line is dead until he has gone away from there.</summary>
        public bool IsLast { get; init; }
        /// <summary>So long after the request was sent the power goes out.</summary>
        public double? CutAfter { get; init; }
    }

    static readonly Way[] Ways =
    [
        new("refused", (faults, route) => faults.Refuse(ResponseStatusType.Internal_Server_Error, 1, route)),
        new("unreachable", (faults, route) => faults.Fail(4, route)),
        new("unreachable, given up", (faults, route) => faults.Fail(3, route)) { GivesUp = true },
        new("unanswered", (faults, route) => faults.LoseAnswer(4, route)),
        new("unanswered, given up", (faults, route) => faults.LoseAnswer(3, route)) { GivesUp = true },
        new("the last for a while", (faults, route) =>
        {
            faults.Delay(TimeSpan.Zero, 1, route);
            faults.Fail(1000);
        }) { GivesUp = true, IsLast = true },
        new("late", (faults, route) => faults.Delay(TimeSpan.FromSeconds(5), 1, route)),
        new("late, and he is impatient", (faults, route) => faults.Delay(TimeSpan.FromSeconds(5), 1, route)) { IsImpatient = true },
        new("cut off before", (faults, route) => faults.Fail(100, route)) { CutAfter = 0 },
        new("cut off unanswered", (faults, route) => faults.Delay(TimeSpan.FromHours(1), 1, route)) { CutAfter = 0.5 },
        new("cut off after", (_, _) => { }) { CutAfter = 0.1 },
        new("cut off later", (_, _) => { }) { CutAfter = 1.5 },
    ];

    /// <summary>Views that show what the player gets.</summary>
    static readonly string[] Gifts = ["StoreRewardView", "GearboxView", "LevelUpView"];

    static readonly string[] Facts = ["soft", "hard", "tickets", "items", "boxes", "level", "xp", "passLevel", "kit"];

    readonly HashSet<string> shown = [];
    readonly List<string> told = [];
    /// <summary>What was asked, and after how many presses.</summary>
    readonly HashSet<(int Step, string Route)> asked = [];
    readonly List<string> faults = [];
    Way? way;
    string? disturbed;
    double? sentAt;
    bool hasFailed, isOrdered;
    int cases, step, disturbedStep;

    /// <summary>Only these requests are disturbed, if there are any.</summary>
    public string[] Only { get; set; } = [];

    /// <param name="name">what the errand is, for the report</param>
    /// <param name="steps">what is pressed, from the harbour on; after a ? what needn't be there</param>
    public void Run(string name, string[] steps)
    {
        string evening = player.SaveEvening();
        try
        {
            Begin();
            Arrive();
            string before = Books();
            asked.Clear();
            shown.Clear();
            if (!Go(steps)) throw new ScriptException($"{steps[step - 1]} can't be pressed. {player.OpenViews}");
            Arrive();
            string wanted = Books();
            (int Step, string Route)[] routes = [.. asked.Order()];
            string[] gifts = [.. shown.Intersect(Gifts)];
            Console.WriteLine($"== {name}: {before} -> {wanted}. {string.Join(", ", routes)}. Shows {string.Join(", ", gifts)}");
            End();
            foreach (var (at, route) in routes.Where(request => Only.Length == 0 || Only.Contains(request.Route)))
            {
                foreach (var next in Ways)
                {
                    player.ReturnTo(evening);
                    cases++;
                    string? fault = Disturb(next, at, route, steps, wanted, gifts);
                    Console.WriteLine($"{(fault == null ? "ok   " : "FAULT")} {name} | {at} {route} | {next.Name} | {fault} | {string.Join(" / ", told)}");
                    if (fault != null) faults.Add($"{name}: {route} {next.Name}: {fault}");
                }
            }
            player.ReturnTo(evening);
        }
        finally
        {
            player.EveryFrame = null;
            Directory.Delete(evening, recursive: true);
        }
    }

    public void Report()
    {
        Console.WriteLine($"{cases} troubles, {faults.Count} of them badly met");
        if (faults.Count > 0) throw new ScriptException(string.Join("\n", faults));
    }

    string? Disturb(Way next, int at, string route, string[] steps, string wanted, string[] gifts)
    {
        try
        {
            Begin();
            Arrive();
            way = next;
            disturbed = route;
            disturbedStep = at;
            sentAt = null;
            isOrdered = false;
            shown.Clear();
            told.Clear();
            for (int i = 0; i < Tries; i++)
            {
                try
                {
                    Go(steps);
                    if (way is { IsLast: true }) backstage.Server.Faults.Clear();
                    Arrive();
                    if (Books() == wanted && !gifts.Except(shown).Any()) break;
                }
                catch (PowerCut)
                {
                    player.End(game => game.Crash());
                    Begin();
                    Arrive();
                    if (Books() == wanted) break;
                }
            }
            backstage.Server.Faults.Clear();
            if (Books() is var books && books != wanted) return $"the books say {books} and not {wanted}";
            if (!player.Comes(25, regular.IsPurseTrue)) regular.Compare();
            if (!player.Comes(25, () => player.Kit == backstage.Text("kit"))) return $"the game shows {player.Kit}";
            return gifts.Except(shown).FirstOrDefault() is { } unseen ? $"{unseen} was never seen" : null;
        }
        catch (ScriptException failure)
        {
            return $"{failure.Message} {player.Mistake}";
        }
        finally
        {
            End();
        }
    }

    void Begin()
    {
        way = null;
        if (!player.IsRunning) player.Start();
        player.EveryFrame = Look;
    }

    void End()
    {
        player.EveryFrame = null;
        player.Forgive();
        if (player.IsRunning) player.End(game => game.Crash());
    }

    void Look()
    {
        double now = player.Game.Clock.RealSeconds;
        foreach (string route in player.IsServing ? backstage.Server.Faults.TakeSeen() : [])
        {
            asked.Add((step, route));
            if (route == disturbed && step == disturbedStep) sentAt ??= now;
        }
        foreach (var view in player.Game.Stage.Views) shown.Add(view.GetType().Name);
        if (way?.CutAfter is { } after && now >= sentAt + after)
        {
            way = null;
            throw new PowerCut();
        }
    }

    /// <summary>Presses one thing after the other. What comes in between is answered.</summary>
    bool Go(string[] steps)
    {
        for (step = 0; step < steps.Length;)
        {
            bool canMiss = steps[step].StartsWith('?');
            string path = PathOf(steps[step]);
            if (++step == disturbedStep && !isOrdered && way != null)
            {
                isOrdered = true;
                way.Order(backstage.Server.Faults, disturbed!);
            }
            double calm = player.Game.Clock.RealSeconds;
            bool pressed = player.Until(canMiss ? 3 : 12, () =>
            {
                if (player.Game.Stage.Find(path) is { IsEnabled: true } button && player.Press(button)) return true;
                if (player.Game.Clock.RealSeconds < calm + 0.7) return false;
                calm = player.Game.Clock.RealSeconds;
                Answer();
                return false;
            });
            if (!pressed && !canMiss) return false;
            player.Until(0.4, () => false);
        }
        hasFailed = false;
        if (way is { IsImpatient: true } && player.IsOpen("UniversalLoaderView"))
        {
            // He presses again, and wants to go back.
            if (player.Game.Stage.Find(PathOf(steps[^1])) is { IsEnabled: true } same) player.Press(same);
            player.Until(0.5, () => false);
            player.Hold("Escape", 0);
        }
        Rest();
        // Who is told that it didn't work presses once more.
        if (hasFailed && player.Game.Stage.Find(PathOf(steps[^1])) is { IsEnabled: true } again && player.Press(again)) Rest();
        return true;
    }

    static string PathOf(string step) => step.TrimStart('?').Replace('.', '/');

    /// <summary>Until the last request is answered.</summary>
    void Rest()
    {
        double quiet = player.Game.Clock.RealSeconds;
        player.Until(30, () =>
        {
            if (player.IsOpen("UniversalLoaderView")) quiet = player.Game.Clock.RealSeconds;
            Answer();
            return player.Game.Clock.RealSeconds > quiet + 1.5;
        });
    }

    /// <summary>An error is noted, and closed in the way that the player prefers.</summary>
    void Answer()
    {
        if (Popup() is not { } popup) return;
        string text = player.Said("GenericPopupView");
        told.Add(text);
        hasFailed |= way is { GivesUp: true } || !text.Contains("Try again");
        if (way is { GivesUp: true }) player.Hold("Escape", 0);
        else if (popup.Find("yes") is { IsEnabled: true } yes) player.Press(yes);
    }

    View? Popup() => player.Game.Stage.Views.LastOrDefault(view => view.GetType().Name == "GenericPopupView" && view.Interactable);

    void Arrive()
    {
        if (Popup() != null) Answer();
        regular.Arrive();
    }

    string Books() => string.Join(" ", Facts.Select(fact => $"{fact} {backstage.Text(fact)}"));
}
