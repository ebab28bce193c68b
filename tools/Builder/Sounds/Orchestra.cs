/*
 * Builds one instrument for each child element of a file, its class chosen by the element's name,
 * and hands them out by name. The constructor fills the table; afterwards it is only read.
 */
using System.Xml.Linq;

namespace GlassTide.Builder;

/// <summary>All instruments of content/sounds/instruments.xml, by name.</summary>
sealed class Orchestra
{
    readonly Dictionary<string, Instrument> instruments = [];

    public Orchestra(string file)
    {
        foreach (var element in Words.Load(file).Elements())
        {
            Instrument instrument = element.Name.LocalName switch
            {
                "glass" => new Glass(),
                "struck" => new Struck(),
                "string" => new Strung(),
                "ensemble" => new Ensemble(),
                "pipe" => new Pipe(),
                "drum" => new Drum(),
                "air" => new Air(),
                _ => throw Words.Fault(element, $"\"{element.Name}\" is no kind of instrument; they are glass struck string ensemble pipe drum air"),
            };
            // Of two instruments with the same name the later one stays.
            instruments[Words.Fill(instrument, element).Name] = instrument;
        }
    }

    /// <summary>
    /// The element that asks is no part of the key: it only tells the error where the unknown name
    /// was written.
    /// </summary>
    public Instrument this[string name, XElement asking] =>
        instruments.GetValueOrDefault(name) ?? throw Words.Fault(asking, $"there is no instrument \"{name}\"{Hint.Nearest(name, instruments.Keys)}");
}
