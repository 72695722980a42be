/*
 * Builds the popup, the titles and the cards from which filters are chosen, without holding any
 * choice itself. Each card gets a function that tells whether it is chosen and an action for the
 * tap, and its skin is bound to that function. Rarities and Fish work on whole lists: a tap passes
 * the present list through Changed and gives the new one to onChange. The caller has to keep that
 * list where its chosen function reads it, or the cards go on showing the old choice.
 */
using Kestro.Core;
using Kestro.Ui;
using Rarity = Kestro.Core.Rarity;

namespace Kestro.Runtime.Inventory;

/// <summary>What the filters of the store and of the tackle box have in common: a popup with cards, each of them green while it is chosen.</summary>
public static class FilterOptions
{
    /// <summary>
    /// The order of the cards. Each of these values is also cast by number to the rarity of the
    /// user interface further down.
    /// </summary>
    static readonly Rarity[] Kinds = [Rarity.Common, Rarity.Rare, Rarity.Epic, Rarity.Legendary];

    /// <param name="isOn">there is something to take back</param>
    /// <param name="order">what comes first</param>
    /// <param name="only">what is left out; null for what makes no sense here</param>
    public static PopupFrame Popup(Action onClose, Action onReset, Func<bool> isOn, Element order, params IReadOnlyList<Element?> only) => new("SV_SORT", onClose)
    {
        Content = new Column
        {
            Gap = 10,
            Children = [Title("SV_ORDER"), order, only.All(part => part == null) ? null : Title("SV_SHOW_ONLY"), .. only],
        },
        Buttons =
        [
            new QuietButton("SV_SHOW_ALL", onReset) { Id = "reset" }.Bind(button => button.Enabled = isOn()),
            new PrimaryButton("SV_DONE", onClose) { Id = "done" },
        ],
    };

    static SectionHeader Title(Term text) => new(text) { Height = 26 };

    /// <summary>
    /// The skin is set in a binding and not just once, so that it can follow isOn after the choice
    /// has changed.
    /// </summary>
    static Button Option(string id, Element face, Func<bool> isOn, Action onTap) => new Button(onTap) { Id = id, Child = face }
        .Bind(button => button.Skin = isOn() ? Theme.ChosenCard : Theme.CardButton);

    /// <summary>
    /// Options fill two columns, so four of them make two lines. One without a sign gets a null
    /// child in place of the image, and only its name is shown.
    /// </summary>
    public static Grid Words(params (string Id, Term Name, string? Sign, Func<bool> IsOn, Action OnTap)[] options) => new()
    {
        Columns = 2, Gap = Theme.Space.S, CellHeight = 50,
        Children =
        [
            .. options.Select(option => Option(option.Id, new Row
            {
                Gap = 7, Align = Align.Center, AlignItems = Align.Center,
                Children = [option.Sign == null ? null : new Image(option.Sign, 20) { Tint = Theme.InkSoft }, new Label(option.Name, Theme.Strong.Sized(17))],
            }, option.IsOn, option.OnTap)),
        ],
    };

    /// <summary>Nothing chosen means all of them.</summary>
    public static Row Rarities(Func<IReadOnlyList<Rarity>> chosen, Action<IReadOnlyList<Rarity>> onChange)
    {
        Button Kind(string id, Term name, SkiaSharp.SKColor color, Func<bool> isOn, Action onTap) =>
            Option(id, new Label(name, Theme.Strong.Sized(15)) { Align = Align.Center, Color = color }, isOn, onTap);
        // An empty list stands for all, so this card is on exactly while nothing is chosen, and a
        // tap on it hands over an empty list.
        var all = Kind("allRarities", "SV_ALL", Theme.Ink, () => chosen().Count == 0, () => onChange([]));
        // Only this card has a fixed width; the others grow to share the rest of the row.
        all.Width = 50;
        return new()
        {
            Gap = 7, Height = 50, AlignItems = Align.Fill,
            Children =
            [
                all,
                .. Kinds.Select(rarity =>
                {
                    // The cast goes by number, not by name. Both enums must give a rarity the same
                    // value, or a card gets the name and color of another one without any compile
                    // error.
                    var look = Theme.Of((Kestro.Ui.Rarity)(int)rarity);
                    // The list is asked for again at the tap, so each tap builds on the choice of
                    // that moment. Taking out the last rarity leaves an empty list, which means
                    // all again.
                    var card = Kind($"{rarity}", look.Name, look.Color, () => chosen().Contains(rarity), () => onChange(Changed(chosen(), rarity)));
                    card.Grow = 1;
                    return card;
                }),
            ],
        };
    }

    /// <summary>Null without any.</summary>
    public static ScrollView? Fish(
        IReadOnlyList<(FishFamilyType Family, FishCardData Card)> families, Func<IReadOnlyList<FishFamilyType>> chosen, Action<IReadOnlyList<FishFamilyType>> onChange)
    {
        const int columns = 4;
        const float lineHeight = 98, most = 270;
        // The division rounds up to full lines: 5 families give (5 + 3) / 4 = 2 lines and a height
        // of 2 * 98 + 12 = 208. With 9 it would be 3 lines and 306, so the height stops at 270 and
        // the rest is scrolled to.
        return families.Count == 0 ? null : new()
        {
            Height = Math.Min(most, (families.Count + columns - 1) / columns * lineHeight + 12), Padding = new(2, 6), Content = new Grid
            {
                Columns = columns, Gap = Theme.Space.S,
                Children =
                [
                    .. families.Select(fish => Option($"{fish.Family}", new FishCard(fish.Card) { PictureWidth = 84, Align = Align.Center, Margin = 6 },
                        () => chosen().Contains(fish.Family), () => onChange(Changed(chosen(), fish.Family)))),
                ],
            },
        };
    }

    /// <summary>
    /// Takes the item out if it is there, or else adds it at the end: A and B become B after a tap
    /// on A, or A, B and C after one on C. The result is a new list both times, so a FilterData
    /// that holds the old one stays as it was.
    /// </summary>
    static IReadOnlyList<T> Changed<T>(IReadOnlyList<T> chosen, T item) => chosen.Contains(item) ? [.. chosen.Where(other => !Equals(other, item))] : [.. chosen, item];
}
