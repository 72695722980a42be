/*
 * Warns about the equipped lure and offers two ways on. The caller hands over two options, each a
 * type and an action; the controller picks the message from the pair of types and reads the lure,
 * and the view turns each option into a button. The type decides only wording and look, while what
 * happens is up to the action.
 */
using Kestro.Core;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;
using Rarity = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Travel;

/// <summary>What the player can do about a lure that no fish wants.</summary>
public enum Button_Type { To_Gear, To_Shop, Play_anyway, Travel }

/// <summary>
/// The action runs after the popup has been told to close, so it need not close it itself.
/// </summary>
public sealed record LureOption(Button_Type Type, Action Action);

public sealed record LureEquippedWarningViewData(Term WarningMsg, IReadOnlyList<LureOption> Options, Action CloseButtonAction)
{
    /// <summary>
    /// Null when no lure is equipped; the rarity is then the default one.
    /// </summary>
    public SKImage? EquippedLure { get; init; }
    public Rarity Rarity { get; init; }
}

/// <summary>Shows the lure that nobody at the spot likes, with two ways on.</summary>
public sealed class LureEquippedWarningView : PopupView<LureEquippedWarningViewData>
{
    /// <summary>
    /// Leaves by the same action that the frame gets, without running either option.
    /// </summary>
    public override void OnBackKey() => Data.CloseButtonAction();

    protected override Element Build() => new PopupFrame("LW_TITLE", Data.CloseButtonAction)
    {
        Content = new Column
        {
            Gap = Theme.Space.L, AlignItems = Align.Center,
            Children =
            [
                new Showcase(new Image(Data.EquippedLure), new Image("warning", 56) { Outline = Theme.White, Align = Align.BottomRight, Margin = 12 })
                {
                    Width = 428, Height = 190, Rarity = Data.Rarity,
                }.Swaying(),
                new Label(Data.WarningMsg, Theme.Body.Sized(20)) { Id = "message", Wrap = true, Align = Align.Center },
            ],
        },
        Buttons = [.. Data.Options.Select(Option)],
    };

    ActionButton Option(LureOption option)
    {
        void Choose()
        {
            // Closing comes first, so that whatever the action opens, such as the shop, is not
            // opened before this popup is dismissed.
            Data.CloseButtonAction();
            option.Action();
        }
        // Ways to a better lure get the primary look, going on regardless the quiet one. Travel
        // has no case of its own: it is the fallback, so a new type would also read as travel
        // until it gets a case.
        return option.Type switch
        {
            Button_Type.To_Gear => new PrimaryButton("LW_TO_GEAR", Choose) { Id = "toGear" },
            Button_Type.To_Shop => new PrimaryButton("LW_TO_SHOP", Choose) { Id = "toShop" },
            Button_Type.Play_anyway => new QuietButton("LW_PLAY_ANYWAY", Choose) { Id = "playAnyway" },
            _ => new QuietButton("FSS_FREE_TRAVEL_TEXT", Choose) { Id = "travel" },
        };
    }
}

/// <summary>Asks before the player fishes with a lure that nobody wants.</summary>
public sealed class LureEquippedWarningViewController(ScreenServices services, SessionData session, IIconMapProxy icons)
    : ScreenController<LureEquippedWarningView, LureEquippedWarningViewData>(services, ViewType.PopUp)
{
    /// <summary>
    /// The order of the arguments matters twice: the message depends on it, and the buttons are
    /// listed the other way round. To_Shop and Travel, as the spot screen passes them, give the
    /// buttons Travel, To_Shop.
    /// </summary>
    public void OpenView(LureOption first, LureOption second) => Open(() =>
    {
        var lure = session.PlayerData.GetEquippedGear(GearType.Lure);
        return new(MessageFor(first.Type, second.Type), [second, first], CloseView)
        {
            EquippedLure = lure == null ? null : Art.Gear(lure), Rarity = lure == null ? default : icons.GetItemRarity(lure.Rarity),
        };
    });

    /// <summary>
    /// Compares the types in the order given to OpenView. To_Shop with Travel speaks of missing
    /// money, To_Shop with anything else of an unsuitable lure; a pair that starts with another
    /// type gets the last text, even Travel with To_Shop.
    /// </summary>
    public static string MessageFor(Button_Type first, Button_Type second) => (first, second) switch
    {
        (Button_Type.To_Shop, Button_Type.Travel) => "UI_NO_MONEY_BODY2",
        (Button_Type.To_Shop, _) => "UI_INCOMPATIBLE_LURE_BODY2",
        _ => "UI_INCOMPATIBLE_LURE_BODY",
    };
}
