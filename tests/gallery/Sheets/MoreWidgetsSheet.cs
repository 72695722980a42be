/*
 * Puts the widgets of store, journal and leaderboards on one page, with sample data in states that
 * show their variants. Build holds the whole tree; Product and Surface only make cells that share
 * a row's width. Products and ranks come from Sample, so changes there change this page as well.
 */
using Kestro.Gallery.Samples;
using Kestro.Ui;

namespace Kestro.Gallery.Sheets;

/// <summary>The widgets of store, journal and leaderboards, each once.</summary>
sealed class MoreWidgetsSheet : View
{
    /// <summary>
    /// The samples must be long enough for the indices used here: eight products and seven ranks.
    /// The eighth product is shown as owned but not selected through a copy, so the shop's own data
    /// stays as it is for other pictures. SetBadge finds its tab by the id "a" given in the same
    /// line, so the two must be changed together.
    /// </summary>
    protected override Element Build() => new Column
    {
        Padding = 16, Gap = 14, Skin = new Skin { Fill = (Theme.Deep, Theme.Night) },
        Children =
        [
            new Row
            {
                // Faces and burst have sizes of their own, and the meter grows into the width
                // between them. Its preview of 0.7 lies above its value of 0.4, so that both parts
                // can be seen.
                Gap = Theme.Space.L,
                Children =
                [
                    new PlayerFace(74, Art.Face("sailor")), new PlayerFace(74, Art.Face("admiral")) { Ring = Theme.Gold },
                    new Meter(30)
                    {
                        Grow = 1, Value = 0.4f, Preview = 0.7f, Text = "Meter with preview", Color = Theme.Leaf,
                    }, new Burst("−40%", 84),
                ],
            },
            new Column
            {
                Skin = Theme.Sheet, Padding = 16, Gap = 14, Grow = 1,
                Children =
                [
                    new TabStrip(new("a", "Badge", "gift-fill"), new("b", "On", "fish-fill"), new("c", "Tabs", "crown-fill"))
                        .With(tabs => tabs.SetBadge("a", "2")),
                    new Pager(null, new Column
                    {
                        AlignItems = Align.Top, Gap = 6,
                        Children = [new Label("Pager", Theme.Heading), new PageDots().With(dots => dots.Set(1, 4))],
                    }),
                    new Row
                    {
                        Gap = 14,
                        Children =
                        [
                            Product(Sample.LureShop.Products[0]), Product(Sample.LureShop.Products[3]),
                            Product(Sample.LureShop.Products[7] with { IsOwned = true, IsSelected = false }),
                        ],
                    },
                    new RankRow { Height = 60, Data = Sample.Ranks(7)[0] },
                    new RankRow { Height = 60, Data = Sample.Ranks(7)[6] },
                    new Row
                    {
                        Gap = Theme.Space.S,
                        Children = [new StatPill("barbell-fill", "Power", 24) { Grow = 1 }, new StatPill("waves-bold", "Range", 18) { Grow = 1 },
                            new StatPill("gauge-fill", "Speed", 3.2f) { Grow = 1 }],
                    },
                    new Row
                    {
                        Gap = Theme.Space.L,
                        Children =
                        [
                            new IconAmount("coin", "1,200"), new IconAmount("platinum", "90") { Color = Theme.Red },
                            new RewardTile(new("coin", 40)) { Side = 60 }, new Spacer(),
                            new PrimaryButton("") { Width = 130, Height = 60, IsBusy = true },
                        ],
                    },
                    new Row
                    {
                        Gap = 10, Grow = 1, AlignItems = Align.Fill,
                        Children = [Surface("Card", Theme.CardButton), Surface("Chosen", Theme.ChosenCard), Surface("Gold", Theme.GoldCard),
                            Surface("Feature", Theme.Feature)],
                    },
                ],
            },
        ],
    };

    /// <summary>
    /// Grow lets the cards of a row share its width, while the fixed height keeps them level
    /// whatever their data holds.
    /// </summary>
    static ProductCard Product(ProductData data) => new() { Grow = 1, Height = 174, Data = data };

    /// <summary>
    /// The lettering is chosen by comparing with Theme.Feature, not by measuring brightness as the
    /// language sheet does. Another dark skin would get the heading style unless it is added to
    /// this condition.
    /// </summary>
    static Panel Surface(string name, Skin skin) => new()
    {
        Grow = 1, Skin = skin, Child = new Label(name, skin == Theme.Feature ? Theme.OnPicture.Sized(19) : Theme.Heading.Sized(19))
        {
            Align = Align.Center,
        },
    };
}
