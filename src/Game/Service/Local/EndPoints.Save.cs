using System.Collections;

namespace GlassTide;

// What all operations that the program answers by itself stand on: shipped files, the save, and the player's state in a reply.
public partial class EndPoints
{
    /// <summary>The status of an operation whose change could not be written. The save is as it was before.</summary>
    public const int NotSaved = 9001;

    /// <summary>What every reply carries of the save.</summary>
    static readonly string[] Belongings = ["charas", "deck", "decks", "personas", "subpersonas", "point_personas"];

    /// <summary>A file that the program brought along; empty if it is missing or holds no JSON object.</summary>
    public static Json LoadLocalJson(string? name)
    {
        string text = ReadShipped(name);
        if (Json.Parse(text) is { Kind: JsonKind.Object } json)
            return json;
        if (text != "")
            Log.Warn($"{name} is no JSON object and counts as empty: install the game again");
        return new();
    }

    /// <summary>Returns a shipped file, or nothing, together with the player's state.</summary>
    public IEnumerator _LoadDummyJSON(string? name)
    {
        if (!string.IsNullOrEmpty(name))
            yield return null;
        AnswerWithState(LoadLocalJson(name));
    }

    public static Json ReadSaveData() => LocalSave.Read();

    /// <summary>The save of a new player. Empty if a file is missing that nobody can play without: a save made so would stay hollow.</summary>
    public static Json CreateInitializeJson()
    {
        var owned = new Json
        {
            ["charas"] = List("charas"), ["deck"] = Block("deck"), ["decks"] = List("decks"), ["personas"] = List("personas"),
            ["point_personas"] = List("point_personas"), ["subpersonas"] = List("subpersonas"), ["player"] = Block("player"),
        };
        if (Array.Find(["charas", "personas", "decks", "player"], key => owned[key]!.Count == 0) is { } missing)
        {
            Log.Error($"No save can be made without \"{missing}\" in {FileOf(missing)}: install the game again");
            return new();
        }
        return new()
        {
            ["persona_collection"] = Block("persona_collection"), ["subpersona_collection"] = Block("subpersona_collection"),
            ["account_info"] = Block("account_info"), ["mainmenu"] = Block("mainmenu"), ["edit_start"] = owned,
        };

        static string FileOf(string key) => $"api/init/init_{key}.json";
        static Json List(string key) => LoadLocalJson(FileOf(key)).GetArray(key) ?? Json.Array();
        static Json Block(string key) => LoadLocalJson(FileOf(key)).GetObject(key) ?? new();
    }

    /// <summary>Puts copies of the player, the belongings and the home deck into a reply, over what it holds under those names.</summary>
    public static Json LoadPlayerData(Json status) => Merge(status, part => part.Copy());

    /// <summary>Leaves the reply with the player's state as the operation's text.</summary>
    void AnswerWithState(Json reply) => m_Text = LendState(reply).ToText();

    /// <summary>Lends a reply the save's own lists, which must not be changed: for one that is turned into text at once.</summary>
    static Json LendState(Json reply) => Merge(reply, part => part);

    static Json Merge(Json reply, Func<Json, Json> take)
    {
        if (AccountSnapshot.ReadPlayer() is { } player)
            reply["player"] = player;
        var save = LocalSave.Peek();
        foreach (string key in Belongings)
            if (save["edit_start"]?[key] is { } part)
                reply[key] = take(part);
        if (save["mainmenu"]?.GetObject("homedeck") is { } home)
        {
            reply["homedeck"] = take(home);
            if (home["homedeck_setting"] is { } setting)
                reply["homedeck_setting"] = setting;
        }
        return reply;
    }

    /// <summary>Makes the running operation fail if its change is not on the disk.</summary>
    void Report(bool isSaved)
    {
        if (!isSaved)
            m_StatusCode = NotSaved;
    }

    static Json Without(Json reply, params string[] keys)
    {
        foreach (string key in keys)
            reply.Remove(key);
        return reply;
    }

    /// <summary>The objects in a list of the save or of a request; none if the list is missing.</summary>
    static IEnumerable<Json> Entries(Json? owner, string key) => (owner?.GetArray(key)?.Items ?? []).Where(item => item.Kind == JsonKind.Object);

    static List<string> ShippedTexts(string name, string key) => [.. (LoadLocalJson(name).GetArray(key)?.Items ?? []).Select(item => item.Text)];

    /// <summary>Empty if it cannot be read.</summary>
    static string ReadShipped(string? name)
    {
        if (string.IsNullOrEmpty(name) || SafePath.Below(NetworkConfig.LocalSAPath, name) is not { } path)
            return "";
        try
        {
            return File.ReadAllText(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{name} cannot be read and counts as empty: {e.Message}");
            return "";
        }
    }
}
