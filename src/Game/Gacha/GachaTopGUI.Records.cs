using static GlassTide.RewardInfo;

namespace GlassTide;

// What the screen reads from the list reply and from the reply of a draw.
public partial class GachaTopGUI
{
    public class Gacha
    {
        public string m_gachaId = "", m_charaId = "", m_name = "";

        /// <summary>What a draw costs now, and what it costs normally.</summary>
        public string m_requireItemId = "", m_defaultRequireItemId = "";
        public int m_requireItemCount, m_defaultRequireItemCount;

        public string m_buttonText = "", m_seqName = "", m_startdate = "", m_enddate = "";

        /// <summary>Milliseconds, counted from the reply.</summary>
        public int m_feverRemain;

        public bool m_isFever;
        public int m_isSheet;
        public Json m_json = new();
        public Step? m_step;

        public bool IsDiscounted => m_requireItemId == m_defaultRequireItemId && m_requireItemCount < m_defaultRequireItemCount;

        public class Step
        {
            public StepBonus? m_curStep, m_nextStep;
            public int m_playCount;
        }

        public class StepBonus
        {
            /// <summary>Null without any.</summary>
            public RewardInfo[]? m_rewards;

            public string m_viewstr = "";
            public int m_step;
        }
    }

    /// <summary>A banner as the reply lists it.</summary>
    public class View
    {
        public string m_assetName = "", m_type = "", m_infoUrl = GachaBanner.InfoButton;
        public int m_order;
        public GachaBanner.Button[]? m_buttons;
        public bool m_enabled = true;
    }

    /// <summary>An entry of the ticket tab: the gacha, the ticket's row of the item master, and how many the player has.</summary>
    public record GachaTicket(Gacha gacha, Json jo, int count);

#pragma warning disable CS8981 // written small, like dropChara
    /// <summary>A drawn card.</summary>
    public class dropitem
#pragma warning restore CS8981
    {
        /// <summary>Its place among the reply's rewards.</summary>
        public int index;

        public string id = "";
        public PersonalityInfo.Rarity rea;
        public bool isNew, autoComposite, isSUB;
        public AutoActioin autoAction;
        public CardAdditionalInfo cardAdditionalInfo = new(null);
        public property_window.propertyInfo ti;
    }

    /// <summary>A drawn card that has brought a new character.</summary>
    public record dropChara(string id, CardAdditionalInfo cardAdditionalInfo);

    public static Gacha? ReadGachasGachaJson(Json? json)
    {
        if (json is not { Kind: JsonKind.Object })
            return null;
        int feverRemain = JsonUtil.GetInt(json, "fever_remain");
        return new Gacha
        {
            m_gachaId = json.GetText("mst_gacha_id"),
            m_charaId = json.GetText("mst_chara_id"),
            m_name = json.GetText("name"),
            m_requireItemId = json.GetText("require_item_id"),
            m_requireItemCount = JsonUtil.GetInt(json, "require_count"),
            m_defaultRequireItemId = json.GetText("normal_require_item_id"),
            m_defaultRequireItemCount = JsonUtil.GetInt(json, "normal_require_item_count"),
            m_buttonText = json.GetText("label"),
            m_seqName = json.GetText("seq_name"),
            m_startdate = json.GetText("startdate"),
            m_enddate = json.GetText("enddate"),
            m_feverRemain = feverRemain,
            m_isFever = feverRemain > 0,
            m_isSheet = JsonUtil.GetInt(json, "is_sheet_gacha"),
            m_json = json,
            m_step = json.GetObject("steps") is not { } steps ? null : new Gacha.Step
            {
                m_curStep = ReadGachaStepBonusJson(steps.GetObject("step")),
                m_nextStep = ReadGachaStepBonusJson(steps.GetObject("next_step")),
                m_playCount = JsonUtil.GetInt(steps, "gacha_count"),
            },
        };
    }

    public static Gacha.StepBonus? ReadGachaStepBonusJson(Json? json)
    {
        if (json == null)
            return null;
        RewardInfo[] rewards = [.. Entries(json, "rewards").Select(ReadJson).OfType<RewardInfo>()];
        return new() { m_rewards = rewards.Length > 0 ? rewards : null, m_viewstr = json.GetText("viewstr"), m_step = JsonUtil.GetInt(json, "steps") };
    }

    public static View? ReadGachasViewJson(Json? json) => json is not { Kind: JsonKind.Object } ? null : new View
    {
        m_assetName = json.GetText("assetname"),
        m_type = JsonUtil.GetString(json, "type", "none"),
        m_order = JsonUtil.GetInt(json, "order"),
        m_infoUrl = JsonUtil.GetString(json, "url", GachaBanner.InfoButton),
        m_buttons = json.GetArray("buttons")?.Items
            .Select(button => new GachaBanner.Button { m_gachaId = button.GetText("mst_gacha_id"), m_buttonName = button.GetText("resource") })
            .ToArray(),
    };

    /// <summary>The order of the reveal: the rarest last, and of equal cards the new one first.</summary>
    public static int SortByRarity(dropitem a, dropitem b)
    {
        if (a.rea != b.rea)
            return a.rea.CompareTo(b.rea);
        if (a.id != b.id)
            return string.CompareOrdinal(a.id, b.id);
        return a.isNew != b.isNew ? b.isNew.CompareTo(a.isNew) : a.index.CompareTo(b.index);
    }

    /// <summary>Null for a reward that is no card, or a card that the master does not know.</summary>
    static dropitem? ReadDrawnCard(Json entry, int index)
    {
        if (RewardInfo.GetType(entry.GetText("reward_type")) != RewardInfo.Type.Card || PersonalityInfo.Find(entry.GetText("name")) is not { } card)
            return null;
        var trait = entry.GetObject("tokusei");
        return new dropitem
        {
            index = index,
            id = entry.GetText("name"),
            rea = card.m_rarity,
            isSUB = card.m_isSUB,
            isNew = JsonUtil.GetInt(entry, "is_new") == 1,
            autoComposite = JsonUtil.GetBoolean(entry, "auto_composite"),
            autoAction = (AutoActioin)JsonUtil.GetInt(entry, "auto_action"),
            cardAdditionalInfo = new CardAdditionalInfo(entry),
            // The local draw gives the trait's level beside the card's other values.
            ti = new(JsonUtil.GetInt(trait ?? entry, "tokusei_lv"), Limit("tokusei1"), Limit("tokusei2")),
        };

        property_window.propertyLimitInfo Limit(string key) => new(JsonUtil.GetInt(trait, key + "_available"), JsonUtil.GetInt(trait, key + "_count"));
    }
}
