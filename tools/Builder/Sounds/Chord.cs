using System.Xml.Linq;

namespace GlassTide.Builder;

/// <summary>A chord by its everyday name: "Dmaj9", "F#m7b5", "A/C#".</summary>
/// <param name="Root">0 is C.</param>
/// <param name="Tones">Half tones above the root; the first ones are the ones that must sound.</param>
sealed record Chord(string Name, int Root, int Bass, int[] Tones)
{
    /// <summary>Tones in the order of their weight: thirds and sevenths tell a chord, fifths can go.</summary>
    static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [4, 0, 7], ["m"] = [3, 0, 7], ["5"] = [7, 0], ["dim"] = [3, 6, 0], ["aug"] = [4, 8, 0],
        ["sus4"] = [5, 0, 7], ["sus2"] = [2, 0, 7], ["add9"] = [4, 2, 7, 0], ["madd9"] = [3, 2, 7, 0],
        ["6"] = [4, 9, 7, 0], ["m6"] = [3, 9, 7, 0], ["69"] = [4, 9, 2, 7],
        ["7"] = [4, 10, 0, 7], ["maj7"] = [4, 11, 7, 0], ["m7"] = [3, 10, 7, 0], ["mmaj7"] = [3, 11, 7, 0],
        ["7sus4"] = [5, 10, 7, 0], ["dim7"] = [3, 6, 9, 0], ["m7b5"] = [3, 10, 6, 0],
        ["9"] = [4, 10, 2, 7], ["maj9"] = [4, 11, 2, 7], ["m9"] = [3, 10, 2, 7], ["9sus4"] = [5, 10, 2, 7],
        ["7b9"] = [4, 10, 1, 7], ["7#5"] = [4, 10, 8, 0], ["13"] = [4, 10, 9, 2], ["13sus4"] = [5, 10, 9, 2],
        ["m11"] = [3, 10, 5, 2], ["maj7#11"] = [4, 11, 6, 2], ["maj13"] = [4, 11, 9, 2],
    };

    public static Chord Read(string name, XElement element)
    {
        int slash = name.IndexOf('/');
        string upper = slash < 0 ? name : name[..slash];
        int letters = upper.Length > 1 && upper[1] is '#' or 'b' ? 2 : 1;
        if (!Kinds.TryGetValue(upper[letters..], out int[]? tones))
            throw Words.Fault(element, $"\"{name}\" is no chord that is known; kinds are {string.Join(' ', Kinds.Keys)}");
        int root = Key(upper[..letters]);
        return new Chord(name, root, slash < 0 ? root : Key(name[(slash + 1)..]), tones);

        int Key(string letter) => Words.Key(char.ToLowerInvariant(letter[0]) + letter[1..] + "4", element) % 12;
    }

    public bool Has(int key) => Tones.Any(tone => (key - Root - tone) % 12 == 0);

    public Chord Without(int key) =>
        Has(key) && Tones.Length > 3 ? this with { Tones = [.. Tones.Where(tone => (key - Root - tone) % 12 != 0)] } : this;

    /// <summary>The tone that a bass takes beside this one: the fifth, or what stands for it above another bass than the root.</summary>
    public int Fifth(int bass) => Enumerable.Range(bass + 5, 6).First(Has);

    /// <summary>
    /// The keys that sound it between two others: as near as possible to those of the chord before, so that every voice
    /// walks in small steps.
    /// </summary>
    public int[] Place(int count, int low, int high, int[]? before)
    {
        int[] best = [];
        double least = double.MaxValue;
        Choose(0, []);
        return best;

        void Choose(int tone, int[] keys)
        {
            if (tone == count)
            {
                int[] sorted = [.. keys.Order()];
                double cost = Cost(sorted);
                if (cost < least)
                    (least, best) = (cost, sorted);
                return;
            }
            int first = low + ((Root + Tones[tone % Tones.Length] - low) % 12 + 12) % 12;
            bool free = false;
            for (int key = first; key <= high; key += 12)
                if (!keys.Contains(key))
                {
                    free = true;
                    Choose(tone + 1, [.. keys, key]);
                }
            if (!free)
                Choose(tone + 1, keys);
        }

        double Cost(int[] keys)
        {
            double cost = Math.Abs(keys.Average() - (low + high) / 2.0) * 0.3;
            for (int i = 1; i < keys.Length; i++)
            {
                int gap = keys[i] - keys[i - 1];
                // A root just above its own seventh bites, also an octave further.
                if (keys.Any(key => key < keys[i] && (keys[i] - key) % 12 == 1))
                    cost += 3;
                // Close low tones growl, wide gaps tear the chord apart, half tones on top hurt.
                cost += gap < 3 && keys[i - 1] < 55 ? 6 : gap == 1 ? i == keys.Length - 1 ? 5 : 1.5 : gap > 9 ? gap - 9 : 0;
            }
            if (before != null && before.Length == keys.Length)
                for (int i = 0; i < keys.Length; i++)
                    cost += Math.Abs(keys[i] - before[i]);
            return cost;
        }
    }
}
