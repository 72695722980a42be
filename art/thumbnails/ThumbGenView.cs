/*
 * Lays out the studio's camera picture with buttons for the kinds, a name field and buttons to
 * load and save. Each control passes its choice to the studio, which holds the preset and the
 * shown thing; the view copies the results back into title, field and preview. Save is reached
 * both from its button and from outside, when a key is pressed.
 */
using Kestro.Engine;
using Kestro.Ui;

namespace Kestro.Thumbnails;

/// <summary>The studio's controls: a kind, a name, and the picture that was saved last. Space saves.</summary>
sealed class ThumbGenView(ThumbGenManager studio) : View
{
    readonly TextField name = new() { Id = "name", Text = "1", Height = 60 };
    readonly Image preview = new() { Id = "preview", Width = 128, Height = 128, Align = Align.BottomRight };
    readonly Label title = new(Theme.Title) { Align = Align.Center };

    public async Task Save()
    {
        // Null means that nothing was loaded to save; the preview then keeps the last picture.
        if (await studio.SaveScreenshot() is not { } picture) return;
        preview.Source = picture;
        // The studio may have moved on during the save: after "7" the field says "8". If there is
        // no 8, ThingName is empty and the field keeps "7".
        if (studio.ThingName != "") name.Text = studio.ThingName;
    }

    void Choose(ThumbPreset preset)
    {
        // Setting the preset clears the studio, so the name still in the field must be loaded
        // again, now as a thing of the new kind.
        studio.SetPreset(preset);
        title.Text = preset.Label;
        Load();
    }

    /// <summary>
    /// An empty field leaves what is shown in place; an unknown name clears it.
    /// </summary>
    void Load() => studio.LoadAsset(name.Text);

    protected override Element Build()
    {
        title.Text = studio.Preset.Label;
        return new Panel
        {
            Blocks = true, Skin = new Skin { Fill = (Theme.Mist, Theme.Sky) },
            Children =
            [
                new PictureOf(studio.Camera) { Width = 480, Height = 480, Align = Align.Center },
                new Column
                {
                    Align = Align.TopBar, Margin = 16, Gap = Theme.Space.M,
                    Children =
                    [
                        title,
                        new Flow
                        {
                            Gap = 8, Centered = true,
                            Children = [.. ThumbPreset.All.Select(preset => new QuietButton(preset.Label, () => Choose(preset)) { Id = preset.Label, Height = 50, TextSize = 20 })],
                        },
                    ],
                },
                new Column
                {
                    Align = Align.BottomBar, Margin = 16, Gap = Theme.Space.M,
                    Children =
                    [
                        preview, name,
                        new Row
                        {
                            Gap = Theme.Space.M,
                            Children = [new SecondaryButton("Load", Load) { Id = "load", Grow = 1 }, new PrimaryButton("Save", () => this.Run(Save)) { Id = "save", Grow = 1 }],
                        },
                    ],
                },
            ],
        };
    }
}
