using System.Collections;

namespace GlassTide;

/// <summary>
/// The host of events that bring a scene of their own in a bundle. It loads that scene, ends the loading screen when the scene's
/// <see cref="Mission_ExSelectHead"/> reports, and leads on to the party list or back to the mission top.
/// </summary>
public class Mission_ExRoot : MissionScreen
{
    public const string SCENE_NAME = "Mission_ExSelect";

    const string m_defaultNextScene = Mission_SupportSelect2.Scene, m_defaultReturnScene = Mission_Top2.Scene;

    public static Mission_ExRoot? s_inst;

    /// <summary>The replies that hosted screens have shown last, by the event's medal item. Null until one has been shown.</summary>
    public static Dictionary<string, string>? s_retentionData;

    /// <summary>The opening fade has ended: the hosted screen may begin its show.</summary>
    [NotAuthored] public bool isLoadEndFade;

    static Mission_ExRoot() => World.ResetsStaticsOf(typeof(Mission_ExRoot));

    /// <summary>The event's scene, and the name of its bundle.</summary>
    public static string? LoadSceneName { get; set; }

    /// <summary>Where the two ways out lead; empty for the mission top and the party list.</summary>
    public static string? ReturnSceneName { get; set; }

    public static string? NextSceneName { get; set; }

    public static string? Result { get; private set; }

    /// <summary>The operation with which an event's screen asks for its state; run it through <see cref="EndPoints.ExCall"/>.</summary>
    public IEnumerator ex_event_select(string api, string event_id, Json? add)
    {
        var arguments = add?.Copy() ?? new();
        arguments["mst_event_id"] = event_id;
        return Service.request_from_js($"/qn-api/battle/{api}.api", arguments);
    }

    public bool CheckClickDisabled() => IsLeaving;

    /// <summary>Goes on with the quest that the hosted screen has put into the mission context.</summary>
    [Message]
    public void OnClickItem(SceneObject go)
    {
        if (CheckClickDisabled())
            return;
        string next = string.IsNullOrEmpty(NextSceneName) ? m_defaultNextScene : NextSceneName;
        if (next == m_defaultNextScene)
            AskForSupport(SCENE_NAME);
        LeaveFor(next);
    }

    [Message] public void OnClickReturn(SceneObject go) => DoReturn();

    public void DoReturn() => Leave(() => StartTask(Return()));

    /// <summary>A coroutine that ends the loading screen and fades in.</summary>
    public IEnumerator LoadingGUIEnd()
    {
        yield return EndLoading();
        Loader.FadeIn(FadeTime);
        while (Loader.IsFadeExec())
            yield return null;
        isLoadEndFade = true;
        Log.Phase(this, "Open");
    }

    protected override void OnCreated()
    {
        if (!s_inst)
            s_inst = this;
        Result = null;
        DelayedLoading.Begin();
    }

    protected override void OnStarted()
    {
        Mission_Top2.s_ListMode = Mission_Top2.ListMode.LM_EVENT;
        StartTask(Load());
    }

    IEnumerator Load()
    {
        yield return BeginArrival();
        Log.Phase(this, "Loading", "the event's scene");
        // The name comes from a reply: it must not open one of the game's own scenes.
        if (!string.IsNullOrEmpty(LoadSceneName) && !SceneFiles.HasScene(LoadSceneName))
            yield return Loader.LoadAssetBundleScene(LoadSceneName, additive: true);
        if (SceneObject.All<Mission_ExSelectHead>().Count > 0)
            yield break;
        yield return LoadingGUIEnd();
        ErrDlg.Open(EventMissingDialog, _ => DoReturn());
    }

    IEnumerator Return()
    {
        // After a failed request the loading indicator still runs.
        if (!isLoadEndFade)
            yield return EndLoading();
        Mission_FinalCheck_Add.s_eventjsontext = null;
        Loader.GoTo(string.IsNullOrEmpty(ReturnSceneName) ? m_defaultReturnScene : ReturnSceneName);
    }
}
