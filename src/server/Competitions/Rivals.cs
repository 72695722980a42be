using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Content;

namespace Kestro.Server.Competitions;

/// <summary>
/// The other anglers on the boards. Nothing of them is stored: who is on a board, and what he has scored by a moment, follows from the board, the angler and
/// the moment alone. So they fish on while nobody looks.
/// </summary>
public sealed class Rivals(GameContent content, GlobalConfigsDto numbers)
{
    const int Fewest = 20, Most = 50;

    readonly HashSet<string> sold = [.. content.Sold.Select(item => item.Id)];

    /// <summary>Of the twelve casts of a trip, so many land a fish; it takes a quarter of an hour.</summary>
    const int FishATrip = 9;
    static readonly TimeSpan Trip = TimeSpan.FromMinutes(15);

    public static bool IsRival(long id) => id is > 0 and < 1_000_000;

    public Rival? Find(long id) => IsRival(id) ? content.Plan.Rivals.ElementAtOrDefault((int)id - 1) : null;

    /// <summary>Who has scored on a board by a moment, the best first. After the board's end nobody moves any more.</summary>
    public List<RankEntry> On(Board board, DateTime moment)
    {
        var now = moment < board.End ? moment : board.End;
        int count = Fewest + (int)(Chance(board.Id, 0, 0) * (Most - Fewest + 1));
        float fish = TripScore(board.SpotId) / FishATrip;
        return
        [
            .. content.Plan.Rivals.OrderBy(rival => Math.Abs(rival.Level - board.Level - 2)).ThenBy(rival => rival.Id).Take(count)
                .OrderBy(rival => Chance(board.Id, rival.Id, 1))
                .GroupBy(Head).SelectMany(alike => alike.Select((rival, turn) => (Rival: rival, Head: alike.Key, Turn: turn)))
                .OrderBy(entry => entry.Turn) // who looks alike doesn't come one after the other
                .Select((entry, place) => (entry.Rival, entry.Head, Score: Score(board, entry.Rival, Pace(place * LastPlace / count + 1), fish, now)))
                .Where(entry => entry.Score > 0)
                .OrderByDescending(entry => entry.Score)
                .Select(entry => new RankEntry { PlayerId = entry.Rival.Id, Score = entry.Score, Stats = Stats(entry.Rival.Name, entry.Head) }),
        ];
    }

    public static List<RankStat> Stats(string name, string head) => [new() { Name = "Name", Value = name }, new() { Name = "Head", Value = head }];

    /// <summary>All trips of an angler lie spread over the board's time. Each brings its fish one by one.</summary>
    static long Score(Board board, Rival rival, float tripsADay, float fishScore, DateTime now)
    {
        var whole = board.End - board.Start;
        double all = tripsADay * whole.TotalDays;
        int trips = Math.Max(1, (int)Math.Round(all));
        double score = 0;
        for (int trip = 0; trip < trips; trip++)
        {
            var begin = board.Start + (whole - Trip) * ((trip + Chance(board.Id, rival.Id, trip * 2 + 2)) / trips);
            if (now <= begin) break;
            double worth = fishScore * FishATrip * all / trips * (0.7 + 0.6 * Chance(board.Id, rival.Id, trip * 2 + 3));
            score += worth * Math.Min(FishATrip, Math.Floor((now - begin) / Trip * FishATrip)) / FishATrip;
        }
        return (long)score;
    }

    /// <summary>A smaller or larger board has the same mixture of anglers.</summary>
    float LastPlace => content.Plan.Paces[^1].Rank;

    /// <summary>What the table says for a place; between two rows the way from the one to the other.</summary>
    float Pace(float rank)
    {
        var paces = content.Plan.Paces;
        int next = 0;
        while (next < paces.Count && paces[next].Rank < rank) next++;
        if (next == 0 || next == paces.Count) return paces[Math.Min(next, paces.Count - 1)].TripsADay;
        var (before, after) = (paces[next - 1], paces[next]);
        return float.Lerp(before.TripsADay, after.TripsADay, (rank - before.Rank) / (after.Rank - before.Rank));
    }

