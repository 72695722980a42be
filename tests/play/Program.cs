/*
 * Plays each script of the command line with a player of its own and counts the failures; the exit
 * code is 0 if all passed, 1 if any failed and 2 if the words made no sense.
 */
using Kestro.Engine;
using Kestro.Play;

if (Options.Read(args) is not { } options)
{
    Console.WriteLine($"""
        play SCRIPT... | - [--window | --pictures] [--card] [--size WIDTHxHEIGHT] [--shots FOLDER] [--data FOLDER] [--seed NUMBER] [--server ADDRESS] [--sound FILE.wav]

        With - for a script it plays what is typed, line by line, and shows each time in now.png what has come of it.
        In a script, one command a line:
        {Player.Help}
        """);
    return 2;
}

using var start = options.Data is { } folder ? new QuickStart(folder) : null;
int failed = 0;
foreach (string script in options.Scripts)
{
    using var player = new Player(options);
    try
    {
        player.Play(script);
        Console.WriteLine($"passed: {Path.GetFileName(script)}");
    }
    catch (ScriptException error)
    {
        // The next script still runs; an exception of another kind isn't caught here.
        failed++;
        Console.WriteLine($"FAILED: {error.Message}");
    }
}
Console.WriteLine($"{options.Scripts.Count - failed} passed, {failed} failed");
return failed == 0 ? 0 : 1;
