using Kestro.Ui;

namespace Kestro.Runtime.Home;

/// <param name="Most">with which a trip begins</param>
/// <param name="HasJustCast">the player comes back from one, and hasn't seen yet that it is spent</param>
public sealed record CastsData(int Most, int Left, bool HasJustCast);

/// <summary>A trip's casts side by side. The one that was just spent goes out before the player's eyes.</summary>
public sealed class CastsBar : Row
{
    const float Wait = 0.7f, Goes = 0.9f;

    static readonly Skin Spent = new() { Fill = Theme.Night.WithAlpha(150), Radius = 4.5f }, Whole = new() { Fill = Theme.Gold, Radius = 4.5f };

    public CastsBar() => (Gap, Touchable) = (4, false);

    public CastsData? Data
    {
        get;
        set
        {
            if (field == value) return;
            bool isSame = field is { HasJustCast: true } && value != null && field with { HasJustCast = false } == value;
            field = value;
            Visible = value != null;
            if (!isSame) Show(); // or a second look at the same would cut the farewell short
        }
    }

    void Show() => Children = Data is not { } casts ? [] : [.. Enumerable.Range(0, casts.Most).Select(cast => Cast(cast, casts))];

    static Panel Cast(int number, CastsData casts)
    {
        var whole = new Panel { Align = Align.Fill, Skin = Whole, Visible = number < casts.Left || number == casts.Left && casts.HasJustCast };
        if (number == casts.Left && casts.HasJustCast)
            whole.Animate("spent", Goes, t => (whole.Alpha, whole.Scale) = (1 - t, 1 + 1.8f * t)).After(Wait);
        return new() { Grow = 1, Height = 9, Skin = Spent, Children = [whole] };
    }
}
