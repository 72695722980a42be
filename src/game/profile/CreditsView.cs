/*
 * Shows the credits as one long column that scrolls by itself. Build puts the logo first, then a
 * block from Show for each credit in the order of the list, then the thanks. Updated hands MoveOn
 * to the frame loop, which pushes the same ScrollView that Build has stored. The back key only
 * shows a message; the round button is the way out.
 */
using Kestro.Engine;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Profile;

/// <param name="Fish">the first one leaps over the game's name, the others swim between the groups</param>
public sealed record CreditsViewData(IReadOnlyList<Credit> Credits, IReadOnlyList<SKImage> Fish, Action OnClickCloseButton);

/// <summary>All who have a share in the game. The list moves by itself until a finger takes over.</summary>
public sealed class CreditsView : UIPrefabView<CreditsViewData>, IHidesWorld
{
    /// <summary>
    /// The list takes 100 seconds from top to end whatever its length, after a rest of 2 seconds:
    /// with an End of 3000 it moves 30 units a second.
    /// </summary>
    const float WholeSeconds = 100, StartSeconds = 2;

    ScrollView scroll = null!;
    /// <summary>
    /// The position is the one MoveOn wrote last, not the one the list has now; the difference
    /// between them betrays a finger.
    /// </summary>
    float time, position;
    /// <summary>
    /// Counts the headings shown so far, to give each the next fish.
    /// </summary>
    int groups;

    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");

    protected override Element Build() => new Panel
    {
        Blocks = true, Skin = new Skin { Fill = (Theme.Wave.Bottom, Theme.Night) },
        Children =
        [
            new SafeArea
            {
                Children =
                [
                    new ScrollView
                    {
                        Id = "credits",
                        Content = new Column
                        {
                            Padding = new(36, 90, 36, 160), Gap = Theme.Space.M, AlignItems = Align.Top,
                            Children =
                            [
                                new Logo(Data.Fish[0]), new Label((Term)"CR_MADE_BY", Theme.OnPicture.Sized(28)) { Margin = new(0, Theme.Space.XL, 0, 0) },
                                .. Data.Credits.Select(Show), .. Thanks(),
                            ],
                        },
                    }.Out(out scroll),
                    new RoundButton("x-bold", () => Data.OnClickCloseButton(), 56) { Id = "close", Align = Align.TopRight, Margin = 14 },
                ],
            },
        ],
    };

    protected override void Updated() => EveryFrame("credits", MoveOn);

    /// <summary>Whoever moves the list by hand goes on reading at his own pace.</summary>
    bool MoveOn(float seconds)
    {
        time += seconds;
        // An End of 0 leaves nothing to scroll, so it waits and asks again in the next frame.
        if (time < StartSeconds || scroll.End <= 0) return true;
        // Any difference from the last written position means that somebody else has moved the
        // list, even during the rest at the start, when the last one is still 0. False ends the
        // movement there, as it does at the end of the list.
        if (scroll.Position != position || position >= scroll.End) return false;
        // Min stops the last step exactly at End, which the check above needs to finish.
        scroll.Position = position = Math.Min(scroll.End, position + scroll.End / WholeSeconds * seconds);
        return true;
    }

    /// <summary>
    /// Counting up before the lookup leaves fish 0 to the logo: with three fish the headings get 1,
    /// 2, 0, 1 and so on. The list of fish must not be empty. A credit without a work, such as a
    /// library, gets smaller type and no line for the work. Markup is off so that signs in names
    /// and licences appear as written.
    /// </summary>
    Element Show(Credit credit) => credit.Kind switch
    {
        CreditKind.Heading => new Column
        {
            AlignItems = Align.Top, Gap = Theme.Space.S, Margin = new(0, 48, 0, 4),
            Children = [new Image(Data.Fish[++groups % Data.Fish.Count]) { Width = 190, Height = 100 }, new Label(credit.Text, Theme.Title) { Markup = false }],
        },
        CreditKind.Text => new Label(credit.Text, Theme.Small.OnDark) { Markup = false, Wrap = true, Width = 460, Color = Theme.Mist },
        _ => new Column
        {
            Width = 460, Gap = 2, AlignItems = Align.Top, Margin = new(0, credit.Work == "" ? 6 : 14),
            Children =
            [
                new Label(credit.Text, credit.Work == "" ? Theme.OnPicture.Sized(21) : Theme.Display.Sized(34)) { Markup = false, Wrap = true },
                credit.Work == "" ? null : new Label(credit.Work, Theme.Body.OnDark) { Markup = false, Wrap = true },
                new Label(credit.Licence, Theme.Tiny.OnDark) { Markup = false, Wrap = true, Color = Theme.Mist },
            ],
        },
    };

    static Element[] Thanks() =>
    [
        new Image("anchor", 90) { Margin = new(0, 120, 0, 12) }, new Label((Term)"CR_THANKS", Theme.Heading.Sized(30) with { Color = Theme.White }) { Wrap = true, Width = 420 },
    ];
}
