using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <param name="AvailableGears">what the player can use here and now</param>
/// <param name="UnavailableGears">what needs a higher level, or attracts nobody at the spot</param>
public sealed record InventoryGearListViewData(IReadOnlyList<ItemData> AvailableGears, IReadOnlyList<ItemData> UnavailableGears, ItemData SelectedGear)
{
    /// <summary>What the chosen piece can do, and how much better that is than what is in use.</summary>
    public required InventoryGearInfoViewData Info { get; init; }
    public bool CanEquip { get; init; } = true;
    /// <summary>The player's level is too low for the chosen piece: this one is needed.</summary>
    public int? RequiredLevel { get; init; }
    public bool IsLocked { get; init; }
    public bool IsMaxLevel { get; init; }
    /// <summary>The gear is chosen for a certain spot.</summary>
    public bool HasSpot { get; init; }
    /// <summary>"Lures", in the player's language.</summary>
    public string Kind { get; init; } = "";
    /// <summary>Only a part is shown. Then this says what it means that there is nothing; {0} is the kind.</summary>
    public string? Filter { get; init; }
    /// <summary>The sign of this kind of gear.</summary>
    public string? Sign { get; init; }
    /// <summary>Shows the chosen piece live. Without it there is its picture.</summary>
    public GearModelViewer? Model { get; init; }
}

/// <summary>
/// The chosen piece on a stage, with what it can do, and below it all the player's gear of that kind. The stage takes the room that the gear leaves free: a
/// beginner's only rod stands there large, and who owns forty sees many at once.
/// </summary>
public sealed class InventoryGearListView : UIPrefabView<InventoryGearListViewData>
{
    const float LongList = 300, SmallStage = 233, HintHeight = 150;

    /// <summary>What stands where on the stage.</summary>
    /// <param name="Title">how far the name is from the left</param>
    /// <param name="Abilities">the same for what the piece can do</param>
    sealed record StageLook(Edges Room, float Light, float Title, float Abilities, int Columns);

    static readonly StageLook
        Tall = new(new(14, 44, 14, 112), 320, 0, 0, 2), Wide = new(new(6, 44, 250, 44), 260, 0, 236, 1), Small = new(new(8, 8, 300, 44), 170, 188, 188, 1);

    /// <summary>A lure is long and flat: the free parts of its picture may lie under the words.</summary>
    static readonly Edges LongThing = new(14, 4, 14, 112);

    readonly Sparks sparks = new();
    Showcase stage = null!;
    ItemShelf shelf = null!;
    bool isExpanded;
    string? revealed;
    InventoryGearListViewData? shown;
    /// <summary>What the piece that has just been equipped does better than the one before.</summary>
    IReadOnlyList<Stat>? gains;

    public Action? OnBackButton { get; set; }
    public Action<ItemData>? OnChangeSelectGear { get; set; }
    public Action? OnEquipClick { get; set; }
    public Action? OnFavoriteButtonClick { get; set; }
    public Action? OnLockButtonClick { get; set; }
    /// <summary>What do the numbers mean?</summary>
    public Action? OnHelp { get; set; }
    public Action? OnEnhanceClick { get; set; }
    public Action? OnFilterButtonClick { get; set; }
    public Action? OnStoreClick { get; set; }
    public Action? OnClearFilter { get; set; }
    /// <summary>The gear takes the stage's room, or gives it back: so much more, and whether it has it now.</summary>
    public Action<float, bool>? OnExpandeChange { get; set; }

    public override bool FillsWindow => true;

    public override void OnBackKey() => OnBackButton?.Invoke();

    /// <summary>Then there is something to filter.</summary>
    bool HasManyGears => Data.Filter != null || ItemShelf.LinesOf(Data.AvailableGears, Data.UnavailableGears) > 1;
    /// <summary>Then the stage makes room. Beside the stage there is room for all.</summary>
    bool IsListLong => !HasWideRoom && ItemShelf.HeightOf(HasManyGears, Data.AvailableGears, Data.UnavailableGears) + (Data.AvailableGears.Count == 0 ? HintHeight : 0) > LongList;
    StageLook Look => HasWideRoom ? Tall : IsListLong ? Small : ItemShelf.LinesOf(Data.AvailableGears, Data.UnavailableGears) > 1 ? Wide : Tall;

