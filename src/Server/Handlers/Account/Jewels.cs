namespace GlassTide.Server;

/// <summary>What the player's information dialogs ask for.</summary>
static class Jewels
{
    /// <summary>Nothing is sold for money here, so no jewel has been paid for.</summary>
    [Operation("util/get_jewel_info")]
    static Json Info(Json request)
    {
        var account = Account.Read();
        long jewels = account.Items.Count("jewel");
        return new() { ["user_code"] = CodeOf(account), ["paid_jewel"] = 0, ["jewel"] = jewels, ["free_jewel"] = jewels };
    }

    [Operation("util/get_invite_code")]
    static Json InviteCode(Json request) => new() { ["invite_code"] = CodeOf(Account.Read()) };

    /// <summary>There is nobody who could be invited.</summary>
    [Operation("util/get_invite_status")]
    static Json InviteStatus(Json request) => InviteCode(request).With(new() { ["invite_count"] = 0, ["max_invite_count"] = 0 });

    static string CodeOf(Account account) => JsonUtil.GetStringForce(account.Player, "user_code", "");
}
