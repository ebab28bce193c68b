/*
 * Stores the sub cards that a card carries, so that a sub card sits on one card at a time. The
 * wanted slots are first put into a request, which is then read back from m_RequestArgs and
 * carried out inside one change of the save. For each card asked for, its sub cards are taken from
 * the other carriers before its own list is rebuilt. A change that cannot be written sets the
 * operation's status through Report.
 */
using System.Collections;

namespace GlassTide;

// Saving which sub cards a card carries.
public partial class EndPoints
{
    /// <summary>Leaves no reply.</summary>
    /// <param name="pid">The card that carries them.</param>
    public IEnumerator subcardsave(string pid, List<SubDeck.SubPersona> scs)
    {
        create_subcardsave_request(pid, scs);
        exec_subcardsave_request();
        yield break;
    }

    /// <summary>
    /// If several sub cards are marked as costumed, the last one counts; if none is, the id is 0.
    /// </summary>
    public void create_subcardsave_request(string pid, List<SubDeck.SubPersona> scs) => KeepRequest("subcard_save", new()
    {
        ["subpersonas"] = Json.Array(new Json
        {
            ["user_persona_id"] = pid,
            ["user_subpersonas"] =
                Json.Array(scs.Select(sub => new Json { ["user_subpersona_id"] = sub.m_user_subpersona_id, ["position"] = sub.m_position })),
            ["costumed_subpersona_id"] = scs.FindLast(sub => sub.m_costumed)?.m_user_subpersona_id ?? 0,
        }),
    });

    /// <summary>
    /// Needs the request to be built first: without "subpersonas" in it, it returns and leaves
    /// status and save alone.
    /// </summary>
    public void exec_subcardsave_request()
    {
        if (m_RequestArgs is not { } request || !request.Has("subpersonas"))
            return;
        Report(LocalSave.Change(owned =>
        {
            foreach (var asked in Entries(request, "subpersonas"))
            {
                string card = asked.GetText("user_persona_id");
                TakeFromOthers(card, Entries(asked, "user_subpersonas"), Carriers(owned));
                InsertSubpersonaIntoCharas(card, asked.GetLong("costumed_subpersona_id"), Carriers(owned), Entries(asked, "user_subpersonas"), owned);
            }
        }));
    }

    /// <summary>The card that carried a sub card before may still do so on the disk, if that change could not be saved.</summary>
    static void TakeFromOthers(string card, IEnumerable<Json> taken, IEnumerable<Json> carriers)
    {
        // If card 5 asks for 7 and 8 while card 3 carries 7 and 9, card 3 keeps only 9.
        HashSet<long> ids = [.. taken.Select(sub => sub.GetLong("user_subpersona_id"))];
        foreach (var entry in carriers.Where(entry => entry.GetText("persona_id") != card))
            if (Entries(entry, "subpersona_infos").Any(IsTaken))
                entry["subpersona_infos"] = Json.Array(Entries(entry, "subpersona_infos").Where(sub => !IsTaken(sub)));

        bool IsTaken(Json sub) => ids.Contains(sub.GetLong("user_subpersona_id"));
    }

    /// <summary>
    /// Replaces the whole list, so a request without sub cards empties the card.
    /// </summary>
    static void InsertSubpersonaIntoCharas(
        string user_persona_id, long costumed_subpersona_id, IEnumerable<Json> charas, IEnumerable<Json> user_subpersonas, Json edit)
    {
        foreach (var entry in charas.Where(entry => entry.GetText("persona_id") == user_persona_id))
            entry["subpersona_infos"] = GetSubpersona(costumed_subpersona_id, user_subpersonas, edit);
    }

    /// <summary>Sub cards that the player no longer owns are left out.</summary>
    static Json GetSubpersona(long costumed_subpersona_id, IEnumerable<Json> user_subpersonas, Json edit)
    {
        var slots = Json.Array();
        foreach (var asked in user_subpersonas)
        {
            long id = asked.GetLong("user_subpersona_id");
            foreach (var sub in Entries(edit, "subpersonas").Where(sub => sub.GetLong("user_subpersona_id") == id))
            {
                // A copy, because position and costume belong to the slot and must not get into
                // the player's own list of sub cards.
                var slot = sub.Copy();
                slot["position"] = asked.GetText("position");
                slot["costumed"] = id == costumed_subpersona_id;
                slots.Add(slot);
            }
        }
        return slots;
    }
}
