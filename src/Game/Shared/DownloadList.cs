/*
 * Builds the paths of sound banks from a folder and bare names, and holds the list of those that
 * the login fetches.
 */
namespace GlassTide;

public static class DownloadList
{
    /// <summary>
    /// Needs its closing slash, because Files joins folder and name without a separator.
    /// </summary>
    public const string Music = "sounds/bgm/";

    /// <summary>The files that the login fetches before the first screen needs them.</summary>
    public static readonly string[] first_sounds =
    [
        .. Files(Music, "battle", "battle_boss", "battle_boss_last", "battle_choice", "battle_event01", "battle_event02", "battle_lose",
            "battle_old", "battle_result", "battle_win_result", "commu", "commu_choice", "commu_crisis", "commu_date", "commu_kanashimi",
            "commu_otituki", "commu_serious", "deck_choice", "ending", "gacha", "mypage", "title"),
        .. Files("sounds/system_se/", "com_chancetime", "com_chara_in", "com_chara_out", "com_dekopin", "com_deremode", "com_ex", "com_nadenade",
            "com_text_next", "sys_cancel", "sys_choice", "sys_levelup_chara", "sys_levelup_player", "sys_meter_up", "sys_meter_up.noloop", "sys_ok",
            "sys_return", "sys_window_close", "sys_window_open"),
    ];

    /// <summary>
    /// Keeps the order of the names and checks no file: Files(Music, "title") gives
    /// "sounds/bgm/title" plus the ending. The paths are built only when the result is enumerated.
    /// </summary>
    public static IEnumerable<string> Files(string folder, params string[] banks) => banks.Select(bank => folder + bank + SoundBank.Ending);
}
