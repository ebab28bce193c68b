using System.Collections;

namespace GlassTide;

// The window that shows who has come home alive from a quest.
public partial class Mission_QuestSelect2
{
    bool m_medalWindowOn;

    [Message]
    public void OnPressItemMedal(SceneObject go)
    {
        if (CanAct && go.Get<chapter_parts>() is { } quest)
            StartTask(_medal_window(quest.qID));
    }

    /// <summary>The ids of the characters that have a medal to earn.</summary>
    static List<string> MedalHolders() => [.. CharaInfo.GetList().Select(chara => chara.m_id).Where(ParamWatcher.IsCharaValid)];

    IEnumerator _medal_window(string stageId)
    {
        m_medalWindowOn = true;
        yield return Request(Service.medals(stageId), _ => { });
        m_medalWindowOn = false;
    }
}
