using Autofac;

namespace Kestro.Developer;

/// <summary>
/// The place for cheats: a method here with a <see cref="CommandAttribute"/> is a command, and has all of the running game at hand.
/// <code>[Command("makes the player anew")] public void Reload() => Of&lt;GameReloader>().ReloadWholeGame();</code>
/// </summary>
public sealed class ConsoleCheats(IComponentContext game) : ICommands
{
    /// <summary>Any part of the game, made when it is first asked for.</summary>
    public T Of<T>() where T : notnull => game.Resolve<T>();
}
