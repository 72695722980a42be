/*
 * Opens the film view with clip, title and description when a starting step sets useVideoClip;
 * leaving the step closes nothing here.
 */
using Kestro.Core;

namespace Kestro.Runtime.Tutorial;

/// <summary>What is easier to see than to say.</summary>
public sealed class FtueVideoModule(VideoTutorialViewController films) : TutorialModule<TutorialVideoModuleData>
{
    public override bool IsSeen => true;

    protected override void Do(TutorialVideoModuleData step, string section)
    {
        if (step.useVideoClip) films.OpenView(step.VideoClipName, step.Title, step.Description);
    }
}
