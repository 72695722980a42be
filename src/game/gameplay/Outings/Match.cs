using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Screens;
using Kestro.Ui;
using SkiaSharp;
using Rarity = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>One cast under water, as all its stages share it.</summary>
sealed class Match
{
    readonly GameLoop game;
    readonly Func<string, string> translate;
    int speedUp;

    public Match(GameLoop game, FishingRules rules, FishFamilies families, Staging staging, Cast cast, Func<string, string> translate)
    {
        (this.game, this.translate, Rules, Staging, Cast) = (game, translate, rules, staging, cast);
        Fish = [.. cast.Fish.Where(fish => fish.ShoalIndex == cast.Shoal)
            .Select(fish => new FishData(fish, families.Find(fish.FishFamily), cast.Gear.Stats, rules, game.Random))];
        Endurance = new(cast.Gear.Lure.Stats!.Endurance, cast.SumOf(ConsumableType.Shield, ConsumableUsage.LurePhase));
        InitialDistance = GreenAreaDistanceMeter.GetInitialDistance(rules, game.Random);
        speedUp = cast.SumOf(ConsumableType.SpeedUp, ConsumableUsage.ReelPhase);
    }

    public FishingRules Rules { get; }
    /// <summary>Which of the painted places it is.</summary>
    public int Scenery => Rules.Catalogue.Get<FishingDestinationContent>(ContentIdFinder.FishingDestination(Cast.Place.DestinationId)).ArtId;
    public Staging Staging { get; }
    public Cast Cast { get; }
    public List<FishData> Fish { get; }
    public LureEndurance Endurance { get; }
    public float InitialDistance { get; }
    /// <summary>Seconds of the phases, each as it went last.</summary>
    public float LurePhaseTime { get; set; }
    public float CatchPhaseTime { get; set; }
    public float ReelPhaseTime { get; set; }
    public float TotalTime => LurePhaseTime + CatchPhaseTime + ReelPhaseTime;
    /// <summary>The families seen in this match, the first one first.</summary>
    public List<FishFamilyType> KnownFishes { get; } = [];
    public List<string> FishToReplace { get; } = [];

    /// <summary>Hints are for the first steps only.</summary>
    public bool ShowsHints => Cast.ShowsHints;

    /// <summary>A new record only when the lure has changed.</summary>
    public LureData LureData
    {
        get
        {
            var lure = Cast.Gear.Lure;
            field ??= new(translate(lure.Name), game.Art.Picture($"angler/thumbs/lures/{lure.ArtID}"), (Rarity)lure.Rarity,
                Endurance.Current, Endurance.Most, Endurance.Shields);
            if (field.Endurance != Endurance.Current || field.Shields != Endurance.Shields)
                field = field with { Endurance = Endurance.Current, Shields = Endurance.Shields };
            return field;
        }
    }

    /// <summary>The share of the way that consumables save. They help once: a new try with the same fish goes without.</summary>
    public float UseSpeedUp()
    {
        float share = speedUp / 100f;
        speedUp = 0;
        return share;
    }

    public string Say(string key) => translate(key);
    public string NameOf(FishData fish) => translate(fish.DisplayName);
    public SKImage PictureOf(FishData fish) => game.Art.Picture($"fish/thumbnails/{FishBody.ModelOf(fish.Family.Id)}");
    public FishCardData CardOf(FishData fish) => new(NameOf(fish), PictureOf(fish));
}
