using Kestro.Engine;
using Kestro.Runtime.Account;

namespace Kestro.Runtime.App.Steps;

/// <summary>
/// The message tool, from its opening to its end. The backend that it brings along lets it write; one elsewhere only lets those whom it knows as developers.
/// </summary>
sealed class MessageToolStep(InboxTool tool, GameLoop game) : IMainBootStep
{
    public async Task MainInitialization()
    {
        await tool.OpenView().HasClosed();
        game.Quit();
    }
}
