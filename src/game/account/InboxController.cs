using Kestro.Backend.Services;
using Kestro.Core;

namespace Kestro.Runtime.Account;

/// <summary>Messages for the player.</summary>
public sealed class InboxController(IPlayerService players)
{
    public List<InboxMessage> Messages { get; private set; } = [];

    public async Task InitializeManagerAsync() => Messages = await players.GetInboxMessages() ?? [];
}
