using GlassTide.Gallery;
using GlassTide.Server;

namespace GlassTide.Tests;

/// <summary>A player among the events, with the real server, whose requests are recorded and whose replies a test may change.</summary>
public abstract class EventTest : MissionTest
{
    readonly Dictionary<string, Action<Json>> changes = [];

    protected EventTest() : base(Ranking.Scene, DeepDungeon_Top.Scene, Mission_ExRoot.SCENE_NAME) => Http.Server = call =>
    {
        string operation = Path.GetFileNameWithoutExtension(call.Address);
        Sent.Add(operation);
        var reply = GameServer.Answer(call);
        if (reply == null || !changes.TryGetValue(operation, out var change))
            return reply;
        var body = Json.Parse(reply.Body)!;
        change(body);
        return new HttpReply(reply.Code, body.ToText());
    };

    /// <summary>The last part of every request's path, in order.</summary>
    protected List<string> Sent { get; } = [];

    protected static void Hold(string item, int count)
    {
        Assert.True(AccountSnapshot.ChangePlayer(player => player["items"] = Json.Array(
            player["items"]!.Items.Where(entry => entry.GetText("mst_item_id") != item).Append(new() { ["mst_item_id"] = item, ["count"] = count }))));
    }

    protected static void LeaveRoomForCards(int count)
    {
        int cards = LocalSave.Read()["edit_start"]!["personas"]!.Count;
        Assert.True(AccountSnapshot.ChangePlayer(player => player["max_personas"] = cards + count));
    }

    protected void Change(string operation, Action<Json> change) => changes[operation] = change;

    protected void Fail(string operation) => Change(operation, reply => reply["status_code"] = 4095);

    /// <summary>Wins a stage without playing it.</summary>
    protected void Win(string stage, int kills = 5)
    {
        int support = JsonUtil.GetInt(Ask(Service.support_select(stage))["support"]![0], "user_id");
        var battle = Ask(Service.event_battle(stage, support));
        Ask(Service.battlewin(new()
        {
            battle_id = battle.GetText("battle_id"), result = EndPoints.battlewin_arg.Won, killenemies = [.. Enumerable.Repeat("foe", kills)],
        }));
    }

    protected void OpenEvent(string id)
    {
        // A monkey may have left the list on another tab.
        Mission_Top2.s_ListMode = Mission_Top2.ListMode.LM_EVENT;
        Mission_Top2.saveTabNo(Mission_Top2.selectTabNo.Events);
        OpenList(Mission_Top2.ListMode.LM_EVENT, scrolledTo: id);
        TapOnBanner(id);
    }

    protected Ranking Open(Ranking.RankingMode mode)
    {
        EventRooms.Open(mode);
        Player.Step(2);
        return Await<Ranking>();
    }

    /// <summary>Scrolls a cell into view and taps it, or its button of that name.</summary>
    protected void TapInList(SceneObject cell, string? button = null)
    {
        ListTools.CentreOn(cell.GetAbove<ScrollView>()!, cell);
        Player.Step(2);
        Player.TapWhenReady(button == null ? cell : cell.Child(button)!);
        Player.Step(2);
    }
}
