/*
 * Plays sounds through the game's real mixer and measures the samples that come out. The headless
 * platform appends them to one shared list, which Listen empties before it steps the game, so each
 * measurement covers just the stretch since the last one. Loudness tells whether anything is
 * heard, and Power how much of certain pitches is in it. Between an action and its check, many
 * tests listen once and drop the result, to let fades run out. Two tests build a game of their own
 * with a prepared art folder, to try missing and broken files.
 */
using Kestro.Audio;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Tests.Engine;
using Kestro.Ui;
using Xunit;

namespace Kestro.Tests.Services;

/// <summary>Listens to the game: what a player would hear is measured.</summary>
public sealed class SoundTests : GameTest
{
    readonly List<float> heard;
    readonly SoundController sounds;

    /// <summary>
    /// The base class needs the recorder before this object has any fields. The list is therefore
    /// made here and handed to the private constructor, which gives it to the platform and keeps
    /// it.
    /// </summary>
    public SoundTests() : this([]) { }

    SoundTests(List<float> heard) : base(new HeadlessPlatform { Recorder = heard.AddRange })
    {
        this.heard = heard;
        sounds = new(Game, null!);
    }

    /// <summary>The left ear's next moments.</summary>
    float[] Listen(double seconds)
    {
        // Clearing first drops what was heard earlier. The time is cut into steps of 0.05 seconds,
        // so 0.2 seconds are four steps, and the samples of both ears alternate, the left one at
        // the even places.
        heard.Clear();
        Step((int)Math.Round(seconds * 20), seconds: 0.05);
        return [.. heard.Where((_, index) => index % 2 == 0)];
    }

    /// <summary>
    /// The root mean square of the samples. Average throws on an empty array, so the stretch
    /// listened to must be at least one step long.
    /// </summary>
    static double Loudness(float[] sound) => Math.Sqrt(sound.Average(sample => sample * sample));

    /// <summary>How much there is of some frequencies.</summary>
    static double Power(float[] sound, params int[] frequencies) => frequencies.Sum(frequency =>
    {
        // Correlates each piece of 2048 samples with a sine and a cosine of the frequency; the two
        // together give its strength whatever its phase. The strengths are added piece by piece,
        // so shifts between pieces don't cancel out. A shorter rest at the end is dropped.
        const int frames = 2048;
        return sound.Chunk(frames).Where(part => part.Length == frames).Sum(part =>
        {
            double sin = 0, cos = 0;
            for (int i = 0; i < frames; i++)
            {
                double angle = Math.Tau * frequency * i / AudioMixer.SampleRate;
                (sin, cos) = (sin + part[i] * Math.Sin(angle), cos + part[i] * Math.Cos(angle));
            }
            return Math.Sqrt(sin * sin + cos * cos);
        });
    });

    /// <summary>
    /// The loudness up to which a stretch counts as silent, leaving room for the tail of a fade.
    /// </summary>
    const double Silence = 1e-4;

    /// <summary>
    /// Effects and jingles are played and measured, while music and ambience are checked by their
    /// files: exactly one of that name anywhere under the sound folder.
    /// </summary>
    [Fact]
    public void Every_key_has_its_file_and_is_heard()
    {
        Hear<GameplaySfxType>();
        Hear<UISfxType>();
        Hear<JingleType>();
        foreach (string key in (string[])[.. Enum.GetNames<MusicType>(), .. Enum.GetNames<AmbienceType>()])
            Assert.Single(Directory.GetFiles(Assets.PathOf("sound"), key + ".ogg", SearchOption.AllDirectories));

        void Hear<TKey>() where TKey : struct, Enum
        {
            foreach (var key in Enum.GetValues<TKey>())
            {
                sounds.PlayAudioClip(key);
                Assert.True(Loudness(Listen(0.2)) > 0.005, $"{key} is silent");
                // Stopped at once, so that a long sound doesn't ring into the next key's
                // measurement and hide that it is silent.
                sounds.StopClip(key, forceStopLoop: true);
            }
        }
    }

    /// <summary>The game plays and stops these as things go on; whatever else it plays ends by itself.</summary>
    [Theory]
    [InlineData(GameplaySfxType.SND_FX_REELING), InlineData(GameplaySfxType.SND_NTF_NOTREELING), InlineData(GameplaySfxType.SND_NTF_LINETENSION)]
    [InlineData(GameplaySfxType.SND_NTF_HIGHTENSION), InlineData(GameplaySfxType.SND_NTF_ALERTESCAPE), InlineData(GameplaySfxType.SND_FX_BUBBLEWATER)]
    public void A_loop_goes_on_until_it_is_stopped(GameplaySfxType key)
    {
        sounds.PlayAudioClip(key);
        double one = Loudness(Listen(3));
        // Playing a running loop again must not add a second one, which would raise the loudness
        // beyond the range below.
        sounds.PlayAudioClip(key);
        Assert.InRange(Loudness(Listen(3)) / one, 0.8, 1.2); // still one of it
        sounds.StopClip(key, forceStopLoop: true);
        Listen(0.1);
        Assert.InRange(Loudness(Listen(0.5)), 0, Silence);

        sounds.PlayAudioClip(key);
        Listen(0.1);
        // Without force the loop may finish its current pass, so it is still heard just after the
        // stop and gone three seconds later.
        sounds.StopClip(key, forceStopLoop: false);
        Assert.True(Loudness(Listen(0.2)) > Silence); // to the end of its pass
        Listen(3);
        Assert.InRange(Loudness(Listen(0.5)), 0, Silence);
    }

