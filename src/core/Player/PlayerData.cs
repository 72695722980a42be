namespace Kestro.Core;

/// <summary>
/// The player as the game and the server see it: the stored record, what the player owns, and the rules over both. It works on the record itself, so
/// there is nothing to convert: <see cref="ToDto"/> gives the same record back.
/// </summary>
public sealed class PlayerData(PlayerDataDto record)
{
    public PlayerDataDto ToDto() => record;
}
