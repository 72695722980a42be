using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>What a rod, reel or line adds to the three that work together.</summary>
/// <param name="IsShown">it is the piece on show; the others are those in use</param>
public sealed record SetScore(string Sign, int Value, bool IsShown);

/// <summary>What an item is and what it can do, ready to be shown.</summary>
public sealed record InventoryGearInfoViewData(Term Name, Rarity Rarity)
{
    /// <summary>0 for what has none.</summary>
    public int Level { get; init; }
    public bool IsMaxLevel { get; init; }
    /// <summary>Money has none.</summary>
    public bool HasRarity { get; init; } = true;
    /// <summary>With how much better each is than what is in use.</summary>
    public IReadOnlyList<Stat> Stats { get; init; } = [];
    /// <summary>For a lure: whom it attracts.</summary>
    public IReadOnlyList<FishCardData> Fishes { get; init; } = [];
    /// <summary>No fish of the spot wants the lure.</summary>
    public bool IsUselessLure { get; init; }
    /// <summary>For a rod, reel or line: rod, reel and line with this piece among them.</summary>
    public IReadOnlyList<SetScore> Scores { get; init; } = [];
    /// <summary>What they add up to, as places ask for it.</summary>
    public int GearScore { get; init; }
    /// <summary>For what has no numbers.</summary>
    public Term? Text { get; init; }

    public bool IsLure => Fishes.Count > 0 || IsUselessLure;
}

/// <summary>Name, rarity, level and abilities of an item, wherever one is shown.</summary>
public sealed class InventoryGearInfoView : View<InventoryGearInfoViewData>
{
    static readonly Skin Strip = new() { Fill = Theme.Night.WithAlpha(110), Radius = 13 }, LightStrip = Theme.Well with { Radius = 13 };

    /// <summary>Light letters, for dark surroundings.</summary>
    public bool OnDark { get; init; }
    /// <summary>Beside the name.</summary>
    public IReadOnlyList<Element> Buttons { get; init; } = [];

    /// <summary>False where the name stands elsewhere: then rarity and level are in the middle.</summary>
    public bool IsNamed { get; init; } = true;

    /// <summary>How far the name is from the left, and what the item can do.</summary>
    public float Title { get; set; }
    public float Abilities { get; set; }
    public int Columns { get; set; } = 2;

    TextStyle Quiet(float size) => Theme.Strong.Sized(size) with { Color = OnDark ? Theme.Mist : Theme.InkSoft };

    protected override Element Build() => OnDark
        ? new Column { Gap = 6, Children = [Head(), new Spacer(), Text(), LureStats(), Caption(), Stats(), Fish(), Score()] }
        : new Column { Gap = Theme.Space.M, Children = [Head(), Text(), Pills(), Caption(), Fish(), Score()] };

    /// <summary>Where there is room, every number has its name.</summary>
    Row Pills() => new Row { Id = "stats", Gap = Theme.Space.S, AlignItems = Align.Fill }
        .Each(() => Data.Stats, stat => new StatPill(stat.Sign, stat.Name, stat.Text, stat.Change) { Grow = 1 }).Bind(row => row.Visible = Data.Stats.Count > 0);

    Row Head() => new Row
    {
        Gap = Theme.Space.S, Height = IsNamed ? 48 : float.NaN,
        Children =
        [
            new Column
            {
                Grow = 1, Gap = 2,
                Children =
                [
                    new Label((OnDark ? Theme.OnPicture.Sized(25) : Theme.Heading.Sized(26)) with { LineHeight = 1.1f }) { Id = "name" }
                        .Bind(label => (label.Term, label.Visible) = (Data.Name, IsNamed)),
                    new Row
                    {
                        Align = IsNamed ? Align.Left : Align.Center, Gap = 7, Height = 22, AlignItems = Align.Center,
                        Children =
                        [
                            new Label(Theme.Strong.Sized(15)).Bind(label => (label.Term, label.Color) = ($"R_{Data.Rarity}".ToUpperInvariant(), RarityColor)),
                            new LevelContainer().Bind(badge =>
                            {
                                badge.Visible = Data.Level > 0;
                                badge.SetContainer(Data.Level, 0, Data.IsMaxLevel, Data.Rarity);
                            }),
                        ],
                    }.Bind(line => line.Visible = Data.HasRarity),
                ],
            },
            .. Buttons,
        ],
    }.Bind(head => (head.Margin, head.Visible) = (new(Title, 0, 0, 0), IsNamed || Data.HasRarity));

    SkiaSharp.SKColor RarityColor => OnDark ? Theme.Of(Data.Rarity).OnDark : Theme.Of(Data.Rarity).Color;

    Label Text() => new Label(Quiet(18)) { Id = "text", Wrap = true, Align = Align.Center }.Bind(label => (label.Term, label.Visible) = (Data.Text, Data.Text != null));

