using System.Diagnostics;
using Kestro.Engine;
using Kestro.Runtime.App;

using var game = new GameLoop(new RaylibPlatform(), new GameSettings { Title = "An afternoon at the lake" });
Trace.Listeners.Add(new TraceToLog(game.Log));
game.App.Run(new Afternoon(game).Play);
game.Run();
