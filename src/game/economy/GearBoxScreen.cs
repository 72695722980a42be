/*
 * Plays a won box as a queue of steps. Build creates the elements that the other methods change,
 * so it has to run before Updated, which cuts the groups into steps and starts the first. Each tap
 * then runs GoOn, which takes one step and replaces what is on the stage. When the queue is empty,
 * or Skip is pressed, ShowAll puts up the summary, and a tap after that invokes OnClose.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Economy;

public sealed record GearBoxData(string Name, SKImage Picture, IReadOnlyList<GearBoxGroup> Groups);

/// <summary>The box's contents of one kind, shown together.</summary>
public sealed record GearBoxGroup(string Name, IReadOnlyList<Reward> Rewards);

/// <summary>A gear box gives up its contents: kind by kind with each press, the precious ones alone, and at last all together.</summary>
public sealed class GearBoxScreen : View<GearBoxData>
{
    Label title = null!, hint = null!;
    Panel stage = null!;
    Image box = null!;
    Badge left = null!;
    Rays rays = null!;
    ActionButton skip = null!;
    /// <summary>
    /// Each step holds either one reward of Epic or above, or a list that isn't empty with lesser
    /// ones only.
    /// </summary>
    Queue<(string Name, IReadOnlyList<Reward> Rewards)> steps = [];
    bool allShown;

    public Action? OnClose { get; set; }

    /// <summary>
    /// The rays get the stage through a lambda because it is created further down in this same
    /// initializer.
    /// </summary>
    protected override Element Build() => new TapArea(GoOn)
    {
        Id = "goOn", Skin = new Skin { Fill = (Theme.Night.WithAlpha(200), Theme.Night.WithAlpha(240)) },
        Children =
        [
            rays = new Rays(() => stage) { Reach = 420 },
            new SafeArea
            {
                Children =
                [
                    new Column
                    {
                        Padding = new(20, 72, 20, 28), Gap = Theme.Space.M, AlignItems = Align.Top,
                        Children =
                        [
                            title = new Label(Data.Name, Theme.Display.Sized(50)),
                            stage = new Panel { Grow = 1, Width = 500 },
                            new Panel
                            {
                                Width = 300, Height = 280,
                                Children = [box = new Image(Data.Picture),
                                    left = new Badge { Color = Theme.Sunset, Align = Align.Right, Margin = new(0, 90, -20, 0), Scale = 1.3f }],
                            },
                            hint = new Label("Tap to go on", Theme.Body.OnDark.Sized(20)),
                        ],
                    },
                    skip = new QuietButton("Skip", ShowAll)
                    {
                        Id = "skip", Look = Theme.DarkButton, Height = 50, MinWidth = 96, TextSize = 20, Align = Align.TopRight,
                        Margin = new(0, 14, 14, 0),
                    },
                ],
            },
        ],
    };

    protected override void Updated()
    {
        if (steps.Count > 0 || allShown) return;
        foreach (var group in Data.Groups)
        {
            // A group of one Epic and two lesser rewards makes two steps: the Epic under its own
            // name, then the pair under the group's name.
            foreach (var precious in group.Rewards.Where(reward => reward.Rarity >= Rarity.Epic)) steps.Enqueue((precious.Name, [precious]));
            var others = group.Rewards.Where(reward => reward.Rarity < Rarity.Epic).ToList();
            // GoOn reads the first reward of a step, so an empty one must not get into the queue.
            if (others.Count > 0) steps.Enqueue((group.Name, others));
        }
        hint.Pulse(0.04f);
        GoOn();
    }

    void GoOn()
    {
        if (allShown) { OnClose?.Invoke(); return; }
        // A box without rewards gets here from Updated and shows the summary at once.
        if (!steps.TryDequeue(out var step)) { ShowAll(); return; }
        // Steps don't mix precious and lesser rewards, so the first one speaks for all of them.
        bool alone = step.Rewards[0].Rarity >= Rarity.Epic;
        rays.Color = Theme.Of(step.Rewards[0].Rarity).Frame.Fill.Top;
        rays.Visible = alone;
        title.Text = step.Name;
        title.PopIn();
        // Counts rewards, not steps: with one Epic and a group of three still waiting, the badge
        // says "4 more".
        int more = steps.Sum(next => next.Rewards.Count);
        left.Text = more > 0 ? $"{more} more" : "";
        stage.Child = alone ? Precious(step.Rewards[0]) : Tiles(step.Rewards, 118);
        box.Animate("jump", 0.4f, t => box.Scale = 1 + 0.08f * MathF.Sin(t * MathF.PI));
    }

    static Panel Precious(Reward reward)
    {
        var look = Theme.Of(reward.Rarity);
        var card = new Panel
        {
            Width = 300, Height = 330, Align = Align.Center,
            Skin = look.Frame with { Radius = 30, Lip = 9, BorderWidth = 5, Shadow = new(look.Color, 36) },
            Children =
            [
                new Image(reward.Picture) { Margin = new(18, 30, 18, 76) },
                new Label(look.Name, Theme.Display.Sized(32)) { Align = Align.Bottom, Margin = new(0, 0, 0, 24) },
                new AmountLabel(reward.Amount) { Visible = reward.Amount > 1, TextSize = 34, Margin = new(0, 0, 22, 74) },
            ],
        };
        card.PopIn(0.8f);
        return card;
    }

    static Flow Tiles(IEnumerable<Reward> rewards, float size)
    {
        var tiles = rewards.Select(reward => new RewardTile(reward) { Side = size, OnDark = true }).ToList();
        foreach (var (i, tile) in tiles.Index()) tile.PopIn().After(i * 0.12f);
        return new Flow { Gap = Theme.Space.L, Centered = true, Align = new(Place.Fill, Place.Center), Children = [.. tiles] };
    }

    void ShowAll()
    {
        (allShown, rays.Visible, skip.Visible, box.Visible, left.Visible) = (true, false, false, false, false);
        // Drops what Skip has left unseen; nothing is lost, since the summary below is made from
        // Data and not from the queue.
        steps.Clear();
        title.Text = Data.Name;
        hint.Text = "Tap to collect";
        box.Parent!.Visible = false;
        // The sort is stable, so rewards of equal rarity stay in the order of their groups.
        stage.Child = Tiles(Data.Groups.SelectMany(group => group.Rewards).OrderByDescending(reward => reward.Rarity), 108);
    }
}
