using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;
using RarityLook = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Gameplay;

/// <summary>Lure and fish of the match as the screens show them.</summary>
public sealed class MatchCards(GameLoop game, ILocalizationService texts, SessionData session, PhaseControllerData match, IBoostController boosts)
{
    const int KnowsGearFrom = 4, KnowsRodFrom = 9;

    /// <summary>As it is at this moment.</summary>
    public LureData Lure => new(texts.GetTranslation(match.CurrentLure.Name), game.Art.Gear(match.CurrentLure), (RarityLook)match.CurrentLure.Rarity,
        match.CurrentLureEndurance, match.LureStats.Endurance, boosts.GetBoost(BoostType.Shield)) { MaxShields = match.ConsumableShields };

    public FishCardData Fish(FishFamilyType family, FishState state = FishState.Caught) => new(NameOf(family), game.Art.Fish(family), state);

    public string NameOf(FishFamilyType family) => texts.GetTranslation(session.FindFishFamily(family).DisplayName);

    /// <summary>The fish that is on the lure.</summary>
    public FishCardData HookedFish => Fish(Hooked.FamilyType);

    /// <summary>What the match is about: that fish, or before the bite the lure. Which fish are there isn't known yet.</summary>
    public SKImage? AtStake => match.FishingData.HookedFish == null ? Lure.Picture : HookedFish.Picture;

    public FishData Hooked => match.FishingData.HookedFish ?? throw new InvalidOperationException("No fish is on the lure.");

    /// <summary>Hasn't landed a fish yet: the controls are written on the screen.</summary>
    public bool IsBeginner => session.PlayerData is { Level: 1, Xp: 0 };

    /// <summary>Knows the controls, and not yet what his gear does.</summary>
    public bool IsNewcomer => session.PlayerData.Level < KnowsGearFrom;

    /// <summary>Can't have steered the rod for long.</summary>
    public bool IsNewExpert => session.PlayerData.Level < KnowsRodFrom;

    /// <summary>What rod, reel and line can do together.</summary>
    public GearAbilities Gear => new(session.PlayerData.Strength, session.PlayerData.RecoveryGain, session.PlayerData.Speed, session.PlayerData.Grip);

    public string Describe(FishData fish) => $"{NameOf(fish.FamilyType)}, {ConverterUtility.GetCurrentCultureWeight(fish.Weight)}";
}
