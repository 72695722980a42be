using Kestro.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>The running trip's score and the tier that it has reached.</summary>
/// <param name="Goal">the score of the next tier</param>
public sealed record FishingSlotsViewData(int Score, int Tier, bool IsTierReached, int Goal)
{
    /// <summary>"446/880": it says by itself that there is more to win.</summary>
    public static string WithGoal(int score, int goal) => score >= goal ? $"{score:N0}" : $"{score:N0}<size=80%>/{goal:N0}</size>";
}

/// <summary>What the trip is worth so far, in a small button for other screens: it leads to the trip's score.</summary>
public sealed class FishingSlotsView : Button
{
    readonly TierButton tierButton = new(44);
    readonly Label score = new(Theme.OnPicture.Sized(20));

    public FishingSlotsView(Action? onTap) : base(onTap)
    {
        (Height, Padding, Skin) = (54, new(5, 0, 16, 0), Theme.DarkButton with { Radius = 27, Lip = 4 });
        Child = new Row { Gap = Theme.Space.S, Align = Align.Center, Children = [tierButton, new Image("glowing-star", 26), score] };
    }

    public FishingSlotsViewData? Data
    {
        set
        {
            Visible = value != null;
            if (value == null) return;
            score.Text = FishingSlotsViewData.WithGoal(value.Score, value.Goal);
            tierButton.Set(null, value.Tier, value.IsTierReached);
        }
    }
}
