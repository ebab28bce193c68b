/*
 * Fills a row from its JSON entry and leaves the picture for later. Init sets the labels and the
 * cleared mark, then settles two things together: texname, the name of the picture, and dispmode,
 * the widget that it belongs to. SetTex reads dispmode to put the texture on the card or on the
 * plain widget, so the mode has to be set before the texture arrives.
 */
namespace GlassTide;

/// <summary>A row of the achievement list: title, reward, a cleared mark, and a card or a picture.</summary>
public class achievement_button : ranking_button_texelem
{
    [Required] public Card m_cardBase = null!;
    [Required] public TextureWidget m_itemTexture = null!;
    [Required] public Label m_title = null!, m_reward = null!;
    [Required] public SceneObject m_clear = null!;
    public Label? m_date;

    [NotAuthored] public DispMode dispmode;

    public enum DispMode { Default, Card, Tex }

    public void Init(Json jo)
    {
        m_title.Text = JsonUtil.GetString(jo, "list_title", "");
        m_reward.Text = JsonUtil.GetString(jo, "list_reward", "");
        if (JsonUtil.GetBoolean(jo, "achieve"))
            m_clear.Active = true;
        texname = "";
        // A card id wins over a picture name. With an id that PersonalityInfo lacks, ShowCard
        // returns early and the picture name is not tried, so texname stays empty.
        if (JsonUtil.GetString(jo, "list_persona_id", "") is not "" and var cardId)
            ShowCard(cardId);
        else if (JsonUtil.GetString(jo, "list_texture_name", "") is not "" and var picture)
        {
            texname = picture;
            dispmode = DispMode.Tex;
        }
    }

    public override void SetTex(Texture? tex)
    {
        if (dispmode == DispMode.Tex)
        {
            m_itemTexture.Owner.Active = true;
            m_itemTexture.Texture = tex;
        }
        else if (dispmode == DispMode.Card)
        {
            m_cardBase.m_loading?.Enabled = false;
            m_cardBase.SetTex(tex);
        }
        base.SetTex(tex);
    }

    protected override void OnCreated()
    {
        // Both start hidden: ShowCard reveals the card at once, SetTex the plain picture only when
        // its texture comes.
        m_itemTexture.Owner.Active = false;
        m_cardBase.Owner.Active = false;
    }

    void ShowCard(string id)
    {
        if (PersonalityInfo.Find(id) is not { } card)
            return;
        m_cardBase.Owner.Active = true;
        m_cardBase.m_loading?.Enabled = true;
        m_cardBase.InitInfo(card, card.m_spdDefault, 1, ParamWatcher.GetPersonaBoost(id, 1), Card.NoPoint, false);
        texname = Card.ThumbTypeClass.NameOf(card.m_cardImageName, Card.ThumbTypeClass.ThumbType.MID);
        dispmode = DispMode.Card;
    }
}

/// <summary>For the root of an achievement list; it does nothing, and no scene has it.</summary>
public class AchievementUtil : Component;
