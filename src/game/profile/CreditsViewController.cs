using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>Shows who has made what, as the list beside the assets says it.</summary>
public sealed class CreditsViewController(ScreenServices services, FishingTripManager trip)
    : ScreenController<CreditsView, CreditsViewData>(services, ViewType.PopUp)
{
    static readonly FishFamilyType[] Fish = [FishFamilyType.YellowPerch, FishFamilyType.PeacockBass, FishFamilyType.Hogfish];

    public void OpenView()
    {
        var credits = Credits.Read(File.ReadAllText(Assets.PathOf("CREDITS.md")));
        Open(() => new([.. credits.Skip(1)], [.. Fish.Select(Art.Fish)], Close), _ => Sounds.PlayAudioClip(MusicType.SND_MSC_LUREPHASE)); // the first one is the list's title
    }

    void Close()
    {
        Sounds.PlayAboveWater(trip.IsOnTrip);
        CloseView();
    }
}
