using System.Collections;

namespace GlassTide;

public partial class EndPoints
{
    /// <summary>
    /// Spends jewels or a capsule, and replies with the player. The embedded server does all of it: without one nothing is paid and
    /// nothing changes.
    /// </summary>
    /// <param name="mst_item_id">The capsule, for "bp_repair_item".</param>
    public IEnumerator item_use(string type, string? mst_item_id, string? battle_id)
    {
        var reply = new Json { ["player"] = AccountSnapshot.ReadPlayer() };
        Amended("item_use", reply, new() { ["type"] = type, ["mst_item_id"] = mst_item_id ?? "" });
        Answer(m_StatusCode, reply);
        yield break;
    }
}
