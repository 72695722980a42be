/*
 * Turns what the recorders measured into analytics events, one for each piece of news. `Events`
 * parses the data and hands it to the builder for navigation, steps or errors. Nothing is kept
 * between calls, so their order doesn't matter here.
 */
using Kestro.Core;

namespace Kestro.Runtime.Analytics;

/// <summary>What the recorders measure: the player's way through the screens and the start, and what went wrong on it.</summary>
public sealed class RecorderEvents : IEventCatalogue
{
    /// <summary>
    /// The length after the cut, not the limit that triggers it, which is one higher: 100 letters
    /// become 98.
    /// </summary>
    const int LongestError = 98;

    public IReadOnlyDictionary<EventType, Count> Events => new Dictionary<EventType, Count>
    {
        [EventType.RecordNavigation] = news => [Navigation(news.ParseData<RecordNavigationData>())],
        [EventType.RecordPlayerSteps] = news => [Step(news.ParseData<RecordPlayerStepData>())],
        [EventType.RecordError] = news => [Error(news.ParseData<RecordError>())],
    };

    static AnalyticsEventData Navigation(RecordNavigationData way)
    {
        // Time and average rate lose their fraction, while the median is written as it comes: 59.8
        // and 60 give "59|60".
        var navigation = new AnalyticsEventData("navigation")
        {
            ["came_from"] = way.CameFrom, ["went_to"] = way.WentTo, ["time_in_seconds"] = (int)way.TimeInSeconds,
            ["performance_fps"] = $"{(int)way.AverageFPS}|{way.MedianFPS}", ["times_clicked"] = $"{way.ItemTimesClicked}",
        };
        // An empty type leaves the key out altogether instead of sending an empty value.
        if (way.NavigationType != "") navigation["navigation_type"] = way.NavigationType;
        return navigation;
    }

    static AnalyticsEventData Step(RecordPlayerStepData step)
    {
        var taken = new AnalyticsEventData("playerSteps") { ["step_name"] = step.StepName, ["step_id"] = step.StepId, ["time_in_seconds"] = step.TimeInSeconds };
        if (step.StepValue != "") taken["step_value"] = step.StepValue;
        return taken;
    }

    /// <summary>
    /// A missing name or trace is sent as the text "null", so both fields are filled.
    /// </summary>
    static AnalyticsEventData Error(RecordError error) => new("errorDetails") { ["error_name"] = Short(error.ErrorName), ["error_stack_trace"] = Short(error.ErrorStackTrace) };

    /// <summary>99 letters still stay whole.</summary>
    static string Short(string? text) => text switch { null or "" => "null", { Length: > LongestError + 1 } => text[..LongestError], _ => text };
}
