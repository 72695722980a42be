namespace Kestro.Engine;

/// <summary>Skia leaves its own rules for repeating and shrinking textures on the card's units, where they overrule those of raylib's textures.</summary>
sealed unsafe class TextureUnits
{
    const uint Count = 16; // every card has them, and a material uses twelve at most

    readonly delegate* unmanaged<uint, uint, void> bindSampler = (delegate* unmanaged<uint, uint, void>)Driver.Find("glBindSampler");

    /// <summary>From here on each texture decides for itself again.</summary>
    public void Free()
    {
        if (bindSampler == null) return;
        for (uint unit = 0; unit < Count; unit++) bindSampler(unit, 0);
    }
}
