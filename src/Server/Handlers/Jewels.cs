namespace GlassTide.Server;

static class Jewels
{
    /// <summary>Nothing is sold for money here, so no stone has been paid for.</summary>
    [Operation("util/get_jewel_info")]
    static Json Info(Json request) => new() { ["user_code"] = JsonUtil.GetStringForce(Account.Player, "user_code", ""), ["paid_jewel"] = 0 };
}
