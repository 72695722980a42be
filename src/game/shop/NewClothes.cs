/*
 * Puts bought clothes on the character: rewards are taken one after another, those that aren't
 * costume skins are passed over, and a skin is reset only after the request that saves its id has
 * succeeded.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Home;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>Who buys clothes wants to wear them.</summary>
public sealed class NewClothes(ILiveOpsContentService contents, Character character, Requests requests)
{
    public async Task PutOn(RewardDto bought)
    {
        foreach (var item in bought.GetRewardItems())
            if (await contents.GetContent(item.ContentPath) is CostumeSkinContent look && await requests.Do(() => character.SaveId(look.CosmeticType, look.Id)))
                character.ResetSkin(look.CosmeticType);
    }
}
