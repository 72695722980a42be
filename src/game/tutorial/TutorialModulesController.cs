using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Tutorial;

/// <summary>One part of what steps do. It sees all that running steps ask of it: a step that ends takes back its own wishes, and nobody else's.</summary>
public interface ITutorialModule
{
    Type DataType { get; }
    /// <summary>It shows something, and waits until what the step points at is on the screen, and no film hides it.</summary>
    bool IsSeen => false;
    void StartStep(string section, ITutorialModuleData data);
    void LeaveStep(string section);
}

/// <summary>Hands the steps to the modules.</summary>
public sealed class TutorialModulesController(TutorialManager lessons, IEnumerable<ITutorialModule> modules, OverlayViewController overlay, UIManager screens, GameLoop game)
    : IBegins
{
    readonly Dictionary<Type, ITutorialModule> modules = modules.ToDictionary(module => module.DataType);
    /// <summary>Those that run, by their sections.</summary>
    readonly Dictionary<string, TutorialDataModules> steps = [];

    void IBegins.Begin()
    {
        lessons.OnStepStarted += (section, _, _, step, _) => Begin(section, lessons.GetStepData(section, step).DataModules);
        lessons.OnStepLeft += (section, _) => Leave(section);
    }

    void Begin(string section, TutorialDataModules step)
    {
        steps[section] = step;
        foreach (var (module, data) in ModulesOf(step))
        {
            if (!module.IsSeen) module.StartStep(section, data);
            if (!IsRunning()) return; // what it did has led on at once
        }
        var target = step.OverlayModule.Target;
        game.App.Run(async () =>
        {
            await Wait.Until(() => !IsRunning() || (target == UIElementIdentity.None || overlay.Find(target).Count > 0) && screens.Find<VideoTutorialView>() == null);
            foreach (var (module, data) in ModulesOf(step))
                if (module.IsSeen && IsRunning()) module.StartStep(section, data);
        });

        bool IsRunning() => steps.GetValueOrDefault(section) == step;
    }

    IEnumerable<(ITutorialModule Module, ITutorialModuleData Data)> ModulesOf(TutorialDataModules step)
    {
        foreach (var data in step.AllModules)
            if (modules.TryGetValue(data.GetType(), out var module)) yield return (module, data);
    }

    void Leave(string section)
    {
        steps.Remove(section);
        foreach (var module in modules.Values) module.LeaveStep(section);
    }
}
