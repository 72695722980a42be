using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Shop;

/// <summary>Lets what the player has won fly to his money and to his level. He owns it already, and nothing waits for the flight.</summary>
public sealed class Winnings
{
    readonly GameLoop game;
    readonly SessionData session;
    readonly IIconMapProxy icons;
    readonly Windfall windfall;

    public Winnings(GameLoop game, SessionData session, IIconMapProxy icons, ISoundController sounds)
    {
        (this.game, this.session, this.icons) = (game, session, icons);
        windfall = new(LevelWithout)
        {
            OnArrival = thing =>
            {
                if (thing == icons.GetXPIcon()) sounds.PlayAudioClip(GameplaySfxType.SND_FX_XPBAR);
                else sounds.PlayAudioClip(thing == icons.GetCurrencyIcon(KestroCurrency.Hard) ? UISfxType.SND_BTN_KPLATINUM
                    : thing == icons.GetCurrencyIcon(KestroCurrency.BookingTickets) ? UISfxType.SND_BTN_TICKET : UISfxType.SND_BTN_COIN);
            },
        };
    }

    /// <summary>Nothing is on its way, and nothing lies over the screen any more.</summary>
    public bool HaveLanded => windfall.Stage == null;

    /// <param name="from">on the stage, mostly where a finger has claimed it</param>
    public void Fly(RewardDto won, SKPoint from)
    {
        won = session.PlayerData.WorthOf(won);
        Fly(icons.GetXPIcon(), won.XP, from);
        Fly(icons.GetCurrencyIcon(KestroCurrency.Hard), won.HC, from);
        Fly(icons.GetCurrencyIcon(KestroCurrency.Soft), won.SC, from);
        Fly(icons.GetCurrencyIcon(KestroCurrency.BookingTickets), won.Tickets, from);
    }

    /// <summary>Gear, boxes and what else has no place at the top stay where they are.</summary>
    public void Fly(string icon, int amount, SKPoint from)
    {
        windfall.Fly(game.Stage, icon, amount, from);
        if (icon != icons.GetXPIcon()) return;
        for (int level = LevelWithout(amount).Level; level < session.PlayerData.Level; level++)
        {
            var brought = session.PlayerData.PlayerLevelProgression.Progression[level].Rewards;
            foreach (var (currency, count) in new[] { (KestroCurrency.Soft, brought.SC), (KestroCurrency.Hard, brought.HC), (KestroCurrency.BookingTickets, brought.Tickets) })
                windfall.FlyFromLevel(game.Stage, icons.GetCurrencyIcon(currency), count);
        }
    }

    (int Level, int Xp, int Next) LevelWithout(int experience)
    {
        var (player, levels) = (session.PlayerData, session.PlayerData.PlayerLevelProgression);
        if (player.PlayerIsOnMaxLevel) return (player.Level, 0, 0); // there it is lost, and was nothing before
        int level = player.Level, left = player.Xp - experience;
        while (left < 0 && level > 1) left += levels.RequiredXpForLevel(--level);
        return (level, Math.Max(0, left), levels.RequiredXpForLevel(level));
    }
}
