namespace GlassTide;

/// <summary>The window that shows a card's trait.</summary>
public class property_window : Component
{
    /// <summary>How often one effect of the trait may act in a battle, and how often it did.</summary>
    public record struct propertyLimitInfo(int Av, int Co);

    /// <summary>The level of a card's trait and the limits of its two effects.</summary>
    public record struct propertyInfo(int Lv, propertyLimitInfo Lm1, propertyLimitInfo Lm2);
}
