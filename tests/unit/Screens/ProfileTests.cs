/*
 * Plays through screens of the running game as a player would see them: another angler's profile,
 * the customization tiles and the pages of a new level. These tests call Begin first, fetch
 * services with Get, start work through Game.App.Run and then step the game until a view is there
 * or gone. A further test needs no game and compares the parsed credits with the table they come
 * from.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Boxes;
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
    [Fact]
    public void Another_angler_is_met_once_at_a_time_and_leaves_nothing_behind()
    {
        Begin();
        var (profiles, ui, character) = (Get<PlayerMiniProfileViewController>(), Get<UIManager>(), Get<Character>());
        // A copy, so that a change to the character's live dictionary would show in the comparison
        // after the profile has closed.
        var own = new Dictionary<CosmeticType, string>(character.CharacterPartsIds);
        int closed = 0;
        void Meet(long id) => Game.App.Run(() =>
        {
            profiles.OpenView(id, "Rosa", () => closed++);
            return Task.CompletedTask;
        });

        Meet(Get<SessionData>().PlayerData.Id);
        // The second call comes while the first is still under way. The count of 1 below shows
        // that both together end in one closing.
        Meet(Get<SessionData>().PlayerData.Id);
        var rosa = See<PlayerMiniProfileView>();
        Assert.Equal("Rosa", rosa.Data.Name);
        rosa.OnBackKey();
        StepUntil(() => !profiles.IsOpen, seconds: 0.02);
        Assert.Equal(1, closed);
        Assert.Equal(own, character.CharacterPartsIds);

        Meet(12345);
        See<GenericPopupView>().OnBackKey(); // nobody knows who that is
        StepUntil(() => !profiles.IsOpen, seconds: 0.02);
        // The counter runs on from the first meeting, so 2 means one more closing, this time
        // without a profile view left on the stage.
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
                // All is true when no owned cosmetic has this id, so a tile must be locked exactly
                // when the player lacks the piece. With an empty inventory each tile has to be
                // locked.
                Assert.Equal(tile.IsLocked, Get<SessionData>().PlayerData.Inventory.Cosmetics.All(owned => owned.Id != cosmetic.Id));
            }
        });
    }

    [Fact]
    public void A_new_level_shows_what_it_gives_what_it_opens_and_last_its_gear_box()
    {
        Begin();
        int told = 0;
        Get<IEventSystem>().AddListener(EventType.OnLootBoxOpen, _ => told++);
        var (progress, ui) = (Get<IProgressionSystem>(), Get<UIManager>());
        Job? seen = null;
        Game.App.Run(() =>
        {
            progress.ApplyAddXp(new()
            {
                PlayerWon = true, LevelChanged = true, Level = 40, // the last one
                Rewards = new()
                {
                    XP = 5, SC = 900, HC = 20, Tickets = 2, RewardList =
                    [
                        "ID_Consumable_CorkGuard", "ID_HeadSkin_5", "ID_OutfitSkin_5", "ID_Gearbox_TackleBox",
                    ], UnlockList = ["LiveEvent", "LESeason"],
                },
                GearboxReward = new() { SC = 300, RewardList = ["ID_Lure_RiverSpoon"] },
            });
            // The task is kept because it must still be running when the gear box has opened over
            // the finished pages.
            seen = Game.App.Run(Get<LevelUpViewController>().ShowUnseen);
            return Task.CompletedTask;
        });
        var view = See<LevelUpView>();
        Assert.Equal((40, 6), (view.Data.Level, view.Data.Rewards.Count));
        Assert.Equal(["LU_LIVEEVENT", "LU_LESEASON"], view.Data.Unlocks.Take(2).Select(unlock => unlock.Name.Key));
        Assert.True(view.Data.Unlocks[2].IsThing);
        int pages = 0;
        // Each round presses the back key once, so pages counts key presses until the view has
        // gone.
        while (ui.Find<LevelUpView>() != null)
        {
            Step(5);
            view.OnBackKey();
            Step();
            pages++;
        }
        Assert.Equal(2 + 3, pages);
        StepUntil(() => ui.Find<GearboxView>() != null, seconds: 0.02);
        Assert.True(seen!.IsRunning);

        Begin(); // the power has gone: it is shown again, but counts once
        // The new listener adds to the same counter as the one before the restart, so 1 at the end
        // is the sum of both runs.
        Get<IEventSystem>().AddListener(EventType.OnLootBoxOpen, _ => told++);
        // The condition itself presses the back key, so the pages are turned with each check until
        // the gear box appears.
        StepUntil(() =>
        {
            Get<UIManager>().Find<LevelUpView>()?.OnBackKey();
            return Get<UIManager>().Find<GearboxView>() != null;
        }, seconds: 0.5);
        Assert.Equal(1, told);
    }

    [Fact]
    public void The_credits_name_everybody_on_the_list()
    {
        string list = File.ReadAllText(Kestro.Ui.Assets.PathOf("CREDITS.md"));
        var credits = Credits.Read(list);
        foreach (string row in list.Split('\n').Where(line => line.StartsWith('|') && !line.StartsWith("|-")))
        {
            string[] cells = row.Trim().Trim('|').Split('|');
            // The heading row is told apart by its last cell; the dashed row under it is already
            // filtered out.
            if (cells[^1].Trim() == "licence") continue;
            // The author stands in the last cell but one: of three cells, index 1. Max keeps a row
            // with a single cell at index 0 instead of -1.
            Assert.Contains(credits, credit => credit.Kind == CreditKind.Author && credit.Text == cells[Math.Max(0, cells.Length - 2)].Trim().Replace("`", ""));
        }
    }
}
