/*
 * Turns a written piece into timed notes, all of it in the constructor. That reads players and
 * sections, then calls Write for each name of the intro and of the play order; Write resolves
 * chords and lines, has Played turn each line into notes in beats, and adds them in seconds to the
 * part. Two things carry over from section to section: the position in beats and each part's last
 * chord voicing. So the order of writing matters, and a section played twice is written twice.
 */
using System.Xml.Linq;

namespace GlassTide.Builder;

/// <summary>
/// Reads a piece of music: its players, its sections with their chords, and what each player does in them. The lines of a
/// section are notes ("a4:2 b4 c5"), figures over the chords ("1 3 5 3") or beats ("x..x..x.").
/// </summary>
sealed class Score
{
    /// <summary>
    /// Beats in a bar, and the point within a beat where its second half begins: 0.5 is even.
    /// </summary>
    readonly double beats, swing;
    readonly Dictionary<string, XElement> sections;
    /// <summary>
    /// The last chord each part played, as keys. Chord.Place gets it for the next chord, across the
    /// borders of sections too.
    /// </summary>
    readonly Dictionary<Part, int[]> voicing = [];

    public Score(XElement source)
    {
        Words.Only(source, "tempo", "beats", "swing", "hall", "level", "bright");
        Tempo = Words.Number(source, "tempo", 100);
        beats = Words.Number(source, "beats", 4);
        swing = Words.Number(source, "swing", 0.5);
        Parts = [.. source.Elements("part").Select(element => Words.Fill(new Part(), element))];
        // Two sections of the same name make ToDictionary throw.
        sections = source.Elements("section").ToDictionary(section =>
            section.Attribute("name")?.Value ?? throw Words.Fault(section, "a section needs a name"));
        var play = source.Element("play") ?? throw Words.Fault(source, "<play> is missing: the order of the sections");
        Words.Only(play, "intro");
        foreach (string name in Names(play.Attribute("intro")?.Value ?? ""))
            Write(Section(name, play));
        // Must be read between the two loops: Length is then the end of the intro, and 0 without
        // one.
        Intro = Length;
        foreach (string name in Names(play.Value))
            Write(Section(name, play));
        Round = Length - Intro;
    }

    public double Tempo { get; }
    public List<Part> Parts { get; }

    /// <summary>The sections as they are played, in seconds, with those who have a tune and those who double one.</summary>
    public List<(string Name, double Start, double End, Part[] Singing, Part[] Doubling)> Passages { get; } = [];

    /// <summary>The roots of each section's chords.</summary>
    public Dictionary<string, string> Roots { get; } = [];

    /// <summary>Seconds that are played once, before the loop.</summary>
    public double Intro { get; }

    /// <summary>Seconds of the loop.</summary>
    public double Round { get; }

    double Length => at * 60 / Tempo;

    /// <summary>
    /// Beats written so far. Write reads it as the start of its section and moves it on only at its
    /// end.
    /// </summary>
    double at;

    /// <summary>
    /// A null separator splits at any white space, line breaks included, and empty pieces are
    /// dropped.
    /// </summary>
    static string[] Names(string text) => text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    XElement Section(string name, XElement play) =>
        sections.GetValueOrDefault(name) ?? throw Words.Fault(play, $"there is no section \"{name}\"{Hint.Nearest(name, sections.Keys)}");

