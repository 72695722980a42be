using Kestro.Ui;

namespace Kestro.Runtime.Events;

public enum MilestoneState { Locked, Ready, Collected }

/// <param name="Index">by which the server knows it</param>
public sealed record Milestone(int Index, int Score, Reward Reward, MilestoneState State);

public sealed record MilestoneTrackData(int Score, IReadOnlyList<Milestone> Milestones);

/// <summary>The rewards on the way, each at its score.</summary>
public sealed class MilestoneTrack : View<MilestoneTrackData>
{
    ScrollView track = null!;
    int? shown;

    /// <summary>Also gets what was pressed, for an explanation beside it.</summary>
    public Action<Milestone, Element>? OnMilestone { get; set; }
    public Action<Reward>? OnReward { get; set; }

    protected override Element Build() => track = new ScrollView
    {
        Id = "milestones", Horizontal = true, Height = 138, Margin = new(-14, 0), Padding = new(14, 8, 14, 0),
        Content = new Row { AlignItems = Align.TopLeft }.Each(() => Steps(), step => new MilestoneStep { Data = step, OnTap = OnMilestone, OnReward = OnReward }),
    };

    IEnumerable<(Milestone, float)> Steps()
    {
        int before = 0;
        foreach (var milestone in Data.Milestones)
        {
            yield return (milestone, GetProgress(Data.Score, before, milestone.Score));
            before = milestone.Score;
        }
    }

    /// <summary>How far the way from one threshold to the next is done. Two equal ones are one step.</summary>
    public static float GetProgress(long score, int before, int own) => own <= before ? score >= own ? 1 : 0 : Math.Clamp((score - before) / (float)(own - before), 0, 1);

    /// <summary>The milestone that the player is on the way to: before &lt;= score &lt; its own. Beyond the last one it's the last one.</summary>
    public static int GetCurrent(IReadOnlyList<Milestone> milestones, long score) =>
        Math.Min(milestones.TakeWhile(milestone => milestone.Score <= score).Count(), milestones.Count - 1);

    protected override void Updated()
    {
        int next = GetCurrent(Data.Milestones, Data.Score);
        if (shown == next) return; // whoever has scrolled on and collects there stays there
        shown = next;
        track.Animate("open", 0.3f, _ => { }).Then(() => track.ScrollTo((next - 1.5f) * MilestoneStep.Length));
    }
}

/// <summary>A reward and the piece of the bar that leads to it.</summary>
public sealed class MilestoneStep : View<(Milestone Milestone, float Progress)>
{
    public const float Length = 124;

    public Action<Milestone, Element>? OnTap { get; set; }
    public Action<Reward>? OnReward { get; set; }

    protected override Element Build()
    {
        var (milestone, progress) = Data;
        bool ready = milestone.State == MilestoneState.Ready;
        var tile = new Button
        {
            Id = $"milestone{milestone.Index}", Align = Align.TopRight, Width = 82, Height = 82,
            Enabled = milestone.State != MilestoneState.Collected,
            Children =
            [
                ready ? new Panel { Margin = -5, Skin = new Skin { Fill = Theme.Green, Radius = 21, Shadow = new(Theme.Green, 14) } } : null,
                new RewardTile(milestone.Reward with { Name = "" }) { Side = 82 },
                ready ? new Badge { Term = "LE_COLLECT", Color = Theme.Leaf, Align = Align.Top, Margin = new(0, -12, 0, 0) } : null,
                milestone.State == MilestoneState.Collected ? new Image("check-bold", 46) { Tint = Theme.White, Align = Align.Center } : null,
            ],
        };
        tile.OnTap = () =>
        {
            if (ready) OnTap?.Invoke(milestone, tile);
            else OnReward?.Invoke(milestone.Reward);
        };
        var score = new Button
        {
            Id = $"score{milestone.Index}", Align = Align.BottomRight, Width = 82, Height = 30, Margin = new(0, 0, 0, 3),
            Skin = new Skin { Fill = progress >= 1 ? Theme.Leaf : Theme.Deep, Border = Theme.White, BorderWidth = 2.5f, Radius = 15 },
            Child = new Label($"{milestone.Score:N0}", Theme.OnBar) { Align = Align.Center },
        };
        score.OnTap = () => OnTap?.Invoke(milestone, score);
        if (ready) tile.Pulse(0.03f);
        return new Panel
        {
            Width = Length, Height = 124,
            Children =
            [
                new ProgressBar { Height = 16, Value = progress, Align = Align.BottomBar, Margin = new(0, 0, -6, 10), Color = Theme.Leaf },
                score,
                tile,
            ],
        };
    }
}
