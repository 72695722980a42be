/*
 * Turns the command line into one Options object, from which Program and the reports take their
 * settings. Read goes through the words once: a bare word picks the report, a switch takes the
 * word after it, and the first thing that fits nowhere makes the whole result null, at which
 * Program prints Help. The setters are private, so the values are settled once Read returns.
 * Level, Trips and Content stay null when not given, because their replacement depends on who
 * asks.
 */
namespace Kestro.Simulate;

/// <summary>What the command line asks for.</summary>
sealed record Options
{
    /// <summary>
    /// The defaults named in this text are typed by hand, so a changed default must be changed here
    /// too.
    /// </summary>
    public const string Help = """
        simulate [places|fish|fights|lengths|career] [options]      plays the real rules over the content folder, without a screen

          places   each spot by a player who has just got there, with gear that suits his level (this is the default)
          fish     each kind of fish with that gear: how a fight with it ends, and how long it takes
          fights   what looking is worth: the best that closed eyes can do on a fixed beat, against eyes on the line, on the fish, and quick ones
          lengths  how long fights last, with gear from too weak to strong: the share won, and the seconds of the middle one, of one in twenty, and of the longest
          career   a player from the first day on, who buys and merges as sensible people do: when does what open?

          --player beginner|practised|expert|timid   only this one (career: a beginner, who becomes practised with time)
          --level NUMBER                       "places" and "fish": that of the player, instead of the one at which a spot opens
          --trips NUMBER                       for each row; 200 without it. "career": the number of players, 20
          --minutes NUMBER                     that a career's player fishes a day; 45 without it
          --only NAME                          rows whose name contains it
          --seed NUMBER                        another one gives other luck
          --threads NUMBER                     all cores without it
          --content FOLDER                     another content folder than the project's

        How a player plays is printed first: seconds until the hands answer to the eyes, how much that differs, the tension at which the reel is
        let go and held again, and the share of pulls in which the eyes are elsewhere for a moment.
        Left out are what quests, events, seasons and gear boxes give, new tries with a lost fish, and consumables: real players have a little more.
        """;

    public string Report { get; private set; } = "places";
    /// <summary>
    /// Career.Live takes a length of exactly 1 as the sign that one player was asked for.
    /// </summary>
    public Habits[] Players { get; private set; } = Habits.All;
    public int? Level { get; private set; }
    /// <summary>
    /// Without a number, each report picks its own: 200 trips or fights, 400 fish for "fights" and
    /// "lengths", 20 players for "career".
    /// </summary>
    public int? Trips { get; private set; }
    public int Minutes { get; private set; } = 45;
    public string Only { get; private set; } = "";
    public int Seed { get; private set; } = 1;
    public int Threads { get; private set; } = Environment.ProcessorCount;
    public string? Content { get; private set; }

    /// <summary>Nothing if the words make no sense.</summary>
    public static Options? Read(string[] words)
    {
        var options = new Options();
        for (int i = 0; i < words.Length; i++)
        {
            // Moves the loop's own index, so the value is not read again as a switch. Past the end
            // it gives null, which fails the guard: "--level" as the last word ends in the default
            // case.
            string? Next() => ++i < words.Length ? words[i] : null;
            switch (words[i])
            {
                // A later report word replaces an earlier one: "fish career" runs the career.
                case "places" or "fish" or "fights" or "lengths" or "career": options.Report = words[i]; break;
                // The name must match exactly, capitals included.
                case "--player" when Next() is { } name && Array.Find(Habits.All, one => one.Name == name) is { } player: options.Players = [player]; break;
                // Text, zero and negative numbers all fail the guard and fall to default, so the
                // whole line is refused rather than the switch ignored.
                case "--level" when int.TryParse(Next(), out int level) && level > 0: options.Level = level; break;
                case "--trips" when int.TryParse(Next(), out int trips) && trips > 0: options.Trips = trips; break;
                case "--minutes" when int.TryParse(Next(), out int minutes) && minutes > 0: options.Minutes = minutes; break;
                case "--only" when Next() is { } only: options.Only = only; break;
                // Any whole number will do here, negative ones included.
                case "--seed" when int.TryParse(Next(), out int seed): options.Seed = seed; break;
                case "--threads" when int.TryParse(Next(), out int threads) && threads > 0: options.Threads = threads; break;
                case "--content" when Next() is { } folder: options.Content = folder; break;
                default: return null;
            }
        }
        return options;
    }
}