    /// <summary>
    /// The first check makes sure that the jingle was sounding, as silence after the stop would
    /// prove nothing otherwise.
    /// </summary>
    [Fact]
    public void A_jingle_can_be_cut_short()
    {
        sounds.PlayAudioClip(JingleType.SND_JGL_LEVELUP);
        Assert.True(Loudness(Listen(1)) > 0.01);
        sounds.StopClip(JingleType.SND_JGL_LEVELUP, forceStopLoop: true);
        Listen(0.1);
        Assert.InRange(Loudness(Listen(0.5)), 0, Silence);
    }

    [Fact]
    public void Combos_climb_until_they_begin_anew()
    {
        // The three calls run from left to right, and each plays the sound once more, so the order
        // in the tuple is the climb.
        Assert.Equal((0.7, 0.75, 0.8), (Pitch(), Pitch(), Pitch()));
        sounds.ResetPitch(GameplaySfxType.SND_FX_REELING_COMBO);
        Assert.Equal(0.7, Pitch());

        double Pitch()
        {
            const int recorded = 698; // F5
            sounds.PlayAudioClip(GameplaySfxType.SND_FX_REELING_COMBO);
            var sound = Listen(0.5);
            // Tries the pitches from 0.65 to 1.3 in steps of 0.05 and takes the one whose tone is
            // strongest. At a pitch of 0.7 the recorded 698 Hz sound at about 488 Hz.
            return Enumerable.Range(13, 14).Select(step => step / 20.0).MaxBy(pitch => Power(sound, (int)(recorded * pitch)));
        }
    }

    /// <summary>The reel's rattle lies high: under water hardly anything is left of it.</summary>
    [Fact]
    public void Diving_closes_the_sound_down_and_surfacing_opens_it()
    {
        // Music would add high tones of its own to the measurement.
        sounds.MuteMusicWithoutSave(true);
        sounds.PlayAudioClip(AmbienceType.SND_AMB_DEST_0_0_DAY);
        sounds.PlayAudioClip(GameplaySfxType.SND_FX_REELING);
        Listen(1);
        // The measure for all that follows: under water at most 0.3 of it may be left, and in the
        // air it must come back to 0.7 to 1.4.
        double above = High();
        sounds.PlayAudioClip(AmbienceType.SND_AMB_UNDERWATER);
        Listen(1);
        Assert.InRange(High() / above, 0, 0.3);
        sounds.ChangeSnapshot(SoundSnapshot.Pause, 0);
        Listen(0.2);
        sounds.ChangeSnapshot(SoundSnapshot.Default, 0); // a pause doesn't lift anybody out of the water
        Listen(0.2);
        Assert.InRange(High() / above, 0, 0.3);
        sounds.PlayAudioClip(AmbienceType.SND_AMB_DEST_0_0_DAY);
        Listen(1);
        Assert.InRange(High() / above, 0.7, 1.4);

        sounds.PlayAudioClip(AmbienceType.SND_AMB_UNDERWATER);
        // The dive is still on when the game restarts. The new controller must start with open
        // sound, although nobody surfaced.
        Game.Restart(() => Task.CompletedTask);
        Listen(1);
        new SoundController(Game, null!).PlayAudioClip(GameplaySfxType.SND_FX_REELING); // in the harbour
        Listen(1);
        Assert.InRange(High() / above, 0.7, 1.4);

        double High() => Power(Listen(2), 5000, 6000, 7000, 9000);
    }

    [Fact]
    public void Music_fades_into_the_next_piece_without_a_hole()
    {
        sounds.PlayAudioClip(MusicType.SND_MSC_MAINMENU);
        double before = Loudness(Listen(4));
        sounds.PlayAudioClip(MusicType.SND_MSC_LUREPHASE);
        // Six half seconds cover the change from one piece to the other. A gap would fall below
        // the lower bound, and both pieces at full strength or a jump could break the upper one.
        for (int half = 0; half < 6; half++) Assert.InRange(Loudness(Listen(0.5)), before * 0.3, before * 2.5);
        // Stopping a piece that has already been replaced must leave the current one playing.
        sounds.StopClip(MusicType.SND_MSC_MAINMENU, forceStopLoop: true); // long gone
        Listen(3);
        Assert.True(Loudness(Listen(1)) > before * 0.3);
        sounds.StopClip(MusicType.SND_MSC_LUREPHASE, forceStopLoop: true);
        Listen(1);
        sounds.PlayAudioClip(MusicType.SND_MSC_LUREPHASE); // asked for while the stop still fades
        Listen(3);
        Assert.True(Loudness(Listen(2)) > before * 0.3);
    }

