using Kestro.Engine;
using Kestro.Runtime.Gameplay;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Play;

/// <summary>Plays a cast as a person does: looks at the screen, holds and lets go of one key, or of the mouse's button.</summary>
sealed class Fisher(Player player, bool byMouse = false)
{
    static readonly SKPoint Water = new(400, 600);

    const double Patience = 240;
    internal const float LetsGoAt = 0.75f, PullsAt = 0.3f; // of the line's tension

    static readonly string[] Ends = ["bite", "release", "hook", "land", "win", "break", "escape"];

    /// <summary>Steers the lure until a fish bites, sets the hook, and brings the fight to the wanted end. It goes on from where the cast is.</summary>
    /// <param name="wanted">bite, hook and land stop there; release lets the fish go; win, break and escape end the fight</param>
    public void Fish(string wanted)
    {
        if (!Ends.Contains(wanted)) throw new ScriptException($"it ends with {string.Join(", ", Ends)}");
        player.Until(20, () => Tension != null || Cursor != null || IsSteering);
        if (Tension == null) Hook(wanted);
        if (wanted is "bite" or "release" or "hook") return;
        bool pulls = false;
        Until(() => Tension == null, () => wanted switch
        {
            "break" => true,
            "escape" => false,
            _ => pulls = Tension < (pulls ? LetsGoAt : PullsAt),
        });
        if (wanted == "land") return;
        string[] ends = wanted == "win" ? ["ResultsView", "GenericPopupView"] : ["ResultsView", "TryAgainView"]; // the lessons don't ask whether he tries again
        if (!player.Until(20, () => ends.Any(player.IsOpen))) throw new ScriptException($"the fight ended otherwise: {ends[^1]} didn't open");
    }

    void Hook(string wanted)
    {
        Until(() => Cursor != null, () => IsSteering);
        if (wanted == "bite") return;
        if (wanted == "release")
        {
            player.Until(2, () => false); // no answer counts before the cursor runs
            player.Tap("CatchPhaseView.release");
            Until(() => IsSteering, () => false);
            return;
        }
        Until(() => Cursor is > 0.46f and < 0.54f, () => false);
        if (byMouse) player.Tap("CatchPhaseView.hook");
        else player.Hold("Space", 0);
        Until(() => Tension != null, () => false);
    }

    /// <summary>On the bar of the bite.</summary>
    float? Cursor => Open<CatchPhaseView>()?.Cursor;
    /// <summary>Of the line, while there is a fight.</summary>
    float? Tension => Open<ReelPhaseView>() is { Data.CanShowUi: true } meters ? meters.Data.Tension : null;
    bool IsSteering => Open<LureHUDView>() != null;

    T? Open<T>() where T : View => player.Game.Stage.Views.OfType<T>().FirstOrDefault();

    /// <summary>Holds the reel whenever <paramref name="holds"/> says so, until something is on the screen.</summary>
    void Until(Func<bool> isSo, Func<bool> holds)
    {
        bool down = false;
        bool came = player.Until(Patience, () =>
        {
            if (isSo()) return true;
            if (holds() == down) return false;
            down = !down;
            Press(down);
            return false;
        });
        if (down) Press(false);
        if (!came) throw new ScriptException($"nothing came of it in {Patience} seconds");
    }

    void Press(bool down)
    {
        var input = player.Game.Input;
        if (byMouse && down) input.Press(0, Water);
        else if (byMouse) input.Release(0, Water);
        else if (down) input.KeyDown(Key.Space);
        else input.KeyUp(Key.Space);
    }
}
