using Kestro.Core;

namespace Kestro.Runtime.Analytics;

/// <summary>What is counted when the bus tells something; nothing, one event or several.</summary>
public delegate IEnumerable<AnalyticsEventData> Count(EventData news);

/// <summary>One subject's events: what is made of which news on the bus.</summary>
public interface IEventCatalogue
{
    IReadOnlyDictionary<EventType, Count> Events { get; }
}
