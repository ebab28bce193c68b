using System.Xml.Linq;

namespace GlassTide.Builder;

/// <summary>Plays the few notes of an effect: a tap, a blow, a bird, the sea.</summary>
static class Effect
{
    /// <summary>The highest peak in dB: several effects and a piece of music have to fit below 0.</summary>
    const double Ceiling = -4;

    /// <summary>What an instrument's element may say about its notes.</summary>
    sealed class Strokes
    {
        /// <summary>Seconds from the beginning.</summary>
        public double At { get; set; }

        /// <summary>Keys, one after another: "a5 e6". With <see cref="Step"/> 0 they sound together.</summary>
        public string Notes { get; set; } = "a4";
        public double Step { get; set; }

        /// <summary>How many notes to draw from the keys and to scatter over so many seconds; 0 plays them as they stand.</summary>
        public int Scatter { get; set; }
        public double Over { get; set; } = 1;

        public double Length { get; set; } = 0.1;
        public double Strength { get; set; } = 0.7;

        /// <summary>Strength of the last note, if it is another.</summary>
        public double To { get; set; } = -1;

        /// <summary>Place of the first and the last note, -1 to 1.</summary>
        public double Pan { get; set; }
        public double PanTo { get; set; } = -2;

        /// <summary>Half tones, also parts of them.</summary>
        public double Up { get; set; }
    }

    public static Recording Record(XElement source, Orchestra orchestra)
    {
        Words.Only(source, "name", "length", "loop", "room", "hall", "level");
        double loop = Words.Number(source, "loop", 0), room = Words.Number(source, "room", 0.2), hall = Words.Number(source, "hall", 0.9);
        int round = Recording.Round(loop), overlap = Recording.Overlap(hall);
        var tape = new Tape(loop > 0 ? round + overlap + Tape.Samples(Recording.Proof) : Tape.Samples(Words.Number(source, "length", 4)));
        foreach (var element in source.Elements())
        {
            var instrument = orchestra[element.Name.LocalName, element];
            foreach (var note in Notes(element))
                for (double start = note.Start; start < tape.Seconds; start += loop > 0 ? (double)round / Tape.Rate : 1e9)
                    instrument.Play(tape, note with { Start = start });
        }
        // A file says how loud all of its sounds are against those of other files.
        double level = Words.Number(source, "level", -20) + Words.Number(source.Parent!, "level", 0);
        if (loop == 0)
            return Finish(tape, level, room, hall);
        tape.Add(Space.Room(tape, hall, 7000), room);
        tape.Scale(Math.Pow(10, (level - Loudness.Whole(tape)) / 20));
        Loudness.Limit(tape, Ceiling);
        return Recording.Loop(tape, overlap, overlap + round);
    }

    /// <summary>Puts a short sound into its room, at its level, and cuts its end.</summary>
    public static Recording Finish(Tape tape, double level, double room, double hall)
    {
        if (room > 0)
            tape.Add(Space.Room(tape, hall, 7000), room);
        Biquad.HighPass(40).Pass(tape.Left);
        Biquad.HighPass(40).Pass(tape.Right);
        tape.Scale(Math.Pow(10, (level - Loudness.Loudest(tape)) / 20));
        Loudness.Limit(tape, Ceiling);
        return new Recording(Trim(tape));
    }

    static IEnumerable<Note> Notes(XElement element)
    {
        var strokes = Words.Fill(new Strokes(), element);
        double[] keys = [.. strokes.Notes.Split(' ').Select(key => Words.Key(key, element) + strokes.Up)];
        int count = strokes.Scatter > 0 ? strokes.Scatter : keys.Length;
        var chance = new Random((int)(strokes.At * 1000) + keys.Length * 31 + count);
        for (int i = 0; i < count; i++)
        {
            double way = count == 1 ? 0 : i / (count - 1.0);
            double start = strokes.Scatter > 0 ? strokes.Over * (i + chance.NextDouble()) / count : i * strokes.Step;
            double key = strokes.Scatter > 0 ? keys[chance.Next(keys.Length)] : keys[i];
            double side = strokes.PanTo < -1 ? strokes.Pan : strokes.PanTo;
            double pan = strokes.Pan + (side - strokes.Pan) * (strokes.Scatter > 0 ? chance.NextDouble() : way);
            double last = strokes.To < 0 ? strokes.Strength : strokes.To, strength = strokes.Strength + (last - strokes.Strength) * way;
            yield return new Note(strokes.At + start, strokes.Length, Note.Pitch(key), strength, chance.Next(), pan);
        }
    }

    /// <summary>An effect ends where the ear has lost it: whoever waits for its end doesn't wait for silence.</summary>
    static Tape Trim(Tape tape)
    {
        float faint = tape.Peak() * 0.003f;
        int end = tape.Length - 1;
        while (end > 0 && Math.Abs(tape.Left[end]) < faint && Math.Abs(tape.Right[end]) < faint)
            end--;
        tape = tape.Cut(0, end + 1);
        int fade = Math.Min(end, Tape.Samples(0.03));
        for (int i = 0; i < fade; i++)
        {
            tape.Left[^(i + 1)] *= i / (float)fade;
            tape.Right[^(i + 1)] *= i / (float)fade;
        }
        return tape;
    }
}
