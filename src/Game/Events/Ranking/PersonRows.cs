using System.Collections;

namespace GlassTide;

/// <summary>What the rows of the ranking table and of the opponent list share: a person with points, greeting and leader's card.</summary>
public abstract class PersonRow : Component
{
    [Required] public Card m_cardBase = null!;
    [Required] public Label m_name = null!, m_point = null!;

    /// <summary>A greeting is either an answer with its question, or a text alone.</summary>
    [Required] public Label m_comment = null!, m_question = null!, m_comment_only = null!;

    /// <summary>The place in the table; the deck level of an opponent.</summary>
    public Label? m_number;

    public playerrank_assets2? m_playerRank;

    [NotAuthored] public Ranking m_root = null!;
    [NotAuthored] public int userID = -1, personaExp, speedExp;
    [NotAuthored] public string usercode = "", personaID = "";

    /// <param name="rgo">A template that replaces the row's rank badge.</param>
    public virtual void Init(Json jo, SceneObject? rgo = null)
    {
        userID = JsonUtil.GetInt(jo, "user_id");
        usercode = JsonUtil.GetStringForce(jo, "user_code", "");
        personaID = JsonUtil.GetString(jo, "mst_persona_id", "");
        personaExp = JsonUtil.GetInt(jo, "persona_exp");
        speedExp = JsonUtil.GetInt(jo, "persona_spd_exp");
        m_name.Text = JsonUtil.GetString(jo, "nickname", "");
        m_point.Text = $"{JsonUtil.GetInt(jo, "point")}";
        FriendData.dispSalutation(JsonUtil.GetString(jo, "salutation", ""), m_question, m_comment, m_comment_only);
    }

    /// <summary>Loads the leader's card; <paramref name="act"/> runs when it is there.</summary>
    public void LoadImage(Action? act) => StartTask(LoadCard(act));

    IEnumerator LoadCard(Action? act)
    {
        int level = ParamWatcher.GetPersonaLvInExp(personaExp, 1);
        m_cardBase.m_loading?.Enabled = true;
        if (PersonalityInfo.Find(personaID) != null)
            yield return m_cardBase.InitSync2(personaID, ParamWatcher.GetPersonaSpeedLvInExp(speedExp, 1), level,
                ParamWatcher.GetPersonaBoost(personaID, level), Card.NoPoint, Card.ThumbTypeClass.ThumbType.MID);
        m_cardBase.m_loading?.Enabled = false;
        act?.Invoke();
    }
}

/// <summary>A row of the ranking table.</summary>
public class article_button : PersonRow
{
    [Required] public Sprite Plate = null!;

    /// <summary>The trophies of the first places.</summary>
    public Sprite[] m_ranks = [];

    public override void Init(Json jo, SceneObject? rgo = null)
    {
        base.Init(jo, rgo);
        int place = JsonUtil.GetInt(jo, "rank");
        if (m_ranks.ElementAtOrDefault(place - 1) is { } trophy)
            trophy.Enabled = true;
        else
            m_number?.Text = $"{place}";
        if (JsonUtil.GetInt(jo, "rank_point", -1) is >= 0 and var rankPoints)
        {
            ReplaceBadge(rgo);
            m_playerRank?.SetRank(rankPoints, isFlash: true, isUnderS: false);
        }
        LoadImage(null);
    }

    public void MarkAsMine() => Plate.Picture = "strip_gold";

    [Message] public void OnClickInfo() => m_root.OpenProfile(userID, FriendData.DialogMode.DM_RANKING);

    void ReplaceBadge(SceneObject? template)
    {
        if (!template || !m_playerRank || !template.Get<playerrank_assets2>())
            return;
        var old = m_playerRank.Owner;
        m_playerRank = template.Copy(old.Parent).Get<playerrank_assets2>();
        old.Destroy();
    }
}

/// <summary>A row of the opponent list: a tap shows the opponent's deck, a long press the profile.</summary>
public class article_button_pvp : PersonRow
{
    const int NormalGroup = 0, StrongGroup = 1;

    /// <summary>The stone behind the deck level.</summary>
    [Required] public Sprite m_cover = null!;

    [Required] public Label m_ranking = null!;
    [Required] public HelperFaces Helpers = null!;

    [NotAuthored] public int m_DeckLevelNum;

    public override void Init(Json jo, SceneObject? rgo = null)
    {
        base.Init(jo, rgo);
        m_ranking.Text = JsonUtil.GetInt(jo, "rank") is >= 1 and var place ? $"{place}位" : "";
        m_DeckLevelNum = JsonUtil.GetInt(jo, "deck_level");
        bool isStronger = m_DeckLevelNum > Ranking.s_DeckLevelNum;
        m_cover.Picture = isStronger ? "deck_strong" : "deck_normal";
        m_number!.Text = $"{m_DeckLevelNum}";
        foreach (var colour in m_number.Owner.GetAllBelow<TweenColour>())
            colour.Enabled = colour.Group == (isStronger ? StrongGroup : NormalGroup);
        StartTask(Helpers.Show(SubDeck.ReadSubs(jo)));
    }

    [Message] public void OnPressItem(SceneObject go) => m_root.ChooseOpponent(userID);

    [Message] public void OnLongPressItem(SceneObject go) => m_root.OpenProfile(userID, FriendData.DialogMode.DM_PVP);

    // A drag cell's target has to hear every message.
    [Message] public void OnPrePressItem(SceneObject go) { }

    [Message] public void OnReleaseItem(SceneObject go) { }

    [Message] public void OnLongReleaseItem(SceneObject go) { }

    [Message] public void OnDragPressItem(SceneObject go) { }
}