    void Write(XElement section)
    {
        Words.Only(section, "name", "like", "without", "chords", "strength", "to");
        var chords = Chords(section);
        double length = chords[^1].End;
        Roots[section.Attribute("name")!.Value] = string.Join(' ', chords.Select(chord => chord.Chord.Root));
        // Changes the list in place, so it has to come before any line is played: figures and
        // second voices read the chords from it.
        MakeRoom(section, chords, length);
        Part[] Who(Func<XElement, bool> does) => [.. Parts.Where(part => Lines(section).Any(line => line.Name.LocalName == part.Name && does(line)))];
        Passages.Add((section.Attribute("name")!.Value, Seconds(at), Seconds(at + length),
            Who(line => line.Value.Length > 0), Who(line => (line.Attribute("follows") ?? line.Attribute("doubles")) != null)));
        // Strength moves evenly from one value to the other: from 0.8 to 1, a note halfway gets
        // 0.9. Without "to" it stays the same.
        double from = Words.Number(section, "strength", 0.8), to = Words.Number(section, "to", from);
        foreach (var line in Lines(section))
        {
            var part = Parts.Find(part => part.Name == line.Name.LocalName)
                ?? throw Words.Fault(line, $"nobody is called \"{line.Name}\"{Hint.Nearest(line.Name.LocalName, Parts.Select(part => part.Name))}");
            Words.Only(line, "beat", "figure", "follows", "doubles", "strength", "up");
            double strength = Words.Number(line, "strength", 1), up = part.Up + Words.Number(line, "up", 0);
            // Start and duration are in beats from the start of the section. Figure and Melody
            // have already worked the accent into them, and shifts of pitch are added only here.
            foreach (var (start, duration, key, accent) in Played(part, line, section, chords, length))
            {
                double loud = (from + (to - from) * start / length) * strength * accent;
                // The seed is the number of notes the part has so far and its place among the
                // parts, so the same piece comes out the same each time. A note added early
                // changes the chance of all later notes of that part, but not of other parts.
                var chance = new Random(HashCode(part.Notes.Count, Parts.IndexOf(part)));
                // Nobody strikes exactly: a hundredth of a second and a shade of strength apart.
                double begin = Seconds(at + start) + 0.004 + 0.006 * (chance.NextDouble() - 0.5), end = Seconds(at + start + duration);
                // The beginning lies 1 to 7 ms after its beat and the end stays in place, so only
                // the length gives way before Touch stretches it. The order of the calls to chance
                // is part of the result.
                part.Notes.Add(new Note(begin, (end - begin) * part.Touch, Note.Pitch(key + up),
                    Math.Clamp(loud * (0.95 + 0.1 * chance.NextDouble()), 0.02, 1), chance.Next(), part.Pan));
            }
        }
        at += length;
    }

    /// <summary>
    /// System.HashCode would differ from run to run; this gives the same seeds every time. Adding 1
    /// keeps the first note and the first part from dropping out as a zero.
    /// </summary>
    static int HashCode(int a, int b) => (a + 1) * 7919 ^ (b + 1) * 104729;

    /// <summary>A section that is "like" another takes over each of its lines that it does not write anew.</summary>
    IEnumerable<XElement> Lines(XElement section)
    {
        var own = section.Elements().ToList();
        var without = Names(section.Attribute("without")?.Value ?? "");
        // Goes up a whole chain of likenesses. The lines taken have already lost what the other
        // section is "without"; this section's own list is applied to the result, its own lines
        // included.
        var taken = Like(section) is { } like ? Lines(like).Where(line => own.All(mine => mine.Name != line.Name)) : [];
        return own.Concat(taken).Where(line => !without.Contains(line.Name.LocalName));
    }

    XElement? Like(XElement section) => section.Attribute("like") is { } like ? Section(like.Value, section) : null;

    List<(double Start, double End, Chord Chord)> Chords(XElement section)
    {
        var element = section;
        // The nearest section in the chain that has chords gives all of them; they are not mixed.
        while (element.Attribute("chords") == null)
            element = Like(element) ?? throw Words.Fault(section, "a section needs chords, or another one to be like");
        var chords = new List<(double, double, Chord)>();
        double start = 0;
        foreach (string bar in element.Attribute("chords")!.Value.Split('|'))
        {
            string[] names = Names(bar);
            if (names.Length == 0)
                throw Words.Fault(element, "a bar without a chord");
            // The chords of a bar share it evenly: two in a bar of 4 take 2 beats each. A tuple is
            // evaluated from left to right, so the first value is the old start and the second the
            // new one.
            foreach (string name in names)
                chords.Add((start, start += beats / names.Length, Chord.Read(name, element)));
        }
        return chords;
    }

