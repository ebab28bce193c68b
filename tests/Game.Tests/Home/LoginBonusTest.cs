using System.Numerics;

namespace GlassTide.Tests;

/// <summary>The scene "LoginBonus" with the game's tables, and a week whose first and fifth day bring the same.</summary>
public abstract class LoginBonusTest : ScriptTest
{
    protected static readonly string[] ThisWeek = ["gold", "pr_tea", "support_point", "bp_capsule", "gold", "pr_cookie", "jewel"];

    protected LoginBonusTest()
    {
        EndPoints.build_local_master(EndPoints.api_get_master);
        ParamWatcher.SetUpCor(false);
        Player.StepUntil(ParamWatcher.IsOK);
    }

    protected static ADVLIBonus Adv => ADVLIBonus.s_inst!;

    protected static string Said => string.Concat(Adv.textDispWin.labelList.Select(run => run.Text));

    protected static Vector2 NagisHead => ADVCmds.curCam!.WorldToScreen(
        ADVCmds.castDic["nagi"].go!.GetAllBelow<Collider>().Single(part => part.Owner.Name == "COL_HeadAbove").Owner.Position).AsVector2();

    /// <summary>Opens the scene on that day of the count; the page is the game's own.</summary>
    protected void Open(int day)
    {
        ParamWatcher.loginBonus = new Json
        {
            ["login_bonus"] = new Json
            {
                ["login_count"] = day, ["total_login_count"] = 12, ["current_rewards"] = Week(ThisWeek), ["next_rewards"] = Week("ev_stamp", "jewel"),
            },
        };
        Start("LoginBonus");
    }

    /// <summary>The same with the listening page, ready for commands.</summary>
    protected void OpenListening(int day = 1)
    {
        ShipPage();
        Open(day);
        Player.StepUntil(() => ADVCore.isReady && ADVCore.IsIdle, 10, "the page's \"ready\"");
    }

    static Json Week(params string[] items) => Json.Array(items.Select(item => new Json
    {
        ["assetname"] = item, ["rewards"] = Json.Array(new Json { ["name"] = item, ["reward_type"] = "item" }),
    }));
}
