using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <param name="AvailableGears">what the player can use here and now</param>
/// <param name="UnavailableGears">what needs a higher level, or attracts nobody at the spot</param>
public sealed record InventoryGearListViewData(IReadOnlyList<ItemData> AvailableGears, IReadOnlyList<ItemData> UnavailableGears, ItemData SelectedGear)
{
    /// <summary>What the chosen piece can do, and how much better that is than what is in use.</summary>
    public IReadOnlyList<Stat> Stats { get; init; } = [];
    /// <summary>For a lure: whom it attracts.</summary>
    public IReadOnlyList<FishCardData> Fishes { get; init; } = [];
    /// <summary>No fish of the spot wants the chosen lure.</summary>
    public bool IsUselessLure { get; init; }
    public bool CanEquip { get; init; } = true;
    /// <summary>The player's level is too low for the chosen piece: this one is needed.</summary>
    public int? RequiredLevel { get; init; }
    public bool IsLocked { get; init; }
    /// <summary>The gear is chosen for a certain spot.</summary>
    public bool HasSpot { get; init; }
    /// <summary>The sign of this kind of gear.</summary>
    public string? Sign { get; init; }
    /// <summary>Shows the chosen piece live. Without it there is its picture.</summary>
    public PictureOf? Model { get; init; }
    /// <summary>A finger turns the model: so far to the right.</summary>
    public Action<float>? OnDragGear { get; init; }
}

/// <summary>
/// The chosen piece on a stage, with what it can do, and below it all the player's gear of that kind. The stage takes the room that the gear leaves free: a
/// beginner's only rod stands there large, and who owns forty sees many at once.
/// </summary>
public sealed class InventoryGearListView : UIPrefabView<InventoryGearListViewData>
{
    const float LongList = 300, SmallStage = 188;

    /// <summary>What stands where on the stage.</summary>
    /// <param name="Title">how far the name is from the left</param>
    /// <param name="Abilities">the same for what the piece can do</param>
    sealed record StageLook(Edges Room, float Light, float Title, float Abilities, int Columns, float Gap);

    static readonly StageLook
        Tall = new(new(14, 44, 14, 74), 320, 0, 0, 2, 18), Wide = new(new(6, 44, 250, 6), 260, 0, 236, 1, 4),
        Small = new(new(8, 8, 300, 8), 170, SmallStage, SmallStage, 1, 2);

    readonly Sparks sparks = new();
    Showcase stage = null!;
    InventoryGearListViewData? shown;
    /// <summary>What the piece that has just been equipped does better than the one before.</summary>
    IReadOnlyList<Stat>? gains;

    public Action? OnBackButton { get; set; }
    public Action<ItemData>? OnChangeSelectGear { get; set; }
    public Action? OnEquipClick { get; set; }
    public Action? OnFavoriteButtonClick { get; set; }
    public Action? OnLockButtonClick { get; set; }

    public override void OnBackKey() => OnBackButton?.Invoke();

    bool IsListLong => ItemShelf.HeightOf(Data.AvailableGears, Data.UnavailableGears) > LongList;
    StageLook Look => IsListLong ? Small : ItemShelf.LinesOf(Data.AvailableGears, Data.UnavailableGears) > 1 ? Wide : Tall;

    protected override Element Build() => new SafeArea
    {
        Children =
        [
            new Column { Gap = Theme.Space.M, Children = [Chosen(), List(), Equip()] }.Bind(content => content.Margin = InventoryView.Content(Data.HasSpot)),
            sparks,
        ],
    };

