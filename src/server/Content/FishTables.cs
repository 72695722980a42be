/*
 * Builds the records for fish from three tables that lean on each other: actions are single moves,
 * tempers choose among actions by chance, and families take one temper each. Tempers are read
 * before families because a family copies numbers from its temper's row, while links to actions
 * are only noted and followed when the draft is checked. What each family likes of times and
 * weathers isn't stored in its record but returned, and the caller hands it on to the tables of
 * places.
 */
using System.Text.RegularExpressions;
using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Server.Content;

/// <summary>Fish families, their temperaments, and what a hooked fish can do.</summary>
static class FishTables
{
    /// <summary>From this number on, families exist for the captain's lessons only.</summary>
    const int TutorialFish = 1000;

    /// <summary>Reads the families, and tells how much each likes every time of day and weather: 1 is as always.</summary>
    public static Dictionary<FishFamilyType, Habits> Read(Draft draft)
    {
        var habits = new Dictionary<FishFamilyType, Habits>();
        foreach (var row in draft.Rows("fish/actions.csv"))
        {
            string id = row.Need("Id");
            draft.Add(row, ContentIdFinder.FishAction(id), new FishActionsContent
            {
                Id = id, ActionCooldown = row.Whole("Rest"), SpeedMultiplier = row.Number("Speed"), StaminaCost = row.Whole("Cost"),
                GridPositionSequence = Steps(row),
            });
        }

        var tempers = new Dictionary<string, Table.Row>();
        foreach (var row in draft.Rows("fish/tempers.csv"))
        {
            string id = row.Need("Id");
            // The rows are kept because families need more of their columns later. If an id comes
            // twice the first row stays, and adding the record below reports the second.
            tempers.TryAdd(id, row);
            draft.Add(row, ContentIdFinder.FishActionProfile(id), new FishActionProfilesContent
            {
                ProfileId = id, Name = id, BaseActionExecuteChance = row.Whole("Acts"), IdleCooldown = row.Number("Idle"),
                Actions = [.. row.Pairs("Actions").Select(action =>
                {
                    draft.Refer(row, ContentIdFinder.FishAction(action.Name));
                    // The chance is cut to a whole number, so 12.5 becomes 12.
                    return new FishActionChanceDto { Id = action.Name, Chance = (int)action.Number };
                })],
            });
        }

        foreach (var row in draft.Rows("fish/families.csv"))
        {
            var type = row.One<FishFamilyType>("Family");
            // Columns are named after the enum's values, so a new time of day or weather needs a
            // column of its name in this table.
            habits[type] = new Habits(Enum.GetValues<TimeOfDay>().ToDictionary(t => t, t => row.Number(t.ToString())),
                Enum.GetValues<WeatherCondition>().ToDictionary(w => w, w => row.Number(w.ToString())));
            var family = new FishFamilyContent
            {
                FishFamilyType = type, Name = type.ToString(), BaseXp = row.Whole("Xp"), IsMythical = row.Yes("Mythical"),
                Force = row.Number("Force"), InitialSpeed = row.Number("Speed"),
            };
            foreach (var rarity in Enum.GetValues<FishRarityType>())
            {
                // An empty cell means that the family has no fish of this rarity, and it gets no
                // weight range for it.
                if (row.Text(rarity.ToString()).Length == 0) continue;
                var (min, max) = row.Range(rarity.ToString());
                family.RarityBalancing.Add(new RarityBalancing { FishRarity = rarity, Weight = new WeightRange { Min = min, Max = max } });
            }
            string temper = row.Need("Temper");
            // A family has a single temper, so that one takes the whole 100.
            family.ActionProfiles.Add(new ActionProfile { Id = temper, Probability = 100 });
            draft.Refer(row, ContentIdFinder.FishActionProfile(temper));
            // An unknown temper leaves the family without stamina and mood here. The reference
            // noted above reports it once the draft is checked.
            if (tempers.TryGetValue(temper, out var mind)) GiveMind(family, row.Number("Stamina"), mind);

            draft.Add(row, ContentIdFinder.FishFamily(((int)type).ToString()), family);
            draft.Say(row, family.Name);
            // Lesson fish still need their term, but no model or thumbnail is asked for. Other
            // files begin with the family's number in at least two digits, so 7 is looked up as
            // 07.
            if ((int)type >= TutorialFish) continue;
            draft.Show(row, $"fish/models/{(int)type:00}-{type}.glb");
            draft.Show(row, $"fish/thumbnails/{(int)type:00}-{type}.png");
        }
        return habits;
    }

    /// <summary>How a fish tires and loses its temper. It is tired in its last quarter and energized above two thirds, in raw stamina.</summary>
    static void GiveMind(FishFamilyContent family, float stamina, Table.Row mind)
    {
        var (restMin, restMax) = mind.Range("Pause");
        family.ActionCooldown = new ActionCooldown { Min = restMin, Max = restMax };
        // The table gives Rests with the opposite sign of the record: 2 there becomes a
        // regeneration of -2.
        family.Stamina = new StaminaConfig
        {
            MaxValue = stamina, SpendingSpeed = mind.Number("Tires"), RegenerationSpeed = -mind.Number("Rests"), TiredSpeedModifier = mind.Number("Weak"),
        };
        // Bounds are shares of this family's stamina, cut to whole numbers. With 200 they are 0 to
        // 50, 50 to 132 and 132 to 2000. Neighbours use the same share, so no gap opens between
        // them, and the last bound lies far above the maximum.
        family.StaminaStages =
        [
            Stage(StaminaState.Tired, 0, .25f),
            Stage(StaminaState.Normal, .25f, .66f),
            Stage(StaminaState.Energized, .66f, 10),
        ];
        family.MoodConfig = new MoodConfig
        {
            MaxValue = 100, IncreaseRate = mind.Number("Anger"), DecreaseRate = mind.Number("Calms"), StaminaRecharged = mind.Number("Rage"),
            AngryCooldown = mind.Number("Forgives"),
        };

        StaminaStage Stage(StaminaState state, float from, float to) => new()
        {
            StaminaState = state, ThresholdPercentage = new ThresholdPercentage { From = (int)(from * stamina), To = (int)(to * stamina) },
        };
    }

    /// <summary>"R2 U1L1": two cells to the right, then one up and to the left.</summary>
    static AxisXY[] Steps(Table.Row row) => [.. row.Words("Steps").Select(word =>
    {
        var step = new AxisXY();
        // The pattern lets through only pairs of a letter and a digit, which is what allows the
        // loop to go in twos and read the character after each letter. A word that fails is
        // reported and counts as no movement.
        if (!Regex.IsMatch(word, "^([UDLR][1-4])+$")) row.Wrong($"'{word}' is no step: U, D, L or R and how many cells, such as R2 or U1L1");
        else
            for (int i = 0; i < word.Length; i += 2)
            {
                int cells = word[i + 1] - '0';
                // Right and up count as positive. U1L1 gives x -1 and y 1, and pairs in one word
                // add up, so R2R1 is a single step of 3.
                if (word[i] is 'R' or 'L') step.x += word[i] == 'R' ? cells : -cells;
                else step.y += word[i] == 'U' ? cells : -cells;
            }
        return step;
    })];
}

/// <summary>How much more or less often a family bites at a time of day and in a weather.</summary>
sealed record Habits(IReadOnlyDictionary<TimeOfDay, float> Times, IReadOnlyDictionary<WeatherCondition, float> Weathers);
