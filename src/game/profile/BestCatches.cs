/*
 * Fills in the parts of a profile that come from catches and levels. AddTo reads the statistics
 * once, and Record turns each best catch into a row ready to show.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>What the player can be proud of, his best fish and where he has been most, and what he can look forward to.</summary>
public sealed class BestCatches(ICachedPlayerStats catches, LevelUpPages levels, ILocalizationService texts, IIconMapProxy icons, Artwork art)
{
    /// <summary>
    /// The level must be in the profile already, because the next one is looked up from it. The
    /// profile handed in stays as it was; the caller has to use the returned copy.
    /// </summary>
    public ProfileData AddTo(ProfileData profile)
    {
        var (best, favorite) = (catches.GetAllBestRecord(), catches.FavoriteDestination);
        // A time of 125 seconds reads 02'05: 125 / 60 gives 2, 125 % 60 leaves 5.
        return profile with
        {
            NextLevel = levels.GetNextAfter(profile.Level),
            Records =
            [
                Record("PP_BEST_SCORE", best.Score, $"{best.Score.Score:N0}"),
                Record("PP_BEST_TIME", best.Time, $"{best.Time.Seconds / 60 % 60:00}'{best.Time.Seconds % 60:00}"),
                Record("PP_BEST_WEIGHT", best.Weight, ConverterUtility.GetCurrentCultureWeight((int)best.Weight.Weight)),
            ],
            FavoritePlace = favorite.TimesVisited > 0 ? texts.GetTranslation(LocalizationTexts.GetDestinationName(favorite.DestinationId)) : "",
            FavoritePicture = art.Destination(favorite.DestinationId), Trips = favorite.TimesVisited,
        };
    }

    /// <summary>
    /// A weight of 0 or less means no catch, for score and time too: the row then keeps only its
    /// name, and the value is dropped.
    /// </summary>
    CatchRecord Record(string name, PlayerFishRecordDto record, string value) => record.Weight <= 0
        ? new(name, "", null, default, "")
        : new(name, texts.GetTranslation($"{record.FishFamily}"), art.Fish(record.FishFamily), icons.GetFishRarity(record.FishRarity), value);
}
