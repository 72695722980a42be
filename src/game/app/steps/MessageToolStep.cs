using Kestro.Backend.Protocol;
using Kestro.Engine;
using Kestro.Runtime.Account;

namespace Kestro.Runtime.App.Steps;

/// <summary>
/// The message tool, from its opening to its end. At his own backend whoever starts it may write for just as long; elsewhere only those whom that backend knows
/// as developers.
/// </summary>
sealed class MessageToolStep(GameServer server, LiveOpsContext context, InboxTool tool, GameLoop game) : IMainBootStep
{
    public async Task MainInitialization()
    {
        await Allow(true);
        try
        {
            await tool.OpenView().HasClosed();
        }
        finally
        {
            _ = Allow(false); // done before the backend closes
        }
        game.Quit();
    }

    Task Allow(bool isDeveloper) => server.Embedded?.SetDeveloper(context.PlayerId, isDeveloper) ?? Task.CompletedTask;
}
