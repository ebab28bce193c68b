/*
 * Sends the requests about presents, serial codes, exchanges and gachas, and remembers when the
 * player last visited the present box and the gacha. The public methods hand an operation's name
 * and its arguments to Ask and give the caller a routine to run. A visit is kept twice, in a field
 * and in the settings, from which RecallVisits fills the fields again.
 */
using System.Collections;
using System.Globalization;

namespace GlassTide;

// Where the player gets things: presents, codes, exchanges, the gacha's shelves.
public partial class EndPoints
{
    const string GiftboxVisit = "PLAYDATE_GIFTBOX", GachaVisit = "PLAYDATE_GACHA";

    /// <summary>When the player last looked into the present box.</summary>
    public DateTime m_PlaydateGiftbox;

    /// <summary>When he last looked at the gacha, in ticks of UTC.</summary>
    public float m_PlaydateGacha;

    public IEnumerator giftboxlist()
    {
        // While m_isUseLocalMst is set nothing is asked, and the last visit keeps its old time.
        if (m_isUseLocalMst)
            yield break;
        yield return Ask("present/get_present_list");
        m_PlaydateGiftbox = Clock.LocalNow;
        Settings.SetString(GiftboxVisit, m_PlaydateGiftbox.ToString("yyyy/MM/dd HH:mm:ss", CultureInfo.InvariantCulture));
    }

    public IEnumerator giftboxopen(int[] present_id) =>
        Ask("present/get_present", new() { ["user_present_box_ids"] = Json.Array(present_id.Select(id => (Json)id)) });

    public IEnumerator use_serialcode(string serialcode) => Ask("util/use_serialcode", new() { ["serialcode"] = serialcode });

    public IEnumerator get_jewel_info() => Ask("util/get_jewel_info");

    /// <summary>The offers of the exchange; all of them without a type.</summary>
    public IEnumerator privilegelist(string? type) => Ask("privilege/get_privilege_list", type == null ? null : new() { ["type"] = type });

    public IEnumerator privilegeopen(string privilege_id, int count)
    {
        var args = new Json { ["mst_privilege_id"] = privilege_id };
        // Only a count above 1 is sent: 3 adds "count" 3, while 1 or less sends the id alone.
        if (count > 1)
            args["count"] = count;
        return Ask("privilege/get_privilege", args);
    }

    public IEnumerator gachas(int testNo = 0) => VisitGacha("gacha/gacha_list", null);

    public IEnumerator gacha_sheet(string gacha_id, bool update) =>
        VisitGacha("gacha/gacha_sheet", new() { ["mst_gacha_id"] = gacha_id, ["update"] = Flag(update) });

    /// <summary>
    /// Shared by the list and the sheet, so either counts as a visit. The time is taken when the
    /// routine resumes after the request, not when it starts.
    /// </summary>
    IEnumerator VisitGacha(string operation, Json? args)
    {
        if (m_isUseLocalMst)
            yield break;
        yield return Ask(operation, args);
        m_PlaydateGacha = Clock.UtcNow.Ticks;
        Settings.SetFloat(GachaVisit, m_PlaydateGacha);
    }

    void RecallVisits()
    {
        ParamWatcher.CnvStrToUTC(Settings.GetString(GiftboxVisit), out m_PlaydateGiftbox);
        m_PlaydateGacha = Settings.GetFloat(GachaVisit);
    }
}
