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
        ["keeper"] = k => new Keeper(k),
        ["overalls"] = k => new Overalls(k),
        ["blazer"] = k => new Blazer(k),
        ["hanten"] = k => new Hanten(k),
        ["happi"] = k => new Happi(k),
        ["raincoat"] = k => new Raincoat(k),
        ["jersey"] = k => new Jersey(k),
        ["yukata"] = k => new Yukata(k),
    };
}
