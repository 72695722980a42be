namespace Kestro.Play;

/// <summary>What the command line asks for.</summary>
public sealed record Options
{
    public List<string> Scripts { get; } = [];
    public bool InWindow { get; private set; }
    /// <summary>In a window that is hardly ever drawn: many times faster, with the same pictures.</summary>
    public bool OnlyPictures { get; private set; }
    public bool LikeCard { get; private set; }
    public string Shots { get; private set; } = "shots";
    /// <summary>Where the game keeps its data; without it, each script begins on an empty folder of its own.</summary>
    public string? Data { get; private set; }
    public int Seed { get; private set; } = 1;
    /// <summary>A backend elsewhere. Then the script can't look behind the player's back.</summary>
    public Uri? Server { get; private set; }
    /// <summary>Of the picture; phones are as tall as 540 by 1260.</summary>
    public (int Width, int Height) Size { get; private set; } = (540, 960);
    /// <summary>A WAV file that gets what a player would hear.</summary>
    public string? Sound { get; private set; }

    /// <summary>Nothing if the words make no sense.</summary>
    public static Options? Read(string[] words)
    {
        var options = new Options();
        for (int i = 0; i < words.Length; i++)
        {
            string? Next() => ++i < words.Length ? words[i] : null;
            switch (words[i])
            {
                case "--window": options.InWindow = true; break;
                case "--card": options.LikeCard = true; break;
                case "--pictures": options.InWindow = options.OnlyPictures = true; break;
                case "--shots" when Next() is { } folder: options.Shots = folder; break;
                case "--data" when Next() is { } folder: options.Data = folder; break;
                case "--sound" when Next() is { } file: options.Sound = file; break;
                case "--size" when SizeOf(Next()) is { } size: options.Size = size; break;
                case "--server" when Uri.TryCreate(Next(), UriKind.Absolute, out var server): options.Server = server; break;
                case "--seed" when int.TryParse(Next(), out int seed): options.Seed = seed; break;
                case var script when !script.StartsWith("--"): options.Scripts.Add(script); break;
                default: return null;
            }
        }
        return options.Scripts.Count > 0 && !(options.InWindow && options.Sound != null) ? options : null;
    }

    public static (int Width, int Height)? SizeOf(string? words) =>
        words?.Split('x') is [var width, var height] && int.TryParse(width, out int wide) && int.TryParse(height, out int tall) ? (wide, tall) : null;
}
