using Kestro.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>The running trip's score and the tier that it has reached.</summary>
/// <param name="Goal">the score of the next tier</param>
public sealed record FishingSlotsViewData(int Score, int Tier, bool IsTierReached, int Goal)
{
    /// <summary>What the first tier pays: it is shown until it is won.</summary>
    public Reward? FirstPrize { get; init; }

    /// <summary>"446/880": it says by itself that there is more to win.</summary>
    public static string WithGoal(int score, int goal) => score >= goal ? $"{score:N0}" : $"{score:N0}<size=80%>/{goal:N0}</size>";
}

/// <summary>What the trip is worth so far, in a small button for other screens: it leads to the trip's score.</summary>
public sealed class FishingSlotsView : Button
{
    readonly TierButton tierButton = new(48);
    readonly Label score = new(Theme.OnPicture.Sized(20));
    readonly IconAmount prize = new("coin", "", Theme.OnPicture.Sized(20)) { Id = "firstPrize" };
    readonly Image leadsTo = new("caret-right-bold", 16) { Tint = Theme.Mist };

    public FishingSlotsView(Action? onTap) : base(onTap)
    {
        (Height, Padding, Skin) = (54, new(3, 0, 16, 0), Theme.DarkButton with { Radius = 27, Lip = 4 });
        Child = new Row { Gap = Theme.Space.S, Align = Align.Center, Children = [tierButton, new Image("glowing-star", 26), score, leadsTo, prize] };
    }

    public FishingSlotsViewData? Data
    {
        set
        {
            Visible = value != null;
            if (value == null) return;
            score.Text = FishingSlotsViewData.WithGoal(value.Score, value.Goal);
            tierButton.Set(null, value.Tier, value.IsTierReached);
            prize.Visible = leadsTo.Visible = value is { IsTierReached: false, FirstPrize: not null };
            if (value.FirstPrize is { } first) (prize.Icon, prize.Text) = (first.Icon, $"{first.Amount:N0}");
        }
    }
}
