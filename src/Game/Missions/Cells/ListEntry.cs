namespace GlassTide;

/// <summary>An entry of the mission top's list: it belongs to tabs and sends its buttons on to the screen.</summary>
public abstract class ListEntry : Component
{
    public Label? m_pointFG, m_rankFG, m_dateFG;

    [NotAuthored] public int m_index;

    /// <summary>By <see cref="Mission_Top2.selectTabNo"/>: above 0 for the tabs that show this entry.</summary>
    [NotAuthored] public int[] m_types = [];

    /// <summary>The ranking that the entry's button opens.</summary>
    [NotAuthored] public string m_renkingID = "";

    /// <summary>The information page that the entry's button opens.</summary>
    [NotAuthored] public string m_eventURL = "";

    [NotAuthored] public SceneObject? EventTerget { get; set; }

    public void SetLabelsFont(FontWeight f)
    {
        foreach (var label in Owner.GetAllBelow<Label>())
            if (!label.Get<AssetBundlesetterUILabelSetter>())
                label.Weight = f;
    }

    [Message] public void OnClickRanking() => Forward(nameof(Mission_Top2.OnClickRanking), Owner);

    [Message] public void OnClickInfo() => Forward(nameof(Mission_Top2.OnClickInfo), Owner);

    protected void Forward(string message, SceneObject subject)
    {
        if (EventTerget)
            EventTerget.Send(message, subject);
    }
}
