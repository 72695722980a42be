/*
 * Draws two cards for a match: the lure with its endurance and shields, and the fish on the line.
 * In LurePanel, Build lays out elements whose bindings read Data, and the nested EnduranceCells
 * paints the points as a bar. PlayEnduranceBreak only animates; the numbers and cells change
 * through Data, so a lost point needs both. FishPanel merely frames a FishCard and passes its data
 * on.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// Endurance counts whole points, one cell each. MaxShields is 0 unless set, and then Shields alone
/// decides how many icons there are.
/// </summary>
public sealed record LureData(string Name, SKImage Picture, Rarity Rarity, int Endurance, int MaxEndurance, int Shields)
{
    /// <summary>Spent ones stay to be seen.</summary>
    public int MaxShields { get; init; }
}

/// <summary>The lure in the water and how much it can still take. A press explains it.</summary>
public sealed class LurePanel : View<LureData>
{
    /// <summary>
    /// Caps the icons, not the count: with 10 of 12 shields left, eight icons show and all are lit.
    /// </summary>
    const int MostShields = 8;

    static readonly Skin Hit = Theme.Glass with { Fill = Theme.Red.WithAlpha(170), Border = Theme.White, Shadow = new(Theme.Red, 16) };

    /// <summary>
    /// Last child of the card, so it lies over the rest; untouchable, so that a press still reaches
    /// the button.
    /// </summary>
    readonly Panel enduranceBreak = new() { Alpha = 0, Touchable = false, Skin = Hit };
    /// <summary>
    /// Filled while Build runs. The press handler reads the field only when pressed, so it finds
    /// the finished bar to point at.
    /// </summary>
    EnduranceCells cells = null!;

    protected override Element Build() => new Button(() => Tooltip.Show(cells, "TT_LURE_ENDURANCE_TITLE", "TT_LURE_ENDURANCE"))
    {
        Width = 256, Height = 84,
        Children =
        [
            new Row
            {
                Gap = 10, Padding = new(8, 8, 14, 8), Skin = Theme.Glass,
                Children =
                [
                    new Panel { Width = 68, Height = 68, Child = new Image { Margin = new(7, 5, 7, 10) }.Bind(image => image.Source = Data.Picture) }
                        .Bind(frame => frame.Skin = Theme.Of(Data.Rarity).Frame with { Radius = 15 }),
                    new Column
                    {
                        Grow = 1, Gap = 4,
                        Children =
                        [
                            new Label(Theme.Strong.OnDark.Sized(16)) { ShrinkTo = 0.75f }.Bind(label => label.Text = Data.Name),
                            new Panel
                            {
                                Id = "endurance", Height = 24,
                                Children =
                                [
                                    cells = new EnduranceCells().Bind(cells => (cells.Left, cells.Most) = (Data.Endurance, Data.MaxEndurance)),
                                    new Row // as among the numbers of the lure in the tackle box
                                    {
                                        Align = Align.Center, Gap = 4, AlignItems = Align.Center,
                                        Children =
                                        [
                                            new Image("heart-fill", 15) { Tint = Theme.White },
                                            new Label(Theme.OnBar).Bind(label => label.Text = $"{Data.Endurance}/{Data.MaxEndurance}"),
                                        ],
                                    },
                                ],
                            },
                            new Row { Gap = 2 }.Each(Shields,
                                isLeft => new Image("shield-fill", 17) { Tint = isLeft ? Theme.Amber : Theme.White.WithAlpha(64) }),
                        ],
                    },
                ],
            },
            enduranceBreak,
        ],
    };

    /// <summary>Whether each of them is left.</summary>
    IEnumerable<bool> Shields() => Enumerable.Range(0, Math.Min(MostShields, Math.Max(Data.Shields, Data.MaxShields))).Select(i => i < Data.Shields);

    /// <summary>It has lost a point.</summary>
    public void PlayEnduranceBreak()
    {
        // Starts at full strength and fades to nothing, so the overlay needs no hiding afterwards.
        enduranceBreak.Animate("alpha", 0.3f, t => enduranceBreak.Alpha = 1 - t, Theme.Ease.In);
        // Swings up to 8 to either side and dies down as t nears 1; 30 radians make nearly five
        // swings.
        this.Animate("shake", 0.35f, t => Offset = new(8 * (1 - t) * MathF.Sin(t * 30), 0), Theme.Ease.Linear).Then(() => Offset = default);
    }

    /// <summary>One cell for each point, so that a lost one is seen.</summary>
    sealed class EnduranceCells : Element
    {
        public int Left { get; set => Set(ref field, value, Change.Paint); }
        /// <summary>
        /// Starts at 1 because Paint divides by it.
        /// </summary>
        public int Most { get; set => Set(ref field, value, Change.Paint); } = 1;

        /// <summary>
        /// Asks for no room of its own; Paint works with the Bounds that the layout gives.
        /// </summary>
        protected override SKSize MeasureContent(SKSize room) => SKSize.Empty;

        protected override void Paint(SKCanvas canvas)
        {
            Theme.Track.Paint(canvas, Bounds);
            var inner = SKRect.Inflate(Bounds, -4, -4);
            // The gaps come off first and the cells share the rest: 150 wide with 10 points gives
            // (150 - 22.5) / 10 = 12.75 each. Above 12 points the gap narrows to leave the cells
            // more width.
            float gap = Most > 12 ? 1 : 2.5f, width = (inner.Width - gap * (Most - 1)) / Most;
            // The warning colour depends on the points left, not on their share: 2 of 3 is as
            // alarming as 2 of 20.
            var color = Left > 2 ? Theme.Leaf : Theme.Ember;
            // Spent points aren't drawn, so the track shows through at the right; at 0 only the
            // track remains.
            for (int i = 0; i < Left; i++)
                canvas.DrawRoundRect(SKRect.Create(inner.Left + i * (width + gap), inner.Top, width, inner.Height), 4, 4, color.ToPaint(inner));
        }
    }
}

/// <summary>The fish on the line.</summary>
public sealed class FishPanel : Panel
{
    readonly FishCard card = new() { OnDark = true, HasLongName = true };

    public FishPanel() => (Skin, Padding, Child) = (Theme.Glass, new(8, 8, 8, 4), card);

    /// <summary>
    /// Goes straight to the card; the panel keeps no copy to read back.
    /// </summary>
    public FishCardData Fish { set => card.Update(value); }
}