    /// <summary>What a trip to a spot scores: so many fish of middling weight, each landed in a middling time.</summary>
    public float TripScore(string spotId)
    {
        var (sum, shares) = (0f, 0f);
        foreach (var fish in Board.Spot(content, spotId)!.FishChance.SelectMany(chance => chance.FishFrequency))
        {
            var family = content.Catalogue.Get<FishFamilyContent>(ContentIdFinder.FishFamily($"{(int)fish.FishFamilyId}"));
            float rarities = fish.RarityFrequencies.Sum(rarity => rarity.Frequency);
            foreach (var rarity in fish.RarityFrequencies)
            {
                if (family.RarityBalancing.Find(range => range.FishRarity == rarity.FishRarity) is not { Weight: var weight }) continue;
                var middling = new FishSpawnDataDto { FishFamily = fish.FishFamilyId, FishRarity = rarity.FishRarity, Weight = (weight.Min + weight.Max) / 2 };
                float share = fish.BaseFrequency * rarity.Frequency / rarities;
                sum += share * FishingTripUtility.CalculateFishScore(middling, (int)numbers.ScoreSystem.SpeedRange.Standard, numbers, false);
                shares += share;
            }
        }
        return shares > 0 ? FishATrip * sum / shares : 0;
    }

    // ---- who they are

    public PlayerProfileResponse Profile(Rival rival)
    {
        var gear = new CustomSetData { Name = rival.Name };
        foreach (var type in CustomSetSlots.Needed) gear.CustomSet[type] = new() { Id = Gear(rival, type) };
        return new()
        {
            Id = rival.Id, Name = rival.Name, Level = rival.Level, CustomSetSlots = new() { CustomSets = [gear] },
            AvatarCustomization = Enum.GetValues<CosmeticType>().Select(type => (Type: type, Id: Look(rival, type))).Where(look => look.Id != "")
                .ToDictionary(look => look.Type, look => look.Id),
        };
    }

    /// <summary>One of the three best that the angler's level allows.</summary>
    string Gear(Rival rival, GearType type)
    {
        var usable = content.Sold.Where(item => item.ContentId.StartsWith($"items.{type}.", StringComparison.Ordinal))
            .Select(item => (item.Id, Level: item.UsableFrom))
            .Where(item => item.Level <= rival.Level).OrderByDescending(item => item.Level).Take(3).ToList();
        return usable.Count == 0 ? "" : usable[(int)(Chance(rival.Name, (int)type, 0) * usable.Count)].Id;
    }

    string Head(Rival rival) => Head(content, Look(rival, CosmeticType.HeadSkin));

    /// <summary>The picture of a head, as boards tell it.</summary>
    public static string Head(GameContent content, string cosmeticId) =>
        cosmeticId != "" && content.Catalogue.Find<CosmeticContent>(Items.ContentId(cosmeticId)) is { } head ? $"{head.ArtId}" : "";

    /// <summary>Who is new wears plain things, but nobody what every player begins with, if there is a choice.</summary>
    string Look(Rival rival, CosmeticType type)
    {
        var best = rival.Level switch { < 10 => Rarity.Rare, < 20 => Rarity.Epic, _ => Rarity.Legendary };
        var looks = content.Catalogue.All<CosmeticContent>().Where(look => look.CosmeticType == type && look.Rarity <= best).ToList();
        if (looks.FindAll(look => sold.Contains(look.Id)) is { Count: > 0 } chosen) looks = chosen;
        return looks.Count == 0 ? "" : looks[(int)(Chance(rival.Name, (int)type, 1) * looks.Count)].Id;
    }

    /// <summary>A number from 0 to 1 that is always the same for the same question.</summary>
    static double Chance(string about, long who, int what)
    {
        ulong hash = 14695981039346656037;
        foreach (char letter in about) hash = (hash ^ letter) * 1099511628211;
        hash = (hash ^ (ulong)who) * 1099511628211;
        hash = (hash ^ (ulong)what) * 1099511628211;
        hash = (hash ^ (hash >> 30)) * 0xBF58476D1CE4E5B9;
        hash = (hash ^ (hash >> 27)) * 0x94D049BB133111EB;
        return ((hash ^ (hash >> 31)) >> 11) / (double)(1UL << 53);
    }
}
