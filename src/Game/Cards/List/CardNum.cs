using System.Globalization;

namespace GlassTide;

/// <summary>One value on a <see cref="Card"/>: a number and, for the speed, a row of bars.</summary>
public class CardNum : Component
{
    /// <summary>The highest speeds that have the blue and the golden bar.</summary>
    public const int m_sprite1barErementMax = 7, m_sprite2barErementMax = 8;

    public Label? m_degittext;
    public Sprite[] m_barErements = [];

    /// <summary>The sprite of all bars of that speed; empty above <see cref="m_sprite2barErementMax"/>.</summary>
    public static string GetBarErementBySpeed(int spd) =>
        spd <= m_sprite1barErementMax ? "speed_parts" : spd <= m_sprite2barErementMax ? "speed_parts2" : "";

    public void Init(string? spritename, int num)
    {
        m_degittext?.Text = num.ToString(CultureInfo.InvariantCulture);
        ShowBars(m_barErements, num);
    }

    /// <summary>Lights one bar for each level of speed.</summary>
    public static void ShowBars(Sprite[] bars, int speed)
    {
        // The rarest cards grow faster than the last bound: their bars stay golden instead of vanishing.
        string picture = GetBarErementBySpeed(Math.Min(speed, m_sprite2barErementMax));
        for (int i = 0; i < bars.Length; i++)
        {
            bars[i].Enabled = i < speed;
            bars[i].Picture = picture;
        }
    }
}
