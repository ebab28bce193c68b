namespace GlassTide.Builder.Art;

public static class Outfits
{
    public static readonly Dictionary<string, Func<Colours, Outfit>> All = new()
    {
        ["sailor"] = k => new Sailor(k),
        ["apron"] = k => new Apron(k),
        ["robe"] = k => new Robe(k),
        ["cape"] = k => new Cape(k),
        ["stage"] = k => new Stage(k),
        ["longcoat"] = k => new LongCoat(k),
        ["guard"] = k => new Guard(k),
        ["pockets"] = k => new Pockets(k),
        ["crossed"] = k => new Crossed(k),
        ["cardigan"] = k => new Cardigan(k),
    };
}
