using Kestro.Engine;
using Kestro.Runtime.Screens;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.App;

/// <summary>The whole story: start, at home, a cast, the fight with a fish, and home again.</summary>
public sealed class Afternoon(GameLoop game)
{
    HubData Player => new("Marlow", 12, 0.64f, game.Art.Picture("angler/thumbs/heads/5"), 128_450, 1_260)
    {
        Trip = new("Firwhisper Lake", "Loon Landing", 3, 5, LureIsUseless: false),
        Boxes = [new(BoxState.Ready, Rarity.Rare) { Picture = game.Art.Picture("angler/thumbs/chests/2") }, new(BoxState.Empty), new(BoxState.Empty)],
    };

    public async Task Play()
    {
        var loading = new Curtain(withBar: true);
        var home = await game.Stage.Behind(loading, () => game.Scenes.Open(new Home(), loading.Show), seconds: 0);
        game.Sound.PlayMusic("SND_MSC_MAINMENU");
        var trip = new SampleTrip(game.Random);
        var outing = new Outing(game, trip.Rules, trip.Translate);
        while (true)
        {
            int shoal = await Cast(home.Angler, trip.Shoals);
            await outing.Play(home, trip.Cast(shoal));
        }
    }

    async Task<int> Cast(Angler angler, int shoals)
    {
        angler.Animator.Play("MainMenu-Idle");
        var hub = new HubScreen { Data = Player };
        await game.Stage.ShowUntil(hub, call => hub.OnPlay = call);

        angler.Animator.Play("Cast-Turn");
        var aim = new CastScreen { Data = new(shoals, 0.4f, []) };
        int shoal = await game.Stage.ShowUntil<int>(aim, call => aim.OnCast = call);
        await angler.Cast(shoal);
        return shoal;
    }
}
