/*
 * Shows the player's gear, name, id, level, catches and favourite place beside or above a figure
 * that can be turned, and lets him change the name in its field. Build ties the parts to
 * ProfileData, and what the player does goes out through callbacks. A typed name lives in the
 * field until new data confirms it: Rename sends it, and ShowName replaces the text only when the
 * name in Data has changed. The ways out run through Leave, which sends an unsent name first.
 * While IsNaming is set, all but the name, the id, the level and the button to finish is hidden.
 */
using Kestro.Core;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;
using Rarity = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Profile;

/// <summary>One of the player's best catches. Without a picture there is none yet.</summary>
public sealed record CatchRecord(Term Name, string Fish, SKImage? Picture, Rarity Rarity, string Value);

public sealed record ProfileData(string Name, string Id, int Level, int Xp, int XpNext)
{
    /// <summary>What a higher level opens; null if everything is open.</summary>
    public Term? NextLevel { get; init; }
    /// <summary>
    /// A record without a picture gets a plain well, a pale fish and a dash, and its Value isn't
    /// shown.
    /// </summary>
    public IReadOnlyList<CatchRecord> Records { get; init; } = [];
    /// <summary>
    /// While this is empty the whole favourite row is hidden, and with it FavoritePicture and
    /// Trips.
    /// </summary>
    public string FavoritePlace { get; init; } = "";
    public SKImage? FavoritePicture { get; init; }
    public int Trips { get; init; }
    /// <summary>What he fishes with; null for what he lacks.</summary>
    public IReadOnlyList<ItemData?> EquippedGear { get; init; } = [];
    /// <summary>The first visit: nothing but the name matters.</summary>
    public bool IsNaming { get; init; }
    /// <summary>There are looks to choose from.</summary>
    public bool HasLooks { get; init; } = true;
}

/// <summary>The player, standing at home, with name, level and best catches. The figure belongs to the 3D scene behind.</summary>
public sealed class ProfileScreen : UIPrefabView<ProfileData>
{
    /// <summary>
    /// How long the line with the id says that it was copied.
    /// </summary>
    const float CopiedSeconds = 3;

    /// <summary>Of the sheet in a wide window, where the figure is seen from head to foot.</summary>
    internal const float WidthBesideFigure = 620;

    /// <summary>
    /// Filled while Sheet builds the tree, so name and id can't be used before that.
    /// </summary>
    TextField name = null!;
    Label id = null!;
    /// <summary>
    /// ShowName is bound to the field before these two buttons are made, so ShowWhatToDo has to
    /// cope with null.
    /// </summary>
    RoundButton? edit, accept;
    /// <summary>
    /// shownName is the last name from Data that was put into the field; asked is the last one
    /// handed to OnRename. They differ while a wish is open or after it was refused.
    /// </summary>
    string shownName = "", asked = "";
    /// <summary>
    /// The value of IsNaming at the last update, by which Updated notices that naming has just
    /// begun.
    /// </summary>
    bool hasAsked;

    public Action? OnBackButton { get; set; }
    public Action<float>? OnTurnFigure { get; set; }
    public Action<string>? OnRename { get; set; }
    public Action? OnStartEditName { get; set; }
    public Action? OnCopyId { get; set; }
    public Action? OnLooks { get; set; }
    /// <summary>The first visit is over.</summary>
    public Action? OnConfirm { get; set; }

    public override bool FillsWindow => true;

    public override void OnBackKey() => Leave(OnBackButton);

