using GlassTide.Server;
using static GlassTide.GachaTopGUI;

namespace GlassTide.Tests;

/// <summary>A player at the gacha screen. The hub is an empty scene here.</summary>
public abstract class GachaScreenTest : ServerTest
{
    protected const string Memory = "000010_Special", Dawn = "000020_Special";

    protected GachaScreenTest()
    {
        SceneFiles.Offer($"scenes/{MyPageV2Kicker.Scene}.xml", "<scene/>");
        ShippedData.Copy("web/gacha.html", "web/gacha.html");
        ChangeList(_ => { });
        ParamWatcher.SetData(Ask(Service.login_check(false)));
        ParamWatcher.SetData(Ask(Service.deckload(0)));
        ShortCutCtrl.SetActive(true);
    }

    protected static GachaTopGUI Gui => GachaPlayer.Gui;

    protected GachaPlayer Visitor => new(Player);

    protected static string ShownCells => string.Join(' ', Gui.m_ListGrid.Owner.Children.Where(cell => cell.Active).Select(cell => cell.Name).Order());

    protected static string TextOf(string cell, string path) => Gui.m_ListGrid.Owner.Child($"{cell}/{path}")!.Get<Label>()!.Text;

    protected void Open()
    {
        Scenes.Load(GachaTopGUI.Scene);
        Player.Step(2);
        Visitor.AwaitList();
    }

    /// <summary>Makes the server refuse an operation from now on.</summary>
    protected static void Refuse(string operation)
    {
        byte[] refusal = new Json { ["behavior_code"] = 0, ["status_code"] = 4102, ["verup_code"] = 0 }.ToUtf8();
        var server = Http.Server!;
        Http.Server = call => call.Address.Contains(operation) ? new HttpReply(200, refusal) : server(call);
    }

    /// <summary>Changes what the server tells of these gachas. The list has no others, which would push their buttons out of view.</summary>
    protected static void ChangeList(Action<Json> change) => Http.Server = call =>
    {
        var answer = GameServer.Answer(call);
        if (!call.Address.Contains("gacha_list"))
            return answer;
        var reply = Json.Parse(answer!.Body)!;
        reply["gachas"] = Json.Array(reply["gachas"]!.Items.Where(IsKnown));
        reply["view"] = Json.Array(reply["view"]!.Items.Where(banner => IsKnown(banner["buttons"]![0])));
        change(reply);
        return new HttpReply(answer.Code, reply.ToUtf8());

        static bool IsKnown(Json gacha) => gacha.GetText("mst_gacha_id") is "g_memory" or "g_dawn" or "g_starglass" or "g_thanks" or "g_moon";
    };
}

/// <summary>Plays the gacha screen by taps.</summary>
public sealed class GachaPlayer(Player player)
{
    public static GachaTopGUI Gui => SceneObject.All<GachaTopGUI>().Single();

    public void AwaitList()
    {
        player.StepUntil(
            static () => SceneObject.All<GachaTopGUI>() is [{ CanAct: true }] && !SceneLoader.s_inst!.IsFadeExec(), 10, "that the list takes taps");
        player.Step(2);
    }

    /// <summary>Scrolls the list to that banner, wherever others have moved it.</summary>
    public void Show(string banner)
    {
        ListTools.CentreOn(Gui.m_ListView, SceneObject.Find(banner)!);
        player.Step(2);
    }

    public void Await(Phase phase) => player.StepUntil(() => Gui.ph == phase, 20, $"the phase {phase}");

    /// <summary>Taps a draw button or a ticket, confirms, and goes on to the reveal of the first card.</summary>
    public void DrawUntilReveal(string button)
    {
        player.TapWhenReady(button);
        player.TapWhenReady("Button2");
        player.TapWhenReady("fullscreenBtn");
        Await(Phase.AwaitTap);
    }

    public void DrawUntilResult(string button)
    {
        DrawUntilReveal(button);
        player.Tap("card_reveal/Backdrop");
        Await(Phase.Result);
    }

    public void LeaveResult()
    {
        player.Tap("result_back");
        AwaitList();
    }

    /// <summary>Holds a drawn card until its detail is open.</summary>
    public void OpenDetail(string slot)
    {
        var place = Player.PlaceOf(slot);
        Input.PushMove(place);
        Input.PushDown(place);
        player.WaitFor(Character_CardDetail.Scene, 2);
        Input.PushUp(place);
        player.Wait(1);
    }
}
