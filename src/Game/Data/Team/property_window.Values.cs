namespace GlassTide;

// What the window of a card's trait shows of an owned card: every card in TeamInfo has it.
public partial class property_window
{
    /// <summary>How often one effect of the trait may act in a battle, and how often it did.</summary>
    public record struct propertyLimitInfo(int Av, int Co);

    /// <summary>The level of a card's trait and the limits of its two effects.</summary>
    public record struct propertyInfo(int Lv, propertyLimitInfo Lm1, propertyLimitInfo Lm2);
}
