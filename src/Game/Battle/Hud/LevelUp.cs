namespace GlassTide;

/// <summary>Levels from experience by formula, without the level tables.</summary>
public static class LevelUp
{
    public const int s_userLvCap = 99, s_characterLvCap = 99, s_personalityLvCap = 99;

    /// <summary>Up to this level the experience follows a power curve; beyond it every level costs the same.</summary>
    const int CurveEnd = 60, ExpPerLateLevel = 100000;

    const double Power = 3.5, InversePower = 0.2857143;

    public static int CalcPlayerLevel(int exp) => CalcCharacterLevel(exp);

    public static int CalcCharacterLevel(int exp)
    {
        int curveEndExp = (int)(Math.Pow(CurveEnd, Power) + 1);
        int level = exp > curveEndExp ? (exp - curveEndExp) / ExpPerLateLevel + CurveEnd : (int)Math.Pow(Math.Max(0, exp - 1), InversePower);
        return Math.Min(level, s_characterLvCap);
    }
}
