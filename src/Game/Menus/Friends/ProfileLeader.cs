using System.Collections;

namespace GlassTide;

/// <summary>A player's leader in the profile: face, name and level above the card at full size. Unseen until <see cref="Show"/>.</summary>
public class ProfileLeader : Component
{
    [Required] public Panel Content = null!;
    [Required] public TextureWidget m_icon = null!;
    [Required] public Label m_name = null!, m_level = null!;

    /// <summary>The marks of a friend and of the player's own leader.</summary>
    [Required] public Sprite m_friend = null!, m_leader = null!;

    [Required] public Card m_cardBase = null!;
    [Required] public HelperFaces Helpers = null!;
    [Required] public playerrank_assets2 m_playerRank = null!;

    /// <summary>A coroutine that loads and shows the leader.</summary>
    /// <param name="leader">A listed player, or a member of the own deck.</param>
    public IEnumerator Show(string nickname, Json leader, bool isFriend = false, bool isOwn = false)
    {
        string card = JsonUtil.GetString(leader, "mst_persona_id", "");
        int level = ParamWatcher.GetPersonaLvInExp(JsonUtil.GetInt(leader, "persona_exp"), 1);
        int speed = ParamWatcher.GetPersonaSpeedLvInExp(JsonUtil.GetInt(leader, "persona_spd_exp"), 1);
        m_name.Text = nickname;
        m_level.Text = $"{ParamWatcher.GetCharaLvInExp(JsonUtil.GetInt(leader, "chara_exp"), 1)}";
        m_friend.Enabled = isFriend;
        m_leader.Enabled = isOwn;

        var shown = new TeamInfo.chararootInfo
        {
            pname = JsonUtil.GetString(leader, "mst_chara_id", ""), cname = card, coscname = BoosterDeck.GetCostumePersonaIDFromCharaData(leader) ?? "",
        };
        var face = StartTask(TeamInfo.s_inst!._SetCharaTexture(m_icon, shown.Face + "_cell"));
        while (!m_cardBase.started)
            yield return null;
        yield return m_cardBase.InitSync2(card, speed, level, (int)TeamInfo.GetCardPower(card, level), Card.NoPoint, Card.ThumbTypeClass.ThumbType.MID);
        yield return face;
        yield return Helpers.Show(SubDeck.ReadSubs(leader));
        Content.Alpha = 1;
    }
}
