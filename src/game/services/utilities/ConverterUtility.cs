namespace Kestro.Runtime.Services;

/// <summary>Weights, stored in whole grams, as players read them.</summary>
public static class ConverterUtility
{
    const double GramsOfPound = 453.59237;

    public static string GetWeightInKgs(int grams) => $"{grams / 1000f} KG";

    public static string GetWeightInLbs(int grams) => $"{grams / GramsOfPound:0.000} lbs";

    public static float GramsToLbs(int grams) => MathF.Round((float)(grams / GramsOfPound), 3);

    /// <summary>Pounds where the player's system counts in them.</summary>
    public static string GetCurrentCultureWeight(int grams) => Engine.Device.UsesPounds ? GetWeightInLbs(grams) : GetWeightInKgs(grams);
}
