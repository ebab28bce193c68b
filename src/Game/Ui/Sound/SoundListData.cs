namespace GlassTide;

/// <summary>What a logical id stands for.</summary>
/// <param name="zmb">The bank.</param>
/// <param name="single">Whether it may not overlap itself.</param>
public readonly record struct SoundInfo(string zmb, float volume, bool single);

/// <summary>The logical ids, for scene files to choose from.</summary>
public enum SndIDs
{
    empty, ok, window_close, window_open, cancel, choice, levelup_chara, levelup_player, countup, s_return, s_text_next, s_sell, com_ex, com_chancetime,
}

/// <summary>The sounds of the interface by what they mean: see <see cref="VOXEMan.PlayID"/>.</summary>
public static class SoundListData
{
    /// <summary>What the checker of scene files calls these names.</summary>
    public const string Kind = "logical sound";

    public static readonly IReadOnlyDictionary<string, SoundInfo> SoundDic = new Dictionary<string, SoundInfo>
    {
        ["ok"] = new("sys_ok", .8f, true),
        ["window_close"] = new("sys_window_close", 1, false),
        ["window_open"] = new("sys_window_open", 1, false),
        ["cancel"] = new("sys_cancel", 1, true),
        ["choice"] = new("sys_choice", 1, true),
        ["levelup_chara"] = new("sys_levelup_chara", 1, false),
        ["levelup_player"] = new("sys_levelup_player", 1, false),
        ["countup"] = new("bt_countup", 1, true),
        ["s_return"] = new("sys_return", .8f, true),
        ["s_text_next"] = new("com_text_next", .8f, true),
        ["s_sell"] = new("team_card_sell", .8f, true),
        ["com_ex"] = new("com_ex", 1, false),
        ["com_chancetime"] = new("com_chancetime", 1, false),
    };
}
