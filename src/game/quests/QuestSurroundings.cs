using Kestro.Backend.Adapters;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Quests;

/// <summary>Whom every journal of quests works with.</summary>
public sealed record QuestSurroundings(
    GameLoop Game, IEventSystem Events, FirstLessons Lessons, QuestProgressionLoadSave Store, QuestOffice Office, QuestMaker Maker, IGameRemoteData Numbers, ZKServerTime Time,
    QuestNotificationPopViewController Toasts);
