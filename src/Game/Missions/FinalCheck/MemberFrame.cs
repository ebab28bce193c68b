namespace GlassTide;

/// <summary>What stands behind a model of the final check: the frame, the card's element, the level and the name.</summary>
public class MemberFrame : chara_data
{
    static readonly Colour Capped = Colour.Parse("#ff6f7d"), AboveOwn = Colour.Parse("#ffe27a");

    /// <summary>Shown on tours.</summary>
    [Required] public SceneObject m_tour_root = null!;

    [Required] public Sprite m_attribute = null!, m_BG = null!, m_BG_Tour = null!;
    [Required] public Label m_lv = null!;

    /// <summary>At the foot, where the trait button covers it if there is one.</summary>
    [Required] public Label NameLabel = null!;

    public override void _SetGraphPara(DeckMember member)
    {
        base._SetGraphPara(member);
        NameLabel.Text = member.IsSupport ? "サポート" : CharaInfo.Find(member.CharaId)?.m_shortName ?? "";
        m_attribute.Picture = PersonalityInfo.GetCardElementSpriteName(member.Card!.m_element);
        m_BG_Tour.Picture = "baseframe_training";
        ShowLevel(member);
    }

    public override void _PreResetGraphPara()
    {
        base._PreResetGraphPara();
        m_attribute.Picture = "";
        m_BG.Picture = "baseframe_nonselectable";
        m_BG_Tour.Picture = "baseframe_nontraining";
        m_lv.Text = "";
    }

    public override void ShowChosen(bool isChosen)
    {
        if (Member != null)
            m_BG.Picture = Member.IsSupport ? "baseframe_support" : isChosen ? "baseframe_special" : "baseframe";
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        m_tour_root.Active = Mission_FinalCheck.IsTour;
    }

    /// <summary>A support fights at no higher level than the deck's best.</summary>
    void ShowLevel(DeckMember member)
    {
        bool isCapped = member.IsSupport && Mission_FinalCheck.deckMaxLv < member.Level;
        int ownLevel = JsonUtil.GetInt(ParamWatcher.charas?[member.CharaId], "level");
        m_lv.Text = $"{(isCapped ? Mission_FinalCheck.deckMaxLv : member.Level)}";
        m_lv.Colour = isCapped ? Capped : ownLevel >= 1 && ownLevel < member.Level ? AboveOwn : Colour.White;
    }
}
