using System.Collections;

namespace GlassTide;

// The achievement list. No operation feeds it: it shows sample rows, and only the gallery opens it.
public partial class Ranking
{
    /// <summary>The bundle of the sample rows' picture.</summary>
    public const string SamplePicture = "present_rinno0001";

    const int m_DailyCnt = 1, SampleRows = 18;

    [Required] public SceneObject AchievementRow = null!, DailyAchievementRow = null!;

    static Json SampleAchievement(int index)
    {
        int number = index + 1;
        var row = new Json { ["list_title"] = $"タイトル{number}", ["list_reward"] = $"報酬{number}", ["achieve"] = index % 5 == 0 };
        if (index % 3 == 0)
            row["list_texture_name"] = SamplePicture;
        else
            row["list_persona_id"] = $"kazuro{number:0000}";
        return row;
    }

    IEnumerator FetchAchievements(bool isUpdate)
    {
        accountsArray = [.. Enumerable.Range(0, SampleRows).Select(SampleAchievement)];
        yield break;
    }

    void AddAchievementRows()
    {
        foreach (var (index, achievement) in Page)
            AddPictureRow<achievement_button>(index < m_DailyCnt ? DailyAchievementRow : AchievementRow, $"1{index:D11}").Init(achievement);
    }
}
