using System.Numerics;

namespace GlassTide.Tests;

// The monkey's other mood: it lets the screen come to rest, then tries what it has not tried yet.
public sealed partial class Monkey
{
    const double GlanceSeconds = .2, LongPressSeconds = 1.1, Patience = 6;

    static readonly string[] Words = ["ナギ", "しおかぜ学園のみんなへ、ながいながいごあいさつです", "", " ", "<b>[ff0000]{0}%s\\\"", "123456789", "🐒"];

    public Curiosity Memory => field ??= new(dice);

    /// <summary>Tells screens apart that have buttons of the same name.</summary>
    public Func<string> Place { get; init; } = static () => Scenes.Active.Name;

    /// <summary>What a shared window is about: its buttons are new again with every topic.</summary>
    public Func<string> Topic { get; init; } = static () => "";

    /// <summary>Whether the game is visibly busy, so that looking around would be in vain.</summary>
    public Func<bool> IsBusy { get; init; } = static () => false;

    /// <summary>For things that time their presses themselves.</summary>
    public Predicate<SceneObject> TakesLongPress { get; init; } = static _ => false;

    /// <summary>Plays a move that needs more skill than tapping buttons. Returns false where there is none.</summary>
    public Func<bool> Skill { get; init; } = static () => false;

    /// <summary>Ends early with the program, or when <paramref name="isDone"/>.</summary>
    public void Explore(double seconds, Func<bool> isDone)
    {
        Memory.LoseTrack();
        for (double end = Clock.RealNow + seconds; Clock.RealNow < end && !World.HasQuit && !isDone();)
            if (!Skill())
                TrySomething(Memory);
    }

    /// <summary>Waits until the screen is at rest, then does what is newest to <paramref name="memory"/>.</summary>
    public void TrySomething(Curiosity memory)
    {
        var things = LookAround();
        string place = Place();
        List<(string Name, string Kind, Action Act)> deeds = [("back", "back", Escape), ("anywhere", "anywhere", () => Tap(Anywhere()))];
        foreach (var thing in things.Where(thing => !Spares(thing)))
        {
            string kind = KindOf(thing);
            deeds.Add((thing.Path, kind, () => Tap(Player.PlaceOf(thing))));
            if (TakesLongPress(thing))
                deeds.Add(($"hold {thing.Path}", $"other {kind}", () => LongPress(Player.PlaceOf(thing))));
            if (thing.Get<TextInput>())
                deeds.Add(($"type {thing.Path}", $"other {kind}", () => TypeInto(Player.PlaceOf(thing))));
        }
        foreach (var list in SceneObject.All<ScrollView>().Select(view => view.Owner))
            if (things.Find(thing => thing.IsBelow(list)) is { } cell)
                foreach (int notches in (int[])[-3, -6, 9])
                    deeds.Add(($"wheel {notches} {list.Path}", $"wheel {list.Path}", () => Wheel(Player.PlaceOf(cell), notches)));
        if (!World.HasQuit)
            deeds[memory.Choose(deeds.Select(deed => ($"{place}: {deed.Name}", deed.Kind)))].Act();
    }

    /// <summary>Things are alike if their paths differ only in digits, and all are alike that only swallow taps.</summary>
    string KindOf(SceneObject thing)
    {
        var area = thing.Get<TouchArea>()!;
        if (area is not Button && area is { Clicked: null, Pressed: null })
            return "inert";
        return Topic() + string.Concat(thing.Path.Where(letter => !char.IsAsciiDigit(letter)));
    }

    /// <summary>What can be touched, once nothing of it has moved for a moment.</summary>
    public List<SceneObject> LookAround()
    {
        List<SceneObject> things = [];
        List<Vector2> before = [];
        for (double end = Clock.RealNow + Patience; Clock.RealNow < end && !World.HasQuit;)
        {
            Wait(GlanceSeconds);
            things = IsBusy() ? [] : Player.Touchable();
            var places = things.ConvertAll(static thing => Vector2.Round(Player.PlaceOf(thing) / 8));
            if (places.Count > 0 && places.SequenceEqual(before))
                break;
            before = places;
        }
        return things;
    }

    public void Wait(double seconds)
    {
        for (double end = Clock.RealNow + seconds; Clock.RealNow < end && !World.HasQuit;)
            Step(1);
    }

    public void Flick(Vector2 from, Vector2 way)
    {
        const int Frames = 3;
        Hold(from, () =>
        {
            for (int i = 1; i <= Frames; i++)
            {
                Input.PushMove(from + way * i / Frames);
                Step(1);
            }
        });
        Input.PushUp(from + way);
    }

    void LongPress(Vector2 point)
    {
        Hold(point, () => Wait(LongPressSeconds));
        Input.PushUp(point);
    }

    void TypeInto(Vector2 point)
    {
        Tap(point);
        Step(2);
        string word = Words[dice.Next(Words.Length)];
        Note($"types \"{word}\"");
        Input.PushText(word);
    }
}
