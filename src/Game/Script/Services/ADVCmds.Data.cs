/*
 * Answers what a page asks about characters, the player, skills, tables, topics and friends.
 * RegisterData binds each keyword to a handler, which reads its arguments through Args, looks the
 * value up in ParamWatcher or asks a service, and sends it back with Reply under a key. A failed
 * lookup ends in Refuse for some keywords and in an answer without data for others, so the two
 * cases are worth checking before a handler changes. Asking for a character also sets
 * ADVCtrl.target.
 */
using System.Globalization;

namespace GlassTide;

// What a page may read of the player's state and of the tables.
public partial class ADVCmds
{
    /// <summary>The player as pages see him; the talk selection adds keys of its own.</summary>
    public static Json CmdFunc_SendPParam_SetData()
    {
        // Keys are added below, so this works on a copy; otherwise they would end up in the live
        // player. Without a player the page still gets an object with these keys.
        var data = ParamWatcher.player?.Copy() ?? new Json();
        data["FriendStatus"] = ParamWatcher.friendStatus;
        data["shiftSeconds"] = 0;
        data["story"] = ParamWatcher.story?.Copy();
        data["api_version"] = int.Parse(NetworkConfig.APIVersion, CultureInfo.InvariantCulture);
        return data;
    }

    public static bool CmdFunc_SendCParam()
    {
        if (Args.Name("cid") is not { } cid)
            return Refuse();
        var chara = ParamWatcher.charas?.GetObject(cid);
        // Asking for somebody is how a talk's page says whom it is about.
        if (chara != null)
            ADVCtrl.target = cid;
        // An unknown character is answered with null, not refused, and the former target stays.
        return Reply("data", chara);
    }

    public static bool CmdFunc_SendPParam() => Reply("data", CmdFunc_SendPParam_SetData());

    void RegisterData()
    {
        Keyword("getCharaParam", CmdFunc_SendCParam);
        Keyword("getPlayerParam", CmdFunc_SendPParam);
        Keyword("getPersona", CmdFunc_SendPersona);
        Keyword("getPersona2", CmdFunc_SendPersona);
        Keyword("getSkill", CmdFunc_SendMstSkill);
        Keyword("getMaster", CmdFunc_GetMasterData);
        Keyword("getTopic", CmdFunc_GetTopic);
        Keyword("getFriendComment", CmdFunc_GetFriend);
    }

    static bool CmdFunc_SendPersona()
    {
        if (ParamWatcher.GetPersonality(Args.Text("personaId")) is not { } row)
            return Refuse();
        Reply("data", row);
        if (PersonalityInfo.ReadJson(row) is not { } card)
            return true;
        // The row has already been sent, so a slot without a known magic only lacks its text. A
        // missing level counts as 1.
        foreach (var (key, slot) in new[] { ("text_n", card.m_normalMagic), ("text_s", card.m_specialMagic), ("text_p", card.m_synchroMagic) })
            if (MagicInfo.Find(slot?.m_id) is { } magic)
                Reply(key, PersonalityInfo.GetMagicTextWithCalcPower(magic, slot, Args.Int("personaLv") ?? 1));
        return true;
    }

    static bool CmdFunc_SendMstSkill()
    {
        string? sid = Args.Text("sid");
        if (ParamWatcher.mst_skill_array.GetJsonObject(sid) is not { } row)
            return Refuse();
        Reply("data", row);
        return Reply("text", PersonalityInfo.GetCardSkilFomatedText(sid, Args.Int("slv") ?? 1).Replace(PersonalityInfo.s_replaceMetaString, ""));
    }

    static bool CmdFunc_GetMasterData()
    {
        if (!jsonCmd.Has("name"))
            return Refuse();
        // Each name known to StateNamed gets a reply of its own; unknown or unloaded ones are
        // passed over without refusing the rest.
        foreach (string name in Args.Texts("name"))
            if (StateNamed(name) is { } state)
                Reply(name, state.Copy());
        return true;
    }

    /// <summary>
    /// The list of what getMaster may hand out. Empty settings count as not loaded.
    /// </summary>
    static Json? StateNamed(string name) => name switch
    {
        "player" => ParamWatcher.player,
        "charas" => ParamWatcher.charas,
        "loginBonus" => ParamWatcher.loginBonus,
        "playerInfo" => ParamWatcher.playerInfo,
        "friendStatus" => ParamWatcher.friendStatus,
        "settings" => ParamWatcher.settings.Count > 0 ? ParamWatcher.settings : null,
        "story" => ParamWatcher.story,
        _ => null,
    };

    /// <summary>
    /// A failed call or a reply without a topic gives null; otherwise the page finds it one level
    /// down, under "topic" within "data".
    /// </summary>
    bool CmdFunc_GetTopic() => WaitForService(Service.topic(), (status, reply) =>
        Reply("data", status == 0 && reply?.GetObject("topic") is { } topic ? new Json { ["topic"] = topic } : null));

    static bool CmdFunc_GetFriend() => Reply("data", ParamWatcher.GetFriend(Args.Texts("exclude").ToHashSet()));
}
