using System.Collections;

namespace GlassTide;

public partial class TeamInfo
{
    /// <summary>The character that a friend lent for the last battle.</summary>
    public readonly chararootInfo m_chararootInfo = new();

    /// <summary>Shows it in a cell of the battle's result.</summary>
    /// <param name="targetGO">Is notified of touches.</param>
    public IEnumerator _SetSupportChararoot(SceneObject? chararootGO, SceneObject? targetGO)
    {
        if (chararootGO == null || chararootGO.Get<chararoot>() is not { } cell)
            yield break;
        var info = m_chararootInfo;
        cell.m_isDestroyRequest = false;
        cell.Init(0, -1, chararoot.BaseKind.ChosenSupport);
        cell.SetMark(chararoot.NoMark);
        cell.EventTerget = targetGO;
        cell.m_level.Text = $"{info.plv}";
        cell.m_name.Text = info.nickname;
        cell.m_friend.Enabled = info.friend;

        yield return _SetCardTextureWithReferenceCount(info.cname, Card.ThumbTypeClass.ThumbType.MID);
        if (GetTexture(m_MemberCardTexturesB, info.cname) is not { } picture)
            yield break;
        var card = cell.m_cardBase;
        card.m_base!.Texture = picture;
        while (card && !card.started)
            yield return null;
        if (card == null)
            yield break; // the player has left the screen
        card.InitInfo2(info.cname, info.speed, info.clv, (int)GetCardPower(info.cname, info.clv), -1, true);
        card.m_base.Enabled = true;
        card.m_isSelfDestroy = true;

        yield return _SetCharaTexture(cell.icon, info.Face + cell.FaceSuffix);
        cell.icon.Colour = Colour.White;
        cell.m_cardEmpty.Colour = new(0, 0, 0, 0.01f); // invisible, but it still takes touches
        cell.SetDirty();
        if (info.rankpoint != -1 && cell.m_playerRank)
            cell.m_playerRank.SetRank(info.rankpoint, true, false);
        yield return true;
    }
}
