namespace GlassTide;

// The two objects that the page asks for with "getBattleData" and "getBattleResult".
public partial class ADVBattle
{
    /// <summary>The quest with the rows of all its cards and magics; null until the first <see cref="SetData"/>.</summary>
    [NotAuthored] public Json? btldat;

    /// <summary>The reply to the battle's result, with levels and names added.</summary>
    [NotAuthored] public Json? btlresultdat;

    [NotAuthored] public bool inPVP;

    /// <param name="jo">A copy of the quest object; it is changed and kept.</param>
    public void SetData(Json jo)
    {
        ParamWatcher.SetData(jo);
        BattlePageData.AddTables(jo);
        BattlePageData.SetData_AddParam(jo);
        jo["event"] = BattleInfo2.s_inst ? BattleInfo2.s_inst.GetEventCondition() : null;
        btldat = jo;
        inPVP = jo.GetObject("stage")?.GetText("type") == "pvp";
        MakeFlipCamera();
    }

    public void SetResultData(Json? jo)
    {
        if (jo != null)
            BattlePageData.SetData_AddParam(jo);
        btlresultdat = jo;
    }

    /// <summary>In a quest with several decks, makes that stage's deck the current one, also in the live player state.</summary>
    public void UpdateDeck(int stg, bool multiDeck)
    {
        if (!multiDeck || btldat == null)
            return;
        btldat["deck"] = GetDeck(stg, multiDeck);
        ParamWatcher.SetData(btldat);
    }

    public Json? GetDeck(int stg, bool multiDeck)
    {
        var decks = multiDeck ? BattlePageData.Entries(btldat, "decks") : [];
        return decks.FirstOrDefault(deck => JsonUtil.GetInt(deck, "deck_num") == BattleInfo2.GetMultiDeckNo(stg)) ?? btldat?.GetObject("deck");
    }

    public Json? GetCharaArray(int stg, bool multiDeck) => GetDeck(stg, multiDeck)?.GetArray("charas");

    public Json? GetEnemyArray(int stg) =>
        BattlePageData.Entries(btldat?["stage"], "wave").FirstOrDefault(wave => JsonUtil.GetInt(wave, "id") == stg)?.GetArray("enemy");

    bool CmdFunc_SendBattleData() => Reply("data", btldat);

    bool CmdFunc_SendBtlResult() => Reply("data", btlresultdat);
}
