using Kestro.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>The running trip's score and the tier that it has reached.</summary>
public sealed record FishingSlotsViewData(int Score, int Tier, bool IsTierReached);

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
            score.Text = $"{value.Score:N0}";
            tierButton.Set(null, value.Tier, value.IsTierReached);
        }
    }
}
