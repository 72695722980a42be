using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Inventory;

/// <param name="GearSprite">null while there is none: a parcel stands there</param>
/// <param name="Count">−1 hides it</param>
/// <param name="Info">null while it isn't known</param>
public sealed record GearInfoPopUpViewData(Term Name, SKImage? GearSprite, int Count, InventoryGearInfoViewData? Info)
{
    /// <summary>For what has no picture but an icon, such as money.</summary>
    public string Icon { get; init; } = "gift";
    /// <summary>Shows the piece live.</summary>
    public GearModelViewer? Model { get; init; }
    public Action? OnClose { get; init; }
}

/// <summary>What a thing is that can be won or bought: it stands on a stage in the light of its rarity, and below is what it can do.</summary>
public sealed class GearInfoPopUpView : PopupView<GearInfoPopUpViewData>
{
    bool isGreeted;
    Showcase stage = null!;

    public override void OnBackKey() => Data.OnClose?.Invoke();

    protected override Element Build()
    {
        var model = new InventoryModelView(Data.Model);
        return new PopupFrame(Data.Name, OnBackKey)
        {
            Content = new Column
            {
                Gap = Theme.Space.L,
                Children =
                [
                    stage = new Showcase(model.Bind(place => place.Show(Data.GearSprite, Data.Icon)),
                        new Panel
                        {
                            Padding = new(0, 0, 16, 12),
                            Child = new Label(Theme.OnPicture.Sized(34)) { Id = "count", Align = Align.BottomRight }
                                .Bind(count => (count.Text, count.Visible) = (AmountLabel.Times($"{Data.Count:N0}"), Data.Count >= 0)),
                        })
                    {
                        Height = 236, Room = new(20, 14, 20, 16), Reach = 300,
                    }.Bind(stage => stage.Rarity = Data.Info?.Rarity ?? default),
                    new OfferStateDisplay().Bind(display => display.ConfigState(Data.Info)),
                ],
            },
        };
    }

    protected override void Updated()
    {
        if (isGreeted || Data.Info == null) return;
        isGreeted = true;
        stage.Change();
    }
}
