/*
 * Builds the Japanese description of a magic from its table data and a card level.
 * GetMagicTextWithCalcPower works out the power and hands it as text through GetMagicText to
 * GetMagicNewText, which calls MakeMagicNewText once or twice, for the main and the sub status.
 * MakeMagicNewText gets its figures from ValuesOf, puts target, kind, status scope and effect
 * together, lets a text of the tables replace the result, and may have a long line broken. No
 * state is kept between calls.
 */
using System.Globalization;

namespace GlassTide;

public partial class PersonalityInfo
{
    /// <summary>Stands for a line break in card texts.</summary>
    public const string s_replaceMetaString = "&br;";

    /// <summary>
    /// StatusScopesText both sorts by this word and cuts it out, so the element names in
    /// GetStatusScopeText have to contain exactly this spelling.
    /// </summary>
    const string Attribute = "属性";

    /// <summary>
    /// MakeMagicNewText searches these words for "全体" when it narrows a target, so rewording an
    /// entry can change that step too.
    /// </summary>
    static readonly Dictionary<string, string> ScopeTexts = new()
    {
        ["all"] = "敵味方全体",
        ["enemy"] = "敵単体",
        ["enemy_all"] = "敵全体",
        ["friend"] = "味方単体",
        ["friend_all"] = "味方全体",
        ["myself"] = "自身",
        ["friend_other"] = "自分以外味方単体",
        ["friend_other_all"] = "自分以外味方全体",
        ["enemy_element"] = "敵同属性全体",
        ["friend_element"] = "味方同属性全体",
        ["element"] = "敵味方同属性全体",
    };

    /// <summary>What a magic does at a card level, in words.</summary>
    public static string GetMagicTextWithCalcPower(MagicInfo mi, Magic? pimagic, int cardLv) =>
        GetMagicText(mi, $"{CalcMagicPowerForText(mi, pimagic, cardLv)}", pimagic, cardLv);

    /// <summary>
    /// Without a magic there is no ratio to scale by, and the power is 0.
    /// </summary>
    public static float CalcMagicPowerForTextF(MagicInfo mi, Magic? pimagic, int cardLv) =>
        pimagic == null ? 0 : mi.m_pow * pimagic.CalcAttackRatio(cardLv);

    /// <summary>
    /// The cast cuts the fraction off instead of rounding: 149.9 is shown as 149.
    /// </summary>
    public static int CalcMagicPowerForText(MagicInfo mi, Magic? pimagic, int cardLv) => (int)CalcMagicPowerForTextF(mi, pimagic, cardLv);

    /// <summary>What a magic of that power does, in words.</summary>
    public static string GetMagicText(MagicInfo mi, string magicAtk, Magic? pimagic, int cardLv) =>
        GetMagicNewText(mi, magicAtk, pimagic, cardLv);

    /// <summary>One line for each of the magic's two status effects.</summary>
    public static string GetMagicNewText(MagicInfo mi, string magicAtk, Magic? pimagic, int cardLv)
    {
        // The flag also goes into the first call as isSubState, so with two effects neither line
        // is broken again.
        bool hasSecond = mi.m_magic_sub_status.m_status != CharaInfo.Status.None;
        string text = MakeMagicNewText(mi, mi.m_magic_status, magicAtk, pimagic, cardLv, true, hasSecond);
        if (!hasSecond)
            return text;
        // The first line is closed with "。" unless it already ends in one, so the mark is not
        // doubled before the line break.
        return text + (text.EndsWith('。') ? "" : "。") + s_replaceMetaString
            + MakeMagicNewText(mi, mi.m_magic_sub_status, magicAtk, pimagic, cardLv, false, true);
    }

