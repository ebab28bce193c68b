using System.Runtime.CompilerServices;

namespace GlassTide;

/// <summary>
/// A short list of fighters as a value. The AI sorts and filters fighters in every frame while it waits for a teammate; with this it
/// allocates nothing, as long as the tests that it is given are static. What a test needs is passed as an argument.
/// </summary>
public struct FighterList
{
    /// <summary>More than both sides of any formation.</summary>
    const int Capacity = 16;

    Slots slots;

    [InlineArray(Capacity)]
    struct Slots
    {
        CharCtrl2 first;
    }

    public FighterList(params ReadOnlySpan<CharCtrl2> fighters)
    {
        fighters.CopyTo(slots);
        Count = fighters.Length;
    }

    public int Count { readonly get; private set; }

    public readonly bool IsEmpty => Count == 0;

    public readonly CharCtrl2 this[int index] => slots[index];

    public static implicit operator FighterList(CharCtrl2[] fighters) => new(fighters);

    public void Add(CharCtrl2 cc) => slots[Count++] = cc;

    public readonly Enumerator GetEnumerator() => new(this);

    public readonly FighterList Concat(in FighterList others)
    {
        var both = this;
        foreach (var cc in others)
            both.Add(cc);
        return both;
    }

    public readonly FighterList Where<T>(T argument, Func<CharCtrl2, T, bool> test)
    {
        var kept = new FighterList();
        for (int i = 0; i < Count; i++)
            if (test(slots[i], argument))
                kept.Add(slots[i]);
        return kept;
    }

    public readonly FighterList Where(Func<CharCtrl2, bool> test) => Where(test, static (cc, test) => test(cc));

    public readonly FighterList Except(Func<CharCtrl2, bool> test) => Where(test, static (cc, test) => !test(cc));

    public readonly FighterList Without(CharCtrl2 one) => Where(one, static (cc, one) => cc != one);

    public readonly bool Any(Func<CharCtrl2, bool> test) => !Where(test).IsEmpty;

    public readonly CharCtrl2? First() => IsEmpty ? null : slots[0];

    public readonly CharCtrl2? Last() => IsEmpty ? null : slots[Count - 1];

    public readonly CharCtrl2? Random() => IsEmpty ? null : slots[Chance.Range(0, Count)];

    /// <summary>The first of those with the highest key.</summary>
    public readonly CharCtrl2? MaxBy(Func<CharCtrl2, double> key) => SortedBy(key, descending: true).First();

    /// <summary>The first of those with the lowest key.</summary>
    public readonly CharCtrl2? MinBy(Func<CharCtrl2, double> key) => SortedBy(key).First();

    /// <summary>Fighters with equal keys keep their order.</summary>
    public readonly FighterList SortedBy(Func<CharCtrl2, double> key, bool descending = false)
    {
        var sorted = this;
        int sign = descending ? -1 : 1;
        for (int i = 1; i < Count; i++)
            for (int j = i; j > 0 && sign * key(sorted[j]) < sign * key(sorted[j - 1]); j--)
                (sorted.slots[j], sorted.slots[j - 1]) = (sorted.slots[j - 1], sorted.slots[j]);
        return sorted;
    }

    public readonly int IndexOf(CharCtrl2 cc)
    {
        for (int i = 0; i < Count; i++)
            if (slots[i] == cc)
                return i;
        return -1;
    }

    public struct Enumerator(FighterList list)
    {
        int index = -1;

        public readonly CharCtrl2 Current => list[index];

        public bool MoveNext() => ++index < list.Count;
    }
}
