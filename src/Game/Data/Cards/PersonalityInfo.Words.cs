/*
 * Defines the rarities, elements and card types and translates them to and from the words, names
 * and sprites used elsewhere. ReadJson uses GetElement, ReadElements and GetRarityStr to turn
 * table values into fields, and the other methods go from an element to text.
 */
namespace GlassTide;

public partial class PersonalityInfo
{
    /// <summary>Tables count from 1. The values from <see cref="NE"/> on are the enemies' cards.</summary>
    public enum Rarity { NONE = -1, N, N2, R, R2, SR, SR2, UR, LR, SP = 99, NE, N2E, RE, R2E, SRE, SR2E, URE, LRE }

    /// <summary>
    /// Count follows the last real element and equals 6, None included. StopChanging stands apart
    /// from that range.
    /// </summary>
    public enum Element { None, Magic, Military, Spirit, Light, Darkness, Count, StopChanging = 100 }

    /// <summary>Expup, Speedup and Skilup are point cards.</summary>
    public enum PersonaType { None, Normal, CAD, Expup, Speedup, Skilup, LimitBreak, Count }

    static readonly Words<Element> Elements = new(Element.Magic,
        ("none", Element.None), ("magic", Element.Magic), ("military", Element.Military), ("spirit", Element.Spirit),
        ("light", Element.Light), ("darkness", Element.Darkness), ("stop", Element.StopChanging));

    public static Element GetElement(string? word) => Elements.Value(word);

    /// <summary>
    /// StopChanging can be read from the word "stop" but is not written back: it gives an empty
    /// text.
    /// </summary>
    public static string GetElementStr(Element element) => element == Element.StopChanging ? "" : Elements.Word(element);

    /// <summary>
    /// Keeps the order of the words. A text without words gives null, not an empty array.
    /// </summary>
    public static Element[]? ReadElements(string? text) =>
        WordList.Split(text) is { Length: > 0 } words ? [.. words.Select(GetElement)] : null;

    /// <summary>
    /// None has an empty name, while Count and StopChanging have null, so the two results differ.
    /// </summary>
    public static string? GetElementNameText(Element element) => element switch
    {
        Element.None => "",
        Element.Magic => "魔法",
        Element.Military => "武装",
        Element.Spirit => "精神",
        Element.Light => "光",
        Element.Darkness => "闇",
        _ => null,
    };

    /// <summary>
    /// The sprite numbers do not follow the enum: Spirit is 02 and Military 03, so they cannot be
    /// computed from the element's value.
    /// </summary>
    public static string GetCardElementSpriteName(Element element) => element switch
    {
        Element.Magic => "attribute01",
        Element.Spirit => "attribute02",
        Element.Military => "attribute03",
        Element.Light => "attribute04",
        Element.Darkness => "attribute05",
        _ => "",
    };

    /// <summary>
    /// Enemy rarities and the second steps share the letters of their base, so SR2E gives "SR".
    /// NONE and all forms of N end in the default.
    /// </summary>
    public static string GetRarityStr(Rarity rarity) => rarity switch
    {
        Rarity.R or Rarity.R2 or Rarity.RE or Rarity.R2E => "R",
        Rarity.SR or Rarity.SR2 or Rarity.SRE or Rarity.SR2E => "SR",
        Rarity.UR or Rarity.URE => "UR",
        Rarity.LR or Rarity.LRE => "LR",
        Rarity.SP => "SP",
        _ => "N",
    };
}
