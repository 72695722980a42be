using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Quests;

/// <summary>What a quest is about: the fish or the lure that it names, or else what has to be done.</summary>
public sealed class QuestPictures(Artwork art, ILiveOpsContentService contents)
{
    public SKImage Of(IQuest quest)
    {
        var objective = quest.Objectives[0];
        return (objective.GetObjectiveType, objective.GetParamerter) switch
        {
            (ObjectiveType.CatchFishSpecificFamily, [var name, ..]) when Enum.TryParse(name, out FishFamilyType family) => art.Fish(family),
            (ObjectiveType.CatchFishBySpecificLure, [var id, ..]) when contents.Known.Find<LureContent>(ContentIdFinder.Equipment(id, GearType.Lure)) is { } lure
                => art.Picture($"angler/thumbs/lures/{lure.ArtId}"),
            var (type, _) => art.Picture($"quests/{type}"),
        };
    }
}
