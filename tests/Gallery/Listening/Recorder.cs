using GlassTide.Builder;

namespace GlassTide.Gallery;

/// <summary>What a sound is in the mix.</summary>
enum Stem { Music, Effects, Voices }

/// <summary>An audio device that writes down what it plays: as sound, and as a list of all that began.</summary>
sealed class Recorder : IAudioDevice
{
    readonly List<Voice> voices = [];
    readonly Dictionary<Stem, (List<float> Left, List<float> Right)> tracks =
        Enum.GetValues<Stem>().ToDictionary(stem => stem, _ => (new List<float>(), new List<float>()));
    double owed;

    /// <param name="Time">Seconds from the beginning of the recording.</param>
    /// <param name="Waited">Seconds between the request and its start.</param>
    public readonly record struct Beginning(double Time, string Name, Stem Stem, double Waited);

    /// <summary>Every sound, in the order of starting.</summary>
    public List<Beginning> Beginnings { get; } = [];

    /// <summary>Seconds recorded so far.</summary>
    public double Seconds => (double)tracks[Stem.Music].Left.Count / Tape.Rate;

    /// <summary>Begins anew, with what already plays: the music of a fight starts behind the loading screen.</summary>
    public void Rewind()
    {
        Beginnings.Clear();
        foreach (var (left, right) in tracks.Values)
        {
            left.Clear();
            right.Clear();
        }
    }

    public Tape Track(Stem stem)
    {
        var (left, right) = tracks[stem];
        var tape = new Tape(left.Count);
        left.CopyTo(tape.Left);
        right.CopyTo(tape.Right);
        return tape;
    }

    public ISoundVoice Start(Sound sound, float volume, float pan)
    {
        // The sound manager begins one sound a frame, and has just done so.
        var request = VOXEMan.lstPlayInfo[^1];
        var stem = StemOf(request);
        Beginnings.Add(new Beginning(Seconds, request.rid, stem, request.waittime));
        voices.Add(new Voice(sound, volume, stem));
        return voices[^1];
    }

    public void Feed()
    {
        owed += Clock.RealDelta * Tape.Rate;
        int count = (int)owed;
        owed -= count;
        foreach (var (stem, (left, right)) in tracks)
        {
            float[] nearLeft = new float[count], nearRight = new float[count];
            foreach (var voice in voices.Where(voice => voice.Stem == stem))
                voice.Mix(nearLeft, nearRight);
            left.AddRange(nearLeft);
            right.AddRange(nearRight);
        }
        voices.RemoveAll(voice => voice.IsOver);
    }

    public void Pause(bool paused)
    {
    }

    static Stem StemOf(VOXEMan.PlayInfo request)
    {
        if (request.rid.Contains("bgm/"))
            return Stem.Music;
        bool isVoice = request.direct ? !VOXEMan.isSequencePlaySE(request.rid) : VOXEMan.entries[request.rid].m_Type == VOXEMan.soundType.VOICE;
        return isVoice ? Stem.Voices : Stem.Effects;
    }

    /// <summary>A sound on its way, brought to the rate of the recording as a sound card does it: by straight lines.</summary>
    sealed class Voice(Sound sound, float volume, Stem stem) : ISoundVoice
    {
        readonly SoundReader reader = sound.Read();
        readonly short[] block = new short[sound.Channels * 1024];
        readonly double step = (double)sound.Rate / Tape.Rate;
        float volume = volume;
        (float Left, float Right) before, next;
        int filled, at;
        double part = 1;

        public Stem Stem => stem;
        public bool IsOver { get; private set; }

        public void Mix(float[] left, float[] right)
        {
            for (int i = 0; i < left.Length; i++)
            {
                for (; part >= 1; part--)
                {
                    before = next;
                    if (!Read())
                        return;
                }
                left[i] += (before.Left + (next.Left - before.Left) * (float)part) * volume;
                right[i] += (before.Right + (next.Right - before.Right) * (float)part) * volume;
                part += step;
            }
        }

        public void Set(float volume, float pan) => this.volume = volume;

        public void Stop() => IsOver = true;

        bool Read()
        {
            if (IsOver)
                return false;
            if (at == filled)
            {
                filled = reader.Read(block);
                at = 0;
            }
            IsOver = filled == 0;
            if (IsOver)
                return false;
            next = (block[at * sound.Channels] / 32768f, block[(at + 1) * sound.Channels - 1] / 32768f);
            at++;
            return true;
        }
    }
}
