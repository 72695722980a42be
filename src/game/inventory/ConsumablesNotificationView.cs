using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;
using Rarity = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Inventory;

/// <summary>A helper of the bag that takes effect.</summary>
/// <param name="Effect">what it does, in a few words</param>
public sealed record ConsumablesNotificationViewData(SKImage? ConsumableIcon, Rarity Rarity, Term Name, Term Effect);

/// <summary>
/// Lies unseen over every match and announces what helps in it. It takes no presses: the player has a fish on the line.
/// </summary>
public sealed class ConsumablesNotificationView : UIPrefabView<ConsumablesNotificationViewData>
{
    const float Seconds = 2.4f, In = 0.35f, Out = 0.3f;

    readonly Chip buffer = new("lightning-fill") { IconTint = Theme.Amber, Align = Align.Left, Margin = new(14, 0, 0, 0), Alpha = 0 };
    Row card = null!;

    public ConsumablesNotificationView() => (Transition, Touchable) = (Transition.None, false);

    public override bool IgnoreBackKey => true;

    protected override Element Build() => new SafeArea
    {
        Children =
        [
            buffer,
            card = new Row
            {
                Align = Align.Top, Margin = new(0, 330, 0, 0), Padding = new(12, 10, 24, 12), Gap = Theme.Space.M, Skin = Theme.Glass, Alpha = 0,
                Children =
                [
                    new Panel { Width = 76, Height = 76, Child = new Image { Margin = new(3, 1, 3, 6) }.Bind(image => image.Source = Data.ConsumableIcon) }
                        .Bind(frame => frame.Skin = Theme.Of(Data.Rarity).Frame),
                    new Column
                    {
                        Children =
                        [
                            new Label(Theme.OnPicture.Sized(25)) { Id = "name" }.Bind(label => label.Term = Data.Name),
                            new Label(Theme.Strong with { Color = Theme.Amber }).Bind(label => label.Term = Data.Effect),
                        ],
                    },
                ],
            },
        ],
    };

    /// <summary>The card springs up, can be read, and flies off towards the lure.</summary>
    public Timeline ConsumableUsed => field ??= new Timeline(Seconds)
        .Move(0, In, t => (card.Alpha, card.Scale, card.Offset) = (Math.Clamp(t * 2, 0, 1), 0.6f + 0.4f * t, default), Theme.Ease.Back)
        .Move(Seconds - Out, Seconds, t => (card.Alpha, card.Scale, card.Offset) = (1 - t, 1 - 0.5f * t, new(0, 120 * t)), Theme.Ease.In);

    /// <summary>Seen from its beginning each time, also if nothing has changed.</summary>
    public void OnBufferActivated(bool isActive)
    {
        (buffer.Alpha, buffer.Scale) = isActive ? (0, 0.6f) : (1, 1.3f);
        buffer.FadeTo(isActive ? 1 : 0);
        buffer.ScaleTo(isActive ? 1.3f : 1, ease: Theme.Ease.Back);
    }
}

/// <summary>Tells the player that something from the bag helps now.</summary>
public sealed class ConsumablesNotificationViewController(ScreenServices services, IIconMapProxy icons) : ServedViewController(services), IBegins
{
    ConsumablesNotificationView? view;

    /// <summary>The view stands from the beginning: opening one in the middle of a fight would take the rod out of the player's hands.</summary>
    void IBegins.Begin() => UIManager.OpenAdditiveView<ConsumablesNotificationView>(ViewType.Background, ViewPresetType.Overlay).RegisterOnLoadViewScene(loaded =>
    {
        view = loaded;
        loaded.UpdateData(new(null, default, "", ""));
    });

    /// <summary>Done when the next one may be shown.</summary>
    public async Task Notify(Consumable consumable)
    {
        Sounds.PlayAudioClip(UISfxType.SND_FX_USECONS);
        if (view == null) return;
        var rarity = icons.GetItemRarity((Core.Rarity)(consumable.Tier - 1));
        view.UpdateData(new(Art.Helper(consumable), rarity, LocalizationTexts.GetConsumableLocalizationKey(consumable.Id), EffectOf(consumable)));
        await UITransitionController.PlayTransition(view.ConsumableUsed);
    }

    public void OnBufferActivated(bool isActive)
    {
        Sounds.PlayAudioClip(UISfxType.SND_FX_USECONS);
        view?.OnBufferActivated(isActive);
    }

    /// <summary>In a few words and with its number.</summary>
    static Term EffectOf(Consumable consumable) => new(consumable.Type switch
    {
        ConsumableType.Shield => LocalizationTexts.CE_SHIELD_FORMAT,
        ConsumableType.SpeedUp => LocalizationTexts.CE_SPEED_UP_FORMAT,
        ConsumableType.DoubleXP => LocalizationTexts.CE_DOUBLE_XP_FORMAT,
        ConsumableType.MergePointsPack => LocalizationTexts.CE_MERGE_POINT_FORMAT,
        ConsumableType.AttractFish => LocalizationTexts.CE_ATTRACT_FISH_FORMAT,
        ConsumableType.IncreaseResistance => LocalizationTexts.CE_INCREASE_RESISTANCE_FORMAT,
        _ => LocalizationTexts.CE_DONT_BRAKE_FORMAT,
    }, consumable.Value);
}
