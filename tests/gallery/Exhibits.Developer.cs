/*
 * Holds the exhibits for developers' tools: each name leads to an action that puts a view with
 * made-up data on the stage. The static constructor adds this table to All, along with those of
 * the other exhibits. Most handlers do nothing, so the views stay as they are set up; the grid is
 * different, as its debugger resizes the sample and is then given new data.
 */
using Kestro.Core;
using Kestro.Gallery.Samples;
using Kestro.Ui;

namespace Kestro.Gallery;

static partial class Exhibits
{
    /// <summary>What only developers see, and samples to try things with.</summary>
    static readonly Dictionary<string, Action<Stage>> Tools = new()
    {
        ["telemetry"] = stage => Show(stage, Lake, new TelemetryView { Data = new(true, [new SpeedPanel()]) { OnToggle = () => { }, OnClose = () => { } } }),
        ["console"] = stage => OverHub(stage, new DebugConsoleView
        {
            Data = new([("Coins", "Gives so many coins"), ("Level", "Lifts the player to a level")], "Level 12") { OnRun = _ => { }, OnClose = () => { } },
        }),
        ["lure-figures"] = stage => Show(stage, Water, new LureDebugView
        {
            Data = new() { WaveFrequency = 0.4f, RadialRange = 6, DirectedRange = 9, DirectedAngle = 40, Attractiveness = [new("YellowPerch", 34, 50), new("WhiteBass", 3.4f, 5)] },
        }),
        ["bots"] = stage => OverHub(stage, new BotView
        {
            Data = new(new() { Board = "Regatta" }, [new(1, "Bobber Bob", 9_919), new(2, "Walleye Wally 9", 8_247), new(3, "Lady Lagoon", 741)], "20 players have come.", false)
            {
                OnFill = () => { }, OnList = () => { }, OnRewrite = () => { }, OnClose = () => { },
            },
        }),
        ["cloud-files"] = stage => OverHub(stage, new CloudFilesView
        {
            Data = new([CloudFile("AdsConfig", 0), CloudFile("GlobalConfigs", 3), CloudFile("QuestConfigs", 0)], "local", "GlobalConfigs holds now, as version 3.", false)
            {
                OnName = _ => { }, OnPassword = _ => { }, OnRealm = _ => { }, OnList = () => { }, OnFetch = _ => { }, OnSend = _ => { }, OnAppoint = () => { }, OnClose = () => { },
            },
        }),
        ["grid"] = stage =>
        {
            var sample = new GridSample();
            Show(stage, Water, sample);
            // Resize refers to the debugger before it exists. It is set when shown below, and
            // Resize is called only through its data.
            GridDebugger debugger = null!;
            // Built anew for each update, so that it holds the grid the sample has at that time.
            // The mouse is counted from the grid's origin: with that at (200, 100), a press at
            // (500, 300) becomes (300, 200).
            GridDebuggerData Data() => new(sample.Grid, GridSample.OnStage)
            {
                OnResize = Resize, Mouse = () => new(stage.PressedPlace.X - GridSample.OnStage(default).X, stage.PressedPlace.Y - GridSample.OnStage(default).Y),
            };
            void Resize(ushort width, ushort height)
            {
                // The sample goes first, since Data reads its grid.
                sample.Resize(width, height);
                debugger.Update(Data());
            }
            stage.Show(debugger = new GridDebugger { Data = Data() });
        },
        ["level-sample"] = stage => Show(stage, Lake, new LevelSample()),
        ["showcase"] = stage => stage.Show(new ShowcaseSample()),
    };

    /// <summary>
    /// Only the name and the version are filled in.
    /// </summary>
    static Base CloudFile(string name, int version) => new() { data = new() { fname = name }, version = version };

    sealed class SpeedPanel : ITelemetryObj
    {
        readonly TweakableFloat speed = new("Speed"), depth = new("Depth");
        /// <summary>
        /// The values live in the panel, so a new panel starts from these again.
        /// </summary>
        float fast = 1, deep = 4.2f;

        public string DisplayName => "Lure";
        public bool CanShow => true;

        /// <summary>
        /// Each control reads its value through the first function and writes it back through the
        /// second.
        /// </summary>
        public Element Draw() => new Column { Gap = Theme.Space.S, Children = [speed.Draw(() => fast, value => fast = value), depth.Draw(() => deep, value => deep = value)] };
    }
}
