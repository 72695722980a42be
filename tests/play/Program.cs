using Kestro.Engine;
using Kestro.Play;
using Kestro.Runtime.App;

if (args.FirstOrDefault(arg => !arg.StartsWith("--")) is not { } script)
{
    Console.WriteLine($"play SCRIPT [--window] [--pictures=FOLDER]\n\nIn a script, one command a line:\n{Player.Help}");
    return 2;
}

string pictures = args.FirstOrDefault(arg => arg.StartsWith("--pictures="))?.Split('=', 2)[1] ?? "pictures";
using var player = new Player(Begin, inWindow: args.Contains("--window"), pictures);
try
{
    player.Play(script);
    return 0;
}
catch (ScriptException error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}

// The game that is played.
static void Begin(GameLoop game) => game.App.Run(new Afternoon(game).Play);
