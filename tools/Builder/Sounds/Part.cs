namespace GlassTide.Builder;

/// <summary>One player of a piece and its place in the mix.</summary>
sealed class Part
{
    public string Name { get; set; } = "";

    /// <summary>The instrument, by its name in instruments.xml.</summary>
    public string Plays { get; set; } = "";

    /// <summary>How loud it seems where it plays, in dB: whoever changes an instrument need not mix again.</summary>
    public double Level { get; set; } = -24;

    public double Pan { get; set; }

    /// <summary>How much of it the hall hears.</summary>
    public double Room { get; set; } = 0.3;

    /// <summary>Beats between its echoes, and their level.</summary>
    public double Echo { get; set; }
    public double EchoLevel { get; set; } = 0.25;

    /// <summary>Voices of its chords, and the range in which they lie.</summary>
    public int Voices { get; set; } = 4;
    public string Low { get; set; } = "c4";
    public string High { get; set; } = "e5";

    /// <summary>Half tones added to all that is written for it.</summary>
    public int Up { get; set; }

    /// <summary>How much of its time a note sounds: below 1 is short, above is bound.</summary>
    public double Touch { get; set; } = 1;

    public List<Note> Notes { get; } = [];
}
