/*
 * Draws one catch slot as a card in one of three looks, chosen once in the constructor. One Show
 * makes a sign with a text for a locked or free place, the other a frame in the colours of the
 * rarity with picture, name, weight, time and score.
 */
using Kestro.Runtime.Services;
using Kestro.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>A place for a catch with all that is known of the fish, or with what would fill it.</summary>
public sealed class FishSlotCard : Panel
{
    static readonly Skin Free = Theme.Well with { Border = Theme.White, BorderWidth = 3 };

    public FishSlotCard(FishSlotViewData slot, float width = 156, float height = 172)
    {
        (Width, Height) = (width, height);
        // Locked is asked before IsEmpty, so a locked place shows the lock whatever else it holds.
        // With UnlockAtLevel 0 there is no level to name, and the text stays empty.
        if (slot.Locked) Show(Theme.Well, "lock-key-fill", slot.UnlockAtLevel > 0 ? new Term("FSV_UNLOCK_AT", slot.UnlockAtLevel) : "");
        else if (slot.IsEmpty) Show(Free, "plus-bold", "FSV_EMPTY_SLOT");
        else Show(slot);
    }

    void Show(Skin skin, string sign, Term text)
    {
        Skin = skin;
        Child = new Column
        {
            AlignItems = Align.Center, Align = Align.Center, Gap = Theme.Space.S, Padding = 8,
            Children = [new Image(sign, 34) { Tint = Theme.InkSoft.WithAlpha(150) }, new Label(text, Theme.Small)],
        };
    }

    /// <summary>
    /// Reads Width, so the constructor sets the size first: 156 less 6 of padding on each side
    /// leaves 144 for the picture. A time of 125 seconds reads 02'05.
    /// </summary>
    void Show(FishSlotViewData slot)
    {
        Skin = Theme.Of(slot.Rarity).Frame;
        Child = new Column
        {
            Padding = new(6, 4, 6, 11), AlignItems = Align.Top,
            Children =
            [
                new Image(slot.FishIcon) { Grow = 1, Width = Width - 12, Scale = 1.15f },
                new Label(slot.Name, Theme.OnPicture.Sized(17)),
                new Row
                {
                    Gap = Theme.Space.S,
                    Children =
                    [
                        new Label(ConverterUtility.GetCurrentCultureWeight(slot.Weight), Theme.Tiny.OnDark),
                        new Label(GetFormattedTime(slot.Time), Theme.Tiny.OnDark),
                    ],
                },
                new Label($"<sprite name=glowing-star> {slot.Score:N0}", Theme.OnPicture.Sized(20)),
            ],
        };
    }

    /// <summary>Minutes and seconds. Nobody fights for an hour.</summary>
    public static string GetFormattedTime(int seconds) => $"{seconds / 60 % 60:00}'{seconds % 60:00}";
}
