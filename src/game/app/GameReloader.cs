namespace Kestro.Runtime.App;

/// <summary>Begins the whole game anew, as when another player has signed in.</summary>
public sealed class GameReloader(KestroGame game)
{
    public void ReloadWholeGame() => game.Reload();
}
