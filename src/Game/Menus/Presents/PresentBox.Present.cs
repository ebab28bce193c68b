/*
 * Turns the server's list of presents into objects that are ready to show, and sums them up by
 * kind. ReadJsonPresents makes a Present of each entry, whose constructor copies the raw fields
 * and then lets Describe choose name, icon and tab from the reward's type. Later code only reads
 * these fields: IsInTab filters by the tab, and Summarise groups by item type or reward type.
 * Summarise adds the counts as long, so that many int counts cannot overflow the sum.
 */
using static GlassTide.PersonalityInfo.Rarity;
using static GlassTide.PresentBox.PresentBoxTabType;

namespace GlassTide;

// A present as the server lists it, with the name, icon and tab that follow from it.
public partial class PresentBox
{
    /// <summary>
    /// PBT_All is only something to filter by: Describe gives a present one of the card, item or
    /// other tabs, never PBT_All or PBT_None.
    /// </summary>
    public enum PresentBoxTabType { PBT_All = -1, PBT_None, PBT_Card, PBT_CardSR, PBT_Item, PBT_Other = 100 }

    /// <summary>What the rewards are called, by their "reward_type".</summary>
    static readonly Dictionary<string, string> RewardNames = new()
    {
        ["chara"] = "キャラクター", ["persona"] = "カード", ["subpersona"] = "SUBカード", ["item"] = "アイテム", ["user_exp"] = "ユーザ経験値",
        ["chara_exp"] = "キャラクター経験値", ["persona_exp"] = "カード経験値", ["dp"] = "デレポイント", ["cp"] = "CP",
    };

    /// <summary>
    /// A null reply or one without a "presents" array gives an empty list.
    /// </summary>
    public static List<Present> ReadJsonPresents(Json? reply) => [.. (reply?.GetArray("presents")?.Items ?? []).Select(entry => new Present(entry))];

    /// <summary>Sums presents up by kind, in the order in which the kinds first appear. Items count by their type.</summary>
    public static IEnumerable<ReceivedKind> Summarise(IEnumerable<Present> presents) =>
        from present in presents
        let item = present.m_rewardType == RewardInfo.Type.Item ? ItemInfo.Find(present.m_rewardName) : null
        group (present, item?.m_typeName) by item?.m_typeStr ?? present.m_rewardTypeStr into kind
        let name = RewardNames.GetValueOrDefault(kind.Key) ?? ParamWatcher.mst_reward_typetable_array[kind.Key]?.extstr ?? kind.First().m_typeName ?? kind.Key
        let things = from entry in kind
                     where entry.present.m_name != ""
                     group (long)entry.present.m_rewardCount by entry.present.m_name into same
                     select (same.Key, same.Sum())
        select new ReceivedKind(kind.Key, name, kind.Sum(entry => (long)entry.present.m_rewardCount), [.. things.Where(thing => thing.Key != name)]);

    public class Present
    {
        public readonly int m_id, m_rewardCount;
        /// <summary>
        /// Derived from m_rewardTypeStr. The text is kept as well, because it is the key to
        /// RewardNames and the kind under which Summarise groups whatever is not a known item.
        /// </summary>
        public readonly RewardInfo.Type m_rewardType;
        public readonly RewardInfo.DropStatus m_dropResult;
        public readonly string m_rewardTypeStr, m_rewardName, m_title, m_text;

        /// <summary>The day of arrival and the time of expiry as they are shown; a text that is no date stays as it came.</summary>
        public readonly string m_getdate, m_enddatet;

        /// <summary>Without the count; empty for an unknown thing.</summary>
        public readonly string m_name;

        public readonly string m_iconName, m_dispName;
        public readonly PresentBoxTabType m_tabNo;
        /// <summary>
        /// Null for anything but a card.
        /// </summary>
        public readonly RewardInfo.CardAdditionalInfo? m_cardAdditionalInfo;

        /// <summary>In UTC; the earliest possible time if the server's text is no date.</summary>
        public readonly DateTime Arrival;