    /// <summary>
    /// One status effect in words. <paramref name="isType"/> tells the magic's kind too; <paramref name="isSubState"/> means that the
    /// text is one of two lines and must not be broken.
    /// </summary>
    public static string MakeMagicNewText(
        MagicInfo mi, MagicInfo.MagicStatus mstatus, string magicAtk, Magic? pimagic, int cardLv, bool isType, bool isSubState)
    {
        // This comes before the tables' own text is looked at, so a scope of "none" silences
        // m_text as well.
        if (mstatus.m_scopeStr == "none")
            return "";
        var status = mstatus.m_status;
        var values = ValuesOf(mi, mstatus, magicAtk, cardLv);
        // A transformation of 12.5 seconds starts the text as "変身(12.5秒)&br;＋". As that already
        // holds a line break, GetCardMagicReformedLongText leaves such a text alone.
        string text = values.Keeptime == "" ? "" : $"{metamorUpString}({values.Keeptime}秒){s_replaceMetaString}＋";
        string kind = "", separator = "";
        // Trance skips target and kind, so its text is just status scope, "の" and effect. For the
        // others, a recovery that also carries a status counts as "特殊", as does the second line of
        // a magic, where isType is false.
        if (status != CharaInfo.Status.Trance)
        {
            (kind, separator) = (isType, mi.m_type, status) switch
            {
                (true, MagicData.typeID.attack, _) => ("攻撃", "＋"),
                (true, MagicData.typeID.recover, CharaInfo.Status.None) => ("HP回復", "＋"),
                _ => ("特殊", "　"),
            };
            text += GetMagicScopeToJapanese(mstatus.m_scopeStr) + ":" + kind;
        }

        string effect = StatusText(status, values);
        if (effect != "")
        {
            string scope = StatusScopesText(mstatus.m_statusScope);
            // The status scope takes the place of "全体" in the target: "敵全体:特殊" with the scope "男性"
            // becomes "敵男性:特殊". Emptying scope then keeps it from being told a second time before
            // the effect. A target without "全体" goes the usual way below.
            if (status == CharaInfo.Status.NowHpSet && scope != "" && text.Contains("全体"))
            {
                text = text.Replace("全体", scope);
                scope = "";
            }
            if (scope != "")
                scope += status == CharaInfo.Status.Trance ? "の" : ":";
            text += separator + scope + effect;
        }
        // A text of the tables replaces all that was put together above, the transformation
        // included. Only kind and values live on, for the line break below.
        if (mstatus.m_text != "")
            text = MasterMagicText(mstatus, pimagic, values);
        // The break goes after the word in kind. A table text that lacks this word stays in one
        // line, however long it is.
        return isSubState || status == CharaInfo.Status.Poison ? text : GetCardMagicReformedLongText(text, kind, values);
    }

    /// <summary>
    /// Null and unknown scopes give an empty text, not an exception.
    /// </summary>
    public static string GetMagicScopeToJapanese(string? scope) => ScopeTexts.GetValueOrDefault(scope ?? "", "");

    /// <summary>
    /// A null scope or a type not listed gives an empty text, which StatusScopesText drops. CharaId
    /// is the one case that needs m_typeStr, as the id of the character to name.
    /// </summary>
    public static string GetStatusScopeText(CharaInfo.StatusScope? stscope) => stscope?.m_type switch
    {
        CharaInfo.StatusScope.Type.CharaId => CharaName(stscope.m_typeStr),
        CharaInfo.StatusScope.Type.Sex_Male => "男性",
        CharaInfo.StatusScope.Type.Sex_Female => "女性",
        CharaInfo.StatusScope.Type.Sex_None => "無生物",
        CharaInfo.StatusScope.Type.Element_None => "「無」属性",
        CharaInfo.StatusScope.Type.Element_Magic => "「魔」属性",
        CharaInfo.StatusScope.Type.Element_Military => "「武」属性",
        CharaInfo.StatusScope.Type.Element_Spirit => "「精」属性",
        CharaInfo.StatusScope.Type.Element_Light => "「光」属性",
        CharaInfo.StatusScope.Type.Element_Darkness => "「闇」属性",
        CharaInfo.StatusScope.Type.Chara_Human => "生物",
        CharaInfo.StatusScope.Type.Chara_UAV => "「UAV系」",
        CharaInfo.StatusScope.Type.Chara_VTank => "「戦車系」",
        CharaInfo.StatusScope.Type.Chara_Spirit => "「幽霊」",
        CharaInfo.StatusScope.Type.Chara_Monolith => "「モノリス系」",
        CharaInfo.StatusScope.Type.Chara_Captain => "キャプテン",
        _ => "",
    };

    /// <summary>For an attack the percent itself, for anything else that share of the magic's power.</summary>
    public static string SelectMagicPowerText(MagicData.typeID type, float percent, float attack) =>
        Number(type == MagicData.typeID.attack ? percent : percent * attack / 100);

    static string CharaName(string id) => ParamWatcher.GetMstChara(id) is not { } chara ? ""
        : chara.shortName != "" ? chara.shortName : chara.name;

    /// <summary>All scopes in a row. Elements share one word: 「魔」「光」属性.</summary>
    static string StatusScopesText(CharaInfo.StatusScope[]? scopes)
    {
        // Splits the words into elements (true) and others (false). A lookup returns an empty
        // sequence for a missing key, so neither group has to exist, and null scopes count as
        // none.
        var words = (scopes ?? []).Select(GetStatusScopeText).Where(word => word != "").ToLookup(word => word.Contains(Attribute));
        string elements = string.Concat(words[true]).Replace(Attribute, "");
        // Elements come last, whatever their place in the array: male, magic and light give
        // "男性,「魔」「光」属性".
        return string.Join(",", elements == "" ? words[false] : words[false].Append(elements + Attribute));
    }

    /// <summary>As many digits as a player can read: 60.000004 is 60.</summary>
    static string Number(float value) => value.ToString("G7", CultureInfo.InvariantCulture);
}
