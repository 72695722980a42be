using Kestro.Runtime.Services;
using Kestro.Ui;

namespace Kestro.Runtime.Gameplay;

/// <summary>What the player's gear can do in this match.</summary>
public sealed record GearAbilities(float Strength, float Recovery, float Speed, float Grip);

/// <summary>
/// For who doesn't know yet what the numbers of gear are for: one of them, with its name and its sign from the tackle box, beside what it does, and only
/// while it does that.
/// </summary>
public sealed class AbilityTag : Row
{
    const float Rise = 5;

    public AbilityTag(GearAttribute ability, float value)
    {
        Height = 32;
        Padding = new(9, 0, 12, 0);
        Gap = 5;
        AlignItems = Align.Center;
        Skin = Theme.Glass with { Radius = 16, Shadow = default };
        Touchable = false;
        Alpha = 0;
        Children =
        [
            new Image(IconMapProxy.SignOf(ability), 21) { Tint = Theme.White }, new Label(new Term($"GA_{$"{ability}".ToUpperInvariant()}"), Theme.Strong.OnDark.Sized(16)),
            new Label($"{value:#,0.#}", Theme.OnPicture.Sized(20)) { Color = Theme.Amber },
        ];
        EveryFrame("work", seconds =>
        {
            Alpha = Math.Clamp(Alpha + (IsAtWork ? Rise : -Rise / 2) * seconds, 0, 1);
            return true;
        });
    }

    public bool IsAtWork { get; set; }
}