    /// <summary>
    /// Gear and looks stay hidden during naming. The sheet is 620 wide at the right of a wide
    /// window, and as wide as the stage at the bottom of a narrow one.
    /// </summary>
    protected override Element Build() => new SafeArea
    {
        Children =
        [
            new DragArea { Id = "figure", OnMove = by => OnTurnFigure?.Invoke(by.X) },
            Magnifier.AtEdge(
                new RoundButton("arrow-left-bold", OnBackKey, 56) { Id = "back", Align = Align.TopLeft, Margin = 14 },
                new EquippedGearView { Id = "gear", Align = Align.TopLeft, Margin = new(12, 88, 0, 0) }
                    .Bind(gear => (gear.Items, gear.Visible) = (Data.EquippedGear, !Data.IsNaming))),
            new Magnifier
            {
                Child = new Column
                {
                    Gap = 10,
                    Children =
                    [
                        new SecondaryButton("PP_LOOKS", () => Leave(OnLooks)) { Id = "looks", Icon = "t-shirt", Width = 170, Align = Align.Right, Margin = new(0, 0, 20, 0) }
                            .Bind(button => button.Visible = Data.HasLooks && !Data.IsNaming),
                        Sheet(),
                    ],
                },
            }.BindToWindow(room => (room.Align, room.Width, room.Margin) = HasWideRoom ? (Align.Right, WidthBesideFigure, new Edges(0, 0, 60, 0))
                : (Align.Bottom, Stage.Width, default)),
        ],
    };

    Column Sheet() => new()
    {
        Margin = new(12, 0, 12, 12), Padding = new(18, 18, 18, 18), Gap = Theme.Space.M, Skin = Theme.Sheet, Blocks = true,
        Children =
        [
            new Row
            {
                // Pencil and tick share one place of 56 by 56, and ShowWhatToDo shows one of them
                // at a time. Each change in the field calls it, and submitting the field does the
                // same as the tick.
                Gap = Theme.Space.M,
                Children =
                [
                    new TextField { Id = "name", Grow = 1, MaxLength = PlayerData.MaxNameLength, OnSubmit = Rename, OnChange = _ => ShowWhatToDo() }.Out(out name).Bind(ShowName),
                    new Panel
                    {
                        Width = 56, Height = 56,
                        Children =
                        [
                            edit = new RoundButton("pencil-simple-fill", Edit, 56, Theme.WhiteButton) { Id = "edit" },
                            accept = new RoundButton("check-bold", () => Rename(name.Text), 56, Theme.GreenButton) { Id = "rename", Visible = false },
                        ],
                    },
                ],
            },
            new Button(CopyId)
            {
                Id = "copy", Align = Align.Top, Height = 28,
                Child = new Row
                {
                    Gap = 6,
                    Children = [new Label(Theme.Small).Out(out id).Bind(_ => ShowId()), new Image("copy-fill", 20) { Tint = Theme.InkSoft }],
                },
            },
            new LevelBar().Bind(bar => bar.Set(Data.Level, Data.Xp, Data.XpNext)),
            new Label(Theme.Small)
            {
                Id = "next", Align = Align.Top, Margin = new(0, -8, 0, 0),
            }.Bind(next => (next.Term, next.Visible) = (Data.NextLevel, Data.NextLevel != null && !Data.IsNaming)),
            new PrimaryButton("CN_DONE", () => Leave(OnConfirm)) { Id = "confirm" }.Bind(button => button.Visible = Data.IsNaming),
            new Column { Gap = Theme.Space.M, Children = [Records(), Favorite()] }.Bind(column => column.Visible = !Data.IsNaming),
        ],
    };

    // ---- the name

    /// <summary>What the player is typing stays, also if the server has refused it: only a new name takes its place.</summary>
    void ShowName(TextField field)
    {
        // Example: Data says "Ann" and the player has typed "Anna". A refresh that still says
        // "Ann" equals shownName and leaves "Anna" alone; one with another name overwrites the
        // field.
        if (Data.Name == shownName) return;
        field.Text = shownName = Data.Name;
        ShowWhatToDo();
    }

    void ShowWhatToDo()
    {
        // Compares with the name in Data, not with the one asked for, so the tick stays until the
        // new name has arrived there.
        edit?.Visible = name.Text == Data.Name;
        accept?.Visible = name.Text != Data.Name;
    }

