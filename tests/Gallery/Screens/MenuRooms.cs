using System.Collections;

namespace GlassTide.Gallery;

/// <summary>Opens what a new player's menus do not lead to: the item list, and profiles with records.</summary>
public sealed class MenuRooms : Component
{
    [Message] void Items() => Scenes.Load(GiftList.Scene);

    [Message] void Profile(string mode) => StartTask(OpenProfile(Enum.Parse<FriendData.DialogMode>(mode)));

    static IEnumerator OpenProfile(FriendData.DialogMode mode)
    {
        var service = EndPoints.s_inst!;
        yield return service.ExCall(service.chapters(), (_, reply) => Mission_Top2.s_selectQuest =
            Json.Parse(reply)!["events"]!.Items.First(entry => entry.GetText("type") == "pvp").GetText("mst_stage_id"), false);
        yield return service.ExCall(service.opponent_list(Mission_Top2.s_selectQuest!), (_, reply) => TeamInfo.jsontext = reply, false);
        FriendData.s_friendUID = JsonUtil.GetInt(Json.Parse(TeamInfo.jsontext)!["accounts"]![0], "user_id");
        FriendData.s_DialogMode = mode;
        ParamWatcher.player!["ranking_winning"] = new Json
        {
            ["top1_count"] = 1, ["top3_count"] = 6, ["top_rank"] = 1, ["top_event_name"] = "校内番付・書庫", ["top_start_date"] = "2026-08-14 12:00:00",
        };
        Scenes.Load(FriendData.Scene);
    }
}
