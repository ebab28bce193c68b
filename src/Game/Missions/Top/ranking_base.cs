namespace GlassTide;

/// <summary>A row of the mission top's list for a further ranking of the banner above it.</summary>
public class ranking_base : ListEntry
{
    [Required] public SceneObject m_buttonInfo = null!, m_buttonRanking = null!;
    [Required] public Label Title = null!;

    public void Init(Json? rankingJson, int index, int typesCount)
    {
        if (rankingJson?.GetText("label") is { Length: > 0 } label)
            Title.Text = label;
        m_index = index;
        m_types = new int[typesCount];
    }
}
