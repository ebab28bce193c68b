using System.Collections;

namespace GlassTide;

// What the start, the home screen and the menus ask for.
public partial class EndPoints
{
    /// <summary>Logs in without asking anybody.</summary>
    public IEnumerator login_dummy()
    {
        m_SessionKey = "dummy";
        yield return null;
    }

    /// <summary>
    /// The settings of the game and the player's state. All tutorials about single features count as learnt, unless the save has itself
    /// begun the first play, which a new one has not.
    /// </summary>
    public IEnumerator login_check(bool force)
    {
        if (AccountSnapshot.ReadPlayer()?.Has("tutorial_seq") == true)
            yield return SetTutorialAdd();
        else
            foreach (int step in m_TutorialAddValues)
                m_TutorialAdd[$"{step}"] = true;
        yield return null;
        var reply = LoadLocalJson("api/login_check.json");
        if (LocalSave.Peek().GetObject("game_setting") is { } chosen && reply.GetObject("game_setting") is { } setting)
            foreach (string key in chosen.Keys)
                setting[key] = chosen[key];
        AnswerWithState(reply);
    }

    /// <summary>The home screen's marks and counts, and the friends. For <see cref="ExCall2"/>.</summary>
    public IEnumerator mainmenu(bool force)
    {
        m_Json = new();
        if (LocalSave.Peek().GetObject("mainmenu") is not { } menu)
            yield break;
        var friends = LoadLocalJson("api/get_friends.json");
        m_Json = LoadPlayerData(menu.Copy());
        m_Json["friend_status"] = friends.GetObject("friend_status");
        m_Json["friends"] = friends.GetArray("friends");
        Amended("mainmenu", m_Json);
    }

    public IEnumerator playerdetail()
    {
        var snapshot = AccountSnapshot.Peek();
        m_Text = "{}";
        if (snapshot.GetObject("account_info") is not { } account)
            yield break;
        var reply = new Json();
        foreach (string key in account.Keys)
            reply[key] = account[key];
        if (snapshot.GetObject("login_check") is { } login)
            reply["login_check"] = login;
        m_Text = Amended("playerdetail", LendState(reply)).ToText();
    }

    /// <summary>The card book. For <see cref="ExCall2"/>.</summary>
    public IEnumerator persona_collection() => OpenBook("persona_collection");

    /// <summary>The book of sub cards. For <see cref="ExCall2"/>.</summary>
    public IEnumerator subpersona_collection() => OpenBook("subpersona_collection");

    /// <summary>Takes the name as it is: the caller has checked it.</summary>
    public IEnumerator updatenickname(string newname)
    {
        bool isSaved = AccountSnapshot.ChangePlayer(player => player["nickname"] = newname);
        if (isSaved)
            ParamWatcher.UpdatePlayer(AccountSnapshot.ReadPlayer(), null);
        Report(isSaved);
        yield return null;
    }

    /// <summary>Whether the name holds a word that no name may.</summary>
    public bool CheckNGWord(string name) => ShippedTexts("api/init/init_ng_words.json", "ng_words")
        .Exists(word => name.ToLowerInvariant().Contains(word.ToLowerInvariant(), StringComparison.Ordinal));

    /// <summary>All tips, with commas between them.</summary>
    public string loadingTips() => string.Join(',', ShippedTexts("api/init/init_tips.json", "tips"));

    public List<string> activesubcharas() => ShippedTexts("api/init/init_subcharas.json", "subcharas");

    /// <summary>Sets <paramref name="result_str"/> if the date under <paramref name="date_str"/> is later than the last visit, in ticks.</summary>
    public bool newMarkSet(Json json, string date_str, float lastdate, string result_str)
    {
        if (!ParamWatcher.CnvStrToUTC(json.GetText(date_str), out var date) || date.Ticks <= (long)lastdate)
            return false;
        json[result_str] = true;
        return true;
    }

    IEnumerator OpenBook(string name)
    {
        m_Json = LoadPlayerData(LocalSave.Peek().GetObject(name)?.Copy() ?? new());
        yield break;
    }
}
