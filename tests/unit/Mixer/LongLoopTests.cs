/*
 * Compares clips opened for decoding during play with clips loaded whole, by rendering an
 * AudioMixer without a sound device. The tests take turns between DecodeAhead, which fills the
 * store of decoded sound, and Render, which uses it up. Leaving out DecodeAhead imitates a machine
 * that is too busy. Other tests check that steady play allocates nothing and that a damaged file
 * is refused when it is opened.
 */
using Kestro.Audio;
using Kestro.Ui;
using Xunit;

namespace Kestro.Tests.Mixer;

/// <summary>Long loops are decoded while they play. Nobody may hear that.</summary>
public sealed class LongLoopTests : IDisposable
{
    /// <summary>
    /// Frames per call of Render. A buffer holds twice as many numbers, one for the left and one
    /// for the right.
    /// </summary>
    const int Moment = 1024;

    /// <summary>
    /// GetTempFileName creates the file at once, so Dispose has something to delete even after a
    /// test that doesn't use it.
    /// </summary>
    readonly string file = Path.GetTempFileName();

    static string PathOf(string name) => Assets.PathOf($"sound/Gameplay/{name}.ogg");

    [Theory]
    [InlineData("SND_NTF_LINETENSION", 1, 99)] // mono; shorter than what is decoded ahead
    [InlineData("SND_FX_BUBBLEWATER", 1, 99)] // stereo; longer
    [InlineData("SND_FX_BUBBLEWATER", 1.3f, 5)]
    [InlineData("SND_NTF_LINETENSION", 0.7f, 5)]
    public void A_long_loop_sounds_as_if_it_lay_in_memory(string name, float pitch, double lastPassAt)
    {
        const float sampleStep = 1 / 32768f;
        float[] expected = Play(AudioClip.Load(PathOf(name), loops: true)), actual = Play(AudioClip.Open(PathOf(name)));
        // Two silent results would be equal as well, so something must be heard.
        Assert.Contains(expected, sample => Math.Abs(sample) > 0.02);
        Assert.True(expected.Zip(actual).All(pair => Math.Abs(pair.First - pair.Second) < 1.5 * sampleStep));

        float[] Play(AudioClip clip)
        {
            var mixer = new AudioMixer();
            var voice = mixer.Play(clip, Bus.Ambience, 0.8f, pitch, loop: true);
            var heard = new List<float>();
            var moment = new float[2 * Moment];
            for (double time = 0; time < 12; time += (double)Moment / AudioMixer.SampleRate)
            {
                // Asked again at each moment after that time. With 99 it never happens within the
                // 12 seconds and the voice must still play; with 5 the pass must have ended by
                // then.
                if (time > lastPassAt) mixer.FinishPass(voice);
                mixer.DecodeAhead();
                mixer.Render(moment);
                heard.AddRange(moment);
            }
            Assert.Equal(lastPassAt > 12, mixer.IsPlaying(voice));
            return [.. heard];
        }
    }

    /// <summary>As when the machine is too busy: the sound stands still, and no moment of it is lost.</summary>
    [Fact]
    public void What_is_not_decoded_yet_is_waited_for()
    {
        var mixer = new AudioMixer();
        mixer.Play(AudioClip.Open(PathOf("SND_FX_BUBBLEWATER")), Bus.Ambience, loop: true);
        Assert.False(IsHeard());
        mixer.DecodeAhead();
        int moments = 0;
        while (IsHeard() && moments < 1000) moments++;
        // IsHeard renders a moment at each call, so the loop uses up what was decoded. Reaching
        // 1000 would mean that the sound never ran dry.
        Assert.InRange(moments, AudioMixer.SampleRate / Moment, 1000 - 1); // a second at least
        mixer.DecodeAhead();
        Assert.True(IsHeard());

        bool IsHeard()
        {
            var moment = new float[2 * Moment];
            mixer.Render(moment);
            return moment.Any(sample => Math.Abs(sample) > 1e-3);
        }
    }

    [Fact]
    public void Steady_play_allocates_nothing()
    {
        var mixer = new AudioMixer();
        mixer.Play(AudioClip.Open(PathOf("SND_FX_BUBBLEWATER")), Bus.Music, loop: true);
        var moment = new float[2 * Moment];
        // A first round for all that is allocated only once. The second one is measured, and only
        // for this thread.
        Play();
        long before = GC.GetAllocatedBytesForCurrentThread();
        Play();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void Play()
        {
            for (int i = 0; i < 200; i++)
            {
                mixer.DecodeAhead();
                mixer.Render(moment);
            }
        }
    }

    /// <summary>What is wrong in the middle of a file would otherwise be found only while it plays.</summary>
    [Theory]
    [InlineData("one wrong byte"), InlineData("cut off"), InlineData("something else"), InlineData("empty")]
    public void A_broken_file_is_refused_at_once(string fault)
    {
        byte[] bytes = File.ReadAllBytes(PathOf("SND_FX_BUBBLEWATER"));
        // Flips one bit in the middle. Ogg pages carry a checksum, so even that can be noticed.
        if (fault == "one wrong byte") bytes[bytes.Length / 2] ^= 1;
        File.WriteAllBytes(file, fault switch { "cut off" => bytes[..(bytes.Length / 2)], "something else" => "<html>"u8.ToArray(), "empty" => [], _ => bytes });
        Assert.Throws<InvalidDataException>(() => AudioClip.Open(file));
    }

    public void Dispose() => File.Delete(file);
}
