using System.Collections;

namespace GlassTide;

// What the battle scene has loaded so far, as the loading bar shows it; and the fighters' voices, which outlive the scene.
public partial class BattleInfo2
{
    /// <summary>For bundles that nobody is waiting for yet.</summary>
    public const int LowPriority = 100;

    readonly List<ProgressParam> m_progress = [];
    float m_loadProgressTarget, m_loadProgressCurrent;
    BattleVoiceSet m_voiceSet = null!;

    /// <summary>One piece to load. All weigh the same.</summary>
    public class ProgressParam
    {
        public string m_key = "";
        public bool m_check;
    }

    /// <summary>
    /// How fast the bar moves, in whole bars per second. It creeps on while nothing finishes, and never arrives before the load does.
    /// </summary>
    public static float ProgressSpeed(float shown, float done) => shown switch
    {
        _ when done >= 1 => 2,
        < 0.4f => (1 - shown) * 0.25f,
        < 0.9f => (done - shown) switch { >= 0.15f => 0.075f, > 0 => 0.05f, _ => 0.02f },
        < 0.97f => 0.003f,
        _ => 0,
    };

    public void ResetLoadProgress()
    {
        m_progress.Clear();
        m_loadProgressTarget = 0.01f;
        m_loadProgressCurrent = 0;
        var loader = SceneLoader.s_inst!;
        if (m_stage > 0)
            loader.loadProgress = 0;
        loader.StartProgressAdd();
    }

    public void AddLoadProgress(string key)
    {
        if (FindLoadProgress(key) == null)
            m_progress.Add(new() { m_key = key });
    }

    public void SetLoadProgress(string key, bool ok)
    {
        if (FindLoadProgress(key) is { } piece)
            piece.m_check = ok;
        m_loadProgressTarget = GetLoadProgressRatio();
    }

    public ProgressParam? FindLoadProgress(string key) => m_progress.Find(piece => piece.m_key == key);

    public float GetLoadProgressRatio() => m_progress.Count == 0 ? 0 : (float)m_progress.Count(piece => piece.m_check) / m_progress.Count;

    public void UpdateLoadProgress()
    {
        if (m_loadProgressCurrent >= 1 || m_loadProgressTarget <= 0 || !SceneLoader.s_inst)
            return;
        m_loadProgressCurrent = MathF.Min(1, m_loadProgressCurrent + ProgressSpeed(m_loadProgressCurrent, m_loadProgressTarget) * Clock.Delta);
        SceneLoader.s_inst.UpdateProgressAddF(m_loadProgressCurrent * 100);
    }

    public IEnumerator LoadVoice(string? voiceDataName, Action? endCB = null) => m_voiceSet.LoadCor(voiceDataName, endCB, LowPriority);

    public void PreloadVoice(string? voiceDataName, Action? endCB) => StartTask(LoadVoice(voiceDataName, endCB));

    public void UnloadVoice(string? voiceDataName) => m_voiceSet.Remove(voiceDataName);

    /// <summary>Also drops the voices that are still on their way.</summary>
    public void UnloadVoiceAll()
    {
        m_voiceSet.DestroyNow();
        m_voiceSet = Owner.Add<BattleVoiceSet>();
    }

    /// <inheritdoc cref="BattleVoiceSet.Play"/>
    public string? PlayVoice(string? voiceDataName, string typeStr, int index) => m_voiceSet.Play(voiceDataName, typeStr, index);

    /// <inheritdoc cref="BattleVoiceSet.LinesOf"/>
    public IReadOnlyList<string?> VoiceLines(string voiceDataName, string typeStr) => m_voiceSet.LinesOf(voiceDataName, typeStr);

    /// <summary>A copy: voices may be unloaded while it is walked.</summary>
    public string[] GetLoadedVoiceDataNames() => [.. m_voiceSet.GetDataNames()];

    public void DumpVoiceDataList() => Log.Debug($"Battle voices: {string.Join(", ", GetLoadedVoiceDataNames())}");
}
