using static GlassTide.Character_CardDetail;

namespace GlassTide;

/// <summary>Grows the trait of the card that <see cref="SelectIDInfo"/> names, for relics.</summary>
public class window_property : LevelUpPanel
{
    [Required] public relic_root m_needRelic = null!, m_hasRelic = null!;
    [Required] public Button m_execPropertyUp = null!;

    /// <param name="isOpen">The level has just risen: the trait window follows.</param>
    public void SetLelicInfo(string cID, int tokuseiLv, bool isOpen)
    {
        var trait = TokuseiInfo.Find(PersonalityInfo.Find(SelectIDInfo.cname)?.m_tokuseiId);
        _cID = cID;
        m_needRelic.dispNextCounts(trait, tokuseiLv, property_window.ItemSets);
        m_hasRelic.dispHasCounts();
        m_execPropertyUp.Enabled = relic_root.isCanUp();
        ShowLevels(tokuseiLv, trait?.m_growLvMax ?? tokuseiLv);
        if (trait == null)
            return;
        // The last level of the first effect is passed over: reaching it opens the second.
        int lastOfFirst = property_window.LastLevelOf(trait, 0);
        if (property_window.HasTwoSteps(trait) && tokuseiLv + 1 == lastOfFirst)
            m_upLv.Text = $"{lastOfFirst + 1}";
        if (!isOpen)
            return;
        SelectIDInfo.inst?.UpdateNowTokuseiLv(null, trait, tokuseiLv);
        if (tokuseiLv == lastOfFirst + 1)
            SelectIDInfo.inst?.PlayTGProperty(null, property_window.Released);
    }

    [Message] public void OnClickPropertyUp() => Grow(Service.tokuseigrow(_cID), card => SetLelicInfo(card.ID, card.ti.Lv, true));
}
