using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Inventory;

/// <summary>The four pieces of a set: beside each other, or two and two where the room is high.</summary>
sealed class GearPlaces : Panel
{
    const float Gap = 10;

    protected override void ArrangeContent(SKSize size)
    {
        int lines = size.Height > size.Width / 2 ? 2 : 1, columns = Inner.Count / lines;
        float width = (size.Width + Gap) / columns, height = (size.Height + Gap) / lines;
        for (int i = 0; i < Inner.Count; i++) Inner[i].Arrange(SKRect.Create(i % columns * width, i / columns * height, width - Gap, height - Gap), Align.Fill);
    }
}
