/*
 * Asks the player once more before gear is melted down, and turns the answer into a bool that can
 * be awaited. Ask opens the view with the upgrade data and two actions; both end in CloseView, but
 * only Confirm notes the consent first. The view takes the picture, the gain, the losses, the
 * warning and the price from that same upgrade data. Nothing is melted or paid here: that is left
 * to whoever awaits Ask.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <param name="UpgradeData">what the player has just seen</param>
public sealed record InventoryEnhanceConfirmationViewData(InventoryUpgradeViewData UpgradeData, Action ConfirmButton, Action CancelButton);

/// <summary>The last look before gear is melted down: it can't be had back.</summary>
public sealed class InventoryEnhanceConfirmationView : PopupView<InventoryEnhanceConfirmationViewData>
{
    InventoryUpgradeViewData Upgrade => Data.UpgradeData;

    /// <summary>
    /// Going back counts as a refusal, since it runs the same action as the cancel button. The
    /// frame gets this method as its close action too.
    /// </summary>
    public override void OnBackKey() => Data.CancelButton();

    /// <summary>
    /// A warning is shown in red; without one, a standing text in a softer color takes its place.
    /// Levels shows the old and new level if one is gained, or else the difference in points: from
    /// 40 to 65 it is 25. Lost leaves out the empty places among the chosen. The info is a changed
    /// copy, so the upgrade data keeps its scores and rarity.
    /// </summary>
    protected override Element Build() => new PopupFrame("IUV_SURE", OnBackKey)
    {
        Content = new Column
        {
            Gap = Theme.Space.L,
            Children =
            [
                new Showcase(new Image(Upgrade.Item.Picture), new Panel { Touchable = false, Children = [Levels(), Lost()] })
                {
                    Height = 236, Reach = 320, Rarity = Upgrade.Item.Rarity, Room = new(20, 20, 20, 58),
                }.Swaying(),
                new Label(Theme.Strong.Sized(18))
                {
                    Id = "warning", Wrap = true, Align = Align.Top, Color = Upgrade.Warning == null ? Theme.InkSoft : Theme.Red, Term = Upgrade.Warning ?? "IUV_ASKED_ONCE",
                },
                new InventoryGearInfoView { IsNamed = false }.Bind(info => info.Update(Upgrade.Info with { Scores = [], HasRarity = false })),
            ],
        },
        Buttons =
        [
            new QuietButton("IUV_KEEP", Data.CancelButton) { Id = "cancel" },
            new PriceButton(new("coin", Upgrade.Cost), Data.ConfirmButton)
            {
                Id = "confirm", IsMain = true, Identity = (int)UIElementIdentity.InventoryUpgradeConfirmationConfirmButton,
            },
        ],
    };

    /// <summary>Without a new level it is points that are gained.</summary>
    Row Levels() => new()
    {
        Align = Align.Bottom, Margin = new(0, 0, 0, 12), Gap = Theme.Space.S, AlignItems = Align.Center,
        Children = Upgrade.IsUpgrading
            ?
            [
                new Label(Theme.OnPicture.Sized(24)) { Term = new("IV_LEVEL", Upgrade.Item.Level) }, new Image("caret-right-bold", 24) { Tint = Theme.Mist },
                new Label(Theme.OnPicture.Sized(30)) { Term = new("IV_LEVEL", Upgrade.NewLevel), Color = Theme.Leaf.Top },
            ]
            : [new Label(Theme.OnPicture.Sized(24)) { Term = new("CE_MERGE_POINT_FORMAT", Upgrade.NewPoints - Upgrade.Points) }],
    };

    /// <summary>What is gone afterwards.</summary>
    Column Lost() => new()
    {
        Align = Align.TopLeft, Margin = 12, Gap = 4,
        Children =
        [
            new Label((Term)"IUV_MELT_DOWN", Theme.Strong.Sized(15)) { Color = Theme.Mist },
            new Row
            {
                Gap = 6,
                Children =
                [
                    .. from item in Upgrade.Chosen.OfType<ItemData>()
                       select new Panel { Width = 44, Height = 44, Skin = Theme.Of(item.Rarity).Frame with { Radius = 12 }, Child = new Image(item.Picture) { Margin = 5 } },
                ],
            },
        ],
    };
}

/// <summary>
/// Any close that does not come through Confirm counts as a no, because false is the starting
/// value.
/// </summary>
public sealed class InventoryEnhanceConfirmationViewController(ScreenServices services)
    : ScreenController<InventoryEnhanceConfirmationView, InventoryEnhanceConfirmationViewData>(services, ViewType.PopUp)
{
    /// <summary>True if the player wants it.</summary>
    public async Task<bool> Ask(InventoryUpgradeViewData upgrade)
    {
        // Shared with Confirm below, and new for each call, so an earlier yes can't carry over to
        // the next question.
        bool hasAgreed = false;
        // Waits until the popup has closed; only then is the answer read.
        await Open(() => new(upgrade, Confirm, CloseView)).HasClosed();
        return hasAgreed;

        void Confirm()
        {
            // Must come before CloseView: closing is what lets Ask go on, and it could otherwise
            // return false although the player agreed.
            hasAgreed = true;
            CloseView();
        }
    }
}
