using Kestro.Engine;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Developer;

/// <summary>What the lure can do at the moment. Lengths are in metres, angles in degrees.</summary>
public sealed record LureDebugViewData
{
    public float WaveFrequency { get; init; }
    public float RadialRange { get; init; }
    public float DirectedRange { get; init; }
    /// <summary>Of the whole wave.</summary>
    public float DirectedAngle { get; init; }
    /// <summary>Seconds to the next wave.</summary>
    public float ActiveWaveCooldown { get; init; }
    public IReadOnlyList<AttractivenessData> Attractiveness { get; init; } = [];
    public IReadOnlyList<TransformAngleDistance> TransformsAngleDistance { get; init; } = [];
}

/// <summary>The lure's power over a family.</summary>
public sealed record AttractivenessData(string FamilyName, float RadialPower, float DirectedPower);

/// <param name="Angle">between the way to the fish and where the rod is held, on the screen</param>
public sealed record TransformAngleDistance(SceneObject Fish, float Distance, float Angle);

/// <summary>The figures at the side, and a label over every fish: green is what the next wave reaches.</summary>
public sealed class LureDebugView : UIPrefabView<LureDebugViewData>
{
    const int MostFamilies = 8;
    const string Green = "#8CF08A", Red = "#FF9A92";

    static readonly TextStyle Letters = Theme.Tiny.OnDark;

    readonly Panel canvas = new();
    readonly Dictionary<SceneObject, Label> labels = [];
    readonly Label[] attractiveness = [.. Enumerable.Range(0, MostFamilies).Select(_ => new Label(Letters))];
    Cameras? camera;

    public override bool FillsWindow => true;
    public override bool IgnoreBackKey => true;

    public void SetDependencies(Cameras seen) => camera = seen;

    protected override Element Build()
    {
        Touchable = false;
        return new Panel
        {
            Children =
            [
                canvas,
                new Column
                {
                    Id = "figures", Align = Align.BottomLeft, Margin = new(14, 0, 0, 150), Padding = new(14, 10), Gap = 2, Skin = Theme.Glass,
                    Children =
                    [
                        Line("frequency", () => $"{Data.WaveFrequency:0.##} waves per second"),
                        Line("radial", () => $"{Data.RadialRange:0.##}m of Radial Range"),
                        Line("directed", () => $"{Data.DirectedRange:0.##}m of Directed Range"),
                        Line("angle", () => $"Directed Angle {Data.DirectedAngle:0.##}º"),
                        Line("cooldown", () => $"A: {Data.ActiveWaveCooldown:0.00}"),
                        .. attractiveness,
                    ],
                },
            ],
        };
    }

    protected override void Updated()
    {
        for (int i = 0; i < attractiveness.Length; i++)
        {
            attractiveness[i].Visible = i < Data.Attractiveness.Count;
            if (i < Data.Attractiveness.Count && Data.Attractiveness[i] is var power)
                attractiveness[i].Text = $"{power.FamilyName} R-{power.RadialPower:0.##} | D-{power.DirectedPower:0.##}";
        }
        foreach (var fish in Data.TransformsAngleDistance) LabelOf(fish.Fish).Text = TextOf(fish, Data.DirectedRange, Data.DirectedAngle);
    }

    /// <param name="range">how far a wave goes to its side</param>
    /// <param name="arc">how wide it is, in degrees</param>
    public static string TextOf(TransformAngleDistance fish, float range, float arc)
    {
        string distance = fish.Distance <= range ? Green : Red, angle = fish.Angle <= arc / 2 ? Green : Red;
        return $"{fish.Fish.Name}\n<color={distance}>{fish.Distance:0.00}m</color> - <color={angle}>{fish.Angle:0.0}º</color>";
    }

    Label LabelOf(SceneObject fish)
    {
        if (labels.TryGetValue(fish, out var label)) return label;
        labels[fish] = label = new Label(Letters with { Size = 13, Outline = Theme.Night }) { Wrap = true, Align = Align.Top };
        var place = new UIFollowScene { Id = $"DataInfo_{fish.Name}", Child = label };
        canvas.Add(place);
        if (camera != null) place.Configure(fish, camera, canvas);
        return label;
    }

    static Label Line(string id, Func<string> text) => new Label(Letters) { Id = id }.Bind(label => label.Text = text());
}
