namespace GlassTide;

/// <summary>
/// The encrypted file beside the <see cref="LocalSave"/>. Its "edit_start"."player" is the player of every reply: name, stamina,
/// items. The rest is a picture of the game from when the player last chose to save.
/// </summary>
public static class AccountSnapshot
{
    const int Plenty = 999, AllExperience = 999_999_999;

    /// <summary>A copy of the whole snapshot; one made from the save if there is none.</summary>
    public static Json Read() => Peek().Copy();

    /// <summary>A copy of the player alone.</summary>
    public static Json? ReadPlayer() => PlayerOf(Peek())?.Copy();

    /// <summary>When the save was first used, in Unix milliseconds; 0 if that is not known.</summary>
    public static long FirstDayOfPlay => Peek()["account_info"]?["player_detail"]?.GetLong("play_start_date") ?? 0;

    /// <summary>Replaces the snapshot. False if it is not on the disk: the old one then holds.</summary>
    public static bool Write(Json snapshot) => SaveFile.IsSound(snapshot) && SaveFile.Snapshot.Write(snapshot);

    /// <summary>Reads, lets <paramref name="change"/> work on the player and writes; false like <see cref="Write"/>.</summary>
    public static bool ChangePlayer(Action<Json> change)
    {
        var snapshot = Read();
        if (PlayerOf(snapshot) is not { } player)
            return false;
        change(player);
        return Write(snapshot);
    }

    /// <summary>The snapshot itself, not to be changed. A save that is used for the first time gets its welcome here.</summary>
    internal static Json Peek()
    {
        var stored = SaveFile.Snapshot.Peek();
        var save = LocalSave.Peek();
        bool isFirstUse = PlayerOf(save)?.Has("initialized") == false;
        if (stored != null && !isFirstUse)
            return stored;

        // A snapshot that was lost is welcomed again, or its player would be back at level 1. One that outlived its save keeps its items.
        var snapshot = stored?.Copy() ?? EndPoints.RemoveCollectionData(save.Copy());
        if (stored == null || PlayerOf(stored)?.GetLong("exp") < AllExperience)
            Welcome(snapshot, save);
        if (Write(snapshot) && isFirstUse)
            MarkAsUsed(save.Copy(), snapshot);
        return snapshot;
    }

    static Json? PlayerOf(Json file) => file["edit_start"]?.GetObject("player");

    /// <summary>Nothing is sold in this edition, so nothing is scarce.</summary>
    static void Welcome(Json snapshot, Json save)
    {
        if (PlayerOf(snapshot) is not { } player)
            return;
        foreach (string key in (string[])["bp", "cp", "max_bp", "max_cp", "max_personas", "max_subpersonas"])
            player[key] = Plenty;
        player["exp"] = AllExperience;
        player["tutorialend"] = 1;
        player["items"] = PlayerOf(save)?.GetArray("items")?.Copy() ?? Json.Array();
        if (snapshot["account_info"]?.GetObject("player_detail") is { } detail && detail.GetLong("play_start_date") == 0)
            detail["play_start_date"] = new DateTimeOffset(Clock.UtcNow).ToUnixTimeSeconds() * 1000;
    }

    static void MarkAsUsed(Json save, Json snapshot)
    {
        PlayerOf(save)!["initialized"] = 1;
        if (save.GetObject("mainmenu") is { } menu && snapshot["mainmenu"]?.GetObject("ranking_winning") is { } wins)
            menu["ranking_winning"] = wins;
        LocalSave.Write(save);
    }
}
