using Kestro.Core;
using Kestro.Engine;
using Kestro.Ui;

namespace Kestro.Runtime.Tutorial;

/// <summary>Gear that a lesson hands over.</summary>
public sealed record TutorialGift(string GearId, GearType GearType, int Amount = 1);

/// <summary>Hands gear over as soon as it is shown, and tells the lessons when the server has answered, whatever it said: nobody is held up by a gift.</summary>
public sealed class TutorialReward : Panel
{
    /// <summary>What the lessons hear then: <c>UI(EndRewardAnimation)</c>.</summary>
    public const string End = "EndRewardAnimation";

    readonly TutorialViewData data;
    readonly TutorialGift[] gifts;
    readonly Row tiles = new() { Gap = Theme.Space.M };

    public TutorialReward(TutorialViewData data, params TutorialGift[] gifts)
    {
        (this.data, this.gifts) = (data, gifts);
        Align = Align.Center;
        Padding = new(24, 22, 24, 14);
        Skin = Theme.Glass;
        Touchable = false;
        Child = tiles;
    }

    protected override void Attached()
    {
        GameLoop.Current.App.Run(Show);
        GameLoop.Current.App.Run(async () =>
        {
            await Task.WhenAll(gifts.Select(data.OnGive));
            data.OnClickButton(End);
        });
    }

    async Task Show()
    {
        foreach (var gift in gifts) tiles.Add(new RewardTile(await data.GetTile(gift)) { OnDark = true, Side = 130 }.With(tile => tile.PopIn()));
    }
}