    protected override Element Build() => new SafeArea
    {
        Children =
        [
            InventoryView.Part(new Panel().Switch(() => HasWideRoom, isWide => isWide
                ? new Spread(List(), new Column { Gap = Theme.Space.M, Children = [Chosen().With(stage => stage.Grow = 1), Buttons()] })
                : new Column
                {
                    Gap = Theme.Space.M, Children =
                    [
                        new Fold(Chosen()).Bind(fold => (fold.IsFolded, fold.Grow) = (isExpanded && IsListLong, IsListLong ? 0 : 1)), List(), Buttons(),
                    ],
                }),
                () => Data.HasSpot),
            sparks,
        ],
    };

    public override void UpdateData(InventoryGearListViewData data)
    {
        var before = shown;
        shown = data;
        bool isSame = before?.SelectedGear.Id == data.SelectedGear.Id, isNowInUse = isSame && data.SelectedGear.IsEquipped && !before!.SelectedGear.IsEquipped;
        if (isNowInUse) gains = [.. before!.Info.Stats.Select(stat => stat with { Change = Math.Max(0, stat.Change) })];
        else if (!isSame) gains = null;
        base.UpdateData(data);
        if (isNowInUse) Greet();
        else if (before != null && !isSame) stage.Change();
    }

    protected override void Updated()
    {
        if (revealed == Data.Kind) return;
        revealed = Data.Kind;
        shelf.Reveal();
    }

    /// <summary>A piece that has just been put on the rod is greeted, and keeps showing what is better now.</summary>
    void Greet()
    {
        stage.Greet(gains?.Where(stat => stat.Change > 0).MaxBy(stat => stat.Change / stat.Value) is not { } best ? null : new Row
        {
            Gap = 6, Align = Align.Center,
            Children = [new Image(best.Sign, 38) { Tint = Theme.White }, new Label($"+{best.Change:N0}", Theme.Display) { Color = Theme.Leaf.Top }],
        });
        sparks.Burst(sparks.ToLocal(stage.Middle), 60, Theme.Of(Data.SelectedGear.Rarity).Frame.Border, speed: 700);
        Find("equip")?.PopIn();
        if (Find("stats") is not Grid stats) return;
        foreach (var (i, row) in stats.Children.Index()) row?.PopIn().After(0.15f + i * 0.1f);
    }

    // ---- the stage

    Showcase Chosen() => stage = new Showcase(
        new InventoryModelView(Data.Model).Bind(model => model.Show(Data.SelectedGear.Picture, Data.Sign)),
        new Panel
        {
            Padding = new(16, 12, 14, 14),
            Children =
            [
                new InventoryGearInfoView
                {
                    OnDark = true, Identity = (int)UIElementIdentity.InventoryGearInfoView,
                    Buttons =
                    [
                        Switch("favorite", "heart-fill", () => OnFavoriteButtonClick?.Invoke(), () => Data.SelectedGear.IsFavorite),
                        Switch("lock", "lock-key-fill", () => OnLockButtonClick?.Invoke(), () => Data.IsLocked),
                    ],
                }.Bind(info =>
                {
                    (info.Title, info.Abilities, info.Columns) = (Look.Title, Look.Abilities, Look.Columns);
                    info.Update(gains == null ? Data.Info : Data.Info with { Stats = gains });
                    info.Refresh(); // it may have another place for the same words
                }),
                new RoundButton("question-bold", () => OnHelp?.Invoke(), 38) { Id = "help", Align = Align.TopLeft }
                    .Bind(help => help.Margin = IsListLong ? new(-6, -2, 0, 0) : new(0, 56, 0, 0)),
            ],
        }).Bind(stage =>
    {
        stage.Rarity = Data.SelectedGear.Rarity;
        (stage.Room, stage.Reach) = (Look == Tall && Data.Info.IsLure ? LongThing : Look.Room, Look.Light);
        stage.Height = IsListLong ? SmallStage : float.NaN;
    });

    /// <summary>Who owns much sees more of it without the stage.</summary>
    void ClickExpandButton()
    {
        isExpanded = !isExpanded;
        OnExpandeChange?.Invoke(isExpanded ? SmallStage : 0, isExpanded);
        Refresh();
    }

    static RoundButton Switch(string id, string sign, Action onTap, Func<bool> isOn) =>
        new RoundButton(sign, onTap, 44) { Id = id }.Bind(button => button.Tint = isOn() ? Theme.Ember.Top : Theme.White);

