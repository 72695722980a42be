using Kestro.Core;

namespace Kestro.Runtime.Tutorial;

/// <summary>Who speaks, and what is said. Each of them has an id of its own.</summary>
public sealed class Database
{
    public List<Actor> Actors { get; init; } = [];
    public List<ConversationData> Conversations { get; init; } = [];

    /// <summary>The same people with nothing but this to say.</summary>
    public Database With(ConversationData only) => new() { Actors = Actors, Conversations = [only] };
}
