using System.Globalization;

namespace GlassTide;

/// <summary>One value on a <see cref="Card"/>.</summary>
public class CardNum : Component
{
    public Label? m_degittext;

    public void Init(int num) => m_degittext?.Text = num.ToString(CultureInfo.InvariantCulture);
}
