/*
 * Carries out what a lesson step asks for around the player's name and looks; the flags are
 * checked one after another, so one step can set several.
 */
using Kestro.Core;
using Kestro.Runtime.Profile;

namespace Kestro.Runtime.Tutorial;

/// <summary>What lessons do with the player's name and looks.</summary>
public sealed class LessonMirror(
    CustomizationStateController mirror, CustomizationBaseViewController wardrobe, PlayerProfileViewController profile, ChangeNamePopViewController name)
{
    public void Do(TutorialViewsModuleData step)
    {
        if (step.ForceEditName) profile.ForceStartEditName();
        if (step.OverrideCustomizationHomeButtonWithBack) wardrobe.OverrideHomeButtonWithBack();
        // Either flag enters the same state; if both are set, customization wins.
        if (step.OpenCustomizationView || step.OpenProfileView) mirror.ForceEnterState(inCustomization: step.OpenCustomizationView);
        if (step.OpenChangeNamePop) name.OpenView();
    }
}
