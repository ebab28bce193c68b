namespace GlassTide;

/// <summary>A place in a ranking (template menus/trophy): a cup for the first three, a number for the others. Hidden until it has a place.</summary>
public class torophy_root : Component
{
    public const int Cups = 3;

    [NotAuthored] public Sprite? m_icon;

    /// <summary>How often the place was reached, which the owner writes; and the place as a number.</summary>
    [NotAuthored] public Label? m_icon_count, m_text;

    public void SetRank(int n)
    {
        Owner.Active = n >= 1;
        if (n < 1)
            return;
        bool hasCup = n <= Cups;
        m_icon?.Owner.Active = hasCup;
        m_text?.Owner.Active = !hasCup;
        if (hasCup)
            m_icon?.Picture = $"trophy{n}";
        else
            m_text?.Text = $"{n}位";
    }

    protected override void OnCreated()
    {
        var labels = Owner.GetAllBelow<Label>(inactiveToo: true);
        m_icon = Owner.GetBelow<Sprite>(inactiveToo: true);
        m_text = labels.FindLast(label => label.Owner.Name.Contains("bestrank"));
        m_icon_count = labels.FindLast(label => label.Owner.Name.Contains("level"));
        Owner.Active = false;
    }
}