    /// <summary>A chord leaves out the tone that lies a half tone below a long note of a melody: the two would bite each other.</summary>
    void MakeRoom(XElement section, List<(double Start, double End, Chord Chord)> chords, double length)
    {
        var written = Lines(section).Where(line => line.Value.Length > 0);
        // Only notes of a beat or more count, and only where they reach over half a beat into a
        // chord. With chords at 0 and 4, a note at 3 that lasts 1.5 touches just the first;
        // lasting 2 it touches both. A c5, key 72, takes out 71.
        foreach (var (start, duration, key, _) in written.SelectMany(line => Melody(line, length)).Where(note => note.Length >= 1))
            for (int i = 0; i < chords.Count; i++)
                if (start < chords[i].End - 0.01 && start + duration > chords[i].Start + 0.5)
                    chords[i] = chords[i] with { Chord = chords[i].Chord.Without(key - 1) };
    }

    IEnumerable<(double Start, double Length, int Key, double Accent)> Played(
        Part part, XElement line, XElement section, List<(double Start, double End, Chord Chord)> chords, double length)
    {
        // The first attribute found decides, and the line's own notes are used only when there is
        // none of them.
        if (line.Attribute("beat") is { } beat)
            return Beats(line, beat.Value, length);
        if (line.Attribute("figure") is { } figure)
            return Figure(part, line, figure.Value, chords, length);
        if (line.Attribute("follows") is { } leader)
            return Below(Melody(Tune(section, line, leader.Value), length), chords);
        if (line.Attribute("doubles") is { } doubled)
            return Melody(Tune(section, line, doubled.Value), length);
        return Melody(line, length);
    }

    /// <summary>
    /// Only a line with written notes can be followed or doubled, not one that itself follows.
    /// Lines taken from a likeness count as well.
    /// </summary>
    XElement Tune(XElement section, XElement line, string name) =>
        Lines(section).FirstOrDefault(other => other.Name == name && other.Value.Length > 0)
            ?? throw Words.Fault(line, $"\"{name}\" has no notes in this section");

    IEnumerable<(double, double, int, double)> Beats(XElement line, string text, double length)
    {
        string[] bars = text.Split('|');
        // The pattern starts again when its bars are used up. An empty bar has no strokes and
        // stays silent.
        for (int bar = 0; bar * beats < length; bar++)
        {
            string strokes = bars[bar % bars.Length].Replace(" ", "");
            for (int i = 0; i < strokes.Length; i++)
            {
                double accent = strokes[i] switch
                {
                    'X' => 1.25,
                    'x' => 0.95,
                    'o' => 0.55,
                    '.' => 0,
                    _ => throw Words.Fault(line, $"'{strokes[i]}' is no stroke; they are X x o ."),
                };
                // A stroke's place comes from its index: "x..x..x." in 4 beats strikes at 0, 1.5
                // and 3. These places do not go through Swing, and the length and key are the same
                // for all.
                if (accent > 0)
                    yield return (bar * beats + i * beats / strokes.Length, 0.1, 69, accent);
            }
        }
    }

