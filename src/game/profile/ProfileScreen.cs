using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Profile;

public sealed record CatchRecord(string Sign, string Name, string Fish, SKImage? Picture, Rarity Rarity, string Value);

public sealed record ProfileData(string Name, string Id, int Level, int Xp, int XpNext)
{
    public IReadOnlyList<CatchRecord> Records { get; init; } = [];
    public string FavoritePlace { get; init; } = "";
    public SKImage? FavoritePicture { get; init; }
    public int Trips { get; init; }
    /// <summary>The first visit: nothing but the name matters.</summary>
    public bool IsNaming { get; init; }
}

/// <summary>The player, standing at home, with name, level and best catches. The figure belongs to the 3D scene behind.</summary>
public sealed class ProfileScreen : View<ProfileData>
{
    public Action<float>? OnTurnFigure { get; set; }
    public Action<string>? OnRename { get; set; }
    public Action? OnCopyId { get; set; }
    public Action? OnLooks { get; set; }

    protected override Element Build() => new SafeArea
    {
        Children =
        [
            new DragArea { Id = "figure", OnMove = by => OnTurnFigure?.Invoke(by.X) },
            new RoundButton("arrow-left-bold", OnBack, 56) { Id = "back", Align = Align.TopLeft, Margin = 14 },
            new SecondaryButton("Looks", OnLooks)
            {
                Id = "looks", Icon = "t-shirt", Width = 170, Align = Align.BottomRight, Margin = new(0, 0, 20, 510),
            }
                .Bind(button => button.Visible = !Data.IsNaming),
            Sheet(),
        ],
    };

    Column Sheet() => new()
    {
        Align = Align.BottomBar, Margin = new(12, 0, 12, 12), Padding = new(18, 18, 18, 18), Gap = Theme.Space.M, Skin = Theme.Sheet, Blocks = true,
        Children =
        [
            new Row
            {
                Gap = Theme.Space.M,
                Children =
                [
                    new TextField { Id = "name", Grow = 1, MaxLength = 16, OnSubmit = OnRename, Placeholder = "Your name" }
                        .Out(out var name).Bind(field => field.Text = Data.Name),
                    new RoundButton("pencil-simple-fill", () => Stage?.Tap("name"), 56, Theme.WhiteButton) { Id = "rename" },
                ],
            },
            new Button(OnCopyId)
            {
                Id = "copy", Align = Align.Top, Height = 28,
                Child = new Row
                {
                    Gap = 6,
                    Children = [new Label(Theme.Small).Bind(label => label.Text = $"Player {Data.Id}"),
                        new Image("copy-fill", 20) { Tint = Theme.InkSoft }],
                },
            },
            new LevelBar().Bind(bar => bar.Set(Data.Level, Data.Xp, Data.XpNext)),
            new PrimaryButton("That's me", () => OnRename?.Invoke(name.Text)) { Id = "confirm" }.Bind(button => button.Visible = Data.IsNaming),
            new Column { Gap = Theme.Space.M, Children = [Records(), Favorite()] }.Bind(column => column.Visible = !Data.IsNaming),
        ],
    };

    Column Records() => new()
    {
        Gap = Theme.Space.S,
        Children =
        [
            new SectionHeader("Best catches"),
            new Row { Gap = 10 }.Each(() => Data.Records, record => new Column
            {
                Grow = 1, Padding = new(8, 8, 8, 12), Gap = 1, Skin = record.Picture == null ? Theme.Well : Theme.Of(record.Rarity).Frame,
                Children =
                [
                    new Label(record.Name, Theme.OnPicture.Sized(16)) { Align = Align.Top },
                    new Image(record.Picture) { Height = 66 },
                    new Label(record.Picture == null ? "–" : record.Value, Theme.OnPicture.Sized(21)) { Align = Align.Top },
                    new Label(record.Fish, Theme.Tiny.OnDark) { Align = Align.Top },
                ],
            }),
        ],
    };

    Row Favorite() => new Row
    {
        Height = 76, Gap = Theme.Space.M, Padding = new(8, 0, 16, 0), Skin = Theme.Card,
        Children =
        [
            new Image { Width = 104, Height = 60, Fit = Fit.Cover, Radius = Theme.Radius.Small }.Bind(image => image.Source = Data.FavoritePicture),
            new Column
            {
                Grow = 1,
                Children = [new Label("Favourite place", Theme.Small),
                    new Label(Theme.Heading.Sized(21)).Bind(label => label.Text = Data.FavoritePlace)],
            },
            new Label(Theme.Strong) { Color = Theme.InkSoft }.Bind(label => label.Text = $"{Data.Trips} trips"),
        ],
    }.Bind(row => row.Visible = Data.FavoritePlace != "");
}
