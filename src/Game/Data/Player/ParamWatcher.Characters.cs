namespace GlassTide;

// Characters by id: their rows and names, and the costume, model and animators that show them.
public partial class ParamWatcher
{
    public static MstChara? GetMstChara(string? cid) => mst_chara_array[cid] ?? mst_enemy_array[cid];

    /// <summary>A character or enemy at a level. An empty growth type means its own.</summary>
    public static CharaInfo? CulcCharaParam(string? cid, int lv, string? growType) =>
        GetMstChara(cid) is { } row ? CharaInfo.ApplyLevel(CharaInfo.ReadMaster(row), lv, growType) : null;

    public static bool CheckCID(string? cid) => mst_subchara_array.ContainsKey(cid) || GetMstChara(cid) != null;

    public static string GetName(string? cid) =>
        mst_chara_array[cid]?.name ?? mst_subchara_array[cid]?.name ?? mst_enemy_array[cid]?.name ?? "";

    public static string GetShortName(string? cid) =>
        mst_chara_array[cid]?.shortName ?? mst_subchara_array[cid]?.shortname ?? mst_enemy_array[cid]?.shortName ?? "";

    /// <summary>Place in lists. Enemies come before everyone, unknown ids get -1.</summary>
    public static int GetCharaNumber(string? cid) =>
        (int?)(mst_chara_array[cid]?.number ?? mst_subchara_array[cid]?.number) ?? (mst_enemy_array.ContainsKey(cid) ? int.MinValue : -1);

    public static MstCostume? GetMstCostumeByPersona(string? personal) =>
        mst_costume_array[mst_persona_array[personal]?.mst_costume_id ?? mst_enemy_persona_array[personal]?.mst_costume_id];

    public static MstCostume? GetCostumeSetFromPersonalID(string? personal) => GetMstCostumeByPersona(personal);

    public static MstCostume? GetDefaultCostumeSet(string? cid) => GetMstCostumeByPersona(DefaultCard(cid));

    /// <summary>The card's costume, unless that is the one that its character has from the start.</summary>
    public static MstCostume? GetFurtherCostume(string? personal) =>
        GetMstCostumeByPersona(personal) is { } costume && costume != GetDefaultCostumeSet(costume.mst_chara_id) ? costume : null;

    /// <summary>What the character wears, decks left aside.</summary>
    public static MstCostume? GetCostumeSet(string? cid) => GetMstCostumeByPersona(WornCard(cid) ?? OwnCard(cid) ?? DefaultCard(cid));

    /// <summary>The costume of the card that this one transforms into.</summary>
    public static MstCostume? GetMetamorCostumeSetFromPersonalID(string? personal) =>
        GetMstCostumeByPersona(GetMetamor(personal)?.GetText("mst_persona_id"));

    /// <summary>What the character wears now: its booster costume, the card it fights with in the deck, or its own.</summary>
    public static void GetModelName(string? cid,
        out string? modelId, out string? animatorCtrl, out string? talkAnimatorCtrl, out string? blendShape, out string? modulateCol) =>
        Names(GetMstCostumeByPersona(WornCard(cid) ?? DeckCard(cid) ?? OwnCard(cid) ?? DefaultCard(cid)),
            out modelId, out animatorCtrl, out talkAnimatorCtrl, out blendShape, out modulateCol);

    public static void GetModelNameFromPersonalID(string? personal,
        out string? modelId, out string? animatorCtrl, out string? talkAnimatorCtrl, out string? blendShape, out string? modulateCol) =>
        Names(GetMstCostumeByPersona(personal), out modelId, out animatorCtrl, out talkAnimatorCtrl, out blendShape, out modulateCol);

    public static void GetDefaultModelName(string? cid,
        out string? modelId, out string? animatorCtrl, out string? talkAnimatorCtrl, out string? blendShape, out string? modulateCol) =>
        Names(GetDefaultCostumeSet(cid), out modelId, out animatorCtrl, out talkAnimatorCtrl, out blendShape, out modulateCol);

    /// <summary>A costume by its kind, such as that of a story scene.</summary>
    public static void GetCosModelName(string? cid, string? costype,
        out string? modelId, out string? animatorCtrl, out string? talkAnimatorCtrl, out string? blendShape, out string? modulateCol) =>
        Names((string.IsNullOrEmpty(costype) ? null : mst_costume_array[$"cs_{cid}_{costype}"]) ?? GetDefaultCostumeSet(cid),
            out modelId, out animatorCtrl, out talkAnimatorCtrl, out blendShape, out modulateCol);

    static void Names(MstCostume? costume,
        out string? modelId, out string? animatorCtrl, out string? talkAnimatorCtrl, out string? blendShape, out string? modulateCol) =>
        (modelId, animatorCtrl, talkAnimatorCtrl, blendShape, modulateCol) = costume == null ? (null, null, null, null, null)
            : (costume.model_id, $"{costume.anime_ctrl}", costume.anime_talk_ctrl, costume.anime_shape_ctrl, "");

    static string? WornCard(string? cid) => Filled(BoosterDeck.GetCostumePersonaId(cid));

    static string? DeckCard(string? cid) => player?.GetObject("deck")?.GetArray("charas")?.Items
        .Where(chara => chara.GetText("mst_chara_id") == cid)
        .Select(chara => Filled(chara.GetText("mst_persona_id"))).FirstOrDefault(card => card != null);

    static string? OwnCard(string? cid) => cid == null ? null : Filled(charas?[cid]?.GetText("mst_persona_id"));

    static string? DefaultCard(string? cid) => mst_enemy_array[cid]?.mst_enemy_persona_id ?? mst_chara_array[cid]?.mst_persona_id;

    static string? Filled(string? text) => text == "" ? null : text;
}
