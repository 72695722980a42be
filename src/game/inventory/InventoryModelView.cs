using Kestro.Engine;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Inventory;

/// <summary>The place where gear stands as a model that a finger can turn. What has no model stands there as a picture.</summary>
public sealed class InventoryModelView : Panel
{
    readonly GearModelViewer? viewer;
    readonly PictureOf? model;
    readonly Image picture = new();

    /// <param name="viewer">without it there are only pictures</param>
    public InventoryModelView(GearModelViewer? viewer)
    {
        (this.viewer, Id) = (viewer, "model");
        if (viewer != null) model = new(viewer) { Visible = false };
        Child = new DragArea { OnMove = way => viewer?.Rotate(way.X), Children = [model, picture] };
    }

    /// <param name="still">stands in for the model, until it is there and where there is none</param>
    /// <param name="icon">if there is no picture either</param>
    public void Show(SKImage? still, string? icon = null)
    {
        bool isModel = viewer is { IsEmpty: false };
        (picture.Source, picture.Icon, picture.Visible) = (still, still == null ? icon : null, !isModel);
        if (model != null) (model.Still, model.Visible) = (still, isModel);
    }
}