    /// <summary>Notes by name. Bar lines are checked: a beat too many is found here and not by ear.</summary>
    IEnumerable<(double Start, double Length, int Key, double Accent)> Melody(XElement line, double length)
    {
        // The whole line is read before the first note is given out, because the check of its
        // length and the middle of its range need all of it.
        var notes = new List<(double Start, double Length, int Key, double Accent)>();
        // A duration holds until another is written: in "a4:2 b4 c5" all three last 2 beats. held
        // is the number of notes in the last chord, which "-" lengthens.
        double start = 0, duration = 1;
        int bar = 1, held = 0;
        foreach (string token in Names(line.Value.Replace("|", " | ")))
        {
            if (token == "|")
            {
                // In 4 beats a first bar line after 3.5 beats is refused. The tolerance forgives
                // the rounding of thirds.
                if (Math.Abs(start - bar * beats) > 0.01)
                    throw Words.Fault(line, $"bar {bar} of \"{line.Name}\" ends after {start - (bar - 1) * beats:0.##} beats instead of {beats}");
                bar++;
                continue;
            }
            string text = token.TrimEnd('!', '?');
            double accent = token.EndsWith('!') ? 1.2 : token.EndsWith('?') ? 0.65 : 1;
            int colon = text.IndexOf(':');
            if (colon >= 0)
                duration = Words.Number(text[(colon + 1)..], line);
            text = colon >= 0 ? text[..colon] : text;
            // "c4+e4:2 -:1" makes both notes last 3 beats. At the start of a line nothing is held,
            // and "-" just passes time.
            if (text == "-")
                for (int i = notes.Count - held; i < notes.Count; i++)
                    notes[i] = notes[i] with { Length = notes[i].Length + duration };
            else if (text != ".")
            {
                held = 0;
                foreach (string key in text.Split('+'))
                {
                    notes.Add((start, duration, Words.Key(key, line), accent));
                    held++;
                }
            }
            start += duration;
        }
        // A line must fit its section a whole number of times: 4 beats into 16 go four times, 6 do
        // not. The first test keeps an empty line from dividing by zero.
        if (start < 0.01 || Math.Abs(length / start - Math.Round(length / start)) > 0.01)
            throw Words.Fault(line, $"\"{line.Name}\" lasts {start:0.##} beats; its section has {length}");
        // Whoever sings gives more where a tune rises.
        double middle = notes.Select(note => note.Key).DefaultIfEmpty().Average();
        for (double round = 0; round < length - 0.01; round += start)
            foreach (var note in notes)
            {
                // 1.5 % for each half tone above or below the average key, up to 8 of them: 5
                // above gives 1.075.
                double lift = Math.Clamp(1 + 0.015 * (note.Key - middle), 0.88, 1.12);
                // Swing moves only the start; the length stays as written. Weight needs the place
                // before it is moved.
                yield return note with { Start = Swing(round + note.Start), Accent = note.Accent * Weight(note.Start) * lift };
            }
    }

    /// <summary>A second voice: the next tone of the chord that lies at least a third below.</summary>
    static IEnumerable<(double, double, int, double)> Below(
        IEnumerable<(double Start, double Length, int Key, double Accent)> melody, List<(double Start, double End, Chord Chord)> chords)
    {
        foreach (var note in melody)
        {
            // A note right at the border belongs to the chord that begins there.
            var chord = chords.First(chord => note.Start < chord.End - 0.01).Chord;
            // Starts 3 half tones down and goes on to the next tone of the chord: c5 (72) over c e
            // g tries 69 and 68 and takes 67.
            int key = note.Key - 3;
            while (!chord.Has(key))
                key--;
            yield return (note.Start, note.Length, key, note.Accent * 0.85);
        }
    }

    /// <summary>
    /// Strokes over the chords, evenly over each bar: 1 to 9 is a tone of the chord from below, x all of them, r the bass, o its
    /// octave, f its fifth, n a step towards the next bass; - holds, . rests, ' and , shift by an octave. "hold" alone lets
    /// every chord sound until the next and keeps the tones that both have.
    /// </summary>
    IEnumerable<(double, double, int, double)> Figure(
        Part part, XElement line, string figure, List<(double Start, double End, Chord Chord)> chords, double length)
    {
        int low = Words.Key(part.Low, line), high = Words.Key(part.High, line);
        // Each placing depends on the one before, so ToArray runs them once and in order. The old
        // voicing is read before the new one is stored; for a part's first chord there is none.
        var placed = chords.Select(chord => voicing[part] = chord.Chord.Place(part.Voices, low, high, voicing.GetValueOrDefault(part))).ToArray();
        return figure == "hold" ? Held(chords, placed) : Strokes(line, figure, chords, placed, low, length);
    }

    static IEnumerable<(double, double, int, double)> Held(List<(double Start, double End, Chord Chord)> chords, int[][] placed)
    {
        for (int i = 0; i < chords.Count; i++)
            foreach (int key in placed[i])
            {
                // This tone was given out with the chord where it began, long enough to cover this
                // one. With 60 64 67 and then 57 60 64, 60 and 64 sound through both, 67 ends and
                // 57 begins.
                if (i > 0 && placed[i - 1].Contains(key))
                    continue;
                int last = i;
                while (last + 1 < chords.Count && placed[last + 1].Contains(key))
                    last++;
                yield return (chords[i].Start, chords[last].End - chords[i].Start, key, 1);
            }
    }

