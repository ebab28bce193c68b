namespace GlassTide.Server;

/// <summary>Clothes that came with a card.</summary>
static class Outfits
{
    /// <summary>Names the costumes that nobody has put on yet. The guide tells of each once.</summary>
    [Amends("mainmenu")]
    static void TellAtHome(Json asked, Json reply)
    {
        var worn = reply.List("charas").SelectMany(chara => chara.List("boosters").Prepend(chara)).Select(KindOf);
        reply["new_outfits"] = reply.List("personas").Select(KindOf).Except(worn).Select(ParamWatcher.GetFurtherCostume).OfType<MstCostume>()
            .Select(costume => (Json)costume.mst_costume_id).ToJson();
    }

    static string KindOf(Json card) => card.GetText("mst_persona_id");
}