    protected override void Updated()
    {
        // Opens the field only when IsNaming turns from false to true. Without hasAsked each
        // update during the first visit would select the text again, and the next key would wipe
        // out what was typed.
        if (Data.IsNaming && !hasAsked) Edit();
        hasAsked = Data.IsNaming;
    }

    void Edit()
    {
        // With focus and the whole name selected, the first key replaces the old name. Updated
        // calls this as well as the pencil, so OnStartEditName is also heard without a press.
        name.TakeFocus();
        name.Select(0, name.Text.Length);
        OnStartEditName?.Invoke();
    }

    void Rename(string wanted)
    {
        // An empty field gets the current name back, and an unchanged name isn't sent. Otherwise
        // the name is noted in asked as it is sent; with no OnRename set, the note isn't made
        // either.
        if (wanted == "") name.Text = Data.Name;
        else if (wanted != Data.Name) OnRename?.Invoke(asked = wanted);
        // Needed here because the text may just have been put back, which swaps tick for pencil.
        ShowWhatToDo();
    }

    /// <summary>What the player has typed counts without the tick, too. He isn't told twice that a name is no good.</summary>
    void Leave(Action? way)
    {
        // Example: "Anna" was sent with the tick and refused. It still equals asked, so leaving
        // doesn't send it again; "Annie", typed after that, is sent. A field that still holds the
        // name in Data passes through Rename without effect. The name goes out before the way is
        // taken, but nothing here waits for the answer.
        if (name.Text != asked) Rename(name.Text);
        way?.Invoke();
    }

    // ---- the id

    void ShowId() => id.Term = new("PP_PLAYER", Data.Id);

    void CopyId()
    {
        // The copying itself is left to the callback; the text below changes whether or not one is
        // set.
        OnCopyId?.Invoke();
        id.Term = "UI_COPIED_TEXT";
        // The animation draws nothing and serves as a clock: when its 3 seconds are over, ShowId
        // puts the id back.
        id.Animate("copied", CopiedSeconds, _ => { }).Then(ShowId);
    }

    // ---- what the player has done

    Column Records() => new()
    {
        Gap = Theme.Space.S,
        Children =
        [
            new SectionHeader("PP_RECORDS"),
            new Row { Gap = 10 }.Each(() => Data.Records, record => new Column
            {
                Grow = 1, Padding = new(8, 8, 8, 12), Gap = 1, Skin = record.Picture == null ? Theme.Well : Theme.Of(record.Rarity).Frame,
                Children =
                [
                    new Label(record.Name, Theme.OnPicture.Sized(16)) { Align = Align.Top },
                    record.Picture == null
                        ? new Image("fish-simple-fill", 44) { Tint = Theme.InkSoft.WithAlpha(90), Height = 66, Align = Align.Top }
                        : new Image(record.Picture) { Height = 66 },
                    new Label(record.Picture == null ? "–" : record.Value, Theme.OnPicture.Sized(21)) { Align = Align.Top },
                    new Label(record.Fish, Theme.Tiny.OnDark) { Align = Align.Top },
                ],
            }),
        ],
    };

    /// <summary>
    /// Picture, place and number are bound one by one, so new data changes them without building
    /// the row again. The binding at the end hides the row as a whole.
    /// </summary>
    Row Favorite() => new Row
    {
        Height = 76, Gap = Theme.Space.M, Padding = new(8, 0, 16, 0), Skin = Theme.Card,
        Children =
        [
            new Image { Width = 104, Height = 60, Fit = Fit.Cover, Radius = Theme.Radius.Small }.Bind(image => image.Source = Data.FavoritePicture),
            new Column
            {
                Grow = 1,
                Children = [new Label((Term)"PP_FAVORITE", Theme.Small), new Label(Theme.Heading.Sized(21)).Bind(label => label.Text = Data.FavoritePlace)],
            },
            new Image("sailboat", 34), new Label(Theme.Strong) { Color = Theme.InkSoft }.Bind(label => label.Text = $"{Data.Trips}"),
        ],
    }.Bind(row => row.Visible = Data.FavoritePlace != "");
}