    IEnumerable<(double, double, int, double)> Strokes(
        XElement line, string figure, List<(double Start, double End, Chord Chord)> chords, int[][] placed, int low, double length)
    {
        string[][] bars = [.. figure.Split('|').Select(Names)];
        for (int bar = 0; bar * beats < length - 0.01; bar++)
        {
            string[] strokes = bars[bar % bars.Length];
            // The number of strokes sets their length: 8 in a bar of 4 beats are half a beat each.
            double step = beats / strokes.Length;
            for (int i = 0; i < strokes.Length; i++)
            {
                // A hold is already counted by the stroke before it. Holds are counted within the
                // bar only: in "r - - 5" the r lasts three steps, but a "-" that opens a bar
                // lengthens nothing.
                if (strokes[i] is "." or "-")
                    continue;
                double start = bar * beats + i * step;
                int index = chords.FindIndex(chord => start < chord.End - 0.01), held = 1;
                while (i + held < strokes.Length && strokes[i + held] == "-")
                    held++;
                // A mark replaces the weight of the beat instead of adding to it.
                double accent = strokes[i].EndsWith('!') ? 1.25 : strokes[i].EndsWith('?') ? 0.6 : Weight(start);
                foreach (int key in Keys(line, strokes[i].TrimEnd('!', '?'), index, chords, placed[index], low))
                    yield return (Swing(start), held * step, key, accent);
            }
        }
    }

    static IEnumerable<int> Keys(
        XElement line, string stroke, int index, List<(double Start, double End, Chord Chord)> chords, int[] placed, int low)
    {
        // The marks shift the whole stroke, wherever they stand in it.
        int shift = 12 * (stroke.Count(mark => mark == '\'') - stroke.Count(mark => mark == ','));
        var chord = chords[index].Chord;
        // The lowest key from low upwards that has the bass's name. The second % is for a bass
        // below low, where the first is negative: low 60 and bass 45 give -3, then 9, so 69.
        int Bass(Chord of) => low + ((of.Bass - low) % 12 + 12) % 12;
        int bass = Bass(chord);
        // Each character is a tone, and all of them sound together. Numbers beyond the placed
        // tones go on an octave higher: of three tones, 4 is the first plus 12. For n, the last
        // chord of a section looks to the section's first.
        foreach (char tone in stroke.Replace("'", "").Replace(",", "").Replace("+", ""))
        {
            if (tone == 'x')
                foreach (int key in placed)
                    yield return key + shift;
            else if (tone is >= '1' and <= '9')
                yield return placed[(tone - '1') % placed.Length] + 12 * ((tone - '1') / placed.Length) + shift;
            else
                yield return shift + tone switch
                {
                    'r' => bass,
                    'o' => bass + 12,
                    'f' => chord.Fifth(bass),
                    'n' => Towards(chord, bass, Bass(chords[(index + 1) % chords.Count].Chord)),
                    _ => throw Words.Fault(line, $"'{tone}' is no tone of a figure; they are 1 to 9, x, r, o, f, n"),
                };
        }
    }

    static int Towards(Chord chord, int bass, int next)
    {
        // Comes from below when the bass rises, else from above.
        int side = next > bass ? -1 : 1;
        // A whole tone away if that is in the present chord or is its bass, otherwise a half tone.
        // Over c e g, from 60 to 65, 63 does not fit and 64 is played; from 60 to 62 it stays on
        // 60.
        return chord.Has(next + 2 * side) || next + 2 * side == bass ? next + 2 * side : next + side;
    }

    double Seconds(double beat) => beat * 60 / Tempo;

    /// <summary>A bar leans on its first beat, a beat on its beginning.</summary>
    double Weight(double beat) => beat % beats < 0.01 ? 1 : beat % 1 < 0.01 ? 0.92 : 0.82;

    /// <summary>Off-beats come later when a piece swings.</summary>
    double Swing(double beat)
    {
        double part = beat - Math.Floor(beat);
        // Stretches the first half of a beat and presses the second, while whole beats stay. With
        // swing 0.6, 0.25 becomes 0.3, 0.5 becomes 0.6 and 0.75 becomes 0.8; with 0.5 nothing
        // moves.
        return Math.Floor(beat) + (part < 0.5 ? part * 2 * swing : swing + (part - 0.5) * 2 * (1 - swing));
    }
}
