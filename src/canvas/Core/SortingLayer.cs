namespace Kestro.Ui;

/// <summary>Views of a higher layer cover those of a lower one, whoever was shown first.</summary>
public enum SortingLayer
{
    Background,
    /// <summary>What stands behind a figure that a screen shows.</summary>
    ModelBackground,
    Default,
    /// <summary>What stands before it.</summary>
    ModelForeground,
    /// <summary>Popups, loaders, hints.</summary>
    Overlay,
}
