using System.Collections;

namespace GlassTide;

// The tutorial's steps are counted up to 1000. Later features bring a tutorial of their own, which is only done or not.
public partial class EndPoints
{
    const int TutorialEnd = 1000;

    /// <summary>Names a stage that is new to the player.</summary>
    const string UnplayedStage = "EXIST_STAGE_NOPLAY";

    readonly int[] m_TutorialAddValues = [10100, 10200, 10300, 10400, 10500, 10600, 10700];

    /// <summary>The tutorials that are done, by their numbers as texts.</summary>
    readonly Dictionary<string, bool> m_TutorialAdd = [];

    /// <param name="value">The step that was finished; 1000 and more end the tutorial.</param>
    public IEnumerator notify_tutorial(int value)
    {
        if (m_isUseLocalMst)
            yield break;
        yield return value < TutorialEnd
            ? Ask("logger/log_progress", new() { ["log_type"] = "tutorial", ["progress"] = value })
            : Ask("util/notify_finish_tutorial");
        if (m_StatusCode != 0)
            yield break;
        yield return Keep(new() { ["tutorial_seq"] = $"{value}" });
        if (m_StatusCode != 0 || value < TutorialEnd)
            yield break;
        Settings.SetString(UnplayedStage, "1-1");
        AdTrackingSendEvent.senddata("tutorial");
    }

    public bool get_add_tutorial(int value) => m_TutorialAdd.GetValueOrDefault($"{value}");

    public IEnumerator save_add_tutorial(int value)
    {
        if (!m_TutorialAddValues.Contains(value))
        {
            Refuse();
            yield break;
        }
        m_TutorialAdd[$"{value}"] = true;
        yield return Keep(new() { [LessonKey(value)] = "1" });
    }

    /// <summary>Adds the tutorials that the server knows as done.</summary>
    public IEnumerator SetTutorialAdd()
    {
        yield return Ask("util/load_client_data", new() { ["keys"] = Strings(m_TutorialAddValues.Select(LessonKey)) });
        foreach (int value in m_TutorialAddValues)
            if (m_Json["data"]?[LessonKey(value)]?.GetText("value") == "1")
                m_TutorialAdd[$"{value}"] = true;
    }

    IEnumerator Keep(Json progress) => Ask("util/save_client_data", new() { ["params"] = progress });

    static string LessonKey(int value) => $"tutorial_add{value}";
}
