/*
 * Renders pieces of music and prints a table for each, one row for a section, then the chords that
 * pieces share. Print finds the files and has Describe work on several of them at once. Describe
 * reads the score, picks a leading part for each section, and lets Music.Record hand it the stems,
 * from which it gathers tune and company apart. The finished mix then gives loudness, bands and
 * coding noise, and the notes themselves give ranges and clashes.
 */
using System.Text;

namespace GlassTide.Builder;

/// <summary>
/// Tells in numbers what an ear would check in a piece: does the tune stand before its company and stay singable, does every
/// section differ from the one before, is the mix clear, broad and as loud as the others? "./look music".
/// </summary>
static class Review
{
    const string Heads = "  section      from  bars   loud  notes drums |  tune      range     steps rests  over |   low  mid  1k+  2k+  air";

    public static void Print(string top, string name)
    {
        var orchestra = new Orchestra(Path.Combine(top, "content/sounds/instruments.xml"));
        string[] files = [.. Directory.EnumerateFiles(Path.Combine(top, "content/sounds/music"), $"*{name}*.xml").Order(StringComparer.Ordinal)];
        // One orchestra serves all pieces, though they are described in parallel. AsOrdered keeps
        // the output in the order of the file names.
        foreach (string text in files.AsParallel().AsOrdered().Select(file => Describe(file, orchestra)))
            Console.WriteLine(text);
        // Only the row of roots is compared: how long each chord lasts makes no difference.
        // Sections alike within a single piece are not told.
        foreach (string same in SameChords(files))
            Console.WriteLine("The same chords: " + same);
    }

    /// <summary>Sections of different pieces that would sound alike, one after the other.</summary>
    static IEnumerable<string> SameChords(string[] files) =>
        from file in files
        from section in new Score(Words.Load(file)).Roots
        group (Piece: Path.GetFileNameWithoutExtension(file), Section: section.Key) by section.Value into alike
        where alike.DistinctBy(one => one.Piece).Count() > 1
        select string.Join(", ", alike.Select(one => $"{one.Piece} {one.Section}"));

    static string Describe(string file, Orchestra orchestra)
    {
        var source = Words.Load(file);
        var score = new Score(source);
        // At 100 beats a minute a beat lasts 0.6 s and a bar of four 2.4 s.
        double beat = 60 / score.Tempo, bar = beat * Words.Number(source, "beats", 4);
        int count = score.Passages.Count;
        // The lead is the singing part with the most energy here: its level plus its notes' length
        // times strength squared, in dB. The 1e-3 keeps the logarithm finite for a part without
        // notes. Where nobody sings, MaxBy gives null.
        Part?[] leads = [.. score.Passages.Select(passage => passage.Singing.MaxBy(part =>
            part.Level + 10 * Math.Log10(1e-3 + part.Notes.Where(note => IsIn(note, passage.Start, passage.End))
                .Sum(note => note.Length * note.Strength * note.Strength))))];
        // Filled by the callback while the piece is recorded, so neither may be read before Record
        // returns. A section without a lead keeps null as its tune.
        var (tunes, company) = (new Tape?[count], new Tape[count]);
        var recording = Music.Record(score, source, orchestra, (part, stem) =>
        {
            for (int i = 0; i < count; i++)
            {
                var passage = score.Passages[i];
                var heard = stem.Cut(Tape.Samples(passage.Start), Tape.Samples(passage.End - passage.Start));
                company[i] ??= new Tape(heard.Length);
                // Parts that follow or double a tune count on neither side: otherwise the tune
                // would be measured against its own second voice.
                if (part == leads[i])
                    tunes[i] = heard;
                else if (!passage.Doubling.Contains(part))
                    company[i].Add(heard, 1);
            }
        });
        var tape = recording.Tape;
        var text = new StringBuilder($"{Path.GetFileNameWithoutExtension(file)}: {score.Tempo} beats, {score.Intro + score.Round:0.0} s, "
            + $"{Loudness.Programme(tape):0.0} LUFS, peak {Loudness.TruePeak(tape):0.0}, sides {Sides(tape):0.0} dB\n{Heads}\n");
        for (int i = 0; i < count; i++)
        {
            var (section, start, end, _, _) = score.Passages[i];
            var heard = tape.Cut(Tape.Samples(start), Tape.Samples(end - start));
            // Counts of notes, with drums under true and all others under false. A lookup gives an
            // empty row for a missing key, so a piece without drums shows 0.
            var notes = score.Parts.ToLookup(part => orchestra[part.Plays, source] is Drum, part => part.Notes.Count(note => IsIn(note, start, end)));
            double beats = (end - start) / beat, all = Loudness.Whole(heard);
            text.Append($"  {section,-10} {start,6:0.0} {(end - start) / bar,5:0} {all,6:0.0} "
                + $"{notes[false].Sum() / beats,6:0.0} {notes[true].Sum() / beats,5:0.0} |");
            text.Append(leads[i] is not { } lead ? $"{"",41}"
                : Tune(lead, start, end, beat) + $"{Loudness.Whole(tunes[i]!) - Loudness.Whole(company[i]),6:0.0}");
            // Bands are shown against the loudness of their own section, so a loud section does
            // not look brighter than a soft one.
            text.AppendLine(" | " + string.Join(" ", Balance.Bands(heard).Select(band => $"{band - all,5:0}")));
        }
        double whole = Loudness.Whole(tape);
        text.AppendLine($"{"  noise of the coding",-88} | " + string.Join(" ", Balance.Bands(CodingNoise(recording)).Select(band => $"{band - whole,5:0}")));
        // Drums are left out because Beats gives every stroke the same key, which says nothing
        // about harmony. Distinct tells a clash that returns within a bar only once.
        foreach (string clash in Clashes(score.Parts.Where(part => orchestra[part.Plays, source] is not Drum), bar).Distinct())
            text.AppendLine("  " + clash);
        return text.ToString();
    }