    Panel List() => new Panel
    {
        Children =
        [
            new Column
            {
                Gap = Theme.Space.S,
                Children =
                [
                    NothingSuits(),
                    shelf = new ItemShelf("items", gear => OnChangeSelectGear?.Invoke(gear))
                        .Bind(shelf => shelf.Show(HasWideRoom ? 0 : LongList, Data.Sign, HasManyGears, Data.AvailableGears, Data.UnavailableGears, lines: HasWideRoom ? 4 : 1)),
                ],
            },
            new RoundButton("caret-up-bold", ClickExpandButton, 42, Theme.WhiteButton) { Id = "expand", Align = Align.TopLeft, Margin = new(0, -4, 0, 0) }
                .Bind(button => (button.Visible, button.Rotation) = (IsListLong, isExpanded ? 180 : 0)),
            new RoundButton("funnel-fill", () => OnFilterButtonClick?.Invoke(), 42) { Id = "filter", Align = Align.TopRight, Margin = new(0, -4, 0, 0) }
                .Bind(button => (button.Visible, button.Look, button.Tint) =
                    (HasManyGears, Data.Filter != null ? Theme.GreenButton : Theme.WhiteButton, Data.Filter != null ? Theme.White : Theme.Ink)),
        ],
    }.Bind(list => list.Grow = HasWideRoom || IsListLong ? 1 : 0);

    /// <summary>The part of what can be used stays when it is empty, and says where there is more: behind the filter, or in the store.</summary>
    Column NothingSuits() => new Column
    {
        Gap = Theme.Space.S,
        Children =
        [
            new SectionHeader("IV_COMPATIBLE") { Height = 30 },
            new Button(() => WayToMore?.Invoke())
            {
                Id = "more", Padding = new(14, 12), Child = new Row
                {
                    Gap = Theme.Space.M, AlignItems = Align.Left,
                    Children =
                    [
                        new Image { Width = 44, Height = 44 }
                            .Bind(sign => (sign.Icon, sign.Tint) = Data.Filter == null ? ("stall", default(SkiaSharp.SKColor?)) : ("funnel-fill", Theme.InkSoft)),
                        new Label(Theme.Strong) { Id = "noGear", Grow = 1, Wrap = true }.Bind(label => label.Term = new(Data.Filter ?? "IV_USELESS_GEAR_MSG", Data.Kind)),
                        new Label(Theme.Strong) { Term = "SV_SHOW_ALL", Color = Theme.Green }.Bind(label => label.Visible = Data.Filter != null),
                        new Image("caret-right-bold", 26) { Tint = Theme.Green }.Bind(arrow => arrow.Visible = WayToMore != null),
                    ],
                },
            }.Bind(button => (button.Touchable, button.Skin) = (WayToMore != null, WayToMore != null ? Theme.CardButton : Theme.Well)),
        ],
    }.Bind(part => part.Visible = Data.AvailableGears.Count == 0);

    Action? WayToMore => Data.Filter == null ? OnStoreClick : OnClearFilter;

    Row Buttons() => new()
    {
        Gap = Theme.Space.M, AlignItems = Align.Fill,
        Children =
        [
            new PrimaryButton("IUV_ENHANCE", () => OnEnhanceClick?.Invoke())
            {
                Id = "enhance", Look = Theme.GoldButton, TextSize = 24, Width = 168, IsMain = false, Identity = (int)UIElementIdentity.InventoryGearsEnhanceButton,
            }.Bind(button => button.Visible = !Data.IsMaxLevel),
            new Row
            {
                Id = "maxLevel", Width = 168, Gap = 6, Padding = new(12, 0), AlignItems = Align.Center, Skin = Theme.GoldCard,
                Children = [new Spacer(), new Image("star-fill", 24) { Tint = Theme.Amber }, new Label(Theme.Heading.Sized(20)) { Term = "IUV_MAXLEVEL" }, new Spacer()],
            }.Bind(mark => mark.Visible = Data.IsMaxLevel),
            Equip(),
        ],
    };

    PrimaryButton Equip() => new PrimaryButton("", () => OnEquipClick?.Invoke())
    {
        Id = "equip", Grow = 1, Identity = (int)UIElementIdentity.InventoryGearsEquipButton, Sound = "click_v2",
    }.Bind(button =>
    {
        bool isEquipped = Data.SelectedGear.IsEquipped;
        button.Term = isEquipped ? "IUV_EQUIPPED" : Data.RequiredLevel is { } level ? new Term("IV_NEEDS_LEVEL", level) : "IUV_EQUIP";
        (button.Enabled, button.Touchable, button.IsMain) = (isEquipped || Data.CanEquip, !isEquipped, !isEquipped);
        button.Look = isEquipped ? Theme.WhiteButton : Data.RequiredLevel == null ? Theme.GreenButton : Theme.DarkButton;
        (button.Icon, button.IconTint) = (isEquipped ? "check-bold" : null, Theme.Green);
    });
}