        public Present(Json entry)
        {
            m_id = JsonUtil.GetInt(entry, "user_present_box_id");
            m_rewardTypeStr = JsonUtil.GetString(entry, "reward_type", "");
            m_rewardType = RewardInfo.GetType(m_rewardTypeStr);
            m_rewardName = JsonUtil.GetString(entry, "reward_name", "");
            m_rewardCount = JsonUtil.GetInt(entry, "reward_count");
            m_dropResult = (RewardInfo.DropStatus)JsonUtil.GetInt(entry, "drop_result");
            m_title = JsonUtil.GetString(entry, "title", "");
            m_text = JsonUtil.GetString(entry, "text", "");
            m_cardAdditionalInfo = m_rewardType == RewardInfo.Type.Card ? new(entry) : null;

            string arrival = JsonUtil.GetString(entry, "getdatetime", ""), expiry = JsonUtil.GetString(entry, "enddatetime", "");
            // The fallback sorts such a present before any with a readable date.
            Arrival = ParamWatcher.CnvStrToUTC(arrival, out var utc) ? utc : DateTime.MinValue;
            // The day can differ from the server's: 01:00 in Japan is 16:00 of the previous day
            // for a player in UTC.
            m_getdate = LocalDate.Format(arrival, "yyyy/MM/dd") ?? arrival;
            m_enddatet = LocalDate.Format(expiry, "yyyy/MM/dd HH:mm:ss") ?? expiry;

            // Describe reads m_rewardType, m_rewardTypeStr and m_rewardName, so it must run after
            // they are set. It tries known items and cards first; those not found in their tables
            // fall through to cases without a name.
            var look = Describe();
            m_name = look.Name ?? "";
            // A named thing with a count of 3 ends in "x3". Without a name the server's title is
            // shown alone, and Summarise leaves the present out of its list of things.
            m_dispName = m_name == "" ? m_title : $"{m_name}  x{m_rewardCount}";
            // Describe yields a key, and the text table turns it into the icon's name.
            m_iconName = LocalizationText.GetString(look.IconKey)!;
            m_tabNo = look.Tab;
        }

        /// <summary>
        /// &amp;&amp; binds more tightly than ||, so the last test reads as one: the card tab also
        /// takes in SR cards. A card of rarity SR or above thus appears under PBT_All, PBT_Card and
        /// PBT_CardSR, a lesser one only under the first two.
        /// </summary>
        public bool IsInTab(PresentBoxTabType tab) => tab == PBT_All || tab == m_tabNo || tab == PBT_Card && m_tabNo == PBT_CardSR;

        /// <summary>
        /// Gives null unless the item is flagged for the list and has an asset name, so that the ??
        /// chain in Describe goes on to the default icon. It is asked only when the item's type has
        /// no icon.
        /// </summary>
        static string? OwnIcon(ItemInfo item) => item is { m_dispPresentList: not 0, m_assetName.Length: > 0 } ? item.m_assetName : null;

        (string? Name, string IconKey, PresentBoxTabType Tab) Describe() => m_rewardType switch
        {
            RewardInfo.Type.Item when ItemInfo.Find(m_rewardName) is { } item =>
                (item.m_name, RewardIcons.OfItem(item.m_type) ?? OwnIcon(item) ?? RewardIcons.Default,
                    item.m_type == ItemInfo.Type.Present ? PBT_Item : PBT_Other),
            RewardInfo.Type.Card when PersonalityInfo.Find(m_rewardName) is { } card =>
                (card.m_name, RewardIcons.OfCard(card.m_rarity), card.m_rarity < SR ? PBT_Card : PBT_CardSR),
            RewardInfo.Type.Card => (null, RewardIcons.OfCard(null), PBT_Card),
            RewardInfo.Type.Item or RewardInfo.Type.Unknown => (null, RewardIcons.Default, PBT_Other),
            RewardInfo.Type.CP => (RewardNames[m_rewardTypeStr], "icon_cp", PBT_Other),
            _ => (RewardNames.GetValueOrDefault(m_rewardTypeStr), RewardIcons.Default, PBT_Other),
        };
    }
}
