/*
 * Turns a score into a recording that can repeat. Each part is played alone into one shared stem,
 * brought to its level, then added to the dry mix and, by its Room, to the hall. The sum gets its
 * reverb, level, balance and limit before the loop is cut from it.
 */
using System.Xml.Linq;

namespace GlassTide.Builder;

/// <summary>Plays a score, mixes its parts and cuts the loop.</summary>
static class Music
{
    public static Recording Record(XElement source, Orchestra orchestra) => Record(new Score(source), source, orchestra);

    /// <param name="listen">Hears every part alone, as it goes into the mix.</param>
    public static Recording Record(Score score, XElement source, Orchestra orchestra, Action<Part, Tape>? listen = null)
    {
        double hallTime = Words.Number(source, "hall", 2.4);
        double echoTime = score.Parts.Max(part => part.Echo) * 60 / score.Tempo;
        int intro = Recording.Round(score.Intro), round = Recording.Round(score.Round);
        int overlap = Recording.Overlap(Math.Max(hallTime, echoTime * 3.2));
        // Room for the intro, one round and the overlap by which the cut starts late.
        int length = intro + round + overlap + Tape.Samples(Recording.Proof) + 1;
        Tape mix = new(length), hall = new(length), stem = new(length);
        foreach (var part in score.Parts)
        {
            stem.Clear();
            var instrument = orchestra[part.Plays, source];
            foreach (var note in part.Notes)
            {
                instrument.Play(stem, note);
                // Notes of the intro sound once, later ones again every round: with a round of 60
                // s, a note at 10 s returns at 70 s.
                if (note.Start >= score.Intro)
                    for (double again = note.Start + (double)round / Tape.Rate; again < stem.Seconds; again += (double)round / Tape.Rate)
                        instrument.Play(stem, note with { Start = again });
            }
            if (part.Notes.Count == 0)
                throw Words.Fault(source, $"{part.Name} has nothing to play");
            // Measured before echo and hall, so Level is that of the dry part. The fixed ceiling
            // for drums relies on this scaling.
            stem.Scale(Math.Pow(10, (part.Level - Loudness.Whole(stem)) / 20));
            if (instrument is Drum)
                Loudness.Soften(stem, 0.35f);
            if (part.Echo > 0)
                Space.Echo(stem, part.Echo * 60 / score.Tempo, part.EchoLevel);
            // The stem is cleared for the next part, so a listener must copy what it wants to
            // keep.
            listen?.Invoke(part, stem);
            mix.Add(stem, 1);
            hall.Add(stem, part.Room);
        }
        mix.Add(Space.Room(hall, hallTime), 0.5);
        Biquad.HighPass(32).Pass(mix.Left);
        Biquad.HighPass(32).Pass(mix.Right);
        double level = Words.Number(source, "level", -21.5);
        mix.Scale(Math.Pow(10, (level - Loudness.Whole(mix)) / 20));
        Balance.Match(mix, Words.Number(source, "bright", 0));
        // Matching can shift the loudness, so it is measured and set again before the limit.
        mix.Scale(Math.Pow(10, (level - Loudness.Whole(mix)) / 20));
        Loudness.Limit(mix, -4);
        // Starting one overlap after the intro, the cut already holds the echoes and hall of
        // earlier notes, as its repeat needs.
        return Recording.Loop(mix, intro + overlap, intro + overlap + round);
    }
}
