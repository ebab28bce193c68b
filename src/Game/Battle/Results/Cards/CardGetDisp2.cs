using System.Collections;
using static GlassTide.RewardInfo;
using ThumbType = GlassTide.Card.ThumbTypeClass.ThumbType;

namespace GlassTide;

/// <summary>
/// Shows one newly won card over the whole screen, on a stage that fits its rarity. Its caller drives it card by card:
/// build, <see cref="In"/>, wait for a tap, <see cref="Out"/>, <see cref="Off"/>, then pop or trash the card.
/// </summary>
public class CardGetDisp2 : Component
{
    const int NoRank = -1, FirstRareRank = 2, AmbienceFadeMs = 100;

    [Required] public SceneObject m_cardPos = null!, m_cardPrefab = null!, m_cardThumbnailPrefab = null!;
    [Required] public Panel m_cardPanel = null!;
    [Required] public SceneObject m_skip = null!;

    /// <summary>The tap prompt and the background button.</summary>
    public SceneObject? m_touch, m_bg;

    public SceneObject[] m_postions = [];

    /// <summary>The title of the card, which its small picture leaves out.</summary>
    public Label? m_title;

    /// <summary>The stage of each rank, N to LR.</summary>
    [Required] public rankGO[] m_rankGOs = [];

    /// <summary>The stage before the first card.</summary>
    public rankGO m_noneGOs = new();

    [NotAuthored] public Card? m_card;
    [NotAuthored] public int rareRank;

    /// <summary>It holds no card.</summary>
    [NotAuthored] public bool isPop = true;

    /// <summary>The rank whose stage is up.</summary>
    int oldRareRank = NoRank;

    bool m_soundInitialized, m_show;

    /// <summary>The card stays large when it leaves the stage, so it keeps its wings.</summary>
    bool isLarge;

    string? m_ambSePlayId;

    [SceneRecord]
    public class rankGO
    {
        /// <summary>Background, figure, light effects and rank caption.</summary>
        public SceneObject? BG, CH, BM, m_rank;

        public void Show(bool show)
        {
            BM?.Active = show;
            BG?.Active = show;
            m_rank?.Active = show;
        }
    }

    /// <summary>The background was tapped; the caller clears it.</summary>
    [NotAuthored] public bool isClickBG { get; set; }

    [NotAuthored] public bool isClickSkip { get; set; }

    /// <summary>A task that builds the card with its large picture and its values.</summary>
    public IEnumerator InitSync(string id, bool isNew, bool autoComposite, AutoActioin autoAction, CardAdditionalInfo? cardAdditionalInfo,
        Action? endCB)
    {
        isLarge = true;
        var card = m_cardPrefab.Copy(m_cardPos).Get<Card>()!;
        var (speed, level, power) = WonCard.ValuesOf(cardAdditionalInfo);
        yield return card.InitSync2(id, speed, level, power, Card.NoPoint, ThumbType.FULL);
        WonCard.ShowBadge(card, isNew, autoComposite, autoAction, ThumbType.FULL);
        yield return Hold(card, id, endCB);
    }

    /// <summary>A task that builds the card with its picture from the shared cache. The caller fills in the values.</summary>
    public IEnumerator InitSyncWithTexture(string id, bool isNew, bool autoComposite, AutoActioin autoAction, ThumbType thumbType, Action? endCB)
    {
        var card = (thumbType == ThumbType.TRIMMED ? m_cardThumbnailPrefab : m_cardPrefab).Copy(m_cardPos).Get<Card>()!;
        while (!card.started)
            yield return null;
        isLarge = thumbType == ThumbType.FULL;
        WonCard.ShowCachedPicture(card, id);
        WonCard.ShowBadge(card, isNew, autoComposite, autoAction, thumbType);
        yield return Hold(card, id, endCB);
    }

    /// <summary>Shows the empty stage.</summary>
    public void On1st()
    {
        foreach (var stage in m_rankGOs)
            stage.Show(false);
        oldRareRank = NoRank;
        m_noneGOs.BG?.Active = true;
    }

    public void Set1stPostion(int no)
    {
        foreach (var position in m_postions)
            BUtil.PlayTweensInChildren(position, no);
    }

    /// <summary>Reveals the card that was built. Returns false if one is showing already.</summary>
    public bool In()
    {
        if (m_show)
            return false;
        m_noneGOs.BG?.Active = false;
        foreach (var (rank, stage) in m_rankGOs.Index())
            stage.Show(rank == rareRank);
        oldRareRank = rareRank;
        VOXEMan.Play(rareRank >= FirstRareRank ? "gacha_get_rare" : "gacha_get_normal");
        PlayAmbSe();
        BUtil.PlayTweensInChildren(Owner, TweenGroup.In);
        EffectAttach.PlayInChildren(Owner, -1, false, null);
        m_show = true;
        return true;
    }

    /// <summary>Returns false if no card is showing.</summary>
    public bool Out()
    {
        if (!m_show)
            return false;
        BUtil.PlayTweensInChildren(Owner, TweenGroup.Out);
        StopAmbSe();
        if (oldRareRank != NoRank)
            m_rankGOs[oldRareRank].m_rank?.Active = false;
        m_show = false;
        return true;
    }

    public void Off() => EffectAttach.StopInChildren(Owner, -1);

    public void Reset()
    {
        BUtil.PlayTweensInChildren(Owner, TweenGroup.Rest);
        Off();
        oldRareRank = NoRank;
    }

    public bool IsExecTween() => Owner.GetAllBelow<TweenCtrl>().Exists(tweens => tweens.IsExec());

    /// <summary>Hands the card over: the caller has to place or destroy its object.</summary>
    public Card? PopCard()
    {
        var card = m_card;
        if (!isLarge)
            card?.HideWings();
        m_card = null;
        isPop = true;
        return card;
    }

    public void TrashCard()
    {
        if (m_card)
            m_card.Owner.DestroyNow();
        m_card = null;
    }

    public void ShowSkipButton(bool flg) => m_skip.Active = flg;

    public void PlayAmbSe()
    {
        StopAmbSe();
        m_ambSePlayId = VOXEMan.Play("sys_cardget_back");
    }

    public void StopAmbSe()
    {
        if (!string.IsNullOrEmpty(m_ambSePlayId))
            VOXEMan.Stop(m_ambSePlayId, AmbienceFadeMs);
        m_ambSePlayId = null;
    }

    [Message] public void OnClickBG() => isClickBG = true;

    [Message]
    public void OnClickSkip()
    {
        StopAmbSe();
        isClickSkip = true;
    }

    protected override void OnDestroyed() => StopAmbSe();

    IEnumerator Hold(Card card, string id, Action? endCB)
    {
        var info = PersonalityInfo.Find(id);
        m_title?.Text = info?.m_name ?? "";
        yield return card.ShowWings(info);
        card.SetRarity(id);
        rareRank = WonCard.RankOf(card.m_rarity);
        m_card = card;
        isPop = false;
        if (!m_soundInitialized && Get<SoundZMBTypeSet>() is { } sounds)
            yield return sounds.EntryCor();
        m_soundInitialized = true;
        endCB?.Invoke();
    }
}
