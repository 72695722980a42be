/*
 * Explains in a popup what the attributes of gear mean, with one set for lures and one for all
 * other gear. OpenView sends an event and opens the view on GetData, which turns each attribute
 * into an icon, a name and an explanation. The view lays these out as cards below a general text,
 * and closes through the action that comes with its data.
 */
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <param name="Abilities">each with its sign; name and explanation are terms</param>
public sealed record InventoryInfoViewData(bool IsLure, IReadOnlyList<(string Sign, Term Name, Term Text)> Abilities)
{
    public Action? OnButtonClose { get; init; }
}

/// <summary>What the numbers of gear mean.</summary>
public sealed class InventoryInfoView : PopupView<InventoryInfoViewData>
{
    static readonly Skin Plate = Theme.BlueButton with { Radius = 16, Lip = 3 };

    public override void OnBackKey() => Data.OnButtonClose?.Invoke();

    protected override Element Build() => new PopupFrame(Data.IsLure ? "IV_HELP_LURE_TITLE" : "IV_HELP_GEAR_TITLE", OnBackKey)
    {
        Content = new Column
        {
            Gap = 10,
            Children =
            [
                new Label((Term)(Data.IsLure ? "IV_HELP_LURE" : "IV_HELP_GEAR"), Theme.Body) { Wrap = true, Color = Theme.InkSoft, Margin = new(4, 0, 4, 4) },
                .. Data.Abilities.Select(ability => Ability(ability.Sign, ability.Name, ability.Text)),
            ],
        },
    };

    static Row Ability(string sign, Term name, Term text) => new()
    {
        Padding = new(12, 10, 16, 12), Gap = Theme.Space.M, Skin = Theme.Card, AlignItems = Align.Left,
        Children =
        [
            new IconPlate(sign, 52, Plate) { Tint = Theme.White },
            new Column { Grow = 1, Children = [new Label(name, Theme.Heading.Sized(21)), new Label(text, Theme.Small.Sized(16)) { Wrap = true }] },
        ],
    };
}

public sealed class InventoryInfoViewController(ScreenServices services, IIconMapProxy icons)
    : ScreenController<InventoryInfoView, InventoryInfoViewData>(services, ViewType.PopUp)
{
    /// <summary>
    /// The order here is the order of the cards. An attribute added here also needs both terms
    /// under the keys that GetData makes.
    /// </summary>
    static readonly GearAttribute[] OfLures = [GearAttribute.Endurance, GearAttribute.RadialWave, GearAttribute.DirectionalWave],
        OfOthers = [GearAttribute.Strength, GearAttribute.Speed, GearAttribute.Grip, GearAttribute.Recovery];

    public void OpenView(bool isLure)
    {
        Events.Dispatch(EventType.Inventory_OnInfoButtonClick, isLure);
        // GetData is static and can't know CloseView, so the close action is put into a copy of
        // its data here.
        Navigation.Follow(nameof(InventoryInfoViewController), Open(() => GetData(isLure, icons) with { OnButtonClose = CloseView }));
    }

    /// <summary>
    /// The keys come from the names of the enum members: RadialWave gives GA_RADIALWAVE and
    /// GA_RADIALWAVE_DESC, so renaming a member changes the terms that are looked up.
    /// </summary>
    public static InventoryInfoViewData GetData(bool isLure, IIconMapProxy icons) => new(isLure,
    [
        .. from ability in isLure ? OfLures : OfOthers
           let key = $"GA_{ability}".ToUpperInvariant()
           select (icons.GetGearAttribute(ability), (Term)key, (Term)(key + "_DESC")),
    ]);
}
