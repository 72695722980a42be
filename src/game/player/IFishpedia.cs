using Kestro.Core;

namespace Kestro.Runtime.Player;

/// <summary>Remembers which fish the player has met.</summary>
public interface IFishpedia
{
    /// <summary>A match has shown them, as the server has heard.</summary>
    void SetFishpediaStateToKnownInLocalData(IReadOnlyList<FishFamilyType> knownFishFamilyList);
}
