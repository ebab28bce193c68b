using System.Collections;

namespace GlassTide;

// The draw itself: free, one card a time, every card as likely as any other.
public partial class EndPoints
{
    /// <summary>The reply names the card; its own id comes with the player's cards in later replies. The server may add a stamp sheet.</summary>
    public IEnumerator gacha(string? gacha_id, bool fever, string? mst_item_id, int count)
    {
        gacha_draw();
        if (m_StatusCode == 0 && Amended("gacha", LendState(new()), new() { ["mst_gacha_id"] = gacha_id })["sheet"] is { } sheet)
        {
            var reply = Json.Parse(m_Text)!;
            reply["sheet"] = sheet;
            m_Text = reply.ToText();
        }
        yield return null;
    }

    /// <summary>Never the last row of the card table, and never a point card: the player has one of each, in a list of their own.</summary>
    public void gacha_draw()
    {
        var table = ParamWatcher.mst_persona_array;
        var pool = table.Take(Math.Max(1, table.Count - 1)).Where(card => card.is_pointpersona != 1).ToList();
        var row = pool.ElementAtOrDefault(Chance.Range(0, pool.Count));
        m_Text = new Json { ["is_fever"] = 0, ["fever_remain"] = 0, ["rewards"] = Json.Array(row == null ? [] : [DrawnReward(row)]) }.ToText();
        if (row != null)
            Report(AddCard(row));
    }

    static Json DrawnReward(MstPersona row) => new()
    {
        ["name"] = row.mst_persona_id, ["viewstr"] = row.name, ["persona_spd_exp"] = 0, ["persona_exp"] = 0, ["persona_skill_exp"] = 0,
        ["persona_max_level"] = row.lv_max, ["reward_type"] = "persona", ["count"] = 1, ["extstr"] = "", ["additional_count"] = 0,
        ["limitbreak_num"] = 0, ["auto_action"] = 0, ["drop_status"] = 0, ["tokusei_lv"] = 1, ["is_new"] = 0, ["auto_composite"] = false,
        ["apply_bonus"] = 0,
    };

    static bool AddCard(MstPersona row)
    {
        var save = LocalSave.Read();
        if (save["edit_start"] is not { } owned || owned.GetArray("personas") is not { } cards || !owned.Has("charas"))
            return false;
        long last = cards.Items.Select(SaveEntries.NumberOf).Append(0).Max();
        bool wearsOne = cards.Items.Any(card => card.GetText("mst_chara_id") == row.mst_chara_id && card.GetLong("is_equip") == 1);
        cards.Add(SaveEntries.Card(row, last + 1, isWorn: !wearsOne));
        return LocalSave.Write(save);
    }
}