    public override void UpdateData(InventoryGearListViewData data)
    {
        var before = shown;
        shown = data;
        bool isSame = before?.SelectedGear.Id == data.SelectedGear.Id, isNowInUse = isSame && data.SelectedGear.IsEquipped && !before!.SelectedGear.IsEquipped;
        if (isNowInUse) gains = [.. before!.Stats.Select(stat => stat with { Change = Math.Max(0, stat.Change) })];
        else if (!isSame) gains = null;
        base.UpdateData(data);
        if (isNowInUse) Greet();
        else if (before != null && !isSame) stage.Change();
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

    Showcase Chosen() => stage = new Showcase(new DragArea
    {
        OnMove = way => Data.OnDragGear?.Invoke(way.X),
        Child = Data.Model?.Bind(model => model.Still = Data.SelectedGear.Picture)
            ?? (Element)new Image().Bind(image => image.Source = Data.SelectedGear.Picture),
    }, Details()).Bind(stage =>
    {
        stage.Rarity = Data.SelectedGear.Rarity;
        (stage.Room, stage.Reach) = (Look == Tall && Data.Fishes.Count > 0 ? Look.Room with { Bottom = 132 } : Look.Room, Look.Light);
        (stage.Grow, stage.Height) = IsListLong ? (0, SmallStage) : (1, float.NaN);
    });

    Column Details() => new Column
    {
        Padding = new(16, 12, 14, 14), Gap = 6,
        Children =
        [
            new Row
            {
                Gap = Theme.Space.S, Height = 46,
                Children =
                [
                    new Column
                    {
                        Grow = 1,
                        Children =
                        [
                            new Label(Theme.OnPicture.Sized(25) with { LineHeight = 1.1f }) { Id = "name" }.Bind(label => label.Text = Data.SelectedGear.Name),
                            new Label(Theme.Strong.OnDark.Sized(15)).Bind(label =>
                            {
                                var rarity = Theme.Of(Data.SelectedGear.Rarity);
                                string name = Stage!.Translate("R_" + rarity.Name.ToUpperInvariant());
                                string level = new Term("IV_LEVEL", Data.SelectedGear.Level).In(Stage.Translate);
                                label.Text = $"<color={(Data.SelectedGear.Rarity == default ? Theme.Mist : rarity.Frame.Fill.Top)}>{name}</color>  ·  {level}";
                            }),
                        ],
                    },
                    Switch("favorite", "heart-fill", () => OnFavoriteButtonClick?.Invoke(), () => Data.SelectedGear.IsFavorite),
                    Switch("lock", "lock-key-fill", () => OnLockButtonClick?.Invoke(), () => Data.IsLocked),
                ],
            }.Bind(title => title.Margin = new(Look.Title, 0, 0, 0)),
            new Spacer(),
            new Row
            {
                Gap = 6, Align = Align.Left,
                Children =
                [
                    new Image("tackle-fishing-lure", 18)
                        .Bind(sign => (sign.Icon, sign.Tint) = Data.IsUselessLure ? ("warning-fill", Theme.Amber) : ("tackle-fishing-lure", Theme.Leaf.Top)),
                    new Label(Theme.Strong.OnDark.Sized(15))
                        .Bind(text => (text.Term, text.Color) = Data.IsUselessLure ? ((Term)"IV_USELESS_LURE", Theme.Amber) : ("IV_LIKED_BY", Theme.Mist)),
                ],
            }.Bind(caption => (caption.Visible, caption.Margin) = (Data.Fishes.Count > 0 || Data.IsUselessLure, new(Look.Abilities, 0, 0, 0))),
            new Grid { Id = "stats" }.Each(() => gains ?? Data.Stats, stat => new StatRow(stat.Sign, stat.Name, stat.Value, stat.Change, onDark: true))
                .Bind(stats => (stats.Visible, stats.Columns, stats.Gap, stats.Margin) =
                    (Data.Stats.Count > 0, Look.Columns, Look.Gap, new(Look.Abilities, 0, 0, 0))),
            new ScrollView
            {
                Horizontal = true, Height = 88, Padding = new(16, 2),
                Content = new Row { Gap = Theme.Space.M, AlignItems = Align.TopLeft }
                    .Each(() => Data.Fishes, fish => new FishCard(fish) { PictureWidth = 84, OnDark = true }),
            }.Bind(fish => (fish.Visible, fish.Margin) = (Data.Fishes.Count > 0, new(Look.Abilities - 16, 0, -14, -4))),
        ],
    };

    static RoundButton Switch(string id, string sign, Action onTap, Func<bool> isOn) =>
        new RoundButton(sign, onTap, 44) { Id = id }.Bind(button => button.Tint = isOn() ? Theme.Ember.Top : Theme.White);

    ItemShelf List() => new ItemShelf("items", gear => OnChangeSelectGear?.Invoke(gear))
        .Bind(shelf => shelf.Show(LongList, Data.Sign, Data.AvailableGears, Data.UnavailableGears));

    PrimaryButton Equip() => new PrimaryButton("", () => OnEquipClick?.Invoke())
    {
        Id = "equip", Identity = (int)UIElementIdentity.InventoryGearsEquipButton, Sound = "click_v2",
    }.Bind(button =>
    {
        bool isEquipped = Data.SelectedGear.IsEquipped;
        button.Term = isEquipped ? "IUV_EQUIPPED" : Data.RequiredLevel is { } level ? new Term("IV_NEEDS_LEVEL", level) : "IUV_EQUIP";
        (button.Enabled, button.Touchable, button.IsMain) = (isEquipped || Data.CanEquip, !isEquipped, !isEquipped);
        button.Look = isEquipped ? Theme.WhiteButton : Data.RequiredLevel == null ? Theme.GreenButton : Theme.DarkButton;
        (button.Icon, button.IconTint) = (isEquipped ? "check-bold" : null, Theme.Green);
    });
}
