using System.Collections;

namespace GlassTide.Gallery;

/// <summary>The scene "LoginBonus" on the last day of a week, with a notice: all that its page can show.</summary>
sealed class LoginBonus : IExhibit
{
    /// <summary>What the hub would leave in <see cref="ParamWatcher.loginBonus"/> on that day of the count.</summary>
    static Json Sample(int day) => new()
    {
        ["login_bonus"] = new Json
        {
            ["login_count"] = day,
            ["total_login_count"] = day + 35,
            ["current_rewards"] = Week("gold pr_tea support_point bp_capsule gold pr_cookie jewel"),
            ["next_rewards"] = Week("gold ev_stamp support_point submedal_zero gold tokusei_reric01 gacha_ticket_moon"),
        },
    };

    public void Build() => new SceneObject("Usher").Add<Usher>();

    static Json Week(string items) => Json.Array(items.Split(' ').Select(item => new Json
    {
        ["assetname"] = item,
        ["rewards"] = Json.Array(new Json { ["name"] = item, ["reward_type"] = "item" }),
    }));

    sealed class Usher : Component
    {
        protected override void OnStarted() => StartTask(Open());

        static IEnumerator Open()
        {
            yield return Rehearsal.Prepare();
            ParamWatcher.loginBonus = Sample(7);
            ParamWatcher.mst_information_array.masterJson =
                [new() { type = "loginadv", enddate = int.MaxValue, title = "星ガラス縁日のお知らせ", data = "今夜、石段に屋台がならびます。わたくしも、見学にまいります。" }];
            Scenes.Load("LoginBonus");
        }
    }
}
