using Kestro.Engine;
using Kestro.Runtime.App;

namespace Kestro.Developer;

/// <summary>
/// The message tool in the game's place, from its opening to its end. The backend that it brings along lets it write; one elsewhere only lets those whom it
/// knows as developers.
/// </summary>
public sealed class MessageToolStep(Boot boot, InboxTool tool, GameLoop game) : IStart
{
    public async Task Run()
    {
        await boot.Prepare();
        await tool.OpenView().HasClosed();
        game.Quit();
    }
}