    /// <summary>A lure has few numbers and many friends: one line is enough for them.</summary>
    Row LureStats() => new Row { Id = "lureStats", Gap = Theme.Space.M, Height = 24 }.Each(() => Data.IsLure ? Data.Stats : [], stat => new Row
    {
        Gap = 5, AlignItems = Align.Center,
        Children =
        [
            new Image(stat.Sign, 19) { Tint = Theme.Wave.Top }, new Label(stat.Text, Theme.Strong.OnDark),
            stat.Change == 0 ? null : new Label($"{(stat.Change > 0 ? "+" : "−")}{MathF.Abs(stat.Change):#,0.#}", Theme.Strong.Sized(14))
            {
                Color = stat.Change > 0 ? Theme.Leaf.Top : Theme.Ember.Top,
            },
        ],
    }).Bind(row => (row.Visible, row.Margin) = (Data.IsLure && Data.Stats.Count > 0, new(Abilities, 0, 0, 0)));

    Row Caption() => new Row
    {
        Gap = 6, Align = Align.Left,
        Children =
        [
            new Image("tackle-fishing-lure", 18).Bind(sign => (sign.Icon, sign.Tint) = Data.IsUselessLure ? ("warning-fill", Theme.Amber)
                : ("tackle-fishing-lure", OnDark ? Theme.Leaf.Top : Theme.Green)),
            new Label(Quiet(15)).Bind(text => (text.Term, text.Color) = Data.IsUselessLure ? ((Term)"IV_USELESS_LURE", OnDark ? Theme.Amber : Theme.Coral)
                : ("IV_LIKED_BY", Quiet(15).Color)),
        ],
    }.Bind(caption => (caption.Visible, caption.Margin) = (Data.IsLure, new(Abilities, 0, 0, 0)));

    Grid Stats() => new Grid { Id = "stats" }.Each(() => Data.IsLure ? [] : Data.Stats, stat => new StatRow(stat.Sign, stat.Name, stat.Value, stat.Change, onDark: true))
        .Bind(stats => (stats.Visible, stats.Columns, stats.Gap, stats.Margin) =
            (!Data.IsLure && Data.Stats.Count > 0, Columns, Columns > 1 ? 18 : 2, new(Abilities, 0, 0, 0)));

    ScrollView Fish() => new ScrollView
    {
        Horizontal = true, Padding = new(16, 2),
        Content = new Row
        {
            Gap = Theme.Space.M, AlignItems = Align.TopLeft,
        }.Each(() => Data.Fishes, fish => new FishCard(fish) { PictureWidth = 84, OnDark = OnDark, HasLongName = true }),
    }.Bind(fish => (fish.Visible, fish.Margin) = (Data.Fishes.Count > 0, new(Abilities - 16, 0, -14, -4)));

    /// <summary>Rod, reel and line work together: what they add up to.</summary>
    Row Score() => new Row
    {
        Id = "score", Height = 32, Padding = new(12, 0), Gap = Theme.Space.M, AlignItems = Align.Center, Skin = OnDark ? Strip : LightStrip,
        Children =
        [
            new Label((Term)"IV_SET_SCORE", Quiet(15)) { Grow = 1 },
            new Row { Gap = 10, AlignItems = Align.Center }.Each(() => Data.Scores, score => new Row
            {
                Gap = 4, AlignItems = Align.Center, Alpha = score.IsShown ? 1 : 0.55f,
                Children =
                [
                    new Image(score.Sign, 17) { Tint = OnDark ? Theme.White : Theme.Ink },
                    new Label($"{score.Value:N0}", Theme.Strong.Sized(16)) { Color = OnDark ? Theme.White : Theme.Ink },
                ],
            }),
            new Label((OnDark ? Theme.OnPicture : Theme.Heading).Sized(20)) { Id = "setScore" }.Bind(label => label.Text = $"= {Data.GearScore:N0}"),
        ],
    }.Bind(row => row.Visible = Data.Scores.Count > 0);
}

/// <summary>The level of a piece of gear, in the colour of its rarity. The highest one is golden.</summary>
public sealed class LevelContainer : Panel
{
    static readonly Skin Highest = new() { Fill = Theme.Gold, Border = Theme.White, BorderWidth = 1.5f, Radius = 11 };

    readonly Label level = new(Theme.Strong.Sized(14)) { Color = Theme.White }, difference = new(Theme.Strong.Sized(14)) { Color = Theme.Leaf.Top };
    readonly Image star = new("star-fill", 13) { Tint = Theme.White };

    public LevelContainer()
    {
        (Height, Padding, KeepsWhole) = (22, new(9, 0), true);
        Child = new Row { Gap = 4, AlignItems = Align.Center, Align = Align.Center, Children = [star, level, difference] };
    }

    /// <param name="gained">levels that come on top; 0 for none</param>
    public void SetContainer(int value, int gained, bool isMaxLevel, Rarity rarity)
    {
        (level.Term, level.Color) = (new("IV_LEVEL", value), isMaxLevel ? Theme.Ink : Theme.White);
        (difference.Text, difference.Visible) = ($"+{gained}", gained > 0);
        star.Visible = isMaxLevel;
        Skin = isMaxLevel ? Highest : new() { Fill = Theme.Of(rarity).Color, Radius = 11 };
    }
}