    /// <summary>What a player hears beside the music, because it is stored in a fifth of its size.</summary>
    static Tape CodingNoise(Recording recording)
    {
        // Goes through the real coding and back. As music it keeps its full rate, so sample i of
        // the one is sample i of the other and the difference is the noise alone.
        var stored = SoundBank.Read("stored", SoundBank.Write([recording.Store("music", isMusic: true)]))!.Sounds[0];
        var heard = new short[stored.Length * stored.Channels];
        stored.Read().Read(heard);
        var noise = new Tape(stored.LoopEnd);
        for (int i = 0; i < noise.Length; i++)
        {
            noise.Left[i] = heard[i * stored.Channels] / 32767f - recording.Tape.Left[i];
            // The last channel of the frame: with two channels frame 3 holds samples 6 and 7, with
            // one channel left and right both read sample 3.
            noise.Right[i] = heard[(i + 1) * stored.Channels - 1] / 32767f - recording.Tape.Right[i];
        }
        return noise;
    }

    /// <summary>Two players a half tone apart, with or without an octave between them, for long enough to hurt.</summary>
    static IEnumerable<string> Clashes(IEnumerable<Part> parts, double bar)
    {
        // In seconds: the least length of a note and the least overlap of two that count as a
        // clash.
        const double Patience = 0.45;
        var notes = parts.SelectMany(part => part.Notes.Where(note => note.Length > Patience)
            .Select(note => (part.Name, Key: Key(note), note.Start, End: note.Start + note.Length)))
            .OrderBy(note => note.Start).ToList();
        // The notes are sorted by start, so the inner loop can stop at the first one that begins
        // too late to overlap long enough.
        for (int i = 0; i < notes.Count; i++)
            for (int k = i + 1; k < notes.Count && notes[k].Start < notes[i].End - Patience; k++)
            {
                var (low, high) = notes[i].Key < notes[k].Key ? (notes[i], notes[k]) : (notes[k], notes[i]);
                // The later start is that of k, so the earlier end minus it is the time both
                // sound. Bars are counted from 1 and from the start of the intro: 4.803 s at 2.4 s
                // a bar is bar 3.
                if (high.Name != low.Name && high.Key - low.Key is 1 or 13
                    && Math.Min(low.End, high.End) - notes[k].Start > Patience)
                    yield return $"bar {Math.Floor((notes[k].Start + 0.05) / bar) + 1}: {high.Name}'s {Name(high.Key)} bites {low.Name}'s {Name(low.Key)}";
            }
    }

    /// <summary>
    /// The nearest key to a frequency: 440 Hz is 69, 261.6 Hz is 60.
    /// </summary>
    static int Key(Note note) => (int)Math.Round(69 + 12 * Math.Log2(note.Hertz / 440));

    /// <summary>
    /// Both ends are moved by the same 0.05 s, so a note at the border counts in the later section
    /// and never in two.
    /// </summary>
    static bool IsIn(Note note, double start, double end) => note.Start > start - 0.05 && note.Start < end - 0.05;

    /// <summary>Its range, how many of its steps are small enough to hum without thought, and how much of the time it breathes.</summary>
    static string Tune(Part lead, double start, double end, double beat)
    {
        var notes = lead.Notes.Where(note => IsIn(note, start, end)).OrderBy(note => note.Start).ToList();
        int[] keys = [.. notes.Select(Key)];
        // A step of up to 4 half tones is small. The divisor is at least 1, for a tune of a single
        // note has no steps.
        double small = keys.Zip(keys.Skip(1)).Count(pair => Math.Abs(pair.First - pair.Second) <= 4) / Math.Max(1.0, keys.Length - 1);
        // Dividing by Touch gives back the written length, so short playing does not pass for
        // rests. Notes sung together can bring the sum above 1, hence the limit at 0 below.
        double sung = notes.Sum(note => note.Length / lead.Touch) / (end - start);
        return $"  {lead.Name,-8} {Name(keys.Min()),4}-{Name(keys.Max()),-4} {small,5:0%} {Math.Max(0, 1 - sung),5:0%}";
    }

    /// <summary>
    /// Each name takes two characters: key 70 reads at 20, "a#", and 70 / 12 - 1 makes it "a#4".
    /// </summary>
    static string Name(int key) => "c c#d d#e f f#g g#a a#b ".Substring(key % 12 * 2, 2).Trim() + (key / 12 - 1);

    /// <summary>What differs between left and right, against what they share: below -20 dB it all comes from one point.</summary>
    static double Sides(Tape tape)
    {
        // The small start keeps silence from dividing by zero. Equal channels give minus infinity.
        double sides = 0, middle = 1e-9;
        for (int i = 0; i < tape.Length; i++)
        {
            sides += Math.Pow(tape.Left[i] - tape.Right[i], 2);
            middle += Math.Pow(tape.Left[i] + tape.Right[i], 2);
        }
        return 10 * Math.Log10(sides / middle);
    }
}
