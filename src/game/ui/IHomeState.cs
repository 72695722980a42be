using Kestro.Engine;

namespace Kestro.Runtime.Ui;

/// <summary>What the shore shows at a time: the main menu, the cast, a result, the bag. Whoever enters one leaves the one before it first.</summary>
public interface IHomeState
{
    void EnterState();
    void ExitState();
}

/// <summary>
/// A state that stands on the shore with a camera and whatever else it needs. All of it is active only while the state is shown,
/// and what the state has started with <see cref="SceneObject.RunWhileActive"/> ends with it.
/// </summary>
public abstract class HomeState : SceneObject, IHomeState
{
    protected HomeState(VirtualCamera? camera = null)
    {
        Active = false;
        if (camera != null) Camera = Add(camera);
    }

    /// <summary>What the player sees while the state is shown.</summary>
    public VirtualCamera? Camera { get; }

    public abstract void EnterState();

    /// <summary>Makes the state active, and its camera the one that counts.</summary>
    protected void Show()
    {
        foreach (var other in Parent?.Children.OfType<HomeState>() ?? []) other.Camera?.Priority = 0;
        Camera?.Priority = 1;
        Active = true;
    }

    public virtual void ExitState() => Active = false;
}
