using Kestro.Core;
using Kestro.Runtime.Player;
using Kestro.Runtime.Travel;

namespace Kestro.Runtime.Inventory;

/// <summary>Equal gear of a player: the same piece at the same level, however many there are. The first one speaks for all.</summary>
public sealed class GearViewData : BaseItemViewData
{
    readonly INotificationSystem? badges;

    /// <param name="badges">knows what is new; without it nothing is</param>
    public GearViewData(GearBase gear, INotificationSystem? badges = null)
        : base(gear.Name, gear.Id, gear.InstanceId, gear.Level, gear.Rarity, gear.ArtID)
    {
        this.badges = badges;
        GearType = gear.GearType;
        RequiredLevel = gear.RequiredLevel;
        MaxLevel = gear.MaxLevel;
        Gears = [gear];
        if (gear is Lure lure)
        {
            AllFishFamilies = [.. SpotCards.FamiliesOf(lure)];
            RareProbability = EpicProbability = LegendaryProbability = 1;
            if (lure.Stats is { } power) (Endurance, Range, Frequency) = (power.Endurance, (int)power.Range.Radial, (int)power.WaveFrequency);
        }
        else if (gear is Equipment { Stats: { } stats })
        {
            SetEquipmentStats(stats);
        }
    }

    public GearType GearType { get; }
    /// <summary>The player's level from which it can be equipped.</summary>
    public int RequiredLevel { get; }
    public int MaxLevel { get; }
    public bool IsMaxLevel => Level == MaxLevel;

    /// <summary>The owned pieces, in the order in which the player has them.</summary>
    public List<GearBase> Gears { get; }
    public GearBase Gear => Gears[0];

    // What the player has marked.
    public bool IsFavorite { get; set; }
    public bool IsLocked { get; set; }

    // What a lure can do.
    /// <summary>Who is attracted.</summary>
    public IReadOnlyList<FishFamilyType> AllFishFamilies { get; } = [];
    public int Endurance { get; }
    public int Range { get; }
    public int Frequency { get; }
    public float RareProbability { get; }
    public float EpicProbability { get; }
    public float LegendaryProbability { get; }

    // What a rod, line or reel can do. A half goes to the even neighbour.
    public int Grip { get; private set; }
    public int Strength { get; private set; }
    public int Recovery { get; private set; }
    public int Speed { get; private set; }
    /// <summary>What it adds to the gear score.</summary>
    public int Score => Grip + Strength + Recovery + Speed;

    public bool IsNewest => badges?.NewEntities.IsNewGear(GearType, Id) ?? false;

    protected override string KindOfItem => GearType.ToString();

    public void SetEquipmentStats(EquipmentStats stats) => (Grip, Strength, Recovery, Speed) =
        (Rounded(stats.PlayerForce), Rounded(stats.Strength), Rounded(stats.Recovery * 100), Rounded(stats.ReelSpeed));

    static int Rounded(float value) => (int)MathF.Round(value);

    public void SetFavorite(bool value) => IsFavorite = value;
    public void SetLock(bool value) => IsLocked = value;

    void AddItem(GearBase gear)
    {
        AddItem();
        Gears.Add(gear);
    }

    /// <summary>The same as it is now, to compare with after a change. The player's marks aren't taken along.</summary>
    public GearViewData Clone()
    {
        var speaker = Gears.Find(gear => gear.InstanceId == InstanceId) ?? Gear;
        var copy = new GearViewData(speaker, badges) { Count = Count, CountAsMaterial = CountAsMaterial, IsEquipped = IsEquipped };
        copy.Gears.AddRange(Gears.Where(gear => gear != speaker));
        return copy;
    }

    /// <summary>In the order in which the player owns them; what is equipped comes first.</summary>
    public static List<GearViewData> Group(IEnumerable<GearBase> gears, INotificationSystem? badges = null)
    {
        var groups = new OrderedDictionary<(GearType, string, int), GearViewData>();
        foreach (var gear in gears)
        {
            var kind = (gear.GearType, gear.Id, gear.Level);
            if (groups.TryGetValue(kind, out var group)) group.AddItem(gear);
            else groups.Add(kind, new(gear, badges));
        }
        return [.. groups.Values];
    }
}
