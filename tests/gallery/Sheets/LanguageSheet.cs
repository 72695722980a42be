/*
 * Lays out the theme as rows of labelled panels, so that colours, buttons and content surfaces can
 * be compared side by side. Build lists names with their fills or skins; Swatches and Surfaces
 * turn each list into a row, and both leave the single panel to Surface. Surface picks the
 * lettering from the fill's brightness, so new entries need no text colour of their own.
 */
using Kestro.Ui;

namespace Kestro.Gallery.Sheets;

/// <summary>The colours and surfaces of the theme on one page.</summary>
sealed class LanguageSheet : View
{
    /// <summary>
    /// The rarity row is made from the enum's values, so a new rarity appears here without a
    /// change, provided that Theme.Of knows it. The sheet with the text sizes has Grow set and
    /// takes the height that the rows above leave.
    /// </summary>
    protected override Element Build() => new Column
    {
        Padding = 16, Gap = 12, Skin = new Skin { Fill = (Theme.Deep, Theme.Night) },
        Children =
        [
            new Label("Colours", Theme.Display.Sized(32)),
            Swatches(("Ink", Theme.Ink), ("InkSoft", Theme.InkSoft), ("Mist", Theme.Mist), ("Deep", Theme.Deep), ("Night", Theme.Night)),
            Swatches(("Sky", Theme.Sky), ("Green", Theme.Green), ("Coral", Theme.Coral), ("Red", Theme.Red), ("Amber", Theme.Amber)),
            Swatches(("Wave", Theme.Wave), ("Leaf", Theme.Leaf), ("Sunset", Theme.Sunset), ("Ember", Theme.Ember), ("Gold", Theme.Gold)),
            new Label("What can be pressed has a lip", Theme.Display.Sized(32)),
            Surfaces(("Green: go on", Theme.GreenButton), ("Blue: another way", Theme.BlueButton), ("Gold: costs money", Theme.GoldButton)),
            Surfaces(("Red: something is lost", Theme.RedButton), ("White: later, back", Theme.WhiteButton),
                ("Dark: over pictures", Theme.DarkButton)),
            new Label("What carries content is flat", Theme.Display.Sized(32)),
            Surfaces(("Sheet", Theme.Sheet), ("Card", Theme.Card), ("Well", Theme.Well), ("Glass", Theme.Glass)),
            new Label("Rarity", Theme.Display.Sized(32)),
            Surfaces([.. Enum.GetValues<Rarity>().Select(rarity => (Theme.Of(rarity).Name, Theme.Of(rarity).Frame))]),
            new Column
            {
                Grow = 1, Padding = new(20, 10), Skin = Theme.Sheet, AlignItems = Align.MiddleBar,
                Children =
                [
                    new Label("Heading 24: names and numbers", Theme.Heading),
                    new Label("Body 18: what has to be read", Theme.Body),
                    new Label("Small 15: what explains", Theme.Small),
                ],
            },
        ],
    };

    /// <summary>
    /// The template for plain colours. Swatches copies it with another fill, so this shared skin
    /// itself is never altered.
    /// </summary>
    static readonly Skin Swatch = new() { Radius = 14, Border = Theme.White.WithAlpha(60) };

    /// <summary>
    /// A Fill can be one colour or a pair that runs from top to bottom, which is why Ink and Wave
    /// can go through the same method.
    /// </summary>
    static Row Swatches(params (string Name, Fill Color)[] colors) => new()
    {
        Gap = 10,
        Children = [.. colors.Select(color => Surface(color.Name, Swatch with { Fill = color.Color }, 58))],
    };

    /// <summary>
    /// Takes whole skins, so borders and lips are shown as they are. The panels are 78 high instead
    /// of the 58 of the swatches.
    /// </summary>
    static Row Surfaces(params (Term Name, Skin Skin)[] skins) => new()
    {
        Gap = 10,
        Children = [.. skins.Select(skin => Surface(skin.Name, skin.Skin, 78))],
    };

    static Panel Surface(Term name, Skin skin, float height)
    {
        // Adds up the three channels of the lower colour, at most 765, and ignores the upper one.
        // A grey of 190 gives 570 and counts as light; a grey of 180 gives 540 and counts as dark.
        bool isLight = skin.Fill.Bottom.Red + skin.Fill.Bottom.Green + skin.Fill.Bottom.Blue > 560;
        return new Panel
        {
            Grow = 1, Height = height, Skin = skin, Padding = 8,
            Child = new Label(name, isLight ? Theme.Heading.Sized(17) : Theme.OnPicture.Sized(17)) { Align = Align.Center, Wrap = true },
        };
    }
}
