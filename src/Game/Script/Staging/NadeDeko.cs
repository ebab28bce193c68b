using System.Numerics;

namespace GlassTide;

/// <summary>Distinguishes a stroke (なでなで) from a flick (デコピン), for one question. It is told what the pointer does, and shows nothing.</summary>
/// <param name="dekopin">Whether a flick counts.</param>
/// <param name="nadenade">Whether a stroke counts.</param>
/// <param name="longestFlick">Seconds. It may be longer than the shortest stroke: a stroke is known by its way.</param>
/// <param name="shortestStroke">Seconds.</param>
/// <param name="nade_dx">How far a stroke has to reach, across or along.</param>
/// <param name="interval">Least seconds between two effects along a stroke.</param>
public sealed class NadeDeko(bool dekopin, bool nadenade, float longestFlick, float shortestStroke, float nade_dx, float interval)
{
    (Vector2 Low, Vector2 High) touch_rect;
    float touch_time, nadeef_tc;

    /// <summary>Where the stroke's last effect was due.</summary>
    Vector2 nade_org;

    public enum Gesture { None, Flick, Stroke }

    /// <summary>The first gesture that counted; a stroke is known while the finger is still down.</summary>
    public Gesture nadedekoResult { get; private set; }

    /// <summary>Where the last press began.</summary>
    public Vector2 touch_org { get; private set; }

    public void Press(Vector2 point)
    {
        touch_org = point;
        nade_org = point;
        touch_rect = (point, point);
        touch_time = 0;
        nadeef_tc = 0;
    }

    /// <summary>A frame with the finger down. True if a stroke's effect is due at that point.</summary>
    public bool Hold(Vector2 point, float seconds, bool hasTouchedSomebody)
    {
        touch_time += seconds;
        nadeef_tc -= seconds;
        touch_rect = (Vector2.Min(touch_rect.Low, point), Vector2.Max(touch_rect.High, point));
        if (hasTouchedSomebody && CheckNadenade())
            nadedekoResult = Gesture.Stroke;
        if (nadedekoResult != Gesture.Stroke || nadeef_tc >= 0 || Reach(point - nade_org) <= nade_dx)
            return false;
        nadeef_tc = interval;
        nade_org = point;
        return true;
    }

    /// <summary>The finger is lifted. True if that was a flick.</summary>
    public bool Release(bool hasTouchedSomebody)
    {
        if (!hasTouchedSomebody || !CheckDekopin())
            return false;
        nadedekoResult = Gesture.Flick;
        return true;
    }

    bool CheckNadenade() => nadenade && touch_time >= shortestStroke && Reach(touch_rect.High - touch_rect.Low) >= nade_dx;

    bool CheckDekopin() => dekopin && touch_time <= longestFlick && nadedekoResult == Gesture.None;

    static float Reach(Vector2 way) => MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Y));
}
