namespace Kestro.Server.Requests;

/// <summary>
/// The public methods of this class are routes of that microservice. Several classes can share one microservice.
/// One is made for each request, by its constructor with a <see cref="Call"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
sealed class MicroserviceAttribute(string name) : Attribute
{
    public string Name => name;
}
