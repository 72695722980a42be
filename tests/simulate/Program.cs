/*
 * Runs one report from the command line to the exit code: 0 after a table, 2 after the help text.
 */
using System.Globalization;
using Kestro.Simulate;
using Kestro.Ui;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
if (Options.Read(args) is not { } options)
{
    Console.WriteLine(Options.Help);
    return 2;
}
var world = new GameWorld(options.Content ?? Assets.FolderAbove("content"));
// "fights" and "lengths" bring their own sets of players, so --player changes nothing there.
foreach (var habits in options.Report switch { "fights" => Habits.Lookers, "lengths" => Habits.Steady, _ => options.Players }) Console.WriteLine(habits);
Console.WriteLine();
switch (options.Report)
{
    case "places": Reports.Places(world, options); break;
    case "fish": Reports.Fish(world, options); break;
    case "fights": Reports.Fights(world, options); break;
    case "lengths": Reports.Lengths(world, options); break;
    case "career": Reports.Career(world, options); break;
}
return 0;
