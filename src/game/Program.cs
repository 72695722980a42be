using System.Diagnostics;
using Kestro.Engine;
using Kestro.Runtime.App;

var settings = AppSettings.Read(args);
using var loop = new GameLoop(new RaylibPlatform { RemembersPlace = true }, new GameSettings());
Trace.Listeners.Add(new TraceToLog(loop.Log));
using var game = new KestroGame(loop, settings);
game.Play();
loop.Run();
