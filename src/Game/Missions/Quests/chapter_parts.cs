namespace GlassTide;

#pragma warning disable CS8981 // storyline has its name in scene files, all in small letters

/// <summary>A row of the quest list.</summary>
public class chapter_parts : Component
{
    [Required] public Label Unit = null!, m_bp = null!, m_medal = null!, m_num = null!, m_title = null!, Summary = null!;
    [Required] public Button m_medalButton = null!;
    [Required] public Sprite m_medalIcon = null!, m_new = null!, m_cleared = null!, m_complete = null!;

    /// <summary>The quest's index in "stages", and its number.</summary>
    [NotAuthored] public int m_index, m_stageNo;

    public string qID { get; private set; } = "";

    /// <summary>The cost in BP; -1 if the quest names none.</summary>
    public int qBC { get; private set; }

    public int useDecksCount { get; private set; }

    [NotAuthored] public SceneObject? EventTerget { get; set; }

    public void Init(Json questJson, int index)
    {
        m_index = index;
        m_stageNo = JsonUtil.GetInt(questJson, "number", index);
        qID = JsonUtil.GetString(questJson, "mst_stage_id", "");
        qBC = JsonUtil.GetInt(questJson, "bp", -1);
        if (Mission_Top2.s_selectUseDecksCount != 0)
            useDecksCount = JsonUtil.GetInt(questJson, "use_decks_count");
        // The quests of an event cost EP in place of BP.
        int ep = JsonUtil.GetInt(questJson, "ep");
        bool costsEp = qBC == 0 && ep > 0;
        Unit.Text = costsEp ? "EP" : "BP";
        m_bp.Text = $"{(costsEp ? ep : qBC)}";
        m_num.Text = $"{JsonUtil.GetInt(questJson, "number")}";
        m_title.Text = JsonUtil.GetString(questJson, "name", "");
        Summary.Text = JsonUtil.GetString(questJson, "text", "");
        m_cleared.Owner.Active = JsonUtil.GetInt(questJson, "clear_num", -1) > 0;
        m_new.Owner.Active = JsonUtil.GetInt(questJson, "battle_num", -1) == 0;
    }

    /// <param name="held">Below 0 for a quest without medals.</param>
    public void ShowMedals(int held, int all)
    {
        bool hasMedals = held >= 0;
        m_medal.Text = $"{held}";
        m_medalButton.Enabled = hasMedals;
        m_medal.Owner.Active = hasMedals;
        m_medalIcon.Owner.Active = hasMedals;
        m_complete.Owner.Active = held == all;
    }

    [Message] public void OnPressItem() => EventTerget?.Send(nameof(Mission_QuestSelect2.OnPressItem), Owner);

    [Message] public void OnPressMedal() => EventTerget?.Send(nameof(Mission_QuestSelect2.OnPressItemMedal), Owner);
}

/// <summary>An item of a list that passes a tap on to its receiver, with the object that was tapped. Free for new scenes.</summary>
public class storyline : Component
{
    public SceneObject? m_Lgo, m_Rgo, m_EventTerget;

    [Message] public void OnPressItem(SceneObject go) => m_EventTerget?.Send(nameof(OnPressItem), go);
}