    /// <summary>
    /// Muting the music leaves the reel audible; muting the sounds silences it.
    /// </summary>
    [Fact]
    public void The_players_switches_silence_their_part_and_survive_a_restart()
    {
        sounds.PlayAudioClip(GameplaySfxType.SND_FX_REELING);
        sounds.MuteMusic(true);
        Assert.True(Loudness(Listen(1)) > 0.005);
        sounds.MuteSounds(true);
        Listen(0.3);
        Assert.InRange(Loudness(Listen(1)), 0, Silence);

        // This lifts the mute for the moment but leaves the saved switch, whereas
        // MuteSounds(false) removes its key.
        sounds.MuteMusicWithoutSave(false); // as after an advertisement
        sounds.MuteSounds(false);
        // A second store on the same file shows what was really written, not what the game holds
        // in memory.
        var next = new Store(Path.Combine(Folder, "device.json"), Game.Log);
        Assert.Equal((true, false), (next.Has("MusicMuteKey"), next.Has("SoundMuteKey")));
        // Init goes back to the saved switches, so the music is silent again despite the unmuting
        // above.
        sounds.Init();
        sounds.StopClip(GameplaySfxType.SND_FX_REELING, forceStopLoop: true);
        sounds.PlayAudioClip(MusicType.SND_MSC_MAINMENU);
        Listen(0.3);
        Assert.InRange(Loudness(Listen(1)), 0, Silence);
    }

    /// <summary>
    /// The folder holds sounds.json but no recording, so the first attempt is silent. That failure
    /// must not be remembered: once the file is copied in, the same game has to play it.
    /// </summary>
    [Fact]
    public void A_sound_that_could_not_be_loaded_is_tried_again()
    {
        string art = Directory.CreateDirectory(Path.Combine(Folder, "art", "sound", "Gameplay")).Parent!.FullName;
        File.Copy(Assets.PathOf("sound/sounds.json"), Path.Combine(art, "sounds.json"));
        using var game = new GameLoop(new HeadlessPlatform { Recorder = heard.AddRange }, new GameSettings { Data = Folder, Art = Path.GetDirectoryName(art)! });
        Assert.True(game.Sound.Preloaded.IsCompletedSuccessfully); // without any file: nobody waits for them
        Assert.InRange(Play(), 0, Silence);
        File.Copy(Assets.PathOf("sound/Gameplay/SND_FX_PHOTO.ogg"), Path.Combine(art, "Gameplay", "SND_FX_PHOTO.ogg"));
        Assert.True(Play() > 0.005);

        double Play()
        {
            heard.Clear();
            game.Sound.Play("SND_FX_PHOTO");
            for (int i = 0; i < 10; i++) game.Step(0.05);
            return Loudness([.. heard]);
        }
    }

    /// <summary>
    /// The file has the right name and the right first letters but no music in it. One second of
    /// steps gives the game many chances to report the failure, and it must take just one.
    /// </summary>
    [Fact]
    public void Broken_music_stays_silent_and_is_told_once()
    {
        string art = Directory.CreateDirectory(Path.Combine(Folder, "art", "sound", "Music")).Parent!.FullName;
        File.Copy(Assets.PathOf("sound/sounds.json"), Path.Combine(art, "sounds.json"));
        File.WriteAllText(Path.Combine(art, "Music", "SND_MSC_MAINMENU.ogg"), "OggS, but nothing else");
        using var game = new GameLoop(new HeadlessPlatform { Recorder = heard.AddRange }, new GameSettings { Data = Folder, Art = Path.GetDirectoryName(art)! });
        game.Log.Written += line => Logged.Add(line.Text);
        game.Sound.PlayMusic("SND_MSC_MAINMENU");
        for (int i = 0; i < 20; i++) game.Step(0.05);
        Assert.InRange(Loudness([.. heard]), 0, Silence);
        Assert.Single(Logged, line => line.Contains("SND_MSC_MAINMENU"));
    }

    /// <summary>
    /// The music is stopped by the standstill itself and not by a call to the controller. After a
    /// moment to run out, the samples must be exactly zero, and End alone must bring the music
    /// back.
    /// </summary>
    [Fact]
    public void In_a_standstill_nothing_is_heard_and_then_the_music_goes_on()
    {
        Game.Sound.PlayMusic(nameof(MusicType.SND_MSC_LUREPHASE));
        Listen(3);
        Game.Standstill.Begin(() => { });
        Listen(0.1);
        Assert.Equal(0, Loudness(Listen(2)));
        Game.Standstill.End();
        Assert.True(Loudness(Listen(1)) > Silence);
    }
}
