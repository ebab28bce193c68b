/*
 * Stores page values in Settings under a prefix and keeps the names in hsJSPPKeys, which
 * SetJSPPKeys writes back as one comma-separated entry. SetUpPrefs has to load that entry before
 * anything is set or deleted, because each write replaces the whole list and would drop names not
 * yet loaded. ForgetPrefs empties only the set in memory.
 */
namespace GlassTide;

// What pages remember from one day to the next: texts and whole numbers among the player's settings, which save themselves.
public partial class ADVCmds
{
    const string PrefNames = "JSPPKeys", PrefPrefix = "JSPP_";

    /// <summary>The names in use, so that all can be deleted together.</summary>
    static readonly HashSet<string> hsJSPPKeys = [];

    void RegisterPrefs()
    {
        Keyword("getPrefs", CmdFunc_GetPrefs);
        Keyword("setPrefs", CmdFunc_SetPrefs);
        Keyword("deletePrefs", CmdFunc_DelPrefs);
        Keyword("deleteAllPrefs", CmdFunc_DelAllPrefs);
    }

    void SetUpPrefs() => hsJSPPKeys.UnionWith(Settings.GetString(PrefNames).Split(',', StringSplitOptions.RemoveEmptyEntries));

    static void ForgetPrefs() => hsJSPPKeys.Clear();

    /// <summary>Each default also tells the type to be read.</summary>
    static bool CmdFunc_GetPrefs()
    {
        if (Args.Object("values") is not { } defaults)
            return true;
        var values = new Json();
        var wanted = new CmdArgs(defaults);
        // A default of 5 reads a whole number and falls back to 5; a text default is also used
        // when the stored text is empty. A default of another type gets no answer.
        foreach (string name in defaults.Keys)
            if (wanted.Text(name) is { } text)
                values[name] = Settings.GetString(PrefPrefix + name) is { Length: > 0 } stored ? stored : text;
            else if (wanted.Int(name) is { } number)
                values[name] = Settings.GetInt(PrefPrefix + name, number);
        return Reply("values", values);
    }

    static bool CmdFunc_SetPrefs()
    {
        if (Args.Object("values") is not { } values)
            return true;
        var given = new CmdArgs(values);
        foreach (string name in values.Keys)
            if (given.Text(name) is { } text)
                Settings.SetString(PrefPrefix + name, text);
            else if (given.Int(name) is { } number)
                Settings.SetInt(PrefPrefix + name, number);
        hsJSPPKeys.UnionWith(values.Keys);
        SetJSPPKeys();
        return true;
    }

    static bool CmdFunc_DelPrefs() => Args.Array("keys") == null || DeletePrefs(Args.Texts("keys").Where(name => name.Length > 0));

    /// <summary>
    /// Passes a copy, since DeletePrefs takes names out of the set while it loops.
    /// </summary>
    static bool CmdFunc_DelAllPrefs() => DeletePrefs([.. hsJSPPKeys]);

    static bool DeletePrefs(IEnumerable<string> names)
    {
        // Only names in the set are removed from Settings; others are ignored.
        foreach (string name in names)
            if (hsJSPPKeys.Remove(name))
                Settings.Remove(PrefPrefix + name);
        SetJSPPKeys();
        return true;
    }

    /// <summary>
    /// Has to follow each change of the set, or the stored list no longer matches it. With no names
    /// left the entry itself goes.
    /// </summary>
    static void SetJSPPKeys()
    {
        if (hsJSPPKeys.Count == 0)
            Settings.Remove(PrefNames);
        else
            Settings.SetString(PrefNames, string.Join(',', hsJSPPKeys));
    }
}
