/*
 * Describes a gear box that opens after a wait: Make looks the box up in the catalogue, and
 * SecondsToOpen picks its wait from the global settings; nothing is stored here, so the caller has
 * to keep the result.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Content;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>Gear boxes that take their time to open.</summary>
static class TimedBoxes
{
    public static GearBoxDto Make(Call call, string boxId)
    {
        var box = call.Catalogue.Find<GearBoxContent>(Items.ContentId(boxId)) ?? throw new BackendException($"There is no gear box {boxId}", ResponseStatusType.Not_Found);
        // The wait follows the box's time type, not its rarity. The id stays as the caller wrote
        // it, though the lookup goes by content id.
        return new() { GearBoxId = boxId, Rarity = box.Rarity, Duration = SecondsToOpen(box.TimeBasedType, call.Config<GlobalConfigsDto>("GlobalConfigs").GearBoxSystem) };
    }

    /// <summary>
    /// A type that has no setting here gets 0 seconds.
    /// </summary>
    static int SecondsToOpen(GearBoxTimeBasedType type, GearBoxSystem times) => type switch
    {
        GearBoxTimeBasedType.Common => times.CommonGearBoxTimeToOpen,
        GearBoxTimeBasedType.Special => times.SpecialGearBoxTimeToOpen,
        GearBoxTimeBasedType.LiveWell1 => times.LiveWellGearBoxTimeToOpen1,
        GearBoxTimeBasedType.LiveWell2 => times.LiveWellGearBoxTimeToOpen2,
        GearBoxTimeBasedType.LiveWell3 => times.LiveWellGearBoxTimeToOpen3,
        GearBoxTimeBasedType.LiveWell4 => times.LiveWellGearBoxTimeToOpen4,
        GearBoxTimeBasedType.LiveWell5 => times.LiveWellGearBoxTimeToOpen5,
        GearBoxTimeBasedType.LiveWell6 => times.LiveWellGearBoxTimeToOpen6,
        _ => 0,
    };
}
