using System.Text.Json.Serialization;

namespace Kestro.LiveOpsContents;

/// <summary>One record of the content catalogue. It is read, never changed.</summary>
public abstract class Content
{
    /// <summary>Its type name and its own name ("items.Rod.Rod_01"). It is the record's address, not part of it: whoever loads a record sets it.</summary>
    [JsonIgnore] public string ContentId = "";
}

/// <summary>One content by its id, in a form that configuration can hold.</summary>
public class ContentRef<T> where T : Content
{
    public string Id = "";
}

/// <summary>A reference that can be followed.</summary>
public sealed class ContentLink<T> : ContentRef<T> where T : Content
{
    public T Resolve(ICatalogue catalogue) => catalogue.Get<T>(Id);
}
