namespace GlassTide;

/// <summary>A cell of the list of presents.</summary>
public class GiftBase : TalkOptionCell
{
    /// <summary>Every present of an event wears this rank's badge.</summary>
    const int EventRank = 4;

    [Required] public Label labName = null!;
    [Required] public TextureWidget texIcon = null!;

    /// <summary>The badge of the present's rank, and its picture for each rank that has one.</summary>
    [Required] public Sprite sprEfIcon = null!;
    public efIconDataSet[] efIconDat = [];

    public void SetData(Json jo, SceneObject go, Texture? tex, string cb, bool active)
    {
        Show(jo, tex, JsonUtil.GetInt(jo, "present_rank"));
        Bind(go, cb, active);
    }

    public void SetData_mE(Json jo, SceneObject go, Texture? tex, string cb)
    {
        Show(jo, tex, EventRank);
        Bind(go, cb, active: true);
    }

    void Show(Json present, Texture? icon, int rank)
    {
        labName.Text = present.GetText("name");
        labCnt.Text = LevelGauge.Whole(JsonUtil.GetInt(present, "count"));
        labComment.Text = present.GetText("text");
        texIcon.Texture = icon;
        texIcon.Enabled = icon != null;
        sprEfIcon.Picture = Array.FindLast(efIconDat, badge => badge.number == rank)?.name ?? "";
    }

    [SceneRecord]
    public class efIconDataSet
    {
        public int number;
        [Names("sprite")] public string name = "";
    }
}
