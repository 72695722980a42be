using System.Security.Cryptography;

namespace Kestro.Server.Requests;

/// <summary>Chance from the system's secure source: whoever knows all earlier draws still can't tell the next one. Usable from any thread.</summary>
sealed class SecureRandom : Random
{
    public static readonly SecureRandom Source = new();

    public override int Next() => Next(int.MaxValue);

    public override int Next(int maxValue) => Next(0, maxValue);

    public override int Next(int minValue, int maxValue) => (int)NextInt64(minValue, maxValue);

    public override long NextInt64() => NextInt64(long.MaxValue);

    public override long NextInt64(long maxValue) => NextInt64(0, maxValue);

    public override long NextInt64(long minValue, long maxValue)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(minValue, maxValue);
        ulong range = (ulong)(maxValue - minValue);
        if (range <= 1) return minValue;
        // What is left above the last whole range would make small numbers likelier.
        ulong drawn, end = ulong.MaxValue - ulong.MaxValue % range;
        do drawn = Draw();
        while (drawn >= end);
        return (long)((ulong)minValue + drawn % range);
    }

    public override double NextDouble() => Sample();

    public override float NextSingle() => (Draw() >> 40) * (1f / (1 << 24));

    public override void NextBytes(byte[] buffer) => RandomNumberGenerator.Fill(buffer);

    public override void NextBytes(Span<byte> buffer) => RandomNumberGenerator.Fill(buffer);

    protected override double Sample() => (Draw() >> 11) * (1.0 / (1L << 53));

    static ulong Draw()
    {
        Span<byte> bytes = stackalloc byte[sizeof(ulong)];
        RandomNumberGenerator.Fill(bytes);
        return BitConverter.ToUInt64(bytes);
    }
}
