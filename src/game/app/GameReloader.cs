/*
 * Hands a reload request on to KestroGame.Reload, so that callers need only the IGameReloader
 * interface.
 */
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.App;

public sealed class GameReloader(KestroGame game) : IGameReloader
{
    public void ReloadWholeGame() => game.Reload();
}
