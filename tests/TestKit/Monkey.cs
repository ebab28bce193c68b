using System.Globalization;
using System.Numerics;

namespace GlassTide.Tests;

/// <summary>
/// The impatient player on a bad machine: taps and double-taps whatever is there and whatever is not, drags, presses the back key and
/// switches windows, at any frame, and some frames are long. The same seed does the same. In Monkey.Explore.cs it is curious instead.
/// OTHER_MONKEY=100 is added to every seed: it lets other monkeys into all tests that have one.
/// </summary>
/// <param name="frame">One frame of that many seconds.</param>
public sealed partial class Monkey(int seed, Action<double> frame)
{
    const int Remembered = 14;

    static readonly int Other = int.TryParse(Environment.GetEnvironmentVariable("OTHER_MONKEY"), CultureInfo.InvariantCulture, out int value) ? value : 0;

    readonly Random dice = new(seed + Other);
    readonly Queue<string> deeds = [];

    /// <summary>What it hits by accident only, such as the way out of the program.</summary>
    public Predicate<SceneObject> Spares { get; init; } = static _ => false;

    /// <summary>Whether it has got to a place that has a monkey of its own: there it stops.</summary>
    public Func<bool> HasLeft { get; init; } = static () => false;

    /// <summary>The seconds of an ordinary frame.</summary>
    public double FrameLength { get; set; } = 1 / 60.0;

    /// <summary>What it did last, for a failed test to tell.</summary>
    public string Diary => string.Join("\n", deeds);

    bool IsOver => World.HasQuit || HasLeft();

    /// <summary>Ends early with the program. The window has the focus afterwards.</summary>
    public void Rage(double seconds)
    {
        for (double end = Clock.RealNow + seconds; Clock.RealNow < end && !IsOver;)
        {
            Act();
            Step(dice.Next(4) == 0 ? dice.Next(45) : dice.Next(4));
        }
    }

    /// <summary>A calm player takes over and must get out in that time: by a button of these names where there is one, else by the back key.</summary>
    public void LeadOut(Func<bool> isOut, double seconds = 25, params string[] onwards)
    {
        // Sooner, a press of the back key passes for a slip.
        const double pause = .6;
        var player = new Player(() => frame(FrameLength));
        double end = Clock.RealNow + seconds;
        player.Wait(pause);
        while (!isOut())
        {
            if (Clock.RealNow >= end)
                throw new PlayFault($"No way out. To touch: {string.Join(", ", Player.Touchable().Select(thing => thing.Name))}\n{Diary}");
            // Of several answers one may lead back to the question.
            if (Player.Touchable().FindAll(thing => onwards.Contains(thing.Name)) is { Count: > 0 } buttons)
                player.Tap(buttons[dice.Next(buttons.Count)]);
            else
                player.Press(Key.Escape);
            player.Wait(pause);
        }
    }

    void Act()
    {
        var point = Aim();
        switch (dice.Next(20))
        {
            case < 10:
                Tap(point);
                break;
            case < 12:
                Tap(point);
                Step(dice.Next(8));
                Tap(point);
                break;
            case < 14:
                Hold(point, () =>
                {
                    Step(dice.Next(40));
                    Input.PushMove(point = dice.Next(2) == 0 ? point : Aim());
                    Step(1);
                });
                Input.PushUp(point);
                break;
            case < 17:
                Escape();
                break;
            case 17:
                Hold(point, Escape);
                Input.PushUp(point);
                break;
            case 18:
                Wheel(point, dice.Next(-5, 6));
                break;
            default:
                Hold(point, LookAway);
                break;
        }
    }

    /// <summary>Mostly at something that can be touched now.</summary>
    Vector2 Aim() => dice.Next(4) > 0 && Player.Touchable().FindAll(thing => !Spares(thing)) is { Count: > 0 } things
        ? Player.PlaceOf(things[dice.Next(things.Count)])
        : Anywhere();

    Vector2 Anywhere() => new(dice.Next(-20, Screen.Width + 20), dice.Next(-20, Screen.Height + 20));

    void Wheel(Vector2 point, int notches)
    {
        Note("turns the wheel");
        Input.PushMove(point);
        Input.PushWheel(notches);
    }

    public void Tap(Vector2 point)
    {
        Hold(point, static () => { });
        Input.PushUp(point);
    }

    void Hold(Vector2 point, Action meanwhile)
    {
        Note($"presses {Pointer.Topmost(point)?.Owner.Path ?? "nothing"} at {point.X:0},{point.Y:0}");
        Input.PushMove(point);
        Input.PushDown(point);
        Step(dice.Next(4));
        meanwhile();
    }

    public void Escape()
    {
        Note("presses the back key");
        Input.PushKey(Key.Escape, true);
        Step(dice.Next(3));
        Input.PushKey(Key.Escape, false);
    }

    void LookAway()
    {
        Note("switches windows");
        Input.PushFocus(false);
        Step(dice.Next(60));
        Input.PushFocus(true);
    }

    void Step(int frames)
    {
        for (int i = 0; i < frames && !IsOver; i++)
            frame(dice.Next(100) == 0 ? dice.NextDouble() : FrameLength);
    }

    void Note(string deed)
    {
        deeds.Enqueue($"frame {Clock.Frame}, {Clock.RealNow:0.00} s, {Scenes.Active.Name}: {deed}");
        if (deeds.Count > Remembered)
            deeds.Dequeue();
    }
}
