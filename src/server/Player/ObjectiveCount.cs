/*
 * Turns an objective's parameters and its stored JSON into two comparable numbers, Target and
 * Done. QuestJournal uses Done to refuse progress that shrinks, and both to decide whether a quest
 * is complete.
 */
using System.Text.Json;
using Kestro.Core;

namespace Kestro.Server.Player;

/// <summary>Reads how far an objective has come out of what the game stores of it: a number, or the families that were caught.</summary>
static class ObjectiveCount
{
    /// <summary>
    /// An amount that can't be read gives 0, which QuestJournal never accepts as reached.
    /// </summary>
    public static int Target(QuestObjectiveDto objective) =>
        IsList(objective) ? Families(objective).Length : int.TryParse(objective.ParamsList.LastOrDefault(), out int amount) ? amount : 0;

    /// <summary>What can't be read is nothing.</summary>
    public static int Done(QuestObjectiveDto objective, string progress)
    {
        if (progress == "") return 0;
        try
        {
            using var document = JsonDocument.Parse(progress);
            // Only the first property's value counts, whatever its name. Anything but an object,
            // or an empty one, leaves an undefined value, which ends as 0 below.
            var value = document.RootElement.ValueKind == JsonValueKind.Object ? document.RootElement.EnumerateObject().FirstOrDefault().Value : default;
            if (!IsList(objective)) return value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out int count) ? count : 0;
            if (value.ValueKind != JsonValueKind.Array) return 0;
            var caught = value.EnumerateArray().Select(family => family.ValueKind == JsonValueKind.Number && family.TryGetInt32(out int one) ? (FishFamilyType)one : default)
                .ToList();
            var wanted = Families(objective);
            // Catching each family ignores order; other lists count only the unbroken match from
            // the start. With A, B, C wanted and A, C, B caught, that is 3 against 1.
            return objective.ObjectiveType == ObjectiveType.CatchEachFamily ? wanted.Count(caught.Contains) : wanted.Zip(caught).TakeWhile(pair => pair.First == pair.Second)
                .Count();
        }
        catch (JsonException)
        {
            return 0;
        }
    }

    static bool IsList(QuestObjectiveDto objective) => ObjectiveKind.Of(objective.ObjectiveType) is { IsList: true };

    /// <summary>
    /// An unknown name becomes the default family instead of being dropped, so length and positions
    /// hold.
    /// </summary>
    static FishFamilyType[] Families(QuestObjectiveDto objective) =>
        [.. (objective.ParamsList.FirstOrDefault() ?? "").Split(',').Select(name => Enum.TryParse(name, out FishFamilyType family) ? family : default)];
}
