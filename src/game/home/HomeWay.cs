using Kestro.Backend.Protocol;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Home;

/// <summary>
/// The way that the player has taken from the main menu. Any screen can lead to any other one with <see cref="Enter"/>: back leads to where he came from.
/// </summary>
public sealed class HomeWay(Lazy<MainMenuStateController> mainMenu, LiveOpsContext context)
{
    readonly Stack<IHomeState> way = new();
    /// <summary>Where the way has begun, if not in the main menu.</summary>
    Action<bool>? start;

    /// <summary>The player is in the main menu, or in a screen that it has led to.</summary>
    public bool IsHome => start == null && (way.Count > 0 || mainMenu.Value.IsMenuOpen);

    /// <summary>The next screen is entered from elsewhere than the main menu, such as the aim, which stays as it is.</summary>
    /// <param name="onEnd">true: the player is back; false: he goes home, and has to be led there</param>
    public void StartFrom(Action<bool> onEnd) => start = onEnd;

    /// <summary>Leaves the screen that is open and shows another one in its place. One that the player came by is reached as if he had gone back.</summary>
    public void Enter(IHomeState next)
    {
        if (way.TryPeek(out var here)) here.ExitState();
        else if (start == null) mainMenu.Value.ExitState();
        while (way.Contains(next)) way.Pop();
        way.Push(next);
        next.EnterState();
        context.LookForChanges(); // what he sees there may come from another computer
    }

    public void Back()
    {
        if (way.TryPop(out var left)) left.ExitState();
        if (way.TryPeek(out var before)) before.EnterState();
        else End(isBack: true);
    }

    /// <summary>To the main menu, from wherever the player is.</summary>
    public void GoHome()
    {
        if (way.TryPop(out var left)) left.ExitState();
        way.Clear();
        End(isBack: false);
    }

    void End(bool isBack)
    {
        var begun = start;
        start = null;
        if (begun != null) begun(isBack);
        else mainMenu.Value.EnterState();
    }
}
