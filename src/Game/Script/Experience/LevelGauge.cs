using System.Collections;
using System.Globalization;

namespace GlassTide;

/// <summary>What the experience meters share: where an amount of experience stands on a level curve, and how numbers are written.</summary>
/// <param name="Fill">0 to 1; 0 at the highest level.</param>
/// <param name="Rest">Experience that is missing to the next level.</param>
public readonly record struct LevelGauge(int Level, float Fill, double Rest)
{
    const int UsualMaxLevel = 60;

    public static int MaxPlayerLevel => JsonUtil.GetInt(ParamWatcher.settings, "max_player_lv", UsualMaxLevel);
    public static int MaxCharaLevel => JsonUtil.GetInt(ParamWatcher.settings, "max_chara_lv", UsualMaxLevel);

    /// <param name="level">The search starts here and only goes up.</param>
    public static LevelGauge OfPlayer(int level, double exp)
    {
        float fill = ParamWatcher.CulcFillAmountPlayer(ref level, exp, out double rest);
        return new(level, fill, rest);
    }

    /// <inheritdoc cref="OfPlayer"/>
    public static LevelGauge OfChara(int level, double exp)
    {
        float fill = ParamWatcher.CulcFillAmountChar(ref level, exp, out double rest);
        return new(level, fill, rest);
    }

    /// <summary>How far a count-up is, 0 to 1; one without a duration is over at once.</summary>
    public static float Progress(float elapsed, float duration) => elapsed < duration ? elapsed / duration : 1;

    /// <summary>A coroutine that shows a count-up: in each frame <paramref name="show"/> gets how far it is, 0 to 1.</summary>
    public static IEnumerator CountUp(float duration, Action<float> show)
    {
        float elapsed = 0;
        do
        {
            yield return null;
            elapsed += Clock.Delta;
            show(Progress(elapsed, duration));
        }
        while (elapsed < duration);
    }

    public static string Whole(double number, string format = "0") => Math.Floor(number).ToString(format, CultureInfo.InvariantCulture);
}
