/*
 * Shows the gear set and looks screens and answers their callbacks with new data. GearSets places
 * its screen in the TackleBox frame, while Looks stands over a home scene.
 */
using Kestro.Gallery.Samples;
using Kestro.Ui;

namespace Kestro.Gallery;

static partial class Exhibits
{
    static void GearSets(Stage stage, int shown, Func<GearSet, GearSet>? change = null)
    {
        var data = Sample.Sets(shown);
        var screen = new InventoryDashboardView { Data = change == null ? data : data with { Set = change(data.Set!), CanFillGaps = true } };
        // Adding 3 keeps the index from going negative: from set 0 a step of -1 gives 2, and from
        // set 2 a step of 1 gives 0. The parameter itself is reassigned, so the next step starts
        // from the set now shown.
        screen.ChangeSelectedSet = by => screen.UpdateData(Sample.Sets(shown = (shown + by + 3) % 3));
        screen.EquipCurrentSet = () => screen.UpdateData(screen.Data with { IsEquipped = true });
        TackleBox(stage, null, screen);
    }

    static void Looks(Stage stage, string tab)
    {
        var screen = new LooksScreen { Data = Sample.Looks with { Tab = tab } };
        screen.OnTab = other => screen.Update(screen.Data with { Tab = other });
        screen.OnBuild = build => screen.Update(screen.Data with { Build = build.ID });
        screen.OnSkin = skin => screen.Update(screen.Data with { Skin = skin.ID });
        screen.OnTry = item => screen.Update(screen.Data with
        {
            Selected = item, IsWorn = item.IsEquipped,
            Items = [.. screen.Data.Items.Select(other => other with { IsSelected = other.Id == item.Id })],
        });
        // The figure is picked once, from the opening tab; OnTab changes the screen's data but not
        // this scene.
        Show(stage, Scenery.Home(tab == "body" ? "figure-marlow" : "figure-admiral", 480, 392), screen);
    }
}
