using System.Collections;

namespace GlassTide;

// How the page is started: with a tutorial step, with the keys of a talk, or by an address.
public partial class ADVCtrl
{
    bool isPageWatched;

    /// <summary>The keys that the page gets with its change of mode, made of the hand-off fields.</summary>
    public static Json PageKeys()
    {
        string pairs = s_htmlUrl ?? "";
        var keys = new Json();
        foreach (string pair in pairs.Split('&'))
            if (pair.Split('=') is [var key, var value, ..])
                keys[key.Trim()] = value.Trim();
        if (pairs.Contains("chara="))
        {
            bool hasPresent = !string.IsNullOrEmpty(present);
            keys["present"] = hasPresent ? present : null;
            keys["present_rank"] = hasPresent ? (Json)present_rank : null;
            if (!string.IsNullOrEmpty(topic_title))
                keys["title"] = topic_title;
            keys["boost_scale"] = CommuSelCtrl3.boost_scale;
        }
        if (!string.IsNullOrEmpty(bg_name))
            keys["bg"] = bg_name;
        foreach (string key in optParams.Keys)
            keys[key] = optParams[key];
        return keys;
    }

    /// <summary>A task that merges the state with which a tutorial step begins.</summary>
    public IEnumerator StartSA(Action act)
    {
        if (!string.IsNullOrEmpty(tutoProg?.m_json1Path))
        {
            yield return MergeJson(tutoProg.m_json1Path);
            start_jo = Loader.m_loadedJson;
        }
        act();
    }

    static IEnumerator MergeJson(string path)
    {
        ParamWatcher.ClearReward();
        yield return Loader.DownloadJson(path);
        ParamWatcher.SetData(Loader.m_loadedJson);
    }

    void OpenPage()
    {
        if (tutoProg is { } step)
        {
            // The page that is ready now is still the last screen's.
            isPageWatched = true;
            StartTask(StartSA(() => OpenTutorial(step)));
        }
        else if (string.IsNullOrEmpty(s_htmlUrl))
        {
            Log.Info("The talk scene was given no page, and ends at once");
            ClearStage();
        }
        else if (s_htmlUrl is var url && (url.StartsWith("http://", StringComparison.Ordinal) || url.StartsWith("https://", StringComparison.Ordinal)))
            OpenAddress(url);
        else
        {
            var keys = PageKeys();
            ADVCore.mode_extra_jo.Clear();
            foreach (string key in keys.Keys)
                ADVCore.mode_extra_jo[key] = keys[key];
            ADVCore.ChangeMode(ADVCore.Mode.COMMUNICATION, null);
        }
    }

    void OpenTutorial(Tutorial.Progress step)
    {
        ownSteps++;
        loading.Reach(loading.Reached + 1);
        TutorialADV.AddCmds();
        ADVCore.ChangeMode(ADVCore.Mode.TUTORIAL, () =>
        {
            TutorialADV.s_endAct = () => { };
            TutorialADV.Step(step.m_no);
            isPageWatched = false;
        });
    }

    /// <summary>A page commands the game, so an address from a reply may only name one of the game's own: its file name counts.</summary>
    void OpenAddress(string url)
    {
        string page = Uri.TryCreate(url, UriKind.Absolute, out var address) ? Path.GetFileName(address.AbsolutePath) : "";
        if (page.Length > 0 && page != ADVCore.starthtml && SafePath.Below(NetworkConfig.ScriptPath, page) is { } file && File.Exists(file))
        {
            ADVCore.SetURL(page);
            ADVCore.ScriptStart();
            return;
        }
        Log.Warn($"The talk at {ADVCore.Excerpt(url)} is left out: the scripts folder has no such page, and none is loaded from elsewhere");
        ClearStage();
    }

    /// <summary>Once the page is ready it owes "end": if it falls silent, the player is offered a way out.</summary>
    void WatchPage()
    {
        if (isPageWatched || !ADVCore.isReady)
            return;
        isPageWatched = true;
        ADVCore.Expect("end", () => IsDestroyed || ph != Phase.Playing);
    }
}
