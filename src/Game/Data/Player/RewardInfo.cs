namespace GlassTide;

/// <summary>One thing that a reply gives to the player.</summary>
public partial class RewardInfo
{
    public Type m_type;

    /// <summary>The word itself: it distinguishes main cards from sub cards, which are one type.</summary>
    public string m_typeStr = "";

    /// <summary>Id of the item, card or character.</summary>
    public string m_name = "";

    public string m_viewStr = "";
    public int m_count;

    /// <summary>A <see cref="DropStatus"/>.</summary>
    public int m_dropStatus;

    public string m_dropType = "";

    /// <summary>Not 0: the player never had one before.</summary>
    public int m_isNew;

    public bool m_autoComposite;
    public AutoActioin m_autoAction;
    public string m_extStr = "", m_pointRewardId = "", m_pointRewardItemId = "";

    /// <summary>How many of it came as a bonus.</summary>
    public int m_additional;

    public bool m_advantage;

    /// <summary>Cards only.</summary>
    public CardAdditionalInfo? m_cardAdditionalInfo;

    public enum Type { Item, Chara, Card, UserExp, CharaExp, CardExp, DereP, CP, Unknown = 100 }

    public enum DropStatus { Get, ToPresentBox, CannotGetFromPresentBox }

    /// <summary>What the server did at once with a card that was won.</summary>
    public enum AutoActioin { None, Composite, Sale, PointExchange, ItemExchange }

    static readonly Words<Type> Types = new(Type.Unknown,
        ("item", Type.Item), ("chara", Type.Chara), ("persona", Type.Card), ("subpersona", Type.Card), ("user_exp", Type.UserExp),
        ("chara_exp", Type.CharaExp), ("persona_exp", Type.CardExp), ("dp", Type.DereP), ("cp", Type.CP));

    public static Type GetType(string? word) => Types.Value(word);

    /// <summary>All "rewards" of a reply, with null in the place of each that names no type; null if it has none.</summary>
    public static List<RewardInfo?>? GetList(Json? reply) => ReadPlaces(reply?["rewards"], ReadJson);

    public static RewardInfo? ReadJson(Json? json)
    {
        string type = Text("reward_type");
        return type == "" ? null : new()
        {
            m_type = GetType(type), m_typeStr = type, m_name = Text("name"), m_viewStr = Text("viewstr"), m_count = Int("count"),
            m_dropStatus = Int("drop_status"), m_dropType = Text("drop_type"), m_isNew = Int("is_new"),
            m_autoComposite = JsonUtil.GetBoolean(json, "auto_composite"), m_autoAction = (AutoActioin)Int("auto_action"),
            m_extStr = Text("extstr"), m_pointRewardId = Text("mst_point_reward_id"), m_pointRewardItemId = Text("point_mst_item_id"),
            m_additional = Int("additional_count"), m_advantage = Text("bonus_type") == "advantage",
            m_cardAdditionalInfo = GetType(type) == Type.Card ? new(json) : null,
        };

        string Text(string key) => JsonUtil.GetString(json, key, "");
        int Int(string key) => JsonUtil.GetInt(json, key);
    }

    public bool IsCard() => m_type == Type.Card;

    public bool IsCp() => m_type == Type.CP;

    public bool IsItem() => m_type == Type.Item;

    public bool IsTypePointReward() => m_dropType == "point_reward";

    /// <summary>Others count places in these lists, so what cannot be read keeps its own. Objects are read as their values.</summary>
    internal static List<T?>? ReadPlaces<T>(Json? value, Func<Json, T?> read) where T : class =>
        value is { Kind: JsonKind.Array or JsonKind.Object } ? [.. value.Items.Select(read)] : null;
}
