/*
 * Measures the sound of a quest by playing it with a HumanHand while a Recorder stands in for the
 * audio device. Record runs the phases in order, then turns each stem into a Tape, adds it to the
 * mix, prints its loudness and saves it. Count works on the recorder's list of beginnings instead
 * of the samples, and both use the same clock: seconds since the Rewind.
 */
using GlassTide.Builder;
using static GlassTide.BattleCtrl2;

namespace GlassTide.Gallery;

/// <summary>
/// Hearing without ears: plays a quest as a person would, writes what the program would send to the sound card, and tells in
/// numbers how loud it is and who calls how often. Nothing is drawn and nothing waits, so that a fight takes some seconds.
/// </summary>
static class Listening
{
    const double ResultSeconds = 12, LongestFight = 300, Repeat = 20;

    /// <param name="file">The mix; music, effects and voices lie beside it, each alone.</param>
    public static void Record(string quest, string file)
    {
        var player = new Player();
        var battle = new BattlePlayer(player);
        var hand = new HumanHand(player);
        var recorder = new Recorder();
        battle.HandOver(quest, BattlePlayer.WithoutTalks);
        Sounds.Use(recorder);
        battle.PlayUntil(ProcPhase.Intro_QuestStart);
        // Drops the samples and beginnings gathered while loading but keeps the voices that still
        // sound, so time zero is the quest's intro and its music is not cut.
        recorder.Rewind();
        battle.PlayUntil(ProcPhase.Battle);
        double start = recorder.Seconds, end = start;
        // LongestFight is compared with the time since the Rewind, so the intro counts towards it.
        while (battle.Phase is not (ProcPhase.QuestResult_WaitDestroyObjects or ProcPhase.StageResult_Lose) && recorder.Seconds < LongestFight)
            if (battle.Phase == ProcPhase.Battle)
            {
                hand.Act();
                // Moves on only in the Battle phase, so the figures leave out what follows the
                // last fighting; gaps between two bouts stay inside.
                end = recorder.Seconds;
            }
            else
                player.Step();
        player.Wait(ResultSeconds);
        Sounds.Output = null;

        // The stems grow by the same count at each feed, so one length fits them all.
        var mix = new Tape(Tape.Samples(recorder.Seconds));
        Console.WriteLine($"{quest}: {end - start:0} s of fighting\n\n           LUFS   true peak");
        foreach (var stem in Enum.GetValues<Stem>())
        {
            var track = recorder.Track(stem);
            mix.Add(track, 1);
            Tell(stem.ToString(), track);
            // For fight.wav the stems go to fight-music.wav, fight-effects.wav and
            // fight-voices.wav.
            Save(track, Path.ChangeExtension(file, null) + $"-{stem.ToString().ToLowerInvariant()}.wav");
        }
        Tell("All", mix);
        Save(mix, file);
        Count(recorder.Beginnings, start, end);
    }

    static void Tell(string name, Tape track) =>
        Console.WriteLine($"{name,-8} {Loudness.Programme(track),6:0.0} {Loudness.TruePeak(track),8:0.0} dB");

    static void Count(List<Recorder.Beginning> all, double start, double end)
    {
        var calls = all.Where(one => one.Stem == Stem.Voices).ToList();
        // Relies on the beginnings being in order of time: Take(i) yields the earlier calls. A
        // call counts once, however many equal ones came before it, and calls outside the fight
        // count too.
        int repeated = calls.Where((call, i) => calls.Take(i).Any(other => other.Name == call.Name && call.Time - other.Time < Repeat)).Count();
        double minutes = (end - start) / 60;
        Console.WriteLine($"\n{calls.Count(call => call.Time >= start && call.Time <= end) / minutes:0} calls a minute, "
            + $"{repeated} of them heard within the last {Repeat} s");
        Console.WriteLine($"{all.Count(one => one.Stem == Stem.Effects && one.Time >= start && one.Time <= end) / minutes:0} effects a minute");
        var taps = all.Where(one => IsAnswer(one.Name)).ToList();
        // Average and Max throw on an empty list.
        if (taps.Count > 0)
            Console.WriteLine($"{taps.Count} answers to taps, "
                + $"on average {taps.Average(one => one.Waited) * 1000:0} ms late, at most {taps.Max(one => one.Waited) * 1000:0}");
    }

    /// <summary>Whether a player has just tapped a fighter and expects to hear it now.</summary>
    static bool IsAnswer(string name) => name.StartsWith(FightSound.Tap, StringComparison.Ordinal) || name is FightSound.SpecialFailed or FightSound.Target;

    static void Save(Tape track, string file)
    {
        using var writer = new BinaryWriter(File.Create(file));
        // Two channels of two bytes each: 1000 samples give 4000 bytes of data, and 4036 as the
        // RIFF size, which leaves out the first eight bytes of the file.
        int size = track.Length * 4;
        writer.Write("RIFF"u8);
        writer.Write(36 + size);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)2);
        writer.Write(Tape.Rate);
        writer.Write(Tape.Rate * 4);
        writer.Write((short)4);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(size);
        for (int i = 0; i < track.Length; i++)
        {
            writer.Write(Whole(track.Left[i]));
            writer.Write(Whole(track.Right[i]));
        }
    }

    /// <summary>
    /// The sum of the stems can pass 1, and a bare cast would not hold it to the range: 1.2 becomes
    /// about 39320 and is cut to 32767.
    /// </summary>
    static short Whole(float sample) => (short)Math.Clamp(Math.Round(sample * 32767), -32768, 32767);
}
