using System.Collections;

namespace GlassTide;

/// <summary>The dialog in which the player changes his name (template menus/name_dialog), in the main menu or at a script's request.</summary>
public partial class window_changename : TextEntryDialog
{
    public const int TextLimit = 8;

    const int ForbiddenName = 4005;

    /// <summary>Without an event target this runs when it closes, with a new name or without.</summary>
    public static Action? act;

    static window_changename() => World.ResetsStaticsOf(typeof(window_changename));

    protected override string InitialText => JsonUtil.GetString(ParamWatcher.player, "nickname", "");

    protected override Action? Fallback => act;

    protected override bool CanSend(string text) => text.Length <= TextLimit;

    protected override IEnumerator Send(string text)
    {
        string name = text.Trim().TrimEnd('\\');
        Status = ForbiddenName;
        if (CheckInputWord(name, TextLimit))
            yield return Service.ExCall(Service.updatenickname(name), TakeReply, isCount: true);
    }

    void TakeReply(int status, string text)
    {
        Status = status;
        if (status == 0 && JsonUtil.GetString(Json.Parse(text), "nickname", "") is not "" and var accepted)
            ParamWatcher.player?["nickname"] = accepted;
    }
}
