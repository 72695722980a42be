using Kestro.Engine;

namespace Kestro.Runtime.Gameplay;

/// <summary>A line that is tied to two things, and follows them.</summary>
public interface ILineConnectors
{
    void ConnectToPointA(SceneObject target);
    void ConnectToPointB(SceneObject target);
    /// <summary>The end stays where it was.</summary>
    void DisconnectFromPointA();
    /// <summary>The same for the other end.</summary>
    void DisconnectFromPointB();
}
