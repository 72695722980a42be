using Autofac;
using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Profile;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Screens;

public sealed class ProfileTests : AppTest
{
    T Get<T>() where T : notnull => Services.Resolve<T>();

    [Fact]
    public void Another_angler_is_met_once_at_a_time_and_leaves_nothing_behind()
    {
        Begin();
        var (profiles, ui, character) = (Get<PlayerMiniProfileViewController>(), Get<UIManager>(), Get<Character>());
        var own = new Dictionary<CosmeticType, string>(character.CharacterPartsIds);
        int closed = 0;
        void Meet(long id) => Game.App.Run(() =>
        {
            profiles.OpenView(id, "Rosa", () => closed++);
            return Task.CompletedTask;
        });

        Meet(Get<SessionData>().PlayerData.Id);
        Meet(Get<SessionData>().PlayerData.Id);
        StepUntil(() => ui.Find<PlayerMiniProfileView>() is { Interactable: true }, seconds: 0.02);
        Assert.Equal("Rosa", ui.Find<PlayerMiniProfileView>()!.Data.Name);
        ui.Find<PlayerMiniProfileView>()!.OnBackKey();
        StepUntil(() => !profiles.IsOpen, seconds: 0.02);
        Assert.Equal(1, closed);
        Assert.Equal(own, character.CharacterPartsIds);

        Meet(12345);
        StepUntil(() => ui.Find<GenericPopupView>() is { Interactable: true }, seconds: 0.02); // nobody knows who that is
        ui.Find<GenericPopupView>()!.OnBackKey();
        StepUntil(() => !profiles.IsOpen, seconds: 0.02);
        Assert.Equal((2, null), (closed, ui.Find<PlayerMiniProfileView>()));
    }

    [Fact]
    public void Builds_skins_and_clothes_are_tiles_with_pictures()
    {
        Begin();
        var icons = Get<IIconMapProxy>();
        Finish(async () =>
        {
            var choices = (await CustomizationUtility.GetGendersData(icons)).Concat(await CustomizationUtility.GetEthnicitiesData(icons)).ToList();
            Assert.Equal(["ID_BodyType_0", "ID_BodyType_1", "ID_Race_0", "ID_Race_1", "ID_Race_2"], choices.Select(choice => choice.ID));
            foreach (var cosmetic in Get<Wardrobe>().Cosmetics)
            {
                var tile = await CustomizationUtility.GetCosmeticData(cosmetic, icons, Get<SessionData>().PlayerData.Inventory);
                Assert.True(tile.SlotIcon != null, $"{tile.ID} has no picture");
                Assert.Equal(tile.IsLocked, Get<SessionData>().PlayerData.Inventory.Cosmetics.All(owned => owned.Id != cosmetic.Id));
            }
        });
    }
}
