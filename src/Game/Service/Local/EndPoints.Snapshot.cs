using System.Collections;
using System.Globalization;

namespace GlassTide;

// The menu's save command: a picture of the game as it is now goes into the account snapshot.
public partial class EndPoints
{
    public static Json ReadPlayerData() => AccountSnapshot.Read();

    /// <summary>Empties both card books of a save.</summary>
    public static Json RemoveCollectionData(Json json)
    {
        json["persona_collection"]?.GetArray("collection")?.Clear();
        json["subpersona_collection"]?.GetArray("collection")?.Clear();
        return json;
    }

    /// <summary>Is run by itself, never through <see cref="ExCall"/>: its steps would wait for it for ever.</summary>
    /// <param name="isIcon">Shows that it works, and reports how it went.</param>
    public IEnumerator player_data_save(bool isIcon)
    {
        if (isIcon)
            SceneLoader.s_inst!.ConnectingIconOn(true);
        // Once is enough for the cards: the whole file is written again whenever the player's items change.
        string[] live = ["player", .. Belongings];
        (string Name, IEnumerator Operation, bool IsParsed, string[] Dropped)[] steps =
        [
            ("login_check", login_check(false), false, live),
            ("mainmenu", mainmenu(false), true, [.. live, "friend_status", "friends"]),
            ("persona_collection", persona_collection(), true, live),
            ("account_info", playerdetail(), false, live),
            ("edit_start", deckload(0), false, ["homedeck"]),
            ("chapter_select", chapters(), false, live),
        ];
        var snapshot = new Json();
        foreach (var (name, operation, isParsed, dropped) in steps)
        {
            Json? reply = null;
            yield return isParsed
                ? ExCall2(operation, (status, json) => reply = status == 0 ? json?.Copy() : null, true)
                : ExCall(operation, (status, text) => reply = status == 0 ? Json.Parse(text) : null, true);
            if (reply == null)
                break;
            snapshot[name] = Without(reply, dropped);
        }
        bool isSaved = snapshot.Count == steps.Length && Store(snapshot);
        if (!isIcon)
            yield break;
        SceneLoader.s_inst!.ConnectingIconOff(false);
        MsgDlg.Open(isSaved ? "data_save_success" : "data_save_failure", null, true);
    }

    static bool Store(Json snapshot)
    {
        // Other operations may have run between the steps, and what they gave the player must not be taken back.
        if (AccountSnapshot.ReadPlayer() is not { } player)
            return false;
        snapshot["edit_start"]!["player"] = player;
        snapshot["save_date"] = Clock.LocalNow.ToString("yyyy/MM/dd HH:mm:ss", CultureInfo.InvariantCulture);
        return AccountSnapshot.Write(snapshot);
    }
}
